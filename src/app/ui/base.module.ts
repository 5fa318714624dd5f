import { NgModule } from '@angular/core';
import { CommonModule } from '@angular/common';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@app/core/icons';
import { PipeModule } from '@app/pipe.module';
import { ActComponent } from './act.component';
import { AwaitedComponent } from './awaited.component';
import { BusyComponent } from './busy.component';
import { EmptyComponent } from './empty.component';
import { ErrorComponent } from './error.component';
import { HeadComponent } from './head.component';
import { SkeletonComponent } from './skeleton.component';
import { TabDirective } from './tab.directive';

const PARTS = [
  CommonModule,
  PipeModule,
  IonContent,
  IonIcon,
  HeadComponent,
  ActComponent,
  AwaitedComponent,
  BusyComponent,
  SkeletonComponent,
  EmptyComponent,
  ErrorComponent,
  TabDirective,
];

/** Components and pipes that many pages share. */
@NgModule({ imports: PARTS, exports: PARTS })
export class BaseModule {}

import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { LaneComponent } from '@app/ui/lane.component';
import { MoneyComponent } from '@app/ui/money.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { StatusComponent } from '@app/ui/status.component';
import { AskedForComponent } from '../../service-form/asked-for.component';
import { QuoteRowComponent } from '../quote-row.component';

const PARTS = [
  AskedForComponent,
  BaseModule,
  LaneComponent,
  MoneyComponent,
  QuoteRowComponent,
  RefreshComponent,
  RouterModule,
  StatusComponent,
];

/** The imports that the detail pages of service requests share. */
@NgModule({ imports: PARTS, exports: PARTS })
export class RequestDetailPartsModule {}

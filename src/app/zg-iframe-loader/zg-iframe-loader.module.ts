import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { FrameComponent } from '@app/ui/frame.component';
import { ZgIframeLoaderPage } from './zg-iframe-loader.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: ZgIframeLoaderPage }])], exports: [RouterModule] })
export class ZgIframeLoaderPageRoutingModule {}

@NgModule({ declarations: [ZgIframeLoaderPage], imports: [BaseModule, FrameComponent, ZgIframeLoaderPageRoutingModule] })
export class ZgIframeLoaderPageModule {}

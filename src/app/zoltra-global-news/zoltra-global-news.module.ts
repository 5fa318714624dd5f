import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { FrameComponent } from '@app/ui/frame.component';
import { ZoltraGlobalNewsPage } from './zoltra-global-news.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: ZoltraGlobalNewsPage }])], exports: [RouterModule] })
export class ZoltraGlobalNewsPageRoutingModule {}

@NgModule({ declarations: [ZoltraGlobalNewsPage], imports: [BaseModule, FrameComponent, ZoltraGlobalNewsPageRoutingModule] })
export class ZoltraGlobalNewsPageModule {}

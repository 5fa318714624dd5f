import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { FrameComponent } from '@app/ui/frame.component';
import { SheetComponent } from '@app/ui/sheet.component';
import { TabBarComponent } from '@app/ui/tab-bar.component';
import { ZoltraGlobalTradesPage } from './zoltra-global-trades.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: ZoltraGlobalTradesPage }])], exports: [RouterModule] })
export class ZoltraGlobalTradesPageRoutingModule {}

@NgModule({
  declarations: [ZoltraGlobalTradesPage],
  imports: [BaseModule, FrameComponent, SheetComponent, TabBarComponent, ZoltraGlobalTradesPageRoutingModule],
})
export class ZoltraGlobalTradesPageModule {}

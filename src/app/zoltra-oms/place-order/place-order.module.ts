import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { FormModule } from '@app/ui/form.module';
import { MoneyComponent } from '@app/ui/money.component';
import { OwnWorthComponent } from '@app/ui/own-worth.component';
import { SwitchComponent } from '@app/ui/switch.component';
import { TileComponent } from '@app/ui/tile.component';
import { PlaceOrderPage } from './place-order.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: PlaceOrderPage }])], exports: [RouterModule] })
export class PlaceOrderPageRoutingModule {}

@NgModule({
  declarations: [PlaceOrderPage],
  imports: [BaseModule, FormModule, MoneyComponent, OwnWorthComponent, SwitchComponent, TileComponent, PlaceOrderPageRoutingModule],
})
export class PlaceOrderPageModule {}

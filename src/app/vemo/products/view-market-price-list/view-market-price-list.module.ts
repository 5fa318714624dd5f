import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PipeModule } from '@app/pipe.module';
import { PickerComponent } from '@app/ui/picker.component';
import { ViewMarketPriceListPage } from './view-market-price-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: ViewMarketPriceListPage }])], exports: [RouterModule] })
export class ViewMarketPriceListPageRoutingModule {}

@NgModule({
  declarations: [ViewMarketPriceListPage],
  imports: [PickerComponent, PipeModule, ViewMarketPriceListPageRoutingModule],
})
export class ViewMarketPriceListPageModule {}

import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { SellerPricesComponent } from '../seller-prices.component';
import { ProductSellerPricesListPage } from './product-seller-prices-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: ProductSellerPricesListPage }])], exports: [RouterModule] })
export class ProductSellerPricesListPageRoutingModule {}

@NgModule({
  declarations: [ProductSellerPricesListPage],
  imports: [BaseModule, ProductSellerPricesListPageRoutingModule, SellerPricesComponent],
})
export class ProductSellerPricesListPageModule {}

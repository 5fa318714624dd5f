import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { RefreshComponent } from '@app/ui/refresh.component';
import { SearchFieldComponent } from '@app/ui/search-field.component';
import { ProductGridComponent } from '../product-grid.component';
import { TopBuyProductsPage } from './top-buy-products.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: TopBuyProductsPage }])], exports: [RouterModule] })
export class TopBuyProductsPageRoutingModule {}

@NgModule({
  declarations: [TopBuyProductsPage],
  imports: [BaseModule, ProductGridComponent, RefreshComponent, SearchFieldComponent, TopBuyProductsPageRoutingModule],
})
export class TopBuyProductsPageModule {}

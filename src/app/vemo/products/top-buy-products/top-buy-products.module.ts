import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { SearchFieldComponent } from '@app/ui/search-field.component';
import { ProductTileComponent } from '../product-tile.component';
import { TopBuyProductsPage } from './top-buy-products.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: TopBuyProductsPage }])], exports: [RouterModule] })
export class TopBuyProductsPageRoutingModule {}

@NgModule({
  declarations: [TopBuyProductsPage],
  imports: [BaseModule, ListFrameComponent, ProductTileComponent, RefreshComponent, SearchFieldComponent, TopBuyProductsPageRoutingModule],
})
export class TopBuyProductsPageModule {}

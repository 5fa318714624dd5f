import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { BecomeSilverComponent } from '@app/ui/become-silver.component';
import { ListEndComponent } from '@app/ui/list-end.component';
import { MarketTabComponent } from '@app/ui/market-tab.component';
import { RetryComponent } from '@app/ui/retry.component';
import { TileComponent } from '@app/ui/tile.component';
import { PostCardComponent } from '@app/vemo/post/post-card.component';
import { ProductStripComponent } from '../product-strip.component';
import { ProductTileComponent } from '../product-tile.component';
import { ProductsListTabPage } from './products-list-tab.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: ProductsListTabPage }])], exports: [RouterModule] })
export class ProductsListTabPageRoutingModule {}

@NgModule({
  declarations: [ProductsListTabPage],
  imports: [
    BaseModule,
    BecomeSilverComponent,
    ListEndComponent,
    MarketTabComponent,
    PostCardComponent,
    ProductsListTabPageRoutingModule,
    ProductStripComponent,
    ProductTileComponent,
    RetryComponent,
    TileComponent,
  ],
})
export class ProductsListTabPageModule {}

import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { ProductTileComponent } from '../product-tile.component';
import { ProductListPagePage } from './product-list-page.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: ProductListPagePage }])], exports: [RouterModule] })
export class ProductListPagePageRoutingModule {}

@NgModule({
  declarations: [ProductListPagePage],
  imports: [BaseModule, ListFrameComponent, ProductListPagePageRoutingModule, ProductTileComponent, RefreshComponent],
})
export class ProductListPagePageModule {}

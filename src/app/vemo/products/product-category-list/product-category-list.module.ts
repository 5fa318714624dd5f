import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { SearchFieldComponent } from '@app/ui/search-field.component';
import { TileComponent } from '@app/ui/tile.component';
import { ProductCategoryListPage } from './product-category-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: ProductCategoryListPage }])], exports: [RouterModule] })
export class ProductCategoryListPageRoutingModule {}

@NgModule({
  declarations: [ProductCategoryListPage],
  imports: [BaseModule, ListFrameComponent, ProductCategoryListPageRoutingModule, RefreshComponent, SearchFieldComponent, TileComponent],
})
export class ProductCategoryListPageModule {}

import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { SearchFieldComponent } from '@app/ui/search-field.component';
import { ProductTileComponent } from '../product-tile.component';
import { ProductByCategoryPage } from './product-by-category.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: ProductByCategoryPage }])], exports: [RouterModule] })
export class ProductByCategoryPageRoutingModule {}

@NgModule({
  declarations: [ProductByCategoryPage],
  imports: [
    BaseModule,
    ListFrameComponent,
    ProductByCategoryPageRoutingModule,
    ProductTileComponent,
    RefreshComponent,
    SearchFieldComponent,
  ],
})
export class ProductByCategoryPageModule {}

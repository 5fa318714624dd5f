import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { RefreshComponent } from '@app/ui/refresh.component';
import { SearchFieldComponent } from '@app/ui/search-field.component';
import { ProductGridComponent } from '../product-grid.component';
import { ProductByCategoryPage } from './product-by-category.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: ProductByCategoryPage }])], exports: [RouterModule] })
export class ProductByCategoryPageRoutingModule {}

@NgModule({
  declarations: [ProductByCategoryPage],
  imports: [BaseModule, ProductByCategoryPageRoutingModule, ProductGridComponent, RefreshComponent, SearchFieldComponent],
})
export class ProductByCategoryPageModule {}

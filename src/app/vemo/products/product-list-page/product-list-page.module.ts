import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { RefreshComponent } from '@app/ui/refresh.component';
import { ProductGridComponent } from '../product-grid.component';
import { ProductListPagePage } from './product-list-page.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: ProductListPagePage }])], exports: [RouterModule] })
export class ProductListPagePageRoutingModule {}

@NgModule({
  declarations: [ProductListPagePage],
  imports: [BaseModule, ProductListPagePageRoutingModule, ProductGridComponent, RefreshComponent],
})
export class ProductListPagePageModule {}

import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { RefreshComponent } from '@app/ui/refresh.component';
import { RetryComponent } from '@app/ui/retry.component';
import { ProductListModule } from '../product-list/product-list.component';
import { ProductCollectionListPage } from './product-collection-list.page';
import { ProductCollectionSlideModule } from './product-collection-slide.module';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: ProductCollectionListPage }])], exports: [RouterModule] })
export class ProductCollectionListPageRoutingModule {}

@NgModule({
  declarations: [ProductCollectionListPage],
  imports: [
    BaseModule,
    ProductCollectionSlideModule,
    ProductListModule,
    RefreshComponent,
    RetryComponent,
    ProductCollectionListPageRoutingModule,
  ],
})
export class ProductCollectionListPageModule {}

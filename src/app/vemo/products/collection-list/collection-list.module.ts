import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { RefreshComponent } from '@app/ui/refresh.component';
import { SearchFieldComponent } from '@app/ui/search-field.component';
import { ProductListModule } from '../product-list/product-list.component';
import { CollectionListPage } from './collection-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: CollectionListPage }])], exports: [RouterModule] })
export class CollectionListPageRoutingModule {}

@NgModule({
  declarations: [CollectionListPage],
  imports: [BaseModule, ProductListModule, RefreshComponent, SearchFieldComponent, CollectionListPageRoutingModule],
})
export class CollectionListPageModule {}

import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { PickerComponent } from '@app/ui/picker.component';
import { TagProductListPage } from './tag-product-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: TagProductListPage }])], exports: [RouterModule] })
export class TagProductListPageRoutingModule {}

@NgModule({ declarations: [TagProductListPage], imports: [BaseModule, PickerComponent, TagProductListPageRoutingModule] })
export class TagProductListPageModule {}

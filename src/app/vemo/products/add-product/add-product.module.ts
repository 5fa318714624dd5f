import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { FormModule } from '@app/ui/form.module';
import { AddProductPage } from './add-product.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: AddProductPage }])], exports: [RouterModule] })
export class AddProductPageRoutingModule {}

@NgModule({ declarations: [AddProductPage], imports: [BaseModule, FormModule, AddProductPageRoutingModule] })
export class AddProductPageModule {}

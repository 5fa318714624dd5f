import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { RefreshComponent } from '@app/ui/refresh.component';
import { VendorListPage } from './vendor-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: VendorListPage }])], exports: [RouterModule] })
export class VendorListPageRoutingModule {}

@NgModule({ declarations: [VendorListPage], imports: [BaseModule, RefreshComponent, VendorListPageRoutingModule] })
export class VendorListPageModule {}

import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { RefreshComponent } from '@app/ui/refresh.component';
import { ServiceRowsComponent } from '../service-rows.component';
import { BusinessVerificationPage } from './business-verification.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: BusinessVerificationPage }])], exports: [RouterModule] })
export class BusinessVerificationPageRoutingModule {}

@NgModule({
  declarations: [BusinessVerificationPage],
  imports: [BaseModule, RefreshComponent, ServiceRowsComponent, BusinessVerificationPageRoutingModule],
})
export class BusinessVerificationPageModule {}

import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { LookHeadComponent } from '@app/ui/look-head.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { ServiceRowsComponent } from '../service-rows.component';
import { SecuredServicesPage } from './secured-services.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: SecuredServicesPage }])], exports: [RouterModule] })
export class SecuredServicesPageRoutingModule {}

@NgModule({
  declarations: [SecuredServicesPage],
  imports: [BaseModule, LookHeadComponent, RefreshComponent, ServiceRowsComponent, SecuredServicesPageRoutingModule],
})
export class SecuredServicesPageModule {}

import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { GuideComponent } from '@app/ui/guide.component';
import { ServicePartnerPage } from './service-partner.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: ServicePartnerPage }])], exports: [RouterModule] })
export class ServicePartnerPageRoutingModule {}

@NgModule({ declarations: [ServicePartnerPage], imports: [BaseModule, GuideComponent, ServicePartnerPageRoutingModule] })
export class ServicePartnerPageModule {}

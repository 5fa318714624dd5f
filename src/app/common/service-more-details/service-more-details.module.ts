import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { GuideComponent } from '@app/ui/guide.component';
import { ServiceMoreDetailsPage } from './service-more-details.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: ServiceMoreDetailsPage }])], exports: [RouterModule] })
export class ServiceMoreDetailsPageRoutingModule {}

@NgModule({ declarations: [ServiceMoreDetailsPage], imports: [BaseModule, GuideComponent, ServiceMoreDetailsPageRoutingModule] })
export class ServiceMoreDetailsPageModule {}

import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { HostedGuideComponent } from '@app/ui/hosted-guide.component';
import { PaymentAssuredDetailPage } from './payment-assured-detail.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: PaymentAssuredDetailPage }])], exports: [RouterModule] })
export class PaymentAssuredDetailPageRoutingModule {}

@NgModule({ declarations: [PaymentAssuredDetailPage], imports: [BaseModule, HostedGuideComponent, PaymentAssuredDetailPageRoutingModule] })
export class PaymentAssuredDetailPageModule {}

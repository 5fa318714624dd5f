import { NgModule } from '@angular/core';
import { BaseModule } from '@app/ui/base.module';
import { PaymentDetailPage } from './payment-detail.page';

@NgModule({ declarations: [PaymentDetailPage], imports: [BaseModule] })
export class PaymentDetailPageModule {}

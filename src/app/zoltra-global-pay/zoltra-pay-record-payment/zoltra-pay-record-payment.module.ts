import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { OutsidePaymentComponent } from '@app/zoltra-oms/outside-payment.component';
import { ZoltraPayRecordPaymentPage } from './zoltra-pay-record-payment.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: ZoltraPayRecordPaymentPage }])], exports: [RouterModule] })
export class ZoltraPayRecordPaymentPageRoutingModule {}

@NgModule({
  declarations: [ZoltraPayRecordPaymentPage],
  imports: [BaseModule, OutcomeComponent, OutsidePaymentComponent, ZoltraPayRecordPaymentPageRoutingModule],
})
export class ZoltraPayRecordPaymentPageModule {}

import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { MoneyComponent } from '@app/ui/money.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { OutsidePaymentComponent } from '../outside-payment.component';
import { OmsRecordPaymentPage } from './oms-record-payment.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: OmsRecordPaymentPage }])], exports: [RouterModule] })
export class OmsRecordPaymentPageRoutingModule {}

@NgModule({
  declarations: [OmsRecordPaymentPage],
  imports: [BaseModule, MoneyComponent, OutcomeComponent, OutsidePaymentComponent, OmsRecordPaymentPageRoutingModule],
})
export class OmsRecordPaymentPageModule {}

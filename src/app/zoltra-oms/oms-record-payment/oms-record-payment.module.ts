import { NgModule } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { RouterModule } from '@angular/router';
import { AmountFieldComponent } from '@app/ui/amount-field.component';
import { BaseModule } from '@app/ui/base.module';
import { DateFieldComponent } from '@app/ui/date-field.component';
import { FieldComponent } from '@app/ui/field.component';
import { MoneyComponent } from '@app/ui/money.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { SelectComponent } from '@app/ui/select.component';
import { DocumentsComponent } from '@app/ui/documents.component';
import { OmsRecordPaymentPage } from './oms-record-payment.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: OmsRecordPaymentPage }])], exports: [RouterModule] })
export class OmsRecordPaymentPageRoutingModule {}

@NgModule({
  declarations: [OmsRecordPaymentPage],
  imports: [
    AmountFieldComponent,
    BaseModule,
    DateFieldComponent,
    FieldComponent,
    MoneyComponent,
    OutcomeComponent,
    DocumentsComponent,
    ReactiveFormsModule,
    SelectComponent,
    OmsRecordPaymentPageRoutingModule,
  ],
})
export class OmsRecordPaymentPageModule {}

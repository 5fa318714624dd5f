import { NgModule } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { RouterModule } from '@angular/router';
import { AmountFieldComponent } from '@app/ui/amount-field.component';
import { BaseModule } from '@app/ui/base.module';
import { DateFieldComponent } from '@app/ui/date-field.component';
import { FieldComponent } from '@app/ui/field.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { SelectComponent } from '@app/ui/select.component';
import { DocumentsComponent } from '@app/ui/documents.component';
import { ZoltraPayRecordPaymentPage } from './zoltra-pay-record-payment.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: ZoltraPayRecordPaymentPage }])], exports: [RouterModule] })
export class ZoltraPayRecordPaymentPageRoutingModule {}

@NgModule({
  declarations: [ZoltraPayRecordPaymentPage],
  imports: [
    AmountFieldComponent,
    BaseModule,
    DateFieldComponent,
    FieldComponent,
    OutcomeComponent,
    DocumentsComponent,
    ReactiveFormsModule,
    SelectComponent,
    ZoltraPayRecordPaymentPageRoutingModule,
  ],
})
export class ZoltraPayRecordPaymentPageModule {}

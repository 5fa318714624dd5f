import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { ReactiveFormsModule } from '@angular/forms';
import { BaseModule } from '@app/ui/base.module';
import { DocumentsComponent } from '@app/ui/documents.component';
import { FieldComponent } from '@app/ui/field.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { SelectComponent } from '@app/ui/select.component';
import { InternationalAddBankAccountPage } from './international-add-bank-account.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: InternationalAddBankAccountPage }])], exports: [RouterModule] })
export class InternationalAddBankAccountPageRoutingModule {}

@NgModule({
  declarations: [InternationalAddBankAccountPage],
  imports: [
    BaseModule,
    DocumentsComponent,
    FieldComponent,
    OutcomeComponent,
    SelectComponent,
    ReactiveFormsModule,
    InternationalAddBankAccountPageRoutingModule,
  ],
})
export class InternationalAddBankAccountPageModule {}

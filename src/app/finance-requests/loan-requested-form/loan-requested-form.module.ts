import { NgModule } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { RouterModule } from '@angular/router';
import { ConfirmationGuard } from '@app/auth/guard/confirmation.guard';
import { AmountFieldComponent } from '@app/ui/amount-field.component';
import { BaseModule } from '@app/ui/base.module';
import { ChoicesComponent } from '@app/ui/choices.component';
import { DocumentsComponent } from '@app/ui/documents.component';
import { FieldComponent } from '@app/ui/field.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { PickFieldComponent } from '@app/ui/pick-field.component';
import { StepSummaryComponent } from '@app/ui/step-summary.component';
import { StepsComponent } from '@app/ui/steps.component';
import { TileComponent } from '@app/ui/tile.component';
import { LoanRequestedFormPage } from './loan-requested-form.page';

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: LoanRequestedFormPage, canDeactivate: [ConfirmationGuard] }])],
  exports: [RouterModule],
})
export class LoanRequestedFormPageRoutingModule {}

@NgModule({
  declarations: [LoanRequestedFormPage],
  imports: [
    AmountFieldComponent,
    BaseModule,
    ChoicesComponent,
    DocumentsComponent,
    FieldComponent,
    OutcomeComponent,
    PickFieldComponent,
    ReactiveFormsModule,
    StepSummaryComponent,
    StepsComponent,
    TileComponent,
    LoanRequestedFormPageRoutingModule,
  ],
  providers: [ConfirmationGuard],
})
export class LoanRequestedFormPageModule {}

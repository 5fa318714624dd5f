import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { ReactiveFormsModule } from '@angular/forms';
import { ConfirmationGuard } from '@app/auth/guard/confirmation.guard';
import { BaseModule } from '@app/ui/base.module';
import { ChoicesComponent } from '@app/ui/choices.component';
import { FieldComponent } from '@app/ui/field.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { AddAccountPage } from './add-account.page';

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: AddAccountPage, canDeactivate: [ConfirmationGuard] }])],
  exports: [RouterModule],
  providers: [ConfirmationGuard],
})
export class AddAccountPageRoutingModule {}

@NgModule({
  declarations: [AddAccountPage],
  imports: [BaseModule, ChoicesComponent, FieldComponent, OutcomeComponent, ReactiveFormsModule, AddAccountPageRoutingModule],
})
export class AddAccountPageModule {}

import { NgModule } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { RouterModule } from '@angular/router';
import { ConfirmationGuard } from '@app/auth/guard/confirmation.guard';
import { BaseModule } from '@app/ui/base.module';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { StepsComponent } from '@app/ui/steps.component';
import { DirectorFieldsComponent } from '../director-fields.component';
import { LegalTypesComponent } from '../legal-types.component';
import { MpBusinessTypePage } from './mp-business-type.page';

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: MpBusinessTypePage, canDeactivate: [ConfirmationGuard] }])],
  exports: [RouterModule],
})
export class MpBusinessTypePageRoutingModule {}

@NgModule({
  declarations: [MpBusinessTypePage],
  imports: [
    BaseModule,
    DirectorFieldsComponent,
    LegalTypesComponent,
    OutcomeComponent,
    ReactiveFormsModule,
    StepsComponent,
    MpBusinessTypePageRoutingModule,
  ],
  providers: [ConfirmationGuard],
})
export class MpBusinessTypePageModule {}

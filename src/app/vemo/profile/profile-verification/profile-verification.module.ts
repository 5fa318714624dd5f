import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { ConfirmationGuard } from '@app/auth/guard/confirmation.guard';
import { BaseModule } from '@app/ui/base.module';
import { HelpComponent } from '@app/ui/help.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { ProofListComponent } from '../proofs/proof-list.component';
import { ProfileVerificationPage } from './profile-verification.page';

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: ProfileVerificationPage, canDeactivate: [ConfirmationGuard] }])],
  exports: [RouterModule],
})
export class ProfileVerificationPageRoutingModule {}

@NgModule({
  declarations: [ProfileVerificationPage],
  imports: [BaseModule, HelpComponent, OutcomeComponent, ProofListComponent, ProfileVerificationPageRoutingModule],
  providers: [ConfirmationGuard],
})
export class ProfileVerificationPageModule {}

import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { ConfirmationGuard } from '@app/auth/guard/confirmation.guard';
import { BaseModule } from '@app/ui/base.module';
import { HelpComponent } from '@app/ui/help.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { ProofListComponent } from '../proofs/proof-list.component';
import { PaymentAssuredPage } from './payment-assured.page';

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: PaymentAssuredPage, canDeactivate: [ConfirmationGuard] }])],
  exports: [RouterModule],
})
export class PaymentAssuredPageRoutingModule {}

@NgModule({
  declarations: [PaymentAssuredPage],
  imports: [BaseModule, HelpComponent, OutcomeComponent, ProofListComponent, PaymentAssuredPageRoutingModule],
  providers: [ConfirmationGuard],
})
export class PaymentAssuredPageModule {}

import { NgModule } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { FaqComponent } from '@app/ui/faq.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { ProofListComponent } from '@app/vemo/profile/proofs/proof-list.component';
import { PaymentGuaranteeFormPage } from './payment-guarantee-form.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: PaymentGuaranteeFormPage }])], exports: [RouterModule] })
export class PaymentGuaranteeFormPageRoutingModule {}

@NgModule({
  declarations: [PaymentGuaranteeFormPage],
  imports: [BaseModule, FaqComponent, FormsModule, OutcomeComponent, ProofListComponent, PaymentGuaranteeFormPageRoutingModule],
})
export class PaymentGuaranteeFormPageModule {}

import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { FaqComponent } from '@app/ui/faq.component';
import { GuideComponent } from '@app/ui/guide.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { StatusComponent } from '@app/ui/status.component';
import { FinancialProofPage } from './financial-proof.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: FinancialProofPage }])], exports: [RouterModule] })
export class FinancialProofPageRoutingModule {}

@NgModule({
  declarations: [FinancialProofPage],
  imports: [BaseModule, FaqComponent, GuideComponent, OutcomeComponent, StatusComponent, FinancialProofPageRoutingModule],
})
export class FinancialProofPageModule {}

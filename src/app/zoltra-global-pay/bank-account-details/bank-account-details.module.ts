import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { CopyListComponent } from '@app/ui/copy-list.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { BankAccountDetailsPage } from './bank-account-details.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: BankAccountDetailsPage }])], exports: [RouterModule] })
export class BankAccountDetailsPageRoutingModule {}

@NgModule({
  declarations: [BankAccountDetailsPage],
  imports: [BaseModule, CopyListComponent, OutcomeComponent, BankAccountDetailsPageRoutingModule],
})
export class BankAccountDetailsPageModule {}

import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { FactsComponent } from '@app/ui/facts.component';
import { MoneyComponent } from '@app/ui/money.component';
import { StatusComponent } from '@app/ui/status.component';
import { TransactionDetailsPage } from './transaction-details.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: TransactionDetailsPage }])], exports: [RouterModule] })
export class TransactionDetailsPageRoutingModule {}

@NgModule({
  declarations: [TransactionDetailsPage],
  imports: [BaseModule, FactsComponent, MoneyComponent, StatusComponent, TransactionDetailsPageRoutingModule],
})
export class TransactionDetailsPageModule {}

import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { FactsComponent } from '@app/ui/facts.component';
import { MoneyComponent } from '@app/ui/money.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { StatusComponent } from '@app/ui/status.component';
import { OmsMyOrderTransactionDetailPage } from './oms-my-order-transaction-detail.page';

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: OmsMyOrderTransactionDetailPage }])],
  exports: [RouterModule],
})
export class OmsMyOrderTransactionDetailPageRoutingModule {}

@NgModule({
  declarations: [OmsMyOrderTransactionDetailPage],
  imports: [BaseModule, FactsComponent, MoneyComponent, OutcomeComponent, StatusComponent, OmsMyOrderTransactionDetailPageRoutingModule],
})
export class OmsMyOrderTransactionDetailPageModule {}

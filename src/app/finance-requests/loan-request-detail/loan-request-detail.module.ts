import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { FactsComponent } from '@app/ui/facts.component';
import { MoneyComponent } from '@app/ui/money.component';
import { StatusComponent } from '@app/ui/status.component';
import { LoanRequestDetailPage } from './loan-request-detail.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: LoanRequestDetailPage }])], exports: [RouterModule] })
export class LoanRequestDetailPageRoutingModule {}

@NgModule({
  declarations: [LoanRequestDetailPage],
  imports: [BaseModule, FactsComponent, MoneyComponent, StatusComponent, LoanRequestDetailPageRoutingModule],
})
export class LoanRequestDetailPageModule {}

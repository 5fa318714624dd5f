import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { MoneyComponent } from '@app/ui/money.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { StatusComponent } from '@app/ui/status.component';
import { LoanRequestedListPage } from './loan-requested-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: LoanRequestedListPage }])], exports: [RouterModule] })
export class LoanRequestedListPageRoutingModule {}

@NgModule({
  declarations: [LoanRequestedListPage],
  imports: [BaseModule, ListFrameComponent, MoneyComponent, RefreshComponent, StatusComponent, LoanRequestedListPageRoutingModule],
})
export class LoanRequestedListPageModule {}

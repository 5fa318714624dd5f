import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { RefreshComponent } from '@app/ui/refresh.component';
import { MovementComponent } from '@app/zoltra-global-pay/movement/movement.component';
import { TransactionListPage } from './transaction-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: TransactionListPage }])], exports: [RouterModule] })
export class TransactionListPageRoutingModule {}

@NgModule({
  declarations: [TransactionListPage],
  imports: [BaseModule, MovementComponent, RefreshComponent, TransactionListPageRoutingModule],
})
export class TransactionListPageModule {}

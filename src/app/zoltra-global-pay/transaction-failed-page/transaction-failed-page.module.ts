import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { TransactionFailedPagePage } from './transaction-failed-page.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: TransactionFailedPagePage }])], exports: [RouterModule] })
export class TransactionFailedPagePageRoutingModule {}

@NgModule({ declarations: [TransactionFailedPagePage], imports: [BaseModule, TransactionFailedPagePageRoutingModule] })
export class TransactionFailedPagePageModule {}

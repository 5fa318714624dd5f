import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { WithdrawnAmountTransferPage } from './withdrawn-amount-transfer.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: WithdrawnAmountTransferPage }])], exports: [RouterModule] })
export class WithdrawnAmountTransferPageRoutingModule {}

@NgModule({ declarations: [WithdrawnAmountTransferPage], imports: [BaseModule, WithdrawnAmountTransferPageRoutingModule] })
export class WithdrawnAmountTransferPageModule {}

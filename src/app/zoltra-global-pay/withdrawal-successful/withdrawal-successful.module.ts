import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PipeModule } from '@app/pipe.module';
import { SuccessComponent } from '@app/ui/success.component';
import { WithdrawalSuccessfulPage } from './withdrawal-successful.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: WithdrawalSuccessfulPage }])], exports: [RouterModule] })
export class WithdrawalSuccessfulPageRoutingModule {}

@NgModule({ declarations: [WithdrawalSuccessfulPage], imports: [PipeModule, SuccessComponent, WithdrawalSuccessfulPageRoutingModule] })
export class WithdrawalSuccessfulPageModule {}

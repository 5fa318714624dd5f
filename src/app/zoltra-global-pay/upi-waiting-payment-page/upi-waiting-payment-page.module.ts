import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { MoneyComponent } from '@app/ui/money.component';
import { UpiWaitingPaymentPagePage } from './upi-waiting-payment-page.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: UpiWaitingPaymentPagePage }])], exports: [RouterModule] })
export class UpiWaitingPaymentPagePageRoutingModule {}

@NgModule({ declarations: [UpiWaitingPaymentPagePage], imports: [BaseModule, MoneyComponent, UpiWaitingPaymentPagePageRoutingModule] })
export class UpiWaitingPaymentPagePageModule {}

import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PipeModule } from '@app/pipe.module';
import { SuccessComponent } from '@app/ui/success.component';
import { PaymentSuccessPopupPage } from './payment-success-popup.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: PaymentSuccessPopupPage }])], exports: [RouterModule] })
export class PaymentSuccessPopupPageRoutingModule {}

@NgModule({ declarations: [PaymentSuccessPopupPage], imports: [PipeModule, SuccessComponent, PaymentSuccessPopupPageRoutingModule] })
export class PaymentSuccessPopupPageModule {}

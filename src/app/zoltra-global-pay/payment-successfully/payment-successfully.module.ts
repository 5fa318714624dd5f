import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PipeModule } from '@app/pipe.module';
import { SuccessComponent } from '@app/ui/success.component';
import { PaymentSuccessfullyPage } from './payment-successfully.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: PaymentSuccessfullyPage }])], exports: [RouterModule] })
export class PaymentSuccessfullyPageRoutingModule {}

@NgModule({ declarations: [PaymentSuccessfullyPage], imports: [PipeModule, SuccessComponent, PaymentSuccessfullyPageRoutingModule] })
export class PaymentSuccessfullyPageModule {}

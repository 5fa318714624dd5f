import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PipeModule } from '@app/pipe.module';
import { PickerComponent } from '@app/ui/picker.component';
import { PaymentModePopupPage } from './payment-mode-popup.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: PaymentModePopupPage }])], exports: [RouterModule] })
export class PaymentModePopupPageRoutingModule {}

@NgModule({ declarations: [PaymentModePopupPage], imports: [PickerComponent, PipeModule, PaymentModePopupPageRoutingModule] })
export class PaymentModePopupPageModule {}

import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PipeModule } from '@app/pipe.module';
import { CodeDialogComponent } from '@app/ui/code-dialog.component';
import { DeliveryNoteOtpPage } from './delivery-note-otp.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: DeliveryNoteOtpPage }])], exports: [RouterModule] })
export class DeliveryNoteOtpPageRoutingModule {}

@NgModule({
  declarations: [DeliveryNoteOtpPage],
  imports: [CodeDialogComponent, PipeModule, DeliveryNoteOtpPageRoutingModule],
})
export class DeliveryNoteOtpPageModule {}

import { NgModule } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatDialogModule } from '@angular/material/dialog';
import { RouterModule } from '@angular/router';
import { AgainComponent } from '@app/ui/again.component';
import { BaseModule } from '@app/ui/base.module';
import { CodeFieldComponent } from '@app/ui/code-field.component';
import { DialogComponent } from '@app/ui/dialog.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { DeliveryNoteOtpPage } from './delivery-note-otp.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: DeliveryNoteOtpPage }])], exports: [RouterModule] })
export class DeliveryNoteOtpPageRoutingModule {}

@NgModule({
  declarations: [DeliveryNoteOtpPage],
  imports: [
    AgainComponent,
    BaseModule,
    CodeFieldComponent,
    DialogComponent,
    FormsModule,
    MatDialogModule,
    OutcomeComponent,
    DeliveryNoteOtpPageRoutingModule,
  ],
})
export class DeliveryNoteOtpPageModule {}

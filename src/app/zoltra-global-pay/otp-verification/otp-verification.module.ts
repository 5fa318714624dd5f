import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PipeModule } from '@app/pipe.module';
import { CodeDialogComponent } from '@app/ui/code-dialog.component';
import { UnknownComponent } from '@app/ui/unknown.component';
import { OtpVerificationPage } from './otp-verification.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: OtpVerificationPage }])], exports: [RouterModule] })
export class OtpVerificationPageRoutingModule {}

@NgModule({
  declarations: [OtpVerificationPage],
  imports: [CodeDialogComponent, PipeModule, UnknownComponent, OtpVerificationPageRoutingModule],
})
export class OtpVerificationPageModule {}

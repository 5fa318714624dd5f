import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PipeModule } from '@app/pipe.module';
import { CodeDialogComponent } from '@app/ui/code-dialog.component';
import { OmsOtpPage } from './oms-otp.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: OmsOtpPage }])], exports: [RouterModule] })
export class OmsOtpPageRoutingModule {}

@NgModule({ declarations: [OmsOtpPage], imports: [CodeDialogComponent, PipeModule, OmsOtpPageRoutingModule] })
export class OmsOtpPageModule {}

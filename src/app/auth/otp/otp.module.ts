import { NgModule } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { RouterModule } from '@angular/router';
import { AgainComponent } from '@app/ui/again.component';
import { BaseModule } from '@app/ui/base.module';
import { CodeFieldComponent } from '@app/ui/code-field.component';
import { FieldComponent } from '@app/ui/field.component';
import { OtpPage } from './otp.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: OtpPage }])], exports: [RouterModule] })
export class OtpPageRoutingModule {}

@NgModule({
  declarations: [OtpPage],
  imports: [AgainComponent, BaseModule, ReactiveFormsModule, CodeFieldComponent, FieldComponent, OtpPageRoutingModule],
})
export class OtpPageModule {}

import { NgModule } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { FieldComponent } from '@app/ui/field.component';
import { LoginPage } from './login.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: LoginPage }])], exports: [RouterModule] })
export class LoginPageRoutingModule {}

@NgModule({ declarations: [LoginPage], imports: [BaseModule, ReactiveFormsModule, FieldComponent, LoginPageRoutingModule] })
export class LoginPageModule {}

import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { ChoicesComponent } from '@app/ui/choices.component';
import { CountryFieldComponent } from '@app/ui/country-field.component';
import { TermsComponent } from '@app/vemo/organization/terms.component';
import { GuestLoginPage } from './guest-login.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: GuestLoginPage }])], exports: [RouterModule] })
export class GuestLoginPageRoutingModule {}

@NgModule({
  declarations: [GuestLoginPage],
  imports: [BaseModule, ChoicesComponent, CountryFieldComponent, TermsComponent, GuestLoginPageRoutingModule],
})
export class GuestLoginPageModule {}

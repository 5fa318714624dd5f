import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { FactsComponent } from '@app/ui/facts.component';
import { TextComponent } from '@app/ui/text.component';
import { UserKycInformationPage } from './user-kyc-information.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: UserKycInformationPage }])], exports: [RouterModule] })
export class UserKycInformationPageRoutingModule {}

@NgModule({
  declarations: [UserKycInformationPage],
  imports: [BaseModule, FactsComponent, TextComponent, UserKycInformationPageRoutingModule],
})
export class UserKycInformationPageModule {}

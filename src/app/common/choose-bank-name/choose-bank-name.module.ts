import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { ChooseBankNamePage } from './choose-bank-name.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: ChooseBankNamePage }])], exports: [RouterModule] })
export class ChooseBankNamePageRoutingModule {}

@NgModule({ declarations: [ChooseBankNamePage], imports: [BaseModule, ChooseBankNamePageRoutingModule] })
export class ChooseBankNamePageModule {}

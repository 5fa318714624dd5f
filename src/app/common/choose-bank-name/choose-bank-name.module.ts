import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { ChooseBankNamePage } from './choose-bank-name.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: ChooseBankNamePage }])], exports: [RouterModule] })
export class ChooseBankNamePageRoutingModule {}

@NgModule({ declarations: [ChooseBankNamePage], imports: [BaseModule, OutcomeComponent, ChooseBankNamePageRoutingModule] })
export class ChooseBankNamePageModule {}

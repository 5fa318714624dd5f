import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PipeModule } from '@app/pipe.module';
import { SuccessComponent } from '@app/ui/success.component';
import { MoneyAddedSuccessfullyPage } from './money-added-successfully.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: MoneyAddedSuccessfullyPage }])], exports: [RouterModule] })
export class MoneyAddedSuccessfullyPageRoutingModule {}

@NgModule({ declarations: [MoneyAddedSuccessfullyPage], imports: [PipeModule, SuccessComponent, MoneyAddedSuccessfullyPageRoutingModule] })
export class MoneyAddedSuccessfullyPageModule {}

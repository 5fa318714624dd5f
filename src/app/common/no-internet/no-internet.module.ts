import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { NoInternetPage } from './no-internet.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: NoInternetPage }])], exports: [RouterModule] })
export class NoInternetPageRoutingModule {}

@NgModule({ declarations: [NoInternetPage], imports: [BaseModule, NoInternetPageRoutingModule] })
export class NoInternetPageModule {}

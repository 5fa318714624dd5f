import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { DeskPartsModule } from '../answers/desk-parts.module';
import { MyRequirementsDetailPage } from './my-requirements-detail.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: MyRequirementsDetailPage }])], exports: [RouterModule] })
export class MyRequirementsDetailPageRoutingModule {}

@NgModule({ declarations: [MyRequirementsDetailPage], imports: [DeskPartsModule, MyRequirementsDetailPageRoutingModule] })
export class MyRequirementsDetailPageModule {}

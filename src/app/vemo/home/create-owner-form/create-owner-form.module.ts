import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { OwnerFieldsComponent } from '../owner-fields.component';
import { CreateOwnerFormPage } from './create-owner-form.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: CreateOwnerFormPage }])], exports: [RouterModule] })
export class CreateOwnerFormPageRoutingModule {}

@NgModule({ declarations: [CreateOwnerFormPage], imports: [BaseModule, OwnerFieldsComponent, CreateOwnerFormPageRoutingModule] })
export class CreateOwnerFormPageModule {}

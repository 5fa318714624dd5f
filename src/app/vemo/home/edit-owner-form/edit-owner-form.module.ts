import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { OwnerFieldsComponent } from '../owner-fields.component';
import { EditOwnerFormPage } from './edit-owner-form.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: EditOwnerFormPage }])], exports: [RouterModule] })
export class EditOwnerFormPageRoutingModule {}

@NgModule({ declarations: [EditOwnerFormPage], imports: [BaseModule, OwnerFieldsComponent, EditOwnerFormPageRoutingModule] })
export class EditOwnerFormPageModule {}

import { NgModule } from '@angular/core';
import { BaseModule } from '@app/ui/base.module';
import { CountryFieldComponent } from '@app/ui/country-field.component';
import { FormModule } from '@app/ui/form.module';
import { AddNewBusinessImporterPage } from './add-new-business-importer.page';

@NgModule({ declarations: [AddNewBusinessImporterPage], imports: [BaseModule, CountryFieldComponent, FormModule] })
export class AddNewBusinessImporterPageModule {}

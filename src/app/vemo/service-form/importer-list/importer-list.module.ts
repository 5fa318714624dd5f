import { NgModule } from '@angular/core';
import { PipeModule } from '@app/pipe.module';
import { PickerComponent } from '@app/ui/picker.component';
import { ImporterListPage } from './importer-list.page';

@NgModule({ declarations: [ImporterListPage], imports: [PickerComponent, PipeModule] })
export class ImporterListPageModule {}

import { NgModule } from '@angular/core';
import { BaseModule } from '@app/ui/base.module';
import { ChoicesComponent } from '@app/ui/choices.component';
import { SheetComponent } from '@app/ui/sheet.component';
import { SelectContainerListPage } from './select-container-list.page';

@NgModule({ declarations: [SelectContainerListPage], imports: [BaseModule, ChoicesComponent, SheetComponent] })
export class SelectContainerListPageModule {}

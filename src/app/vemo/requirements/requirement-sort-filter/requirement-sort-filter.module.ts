import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { SheetComponent } from '@app/ui/sheet.component';
import { RequirementSortFilterPage } from './requirement-sort-filter.page';

@NgModule({
  declarations: [RequirementSortFilterPage],
  imports: [BaseModule, SheetComponent, RouterModule.forChild([{ path: '', component: RequirementSortFilterPage }])],
})
export class RequirementSortFilterPageModule {}

import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { RequirementsListFilterPage } from './requirements-list-filter.page';

@NgModule({
  declarations: [RequirementsListFilterPage],
  imports: [BaseModule, RouterModule.forChild([{ path: '', component: RequirementsListFilterPage }])],
})
export class RequirementsListFilterPageModule {}

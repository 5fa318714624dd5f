import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { RequirementTypeFilterPage } from './requirement-type-filter.page';

@NgModule({
  declarations: [RequirementTypeFilterPage],
  imports: [BaseModule, RouterModule.forChild([{ path: '', component: RequirementTypeFilterPage }])],
})
export class RequirementTypeFilterPageModule {}

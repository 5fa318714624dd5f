import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PipeModule } from '@app/pipe.module';
import { RequirementSearchComponent } from '@app/vemo/requirements/requirement-search.component';
import { RelatedRequirementsListPage } from './related-requirements-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: RelatedRequirementsListPage }])], exports: [RouterModule] })
export class RelatedRequirementsListPageRoutingModule {}

@NgModule({
  declarations: [RelatedRequirementsListPage],
  imports: [PipeModule, RelatedRequirementsListPageRoutingModule, RequirementSearchComponent],
})
export class RelatedRequirementsListPageModule {}

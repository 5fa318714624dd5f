import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { SearchFieldComponent } from '@app/ui/search-field.component';
import { RequirementCardComponent } from '@app/vemo/requirements/requirement-card.component';
import { RelatedRequirementsListPage } from './related-requirements-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: RelatedRequirementsListPage }])], exports: [RouterModule] })
export class RelatedRequirementsListPageRoutingModule {}

@NgModule({
  declarations: [RelatedRequirementsListPage],
  imports: [
    BaseModule,
    ListFrameComponent,
    RefreshComponent,
    RelatedRequirementsListPageRoutingModule,
    RequirementCardComponent,
    SearchFieldComponent,
  ],
})
export class RelatedRequirementsListPageModule {}

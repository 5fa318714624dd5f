import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { SearchFieldComponent } from '@app/ui/search-field.component';
import { SheetComponent } from '@app/ui/sheet.component';
import { MyRequirementsCardModule } from '@app/vemo/requirements/my-requirements-card/my-requirements-card.module';
import { RequirementCardComponent } from '@app/vemo/requirements/requirement-card.component';
import { TagRequirementsPage } from './tag-requirements.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: TagRequirementsPage }])], exports: [RouterModule] })
export class TagRequirementsPageRoutingModule {}

@NgModule({
  declarations: [TagRequirementsPage],
  imports: [
    BaseModule,
    ListFrameComponent,
    MyRequirementsCardModule,
    RequirementCardComponent,
    SearchFieldComponent,
    SheetComponent,
    TagRequirementsPageRoutingModule,
  ],
})
export class TagRequirementsPageModule {}

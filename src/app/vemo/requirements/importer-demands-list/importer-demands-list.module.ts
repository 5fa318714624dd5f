import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { FilterChipsComponent } from '@app/ui/filter-chips.component';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { SearchFieldComponent } from '@app/ui/search-field.component';
import { RequirementCardComponent } from '../requirement-card.component';
import { ImporterDemandsListPage } from './importer-demands-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: ImporterDemandsListPage }])], exports: [RouterModule] })
export class ImporterDemandsListPageRoutingModule {}

@NgModule({
  declarations: [ImporterDemandsListPage],
  imports: [
    BaseModule,
    FilterChipsComponent,
    ImporterDemandsListPageRoutingModule,
    ListFrameComponent,
    RefreshComponent,
    RequirementCardComponent,
    SearchFieldComponent,
  ],
})
export class ImporterDemandsListPageModule {}

import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { RequirementCardComponent } from '@app/vemo/requirements/requirement-card.component';
import { FoundBusinessComponent } from './found-business.component';
import { FoundProductComponent } from './found-product.component';
import { SearchListPage } from './search-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: SearchListPage }])], exports: [RouterModule] })
export class SearchListPageRoutingModule {}

@NgModule({
  declarations: [SearchListPage],
  imports: [BaseModule, FoundBusinessComponent, FoundProductComponent, RequirementCardComponent, SearchListPageRoutingModule],
})
export class SearchListPageModule {}

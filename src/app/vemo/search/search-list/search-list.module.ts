import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { BusinessCardComponent } from '@app/vemo/business/business-card.component';
import { ProductCardComponent } from '@app/vemo/products/product-card.component';
import { RequirementCardComponent } from '@app/vemo/requirements/requirement-card.component';
import { SearchListPage } from './search-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: SearchListPage }])], exports: [RouterModule] })
export class SearchListPageRoutingModule {}

@NgModule({
  declarations: [SearchListPage],
  imports: [BaseModule, BusinessCardComponent, ProductCardComponent, RequirementCardComponent, SearchListPageRoutingModule],
})
export class SearchListPageModule {}

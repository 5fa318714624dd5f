import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { SearchFieldComponent } from '@app/ui/search-field.component';
import { SearchHistoryPage } from './search-history.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: SearchHistoryPage }])], exports: [RouterModule] })
export class SearchHistoryPageRoutingModule {}

@NgModule({ declarations: [SearchHistoryPage], imports: [BaseModule, SearchFieldComponent, SearchHistoryPageRoutingModule] })
export class SearchHistoryPageModule {}

import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { SearchFieldComponent } from '@app/ui/search-field.component';
import { StatusComponent } from '@app/ui/status.component';
import { BusinessRowComponent } from '@app/vemo/business/business-row.component';
import { ConnectButtonComponent } from '@app/vemo/business/connect-button.component';
import { RelatedBusinessListPage } from './related-business-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: RelatedBusinessListPage }])], exports: [RouterModule] })
export class RelatedBusinessListPageRoutingModule {}

@NgModule({
  declarations: [RelatedBusinessListPage],
  imports: [
    BaseModule,
    BusinessRowComponent,
    ConnectButtonComponent,
    ListFrameComponent,
    RefreshComponent,
    RelatedBusinessListPageRoutingModule,
    SearchFieldComponent,
    StatusComponent,
  ],
})
export class RelatedBusinessListPageModule {}

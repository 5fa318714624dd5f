import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { ReachButtonsComponent } from '@app/vemo/business/reach-buttons.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { StatusComponent } from '@app/ui/status.component';
import { BusinessRowComponent } from '@app/vemo/business/business-row.component';
import { ConnectButtonComponent } from '@app/vemo/business/connect-button.component';
import { ConnectionsListPage } from './connections-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: ConnectionsListPage }])], exports: [RouterModule] })
export class ConnectionsListPageRoutingModule {}

@NgModule({
  declarations: [ConnectionsListPage],
  imports: [
    BaseModule,
    BusinessRowComponent,
    ConnectButtonComponent,
    ListFrameComponent,
    ReachButtonsComponent,
    RefreshComponent,
    StatusComponent,
    ConnectionsListPageRoutingModule,
  ],
})
export class ConnectionsListPageModule {}

import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { BecomeSilverComponent } from '@app/ui/become-silver.component';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { ReachButtonsComponent } from '@app/vemo/business/reach-buttons.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { BusinessRowComponent } from '@app/vemo/business/business-row.component';
import { RequestButtonsComponent } from '@app/vemo/business/request-buttons.component';
import { ManageMyNetworkPage } from './manage-my-network.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: ManageMyNetworkPage }])], exports: [RouterModule] })
export class ManageMyNetworkPageRoutingModule {}

@NgModule({
  declarations: [ManageMyNetworkPage],
  imports: [
    BaseModule,
    BecomeSilverComponent,
    BusinessRowComponent,
    RequestButtonsComponent,
    ListFrameComponent,
    ReachButtonsComponent,
    RefreshComponent,
    ManageMyNetworkPageRoutingModule,
  ],
})
export class ManageMyNetworkPageModule {}

import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { DateAgoModule } from '@app/services/date-ago.module';
import { BaseModule } from '@app/ui/base.module';
import { BecomeSilverComponent } from '@app/ui/become-silver.component';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { StatusComponent } from '@app/ui/status.component';
import { TileComponent } from '@app/ui/tile.component';
import { WhoViewProfilePage } from './who-view-profile.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: WhoViewProfilePage }])], exports: [RouterModule] })
export class WhoViewProfilePageRoutingModule {}

@NgModule({
  declarations: [WhoViewProfilePage],
  imports: [
    BaseModule,
    BecomeSilverComponent,
    DateAgoModule,
    ListFrameComponent,
    RefreshComponent,
    StatusComponent,
    TileComponent,
    WhoViewProfilePageRoutingModule,
  ],
})
export class WhoViewProfilePageModule {}

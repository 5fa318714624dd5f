import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { TileComponent } from '@app/ui/tile.component';
import { LogOutComponent } from '../log-out.component';
import { UserOrgSelectionPage } from './user-org-selection.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: UserOrgSelectionPage }])], exports: [RouterModule] })
export class UserOrgSelectionPageRoutingModule {}

@NgModule({
  declarations: [UserOrgSelectionPage],
  imports: [BaseModule, OutcomeComponent, TileComponent, LogOutComponent, UserOrgSelectionPageRoutingModule],
})
export class UserOrgSelectionPageModule {}

import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { TileComponent } from '@app/ui/tile.component';
import { LogOutComponent } from '../log-out.component';
import { OnboardingStepsComponent } from '../onboarding-steps.component';
import { ExistingUsersListPage } from './existing-users-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: ExistingUsersListPage }])], exports: [RouterModule] })
export class ExistingUsersListPageRoutingModule {}

@NgModule({
  declarations: [ExistingUsersListPage],
  imports: [BaseModule, OutcomeComponent, TileComponent, LogOutComponent, OnboardingStepsComponent, ExistingUsersListPageRoutingModule],
})
export class ExistingUsersListPageModule {}

import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { LandingPagePage } from './landing-page.page';
import { LaneMapComponent } from './lane-map.component';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: LandingPagePage }])], exports: [RouterModule] })
export class LandingPagePageRoutingModule {}

@NgModule({ declarations: [LandingPagePage], imports: [BaseModule, LaneMapComponent, LandingPagePageRoutingModule] })
export class LandingPagePageModule {}

import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { LaneFieldComponent } from '@app/ui/lane-field.component';
import { PickFieldComponent } from '@app/ui/pick-field.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { ServiceRowsComponent } from '../service-rows.component';
import { FfLandingPage } from './ff-landing.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: FfLandingPage }])], exports: [RouterModule] })
export class FfLandingPageRoutingModule {}

@NgModule({
  declarations: [FfLandingPage],
  imports: [BaseModule, LaneFieldComponent, PickFieldComponent, RefreshComponent, ServiceRowsComponent, FfLandingPageRoutingModule],
})
export class FfLandingPageModule {}

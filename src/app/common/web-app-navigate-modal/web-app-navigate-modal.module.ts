import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { TileComponent } from '@app/ui/tile.component';
import { WebAppNavigateModalPage } from './web-app-navigate-modal.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: WebAppNavigateModalPage }])], exports: [RouterModule] })
export class WebAppNavigateModalPageRoutingModule {}

@NgModule({ declarations: [WebAppNavigateModalPage], imports: [BaseModule, TileComponent, WebAppNavigateModalPageRoutingModule] })
export class WebAppNavigateModalPageModule {}

import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { TileComponent } from '@app/ui/tile.component';
import { OwnerDetailViewPage } from './owner-detail-view.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: OwnerDetailViewPage }])], exports: [RouterModule] })
export class OwnerDetailViewPageRoutingModule {}

@NgModule({ declarations: [OwnerDetailViewPage], imports: [BaseModule, TileComponent, OwnerDetailViewPageRoutingModule] })
export class OwnerDetailViewPageModule {}

import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { GalleryPictureListPage } from './gallery-picture-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: GalleryPictureListPage }])], exports: [RouterModule] })
export class GalleryPictureListPageRoutingModule {}

@NgModule({ declarations: [GalleryPictureListPage], imports: [BaseModule, GalleryPictureListPageRoutingModule] })
export class GalleryPictureListPageModule {}

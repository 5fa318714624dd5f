import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { MediaComponent } from '@app/ui/media.component';
import { PostDetailViewPage } from './post-detail-view.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: PostDetailViewPage }])], exports: [RouterModule] })
export class PostDetailViewPageRoutingModule {}

@NgModule({ declarations: [PostDetailViewPage], imports: [BaseModule, MediaComponent, PostDetailViewPageRoutingModule] })
export class PostDetailViewPageModule {}

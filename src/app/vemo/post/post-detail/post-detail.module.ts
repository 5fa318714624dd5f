import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { PostCardComponent } from '../post-card.component';
import { PostsWaitingComponent } from '../posts-waiting.component';
import { PostDetailPage } from './post-detail.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: PostDetailPage }])], exports: [RouterModule] })
export class PostDetailPageRoutingModule {}

@NgModule({ declarations: [PostDetailPage], imports: [BaseModule, PostCardComponent, PostDetailPageRoutingModule, PostsWaitingComponent] })
export class PostDetailPageModule {}

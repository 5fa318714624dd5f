import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { DateAgoModule } from '@app/services/date-ago.module';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { TileComponent } from '@app/ui/tile.component';
import { CommentListPage } from './comment-list.page';
import { CommentTextComponent } from './comment-text.component';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: CommentListPage }])], exports: [RouterModule] })
export class CommentListPageRoutingModule {}

@NgModule({
  declarations: [CommentListPage],
  imports: [BaseModule, CommentListPageRoutingModule, CommentTextComponent, DateAgoModule, ListFrameComponent, TileComponent],
})
export class CommentListPageModule {}

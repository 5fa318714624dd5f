import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { LongPressModule } from '@app/directives/long-press.directive';
import { BaseModule } from '@app/ui/base.module';
import { BecomeSilverComponent } from '@app/ui/become-silver.component';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { SearchFieldComponent } from '@app/ui/search-field.component';
import { TileComponent } from '@app/ui/tile.component';
import { ChatDateModule } from '../chat-date.pipe';
import { ChatListPage } from './chat-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: ChatListPage }])], exports: [RouterModule] })
export class ChatListPageRoutingModule {}

@NgModule({
  declarations: [ChatListPage],
  imports: [
    BaseModule,
    BecomeSilverComponent,
    ChatDateModule,
    ListFrameComponent,
    LongPressModule,
    RefreshComponent,
    SearchFieldComponent,
    TileComponent,
    ChatListPageRoutingModule,
  ],
})
export class ChatListPageModule {}

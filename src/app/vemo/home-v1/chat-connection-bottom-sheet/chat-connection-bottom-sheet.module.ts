import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { SheetComponent } from '@app/ui/sheet.component';
import { StatusComponent } from '@app/ui/status.component';
import { TileComponent } from '@app/ui/tile.component';
import { ChatConnectionBottomSheetPage } from './chat-connection-bottom-sheet.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: ChatConnectionBottomSheetPage }])], exports: [RouterModule] })
export class ChatConnectionBottomSheetPageRoutingModule {}

@NgModule({
  declarations: [ChatConnectionBottomSheetPage],
  imports: [BaseModule, SheetComponent, StatusComponent, TileComponent, ChatConnectionBottomSheetPageRoutingModule],
})
export class ChatConnectionBottomSheetPageModule {}

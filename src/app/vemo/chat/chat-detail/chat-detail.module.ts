import { NgModule } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { RouterModule } from '@angular/router';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { LongPressModule } from '@app/directives/long-press.directive';
import { BaseModule } from '@app/ui/base.module';
import { MoneyComponent } from '@app/ui/money.component';
import { PicturesComponent } from '@app/ui/pictures.component';
import { TileComponent } from '@app/ui/tile.component';
import { ChatDetailPage } from './chat-detail.page';
import { MessageComponent } from './message.component';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: ChatDetailPage }])], exports: [RouterModule] })
export class ChatDetailPageRoutingModule {}

@NgModule({
  declarations: [ChatDetailPage],
  imports: [
    BaseModule,
    FormsModule,
    IonSpinner,
    LongPressModule,
    MessageComponent,
    MoneyComponent,
    PicturesComponent,
    TileComponent,
    ChatDetailPageRoutingModule,
  ],
})
export class ChatDetailPageModule {}

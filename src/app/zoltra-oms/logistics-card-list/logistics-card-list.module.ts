import { NgModule } from '@angular/core';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { OrderRowComponent } from '../order-row.component';
import { LogisticsCardListComponent } from './logistics-card-list.component';

@NgModule({
  declarations: [LogisticsCardListComponent],
  imports: [BaseModule, IonToggle, ListFrameComponent, OrderRowComponent],
  exports: [LogisticsCardListComponent],
})
export class LogisticsCardListModule {}

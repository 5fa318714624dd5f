import { NgModule } from '@angular/core';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { SwitchComponent } from '@app/ui/switch.component';
import { OrderRowComponent } from '../order-row.component';
import { LogisticsCardListComponent } from './logistics-card-list.component';

@NgModule({
  declarations: [LogisticsCardListComponent],
  imports: [BaseModule, SwitchComponent, ListFrameComponent, OrderRowComponent],
  exports: [LogisticsCardListComponent],
})
export class LogisticsCardListModule {}

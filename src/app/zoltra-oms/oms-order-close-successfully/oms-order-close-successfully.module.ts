import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PipeModule } from '@app/pipe.module';
import { SuccessComponent } from '@app/ui/success.component';
import { OrderCardComponent } from '../order-card.component';
import { OmsOrderCloseSuccessfullyPage } from './oms-order-close-successfully.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: OmsOrderCloseSuccessfullyPage }])], exports: [RouterModule] })
export class OmsOrderCloseSuccessfullyPageRoutingModule {}

@NgModule({
  declarations: [OmsOrderCloseSuccessfullyPage],
  imports: [OrderCardComponent, PipeModule, SuccessComponent, OmsOrderCloseSuccessfullyPageRoutingModule],
})
export class OmsOrderCloseSuccessfullyPageModule {}

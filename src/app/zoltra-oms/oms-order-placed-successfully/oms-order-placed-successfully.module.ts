import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PipeModule } from '@app/pipe.module';
import { SuccessComponent } from '@app/ui/success.component';
import { OrderCardComponent } from '../order-card.component';
import { OmsOrderPlacedSuccessfullyPage } from './oms-order-placed-successfully.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: OmsOrderPlacedSuccessfullyPage }])], exports: [RouterModule] })
export class OmsOrderPlacedSuccessfullyPageRoutingModule {}

@NgModule({
  declarations: [OmsOrderPlacedSuccessfullyPage],
  imports: [OrderCardComponent, PipeModule, SuccessComponent, OmsOrderPlacedSuccessfullyPageRoutingModule],
})
export class OmsOrderPlacedSuccessfullyPageModule {}

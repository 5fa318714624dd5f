import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PipeModule } from '@app/pipe.module';
import { SuccessComponent } from '@app/ui/success.component';
import { OrderCardComponent } from '../order-card.component';
import { OrderSuccessfullyPage } from './order-successfully.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: OrderSuccessfullyPage }])], exports: [RouterModule] })
export class OrderSuccessfullyPageRoutingModule {}

@NgModule({
  declarations: [OrderSuccessfullyPage],
  imports: [OrderCardComponent, PipeModule, SuccessComponent, OrderSuccessfullyPageRoutingModule],
})
export class OrderSuccessfullyPageModule {}

import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PipeModule } from '@app/pipe.module';
import { SuccessComponent } from '@app/ui/success.component';
import { OrderInitiatedSuccessfullyPage } from './order-initiated-successfully.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: OrderInitiatedSuccessfullyPage }])], exports: [RouterModule] })
export class OrderInitiatedSuccessfullyPageRoutingModule {}

@NgModule({
  declarations: [OrderInitiatedSuccessfullyPage],
  imports: [PipeModule, SuccessComponent, OrderInitiatedSuccessfullyPageRoutingModule],
})
export class OrderInitiatedSuccessfullyPageModule {}

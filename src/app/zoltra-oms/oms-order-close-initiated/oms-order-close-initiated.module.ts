import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PipeModule } from '@app/pipe.module';
import { SuccessComponent } from '@app/ui/success.component';
import { OmsOrderCloseInitiatedPage } from './oms-order-close-initiated.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: OmsOrderCloseInitiatedPage }])], exports: [RouterModule] })
export class OmsOrderCloseInitiatedPageRoutingModule {}

@NgModule({ declarations: [OmsOrderCloseInitiatedPage], imports: [PipeModule, SuccessComponent, OmsOrderCloseInitiatedPageRoutingModule] })
export class OmsOrderCloseInitiatedPageModule {}

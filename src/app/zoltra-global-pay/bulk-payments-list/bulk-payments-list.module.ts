import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { RequestRowComponent } from '@app/zoltra-global-pay/request-row.component';
import { BulkPaymentsListPage } from './bulk-payments-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: BulkPaymentsListPage }])], exports: [RouterModule] })
export class BulkPaymentsListPageRoutingModule {}

@NgModule({
  declarations: [BulkPaymentsListPage],
  imports: [BaseModule, ListFrameComponent, RequestRowComponent, BulkPaymentsListPageRoutingModule],
})
export class BulkPaymentsListPageModule {}

import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { QuoteRowComponent } from '../quote-row.component';
import { MyServiceQuotationListPage } from './my-service-quotation-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: MyServiceQuotationListPage }])], exports: [RouterModule] })
export class MyServiceQuotationListPageRoutingModule {}

@NgModule({
  declarations: [MyServiceQuotationListPage],
  imports: [BaseModule, ListFrameComponent, QuoteRowComponent, RefreshComponent, MyServiceQuotationListPageRoutingModule],
})
export class MyServiceQuotationListPageModule {}

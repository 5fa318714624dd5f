import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { BillComponent } from '@app/ui/bill.component';
import { HelpComponent } from '@app/ui/help.component';
import { LaneComponent } from '@app/ui/lane.component';
import { MoneyComponent } from '@app/ui/money.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { RetryComponent } from '@app/ui/retry.component';
import { StatusComponent } from '@app/ui/status.component';
import { UnknownComponent } from '@app/ui/unknown.component';
import { AskedForComponent } from '../../service-form/asked-for.component';
import { MyServiceQuotationPage } from './my-service-quotation.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: MyServiceQuotationPage }])], exports: [RouterModule] })
export class MyServiceQuotationPageRoutingModule {}

@NgModule({
  declarations: [MyServiceQuotationPage],
  imports: [
    AskedForComponent,
    BaseModule,
    BillComponent,
    HelpComponent,
    LaneComponent,
    MoneyComponent,
    OutcomeComponent,
    RetryComponent,
    StatusComponent,
    UnknownComponent,
    MyServiceQuotationPageRoutingModule,
  ],
})
export class MyServiceQuotationPageModule {}

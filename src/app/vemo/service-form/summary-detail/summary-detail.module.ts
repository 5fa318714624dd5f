import { NgModule } from '@angular/core';
import { BaseModule } from '@app/ui/base.module';
import { BillComponent } from '@app/ui/bill.component';
import { StatusComponent } from '@app/ui/status.component';
import { AskedForComponent } from '../asked-for.component';
import { SummaryDetailPage } from './summary-detail.page';

@NgModule({ declarations: [SummaryDetailPage], imports: [AskedForComponent, BaseModule, BillComponent, StatusComponent] })
export class SummaryDetailPageModule {}

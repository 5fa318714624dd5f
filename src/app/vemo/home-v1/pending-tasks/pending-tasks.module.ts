import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { CodeDialogComponent } from '@app/ui/code-dialog.component';
import { FactsComponent } from '@app/ui/facts.component';
import { ListEndComponent } from '@app/ui/list-end.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { RetryComponent } from '@app/ui/retry.component';
import { SearchFieldComponent } from '@app/ui/search-field.component';
import { SwitchComponent } from '@app/ui/switch.component';
import { TaskComponent } from '@app/ui/task.component';
import { TextComponent } from '@app/ui/text.component';
import { DeliveryNoteListPage } from '@app/vemo/delivery-note/delivery-note-list/delivery-note-list.page';
import { OrderOtpComponent } from './order-otp/order-otp.component';
import { PendingTasksPage } from './pending-tasks.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: PendingTasksPage }])], exports: [RouterModule] })
export class PendingTasksPageRoutingModule {}

@NgModule({
  declarations: [OrderOtpComponent, PendingTasksPage],
  imports: [
    BaseModule,
    CodeDialogComponent,
    DeliveryNoteListPage,
    FactsComponent,
    SwitchComponent,
    ListEndComponent,
    RefreshComponent,
    RetryComponent,
    SearchFieldComponent,
    TaskComponent,
    TextComponent,
    PendingTasksPageRoutingModule,
  ],
})
export class PendingTasksPageModule {}

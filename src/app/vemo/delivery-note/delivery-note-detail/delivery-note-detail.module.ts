import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { FactsComponent } from '@app/ui/facts.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { SheetComponent } from '@app/ui/sheet.component';
import { DeliveryNoteDetailPage } from './delivery-note-detail.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: DeliveryNoteDetailPage }])], exports: [RouterModule] })
export class DeliveryNoteDetailPageRoutingModule {}

@NgModule({
  declarations: [DeliveryNoteDetailPage],
  imports: [BaseModule, FactsComponent, OutcomeComponent, SheetComponent, DeliveryNoteDetailPageRoutingModule],
})
export class DeliveryNoteDetailPageModule {}

import { NgModule } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { DocumentsComponent } from '@app/ui/documents.component';
import { FieldComponent } from '@app/ui/field.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { SelectComponent } from '@app/ui/select.component';
import { OmsOrderDetailDocumentUploadPage } from './oms-order-detail-document-upload.page';

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: OmsOrderDetailDocumentUploadPage }])],
  exports: [RouterModule],
})
export class OmsOrderDetailDocumentUploadPageRoutingModule {}

@NgModule({
  declarations: [OmsOrderDetailDocumentUploadPage],
  imports: [
    BaseModule,
    DocumentsComponent,
    FieldComponent,
    FormsModule,
    OutcomeComponent,
    SelectComponent,
    OmsOrderDetailDocumentUploadPageRoutingModule,
  ],
})
export class OmsOrderDetailDocumentUploadPageModule {}

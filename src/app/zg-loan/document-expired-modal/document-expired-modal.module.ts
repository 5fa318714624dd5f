import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { SheetComponent } from '@app/ui/sheet.component';
import { DocumentExpiredModalPage } from './document-expired-modal.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: DocumentExpiredModalPage }])], exports: [RouterModule] })
export class DocumentExpiredModalPageRoutingModule {}

@NgModule({ declarations: [DocumentExpiredModalPage], imports: [BaseModule, SheetComponent, DocumentExpiredModalPageRoutingModule] })
export class DocumentExpiredModalPageModule {}

import { NgModule } from '@angular/core';
import { BaseModule } from '@app/ui/base.module';
import { SheetComponent } from '@app/ui/sheet.component';
import { UploadBankStatementChooseBottomSheetPage } from './upload-bank-statement-choose-bottom-sheet.page';

@NgModule({ declarations: [UploadBankStatementChooseBottomSheetPage], imports: [BaseModule, SheetComponent] })
export class UploadBankStatementChooseBottomSheetPageModule {}

import { NgModule } from '@angular/core';
import { BaseModule } from '@app/ui/base.module';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { SheetComponent } from '@app/ui/sheet.component';
import { UploadBankStatementChooseBottomSheetPage } from './upload-bank-statement-choose-bottom-sheet.page';

@NgModule({ declarations: [UploadBankStatementChooseBottomSheetPage], imports: [BaseModule, OutcomeComponent, SheetComponent] })
export class UploadBankStatementChooseBottomSheetPageModule {}

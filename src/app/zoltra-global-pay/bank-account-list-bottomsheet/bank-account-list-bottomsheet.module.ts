import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { SheetComponent } from '@app/ui/sheet.component';
import { BankAccountListBottomsheetPage } from './bank-account-list-bottomsheet.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: BankAccountListBottomsheetPage }])], exports: [RouterModule] })
export class BankAccountListBottomsheetPageRoutingModule {}

@NgModule({
  declarations: [BankAccountListBottomsheetPage],
  imports: [BaseModule, SheetComponent, BankAccountListBottomsheetPageRoutingModule],
})
export class BankAccountListBottomsheetPageModule {}

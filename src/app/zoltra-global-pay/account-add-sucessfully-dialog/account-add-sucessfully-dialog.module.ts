import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PipeModule } from '@app/pipe.module';
import { DialogComponent } from '@app/ui/dialog.component';
import { AccountAddSucessfullyDialogPage } from './account-add-sucessfully-dialog.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: AccountAddSucessfullyDialogPage }])], exports: [RouterModule] })
export class AccountAddSucessfullyDialogPageRoutingModule {}

@NgModule({
  declarations: [AccountAddSucessfullyDialogPage],
  imports: [DialogComponent, PipeModule, AccountAddSucessfullyDialogPageRoutingModule],
})
export class AccountAddSucessfullyDialogPageModule {}

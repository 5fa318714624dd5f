import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PipeModule } from '@app/pipe.module';
import { DialogComponent } from '@app/ui/dialog.component';
import { InsufficientMoneyDialogPage } from './insufficient-money-dialog.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: InsufficientMoneyDialogPage }])], exports: [RouterModule] })
export class InsufficientMoneyDialogPageRoutingModule {}

@NgModule({ declarations: [InsufficientMoneyDialogPage], imports: [DialogComponent, PipeModule, InsufficientMoneyDialogPageRoutingModule] })
export class InsufficientMoneyDialogPageModule {}

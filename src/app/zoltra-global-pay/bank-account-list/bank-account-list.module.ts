import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { CopyListComponent } from '@app/ui/copy-list.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { WalletFrameComponent } from '@app/zoltra-global-pay/wallet-frame.component';
import { BankAccountListPage } from './bank-account-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: BankAccountListPage }])], exports: [RouterModule] })
export class BankAccountListPageRoutingModule {}

@NgModule({
  declarations: [BankAccountListPage],
  imports: [BaseModule, CopyListComponent, RefreshComponent, WalletFrameComponent, BankAccountListPageRoutingModule],
})
export class BankAccountListPageModule {}

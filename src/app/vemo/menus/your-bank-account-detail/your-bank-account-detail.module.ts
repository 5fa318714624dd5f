import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { CopyListComponent } from '@app/ui/copy-list.component';
import { DownloadsComponent } from '@app/ui/downloads.component';
import { YourBankAccountDetailPage } from './your-bank-account-detail.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: YourBankAccountDetailPage }])], exports: [RouterModule] })
export class YourBankAccountDetailPageRoutingModule {}

@NgModule({
  declarations: [YourBankAccountDetailPage],
  imports: [BaseModule, CopyListComponent, DownloadsComponent, YourBankAccountDetailPageRoutingModule],
})
export class YourBankAccountDetailPageModule {}

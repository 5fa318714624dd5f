import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { FaqComponent } from '@app/ui/faq.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { StatusComponent } from '@app/ui/status.component';
import { TileComponent } from '@app/ui/tile.component';
import {
  KycRejectedDialogModule,
  KycVerifiedSuccessfullyDialogModule,
  StartKycVerificationDialogModule,
} from '../kyc-dialogs/kyc-standing.components';
import { DirectorsKycVerificationPage } from './directors-kyc-verification.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: DirectorsKycVerificationPage }])], exports: [RouterModule] })
export class DirectorsKycVerificationPageRoutingModule {}

@NgModule({
  declarations: [DirectorsKycVerificationPage],
  imports: [
    BaseModule,
    FaqComponent,
    KycRejectedDialogModule,
    KycVerifiedSuccessfullyDialogModule,
    OutcomeComponent,
    RefreshComponent,
    StartKycVerificationDialogModule,
    StatusComponent,
    TileComponent,
    DirectorsKycVerificationPageRoutingModule,
  ],
})
export class DirectorsKycVerificationPageModule {}

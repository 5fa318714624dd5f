import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { TextComponent } from '@app/ui/text.component';
import { RetryComponent } from '@app/ui/retry.component';
import { MoneyComponent } from '@app/ui/money.component';
import { PgConsentPdfPage } from './pg-consent-pdf.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: PgConsentPdfPage }])], exports: [RouterModule] })
export class PgConsentPdfPageRoutingModule {}

@NgModule({
  declarations: [PgConsentPdfPage],
  imports: [BaseModule, TextComponent, RetryComponent, MoneyComponent, PgConsentPdfPageRoutingModule],
})
export class PgConsentPdfPageModule {}

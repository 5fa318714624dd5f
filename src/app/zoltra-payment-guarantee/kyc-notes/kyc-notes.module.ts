import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { FactsComponent } from '@app/ui/facts.component';
import { HostedGuideComponent } from '@app/ui/hosted-guide.component';
import { RetryComponent } from '@app/ui/retry.component';
import { KycNotesPage } from './kyc-notes.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: KycNotesPage }])], exports: [RouterModule] })
export class KycNotesPageRoutingModule {}

@NgModule({
  declarations: [KycNotesPage],
  imports: [BaseModule, FactsComponent, HostedGuideComponent, KycNotesPageRoutingModule, RetryComponent],
})
export class KycNotesPageModule {}

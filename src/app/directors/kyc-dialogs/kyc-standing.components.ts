import { Component, NgModule } from '@angular/core';
import { PipeModule } from '@app/pipe.module';
import { StatusComponent } from '@app/ui/status.component';

/** The user has still to prove who they are. Whoever shows it adds the button that begins. */
@Component({
  selector: 'app-start-kyc-verification-dialog',
  standalone: false,
  template: `
    <h2>{{ 'show-who-you-are' | notTranslate }}</h2>
    <p>{{ 'show-who-you-are-text' | notTranslate }}</p>
  `,
})
export class StartKycVerificationDialogComponent {}

@NgModule({
  declarations: [StartKycVerificationDialogComponent],
  exports: [StartKycVerificationDialogComponent],
  imports: [PipeModule],
})
export class StartKycVerificationDialogModule {}

/** It went wrong, and how it goes better. */
@Component({
  selector: 'app-kyc-rejected-dialog',
  standalone: false,
  template: `
    <p>{{ 'identity-declined' | notTranslate }}</p>
    <h2>{{ 'please-try-again' | notTranslate }}</h2>
    <p>{{ 'identity-declined-text' | notTranslate }}</p>
  `,
})
export class KycRejectedDialogComponent {}

@NgModule({ declarations: [KycRejectedDialogComponent], exports: [KycRejectedDialogComponent], imports: [PipeModule] })
export class KycRejectedDialogModule {}

/** Nothing is left to do for anybody. */
@Component({
  selector: 'app-kyc-verified-successfully-dialog',
  standalone: false,
  template: `<app-status tone="good">{{ 'all-directors-verified' | notTranslate }}</app-status>`,
})
export class KycVerifiedSuccessfullyDialogComponent {}

@NgModule({
  declarations: [KycVerifiedSuccessfullyDialogComponent],
  exports: [KycVerifiedSuccessfullyDialogComponent],
  imports: [PipeModule, StatusComponent],
})
export class KycVerifiedSuccessfullyDialogModule {}

import { Component } from '@angular/core';
import { PipeModule } from '@app/pipe.module';
import { StatusComponent } from '@app/ui/status.component';

/** The user has still to prove who they are. Whoever shows it adds the button that begins. */
@Component({
  selector: 'app-start-kyc-verification-dialog',
  imports: [PipeModule],
  template: `
    <h2>{{ 'show-who-you-are' | notTranslate }}</h2>
    <p>{{ 'show-who-you-are-text' | notTranslate }}</p>
  `,
})
export class StartKycVerificationDialogComponent {}

/** It went wrong, and how it goes better. */
@Component({
  selector: 'app-kyc-rejected-dialog',
  imports: [PipeModule],
  template: `
    <p>{{ 'identity-declined' | notTranslate }}</p>
    <h2>{{ 'please-try-again' | notTranslate }}</h2>
    <p>{{ 'identity-declined-text' | notTranslate }}</p>
  `,
})
export class KycRejectedDialogComponent {}

/** Nothing is left to do for anybody. */
@Component({
  selector: 'app-kyc-verified-successfully-dialog',
  imports: [PipeModule, StatusComponent],
  template: `<app-status tone="good">{{ 'all-directors-verified' | notTranslate }}</app-status>`,
})
export class KycVerifiedSuccessfullyDialogComponent {}

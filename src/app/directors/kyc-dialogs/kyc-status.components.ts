import { Component } from '@angular/core';
import { PipeModule } from '@app/pipe.module';
import { StatusComponent } from '@app/ui/status.component';

// Despite their names, these aren't dialogs but parts of `DirectorsKycVerificationPage`.

/** Asks the user to prove their identity. The parent adds the button that starts the check. */
@Component({
  selector: 'app-start-kyc-verification-dialog',
  imports: [PipeModule],
  template: `
    <h2>{{ 'show-who-you-are' | notTranslate }}</h2>
    <p>{{ 'show-who-you-are-text' | notTranslate }}</p>
  `,
})
export class StartKycVerificationDialogComponent {}

/** The user's identity check was declined, with advice for the next try. */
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

/** All directors have passed their identity check. */
@Component({
  selector: 'app-kyc-verified-successfully-dialog',
  imports: [PipeModule, StatusComponent],
  template: `<app-status tone="good">{{ 'all-directors-verified' | notTranslate }}</app-status>`,
})
export class KycVerifiedSuccessfullyDialogComponent {}

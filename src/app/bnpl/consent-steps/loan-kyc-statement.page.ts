import { Component, computed, inject, signal } from '@angular/core';
import { fullDay } from '@app/core/dates';
import { Sending } from '@app/core/sending';
import { translate } from '@app/core/words';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { type Commitment, CommitmentComponent } from '@app/ui/commitment.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { chargesOf, chargeText, orderFactsOf, sumOf } from '../consent';
import { ConsentStep } from './consent-step';
import { consentCodeRequest } from './consent-code-request';

/** Lists every charge of the contract once more, before the binding one-time code is sent. */
@Component({
  selector: 'app-loan-kyc-statement',
  imports: [BaseModule, CommitmentComponent, OutcomeComponent],
  template: `
    <app-head leave="cross" [title]="'what-it-costs' | notTranslate" [back]="() => dismiss()" />
    <ion-content>
      <section class="sec"><app-commitment [commitment]="about()" /></section>
      <section class="sec">
        <div class="sec-h">
          <h2>{{ 'charges' | notTranslate }}</h2>
          <button class="link" type="button" [attr.aria-expanded]="showChargesDetails()" (click)="toggleChargesDetails()">
            {{ (showChargesDetails() ? 'hide-charges' : 'show-charges') | notTranslate }}
            <ion-icon class="s" [name]="showChargesDetails() ? 'chevron-up-outline' : 'chevron-down-outline'" aria-hidden="true" />
          </button>
        </div>
        @if (showChargesDetails()) {
          <ul class="list">
            @for (charge of charges(); track $index) {
              <li>
                <span class="with-sum">
                  <span>{{ charge.name | notTranslate }}</span>
                  <b>{{ textOf(charge) }}</b>
                </span>
              </li>
            }
          </ul>
        }
      </section>
    </ion-content>
    <app-act>
      <p>{{ 'code-comes-next' | notTranslate }}</p>
      <app-outcome [sending]="sending" />
      <button class="btn" type="button" [appBusy]="sending.isBusy()" (click)="loanConsentOtpNotification()">
        {{ 'send-me-the-code' | notTranslate }}
      </button>
    </app-act>
  `,
})
export class LoanKycStatementPage extends ConsentStep {
  private readonly web = inject(WebService);
  readonly sending = new Sending();
  readonly textOf = chargeText;

  readonly about = computed((): Commitment => {
    const { seller, payment_due_date } = this.loanConsent().contractDetails ?? {};
    const whom = translate('seller-gets-it-now', { seller: seller?.name, date: fullDay(payment_due_date) });
    return { sums: [sumOf(this.loanConsent())], whom, facts: orderFactsOf(this.loanConsent()) };
  });
  readonly charges = computed(() => chargesOf(this.loanConsent()));
  readonly showChargesDetails = signal(true);

  toggleChargesDetails(): void {
    this.showChargesDetails.set(!this.showChargesDetails());
  }
  async loanConsentOtpNotification(): Promise<void> {
    await this.sending.send(async () => {
      const isSent = await this.sending.waiting.send(this.web.loanConsentOtpNotification(consentCodeRequest(this, false)));
      if (isSent !== undefined) await this.openOtpScreen();
    });
  }
  openOtpScreen(): Promise<void> {
    return this.openNextStep('LoanAcceptOtpModalPage');
  }
}

import { Component, inject } from '@angular/core';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';
import { LoanNavigation } from '../loans/loan-navigation';

/** Explains the stages of a loan, from the request to the last repayment. */
@Component({
  selector: 'app-loan-status',
  imports: [BaseModule],
  template: `
    <app-head [title]="'how-a-loan-goes' | notTranslate" [fallbackPage]="fallbackPage" />
    <ion-content>
      <section class="sec">
        <ol class="line">
          @for (stop of stages; track stop) {
            <li>
              <b>{{ 'loan-stop-' + stop | notTranslate }}</b>
              <small>{{ 'loan-stop-' + stop + '-text' | notTranslate }}</small>
            </li>
          }
        </ol>
      </section>
    </ion-content>
    <app-act>
      <button class="btn line" type="button" (click)="navigateFAQ()">{{ 'questions-and-answers' | notTranslate }}</button>
    </app-act>
  `,
})
export class LoanStatusPage {
  private readonly navigation = inject(LoanNavigation);

  readonly fallbackPage = routingURL.ZgLoanDashboardPage;
  readonly stages = ['request', 'check', 'money', 'repay', 'close'];

  navigateFAQ(): void {
    this.navigation.openFaq();
  }
}

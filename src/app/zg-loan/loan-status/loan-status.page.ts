import { Component, inject } from '@angular/core';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';
import { LoanWays } from '../loans/loan-ways';

/** What happens to every loan, from the request to the last repayment. */
@Component({
  selector: 'app-loan-status',
  imports: [BaseModule],
  template: `
    <app-head [title]="'how-a-loan-goes' | notTranslate" [home]="home" />
    <ion-content>
      <section class="sec">
        <ol class="line">
          @for (stop of stops; track stop) {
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
  private readonly ways = inject(LoanWays);

  readonly home = routingURL.ZgLoanDashboardPage;
  readonly stops = ['request', 'check', 'money', 'repay', 'close'];

  navigateFAQ(): void {
    this.ways.questions();
  }
}

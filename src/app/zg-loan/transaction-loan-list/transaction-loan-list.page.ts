import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';

/** Explains where to find the repayments of loans, to users who look for them in the wallet. */
@Component({
  selector: 'app-transaction-loan-list',
  imports: [BaseModule],
  template: `
    <app-head [title]="'your-repayments' | notTranslate" [fallbackPage]="fallbackPage" />
    <ion-content>
      <section class="sec">
        <p>{{ 'payments-stand-at-their-loan' | notTranslate }}</p>
        <div class="list">
          @for (way of loanLists; track way.page) {
            <button type="button" (click)="go(way.page)">
              <b class="grow">{{ way.word | notTranslate }}</b>
              <ion-icon name="chevron-forward-outline" class="s go-i" aria-hidden="true" />
            </button>
          }
        </div>
      </section>
    </ion-content>
  `,
})
export class TransactionLoanListPage {
  private readonly nav = inject(NavController);

  readonly fallbackPage = routingURL.ZgLoanDashboardPage;
  readonly loanLists = [
    { page: 'ZgLoanDashboardPage', word: 'active-loans' },
    { page: 'PastLoanListPage', word: 'past-loans' },
  ] as const;

  go(page: 'ZgLoanDashboardPage' | 'PastLoanListPage'): void {
    void this.nav.navigateForward(`/${routingURL[page]}`);
  }
}

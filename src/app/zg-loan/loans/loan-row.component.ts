import { Component, computed, input } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { fullDay, shortDate } from '@app/core/dates';
import { translate } from '@app/core/words';
import type { Loan } from '@app/records/credit';
import { MoneyComponent } from '@app/ui/money.component';
import { StatusComponent } from '@app/ui/status.component';
import { loanDay, loanStatusOf } from './loan-state';

/** The content of a list row for a loan or a loan request: its title, status, amount and date. Place it inside a button. */
@Component({
  selector: 'app-loan-row',
  imports: [IonIcon, MoneyComponent, StatusComponent],
  host: { class: 'row grow' },
  styles: `
    :host {
      gap: 12px;
      text-align: start;
    }
  `,
  template: `
    @let it = shown();
    <span class="with-sum long">
      <span>
        <b>{{ it.title }}</b>
        <app-status [tone]="it.status.tone">{{ it.status.text }}</app-status>
      </span>
      <span>
        <app-money [amount]="it.amount" [currency]="loan().currencyDetail?.currency_code" />
        <small>{{ it.date }}</small>
      </span>
    </span>
    @if (canOpen()) {
      <ion-icon name="chevron-forward-outline" class="s go-i" aria-hidden="true" />
    }
  `,
})
export class LoanRowComponent {
  readonly loan = input.required<Loan>();
  /** Whether a tap opens the loan. */
  readonly canOpen = input(true);

  readonly shown = computed(() => {
    const loan = this.loan();
    const { loanId, loanRequestId, docNumber, dueAmount, approvedAmount, requestedAmount, dueDate, closedOnDate, requestedDate } = loan;
    const status = loanStatusOf(loan);
    if (!loanId) {
      const title = docNumber
        ? translate('loan-for-order', { order: docNumber })
        : translate('loan-number', { number: loanRequestId ?? '' });
      return { title, status, amount: requestedAmount, date: requestedDate && translate('asked-on', { date: shortDate(requestedDate) }) };
    }
    const title = translate('loan-number', { number: loanId });
    const closed = loanDay(closedOnDate);
    // A closed loan has no amount due, so it shows the borrowed amount.
    const isOver = closed || loan.internalStatus?.startsWith('CLOSED_');
    const amount = isOver ? approvedAmount || requestedAmount : dueAmount;
    return { title, status, amount, date: fullDay(closed || loanDay(dueDate)) };
  });
}

import { Component, computed, input } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { fullDay, shortDate } from '@app/core/dates';
import { translate } from '@app/core/words';
import type { Loan } from '@app/records/credit';
import { MoneyComponent } from '@app/ui/money.component';
import { StatusComponent } from '@app/ui/status.component';
import { loanDay, standingOf } from './loan-state';

/** What a list tells of a loan or a request: which, how it stands, how much and since or until when. It fills a button. */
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
        <app-status [tone]="it.standing.tone">{{ it.standing.text }}</app-status>
      </span>
      <span>
        <app-money [amount]="it.amount" [currency]="of().currencyDetail?.currency_code" />
        <small>{{ it.date }}</small>
      </span>
    </span>
    @if (opens()) {
      <ion-icon name="chevron-forward-outline" class="s go-i" aria-hidden="true" />
    }
  `,
})
export class LoanRowComponent {
  readonly of = input.required<Loan>();
  /** A tap leads to the loan. */
  readonly opens = input(true);

  readonly shown = computed(() => {
    const loan = this.of();
    const { loanId, loanRequestId, docNumber, dueAmount, approvedAmount, requestedAmount, dueDate, closedOnDate, requestedDate } = loan;
    const standing = standingOf(loan);
    if (!loanId) {
      const title = docNumber
        ? translate('loan-for-order', { order: docNumber })
        : translate('loan-number', { number: loanRequestId ?? '' });
      return { title, standing, amount: requestedAmount, date: requestedDate && translate('asked-on', { date: shortDate(requestedDate) }) };
    }
    const title = translate('loan-number', { number: loanId });
    const closed = loanDay(closedOnDate);
    // Of one that is over nothing is owed, which says nothing of what it was.
    const isOver = closed || loan.internalStatus?.startsWith('CLOSED_');
    const amount = isOver ? approvedAmount || requestedAmount : (dueAmount ?? approvedAmount);
    return { title, standing, amount, date: fullDay(closed || loanDay(dueDate)) };
  });
}

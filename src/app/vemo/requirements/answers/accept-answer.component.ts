import { Component } from '@angular/core';
import { fullDay, isOver, shortDay } from '@app/core/dates';
import { Dialog } from '@app/core/dialog';
import { amountText } from '@app/core/money';
import { translate } from '@app/core/words';
import type { SalesDocumentRecord } from '@app/records/market';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { DialogComponent } from '@app/ui/dialog.component';
import { MoneyComponent } from '@app/ui/money.component';
import { priceOf } from './price';

/** What is accepted: a proposal among others, or the quotation for one's own enquiry. */
export interface Acceptance {
  answer: SalesDocumentRecord;
  /** The question, with the blank at its end that the platform's words have. */
  title: string;
  /** There may be other proposals, which can be rejected with it. */
  hasRivals?: boolean;
}

/** "USD 71,760.00", or the price for one unit where that is all that is known. Empty for an offer that came without its price. */
export function worthOf(answer: Pick<SalesDocumentRecord, 'items' | 'currency'>): string {
  const { currency, price, per, total } = priceOf(answer);
  if (!price) return '';
  return [currency, total ? amountText(total, currency) : [price, per].filter(Boolean).join('/')].filter(Boolean).join('\u00a0');
}

/**
 * Asks before an offer is accepted: how much, with whom, for what, and what becomes of the others. Closes with whether they
 * are rejected.
 */
@Component({
  selector: 'app-accept-answer',
  imports: [DialogComponent, MoneyComponent, NotTranslatePipe],
  styles: `
    .money {
      font: var(--zg-t-xl);
      color: var(--zg-ink);
    }
    .whom {
      margin: 4px 0;
      font-weight: 600;
      color: var(--zg-ink);
      overflow-wrap: anywhere;
    }
    p + p {
      margin-top: 8px;
    }
  `,
  template: `<app-dialog [title]="asked.title | notTranslate">
    @if (price.total) {
      <app-money [amount]="price.total" [currency]="price.currency" />
    }
    <p class="whom">{{ whom }}</p>
    <p>{{ goods }}</p>
    @if (endedOn) {
      <p class="bad">{{ endedOn }}</p>
    }
    @if (asked.hasRivals) {
      <p aria-live="polite">{{ (rejectAll ? 'others-are-rejected' : 'others-stay-open') | notTranslate }}</p>
      <label class="check">
        <input type="checkbox" name="rejectAll" [checked]="rejectAll" (change)="rejectAll = !rejectAll" />
        <span>{{ 'Reject all other proposals ' | notTranslate }}</span>
      </label>
    } @else {
      <p>{{ 'accepting-quotation' | notTranslate }}</p>
    }
    <button class="btn line" type="button" (click)="dialog.close()">{{ 'cancel' | notTranslate }}</button>
    <button class="btn" type="button" (click)="dialog.close(rejectAll)">{{ yes }}</button>
  </app-dialog>`,
})
export class AcceptAnswerComponent {
  readonly dialog = new Dialog<Acceptance>();
  readonly asked = this.dialog.data;
  readonly price = priceOf(this.asked.answer);
  readonly whom = translate('You buy from {name}', { name: this.asked.answer.organization_id?.organization_name });
  private readonly sum = worthOf(this.asked.answer);
  readonly yes = this.sum ? translate('accept-sum', { sum: this.sum }) : translate('accept');
  rejectAll = false;

  get goods(): string {
    const { items, delivery_date } = this.asked.answer;
    const { quantity, unit, currency, price, per } = this.price;
    const by = shortDay(delivery_date);
    const parts = [
      items?.[0]?.item_name,
      quantity && [quantity, unit].filter(Boolean).join(' '),
      price && `${currency ?? ''} ${price}${per ? `/${per}` : ''}`.trim(),
      by && translate('by-date', { date: by }),
    ];
    return parts.filter(Boolean).join(' · ');
  }
  /** The last day on which the seller had to keep to it. */
  get endedOn(): string {
    const until = this.asked.answer.proposal_valid_date;
    return isOver(until) ? translate('offer-has-ended', { date: fullDay(until) }) : '';
  }
}

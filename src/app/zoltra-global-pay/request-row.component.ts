import { booleanAttribute, Component, computed, input } from '@angular/core';
import { localDay, storedDay, shortDay } from '@app/core/dates';
import { numberOf } from '@app/core/numbers';
import { translate } from '@app/core/words';
import type { CashTransaction } from '@app/records/wallet';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { MoneyComponent } from '@app/ui/money.component';
import { StatusComponent, type Tone } from '@app/ui/status.component';
import { unconfirmedText } from '@app/vemo/payments/payment-status';

/** The number of days from today to a date: 0 for today, negative for the past. */
function daysUntil(day: string | undefined): number {
  return (Date.parse(storedDay(day)) - Date.parse(localDay())) / 864e5;
}

/** "Due tomorrow" */
export function dueStatus(day: string | undefined): { tone: Tone; key: string; date: string; text: string } | undefined {
  const days = daysUntil(day);
  if (isNaN(days)) return undefined;
  const [tone, key] = DUE.find(([, , upTo]) => days <= upTo)!;
  const date = shortDay(day);
  return { tone, key, date, text: translate(key, { date }) };
}
const DUE: [Tone, key: string, upTo: number][] = [
  ['bad', 'overdue-since', -1],
  ['wait', 'due-today', 0],
  ['wait', 'due-tomorrow', 1],
  ['off', 'due-on', Infinity],
];

/** Why the wallet can't pay a request, or '' if it can. */
export function obstacleOf({ amount, currencyCode = 'INR', counterUserCreds, createdOrgName: name }: CashTransaction): string {
  if (!numberOf(amount)) return translate('request-amount-not-known');
  if (currencyCode !== 'INR') return translate('wallet-holds-rupees');
  return counterUserCreds?.systemUserId ? '' : translate('payee-has-no-account', { name });
}

/** The purpose of a request and its order number. */
const purposeOf = ({ remarks, docNumber }: CashTransaction): string => [remarks, docNumber].filter(Boolean).join(' · ');

/** A payment request as a row of a `list`: the payee, the purpose, the due date and the amount. Buttons can be placed inside. */
@Component({
  selector: 'app-request-row',
  imports: [MoneyComponent, NotTranslatePipe, StatusComponent],
  host: { class: 'grow' },
  styles: `
    .ends {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      justify-content: space-between;
      gap: 4px 12px;
      &:last-child {
        margin-top: 8px;
      }
    }
    b {
      min-width: 0;
      overflow-wrap: anywhere;
      /* Puts the due date below every name, not only below long ones. */
      flex-basis: 100%;
    }
    small {
      overflow-wrap: anywhere;
    }
  `,
  template: `
    @let when = due();
    <span class="ends">
      <b>{{ request().createdOrgName }}</b>
      @if (when) {
        <app-status [tone]="when.tone">{{ when.text }}</app-status>
      }
    </span>
    @if (purpose()) {
      <small>{{ purpose() }}</small>
    }
    @if (request().isDisputed) {
      <app-status tone="wait">{{ 'dispute-is-open' | notTranslate }}</app-status>
    }
    @if (request().sentAmount; as amount) {
      <app-status tone="info">{{ unconfirmedText(amount, request().currencyCode) }}</app-status>
    }
    @if (isForWallet() && obstacle()) {
      <small>{{ obstacle() }}</small>
    }
    <span class="ends">
      <app-money [amount]="request().amount" [currency]="request().currencyCode ?? currency()" />
      <ng-content />
    </span>
  `,
})
export class RequestRowComponent {
  readonly request = input.required<CashTransaction>();
  readonly currency = input<string>();
  /** The request is to be paid from the wallet. If that isn't possible, the row says why. */
  readonly isForWallet = input(false, { transform: booleanAttribute });
  readonly unconfirmedText = unconfirmedText;
  readonly obstacle = computed(() => obstacleOf(this.request()));
  readonly due = computed(() => dueStatus(this.request().dueDate));
  readonly purpose = computed(() => purposeOf(this.request()));
}

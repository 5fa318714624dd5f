import { Component, computed, input, output } from '@angular/core';
import { isDayPast } from '@app/core/dates';
import type { Sending } from '@app/core/sending';
import { translate } from '@app/core/words';
import type { OmsOrderDetail } from '@app/records/orders';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { BusyComponent } from '@app/ui/busy.component';
import { MoneyComponent } from '@app/ui/money.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import type { OrderStatusUpdater } from '../order-status-updater';
import type { StatusAction } from '../status-actions';
import type { Side } from '../order-sides';
import { type OrderAction, footerActions, type NextSteps } from './next-steps';
import { dueText, dueLabel, openAmount, partnerOf, waitingPayments } from './order-status';

/** The buttons at the foot of an order's page. The button for the next step is filled, except the seller's "Record payment": paying is up to the buyer. */
@Component({
  selector: 'app-order-buttons',
  imports: [BusyComponent, MoneyComponent, NotTranslatePipe, OutcomeComponent],
  styleUrl: './ends.scss',
  styles: '.money { font-size: 18px; color: var(--zg-ink); } .bad { font-weight: 600; color: var(--zg-bad); }',
  template: `
    @if (sum(); as sum) {
      <p class="ends">
        <span [class.bad]="next().mainAction !== 'check-the-payment' && isLate()">{{ sum.text }}</span>
        <app-money [amount]="sum.amount" [currency]="sum.currency" />
      </p>
    }
    <app-outcome [sending]="statusUpdater().sending" />
    <app-outcome [sending]="reminding()" />
    <div class="two">
      @for (action of statusActions(); track action.state + action.control) {
        <button
          class="btn"
          type="button"
          [class.line]="action.name !== next().mainAction"
          [appBusy]="statusUpdater().running() === action"
          [disabled]="statusUpdater().sending.isBusy()"
          (click)="statusActionTap.emit(action)"
        >
          {{ action.name | notTranslate }}
        </button>
      }
      @if (mainAction(); as action) {
        <button
          class="btn"
          type="button"
          [class.line]="hasToDecide() || (action === 'record-payment' && side() === 'sale')"
          [disabled]="action === 'record-payment' && isRecording()"
          (click)="actionTap.emit(action)"
        >
          {{ action | notTranslate }}
        </button>
      }
    </div>
  `,
})
export class OrderButtonsComponent {
  readonly order = input.required<OmsOrderDetail>();
  readonly side = input.required<Side>();
  readonly next = input.required<NextSteps>();
  readonly statusUpdater = input.required<OrderStatusUpdater>();
  readonly reminding = input.required<Sending>();
  /** The form for a payment is open. */
  readonly isRecording = input.required<boolean>();
  /** Whether the user has to decide on a change of the order. Then the button for the change is the filled one. */
  readonly hasToDecide = input.required<boolean>();

  readonly isLate = computed(() => isDayPast(this.order().order_data.partDueDate ?? this.order().order_data.paymentDueDate));
  readonly statusActionTap = output<StatusAction>();
  readonly actionTap = output<OrderAction>();

  readonly statusActions = computed(() => footerActions(this.order(), this.side(), this.next()));
  readonly mainAction = computed(() =>
    this.statusActions().some(({ name }) => name === this.next().mainAction) ? undefined : this.next().mainAction,
  );
  /** The amount that the main button is about. */
  readonly sum = computed(() => {
    const [order, side, { mainAction }] = [this.order(), this.side(), this.next()];
    if (mainAction === 'check-the-payment') {
      const [{ amount, currencyCode: currency }] = waitingPayments(order, side).toDecide;
      const text = translate(side === 'purchase' ? 'they-say-you-paid' : 'they-say-they-paid', { name: partnerOf(order, side) });
      return { text, amount, currency };
    }
    const isToPay = mainAction === 'pay-now' || mainAction === 'record-payment';
    if (!isToPay) return undefined;
    return { text: dueText(order) || translate(dueLabel(side)), amount: openAmount(order), currency: order.order_data.currencyCode };
  });
}

import { Component, computed, input, output } from '@angular/core';
import { isOver } from '@app/core/dates';
import type { Sending } from '@app/core/sending';
import { translate } from '@app/core/words';
import type { OmsOrderDetail } from '@app/records/orders';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { BusyComponent } from '@app/ui/busy.component';
import { MoneyComponent } from '@app/ui/money.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import type { OrderActions } from '../order-actions';
import type { Move } from '../order-moves';
import type { Side } from '../order-sides';
import { type Deed, movesAtFoot, type Next } from './next-of';
import { dueBy, dueName, openAmount, partnerOf, waitingPayments } from './order-standing';

/** At the foot of an order's page: what its reader can do with it. One button is filled, if there is something to do next. */
@Component({
  selector: 'app-order-buttons',
  imports: [BusyComponent, MoneyComponent, NotTranslatePipe, OutcomeComponent],
  styleUrl: './ends.scss',
  styles: '.money { font-size: 18px; color: var(--zg-ink); } .bad { font-weight: 600; color: var(--zg-bad); }',
  template: `
    @if (sum(); as sum) {
      <p class="ends">
        <span [class.bad]="next().deed !== 'check-the-payment' && isOver(order().order_data.paymentDueDate)">{{ sum.text }}</span>
        <app-money [amount]="sum.amount" [currency]="sum.currency" />
      </p>
    }
    <app-outcome [of]="actions().sending" />
    <app-outcome [of]="reminding()" />
    <div class="two">
      @for (move of moves(); track move.state + move.control) {
        <button
          class="btn"
          type="button"
          [class.line]="move.name !== next().deed"
          [appBusy]="actions().running() === move"
          [disabled]="actions().sending.isBusy()"
          (click)="moved.emit(move)"
        >
          {{ move.name | notTranslate }}
        </button>
      }
      @if (deed(); as deed) {
        <button
          class="btn"
          type="button"
          [class.line]="hasToDecide() || (deed === 'record-payment' && side() === 'sale')"
          [disabled]="deed === 'record-payment' && isRecording()"
          (click)="chosen.emit(deed)"
        >
          {{ deed | notTranslate }}
        </button>
      }
    </div>
  `,
})
export class OrderButtonsComponent {
  readonly order = input.required<OmsOrderDetail>();
  readonly side = input.required<Side>();
  readonly next = input.required<Next>();
  readonly actions = input.required<OrderActions>();
  readonly reminding = input.required<Sending>();
  readonly isRecording = input.required<boolean>();
  /** On a change of the order, whose own button is the filled one then. */
  readonly hasToDecide = input.required<boolean>();

  readonly isOver = isOver;
  readonly moved = output<Move>();
  readonly chosen = output<Deed>();

  /** They change the order itself. */
  readonly moves = computed(() => movesAtFoot(this.order(), this.side(), this.next()));
  readonly deed = computed(() => (this.moves().some(({ name }) => name === this.next().deed) ? undefined : this.next().deed));
  /** The money that the filled button is about. */
  readonly sum = computed(() => {
    const [order, side, { deed }] = [this.order(), this.side(), this.next()];
    if (deed === 'check-the-payment') {
      const [{ amount, currencyCode: currency }] = waitingPayments(order, side).toDecide;
      const text = translate(side === 'purchase' ? 'they-say-you-paid' : 'they-say-they-paid', { name: partnerOf(order, side) });
      return { text, amount, currency };
    }
    const isToPay = deed === 'pay-now' || deed === 'record-payment';
    if (!isToPay) return undefined;
    return { text: dueBy(order) || translate(dueName(side)), amount: openAmount(order), currency: order.order_data.currencyCode };
  });
}

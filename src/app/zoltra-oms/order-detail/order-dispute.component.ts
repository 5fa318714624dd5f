import { Component, computed, inject, input, output } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { EMPTY } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { Overlays } from '@app/core/overlays';
import { Sending } from '@app/core/sending';
import { translate } from '@app/core/words';
import type { OmsOrderDetail } from '@app/records/orders';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { OrdersService } from '@app/services/orders.service';
import { OutcomeComponent } from '@app/ui/outcome.component';
import type { Side } from '../order-sides';
import { lenderDisputeNote, isAgreed, statusOf } from './order-status';

/** Lets one side raise a dispute about an order. Closed orders allow it too, because faults of the goods often show late. */
@Component({
  selector: 'app-order-dispute',
  imports: [IonIcon, NotTranslatePipe, OutcomeComponent],
  host: { '[class.sec]': 'isShown()' },
  template: `
    @if (isShown()) {
      <div class="list">
        <button type="button" [disabled]="raising.isBusy()" (click)="raise()">
          <ion-icon name="flag-outline" aria-hidden="true" />
          <span class="grow">
            <b>{{ 'something-wrong-with-order' | notTranslate }}</b>
            <small>{{ 'raise-a-dispute' | notTranslate }}</small>
          </span>
          @if (raising.isBusy()) {
            <span class="wheel" aria-hidden="true"></span>
          } @else {
            <ion-icon name="chevron-forward-outline" class="s go-i" aria-hidden="true" />
          }
        </button>
      </div>
      <app-outcome [sending]="raising" />
    }
  `,
})
export class OrderDisputeComponent {
  private readonly orders = inject(OrdersService);
  private readonly overlays = inject(Overlays);

  readonly order = input.required<OmsOrderDetail>();
  readonly side = input.required<Side>();
  readonly isDisputed = input.required<boolean>();
  readonly raised = output<void>();

  readonly raising = new Sending();
  /** A setting of the platform: for how many milliseconds after the due date the seller can raise a dispute, paid or not. */
  private readonly disputePeriod = new LoadedRecord(() =>
    this.side() === 'purchase' ? EMPTY : this.orders.getAdvanceAmount('raise-dispute-pg-order-duration'),
  );

  readonly isShown = computed(() => {
    const [order, side] = [this.order(), this.side()];
    const isInTime = side === 'purchase' || isOverdueWithin(order.order_data.paymentDueDate, Number(this.disputePeriod.value()?.value));
    return this.raising.isBusy() || (isAgreed(statusOf(order, side)) && isInTime && !this.isDisputed());
  });

  async raise(): Promise<void> {
    const { orderId, order_data } = this.order();
    const about = { number: order_data.docNumber };
    const sure = await this.overlays.ask({
      title: translate('Are you sure that you want to raise a dispute for order {number}?', about),
      text: [translate('dispute-raised-text', about), lenderDisputeNote(this.order(), this.side())].join(' ').trim(),
      yes: translate('yes'),
      no: translate('no'),
    });
    if (!sure || this.isDisputed()) return;
    const answer = await this.raising.send(this.orders.riseDispute({ input: { orderId, providerName: 'vemo' } }));
    if (answer !== undefined) this.raised.emit();
  }
}

/** Whether the due date has passed, by at most `duration` milliseconds. */
export function isOverdueWithin(dueDate: string | undefined, duration: number): boolean {
  const since = Date.now() - Date.parse(dueDate ?? '');
  return since > 0 && since <= duration;
}

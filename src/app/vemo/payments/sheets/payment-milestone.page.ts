import { Component, inject, input } from '@angular/core';
import { shortDay } from '@app/core/dates';
import { completeSumsOf } from '@app/core/money';
import { Overlays } from '@app/core/overlays';
import { translate } from '@app/core/words';
import type { PaymentMilestoneRecord } from '@app/records/orders';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { MoneyComponent } from '@app/ui/money.component';
import { SheetComponent } from '@app/ui/sheet.component';

/** The parts in which an order is paid. */
@Component({
  selector: 'app-payment-milestone',
  imports: [MoneyComponent, NotTranslatePipe, SheetComponent],
  styles: `
    li {
      flex-wrap: wrap;
      gap: 4px 12px;
    }
    .grow {
      flex-basis: 120px;
    }
    li > b:last-child {
      margin-inline-start: auto;
    }
  `,
  template: `<app-sheet [title]="'parts-of-the-order' | notTranslate" (closed)="closeBottomSheet()">
    <ul class="list">
      @for (part of data(); track $index) {
        <li>
          <span class="grow">
            <b>{{ part.paymentDueDate && translate('due-on', { date: day(part.paymentDueDate) }) }}</b>
            @if (part.paidAmount) {
              <small>{{ 'paid-so-far' | notTranslate }} <app-money [amount]="part.paidAmount" [currency]="currency()" /></small>
            }
          </span>
          <b><app-money [amount]="part.amount" [currency]="currency()" /></b>
        </li>
      }
      <li>
        <b class="grow">{{ 'total' | notTranslate }}</b>
        <b><app-money [amount]="getTotalOrderValue()" [currency]="currency()" /></b>
      </li>
    </ul>
  </app-sheet>`,
})
export class PaymentMilestonePage {
  private readonly overlays = inject(Overlays);
  readonly data = input<readonly PaymentMilestoneRecord[]>([]);
  readonly currency = input('INR');
  readonly translate = translate;
  readonly day = shortDay;

  getTotalOrderValue(): number | undefined {
    return completeSumsOf(this.data().map(({ amount }) => ({ amount, currency: this.currency() })))[0]?.amount;
  }
  closeBottomSheet(): void {
    void this.overlays.close();
  }
}

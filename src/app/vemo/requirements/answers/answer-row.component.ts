import { booleanAttribute, Component, computed, input } from '@angular/core';
import { shortDay } from '@app/core/dates';
import { translate } from '@app/core/words';
import type { SalesDocumentRecord } from '@app/records/market';
import { DateAgoPipe } from '@app/services/date-ago.pipe';
import { StatusComponent } from '@app/ui/status.component';
import { MoneyComponent } from '@app/ui/money.component';
import { OwnCurrencyComponent } from '@app/ui/own-currency.component';
import { TileComponent } from '@app/ui/tile.component';
import { perUnitText, priceOf } from './price';
import type { AnswerStatus } from './answer-status';

/**
 * The content of a list button that shows a proposal, an enquiry or a quotation. The figure that users compare is at the same place in
 * every row.
 */
@Component({
  selector: 'app-answer-row',
  imports: [DateAgoPipe, MoneyComponent, OwnCurrencyComponent, StatusComponent, TileComponent],
  styles: `
    :host {
      display: flex;
      gap: 12px;
      width: 100%;
      padding: 4px 0;
    }
    .with-sum {
      align-items: flex-start;
      overflow-wrap: anywhere;
    }
    .how {
      display: flex;
      flex-wrap: wrap;
      align-items: baseline;
      gap: 0 10px;
      margin-top: 2px;
    }
    .number {
      .money {
        font-size: 18px;
        line-height: 24px;
      }
    }
    /* Where hardly any room is left beside the number, a name takes more lines rather than losing its end. */
    @media (max-width: 389px) {
      .brief {
        -webkit-line-clamp: 5;
        line-clamp: 5;
      }
    }
    /* The name beside it must not break anew when the rate comes. */
    app-own-currency {
      width: 132px;
    }
    /* A price below the name takes two lines at most. */
    @media (width < 360px) {
      .long > .number {
        display: flex;
        flex-wrap: wrap;
        justify-content: flex-end;
        align-items: baseline;
        gap: 0 6px;
      }
      .long app-own-currency {
        width: 100%;
      }
    }
  `,
  template: `
    <app-tile [kind]="goods() ? 'goods' : 'business'" [name]="goods() || name()" [picture]="picture()" />
    <span class="grow">
      <span class="with-sum" [class.long]="!hasQuantity()">
        <span>
          <b
            ><span class="brief">{{ goods() || name() }}</span></b
          >
          <small>
            @if (goods() && name()) {
              <!-- A name that turns the direction of writing must not turn the quantity. -->
              <bdi>{{ name() }}</bdi>&nbsp;{{ details() && '·' }}
            }
            {{ details() }}
          </small>
        </span>
        <span class="number">
          @let price = this.price();
          @if (hasQuantity()) {
            <app-money [amount]="answer().items?.[0]?.quantity" [unit]="price.unit" />
          } @else if (price.rate) {
            <app-money [amount]="price.rate" [currency]="price.currency" [per]="price.per" />
            @if (hasConvertedPrice()) {
              <app-own-currency [amount]="price.rate" [currency]="price.currency" />
            }
          }
        </span>
      </span>
      <span class="how">
        @if (status(); as status) {
          <app-status [tone]="status.tone">{{ status.text }}</app-status>
        }
        <small>{{ answer().created_at | dateAgo }}</small>
      </span>
    </span>
  `,
})
export class AnswerRowComponent {
  readonly answer = input.required<SalesDocumentRecord>();
  /** The other business. */
  readonly name = input<string | null>();
  readonly picture = input<string | null>();
  /** The goods that the answer is about, for lists in which they differ. */
  readonly goods = input<string | null>();
  readonly status = input<AnswerStatus>();

  /** Shows the quantity in place of the price. */
  readonly hasQuantity = input(false, { transform: booleanAttribute });

  /** Also shows the price in the user's own currency. */
  readonly hasConvertedPrice = input(false, { transform: booleanAttribute });

  readonly price = computed(() => priceOf(this.answer()));
  /** The small text: the price or the quantity, whichever isn't shown large, then, without `goods`, the incoterm and the delivery date. */
  readonly details = computed(() => {
    const { inco_term, delivery_date } = this.answer();
    const { currency, quantity, unit, rate, per } = this.price();
    const quantityText = quantity && [quantity, unit].filter(Boolean).join('\u00a0');
    const priceOrQuantity = this.hasQuantity() ? perUnitText(rate, currency, per) : quantityText;
    const date = shortDay(delivery_date);
    const terms = this.goods() ? [] : [inco_term?.category_name, date && translate('by-date', { date })];
    return [priceOrQuantity, ...terms].filter(Boolean).join('\u00a0· ');
  });
}

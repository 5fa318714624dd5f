import { Component, input, output } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import type { ServiceQuoteRecord } from '@app/records/services';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { MoneyComponent } from '@app/ui/money.component';
import { StatusComponent } from '@app/ui/status.component';
import { quoteStatus } from './request-status';
import { daysText } from './service-texts';

/** A row in a list of quotes: the vendor and the price. A tap opens the quote, except on the vendor's contacts. */
@Component({
  selector: 'app-quote-row',
  imports: [IonIcon, MoneyComponent, NotTranslatePipe, StatusComponent],
  styles: `
    :host {
      position: relative;
    }
    .open::after {
      content: '';
      position: absolute;
      inset: 0;
    }
    .link {
      position: relative;
      z-index: 1;
      min-height: 44px;
    }
    b {
      overflow-wrap: anywhere;
    }
    app-status {
      display: flex;
      width: max-content;
    }
    .money {
      flex: none;
      font-size: 18px;
    }
  `,
  template: `
    @let quote = this.quote();
    @let look = statusOf(quote.bid_id.bid_status);
    <span class="with-sum">
      <span>
        <button class="open" type="button" (click)="opened.emit()">
          <b
            ><span class="brief">{{ quote.vendor_id.company_name || ('vendor' | notTranslate) }}</span></b
          >
        </button>
        @if (look) {
          <app-status [tone]="look.tone" [mark]="look.color">{{ look.text | notTranslate }}</app-status>
        } @else {
          <small>
            <button class="link" type="button" (click)="contacts.emit()">{{ 'contacts' | notTranslate }}</button>
            @if (quote.days) {
              · {{ days(quote.days) }}
            }
          </small>
        }
      </span>
      <app-money [amount]="quote.bid_id.bid_amount" [currency]="quote.currency" />
    </span>
    <ion-icon name="chevron-forward-outline" class="s go-i" aria-hidden="true" />
  `,
})
export class QuoteRowComponent {
  readonly quote = input.required<ServiceQuoteRecord>();
  readonly opened = output<void>();
  readonly contacts = output<void>();
  readonly statusOf = quoteStatus;
  readonly days = daysText;
}

import { Component, computed, inject, input } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { longDay } from '@app/core/dates';
import { countryName, countryOfPort } from '@app/core/names';
import { Overlays } from '@app/core/overlays';
import { pictureAddress } from '@app/core/pictures';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { fileName } from '@app/device/files';
import type { RequirementRecord, SalesDocumentRecord } from '@app/records/market';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { type Fact, FactsComponent } from '@app/ui/facts.component';
import { LaneComponent, type LaneEnd } from '@app/ui/lane.component';
import { LongTextComponent } from '@app/ui/long-text.component';
import { MoneyComponent } from '@app/ui/money.component';
import { OwnCurrencyComponent } from '@app/ui/own-currency.component';
import { destinationOf } from '../requirement-terms.component';
import { perUnitText, priceOf } from './price';

/** All terms of a proposal, an enquiry or a quotation. */
@Component({
  selector: 'app-answer-terms',
  imports: [FactsComponent, IonIcon, LaneComponent, LongTextComponent, MoneyComponent, NotTranslatePipe, OwnCurrencyComponent],
  styles: `
    :host {
      display: block;
    }
    .total {
      display: flex;
      align-items: baseline;
      justify-content: space-between;
      gap: 12px;
      margin-bottom: 12px;
      .money {
        font-size: 22px;
        line-height: 28px;
      }
    }
    .sum {
      text-align: end;
    }
    app-lane {
      margin-bottom: 12px;
    }
    h3 {
      margin: 16px 0 4px;
      font: var(--zg-t-xs);
      color: var(--zg-ink-2);
    }
    .list {
      margin-top: 8px;
    }
  `,
  template: `
    @if (price().total) {
      <p class="total">
        <span class="dim">{{ (isEnquiry() ? 'hoped-for-total' : isBuyer() ? 'you-pay' : 'you-get') | notTranslate }}</span>
        <span class="sum">
          <app-money [amount]="price().total" [currency]="price().currency" />
          <app-own-currency [amount]="price().total" [currency]="price().currency" />
        </span>
      </p>
    }
    @if (from(); as from) {
      <app-lane [from]="from" [to]="to()" [mode]="(answer().mode_of_shipment ?? requirement()?.mode_of_shipment)?.category_name" />
    }
    <app-facts [facts]="facts()" />
    @if (line()?.item_description; as text) {
      <h3>{{ 'quality-parameters' | notTranslate }}</h3>
      <app-long-text [text]="text" [isAlwaysOpen]="true" />
    }
    @if (answer().terms_and_cond; as text) {
      <h3>{{ 'terms-conditions' | notTranslate }}</h3>
      <app-long-text [text]="text" [isAlwaysOpen]="true" />
    }
    @if (files().length) {
      <div class="list">
        @for (file of files(); track file.mediaURL) {
          <button type="button" (click)="open(file)">
            <ion-icon name="document-text-outline" aria-hidden="true" /><b class="grow">{{ file.name }}</b>
          </button>
        }
      </div>
    }
  `,
})
export class AnswerTermsComponent {
  private readonly overlays = inject(Overlays);

  readonly answer = input.required<SalesDocumentRecord>();
  /** The requirement that `answer` was sent for. It fills in the origin and the destination that `answer` leaves out. */
  readonly requirement = input<RequirementRecord>();
  readonly isBuyer = input(false);

  /** An enquiry names only the price that the buyer hopes for. */
  readonly isEnquiry = computed(() => this.answer().document_type_name === 'SN-Inquiry');
  readonly line = computed(() => this.answer().items?.[0]);
  readonly price = computed(() => priceOf(this.answer()));
  /** A quotation names no destination port, but the enquiry before it does. */
  private readonly port = computed(() => this.answer().destination_port ?? this.requirement()?.proposal?.destination_port);
  /** The origin. Undefined if no port is known, because the route would then only repeat the countries of the requirement. */
  readonly from = computed((): LaneEnd | undefined => {
    const { source_port, source_country, location_of_supply } = this.answer();
    const country = source_country ?? location_of_supply ?? this.requirement()?.source_of_supply?.[0];
    // An enquiry about a product names no origin. Without a name, `app-lane` would show "any country", which is wrong here.
    const name = source_port?.name ?? countryName(country);
    return name && this.to().name && (source_port || this.port())
      ? { name, country: countryOfPort(source_port, country)?.country_code }
      : undefined;
  });
  readonly to = computed((): LaneEnd => {
    const requirement = this.requirement();
    const port = this.port();
    const end: LaneEnd = requirement ? destinationOf(requirement, port) : { name: port?.name };
    // An offer to any country names no destination. Such goods mostly go to the buyer's own country.
    const buyer = this.isBuyer() ? storage.record('organization') : this.answer().organization_id;
    return { ...end, country: end.country ?? countryOfPort(port, buyer?.organization_country)?.country_code };
  });
  readonly files = computed(() =>
    (this.answer().attachment ?? []).map(media => {
      const mediaURL = pictureAddress(media);
      return { mediaURL, name: fileName(mediaURL) };
    }),
  );
  readonly facts = computed((): Fact[] => {
    const { inco_term, delivery_date, expected_price, proposal_valid_date, enquiry_valid_date } = this.answer();
    const { currency, quantity, unit, rate, per } = this.price();
    const price = perUnitText(rate, currency, per);
    const expected = perUnitText(expected_price, currency, per);
    return [
      // In an enquiry both are the price that the buyer hopes for, so only one of them shows.
      { label: translate('price'), value: price === expected ? '' : price },
      { label: translate('expected-price'), value: expected },
      { label: translate('quantity'), value: quantity && [quantity, unit].filter(Boolean).join(' ') },
      { label: translate('Port Of Loading'), value: this.from() ? '' : this.answer().source_port?.name },
      { label: translate('Port Of Destination'), value: this.from() ? '' : this.answer().destination_port?.name },
      { label: translate('incoterm'), value: inco_term?.category_name },
      { label: translate('delivery-date'), value: longDay(delivery_date) },
      { label: translate('valid-until'), value: longDay(proposal_valid_date ?? enquiry_valid_date) },
    ];
  });

  open(file: { name: string; mediaURL?: string }): void {
    void this.overlays.modal('PreviewFilePage', { file });
  }
}

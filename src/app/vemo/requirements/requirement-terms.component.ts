import { booleanAttribute, Component, computed, input } from '@angular/core';
import { shortDay } from '@app/core/dates';
import { countryName, countryOfPort } from '@app/core/names';
import { translate } from '@app/core/words';
import type { RequirementRecord } from '@app/records/market';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { LaneComponent, type LaneEnd } from '@app/ui/lane.component';
import { MoneyComponent } from '@app/ui/money.component';
import { OwnCurrencyComponent } from '@app/ui/own-currency.component';

/** The quantity, the price, the route and the delivery date of a requirement. */
@Component({
  selector: 'app-requirement-terms',
  imports: [LaneComponent, MoneyComponent, NotTranslatePipe, OwnCurrencyComponent],
  host: { style: 'display: block' },
  styles: `
    app-own-currency {
      margin: -4px 0 10px;
    }
  `,
  template: `
    @let requirement = this.requirement();
    <p class="nums">
      <span class="kind">{{ (requirement.requirement_type === 'Buy' ? 'buys' : 'sells') | notTranslate }}</span>
      @if (requirement.quantity) {
        <app-money [amount]="requirement.quantity" [unit]="requirement.unit?.unit_code" />
      }
      @if (requirement.tgt_price) {
        <span class="at">
          <span class="small dim">{{ 'at' | notTranslate }}</span>
          <app-money [amount]="requirement.tgt_price" [currency]="requirement.currency?.currency_code" [per]="per" />
        </span>
      }
    </p>
    @if (hasConvertedPrice()) {
      <app-own-currency [amount]="requirement.tgt_price" [currency]="requirement.currency?.currency_code" [per]="per" />
    }
    <app-lane [from]="from()" [to]="to()" [mode]="requirement.mode_of_shipment?.category_name" [when]="when" />
  `,
})
export class RequirementTermsComponent {
  readonly requirement = input.required<RequirementRecord>();
  /** Also shows the price in the user's own currency. */
  readonly hasConvertedPrice = input(false, { transform: booleanAttribute });

  get per(): string | undefined {
    const requirement = this.requirement();
    return (requirement.items?.[0]?.rate_unit_id ?? requirement.unit)?.unit_code;
  }
  readonly from = computed(() => countryEnd(this.requirement().source_of_supply));
  readonly to = computed(() => destinationOf(this.requirement()));
  get when(): string {
    const date = shortDay(this.requirement().expected_delivery_date);
    return date && translate('by-date', { date });
  }
}

/** The destination of the goods: the port if one is named, otherwise the country. `port`: that of an answer to the requirement. */
export function destinationOf({ destination_of_supply, port_of_destination }: RequirementRecord, port = port_of_destination?.[0]): LaneEnd {
  if (!port?.name) return countryEnd(destination_of_supply);
  const places = destination_of_supply ?? [];
  const portCountry = places.find(place => countryOfPort(port, place));
  const country = countryEnd(portCountry ? [portCountry] : places.slice(0, 1));
  // Goods for a country without a port of its own arrive at a port of another country.
  const name = portCountry || !country.name ? port.name : translate('{place} via {port}', { place: country.name, port: port.name });
  return { ...country, name };
}
const countryEnd = (list: RequirementRecord['source_of_supply']): LaneEnd => ({
  name: countryName(list?.[0]),
  country: list?.[0]?.country_code,
  more: Math.max(0, (list?.length ?? 0) - 1),
});

import { computed, inject, signal } from '@angular/core';
import { map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { Overlays } from '@app/core/overlays';
import { isOwn } from '@app/core/session';
import { translate } from '@app/core/words';
import type { Country, Port } from '@app/records/lists';
import type { SellerPriceRow } from '@app/records/market';
import { RequirementsService, type SellerPriceQuery } from '@app/services/requirements.service';
import { UtilService } from '@app/services/util.service';

export const CIF = '(CIF) Cost, Insurance, and Freight';
export const FOB = '(FOB) Free Onboard';

/** What prices are compared for: a route between two ports, or the country that the goods are shipped from. */
export interface PriceLane {
  typesellerprices: string;
  sourcePort: Port;
  destinationPort: Port;
  selectedCountry: Country;
}
const DEFAULT_LANE: PriceLane = {
  typesellerprices: CIF,
  sourcePort: { _id: '62eb568f6cb8b87960d2a2d5', name: 'JNPT - Mumbai', city: 'JNPT - Mumbai', is_default: true },
  destinationPort: { _id: '62695fda6147b7bb7fcb07b7', name: 'Jebel Ali', city: 'Jebel Ali', is_default: true },
  selectedCountry: {
    _id: '6091509ab0a4f304022c2574',
    country_id: '101',
    country_code: 'IN',
    country_name: 'India',
    phonecode: '91',
    is_default: true,
    currency: ['6091525bf2d365fa107635e2'],
    languages: ['6221e65791991c8e956392f3', '6221e65691991c8e956392df'],
    currency_default: true,
  },
};
/** The lane that the user has chosen last, for the next product. */
let lastLane = DEFAULT_LANE;

interface SellerPricesOptions {
  _id: () => string;
  /** How many prices the page shows. */
  limit: number;
  countryPicker: 'CountryListPage' | 'ViewMarketPriceListPage';
}

/** The sellers' prices of a product for the chosen lane, never those of the previous lane. `app-seller-prices` renders them. */
export class SellerPrices {
  private readonly overlays = inject(Overlays);
  private readonly requirements = inject(RequirementsService);
  private readonly util = inject(UtilService);

  /** The list of all prices replaces this by the signal that its opener passes. */
  lane = signal(lastLane);
  /** The response contains the whole product. If its owner has hidden it, others must not see it. */
  readonly getItems = () =>
    this.requirements
      .getItemDetail(this.options._id(), this.query)
      .pipe(map(item => (isOwn(item) || item.status === 'Active' ? item : undefined)));
  /** The product with its prices for the lane. */
  readonly item = new LoadedRecord(this.getItems, { params: computed(() => JSON.stringify(this.query)) });
  /** The prices; undefined while they load, or if that failed. */
  readonly rows = computed((): SellerPriceRow[] | undefined => {
    const item = this.item.value();
    return item && (item.seller_prices ?? []);
  });

  constructor(private readonly options: SellerPricesOptions) {}

  get isCif(): boolean {
    return this.lane().typesellerprices === CIF;
  }
  private get query(): SellerPriceQuery {
    const { typesellerprices: type, sourcePort, destinationPort, selectedCountry } = this.lane();
    const part = { skip: 0, limit: this.options.limit };
    if (!this.isCif) return { ...part, country: selectedCountry._id, type };
    return { ...part, sourcePortList: sourcePort._id, destinationPort: destinationPort._id, type };
  }

  toggleSegment(typesellerprices: string): void {
    if (typesellerprices === CIF || typesellerprices === FOB) this.choose({ typesellerprices });
  }
  async sourcePortList(): Promise<void> {
    await this.choosePort('sourcePort', this.lane().destinationPort);
  }
  async destinationPortList(): Promise<void> {
    await this.choosePort('destinationPort', this.lane().sourcePort);
  }
  private async choosePort(end: 'sourcePort' | 'destinationPort', other: Port): Promise<void> {
    const port = await this.overlays.modal<Port>('PortListPage');
    if (!port) return;
    if (port._id === other._id) void this.util.presentToast(translate('Select diffrent Port'));
    else this.choose({ [end]: port });
  }
  async showCountry(): Promise<void> {
    const selectedCountry = await this.overlays.modal<Country>(this.options.countryPicker);
    if (selectedCountry) this.choose({ selectedCountry });
  }
  private choose(chosen: Partial<PriceLane>): void {
    lastLane = { ...this.lane(), ...chosen };
    this.lane.set(lastLane);
  }
}

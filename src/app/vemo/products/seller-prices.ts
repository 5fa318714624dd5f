import { inject, signal } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { PagePatience } from '@app/core/patience';
import { translate } from '@app/core/words';
import type { Country, Port } from '@app/records/lists';
import type { ItemRecord, SellerPriceRow } from '@app/records/market';
import { RequirementsService, type SellerPriceQuery } from '@app/services/requirements.service';
import { UtilService } from '@app/services/util.service';

export const CIF = '(CIF) Cost, Insurance, and Freight';
export const FOB = '(FOB) Free Onboard';

/** What prices are compared for: a way between two ports, or a country that the goods leave from. */
export interface PriceLane {
  typesellerprices: string;
  sourcePort: Port;
  destinationPort: Port;
  selectedCountry: Country;
}
const USUAL: PriceLane = {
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

interface PriceHost {
  /** How many prices the page shows. */
  limit: number;
  countries: 'CountryListPage' | 'ViewMarketPriceListPage';
  /** The platform answers them with the whole product. */
  answered?: (item: ItemRecord) => void;
  failed?: (failure: unknown) => void;
}

/**
 * What sellers ask for a product on the lane that is chosen, never what they ask on the one before: its prices go at once,
 * and a late answer is dropped. `app-seller-prices` shows it.
 */
export class SellerPrices {
  private readonly overlays = inject(Overlays);
  private readonly requirements = inject(RequirementsService);
  private readonly util = inject(UtilService);

  _id = '';
  lane = signal(USUAL);
  /** Nothing while they are on their way. */
  readonly rows = signal<SellerPriceRow[] | undefined>(undefined);
  readonly count = signal<number | undefined>(undefined);
  readonly error = signal<unknown>(undefined);
  readonly waiting = new PagePatience();
  private asked = '';

  constructor(private readonly host: PriceHost) {}

  get isCif(): boolean {
    return this.lane().typesellerprices === CIF;
  }
  private get query(): SellerPriceQuery {
    const { typesellerprices: type, sourcePort, destinationPort, selectedCountry } = this.lane();
    const part = { skip: 0, limit: this.host.limit };
    if (!this.isCif) return { ...part, country: selectedCountry._id, type };
    return { ...part, sourcePortList: sourcePort._id, destinationPort: destinationPort._id, type };
  }

  async getItems(): Promise<void> {
    const { query } = this;
    const asked = JSON.stringify([this._id, query]);
    if (asked !== this.asked) {
      this.rows.set(undefined);
      this.count.set(undefined);
    }
    this.asked = asked;
    this.error.set(undefined);
    this.waiting.leave();
    try {
      const item = await this.waiting.answer(this.requirements.getItemDetail(this._id, query));
      if (!item) return;
      this.rows.set(item.seller_prices ?? []);
      this.count.set(item.seller_prices_count);
      this.host.answered?.(item);
    } catch (failure) {
      // One that was overtaken may still fail.
      if (asked !== this.asked) return;
      this.error.set(failure);
      this.host.failed?.(failure);
    }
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
    const selectedCountry = await this.overlays.modal<Country>(this.host.countries);
    if (selectedCountry) this.choose({ selectedCountry });
  }
  private choose(chosen: Partial<PriceLane>): void {
    this.lane.update(lane => ({ ...lane, ...chosen }));
    void this.getItems();
  }
}

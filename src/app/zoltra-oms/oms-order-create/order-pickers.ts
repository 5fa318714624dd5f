import { inject } from '@angular/core';
import { map, tap } from 'rxjs';
import type { CountryPortSelection } from '@app/common/country-single/country-single.page';
import { fillInFirst, fillInPicked } from '@app/core/fill-in';
import { rememberCountries } from '@app/core/likely-countries';
import { countryOfPort } from '@app/core/names';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import { WholeList } from '@app/core/whole-list';
import { translate } from '@app/core/words';
import type { Choice, City, Country, Currency, Port, State } from '@app/records/lists';
import type { ItemRecord } from '@app/records/market';
import type { OrderLine } from '@app/records/orders';
import { RequirementsService } from '@app/services/requirements.service';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import type { LaneEnd } from '@app/ui/lane.component';
import type { SelectionChange } from '@app/ui/select.component';
import type { PricedLine } from './order-body';
import type { OrderForm } from './order-form';

const DOMESTIC_DOCUMENTS = ['Commercial invoice', 'Packing list'];

/** The lists and pickers of a new order: places, goods, and the platform's choices, such as incoterms. */
export class OrderPickers {
  private readonly web = inject(WebService);
  private readonly requirements = inject(RequirementsService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);

  readonly orderTypeList = new WholeList<Choice>(() =>
    this.web.getOrderType().pipe(tap(types => fillInFirst(this.form.order_details.controls.order_type, types))),
  );
  readonly modeOfShipList = new WholeList<Choice>(() =>
    this.web
      .getModeOfShipment()
      .pipe(tap(modes => fillInFirst(this.form.shipping_details.controls.mode_of_shipment, this.usualModes(modes)))),
  );
  readonly incotermList = new WholeList<Choice>(() => this.requirements.getIncoterm('incoterm'));
  readonly processDocumentatonValue = new WholeList<Choice>(() =>
    this.requirements.getIncoterm('shipment-required-documents').pipe(tap(documents => this.preselectDocuments(documents))),
  );
  /** The currency code serves as the id, because that is what an order stores. */
  readonly currencies = new WholeList<Currency>(() =>
    this.web.getCurrencyConvert().pipe(map(({ data }) => data.map(currency => ({ ...currency, _id: currency.currency_code })))),
  );
  readonly currencyCode = (currency: Currency) => currency.currency_code;
  private readonly lists = [this.orderTypeList, this.modeOfShipList, this.incotermList, this.processDocumentatonValue, this.currencies];

  /** The entries behind what is chosen in the form. */
  get choices() {
    return { order_type: this.orderTypeList.rows(), mode_of_shipment: this.modeOfShipList.rows(), incoterms: this.incotermList.rows() };
  }

  constructor(private readonly form: OrderForm) {}

  load(): void {
    for (const list of this.lists) list.restart();
  }

  // The other business

  private get party() {
    return this.form.importer_or_exporter_details;
  }
  async countrySingle(): Promise<void> {
    const country = await this.overlays.modal<Country>('CountrySinglePage');
    if (country) fillInPicked(this.party, { country, state: null, city: null, zip_code: '' });
  }
  async stateSingle(): Promise<void> {
    const countryId = this.party.value.country?._id;
    if (!countryId) return void this.util.presentToast(translate('Please Select Country First'));
    const state = await this.overlays.modal<State>('StateListPage', { countryId });
    if (state) fillInPicked(this.party, { state, city: null });
  }
  async citySingle(): Promise<void> {
    const { country, state } = this.party.value;
    if (!state?._id) return void this.util.presentToast(translate('Please Select State'));
    const city = await this.overlays.modal<City>('CityListPage', { countryId: country?._id, stateId: state._id });
    if (city) fillInPicked(this.party, { city });
  }

  // Goods

  /** The order's currency, with its exchange rate to the business's own. */
  get currencyConvertList(): Currency | undefined {
    return this.currencies.rows().find(c => c.currency_code === this.form.currency);
  }
  /** Lets the user add a product. `seller`: the business that they buy from. */
  async showProduct(seller?: string): Promise<void> {
    const inputs = { isProductAll: false, isAddProducNeed: true, seller };
    const item = await this.overlays.modal<ItemRecord>('TagProductListPage', inputs);
    if (item) await this.openEditProductInfo(item);
  }
  /** Lets the user change the price or the quantity of a line. A price in another currency is left out. */
  async changeLine(line: PricedLine): Promise<void> {
    const { itemSourceId: _id, itemName: item_name, itemDescription: item_long_description, unitCode, unitName } = line;
    const unit = { unit_code: unitCode, unit_description: unitName };
    const selling_price = this.form.isPriced(line) ? line.rate : undefined;
    await this.askForLine({ _id, item_name, item_long_description, item_sales_info: { unit, selling_price } } as ItemRecord, line);
  }
  private async openEditProductInfo(item: ItemRecord): Promise<void> {
    const sales = item.item_sales_info;
    const productCurrency = sales?.currency?.currency_code;
    // The first product of an export sets the order's currency, unless that is settled.
    const takesProductCurrency = this.isCrossBorder && !this.form.lines.length && !this.form.isCurrencyAgreed;
    const currency = (takesProductCurrency && productCurrency) || this.form.currency;
    if (!productCurrency || productCurrency === currency) return this.askForLine(item, {}, currency);
    // The product's price is in another currency, so the price of the last order is suggested, if there is one.
    const { rate, unitCode = sales.unit?.unit_code } = this.form.lastLine(item.item_name, currency) ?? {};
    const item_sales_info = { ...sales, unit: { unit_code: unitCode }, selling_price: rate };
    await this.askForLine({ ...item, item_sales_info } as ItemRecord, {}, currency);
  }
  /** Changes the order's currency only when the user adds the product. */
  private async askForLine(data: ItemRecord, { quantity }: Partial<PricedLine> = {}, currency = this.form.currency): Promise<void> {
    const inputs = { data, quantity, currencyConvertList: { currency_code: currency } };
    const line = await this.overlays.dialog<OrderLine>('OmsOrderCreateProductInfoDialogComponent', inputs, { disableClose: true });
    if (!line) return;
    if (currency !== this.form.currency) this.form.order_details.controls.currency.setValue(currency);
    this.form.putLine(line);
  }

  // Shipping

  get isCrossBorder(): boolean {
    return this.party.getRawValue().country?._id !== storage.record('organization')?.organization_country?._id;
  }
  /** Preselects the documents: nearly all for an export, where the user removes some. "Others" needs a description by the user. */
  private preselectDocuments(documents: readonly Choice[]): void {
    const names = documents.map(document => document.category_name);
    const requiredDocuments = names.filter(name => (this.isCrossBorder ? name !== 'Others' : DOMESTIC_DOCUMENTS.includes(name)));
    if (!this.form.isRestored() && !this.form.requiredDocs.length) this.form.shipping_details.patchValue({ requiredDocuments });
  }
  /** The usual mode of shipment: by road within a country, otherwise by sea. */
  private usualModes(modes: readonly Choice[] | null): Choice[] {
    return (modes ?? []).filter(({ category_name }) => category_name === (this.isCrossBorder ? 'Sea' : 'Road'));
  }
  get modeName(): string | undefined {
    return this.nameOf(this.form.shipping_details.value.mode_of_shipment);
  }
  get needsPorts(): boolean {
    return !['Road', 'Rail'].includes(this.modeName ?? '');
  }
  private nameOf(mode?: string | null): string | undefined {
    return this.modeOfShipList.rows().find(({ _id }) => _id === mode)?.category_name;
  }
  changeMode({ before, now }: SelectionChange): void {
    if (this.form.ports.change(this.nameOf(before), this.nameOf(now))) void this.util.presentToast(translate('choose-ports-again'));
  }
  get from(): LaneEnd {
    return endOf('Port Of Loading', this.form.shipping_details.value.port_of_destination, this.form.destination_of_country());
  }
  get to(): LaneEnd {
    return endOf('Port Of Arrival', this.form.shipping_details.value.port_of_arrival, this.form.destination_of_arrival());
  }
  /** Lets the user choose a port: of loading, which the services call "destination", or of arrival. */
  async destinationPort(kind: 'from' | 'to'): Promise<void> {
    const isArrival = kind === 'to';
    const { country } = this.party.getRawValue();
    if (country) rememberCountries(country);
    const inputs = {
      requirement_type: 'Buy',
      type: 'destination_country',
      isArrival: isArrival ? 'arrival' : 'destination',
      sourcePage: 'OrderCreate',
      modeOfShip: this.modeName,
    };
    const chosen = await this.overlays.modal<CountryPortSelection>('CountrySinglePage', inputs);
    if (!chosen) return;
    this.form[isArrival ? 'destination_of_arrival' : 'destination_of_country'].set([chosen.country]);
    fillInPicked(this.form.shipping_details, { [isArrival ? 'port_of_arrival' : 'port_of_destination']: [chosen.portList] });
  }
}

const endOf = (label: string, ports: readonly Port[] | null | undefined, [country]: readonly Country[]): LaneEnd => ({
  label: translate(label),
  name: ports?.[0]?.name,
  country: countryOfPort(ports?.[0], country)?.country_code,
});

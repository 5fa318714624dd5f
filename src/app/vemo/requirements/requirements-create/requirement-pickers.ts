import { inject } from '@angular/core';
import { map, type Observable } from 'rxjs';
import type { CategorySelection } from '@app/common/category-subcategory-multi-model/category-subcategory-multi-model.page';
import type { CountryPortSelection } from '@app/common/country-single/country-single.page';
import { fillInPicked } from '@app/core/fill-in';
import { countryName } from '@app/core/names';
import { Overlays } from '@app/core/overlays';
import { translate } from '@app/core/words';
import type { Country, Port, Unit } from '@app/records/lists';
import type { ItemRecord } from '@app/records/market';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { RequirementsService } from '@app/services/requirements.service';
import type { RequirementsCreatePage } from './requirements-create.page';

/** Goods from the server's list. Any other goods are plain text. */
export type KnownGoods = Pick<ItemRecord, 'title' | 'sub_category'> & { _id?: string };

/**
 * The fields of a requirement that the user picks from lists: goods, origin and destination. A buyer has one port and several countries of
 * origin, a seller the other way round.
 */
export class RequirementPickers {
  private readonly requirements = inject(RequirementsService);
  private readonly overlays = inject(Overlays);
  private readonly _aws = inject(AwsEventService);

  constructor(
    private readonly form: RequirementsCreatePage['form'],
    private readonly modeName: () => string | undefined,
  ) {}

  private get firstStep() {
    return this.form.controls.requirements_first_form;
  }
  private get thirdStep() {
    return this.form.controls.requirements_third_form;
  }

  // The goods

  readonly itemList = (text: string): Observable<KnownGoods[]> =>
    this.requirements
      .getRequirementItemList({ search: text.toLowerCase(), skip: 0, limit: 20 })
      .pipe(map(({ data }) => data.map(({ _id, title, sub_category }) => ({ _id, title, sub_category }))));
  readonly titleOf = (goods: KnownGoods): string | undefined => goods.title;

  /** Fills in the category of goods from the list. */
  applyCategories({ sub_category }: KnownGoods): void {
    if (!sub_category?.length) return;
    this.firstStep.patchValue({ category: [sub_category[0].parent_category ?? []].flat(), sub_category });
  }
  async selectCategory(): Promise<void> {
    const chosen = await this.overlays.modal<CategorySelection>('CategorySubcategoryMultiModelPage', { isMultiSelect: false });
    if (!chosen) return;
    this._aws.triggerTraderEvent(TraderEventType.Change_category);
    const { category, sub_category } = chosen;
    fillInPicked(this.firstStep, { category, sub_category });
  }
  get categoryName(): string {
    const { category, sub_category } = this.firstStep.getRawValue();
    return [...category, ...sub_category].map(c => translate(c.category_name)).join(' · ');
  }
  /** Also sets the unit of the price, unless the user has picked another one for it. */
  async pickUnit(): Promise<void> {
    const unit = await this.overlays.modal<Unit>('UnitListPage');
    if (!unit) return;
    // Read after the picker has closed, since the user can type a price while it closes.
    const { unit: before, rate_unit_id, tgt_price } = this.firstStep.getRawValue();
    const isPriceUnit = tgt_price && rate_unit_id?._id === before?._id;
    fillInPicked(this.firstStep, isPriceUnit ? { unit, rate_unit_id: unit } : { unit });
  }

  // The places

  private get isDemand(): boolean {
    return this.firstStep.getRawValue().requirement_type === 'Buy';
  }
  async countrySingle(type: 'source_country' | 'destination_country'): Promise<void> {
    const { requirement_type } = this.firstStep.getRawValue();
    const inputs = { requirement_type, type, sourcePage: 'RfqCreate', modeOfShip: this.modeName() };
    const chosen = await this.overlays.modal<Country | CountryPortSelection>('CountrySinglePage', inputs);
    if (!chosen) return;
    if ('portList' in chosen)
      fillInPicked(this.thirdStep, { destination_of_supply: [chosen.country], port_of_destination: [chosen.portList] });
    else fillInPicked(this.firstStep, { source_of_supply: [chosen] });
  }
  async countryMulitple(): Promise<void> {
    const selected_Country = this.isDemand
      ? this.firstStep.getRawValue().source_of_supply
      : this.thirdStep.getRawValue().destination_of_supply;
    const chosen = await this.overlays.modal<Country[]>('CountryMultiplePage', { selected_Country });
    if (!chosen) return;
    if (this.isDemand) fillInPicked(this.firstStep, { source_of_supply: chosen });
    else fillInPicked(this.thirdStep, { destination_of_supply: chosen, port_of_destination: [] });
  }
  async portSingle(): Promise<void> {
    const { destination_of_supply: country } = this.thirdStep.getRawValue();
    if (!country.length) return this.countrySingle('destination_country');
    const port = await this.overlays.modal<Port>('PortListPage', { heading: 'Port Of Destination', country, modeOfShip: this.modeName() });
    if (port) fillInPicked(this.thirdStep, { port_of_destination: [port] });
  }
  async portMulitple(): Promise<void> {
    const { destination_of_supply, port_of_destination: selected_Port } = this.thirdStep.getRawValue();
    const inputs = { heading: 'Port Of Destination', country: destination_of_supply.map(({ _id }) => _id), selected_Port };
    const ports = await this.overlays.modal<Port[]>('PortMultiplePage', inputs);
    if (ports) fillInPicked(this.thirdStep, { port_of_destination: ports });
  }
  placeNames(list: readonly (Country | Port)[]): string {
    return list.map(place => ('country_name' in place ? countryName(place) : place.name)).join(', ');
  }
}

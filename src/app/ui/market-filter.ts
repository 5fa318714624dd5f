import { inject, signal, type WritableSignal } from '@angular/core';
import type { BusinessFilterSelection, RequirementType } from '@app/common/business-common-filter/business-common-filter.page';
import { countryName } from '@app/core/names';
import { Overlays } from '@app/core/overlays';
import { translate } from '@app/core/words';
import type { Category, Choice, Country } from '@app/records/lists';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { UsageGate } from '@app/services/usage-gate.service';

export const REQUIREMENT_TYPES: readonly RequirementType[] = [
  { name: 'All', key: 'all', _id: 1 },
  { name: 'Buy', key: 'buy', _id: 2 },
  { name: 'Sell', key: 'sell', _id: 3 },
];

interface MarketFilterOptions {
  /** The page's name in analytics events. */
  page: string;
  /** The analytics event for removing a single value. */
  removeEvent: TraderEventType;
  /** Adds the filter "buy or sell", which only requirements have. */
  hasRequirementTypes?: boolean;
  /** Called after each change, to reload the list. */
  onChange(): void;
  /** Called when the user clears the whole filter, just before `onChange`. */
  onClear?(): void;
  /** Called when the user closed the filter without changing it. */
  onUnchanged?(): void;
  /** Called after a modal over the page was closed. */
  onModalClosed?(): void;
}

interface FilterValue {
  _id: string | number;
  name?: string;
  key?: string;
  category_name?: string;
  country_name?: string;
  country_code?: string;
}
type SelectionKey = 'selected_reqType' | 'selected_category' | 'selected_sub_category' | 'selected_Country' | 'selected_Trader';

export type FilterTab = 'country' | 'category' | 'sub-category' | 'trader-type' | 'requirement';

/** A kind of filter: its label, and its tab on the filter page. */
interface FilterKind {
  choices: SelectionKey;
  word: string;
  tab: FilterTab;
}
const FILTER_KINDS: readonly FilterKind[] = [
  { choices: 'selected_reqType', word: 'requirement-type', tab: 'requirement' },
  { choices: 'selected_category', word: 'category', tab: 'category' },
  { choices: 'selected_sub_category', word: 'sub-category', tab: 'sub-category' },
  { choices: 'selected_Country', word: 'country', tab: 'country' },
  { choices: 'selected_Trader', word: 'Trader type', tab: 'trader-type' },
];

/** A chip above the list: a kind of filter to choose from, or a chosen value to remove. */
export interface FilterChip {
  kind: FilterKind;
  value?: FilterValue;
  text: string;
}

/** The filter of a marketplace list, and the actions that change it. `ui/filter-chips` shows it. */
export class MarketFilter {
  readonly selected_reqType = signal<RequirementType[]>([]);
  readonly selected_category = signal<Category[]>([]);
  readonly selected_sub_category = signal<Category[]>([]);
  readonly selected_Country = signal<Country[]>([]);
  readonly selected_Trader = signal<Choice[]>([]);

  private readonly _aws = inject(AwsEventService);
  private readonly gate = inject(UsageGate);
  private readonly overlays = inject(Overlays);

  constructor(private readonly options: MarketFilterOptions) {}

  get isSet(): boolean {
    return FILTER_KINDS.some(({ choices }) => this[choices]().length);
  }
  /** A chip for each kind of filter, or for each value chosen in it. Sub-categories only show once some are chosen. */
  get chips(): FilterChip[] {
    return FILTER_KINDS.flatMap(kind => {
      const chosen: FilterValue[] = this[kind.choices]();
      if (chosen.length) return chosen.map(value => ({ kind, value, text: countryName(value) || nameOf(value) }));
      const isOffered = kind.choices === 'selected_reqType' ? this.options.hasRequirementTypes : kind.choices !== 'selected_sub_category';
      return isOffered ? [{ kind, text: kind.word }] : [];
    });
  }

  /** Each kind of filter with all its chosen values, for the page that shows the whole filter. */
  get rows(): { chip: FilterChip; chosen: string }[] {
    return FILTER_KINDS.map(kind => {
      const chosen: FilterValue[] = this[kind.choices]();
      return { chip: { kind, text: kind.word }, chosen: chosen.map(value => countryName(value) || translate(nameOf(value))).join(', ') };
    });
  }
  get isForRequirements(): boolean {
    return !!this.options.hasRequirementTypes;
  }
  async rfqFilter(): Promise<void> {
    await this.overlays.modal('RequirementsListFilterPage', { filter: this });
    this.options.onModalClosed?.();
  }

  async tap({ kind, value }: FilterChip): Promise<void> {
    if (value) this.remove(kind, value);
    else if (kind.choices === 'selected_reqType') await this.requirementtypefilter();
    else await this.businessFilter(kind.tab);
  }

  /** Opens the whole filter at one of its tabs. */
  async businessFilter(home_tabs: FilterTab): Promise<void> {
    if (!this.gate.ensureSignedIn()) return;
    this._aws.triggerTraderEvent('Business_filters_applied');
    const chosen = await this.overlays.modal<BusinessFilterSelection>('BusinessCommonFilterPage', {
      prev_selected_traderType: this.selected_Trader(),
      prev_selected_category: this.selected_category(),
      prev_selected_subcategory: this.selected_sub_category(),
      prev_selected_country: this.selected_Country(),
      prev_selected_reqtype: this.selected_reqType(),
      requirement_type_values: this.options.hasRequirementTypes ? REQUIREMENT_TYPES : undefined,
      home_tabs,
    });
    this.options.onModalClosed?.();
    if (!chosen) return this.options.onUnchanged?.();
    this.selected_reqType.set(chosen.requirement_type ?? []);
    this.selected_Country.set(chosen.country ?? []);
    this.selected_category.set(chosen.category ?? []);
    this.selected_sub_category.set(chosen.sub_category ?? []);
    this.selected_Trader.set(chosen.business_type ?? []);
    this.options.onChange();
  }

  /** Lets the user choose requirements to buy, to sell, or both. */
  async requirementtypefilter(): Promise<void> {
    const selected_ReqType = this.selected_reqType().map(type => type.name);
    const chosen = await this.overlays.modal<string[]>('RequirementTypeFilterPage', { selected_ReqType });
    this.options.onModalClosed?.();
    if (!chosen) return;
    this.selected_reqType.set(REQUIREMENT_TYPES.filter(type => chosen.includes(type.name)));
    this.options.onChange();
  }

  private remove({ choices }: FilterKind, value: FilterValue): void {
    this._aws.triggerTraderEvent(this.options.removeEvent);
    this.removeValue(choices, value);
    this.options.onChange();
  }
  private removeValue(choices: SelectionKey, value?: FilterValue): void {
    const chosen: WritableSignal<FilterValue[]> = this[choices] as never;
    chosen.set(value ? chosen().filter(other => other !== value) : []);
  }

  clearAll(): void {
    this._aws.triggerTraderEvent('Clear_all', { sourcePage: this.options.page });
    for (const { choices } of FILTER_KINDS) this.removeValue(choices);
    this.options.onClear?.();
    this.options.onChange();
  }
}

const nameOf = (value: FilterValue): string => value.country_name ?? value.category_name ?? value.key ?? '';

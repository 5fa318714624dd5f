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

interface FilterHost {
  /** The list's page, by its name in reports. */
  page: string;
  /** What is reported when the user takes one value out again. */
  removed: TraderEventType;
  /** Only requirements are bought or sold. */
  hasTypes?: boolean;
  /** The list begins anew. */
  changed(): void;
  /** All of it was taken out at once, just before the list begins anew. */
  cleared?(): void;
  /** The user looked at the filter and left it as it was. */
  unchanged?(): void;
  /** Something that lay over the page was closed. */
  back?(): void;
}

interface Chosen {
  _id: string | number;
  name?: string;
  key?: string;
  category_name?: string;
  country_name?: string;
  country_code?: string;
}
type Choices = 'selected_reqType' | 'selected_category' | 'selected_sub_category' | 'selected_Country' | 'selected_Trader';

export type FilterTab = 'country' | 'category' | 'sub-category' | 'trader-type' | 'requirement';

/** Each kind of choice: its words, and its place in the filter. */
interface Kind {
  choices: Choices;
  word: string;
  tab: FilterTab;
}
const KINDS: readonly Kind[] = [
  { choices: 'selected_reqType', word: 'requirement-type', tab: 'requirement' },
  { choices: 'selected_category', word: 'category', tab: 'category' },
  { choices: 'selected_sub_category', word: 'sub-category', tab: 'sub-category' },
  { choices: 'selected_Country', word: 'country', tab: 'country' },
  { choices: 'selected_Trader', word: 'Trader type', tab: 'trader-type' },
];

/** What stands in the row above the list: a kind to choose from, or a value that can be taken out. */
export interface FilterChip {
  kind: Kind;
  value?: Chosen;
  text: string;
}

/** What a list of the market is narrowed to, and how the user changes it. `ui/filter-chips` shows it. */
export class MarketFilter {
  readonly selected_reqType = signal<RequirementType[]>([]);
  readonly selected_category = signal<Category[]>([]);
  readonly selected_sub_category = signal<Category[]>([]);
  readonly selected_Country = signal<Country[]>([]);
  readonly selected_Trader = signal<Choice[]>([]);

  private readonly _aws = inject(AwsEventService);
  private readonly gate = inject(UsageGate);
  private readonly overlays = inject(Overlays);

  constructor(private readonly host: FilterHost) {}

  get isSet(): boolean {
    return KINDS.some(({ choices }) => this[choices]().length);
  }
  /** Every kind, or what was chosen of it. Sub-categories only show once there are some. */
  get chips(): FilterChip[] {
    return KINDS.flatMap(kind => {
      const chosen: Chosen[] = this[kind.choices]();
      if (chosen.length) return chosen.map(value => ({ kind, value, text: countryName(value) || nameOf(value) }));
      const isOffered = kind.choices === 'selected_reqType' ? this.host.hasTypes : kind.choices !== 'selected_sub_category';
      return isOffered ? [{ kind, text: kind.word }] : [];
    });
  }

  /** Every kind with all that was chosen of it, for the page that shows the whole filter. */
  get rows(): { chip: FilterChip; chosen: string }[] {
    return KINDS.map(kind => {
      const chosen: Chosen[] = this[kind.choices]();
      return { chip: { kind, text: kind.word }, chosen: chosen.map(value => countryName(value) || translate(nameOf(value))).join(', ') };
    });
  }
  get isForRequirements(): boolean {
    return !!this.host.hasTypes;
  }
  async rfqFilter(): Promise<void> {
    await this.overlays.modal('RequirementsListFilterPage', { filter: this });
    this.host.back?.();
  }

  async tap({ kind, value }: FilterChip): Promise<void> {
    if (value) this.remove(kind, value);
    else if (kind.choices === 'selected_reqType') await this.requirementtypefilter();
    else await this.businessFilter(kind.tab);
  }

  /** The whole filter, opened at one of its kinds. */
  async businessFilter(home_tabs: FilterTab): Promise<void> {
    if (!this.gate.isSignedIn()) return;
    this._aws.triggerTraderEvent('Business_filters_applied');
    const chosen = await this.overlays.modal<BusinessFilterSelection>('BusinessCommonFilterPage', {
      prev_selected_traderType: this.selected_Trader(),
      prev_selected_category: this.selected_category(),
      prev_selected_subcategory: this.selected_sub_category(),
      prev_selected_country: this.selected_Country(),
      prev_selected_reqtype: this.selected_reqType(),
      requirement_type_values: this.host.hasTypes ? REQUIREMENT_TYPES : undefined,
      home_tabs,
    });
    this.host.back?.();
    if (!chosen) return this.host.unchanged?.();
    this.selected_reqType.set(chosen.requirement_type ?? []);
    this.selected_Country.set(chosen.country ?? []);
    this.selected_category.set(chosen.category ?? []);
    this.selected_sub_category.set(chosen.sub_category ?? []);
    this.selected_Trader.set(chosen.business_type ?? []);
    this.host.changed();
  }

  /** Who buys, who sells, or both. */
  async requirementtypefilter(): Promise<void> {
    const selected_ReqType = this.selected_reqType().map(type => type.name);
    const chosen = await this.overlays.modal<string[]>('RequirementTypeFilterPage', { selected_ReqType });
    this.host.back?.();
    if (!chosen) return;
    this.selected_reqType.set(REQUIREMENT_TYPES.filter(type => chosen.includes(type.name)));
    this.host.changed();
  }

  private remove({ choices }: Kind, value: Chosen): void {
    this._aws.triggerTraderEvent(this.host.removed);
    this.without(choices, value);
    this.host.changed();
  }
  private without(choices: Choices, value?: Chosen): void {
    const chosen: WritableSignal<Chosen[]> = this[choices] as never;
    chosen.set(value ? chosen().filter(other => other !== value) : []);
  }

  clearAll(): void {
    this._aws.triggerTraderEvent('Clear_all', { sourcePage: this.host.page });
    for (const { choices } of KINDS) this.without(choices);
    this.host.cleared?.();
    this.host.changed();
  }
}

const nameOf = (value: Chosen): string => value.country_name ?? value.category_name ?? value.key ?? '';

import { inject, signal } from '@angular/core';
import { countryName } from '@app/core/names';
import { Overlays } from '@app/core/overlays';
import { translate } from '@app/core/words';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { UsageGate } from '@app/services/usage-gate.service';
import {
  type BusinessFilterSelection,
  FILTERS,
  type FilterKind,
  type FilterValue,
  isFilterSet,
  FILTER_KINDS,
  NO_FILTER,
  type RequirementType,
  selectionOf,
} from './filter-kinds';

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
}

/** A chip above the list: a kind of filter to choose from, or a chosen value to remove. */
export interface FilterChip {
  kind: FilterKind;
  value?: FilterValue;
  text: string;
}

/** The filter of a marketplace list, and the actions that change it. */
export class MarketFilter {
  readonly selection = signal(NO_FILTER);

  private readonly _aws = inject(AwsEventService);
  private readonly gate = inject(UsageGate);
  private readonly overlays = inject(Overlays);

  constructor(private readonly options: MarketFilterOptions) {}

  get isSet(): boolean {
    return isFilterSet(this.selection());
  }
  /** A chip for each kind of filter, or for each value chosen in it. Sub-categories only show once some are chosen. */
  get chips(): FilterChip[] {
    return FILTER_KINDS.flatMap((kind): FilterChip[] => {
      const chosen: readonly FilterValue[] = this.selection()[kind];
      if (chosen.length) return chosen.map(value => ({ kind, value, text: countryName(value) || nameOf(value) }));
      const isOffered = kind === 'requirement_type' ? this.options.hasRequirementTypes : kind !== 'sub_category';
      return isOffered ? [{ kind, text: FILTERS[kind].word }] : [];
    });
  }

  /** Each kind of filter with all its chosen values, for the page that `rfqFilter` opens. */
  get rows(): { chip: FilterChip; chosen: string }[] {
    return FILTER_KINDS.map(kind => {
      const chosen: readonly FilterValue[] = this.selection()[kind];
      return {
        chip: { kind, text: FILTERS[kind].word },
        chosen: chosen.map(value => countryName(value) || translate(nameOf(value))).join(', '),
      };
    });
  }
  get isForRequirements(): boolean {
    return !!this.options.hasRequirementTypes;
  }
  /** Opens the page that lists all kinds of filters with their chosen values. */
  async rfqFilter(): Promise<void> {
    await this.overlays.modal('RequirementsListFilterPage', { filter: this });
  }

  async tap({ kind, value }: FilterChip): Promise<void> {
    if (value) this.remove(value);
    else if (kind === 'requirement_type') await this.requirementtypefilter();
    else await this.businessFilter(kind);
  }

  /** Opens the page where values are chosen, at the tab of this kind. */
  async businessFilter(home_tabs: FilterKind): Promise<void> {
    if (!this.gate.ensureSignedIn()) return;
    this._aws.triggerTraderEvent('Business_filters_applied');
    const chosen = await this.overlays.modal<BusinessFilterSelection>('BusinessCommonFilterPage', {
      ...Object.fromEntries(FILTER_KINDS.map(kind => [FILTERS[kind].input, this.selection()[kind]])),
      requirement_type_values: this.options.hasRequirementTypes ? REQUIREMENT_TYPES : undefined,
      home_tabs,
    });
    if (!chosen) return this.options.onUnchanged?.();
    this.selection.set(chosen);
    this.options.onChange();
  }

  /** Lets the user choose requirements to buy, to sell, or both. */
  async requirementtypefilter(): Promise<void> {
    const selected_ReqType = this.selection().requirement_type.map(type => type.name);
    const chosen = await this.overlays.modal<string[]>('RequirementTypeFilterPage', { selected_ReqType });
    if (!chosen) return;
    const requirement_type = REQUIREMENT_TYPES.filter(type => chosen.includes(type.name));
    this.selection.update(selection => ({ ...selection, requirement_type }));
    this.options.onChange();
  }

  private remove(value: FilterValue): void {
    this._aws.triggerTraderEvent(this.options.removeEvent);
    this.selection.update(selection => selectionOf(kind => selection[kind].filter(other => other !== value)));
    this.options.onChange();
  }

  clearAll(): void {
    this._aws.triggerTraderEvent('Clear_all', { sourcePage: this.options.page });
    this.selection.set(NO_FILTER);
    this.options.onClear?.();
    this.options.onChange();
  }
}

const nameOf = (value: FilterValue): string => value.country_name ?? value.category_name ?? value.key ?? '';

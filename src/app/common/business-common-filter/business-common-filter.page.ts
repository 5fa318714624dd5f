import { Component, computed, inject, input, linkedSignal, model } from '@angular/core';
import { map, of } from 'rxjs';
import { findCountries } from '@app/common/find-countries';
import { PickerPage } from '@app/common/picker-page';
import { isChosen, toggled } from '@app/core/choice';
import { countryName } from '@app/core/names';
import { PagedList } from '@app/core/paged-list';
import { WholeList } from '@app/core/whole-list';
import { translate } from '@app/core/words';
import { PipeModule } from '@app/pipe.module';
import type { Category, Choice, Country } from '@app/records/lists';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { WebService } from '@app/services/web.service';
import type { FilterTab } from '@app/ui/market-filter';
import { PickerComponent } from '@app/ui/picker.component';
import { TabDirective } from '@app/ui/tab.directive';
import { OrganizationService } from '@app/vemo/organization/organization.service';

export interface RequirementType {
  _id: number;
  name: string;
  key: string;
}

/** All values chosen in the filter. A kind without a choice is an empty list. */
export interface BusinessFilterSelection {
  country: Country[];
  category: Category[];
  sub_category: Category[];
  business_type: Choice[];
  requirement_type: RequirementType[];
}

/** An entry of any list of the filter. Each list has the name in another field. */
interface Row {
  _id: string | number;
  country_name?: string;
  country_code?: string;
  category_name?: string;
  name?: string;
}

type SelectionKey = 'selected_country' | 'selected_category' | 'selected_sub_category' | 'selected_business' | 'selected_reqType';

/** A kind of filter: its list, and the field that holds the chosen entries. */
interface Tab {
  key: FilterTab;
  word: string;
  list: PagedList<Row>;
  choice: SelectionKey;
}

/**
 * The filter of lists that show offers of other businesses. It starts with the caller's choices, never modifies them,
 * and returns all of its own: `overlays.modal<BusinessFilterSelection>('BusinessCommonFilterPage', {…})`.
 */
@Component({
  selector: 'app-business-common-filter',
  imports: [PickerComponent, PipeModule, TabDirective],
  templateUrl: './business-common-filter.page.html',
  styles: `
    .tabs {
      margin-bottom: 12px;
    }
    .n {
      color: var(--zg-accent);
    }
  `,
})
export class BusinessCommonFilterPage extends PickerPage {
  readonly prev_selected_country = input<readonly Country[]>();
  readonly prev_selected_category = input<readonly Category[]>();
  readonly prev_selected_subcategory = input<readonly Category[]>();
  readonly prev_selected_traderType = input<readonly Choice[]>();
  readonly prev_selected_reqtype = input<readonly RequirementType[]>();
  /** Only lists of requirements can be filtered by their type. */
  readonly requirement_type_values = input<readonly RequirementType[]>();

  readonly selected_country = linkedSignal<readonly Row[]>(() => this.prev_selected_country() ?? []);
  readonly selected_category = linkedSignal<readonly Row[]>(() => this.prev_selected_category() ?? []);
  readonly selected_sub_category = linkedSignal<readonly Row[]>(() => this.prev_selected_subcategory() ?? []);
  readonly selected_business = linkedSignal<readonly Row[]>(() => this.prev_selected_traderType() ?? []);
  readonly selected_reqType = linkedSignal<readonly Row[]>(() => this.prev_selected_reqtype() ?? []);

  private readonly web = inject(WebService);
  private readonly organizations = inject(OrganizationService);

  private readonly countryList = new PagedList<Country>(query => findCountries(this.web, query), 500);
  private readonly categoryList = new WholeList<Category>(search =>
    this.organizations.getParentCategoryList({ search }).pipe(map(found => found.parent_categories)),
  );
  /** The sub-categories of the chosen categories, or all if none is chosen. */
  private readonly subCategoryList = new WholeList<Category>(search => {
    const parents = this.selected_category().map(c => String(c._id));
    if (!parents.length) return this.organizations.getAllChildCategory({ search }, false).pipe(map(found => found.child_categories));
    return this.organizations.getCategoryByParent(parents, search).pipe(map(found => found.sub_categories.flatMap(group => group.childs)));
  });
  private readonly traderTypes = new WholeList<Choice>(() => this.web.getTraderType('trader_type'));
  private readonly requirementTypes = new WholeList<RequirementType>(() => of(this.requirement_type_values()));

  private readonly allTabs: readonly Tab[] = [
    { key: 'country', word: 'country', list: this.countryList, choice: 'selected_country' },
    { key: 'category', word: 'category', list: this.categoryList, choice: 'selected_category' },
    { key: 'sub-category', word: 'sub-category', list: this.subCategoryList, choice: 'selected_sub_category' },
    { key: 'trader-type', word: 'Trader type', list: this.traderTypes, choice: 'selected_business' },
    { key: 'requirement', word: 'requirement-type', list: this.requirementTypes, choice: 'selected_reqType' },
  ];
  readonly tabs = computed(() => this.allTabs.filter(tab => tab.key !== 'requirement' || this.requirement_type_values()?.length));
  readonly home_tabs = model<Tab['key']>('country');

  readonly name = (row: Row): string => countryName(row) || translate(row.category_name ?? row.name ?? '');
  readonly flag = (row: Row): string | undefined => row.country_code;

  readonly tab = computed(() => this.allTabs.find(tab => tab.key === this.home_tabs())!);
  readonly chosen = computed(() => this.allTabs.flatMap(tab => this[tab.choice]()));

  choose(row: Row): void {
    const home_tabs = this.home_tabs();
    if (home_tabs === 'category') this.selectedCategory(row);
    // Requirements are filtered by a single type, or not at all.
    else if (home_tabs === 'requirement') this.selected_reqType.set(isChosen(this.selected_reqType(), row) ? [] : [row]);
    else this[this.tab().choice].update(chosen => toggled(chosen, row));
  }
  selectedCategory(category: Row): void {
    this.selected_category.set(toggled(this.selected_category(), category));
    this.subCategoryList.clearAndRestart();
  }
  remove(row: Row): void {
    if (isChosen(this.selected_category(), row)) this.selectedCategory(row);
    else for (const { choice } of this.allTabs) this[choice].update(chosen => chosen.filter(c => c !== row));
  }

  clearAll(): void {
    for (const { choice } of this.allTabs) this[choice].set([]);
    this.subCategoryList.rows.set([]);
    for (const list of [this.categoryList, this.countryList, this.subCategoryList]) list.restart();
    this.report(TraderEventType.Clear_all, { sourcePage: 'Business Common Filter Page' });
  }

  applySelection(): void {
    this.report(TraderEventType.Business_filters_applied);
    void this.overlays.close({
      country: this.selected_country(),
      category: this.selected_category(),
      sub_category: this.selected_sub_category(),
      business_type: this.selected_business(),
      requirement_type: this.selected_reqType(),
    } satisfies Record<keyof BusinessFilterSelection, readonly Row[]>);
  }

  async dismiss(): Promise<void> {
    await this.overlays.close();
    this.reportPopUp('Business Common Filter Page');
  }
}

import { Component, computed, inject, input, linkedSignal, model } from '@angular/core';
import { map, of } from 'rxjs';
import { findCountries } from '@app/common/find-countries';
import { PopupPage } from '@app/common/popup-page';
import { isChosen, toggled } from '@app/core/choice';
import { countryName } from '@app/core/names';
import { PagedList } from '@app/core/paged-list';
import { WholeList } from '@app/core/whole-list';
import { translate } from '@app/core/words';
import { PipeModule } from '@app/pipe.module';
import type { Category, Choice, Country } from '@app/records/lists';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { WebService } from '@app/services/web.service';
import { FILTERS, type FilterKind, type FilterValue, NO_FILTER, type RequirementType, selectionOf } from '@app/ui/filter-kinds';
import { PickerComponent } from '@app/ui/picker.component';
import { TabDirective } from '@app/ui/tab.directive';
import { OrganizationService } from '@app/vemo/organization/organization.service';

/**
 * The filter of the market's lists. It starts with the caller's choices, never modifies them,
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
export class BusinessCommonFilterPage extends PopupPage {
  readonly prev_selected_country = input<readonly Country[]>();
  readonly prev_selected_category = input<readonly Category[]>();
  readonly prev_selected_subcategory = input<readonly Category[]>();
  readonly prev_selected_traderType = input<readonly Choice[]>();
  readonly prev_selected_reqtype = input<readonly RequirementType[]>();
  /** Only lists of requirements can be filtered by their type. */
  readonly requirement_type_values = input<readonly RequirementType[]>();

  /** The chosen values of each kind. It starts with those of the caller. */
  readonly selection = linkedSignal<Record<FilterKind, readonly FilterValue[]>>(() =>
    selectionOf(kind => this[FILTERS[kind].input]() ?? []),
  );

  private readonly web = inject(WebService);
  private readonly organizations = inject(OrganizationService);

  /** The sub-categories of the chosen categories, or all if none is chosen. */
  private readonly subCategoryList = new WholeList<Category>(search => {
    const parents = this.selection().category.map(({ _id }) => String(_id));
    if (!parents.length) return this.organizations.getAllChildCategory({ search }, false).pipe(map(found => found.child_categories));
    return this.organizations.getCategoryByParent(parents, search).pipe(map(found => found.sub_categories.flatMap(group => group.childs)));
  });
  /** What can be chosen, in the order of the tabs. */
  readonly lists: Record<FilterKind, PagedList<FilterValue>> = {
    country: new PagedList<Country>(query => findCountries(this.web, query), 500),
    category: new WholeList<Category>(search =>
      this.organizations.getParentCategoryList({ search }).pipe(map(found => found.parent_categories)),
    ),
    sub_category: this.subCategoryList,
    business_type: new WholeList<Choice>(() => this.web.getTraderType('trader_type')),
    requirement_type: new WholeList<RequirementType>(() => of(this.requirement_type_values())),
  };
  readonly tabs = computed(() =>
    (Object.keys(this.lists) as FilterKind[]).filter(kind => kind !== 'requirement_type' || this.requirement_type_values()?.length),
  );
  /** The current tab. */
  readonly home_tabs = model<FilterKind>('country');
  readonly filters = FILTERS;

  readonly name = (value: FilterValue): string => countryName(value) || translate(value.category_name ?? value.name ?? '');
  readonly flag = (value: FilterValue): string | undefined => value.country_code;
  readonly chosen = computed(() => this.tabs().flatMap(kind => this.selection()[kind]));

  choose(value: FilterValue): void {
    const kind = this.home_tabs();
    if (kind === 'category') return this.selectedCategory(value);
    const chosen = toggled(this.selection()[kind], value);
    // Requirements are filtered by a single type, or not at all.
    this.selection.update(selection => ({ ...selection, [kind]: kind === 'requirement_type' ? chosen.slice(-1) : chosen }));
  }
  selectedCategory(value: FilterValue): void {
    this.selection.update(selection => ({ ...selection, category: toggled(selection.category, value) }));
    this.subCategoryList.clearAndRestart();
  }
  remove(value: FilterValue): void {
    if (isChosen(this.selection().category, value)) this.selectedCategory(value);
    else this.selection.update(selection => selectionOf(kind => selection[kind].filter(other => other !== value)));
  }

  clearAll(): void {
    this.selection.set(NO_FILTER);
    this.subCategoryList.rows.set([]);
    for (const list of [this.lists.category, this.lists.country, this.subCategoryList]) list.restart();
    this.report(TraderEventType.Clear_all, { sourcePage: 'Business Common Filter Page' });
  }

  applySelection(): void {
    this.report(TraderEventType.Business_filters_applied);
    void this.overlays.close(this.selection());
  }

  async dismiss(): Promise<void> {
    await this.overlays.close();
    this.reportPopUp('Business Common Filter Page');
  }
}

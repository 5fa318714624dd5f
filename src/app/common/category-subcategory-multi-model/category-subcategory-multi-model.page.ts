import { Component, inject, input, signal } from '@angular/core';
import { map } from 'rxjs';
import { PopupPage } from '@app/common/popup-page';
import { isChosen, toggled } from '@app/core/choice';
import { storage } from '@app/core/storage';
import { WholeList } from '@app/core/whole-list';
import { translate } from '@app/core/words';
import { PipeModule } from '@app/pipe.module';
import type { Category } from '@app/records/lists';
import { PickerComponent } from '@app/ui/picker.component';
import { OrganizationService } from '@app/vemo/organization/organization.service';

export interface CategorySelection {
  category: Category[];
  sub_category: Category[];
}

/**
 * Lets the user choose categories, then their sub-categories, and returns both:
 * `overlays.modal<CategorySelection>('CategorySubcategoryMultiModelPage', { isMultiSelect })`.
 */
@Component({
  selector: 'app-category-subcategory-multi-model',
  imports: [PickerComponent, PipeModule],
  templateUrl: './category-subcategory-multi-model.page.html',
})
export class CategorySubcategoryMultiModelPage extends PopupPage {
  /** The user can choose several entries in each step. Otherwise a tap chooses one and continues. */
  readonly isMultiSelect = input(false);

  readonly tab_name = signal<'first_tab' | 'second_tab'>('first_tab');
  readonly selected_category = signal<Category[]>([]);
  readonly selected_sub_category = signal<Category[]>([]);

  private readonly organizations = inject(OrganizationService);

  readonly categoryList = new WholeList<Category>(
    search => this.organizations.getParentCategoryList({ search }).pipe(map(found => this.ownFirst(found.parent_categories))),
    100,
  );
  /** Loads only once a category is chosen. */
  readonly subCategoryList = new WholeList<Category>(search => {
    const parents = this.selected_category().map(c => c._id);
    return this.organizations.getCategoryByParent(parents, search).pipe(
      map(found => {
        const all = found.sub_categories.flatMap(group => group.childs);
        // If the user went back and removed a category, its sub-categories are removed too.
        if (!search) this.selected_sub_category.set(this.selected_sub_category().filter(c => isChosen(all, c)));
        return this.ownFirst(all);
      }),
    );
  }, 100).waitForRestart();
  readonly name = (category: Category): string => translate(category.category_name);

  /** Puts the business's own categories first, because most of its requirements and offers belong to them. */
  private ownFirst(all: readonly Category[]): Category[] {
    const profile = storage.record('sn-org-profile');
    const own = [...(profile?.business_categories ?? []), ...(profile?.business_sub_categories ?? [])];
    return [...all.filter(category => isChosen(own, category)), ...all.filter(category => !isChosen(own, category))];
  }

  get parents(): string {
    return this.selected_category().map(this.name).join(', ');
  }

  selectCategory(category: Category): void {
    this.selected_category.set(this.selectionAfter(this.selected_category(), category));
    if (!this.isMultiSelect()) this.getSubCategories();
  }
  selectSubCategory(category: Category): void {
    this.selected_sub_category.set(this.selectionAfter(this.selected_sub_category(), category));
    if (!this.isMultiSelect()) this.apply();
  }
  private selectionAfter(chosen: Category[], tapped: Category): Category[] {
    return this.isMultiSelect() ? toggled(chosen, tapped) : [tapped];
  }

  getSubCategories(): void {
    this.tab_name.set('second_tab');
    this.subCategoryList.clearAndRestart();
  }

  apply(): void {
    void this.overlays.close({
      category: this.selected_category(),
      sub_category: this.selected_sub_category(),
    } satisfies CategorySelection);
  }

  dismiss(): void {
    this.reportPopUp('Category-Subcategory Multi-Model Page');
    void this.overlays.close();
  }
}

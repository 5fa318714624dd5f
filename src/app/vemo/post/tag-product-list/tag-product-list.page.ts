import { Component, inject, input } from '@angular/core';
import { forkJoin, map } from 'rxjs';
import { PopupPage } from '@app/common/popup-page';
import { storage } from '@app/core/storage';
import { WholeList } from '@app/core/whole-list';
import { translate } from '@app/core/words';
import type { ItemRecord } from '@app/records/market';
import { RequirementsService } from '@app/services/requirements.service';
import { BaseModule } from '@app/ui/base.module';
import { PickerComponent } from '@app/ui/picker.component';

const FIRST = { skip: 0, limit: 100 };

/**
 * Picks one of the business's own products or, with `isProductAll`, one of all goods that the platform knows:
 * `overlays.modal<ItemRecord>('TagProductListPage')`.
 */
@Component({ selector: 'app-tag-product-list', imports: [BaseModule, PickerComponent], templateUrl: './tag-product-list.page.html' })
export class TagProductListPage extends PopupPage {
  private readonly requirements = inject(RequirementsService);

  readonly isProductAll = input<boolean>();
  /** The opener needs a product, so the user can add one even with `isProductAll`. */
  readonly isAddProducNeed = input<boolean>();
  /** The id of a seller whose products are listed first, for a buyer. */
  readonly seller = input<string>();

  readonly organization = storage.record('organization');
  readonly tagLists = new WholeList<ItemRecord>(search => this.tagList(search));
  readonly name = (item: ItemRecord): string => item.item_name;
  readonly note = (item: ItemRecord): string | undefined => translate(item.item_sub_category?.[0]?.category_name);

  private tagList(search: string) {
    if (this.isProductAll()) return this.requirements.getRequirementItemList({ ...FIRST, search }).pipe(map(({ data }) => data));
    const businesses = [this.seller(), this.organization?._id ?? ''].filter(id => id !== undefined);
    return forkJoin(businesses.map(id => this.requirements.getItemList(id, { ...FIRST, search }))).pipe(
      map(lists => lists.flatMap(({ my_items }) => my_items)),
    );
  }
  get canAdd(): boolean {
    return !this.isProductAll() || !!this.isAddProducNeed();
  }
  /** Adds a product and reloads the list, so that the new product can be chosen at once. */
  async addProducts(): Promise<void> {
    this.report('Add_products_CTA', { sourcePage: 'Profile Detail' });
    // A buyer's product isn't for sale, so it is hidden from others.
    await this.overlays.modal('AddProductPage', { status: this.seller() ? 'Inactive' : 'Active' });
    this.tagLists.restart();
  }

  selectedItem(item: ItemRecord): void {
    void this.overlays.close(item);
  }
  dismiss(): void {
    void this.overlays.close();
  }
}

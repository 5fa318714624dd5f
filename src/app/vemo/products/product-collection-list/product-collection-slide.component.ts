import { Component, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { Collection } from '@app/records/market';
import { routingURL } from '@app/services/routing-navigation.modal';

/** The collections of a business side by side; a tap opens one. */
@Component({
  selector: 'app-product-collection-slide',
  // The chips scroll from edge to edge of the page.
  styles: `
    .chips {
      margin: 0 -16px;
      padding-block: 0;
    }
  `,
  template: `
    <div class="chips">
      @for (collection of product_slide(); track collection._id) {
        <button class="chip" type="button" (click)="collectionList(collection._id, collection.collection_name, organization())">
          {{ collection.collection_name }}
        </button>
      }
    </div>
  `,
})
export class ProductCollectionSlideComponent {
  readonly product_slide = input<readonly Collection[]>([]);
  /** The id of the business that owns the collections. */
  readonly organization = input('');

  private readonly nav = inject(NavController);

  collectionList(id: string, name: string, organizationId: string): void {
    // URLs drop the segments "." and "..", so a collection with such a name gets an invisible zero-width space.
    const segment = name.replace(/^\.{1,2}$/, '$&\u200b');
    void this.nav.navigateForward([`/${routingURL.CollectionListPage}`, id, segment, organizationId]);
  }
}

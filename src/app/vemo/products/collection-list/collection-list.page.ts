import { Component, computed, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import type { Collection } from '@app/records/market';
import { RequirementsService } from '@app/services/requirements.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';
import { RefreshComponent } from '@app/ui/refresh.component';
import { SearchFieldComponent } from '@app/ui/search-field.component';
import { ProductListComponent } from '../product-list/product-list.component';

/** The products in one collection of a business, which its owner can rename. */
@Component({
  selector: 'app-collection-list',
  imports: [BaseModule, ProductListComponent, RefreshComponent, SearchFieldComponent],
  template: `
    <app-head [title]="collection_name()" [fallbackPage]="fallbackPage">
      @if (isOwn) {
        <button class="ib" type="button" [attr.aria-label]="'rename-collection' | notTranslate" (click)="editCollection()">
          <ion-icon name="create-outline" aria-hidden="true" />
        </button>
      }
    </app-head>
    <div class="over-list"><app-search-field [text]="products.itemLists.search()" (textChange)="products.applyFilter($event)" /></div>
    <ion-content>
      <app-refresh (pulled)="products.doRefresh()" />
      <app-product-list #products [collection_id]="id" [org_id]="organization_id" />
    </ion-content>
  `,
})
export class CollectionListPage {
  private readonly overlays = inject(Overlays);
  private readonly requirements = inject(RequirementsService);
  private readonly address = inject(ActivatedRoute).snapshot.paramMap;

  readonly fallbackPage = routingURL.BusinessListPage;
  readonly id = this.address.get('id') ?? '';
  readonly organization_id = this.address.get('org_id') ?? '';
  private readonly collection = new LoadedRecord(() =>
    this.requirements.getProductCollection(this.organization_id).pipe(map(({ data }) => data.find(({ _id }) => _id === this.id))),
  );
  /** The URL keeps the name that the collection had when it was opened, even after a renaming. */
  readonly collection_name = computed(() => this.collection.value()?.collection_name ?? this.address.get('name') ?? '');

  get isOwn(): boolean {
    return storage.record('organization')?._id === this.organization_id;
  }
  async editCollection(): Promise<void> {
    const collection: Collection = { _id: this.id, collection_name: this.collection_name() };
    const renamed = await this.overlays.dialog<Collection>('CollectionNameComponent', collection);
    if (renamed) this.collection.value.set(renamed);
  }
}

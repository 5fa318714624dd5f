import { Component, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { Latest } from '@app/core/latest';
import { storage } from '@app/core/storage';
import type { Collection } from '@app/records/market';
import { RequirementsService } from '@app/services/requirements.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';
import { RefreshComponent } from '@app/ui/refresh.component';
import { RetryComponent } from '@app/ui/retry.component';
import { ProductCollectionSlideComponent } from './product-collection-slide.component';
import { ProductListComponent } from '../product-list/product-list.component';

/** The shop of a business: its collections, then all its products. */
@Component({
  selector: 'app-product-collection-list',
  imports: [BaseModule, ProductCollectionSlideComponent, ProductListComponent, RefreshComponent, RetryComponent],
  styles: `
    /* The products below stay where they are when the collections come. */
    section {
      min-height: 76px;
    }
  `,
  template: `
    <app-head [title]="title | notTranslate" [home]="home" />
    <ion-content>
      <app-refresh (pulled)="doRefresh(); products.doRefresh()" />
      <section class="sec">
        @if (productCollection().length) {
          <app-product-collection-slide [product_slide]="productCollection()" [organization]="organization()" />
        } @else if (failed()) {
          <app-retry [height]="36" (retry)="getProduct()" />
        } @else if (showLoader()) {
          <app-skeleton kind="text" [count]="1" />
        } @else {
          <p class="dim">{{ 'no-collections' | notTranslate }}</p>
        }
      </section>
      <app-product-list #products [source_id]="_id" />
    </ion-content>
    @if (products.isOwn && products.itemLists.rows().length) {
      <app-act>
        <button class="btn" type="button" (click)="products.createProduct()">{{ 'add-a-product' | notTranslate }}</button>
      </app-act>
    }
  `,
})
export class ProductCollectionListPage {
  private readonly requirements = inject(RequirementsService);

  readonly home = routingURL.BusinessListPage;
  readonly _id = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';
  readonly title = this._id === storage.record('organization')?._id ? 'my-products' : 'shop';
  readonly productCollection = signal<Collection[]>([]);
  readonly organization = signal('');
  readonly showLoader = signal(true);
  readonly failed = signal(false);
  private readonly asked = new Latest();

  ionViewWillEnter(): void {
    // Again on the way back: a collection may have another name by now.
    this.getProduct();
  }

  getProduct(): void {
    this.failed.set(false);
    this.asked.run = this.requirements.getProductCollection(this._id).subscribe({
      next: ({ data, organization }) => {
        this.showLoader.set(false);
        this.productCollection.set(data);
        this.organization.set(organization);
      },
      error: () => this.failed.set(true),
    });
  }
  doRefresh(): void {
    this.showLoader.set(true);
    this.productCollection.set([]);
    this.getProduct();
  }
}

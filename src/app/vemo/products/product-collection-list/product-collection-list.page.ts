import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { LoadedRecord } from '@app/core/loaded-record';
import { storage } from '@app/core/storage';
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
    <app-head [title]="title | notTranslate" [fallbackPage]="fallbackPage" />
    <ion-content>
      <app-refresh (pulled)="productCollection.restart(); products.doRefresh()" />
      <section class="sec">
        @if (productCollection.value(); as own) {
          @if (own.data.length) {
            <app-product-collection-slide [product_slide]="own.data" [organization]="_id" />
          } @else {
            <p class="dim">{{ 'no-collections' | notTranslate }}</p>
          }
        } @else if (productCollection.error()) {
          <app-retry [height]="36" (retry)="productCollection.reload()" />
        } @else {
          <app-skeleton kind="text" [count]="1" />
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

  readonly fallbackPage = routingURL.BusinessListPage;
  readonly _id = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';
  readonly title = this._id === storage.record('organization')?._id ? 'my-products' : 'shop';
  readonly getProduct = () => this.requirements.getProductCollection(this._id);
  readonly productCollection = new LoadedRecord(this.getProduct);
}

import { Component, input, output } from '@angular/core';
import type { PagedList } from '@app/core/paged-list';
import type { ItemRecord } from '@app/records/market';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { ProductTileComponent } from './product-tile.component';

/** A grid of products of many businesses: `<app-product-grid [list]="list" (opened)="…" />`. */
@Component({
  selector: 'app-product-grid',
  host: { style: 'display: block' },
  imports: [ListFrameComponent, NotTranslatePipe, ProductTileComponent],
  template: `
    <app-list-frame [list]="list()" [emptyTitle]="'no-products' | notTranslate" [errorTitle]="'products-failed' | notTranslate">
      <div class="prods">
        @for (product of list().rows(); track product._id) {
          <app-product-tile [product]="product" [seller]="product.organization_id?.organization_name" (opened)="opened.emit(product)" />
        }
      </div>
    </app-list-frame>
  `,
})
export class ProductGridComponent {
  readonly list = input.required<PagedList<ItemRecord>>();
  readonly opened = output<ItemRecord>();
}

import { booleanAttribute, Component, input, output } from '@angular/core';
import type { PagedList } from '@app/core/paged-list';
import type { ItemRecord } from '@app/records/market';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { ListEndComponent } from '@app/ui/list-end.component';
import { RetryComponent } from '@app/ui/retry.component';
import { ProductTileComponent } from './product-tile.component';

/** A strip of products to swipe through, with a heading. Without products nothing is shown, not even the heading. */
@Component({
  selector: 'app-product-strip',
  imports: [ListEndComponent, NotTranslatePipe, ProductTileComponent, RetryComponent],
  host: { '[class.sec]': '!list().isEmpty' },
  styles: `
    .side {
      min-height: 160px;
    }
    .sk {
      height: 104px;
    }
  `,
  template: `
    @let list = this.list();
    @if (!list.isEmpty) {
      <div class="sec-h">
        <h2>{{ title() }}</h2>
        @if (hasAllLink()) {
          <button class="link" type="button" [attr.aria-label]="('see-all' | notTranslate) + ': ' + title()" (click)="allTapped.emit()">
            {{ 'see-all' | notTranslate }}
          </button>
        }
      </div>
      @if (list.state() === 'failed' && !list.rows().length) {
        <app-retry [height]="160" (retry)="list.retry()" />
      } @else {
        <div class="side slides" [style.--per-view]="perView()">
          @for (product of list.rows(); track product._id) {
            <app-product-tile [product]="product" (opened)="opened.emit(product)" />
          } @empty {
            <i class="sk"></i><i class="sk"></i><i class="sk"></i>
          }
          <app-list-end [list]="list" />
        </div>
      }
    }
  `,
})
export class ProductStripComponent {
  readonly title = input.required<string>();
  readonly list = input.required<PagedList<ItemRecord>>();
  /** The number of products visible at once. */
  readonly perView = input(2.7);
  readonly hasAllLink = input(false, { transform: booleanAttribute });
  readonly opened = output<ItemRecord>();
  readonly allTapped = output<void>();
}

import { Component, input, output } from '@angular/core';
import { firstPicture } from '@app/core/pictures';
import type { ItemRecord } from '@app/records/market';
import { MoneyComponent } from '@app/ui/money.component';
import { TileComponent } from '@app/ui/tile.component';

/** A product in a list: its picture, name and price. The list sets its width. */
@Component({
  selector: 'app-product-tile',
  imports: [MoneyComponent, TileComponent],
  styles: `
    :host {
      display: block;
      min-width: 0;
    }
    .prod {
      display: block;
      width: 100%;
      text-align: start;
    }
    app-tile {
      width: 100%;
      height: 104px;
      margin-bottom: 8px;
    }
    b {
      overflow-wrap: anywhere;
    }
    app-money {
      flex-wrap: wrap;
    }
    small {
      display: block;
      font: var(--zg-t-xs);
      color: var(--zg-ink-2);
      overflow-wrap: anywhere;
    }
  `,
  template: `
    @let price = product().item_sales_info;
    <button class="prod" type="button" (click)="opened.emit()">
      <app-tile kind="goods" [name]="product().item_name" [category]="product().category_name" [picture]="picture(product().media)" />
      <b class="brief">{{ product().item_name }}</b>
      <app-money [amount]="price?.selling_price" [currency]="price?.currency?.currency_code" [per]="price?.unit?.unit_code" />
      @if (seller(); as name) {
        <small>{{ name }}</small>
      }
    </button>
  `,
})
export class ProductTileComponent {
  readonly product = input.required<ItemRecord>();
  /** The seller's name, for lists with products of many businesses. */
  readonly seller = input<string>();
  readonly opened = output<void>();

  readonly picture = firstPicture;
}

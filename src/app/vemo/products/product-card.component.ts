import { Component, computed, input, output } from '@angular/core';
import { countryName } from '@app/core/names';
import { pictureAddress } from '@app/core/pictures';
import { storage } from '@app/core/storage';
import type { FoundProduct } from '@app/records/network';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { MoneyComponent } from '@app/ui/money.component';
import { TierComponent } from '@app/ui/tier.component';
import { TileComponent } from '@app/ui/tile.component';

/** A product among the search results, with its price and its seller. */
@Component({
  selector: 'app-product-card',
  imports: [MoneyComponent, NotTranslatePipe, TierComponent, TileComponent],
  host: { class: 'req' },
  styles: `
    img {
      height: 104px;
      object-fit: cover;
      border-radius: var(--zg-r-m);
    }
    .btn {
      flex: 1 0 auto;
    }
    .side {
      position: relative;
      --per-view: 1.2;
      margin: 12px 0 0;
      padding: 0;
    }
  `,
  template: `
    @let product = this.product();
    @let pictures = this.pictures();
    @let price = product.item_sales_info;
    @let seller = product.organization_id;
    <div class="req-t">
      <app-tile kind="goods" size="l" [name]="product.item_name" [picture]="pictures[0]" />
      <div class="grow">
        <h2>
          <button class="open" type="button" (click)="opened.emit()">{{ product.item_name }}</button>
        </h2>
        <app-money [amount]="price?.selling_price" [currency]="price?.currency?.currency_code" [per]="price?.unit?.unit_code" />
      </div>
    </div>
    @if (pictures.length > 1) {
      <div class="side cards">
        @for (address of pictures; track $index) {
          <img [src]="address" alt="" loading="lazy" decoding="async" />
        }
      </div>
    }
    <div class="req-f">
      <span class="who">
        {{ seller.organization_name }}
        <small>
          <app-tier [name]="seller._id.bucket?.bucket_name" />
          <span>{{ country(seller.organization_country) }}</span>
        </small>
      </span>
      @if (!isOwn) {
        <button class="btn soft slim auto" type="button" (click)="enquire.emit()">{{ 'send-enquiry' | notTranslate }}</button>
      }
    </div>
  `,
})
export class ProductCardComponent {
  readonly product = input.required<FoundProduct>();
  readonly opened = output<void>();
  readonly enquire = output<void>();

  readonly country = countryName;

  get isOwn(): boolean {
    return this.product().organization_id._id.organization_id === storage.record('organization')?._id;
  }
  readonly pictures = computed(() => (this.product().media ?? []).flatMap(picture => pictureAddress(picture) ?? []));
}

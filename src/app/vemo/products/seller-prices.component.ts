import { Component, input, output } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { firstPicture } from '@app/core/pictures';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { Port } from '@app/records/lists';
import type { SellerPriceRow } from '@app/records/market';
import type { BusinessDirectoryRow } from '@app/records/network';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { CountryFieldComponent } from '@app/ui/country-field.component';
import { type LaneEnd, LaneComponent } from '@app/ui/lane.component';
import { MoneyComponent } from '@app/ui/money.component';
import { RetryComponent } from '@app/ui/retry.component';
import { TabDirective } from '@app/ui/tab.directive';
import { TierComponent } from '@app/ui/tier.component';
import { TileComponent } from '@app/ui/tile.component';
import { CIF, FOB, type SellerPrices } from './seller-prices';

/** The country codes of the two default ports: a `Port` has only the id of its country. */
const COUNTRIES: Record<string, string> = { '62eb568f6cb8b87960d2a2d5': 'IN', '62695fda6147b7bb7fcb07b7': 'AE' };

/** Compares the sellers' prices for a lane that the user can change. */
@Component({
  selector: 'app-seller-prices',
  imports: [
    CountryFieldComponent,
    IonIcon,
    LaneComponent,
    MoneyComponent,
    NotTranslatePipe,
    RetryComponent,
    TabDirective,
    TierComponent,
    TileComponent,
  ],
  styles: `
    :host {
      display: block;
    }
    .seg small {
      display: block;
      font: var(--zg-t-xs);
    }
    /* Both ways to choose take the same room, so the prices stay where they are. */
    .lane {
      display: grid;
      align-content: center;
      min-height: 128px;
    }
    /* There is always room for two rows. */
    ul {
      min-height: 131px;
      border-top: 1.5px solid var(--zg-ink);
    }
    li {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      justify-content: flex-end;
      gap: 0 4px;
      min-height: 65px;
      padding-block: 4px;
      border-bottom: var(--zg-hair);
    }
    .row {
      flex: 1 1 120px;
      gap: 10px;
      min-width: 0;
      min-height: 44px;
    }
    b {
      display: block;
      font: 600 14px/18px var(--zg-font);
      overflow-wrap: anywhere;
    }
    app-tile {
      width: 36px;
      height: 36px;
      font-size: 14px;
    }
    .ib {
      margin-right: -10px;
    }
    .sk {
      flex: 1;
    }
    .none {
      justify-content: flex-start;
    }
  `,
  template: `
    @let prices = this.prices();
    <div class="seg" role="tablist">
      <button [appTab]="prices.isCif" (click)="prices.toggleSegment(CIF)">
        CIF <small>{{ 'to-a-port' | notTranslate }}</small>
      </button>
      <button [appTab]="!prices.isCif" (click)="prices.toggleSegment(FOB)">
        FOB <small>{{ 'from-a-country' | notTranslate }}</small>
      </button>
    </div>
    <div class="lane">
      @if (prices.isCif) {
        <app-lane
          look="up"
          [from]="laneEnd(prices.lane().sourcePort)"
          [to]="laneEnd(prices.lane().destinationPort)"
          (pick)="$event === 'from' ? prices.sourcePortList() : prices.destinationPortList()"
        />
      } @else {
        <app-country-field [country]="prices.lane().selectedCountry" (pick)="prices.showCountry()" />
      }
    </div>
    @let rows = prices.rows();
    @if (prices.item.error() && !rows) {
      <app-retry [height]="130" (retry)="prices.item.reload()" />
    } @else {
      <ul [attr.aria-busy]="!rows">
        @for (row of rows; track $index) {
          @let name = row.organization_id.organization_name;
          <li>
            <button class="row" type="button" (click)="opened.emit(business(row))">
              <app-tile [name]="name" [picture]="picture(row)" />
              <span class="grow">
                <b>{{ name }}</b>
                <app-tier [name]="row.bucket?.bucket_name" />
              </span>
            </button>
            <app-money [amount]="row.price" [currency]="row.currency?.currency_code" [per]="row.unit?.unit_code" />
            @if (row.organization_id._id !== own) {
              <button class="ib" type="button" [attr.aria-label]="chatWith(name)" (click)="chat.emit(business(row))">
                <ion-icon name="chatbubble-outline" aria-hidden="true" />
              </button>
            } @else {
              <span class="ib" aria-hidden="true"></span>
            }
          </li>
        } @empty {
          @if (rows) {
            <li class="none dim">{{ (prices.isCif ? 'no-prices-lane' : 'no-prices-country') | notTranslate }}</li>
          } @else {
            @for (_ of [1, 2]; track $index) {
              <li><i class="sk"></i></li>
            }
          }
        }
      </ul>
    }
  `,
})
export class SellerPricesComponent {
  readonly prices = input.required<SellerPrices>();
  readonly opened = output<BusinessDirectoryRow>();
  readonly chat = output<BusinessDirectoryRow>();

  readonly CIF = CIF;
  readonly FOB = FOB;
  readonly own = storage.record('organization')?._id;

  laneEnd({ _id, name }: Port): LaneEnd {
    return { name, country: COUNTRIES[_id] };
  }
  picture(row: SellerPriceRow): string | undefined {
    return firstPicture(row.org_detail?.[0]?.media, 'display_picture');
  }
  business({ organization_id, org_detail, bucket }: SellerPriceRow): BusinessDirectoryRow {
    return { _id: org_detail?.[0]?._id ?? '', organization_id, bucket };
  }
  chatWith(name: string): string {
    return translate('chat-with', { name });
  }
}

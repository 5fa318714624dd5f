import { Component, computed, input, output } from '@angular/core';
import { aboutBusiness } from '@app/core/names';
import { firstPicture } from '@app/core/pictures';
import { translate } from '@app/core/words';
import type { BusinessDirectoryRow } from '@app/records/network';
import { TileComponent } from '@app/ui/tile.component';

/**
 * The content of a list row for a business; a tap opens the business. Its status is below its name. Its buttons are beside the name, or
 * below it where the name would get too little room; a pair of text buttons (`class="two"`) is always below.
 */
@Component({
  selector: 'app-business-row',
  imports: [TileComponent],
  styles: `
    :host {
      flex: 1;
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 6px 12px;
      min-width: 0;
    }
    .row {
      flex: 1 1 210px;
      min-width: 0;
    }
    .ways {
      display: flex;
      align-items: center;
      margin-inline-start: auto;
      &:empty {
        display: none;
      }
    }
    b,
    small {
      display: block;
    }
    small {
      font: var(--zg-t-s);
      color: var(--zg-ink-2);
    }
  `,
  template: `
    <button class="row" type="button" (click)="opened.emit()">
      <app-tile [name]="name()" [picture]="picture()" />
      <span class="grow">
        <b
          ><span class="brief">{{ name() }}</span></b
        >
        <small>{{ about() }}</small>
        <ng-content select="app-status" />
      </span>
    </button>
    <span class="ways"><ng-content /></span>
    <ng-content select=".two" />
  `,
})
export class BusinessRowComponent {
  readonly business = input.required<BusinessDirectoryRow>();
  readonly opened = output<void>();

  readonly name = computed(() => this.business().organization_id.organization_name || translate('business'));
  readonly picture = computed(() => firstPicture(this.business().media, 'display_picture'));
  readonly about = computed(() => aboutBusiness(this.business().trader_type, this.business().organization_id));
}

import { Component, EventEmitter, Input, Output } from '@angular/core';
import { aboutBusiness } from '@app/core/names';
import { firstPicture } from '@app/core/pictures';
import type { BusinessDirectoryRow } from '@app/records/network';
import { TileComponent } from '@app/ui/tile.component';

/** What stands in the row of a business: a tap opens it. A status stands below its name, one button beside it. */
@Component({
  selector: 'app-business-row',
  imports: [TileComponent],
  styles: `
    :host {
      display: contents;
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
    <button class="row grow" type="button" (click)="opened.emit()">
      <app-tile [name]="business.organization_id.organization_name" [picture]="picture" />
      <span class="grow">
        <b>{{ business.organization_id.organization_name }}</b>
        <small>{{ about }}</small>
        <ng-content select="app-status" />
      </span>
    </button>
    <ng-content />
  `,
})
export class BusinessRowComponent {
  @Input({ required: true }) business!: BusinessDirectoryRow;
  @Output() readonly opened = new EventEmitter<void>();

  get picture(): string | undefined {
    return firstPicture(this.business.media, 'display_picture');
  }
  get about(): string {
    return aboutBusiness(this.business.trader_type, this.business.organization_id);
  }
}

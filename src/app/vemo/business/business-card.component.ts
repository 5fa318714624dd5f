import { Component, computed, input, output } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { aboutBusiness, mainGoods } from '@app/core/names';
import { firstPicture } from '@app/core/pictures';
import { isOwn } from '@app/core/session';
import { translate } from '@app/core/words';
import type { BusinessDirectoryRow } from '@app/records/network';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { BusyComponent } from '@app/ui/busy.component';
import { StatusComponent } from '@app/ui/status.component';
import { TierComponent } from '@app/ui/tier.component';
import { TileComponent } from '@app/ui/tile.component';
import { ConnectButtonComponent } from './connect-button.component';

/** The card of a business: its name, its goods, and a button for the next step, such as "Connect". */
@Component({
  selector: 'app-business-card',
  imports: [BusyComponent, ConnectButtonComponent, IonIcon, NotTranslatePipe, StatusComponent, TierComponent, TileComponent],
  host: { class: 'req' },
  styles: `
    p {
      font: var(--zg-t-s);
    }
    .goods {
      margin-top: 8px;
    }
    .req-f {
      margin-top: 4px;
    }
  `,
  template: `
    <div class="req-t">
      <app-tile [name]="name()" [picture]="picture()" />
      <div class="grow">
        <h2>
          <button class="open" type="button" (click)="opened.emit()">{{ name() }}</button>
        </h2>
        <p>{{ about() }}</p>
      </div>
      @if (!isOwn()) {
        <button class="ib" type="button" [attr.aria-label]="'more' | notTranslate" (click)="more.emit()">
          <ion-icon name="ellipsis-vertical" class="s" aria-hidden="true" />
        </button>
      }
    </div>
    <p class="goods dim">{{ goods() }}</p>
    <div class="req-f">
      <app-tier class="grow" [name]="business().bucket?.bucket_name" />
      @let status = business().connect_status;
      @if (isOwn()) {
        <app-status>{{ 'your-business' | notTranslate }}</app-status>
      } @else if (status === 'Connected') {
        <button class="btn soft slim auto" type="button" [appBusy]="isBusy()" (click)="chat.emit()">{{ 'chat' | notTranslate }}</button>
      } @else {
        <app-connect-button
          [organizationId]="business().organization_id._id"
          [status]="status"
          [isBusy]="isBusy()"
          (connect)="connect.emit()"
        />
      }
    </div>
  `,
})
export class BusinessCardComponent {
  readonly business = input.required<BusinessDirectoryRow>();
  readonly isBusy = input(false);
  readonly opened = output<void>();
  readonly connect = output<void>();
  readonly chat = output<void>();
  readonly more = output<void>();

  readonly name = computed(() => this.business().organization_id.organization_name || translate('business'));
  readonly isOwn = computed(() => isOwn(this.business()));
  readonly picture = computed(() => firstPicture(this.business().media, 'display_picture'));
  /** "Exporter · Erode, India" */
  readonly about = computed(() => aboutBusiness(this.business().trader_type, this.business().organization_id));
  readonly goods = computed(() => mainGoods(this.business()));
}

import { Component, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@app/core/icons';
import { HideHeaderDirective } from '@app/directives/hide-header.directive';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { FilterChipsComponent } from './filter-chips.component';
import { ListFrameComponent } from './list-frame.component';
import { LookHeadComponent } from './look-head.component';
import type { MarketTab } from './market-tab';
import { RefreshComponent } from './refresh.component';

/** So far the head stays where it is. */
const HEAD_STAYS = 120;

/**
 * The frame of a tab of the market. Its content are the rows; besides them it has places for
 * - further buttons of the head (`class="ib"`),
 * - the chip that sorts (`class="chip"`),
 * - what stands above the rows (`above`),
 * - the button that posts something, in the head (`class="btn post"`).
 */
@Component({
  selector: 'app-market-tab',
  imports: [
    FilterChipsComponent,
    HideHeaderDirective,
    IonContent,
    IonIcon,
    ListFrameComponent,
    LookHeadComponent,
    NotTranslatePipe,
    RefreshComponent,
  ],
  host: { '[attr.title]': 'null' },
  styles: `
    :host {
      display: contents;
    }
    /* While it moves, the whole list is laid out anew with each frame. */
    app-look-head {
      transition-duration: var(--zg-move) !important;
    }
  `,
  template: `
    <app-look-head #head [title]="title()" [look]="tab().look()" (lookChange)="tab().segmentChanged($event)">
      <button class="ib" type="button" [attr.aria-label]="'search' | notTranslate" (click)="tab().searchPage()">
        <ion-icon name="search-outline" aria-hidden="true" />
      </button>
      <ng-content select=".ib" />
      <ng-content select=".post" />
    </app-look-head>
    <app-filter-chips [filter]="tab().filter"><ng-content select=".chip" /></app-filter-chips>
    <ion-content appHideHeader [header]="head" [headerStays]="stays" [scrollEvents]="true">
      <app-refresh (pulled)="tab().doRefresh()" />
      <ng-content select="[above]" />
      <app-list-frame
        [list]="tab().list"
        [empty]="empty()"
        [emptyText]="tab().filter.isSet ? ('drop-the-filter' | notTranslate) : emptyText()"
        [isNarrowed]="tab().filter.isSet"
        [failed]="failed()"
        [skeleton]="skeleton()"
      >
        <ng-content />
        @if (tab().filter.isSet) {
          <button class="btn" type="button" (click)="tab().filter.clearAll()">{{ 'clear-filters' | notTranslate }}</button>
        }
      </app-list-frame>
    </ion-content>
  `,
})
export class MarketTabComponent {
  readonly tab = input.required<MarketTab<unknown>>();
  readonly title = input.required<string>();
  /** What an empty list says. */
  readonly empty = input.required<string>();
  readonly emptyText = input<string | null>();
  /** What did not load. */
  readonly failed = input<string | null>();
  readonly skeleton = input<'row' | 'card'>('card');

  readonly stays = HEAD_STAYS;
}

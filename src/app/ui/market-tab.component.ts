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

/** The header always shows within this many pixels of the top of the list. */
const HIDE_HEADER_AFTER = 120;

/**
 * The frame of a marketplace tab. The content is the rows; there are also slots for
 * - further buttons in the header (`class="ib"`),
 * - the chip that sorts (`class="chip"`),
 * - content above the rows (`above`),
 * - the button in the header that posts something (`class="btn post"`).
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
    /* Short, because while the header moves, the whole list is laid out again in each frame. */
    app-look-head {
      transition-duration: var(--zg-move) !important;
    }
  `,
  template: `
    <app-look-head #head [title]="title()" [tierView]="tab().tierView()" (tierViewChange)="tab().segmentChanged($event)">
      <button class="ib" type="button" [attr.aria-label]="'search' | notTranslate" (click)="tab().searchPage()">
        <ion-icon name="search-outline" aria-hidden="true" />
      </button>
      <ng-content select=".ib" />
      <ng-content select=".post" />
    </app-look-head>
    <app-filter-chips [filter]="tab().filter"><ng-content select=".chip" /></app-filter-chips>
    <ion-content appHideHeader [header]="head" [hideAfter]="hideHeaderAfter" [scrollEvents]="true">
      <app-refresh (pulled)="tab().doRefresh()" />
      <ng-content select="[above]" />
      <app-list-frame
        [list]="tab().list"
        [emptyTitle]="emptyTitle()"
        [emptyText]="tab().filter.isSet ? ('drop-the-filter' | notTranslate) : emptyText()"
        [isFiltered]="tab().filter.isSet"
        [errorTitle]="errorTitle()"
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
  readonly emptyTitle = input.required<string>();
  readonly emptyText = input<string | null>();
  /** The title of the error: what did not load. */
  readonly errorTitle = input<string | null>();
  readonly skeleton = input<'row' | 'card'>('card');

  readonly hideHeaderAfter = HIDE_HEADER_AFTER;
}

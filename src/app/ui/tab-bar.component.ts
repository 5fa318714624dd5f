import { Component, inject, input, output } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UnreadService } from '@app/services/unread.service';

export type TabName = 'home' | 'feed' | 'trades' | 'profile';

export const TAB_PAGES: Record<TabName, string> = {
  home: `/${routingURL.HomePage}`,
  feed: `/${routingURL.FeedPage}`,
  trades: `/${routingURL.ZoltraGlobalTradesPage}`,
  profile: `/${routingURL.MenuPage}`,
};

/** The tab bar at the bottom of the main pages. It emits the tapped tab; the page navigates there. */
@Component({
  selector: 'app-tab-bar',
  imports: [IonIcon, NotTranslatePipe],
  host: { class: 'bar', role: 'navigation' },
  template: `
    @for (tab of tabs; track tab.name) {
      <button
        type="button"
        [attr.data-tour]="tab.name"
        [class.on]="active() === tab.name"
        [attr.aria-current]="active() === tab.name ? 'page' : null"
        (click)="choose(tab.name)"
      >
        <ion-icon [name]="tab.icon + (active() === tab.name ? '' : '-outline')" aria-hidden="true" />
        {{ tab.name | notTranslate }}
        @if (tab.name === 'feed' && unread.show_new_feed_batch()) {
          <em [attr.aria-label]="'new' | notTranslate"></em>
        }
      </button>
    }
  `,
})
export class TabBarComponent {
  readonly active = input<TabName>();
  readonly go = output<TabName>();
  readonly unread = inject(UnreadService);

  readonly tabs: { name: TabName; icon: string }[] = [
    { name: 'home', icon: 'home' },
    { name: 'feed', icon: 'newspaper' },
    { name: 'trades', icon: 'swap-horizontal' },
    { name: 'profile', icon: 'person-circle' },
  ];

  choose(tab: TabName): void {
    if (tab === 'feed') this.unread.show_new_feed_batch.set(false);
    this.go.emit(tab);
  }
}

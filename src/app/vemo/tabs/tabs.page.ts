import { Component, inject, type OnDestroy, type OnInit, type Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { whenDrawn } from '@app/core/idle';
import { storage } from '@app/core/storage';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { MatrixService } from '@app/services/matrix.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UnreadService } from '@app/services/unread.service';
import { UtilService } from '@app/services/util.service';
import type { TierView } from '@app/ui/look-head.component';
import { TAB_PAGES, TabBarComponent, type TabName } from '@app/ui/tab-bar.component';
import { TabFrame } from '@app/ui/tab-frame';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';

/** How many milliseconds the large chat client waits, so that it doesn't slow down the first page. */
const CHAT_START_DELAY = 2000;

interface MarketTab {
  /** Whether the page in the tab shows all businesses or only Silver ones, which also colours the tab bar. */
  tierView?: Signal<TierView>;
}

/** The frame of the main pages, with the tab bar at the bottom. */
@Component({
  selector: 'app-tabs',
  imports: [IonRouterOutlet, TabBarComponent],
  templateUrl: './tabs.page.html',
  styleUrl: './tabs.page.scss',
})
export class TabsPage extends TabFrame<MarketTab> implements OnInit, OnDestroy {
  private readonly nav = inject(NavController);
  private readonly router = inject(Router);
  private readonly util = inject(UtilService);
  private readonly matrix = inject(MatrixService);
  private readonly unread = inject(UnreadService);
  private readonly _aws = inject(AwsEventService);
  private readonly address = toSignal(this.router.events.pipe(map(() => this.router.url)), { initialValue: this.router.url });
  private chatStart?: ReturnType<typeof setTimeout>;

  /** The highlighted tab. The market's tabs are reached from the home, so they count as part of it. */
  get active(): TabName {
    return this.address().startsWith(`/${routingURL.FeedPage}`) ? 'feed' : 'home';
  }

  get isSilver(): boolean {
    return this.tab()?.tierView?.() === 'silver';
  }

  ngOnInit(): void {
    this.unread.reset();
    whenDrawn(() => {
      this.unread.checkForNewFeed();
      this.unread.getUnreadCount();
    });
    this.chatStart = setTimeout(() => this.getInitialSetup(), CHAT_START_DELAY);
  }
  ngOnDestroy(): void {
    clearTimeout(this.chatStart);
  }
  private getInitialSetup(): void {
    if (storage.has('organization')) void this.matrix.getInitialSetup();
  }

  override ionViewWillEnter(): void {
    if (this.wasLeft) {
      this.unread.getUnreadCount();
      this.unread.getNotificationMeta();
    }
    super.ionViewWillEnter();
  }
  override ionViewWillLeave(): void {
    if (storage.has('accessToken')) this.util.getBucketDetails();
    super.ionViewWillLeave();
  }

  go(tab: TabName): void {
    void this.nav.navigateForward(TAB_PAGES[tab]);
    this._aws.triggerTraderEvent(TraderEventType.Home_page_pane_load);
  }
}

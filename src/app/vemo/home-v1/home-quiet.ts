import { inject, Injectable, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { environment } from '@env';
import { rememberSession } from '@app/core/session';
import { translate } from '@app/core/words';
import type { NotificationRecord, TurnRecord } from '@app/records/app';
import { NotificationService } from '@app/services/notification.service';
import { type RouteKey, routingURL } from '@app/services/routing-navigation.modal';
import { HomeChecks } from './checks/home-checks';
import { HomeRecords } from './home-records';
import { Loads } from './loads';
import { HomeMoney } from './money/home-money';
import type { NextStep } from './next-step';
import { HomeOffers } from './offers/home-offers';

/** News about these is about a trade of the user's own, or one that they were asked about. */
const TRADES = [
  ...[
    'RequirementDetailPage',
    'MyRequirementsDetailPage',
    'MyRequirementEnquiryPage',
    'MyProposalsViewPage',
    'MyEnquiryViewPage',
    'MyProductEnquiryViewPage',
  ],
  ...[
    'OmsMyPurchaseOrderDetailPage',
    'OmsMySalesOrderDetailPage',
    'LogisticsOrderDetailPage',
    'FrieghtForwardingDetailPage',
    'MyServiceDetailPage',
    'PgLandingPage',
    'LoanRepaymentDetailPage',
  ],
] as RouteKey[];
const isAboutTrade = (url?: string | null): boolean => TRADES.some(page => url?.startsWith(`/${routingURL[page]}`));
/** After that it is no longer news. */
const FRESH = 2 * 864e5;

/**
 * What the home leads to when no task waits: what has just happened, then what is next in the trades though there is time
 * for it, then what the business still lacks, then the market.
 */
@Injectable()
export class HomeQuiet {
  private readonly notifications = inject(NotificationService);
  private readonly records = inject(HomeRecords);
  private readonly checks = inject(HomeChecks);
  private readonly money = inject(HomeMoney);
  private readonly offers = inject(HomeOffers);
  private readonly nav = inject(NavController);
  private readonly loads = new Loads();
  private readonly news = signal<NotificationRecord | undefined>(undefined);
  readonly turns = signal<TurnRecord[]>([]);
  /** The last question failed, so nobody may say that nothing waits. */
  readonly isUnsure = signal(false);

  /** Asks for the newest notification, and for what is up to the business in its trades. */
  load(): void {
    const isCurrent = rememberSession();
    const answer = this.notifications.getNotificationList(0, 1, 'mobile').subscribe({
      next: ({ data, turns }) => {
        const newest = data?.[0];
        if (!isCurrent()) return;
        this.isUnsure.set(false);
        this.turns.set(turns ?? []);
        const isNews = !!newest && !newest.is_read && Date.now() - Date.parse(newest.created_at) < FRESH;
        this.news.set(isNews && isAboutTrade(newest.notification_url) ? newest : undefined);
      },
      error: () => this.isUnsure.set(true),
    });
    this.loads.run('news', answer);
  }
  stop(): void {
    this.loads.stop();
  }
  get isLoading(): boolean {
    return this.loads.isOpen();
  }
  get isKnown(): boolean {
    return !this.isLoading && this.money.isKnown;
  }

  get hasNews(): boolean {
    return !!this.news();
  }
  turnsOf(urgency: TurnRecord['urgency']): NextStep[] {
    return this.turns()
      .filter(turn => turn.urgency === urgency)
      .map(({ title, description: text, notification_url: path }) => ({
        ...{ title, text, path, button: translate('see-details') },
        open: () => this.nav.navigateForward(path),
      }));
  }
  get step(): NextStep {
    const { money, checks, records } = this;
    const news = this.news();
    if (news) {
      const { title, description: text, notification_url: path } = news;
      return { title, text, path, button: translate('see-details'), open: () => this.follow(news) };
    }
    const [turn] = this.turnsOf('later');
    if (turn) return turn;
    const wallet = money.rows().find(({ entry }) => entry.name === 'Zoltra Pay')?.entry;
    if (records.isIndia && wallet?.transactionStatus === 'NA')
      return {
        title: translate('no-wallet-yet'),
        text: translate('no-wallet-yet-text'),
        button: translate('open-a-wallet'),
        open: () => money.navigateToVirtualAccount(wallet),
      };
    if (records.isIndia && records.user_cred()?.user_kyc_status === null)
      return {
        title: translate('complete-kyc'),
        text: translate('complete-kyc-text'),
        button: translate('complete-kyc'),
        open: () => checks.openKYC(),
      };
    return {
      title: translate('nothing-waits'),
      text: translate('nothing-waits-text'),
      button: translate('post-demand'),
      open: () => this.offers.postRequirement(),
    };
  }
  private follow(news: NotificationRecord): void {
    void this.nav.navigateForward(news.notification_url!);
    this.news.set(undefined);
    const mark = { productKey: environment.product_key, receiptId: news.notification_id, isNew: false, isRead: true } as const;
    this.notifications.notificationMarkAsRead(mark).subscribe({ error: () => undefined });
  }
}

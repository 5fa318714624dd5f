import { inject, Injectable, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { environment } from '@env';
import { rememberSession } from '@app/core/session';
import { translate } from '@app/core/words';
import type { NotificationRecord, TaskRecord } from '@app/records/app';
import { NotificationService } from '@app/services/notification.service';
import { type RouteKey, routingURL } from '@app/services/routing-navigation.modal';
import { HomeChecks } from './checks/home-checks';
import { HomeRecords } from './home-records';
import { RunningRequests } from './running-requests';
import { HomeMoney } from './money/home-money';
import type { NextStep } from './next-step';
import { HomeOffers } from './offers/home-offers';

/** Notifications that link to these pages are about the user's trades, or about enquiries and proposals that may lead to one. */
const TRADE_PAGES: RouteKey[] = [
  'RequirementDetailPage',
  'MyRequirementsDetailPage',
  'MyRequirementEnquiryPage',
  'MyProposalsViewPage',
  'MyEnquiryViewPage',
  'MyProductEnquiryViewPage',
  'OmsMyPurchaseOrderDetailPage',
  'OmsMySalesOrderDetailPage',
  'LogisticsOrderDetailPage',
  'FrieghtForwardingDetailPage',
  'MyServiceDetailPage',
  'PgLandingPage',
  'LoanRepaymentDetailPage',
  // The news that the business is verified also counts, since the user can then go on to the next tier.
  'DirectorsKycVerificationPage',
];
const isAboutTrade = (url?: string | null): boolean => TRADE_PAGES.some(page => url?.startsWith(`/${routingURL[page]}`));
/** How long a notification counts as news, in milliseconds. */
const NEWS_TIME = 2 * 864e5;

/**
 * The next step when no task waits: first recent news, then the next step of a trade that is not urgent, then a missing wallet or KYC, then
 * a new requirement.
 */
@Injectable()
export class HomeSuggestions {
  private readonly notifications = inject(NotificationService);
  private readonly records = inject(HomeRecords);
  private readonly checks = inject(HomeChecks);
  private readonly money = inject(HomeMoney);
  private readonly offers = inject(HomeOffers);
  private readonly nav = inject(NavController);
  private readonly requests = new RunningRequests();
  private readonly news = signal<NotificationRecord | undefined>(undefined);
  readonly tradeTasks = signal<TaskRecord[]>([]);
  /** The last request has failed, so the home can't say that nothing waits. */
  readonly hasFailed = signal(false);

  /** Loads the newest notification, and the steps that the business has to take in its trades. */
  load(): void {
    const isCurrent = rememberSession();
    const subscription = this.notifications.getNotificationList(0, 1, 'mobile').subscribe({
      next: ({ data, turns }) => {
        const newest = data?.[0];
        if (!isCurrent()) return;
        this.hasFailed.set(false);
        this.tradeTasks.set(turns ?? []);
        const isNews = !!newest && !newest.is_read && Date.now() - Date.parse(newest.created_at) < NEWS_TIME;
        this.news.set(isNews && isAboutTrade(newest.notification_url) ? newest : undefined);
      },
      error: () => this.hasFailed.set(true),
    });
    this.requests.track('news', subscription);
  }
  stop(): void {
    this.requests.stop();
  }
  get isLoading(): boolean {
    return this.requests.isRunning();
  }
  get isReady(): boolean {
    return !this.isLoading && this.money.isReady;
  }

  get hasNews(): boolean {
    return !!this.news();
  }
  tradeSteps(urgency: TaskRecord['urgency']): NextStep[] {
    return this.tradeTasks()
      .filter(task => task.urgency === urgency)
      .map(({ title, description: text, notification_url: path }) => ({
        title,
        text,
        path,
        button: translate('see-details'),
        open: () => this.nav.navigateForward(path),
      }));
  }
  get step(): NextStep {
    const { money, checks, records } = this;
    const news = this.news();
    if (news) {
      const { title, description: text, notification_url: path } = news;
      return { title, text, path, button: translate('see-details'), open: () => this.openNews(news) };
    }
    const [tradeStep] = this.tradeSteps('later');
    if (tradeStep) return tradeStep;
    const wallet = money.rows().find(({ entry }) => entry.name === 'Zoltra Pay');
    if (records.isIndia && wallet && !wallet.status)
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
  private openNews(news: NotificationRecord): void {
    void this.nav.navigateForward(news.notification_url!);
    this.news.set(undefined);
    const mark = { productKey: environment.product_key, receiptId: news.notification_id, isNew: false, isRead: true } as const;
    this.notifications.notificationMarkAsRead(mark).subscribe({ error: () => undefined });
  }
}

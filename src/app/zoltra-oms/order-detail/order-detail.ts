import { Directive, inject, type OnDestroy } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import type { ActionSheetButton } from '@ionic/core/components';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { map, type Observable, type Subscription } from 'rxjs';
import { AskAgain } from '@app/core/ask-again';
import { Latest } from '@app/core/latest';
import { Overlays } from '@app/core/overlays';
import { PagePatience } from '@app/core/patience';
import { isDropped, serverMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { fileName } from '@app/device/files';
import type { OmsOrderAnswer, OmsOrderDetail, OrderDispute, OrderPayment } from '@app/records/orders';
import { AwsEventService, type EventDetails } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OrdersService } from '@app/services/orders.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import type { Fact } from '@app/ui/facts.component';
import { OrderActions, type OrderActionsHost } from '../order-actions';
import type { Move } from '../order-moves';
import { paymentWord, SIDES, toneOf } from '../order-sides';
import { OrderAmendment } from './order-amendment';
import { OrderPapers } from './order-papers';
import { factsOf, type Lane, laneOf } from './particulars';
import { OrderStanding, type Reminder } from './order-standing';
import { openAmount, type Stop, stopsOf } from './progress';

export type SubTab = 'basic' | 'items' | 'payments' | 'documents';

/** One order as one of its two sides sees it. What differs between them stands in `SIDES` and in the two pages. */
@Directive()
export abstract class OrderDetail extends OrderStanding implements OnDestroy, OrderActionsHost {
  protected readonly orders = inject(OrdersService);
  protected readonly util = inject(UtilService);
  protected readonly overlays = inject(Overlays);
  protected readonly _aws = inject(AwsEventService);
  private readonly nav = inject(NavController);
  private readonly sheets = inject(ActionSheetController);

  readonly home = routingURL.OmsMyOrderListPage;
  readonly toneOf = toneOf;
  readonly paymentWord = paymentWord;
  readonly nameOf = fileName;
  private readonly asked = inject(ActivatedRoute).snapshot;
  readonly orderId = this.asked.paramMap.get('id') ?? '';

  showLoader = true;
  failure?: unknown;
  arePaymentsLost = false;

  readonly tabs: readonly SubTab[] = ['basic', 'items', 'payments', 'documents'];
  /** A notification names the tab that it is about. */
  tab = this.tabs.find(tab => tab === this.asked.queryParamMap.get('tab')) ?? 'basic';
  stops: Stop[] = [];
  /** The way of the goods, as far as the order names it. */
  lane?: Lane;
  facts: Fact[] = [];
  /** What only an order of transport says. */
  transportFacts: Fact[] = [];

  showReportBlock = false;
  protected menu: ActionSheetButton[] = [];
  orderRecordBtnDisabled = false;
  /** What was asked of the other side and is still on its way. */
  reminding?: Reminder;
  /** Once is enough. */
  hasReminded = false;
  readonly actions = new OrderActions(this);
  readonly papers = new OrderPapers(this);
  readonly change = new OrderAmendment(this);
  readonly waiting = new PagePatience();
  isDisputing = false;
  /** Another page covers this one, which has nothing more to say. */
  protected isLeft = false;
  private readonly loading = new Latest();
  private loadingMore: Subscription[] = [];

  ionViewWillEnter(): void {
    this.isLeft = false;
    this.reload(!!this.detail);
  }
  ionViewDidEnter(): void {
    this.watching.start();
  }
  ionViewWillLeave(): void {
    this.isLeft = true;
    this.watching.stop();
    // The code for this order must not be asked for over another page.
    this.actions.waiting.leave();
  }
  ngOnDestroy(): void {
    this.stopMore();
    this.papers.leave();
  }

  // Loading

  /** What the other side does meanwhile shows by itself. */
  private readonly watching = new AskAgain<OmsOrderAnswer>({
    every: 15_000,
    ask: () => this.read().pipe(map(answer => (this.isNews(answer) ? answer : undefined))),
    decided: ({ data, dispute }) => {
      this.show(data, dispute);
      this.watching.start();
    },
  });
  private isNews({ data, dispute }: OmsOrderAnswer): boolean {
    if (!this.detail || this.showLoader || this.actions.running) return false;
    const known = ({ order_data, steps, freight, payments = this.detail?.payments }: OmsOrderDetail) => ({
      order_data,
      steps,
      freight,
      payments,
    });
    return JSON.stringify([known(data), dispute ?? null]) !== JSON.stringify([known(this.detail), this.dispute ?? null]);
  }
  private read(): Observable<OmsOrderAnswer> {
    return this.side === 'purchase' ? this.orders.omsPurchaseOrderDetail(this.orderId) : this.orders.omsSaleOrderDetail(this.orderId);
  }
  reload(isQuiet = false): void {
    if (!isQuiet) this.showLoader = true;
    this.failure = undefined;
    this.loading.run = this.read().subscribe({
      next: ({ data, dispute }) => this.show(data, dispute),
      error: (failure: unknown) => {
        this.showLoader = false;
        // What was there stays readable; only a first load has nothing to show.
        if (!this.detail) this.failure = failure;
        else if (!this.isLeft) void this.util.presentToast(serverMessage(failure));
      },
    });
  }
  protected show(detail: OmsOrderDetail, dispute?: OrderDispute | null): void {
    this.detail = detail;
    this.dispute = dispute;
    this.raiseDisputeBtnDisabled = !!dispute;
    this.showLoader = false;
    if (!detail.order_data.amendmentId) this.change.amendment = undefined;
    this.findStops(detail);
    this.lane = laneOf(detail);
    this.facts = factsOf(detail);
    void this.orderActionSheet(true);
    this.stopMore();
    this.loadMore(detail);
  }
  findStops(detail: OmsOrderDetail): void {
    this.stops = stopsOf(detail, this.side, this.change.isWithPartner);
  }
  protected loadMore(detail: OmsOrderDetail): void {
    this.papers.load();
    this.change.load(detail);
  }
  /** What belongs to the shown order and ends with it. */
  protected also(loading: Subscription): void {
    this.loadingMore.push(loading);
  }
  private stopMore(): void {
    for (const loading of this.loadingMore) loading.unsubscribe();
    this.loadingMore = [];
    this.papers.stop();
    this.change.leave();
  }

  // The menu

  /** Rebuilds the menu, and shows it unless that is only for a newly loaded order. */
  async orderActionSheet(isSilent = false): Promise<void> {
    if (!this.detail) return;
    this.menu = this.menuOf(this.detail);
    if (!isSilent) await (await this.sheets.create({ buttons: this.menu })).present();
  }
  protected menuOf(detail: OmsOrderDetail): ActionSheetButton[] {
    const own = storage.record('organization')?._id;
    const isBuy = detail.order_data.tradeType === 'Buy';
    const creator = isBuy ? detail.customerOrganizationId : detail.vendorOrganizationId;
    const party = isBuy ? detail.customer_data : detail.vendor_data;
    this.showReportBlock = creator !== own;
    const complain = (blockOrReport: 'Report' | 'Block') =>
      this.complaint(blockOrReport, party.organization_id._id, SIDES[this.side].sourceType, () => this.menuEvent(blockOrReport));
    return [...(this.showReportBlock ? [complain('Report'), complain('Block')] : []), this.cancel(() => this.menuEvent('Cancel'))];
  }
  protected cancel(handler?: () => void): ActionSheetButton {
    return { text: translate('cancel'), icon: 'close', role: 'cancel', handler };
  }
  protected complaint(
    blockOrReport: 'Report' | 'Block',
    owner_organization_id: string,
    source_type: string,
    report: () => void,
  ): ActionSheetButton {
    return {
      text: translate(blockOrReport.toLowerCase()),
      icon: blockOrReport === 'Report' ? 'alert-circle-outline' : 'ban-outline',
      ...(blockOrReport === 'Block' && { role: 'destructive' }),
      handler: () => {
        report();
        const inputs = { type: 'Orders', source_id: this.detail?.id, owner_organization_id, source_type, blockOrReport };
        void this.overlays.modal('ReportListPage', inputs);
      },
    };
  }
  private menuEvent(userAction: string): void {
    this.report(TraderEventType.Order_menu_actions, { userAction });
  }

  tabChange(tab: SubTab): void {
    if (tab === this.tab) return;
    this.tab = tab;
    this.report(TraderEventType.Order_detail_sub_tab, { sourcePage: SIDES[this.side].tabPage });
  }
  chat(): void {
    const id = this.detail?.[SIDES[this.side].partner].organization_id._id;
    if (id) this.util.chatDetail(id).catch((failure: unknown) => void this.util.presentToast(serverMessage(failure)));
  }

  /** Where the other side is asked for something, of what is still to come. */
  get askedAt(): Stop | undefined {
    return this.stops.find(({ state, isDelivery }) => state !== 'done' && !isDelivery);
  }
  /** The app itself can pay what comes next; recording it is for those who pay elsewhere. */
  get isPayNext(): boolean {
    return this.asksForPayment && this.stops.some(({ isPayable }) => isPayable);
  }
  /** With the note of this order; where nobody says which one that is, the buyer finds it among all of theirs. */
  async confirmDelivery(): Promise<void> {
    const itemId = this.detail?.deliveryNote;
    if (itemId === undefined) return void this.nav.navigateForward(`/${routingURL.DeliveryNoteListPage}`);
    const isConfirmed = await this.overlays.modal<boolean>('DeliveryNoteDetailPage', { itemId });
    if (isConfirmed) this.reload(true);
  }
  /** From the proposal that still holds, or with what was typed before. */
  orderAgain({ orderAgain: path, vendor_data: receivedUserData }: OmsOrderDetail): void {
    if (path) void this.nav.navigateForward(path);
    else void this.overlays.modal('OmsOrderCreatePage', { orderType: 'buy', receivedUserData, copied: this.detail });
  }
  /** Who waits for money has something to record only once it has come. */
  get isOwed(): boolean {
    return this.side === 'sale';
  }
  /** Straight to the payment of this order. */
  openPayables(): void {
    void this.nav.navigateForward(`/${routingURL.PaymentsPrefillPage}`, { queryParams: { id: this.detail?.orderId ?? '' } });
  }

  get isToReview(): boolean {
    return this.status === 'Order Closed' && !this.detail?.isReviewed;
  }
  /** Where the other side is known, and rated after the trade. */
  businessPage(): void {
    const id = this.detail?.[SIDES[this.side].partner]._id;
    const queryParams = this.isToReview ? { activeTab: 'Reviews' } : {};
    if (id) void this.nav.navigateForward([`/${routingURL.ProfileDetailPage}`, id], { queryParams });
  }

  // The status

  reportAction({ event, control }: Move): void {
    if (control === 'acceptBtn') this.report(TraderEventType.Accept_order_CTA);
    else if (event) this.report(TraderEventType.Order_detail_actions, { userAction: event });
  }
  updateStatus(move: Move): void {
    if (this.detail) void this.actions.updateStatus(move, this.detail);
  }

  async orderReminder(kind: Reminder): Promise<void> {
    const { detail } = this;
    if (!detail || this.reminding) return;
    this.reminding = kind;
    this.actions.failure = '';
    this.report(TraderEventType.Order_detail_actions, { userAction: kind });
    try {
      const sent = await this.waiting.answer(
        this.orders.postOrderReminder({ orderId: Number(detail.order_data.id), notificationType: kind }),
      );
      if (!sent) return;
      this.hasReminded = true;
      this.reminded(sent.message);
    } catch (failure) {
      // No record tells whether it came through, and the other side would read a second one.
      const said = isDropped(failure) ? translate('reminder-may-have-arrived') : serverMessage(failure);
      void this.util.presentToast((this.actions.failure = said));
    } finally {
      this.reminding = undefined;
    }
  }
  protected abstract reminded(message: string): void;

  // Disputes

  async raiseDispute(): Promise<void> {
    const { detail } = this;
    if (!detail || !this.canDispute) return;
    const { docNumber } = detail.order_data;
    const sure = await this.overlays.ask({
      title: translate('Are you sure that you want to raise a dispute for order {number}?', { number: docNumber }),
      text: this.disputeLimit,
      yes: translate('yes'),
      no: translate('no'),
    });
    if (!sure || this.raiseDisputeBtnDisabled) return;
    this.raiseDisputeBtnDisabled = this.isDisputing = true;
    this.actions.failure = '';
    try {
      const raised = this.orders.riseDispute({ input: { orderId: detail.orderId, providerName: 'vemo' } });
      const own = storage.record('organization')?._id;
      const find = () => this.read().pipe(map(({ dispute }) => (dispute && (dispute.by ?? own) === own ? dispute : undefined)));
      if ((await this.waiting.outcome<unknown>(raised, find)) === undefined) return;
    } catch (failure) {
      this.raiseDisputeBtnDisabled = false;
      return void this.util.presentToast((this.actions.failure = serverMessage(failure)));
    } finally {
      this.isDisputing = false;
    }
    // Nobody is told over another page; they find it here when they come back.
    if (!this.isLeft) await this.disputeRaised(docNumber);
  }
  protected abstract disputeRaised(docNumber: string): Promise<void>;

  // Payments

  async paymentsRecordopen(record: OmsOrderDetail, from: 'button' | 'card'): Promise<void> {
    if (this.orderRecordBtnDisabled) return;
    this.orderRecordBtnDisabled = true;
    const userAction = 'Tap on Record Payment';
    if (from === 'card') this.report(TraderEventType.Order_detail_actions, { userAction });
    else this.report(TraderEventType.Order_record_payment_CTA, { userAction });
    const inputs = {
      order_id: record.orderId,
      type: record.order_data.tradeType,
      sourceType: SIDES[this.side].sourceType,
      sourceId: record.id,
      paymentDueAmount: openAmount(record),
      orderStatusDetail: record,
    };
    const answer = await this.overlays.modal<boolean | OrderPayment>('OmsRecordPaymentPage', inputs);
    this.orderRecordBtnDisabled = false;
    if (typeof answer === 'object') this.viewTransactionDetail(answer);
    else if (answer) {
      // Goods and documents wouldn't show it.
      if (this.tab !== 'basic') this.tab = 'payments';
      this.reload();
    }
  }
  recordPayment(record: OmsOrderDetail): void {
    void this.paymentsRecordopen(record, 'button');
  }

  viewTransactionDetail({ id }: OrderPayment): void {
    this.report(TraderEventType.Order_transaction_details);
    const queryParams = { order_id: this.orderId, id, sourcePage: this.side, tradeType: this.detail?.order_data.tradeType };
    void this.nav.navigateForward(`/${routingURL.OmsMyOrderTransactionDetailPage}`, { queryParams });
  }

  report(type: TraderEventType, details?: EventDetails): void {
    this._aws.triggerTraderEvent(type, { sourcePage: `${SIDES[this.side].page} Page`, ...details });
  }
}

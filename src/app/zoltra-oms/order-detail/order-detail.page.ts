import { Component, computed, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import type { ActionSheetButton } from '@ionic/core/components';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { AskAgain } from '@app/core/ask-again';
import { dayAt } from '@app/core/dates';
import { Loaded } from '@app/core/loaded';
import { Overlays } from '@app/core/overlays';
import { Sending } from '@app/core/sending';
import { serverMessage, tapMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { webAddress } from '@app/device/outside';
import type { OmsOrderAnswer, OmsOrderDetail, OrderDocument, OrderPayment } from '@app/records/orders';
import { AwsEventService, type EventDetails } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OrdersService } from '@app/services/orders.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService, whenMoneyMoves } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { FactsComponent } from '@app/ui/facts.component';
import { LaneComponent } from '@app/ui/lane.component';
import { MoneyComponent } from '@app/ui/money.component';
import { OwnWorthComponent } from '@app/ui/own-worth.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { RetryComponent } from '@app/ui/retry.component';
import { StatusComponent } from '@app/ui/status.component';
import { toneOf } from '@app/ui/tone';
import { TileComponent } from '@app/ui/tile.component';
import { GatewayPayments } from '@app/vemo/payments/gateway-payments';
import { guaranteeOf, refusalOf } from '../guarantee';
import { OrderActions, type OrderContext } from '../order-actions';
import { type Move, movesOf } from '../order-moves';
import { readOrder, type Side, SIDES } from '../order-sides';
import { goodsText, isGoods, transportFactsOf, writtenTerms } from '../order-terms';
import { type Deed, movesAtFoot, nextOf, type Reminder } from './next-of';
import { OrderAmendment } from './order-amendment';
import { OrderButtonsComponent } from './order-buttons.component';
import { OrderDisputeComponent } from './order-dispute.component';
import { OrderDocumentsComponent } from './order-documents.component';
import { OrderFreightComponent } from './order-freight.component';
import { OrderPapers } from './order-papers';
import { OrderPaymentsComponent } from './order-payments.component';
import { OrderProgressComponent } from './order-progress.component';
import * as standing from './order-standing';
import { OrderSumComponent } from './order-sum.component';
import { factsOf, laneOf } from './particulars';

export type SubTab = 'basic' | 'items' | 'payments' | 'documents';

/** What the page of an order shows, also that of a transport. */
export const ORDER_PARTS = [
  BaseModule,
  FactsComponent,
  LaneComponent,
  MoneyComponent,
  OwnWorthComponent,
  OrderButtonsComponent,
  OrderDisputeComponent,
  OrderDocumentsComponent,
  OrderFreightComponent,
  OrderPaymentsComponent,
  OrderProgressComponent,
  OrderSumComponent,
  RefreshComponent,
  RetryComponent,
  StatusComponent,
  TileComponent,
] as const;

/** The reminders that went out since the app started, each with its order and its day. */
const reminded = signal<readonly string[]>([]);

/** An order as its buyer or its seller sees it: the address says which of them reads it. */
@Component({
  selector: 'app-order-detail',
  imports: [ORDER_PARTS],
  templateUrl: './order-detail.page.html',
  styleUrls: ['./order-detail.page.scss', './ends.scss'],
})
export class OrderDetailPage {
  protected readonly orders = inject(OrdersService);
  private readonly web = inject(WebService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  protected readonly _aws = inject(AwsEventService);
  private readonly nav = inject(NavController);
  private readonly gatewayPayments = inject(GatewayPayments);
  private readonly sheets = inject(ActionSheetController);

  readonly home = routingURL.OmsMyOrderListPage;
  readonly toneOf = toneOf;
  readonly standing = standing;
  protected readonly asked = inject(ActivatedRoute).snapshot;
  readonly orderId = this.asked.paramMap.get('id') ?? '';
  readonly side: Side = this.asked.data['page'] === SIDES.sale.route ? 'sale' : 'purchase';

  readonly loaded = new Loaded(() => readOrder(this.orders, this.side, this.orderId));
  readonly detail = computed(() => this.loaded.value()?.data);
  readonly dispute = computed(() => this.loaded.value()?.dispute);
  /** Where they don't come with the order. */
  readonly payments?: Loaded<OrderPayment[]>;

  readonly tabs: readonly SubTab[] = ['basic', 'items', 'payments', 'documents'];
  /** A notification names the tab that it is about. */
  readonly tab = signal(this.tabs.find(tab => tab === this.asked.queryParamMap.get('tab')) ?? 'basic');

  readonly actions = new OrderActions();
  readonly papers = new OrderPapers(() => (this.tabs.includes('documents') ? this.detail()?.order_data.id : undefined));
  readonly change = new OrderAmendment(() => this.detail()?.order_data.amendmentId);
  protected readonly menu = computed(() => (this.detail() ? this.menuOf(this.detail()!) : []));
  readonly orderRecordBtnDisabled = signal(false);
  readonly reminding = new Sending({ say: tapMessage });
  private readonly reminder = computed(() => this.reminderOf(this.next()?.steps.find(({ reminder }) => reminder)?.reminder));
  readonly hasReminded = computed(() => reminded().includes(this.reminder()));
  /** Goods and their transport are paid by loans of different names. */
  protected readonly loanKind: 'commerce' | 'logistics' = 'commerce';
  /** What the buyer's consent calls the loan behind the order. */
  protected readonly loan: OrderContext['loan'] = {};
  /** Another page covers this one, which has nothing more to say. */
  private isLeft = false;

  // What it shows

  readonly next = computed(() => {
    const order = this.detail();
    const isChangeAnswered = !!this.change.amendment.value() && !this.change.hasToDecide;
    return order && nextOf(order, this.side, { isDisputed: !!this.dispute(), isChangeAnswered });
  });
  /** "48 MT Turmeric finger + 5 MT Cumin seed" */
  readonly ordered = computed(() => goodsText(this.detail()?.itemDocuments?.filter(isGoods)));
  /** The way of the goods, as far as the order names it. */
  readonly lane = computed(() => this.detail() && laneOf(this.detail()!));
  readonly facts = computed(() => (this.detail() ? factsOf(this.detail()!) : []));
  /** What only an order of transport says. */
  readonly transportFacts = computed(() => (this.detail() ? transportFactsOf(this.detail()!) : []));

  get status(): string {
    return this.detail() ? standing.statusOf(this.detail()!, this.side) : '';
  }
  get title(): string {
    const number = this.detail()?.order_data.docNumber;
    return number ? translate('order-with-number', { number }) : translate('order');
  }
  get subtitle(): string {
    const name = this.detail() && standing.partnerOf(this.detail()!, this.side);
    return name ? translate(SIDES[this.side].from, { name }) : '';
  }
  hasButtons(order: OmsOrderDetail): boolean {
    const next = this.next();
    return !!next && (!!next.deed || movesAtFoot(order, this.side, next).length > 0);
  }
  /** Whoever waits for the other side, or pays here, can still say that money went another way. */
  canRecordMore(order: OmsOrderDetail): boolean {
    return standing.canRecord(order, this.side) && this.next()?.deed !== 'record-payment';
  }
  get isToReview(): boolean {
    return this.status === 'Order Closed' && !this.detail()?.isReviewed;
  }

  // Loading

  constructor() {
    whenMoneyMoves(() => this.loaded.restart());
  }
  ionViewWillEnter(): void {
    this.isLeft = false;
    if (this.side === 'purchase') this.readLoan();
  }
  ionViewDidEnter(): void {
    this.watching.start();
  }
  ionViewWillLeave(): void {
    this.isLeft = true;
    this.watching.stop();
    // The code for this order must not be asked for over another page.
    this.actions.sending.waiting.leave();
  }

  /** What the other side does meanwhile shows by itself. */
  private readonly watching = new AskAgain<OmsOrderAnswer>({
    every: 15_000,
    ask: () => {
      this.renewPapers();
      return readOrder(this.orders, this.side, this.orderId).pipe(map(answer => (this.isNews(answer) ? answer : undefined)));
    },
    decided: answer => {
      this.loaded.value.set(answer);
      this.watching.start();
    },
  });
  /** The order doesn't say that a document was added. */
  private renewPapers(): void {
    if (this.tab() === 'documents') this.papers.uploadedDocList.renew();
  }
  private isNews(answer: OmsOrderAnswer): boolean {
    const shown = this.loaded.value();
    const textOf = ({ data: { order_data, steps, freight, payments }, dispute }: OmsOrderAnswer) =>
      JSON.stringify([order_data, steps, freight, payments, dispute]);
    return !!shown && !this.actions.running() && textOf(answer) !== textOf(shown);
  }
  protected readLoan(): void {
    this.web.getAnnexureType().subscribe({ next: ({ value }) => (this.loan.product = value[this.loanKind]), error: () => undefined });
    this.web.getFinancialMetaDataRes().subscribe({
      next: products => {
        this.loan.own = guaranteeOf(products)?.loans?.[0]?.product?.name ?? this.loan.own;
        const why = refusalOf(products);
        if (why && !this.isLeft) void this.util.presentToast(why);
      },
      error: () => undefined,
    });
  }

  // The menu

  async orderActionSheet(): Promise<void> {
    await (await this.sheets.create({ buttons: this.menu() })).present();
  }
  protected menuOf(detail: OmsOrderDetail): ActionSheetButton[] {
    const own = storage.record('organization')?._id;
    const isBuy = detail.order_data.tradeType === 'Buy';
    const creator = isBuy ? detail.customerOrganizationId : detail.vendorOrganizationId;
    const party = isBuy ? detail.customer_data : detail.vendor_data;
    const showReportBlock = creator !== own;
    const complain = (blockOrReport: 'Report' | 'Block') =>
      this.complaint(blockOrReport, party.organization_id._id, SIDES[this.side].sourceType, () => this.menuEvent(blockOrReport));
    return [...(showReportBlock ? [complain('Report'), complain('Block')] : []), this.cancel(() => this.menuEvent('Cancel'))];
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
        const subject = { source_id: this.detail()?.id, owner_organization_id, source_type };
        void this.overlays.modal('ReportListPage', { type: 'Orders', ...subject, blockOrReport });
      },
    };
  }
  private menuEvent(userAction: string): void {
    this.report(TraderEventType.Order_menu_actions, { userAction });
  }

  tabChange(tab: SubTab): void {
    if (tab === this.tab()) return;
    this.tab.set(tab);
    this.renewPapers();
    this.report(TraderEventType.Order_detail_sub_tab, { sourcePage: SIDES[this.side].tabPage });
  }
  private get partnerId(): string | undefined {
    return this.detail()?.[SIDES[this.side].partner].organization_id._id;
  }
  chat(): void {
    const { partnerId: id } = this;
    if (id) this.util.chatDetail(id).catch((failure: unknown) => void this.util.presentToast(serverMessage(failure)));
  }

  private get partnerPage(): string | undefined {
    return this.detail()?.[SIDES[this.side].partner]._id;
  }
  businessPage(): void {
    if (this.partnerPage) void this.nav.navigateForward([`/${routingURL.ProfileDetailPage}`, this.partnerPage]);
  }
  aboutWithdrawal(): void {
    void this.nav.navigateForward([`/${routingURL.OmsOrderWithdrawPage}`, this.partnerId]);
  }
  async writeReview(): Promise<void> {
    this.report(TraderEventType.Write_review);
    const isReviewed = await this.overlays.modal<boolean>('WriteReviewPage', { profileId: this.partnerPage });
    if (isReviewed) this.loaded.value.update(answer => answer && { ...answer, data: { ...answer.data, isReviewed } });
  }

  // What its reader can do

  choose(deed: Deed, order: OmsOrderDetail): void {
    switch (deed) {
      case 'order-again':
        return this.orderAgain(order);
      case 'confirm-delivery':
        return void this.confirmDelivery(order);
      case 'check-the-payment':
        return this.viewTransactionDetail(standing.waitingPayments(order, this.side).toDecide[0]);
      case 'pay-now':
        // Straight to the checkout, unless the terms speak of parts: "30 % in advance".
        this.gatewayPayments.isRead = !writtenTerms(order.order_details).includes('%');
        return void this.nav.navigateForward(`/${routingURL.PaymentsPrefillPage}`, { queryParams: { id: order.orderId } });
      case 'record-payment':
        return void this.paymentsRecordopen(order, 'button');
      case 'close-order':
        return void this.updateStatus(
          movesOf(order, this.side).find(({ name }) => name === deed)!,
          order,
        );
    }
  }
  /** From the proposal that still holds, or with what was typed before. */
  private orderAgain(copied: OmsOrderDetail): void {
    if (copied.orderAgain) void this.nav.navigateForward(copied.orderAgain);
    else void this.overlays.modal('OmsOrderCreatePage', { orderType: 'buy', receivedUserData: copied.vendor_data, copied });
  }
  /** With the note of this order; where nobody says which one that is, the buyer finds it among all of theirs. */
  private async confirmDelivery({ deliveryNote: itemId }: OmsOrderDetail): Promise<void> {
    if (itemId === undefined) return void this.nav.navigateForward(`/${routingURL.DeliveryNoteListPage}`);
    if (await this.overlays.modal<boolean>('DeliveryNoteDetailPage', { itemId })) this.loaded.restart();
  }

  async updateStatus(move: Move, order: OmsOrderDetail): Promise<void> {
    if (this.actions.running()) return;
    this.reportAction(move);
    const outcome = await this.actions.updateStatus(move, order, this.context);
    if (typeof outcome === 'object') void this.paymentsRecordopen(outcome.toPay, 'button');
    else if (outcome === 'reload-quietly') this.loaded.renew();
    else if (outcome) this.loaded.restart();
  }
  protected get context(): OrderContext {
    return { side: this.side, dispute: this.dispute(), loan: this.loan };
  }

  async openAmendment(order: OmsOrderDetail): Promise<void> {
    if (await this.change.openAmendment(order, this.side)) this.loaded.restart();
    else this.loaded.renew();
  }
  async rejectAmendment(order: OmsOrderDetail): Promise<void> {
    if (await this.change.rejectAmendment(order, this.side)) this.loaded.restart();
  }

  private reminderOf(kind?: Reminder): string {
    return [this.side, this.orderId, kind, dayAt()].join(' ');
  }
  async orderReminder(kind: Reminder, order: OmsOrderDetail): Promise<void> {
    this.report(TraderEventType.Order_detail_actions, { userAction: kind });
    const reminder = { orderId: Number(order.order_data.id), notificationType: kind };
    const sent = await this.reminding.send(this.orders.postOrderReminder(reminder));
    if (!sent) return;
    reminded.update(all => [...all, this.reminderOf(kind)]);
    // The seller's page is silent about it.
    if (this.side === 'purchase') void this.util.presentToast(translate(sent.message || 'reminder-sent'));
  }

  async disputeRaised({ order_data }: OmsOrderDetail): Promise<void> {
    this.loaded.value.update(answer => answer && { ...answer, dispute: {} });
    // Nobody is told over another page; they find it here when they come back.
    if (this.isLeft) return;
    await this.overlays.dialog('OmsMyOrderDisputeDialogComponent', order_data.docNumber, { disableClose: this.side === 'sale' });
    this.loaded.renew();
  }

  async paymentsRecordopen(record: OmsOrderDetail, from: 'button' | 'card'): Promise<void> {
    if (this.orderRecordBtnDisabled()) return;
    this.orderRecordBtnDisabled.set(true);
    const userAction = 'Tap on Record Payment';
    if (from === 'card') this.report(TraderEventType.Order_detail_actions, { userAction });
    else this.report(TraderEventType.Order_record_payment_CTA, { userAction });
    const inputs = {
      order_id: record.orderId,
      type: record.order_data.tradeType,
      sourceType: SIDES[this.side].sourceType,
      sourceId: record.id,
      paymentDueAmount: standing.openAmount(record),
      orderStatusDetail: record,
    };
    const answer = await this.overlays.modal<boolean | OrderPayment>('OmsRecordPaymentPage', inputs);
    this.orderRecordBtnDisabled.set(false);
    if (typeof answer === 'object') this.viewTransactionDetail(answer);
    else if (answer) {
      // Goods and documents wouldn't show it.
      if (this.tab() !== 'basic') this.tab.set('payments');
      this.loaded.restart();
    }
  }
  viewTransactionDetail({ id }: OrderPayment): void {
    this.report(TraderEventType.Order_transaction_details);
    const queryParams = { order_id: this.orderId, id, sourcePage: this.side, tradeType: this.detail()?.order_data.tradeType };
    void this.nav.navigateForward(`/${routingURL.OmsMyOrderTransactionDetailPage}`, { queryParams });
  }

  // Papers

  async documentUpload({ order_data }: OmsOrderDetail): Promise<void> {
    this.report(TraderEventType.Add_proof, { sourcePage: SIDES[this.side].documentPage });
    const isAdded = await this.overlays.modal('OmsOrderDetailDocumentUploadPage', { order_id: order_data.id });
    // Nobody shall read that there is none after they have added one.
    if (isAdded) this.papers.uploadedDocList.restart();
    else this.papers.uploadedDocList.renew();
    // A bill of lading says that the goods have left.
    this.loaded.renew();
  }
  previewFile({ mediaUrl }: OrderDocument): void {
    this.report(TraderEventType.View_proof_doc, { userAction: 'Tap on Preview Button' });
    // The other side has written this address.
    const address = webAddress(mediaUrl);
    if (!address) return void this.util.presentToast(translate('something-went-wrong'));
    void this.overlays.modal('PreviewFilePage', { file: { name: address, mediaURL: address }, localFile: address });
  }
  downloadOrderPdf({ order_data }: OmsOrderDetail): void {
    this.menuEvent('Download PDF');
    void this.papers.downloadOrderPdf(order_data.id);
  }

  // What is reported

  protected reportAction({ event, control }: Move): void {
    if (control === 'acceptBtn') this.report(TraderEventType.Accept_order_CTA);
    else if (event) this.report(TraderEventType.Order_detail_actions, { userAction: event });
  }
  report(type: TraderEventType, details?: EventDetails): void {
    this._aws.triggerTraderEvent(type, { sourcePage: `${SIDES[this.side].page} Page`, ...details });
  }
}

import { Component, computed, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import type { ActionSheetButton } from '@ionic/core/components';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { Poller } from '@app/core/poller';
import { localDay } from '@app/core/dates';
import { LoadedRecord } from '@app/core/loaded-record';
import { Overlays } from '@app/core/overlays';
import { Sending } from '@app/core/sending';
import { serverMessage, tapMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { webAddress } from '@app/device/outside';
import type { OmsOrderResponse, OmsOrderDetail, OrderDocument, OrderPayment } from '@app/records/orders';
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
import { OwnCurrencyComponent } from '@app/ui/own-currency.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { RetryComponent } from '@app/ui/retry.component';
import { StatusComponent } from '@app/ui/status.component';
import { toneOf } from '@app/ui/tone';
import { TileComponent } from '@app/ui/tile.component';
import type { PrefillInfo } from '@app/vemo/payments/payment-prefill/payment-prefill.page';
import { creditLineOf, refusalOf } from '../credit-line';
import { OrderStatusUpdater, type OrderContext } from '../order-status-updater';
import { type StatusAction, statusActionsOf } from '../status-actions';
import { readOrder, type Side, SIDES } from '../order-sides';
import { goodsText, isGoods, transportFactsOf, writtenTerms } from '../order-terms';
import { deliveryOf } from './delivery';
import { type OrderAction, footerActions, nextOrderSteps, type Reminder } from './next-steps';
import { OrderAmendment } from './order-amendment';
import { OrderButtonsComponent } from './order-buttons.component';
import { OrderDisputeComponent } from './order-dispute.component';
import { OrderDocumentsComponent } from './order-documents.component';
import { OrderFreightComponent } from './order-freight.component';
import { OrderDocuments } from './order-documents';
import { OrderPaymentsComponent } from './order-payments.component';
import { OrderProgressComponent } from './order-progress.component';
import * as orderStatus from './order-status';
import { OrderSumComponent } from './order-sum.component';
import { factsOf, laneOf } from './order-facts';

export type SubTab = 'basic' | 'items' | 'payments' | 'documents';

/** The imports of this page, which the page of transport orders shares. */
export const ORDER_DETAIL_IMPORTS = [
  BaseModule,
  FactsComponent,
  LaneComponent,
  MoneyComponent,
  OwnCurrencyComponent,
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

/** The page of an order. The route decides whether it is for the buyer or the seller. */
@Component({
  selector: 'app-order-detail',
  imports: [ORDER_DETAIL_IMPORTS],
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
  private readonly sheets = inject(ActionSheetController);

  readonly fallbackPage = routingURL.OmsMyOrderListPage;
  readonly toneOf = toneOf;
  readonly orderStatus = orderStatus;
  protected readonly routeSnapshot = inject(ActivatedRoute).snapshot;
  readonly orderId = this.routeSnapshot.paramMap.get('id') ?? '';
  readonly side: Side = this.routeSnapshot.data['page'] === SIDES.sale.route ? 'sale' : 'purchase';

  readonly loaded = new LoadedRecord(() => readOrder(this.orders, this.side, this.orderId));
  readonly detail = computed(() => this.loaded.value()?.data);
  readonly dispute = computed(() => this.loaded.value()?.dispute);
  /** The payments, where they don't come with the order. */
  readonly payments?: LoadedRecord<OrderPayment[]>;

  readonly tabs: readonly SubTab[] = ['basic', 'items', 'payments', 'documents'];
  /** A notification can open the tab that it is about. */
  readonly tab = signal(this.tabs.find(tab => tab === this.routeSnapshot.queryParamMap.get('tab')) ?? 'basic');

  readonly statusUpdater = new OrderStatusUpdater();
  readonly documents = new OrderDocuments(() => (this.tabs.includes('documents') ? this.detail()?.order_data.id : undefined));
  readonly amendment = new OrderAmendment(
    () => this.detail()?.order_data.amendmentId,
    () => this.side,
  );
  protected readonly menu = computed(() => (this.detail() ? this.menuButtons(this.detail()!) : []));
  readonly orderRecordBtnDisabled = signal(false);
  readonly reminding = new Sending({ messageFor: tapMessage });
  private readonly nextReminderKey = computed(() => this.reminderKey(this.next()?.steps.find(({ reminder }) => reminder)?.reminder));
  readonly hasReminded = computed(() => reminded().includes(this.nextReminderKey()));
  /** Goods and transport have different loan products. */
  protected readonly loanKind: 'commerce' | 'logistics' = 'commerce';
  /** The names of the loan in the buyer's consent. */
  protected readonly loan: OrderContext['loan'] = {};
  /** Another page covers this one, so it must not show any messages. */
  private isLeft = false;

  // Content

  readonly next = computed(() => {
    const order = this.detail();
    const isChangeAnswered = !!this.amendment.record.value() && !this.amendment.hasToDecide;
    return order && nextOrderSteps(order, this.side, { isDisputed: !!this.dispute(), isChangeAnswered });
  });
  /** "48 MT Turmeric finger + 5 MT Cumin seed" */
  readonly orderedGoods = computed(() => goodsText(this.detail()?.itemDocuments?.filter(isGoods)));
  /** The route of the goods, as far as the order names it. */
  readonly lane = computed(() => this.detail() && laneOf(this.detail()!));
  readonly facts = computed(() => (this.detail() ? factsOf(this.detail()!) : []));
  /** Details that only transport orders have. */
  readonly transportFacts = computed(() => (this.detail() ? transportFactsOf(this.detail()!) : []));

  get status(): string {
    return this.detail() ? orderStatus.statusOf(this.detail()!, this.side) : '';
  }
  get title(): string {
    const number = this.detail()?.order_data.docNumber;
    return number ? translate('order-with-number', { number }) : translate('order');
  }
  get subtitle(): string {
    const name = this.detail() && orderStatus.partnerOf(this.detail()!, this.side);
    return name ? translate(SIDES[this.side].partnerText, { name }) : '';
  }
  hasButtons(order: OmsOrderDetail): boolean {
    const next = this.next();
    return !!next && (!!next.mainAction || footerActions(order, this.side, next).length > 0);
  }
  /** Offers to record a payment even when another action comes first, because the buyer may have paid outside the app. */
  canRecordMore(order: OmsOrderDetail): boolean {
    return orderStatus.canRecord(order, this.side) && this.next()?.mainAction !== 'record-payment';
  }
  get canReview(): boolean {
    const order = this.detail();
    return !!order && !order.isReviewed && (this.status === 'Order Closed' || deliveryOf(order) === 'received');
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
    this.poller.start();
  }
  ionViewWillLeave(): void {
    this.isLeft = true;
    this.poller.stop();
    // The code dialog for this order must not open on top of another page.
    this.statusUpdater.sending.waiting.cancel();
  }

  /** Polls the order, so that changes by the other side show without a reload. */
  private readonly poller = new Poller<OmsOrderResponse>({
    every: 15_000,
    request: () => {
      this.renewDocuments();
      return readOrder(this.orders, this.side, this.orderId).pipe(map(answer => (this.hasChanged(answer) ? answer : undefined)));
    },
    onDecision: answer => {
      this.loaded.value.set(answer);
      this.poller.start();
    },
  });
  /** The response for an order doesn't include its documents, so they are loaded again as well. */
  private renewDocuments(): void {
    if (this.tab() === 'documents') this.documents.uploadedDocList.reload();
  }
  private hasChanged(answer: OmsOrderResponse): boolean {
    const shown = this.loaded.value();
    const textOf = ({ data: { order_data, steps, freight, payments }, dispute }: OmsOrderResponse) =>
      JSON.stringify([order_data, steps, freight, payments, dispute]);
    return !!shown && !this.statusUpdater.running() && textOf(answer) !== textOf(shown);
  }
  protected readLoan(): void {
    this.web.getAnnexureType().subscribe({ next: ({ value }) => (this.loan.product = value[this.loanKind]), error: () => undefined });
    this.web.getFinancialMetaDataRes().subscribe({
      next: products => {
        this.loan.creditLineProduct = creditLineOf(products)?.loans?.[0]?.product?.name ?? this.loan.creditLineProduct;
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
  protected menuButtons(detail: OmsOrderDetail): ActionSheetButton[] {
    const own = storage.record('organization')?._id;
    const isBuy = detail.order_data.tradeType === 'Buy';
    const creator = isBuy ? detail.customerOrganizationId : detail.vendorOrganizationId;
    const creatorData = isBuy ? detail.customer_data : detail.vendor_data;
    // Only the business that has received the order can report or block the other one.
    const showReportBlock = creator !== own;
    const complain = (blockOrReport: 'Report' | 'Block') =>
      this.complaintButton(blockOrReport, creatorData.organization_id._id, SIDES[this.side].sourceType, () =>
        this.menuEvent(blockOrReport),
      );
    return [...(showReportBlock ? [complain('Report'), complain('Block')] : []), this.cancelButton(() => this.menuEvent('Cancel'))];
  }
  protected cancelButton(handler?: () => void): ActionSheetButton {
    return { text: translate('cancel'), icon: 'close', role: 'cancel', handler };
  }
  protected complaintButton(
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
    this.renewDocuments();
    this.report(TraderEventType.Order_detail_sub_tab, { sourcePage: SIDES[this.side].tabPage });
  }
  private get partnerId(): string | undefined {
    return this.detail()?.[SIDES[this.side].partner].organization_id._id;
  }
  chat(about?: { message: string }): void {
    const { partnerId: id } = this;
    if (!id) return;
    this.util.chatDetail(id, undefined, about).catch((failure: unknown) => void this.util.presentToast(serverMessage(failure)));
  }
  chatAboutChange({ order_data: { docNumber: number } }: OmsOrderDetail): void {
    this.chat({ message: translate('change-message', { number }) });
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

  // Actions

  runAction(action: OrderAction, order: OmsOrderDetail): void {
    switch (action) {
      case 'order-again':
        return this.orderAgain(order);
      case 'confirm-delivery':
        return void this.confirmDelivery(order);
      case 'check-the-payment':
        return this.viewTransactionDetail(orderStatus.waitingPayments(order, this.side).toDecide[0]);
      case 'pay-now':
        return this.payNow(order);
      case 'record-payment':
        return void this.paymentsRecordopen(order, 'button');
      case 'close-order':
        return void this.updateStatus(
          statusActionsOf(order, this.side).find(({ name }) => name === action)!,
          order,
        );
    }
  }
  /** Goes straight to the checkout, unless the terms mention part payments: "30 % in advance". */
  private payNow({ orderId: id, order_details }: OmsOrderDetail): void {
    const info: PrefillInfo = { opensAtOnce: !writtenTerms(order_details).includes('%') };
    void this.nav.navigateForward(`/${routingURL.PaymentsPrefillPage}`, { queryParams: { id }, info });
  }
  /** Starts from the proposal if it is still valid, or else from the values of the old order. */
  private orderAgain(copiedOrder: OmsOrderDetail): void {
    if (copiedOrder.orderAgain) void this.nav.navigateForward(copiedOrder.orderAgain);
    else void this.overlays.modal('OmsOrderCreatePage', { orderType: 'buy', receivedUserData: copiedOrder.vendor_data, copiedOrder });
  }
  /** Opens the delivery note of this order. If its id is unknown, opens the list of all delivery notes. */
  private async confirmDelivery({ deliveryNote: itemId }: OmsOrderDetail): Promise<void> {
    if (itemId === undefined) return void this.nav.navigateForward(`/${routingURL.DeliveryNoteListPage}`);
    if (await this.overlays.modal<boolean>('DeliveryNoteDetailPage', { itemId })) this.util.isVirtualPage.next(true);
  }

  async updateStatus(action: StatusAction, order: OmsOrderDetail): Promise<void> {
    if (this.statusUpdater.running()) return;
    this.reportAction(action);
    const outcome = await this.statusUpdater.updateStatus(action, order, this.context);
    if (typeof outcome === 'object') void this.paymentsRecordopen(outcome.recordPaymentFor, 'button');
    else if (outcome === 'reload-quietly') this.loaded.reload();
    else if (outcome) this.loaded.restart();
  }
  protected get context(): OrderContext {
    return { side: this.side, dispute: this.dispute(), loan: this.loan };
  }

  async openAmendment(order: OmsOrderDetail): Promise<void> {
    if (await this.amendment.openAmendment(order)) this.util.isVirtualPage.next(true);
    else this.loaded.reload();
  }
  async rejectAmendment(order: OmsOrderDetail): Promise<void> {
    if (await this.amendment.rejectAmendment(order)) this.util.isVirtualPage.next(true);
  }

  private reminderKey(kind?: Reminder): string {
    return [this.side, this.orderId, kind, localDay()].join(' ');
  }
  async orderReminder(kind: Reminder, order: OmsOrderDetail): Promise<void> {
    this.report(TraderEventType.Order_detail_actions, { userAction: kind });
    const reminder = { orderId: Number(order.order_data.id), notificationType: kind };
    const sent = await this.reminding.send(this.orders.postOrderReminder(reminder));
    if (!sent) return;
    reminded.update(all => [...all, this.reminderKey(kind)]);
    if (this.side === 'purchase') void this.util.presentToast(translate(sent.message || 'reminder-sent'));
  }

  async disputeRaised({ order_data }: OmsOrderDetail): Promise<void> {
    this.loaded.value.update(answer => answer && { ...answer, dispute: {} });
    // No dialog on top of another page. The user sees the dispute here when they come back.
    if (this.isLeft) return;
    await this.overlays.dialog('OmsMyOrderDisputeDialogComponent', order_data.docNumber, { disableClose: this.side === 'sale' });
    this.loaded.reload();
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
      paymentDueAmount: orderStatus.openAmount(record),
      orderStatusDetail: record,
    };
    const answer = await this.overlays.modal<boolean | OrderPayment>('OmsRecordPaymentPage', inputs);
    this.orderRecordBtnDisabled.set(false);
    if (typeof answer === 'object') this.viewTransactionDetail(answer);
    else if (answer) {
      // The tabs for goods and documents wouldn't show the new payment.
      if (this.tab() !== 'basic') this.tab.set('payments');
      this.loaded.restart();
    }
  }
  viewTransactionDetail({ id }: OrderPayment): void {
    this.report(TraderEventType.Order_transaction_details);
    const queryParams = { order_id: this.orderId, id, sourcePage: this.side, tradeType: this.detail()?.order_data.tradeType };
    void this.nav.navigateForward(`/${routingURL.OmsMyOrderTransactionDetailPage}`, { queryParams });
  }

  // Documents

  async documentUpload({ order_data }: OmsOrderDetail): Promise<void> {
    this.report(TraderEventType.Add_proof, { sourcePage: SIDES[this.side].documentPage });
    const isAdded = await this.overlays.modal('OmsOrderDetailDocumentUploadPage', { order_id: order_data.id });
    // `restart` shows the loading state. With `reload`, the user could read "no documents" after adding one.
    if (isAdded) this.documents.uploadedDocList.restart();
    else this.documents.uploadedDocList.reload();
    // A bill of lading tells the server that the goods have left.
    this.loaded.reload();
  }
  previewFile({ mediaUrl }: OrderDocument): void {
    this.report(TraderEventType.View_proof_doc, { userAction: 'Tap on Preview Button' });
    // The other business provides this URL, so it only opens if it is a web address.
    const address = webAddress(mediaUrl);
    if (!address) return void this.util.presentToast(translate('something-went-wrong'));
    void this.overlays.modal('PreviewFilePage', { file: { name: address, mediaURL: address }, localFile: address });
  }
  downloadOrderPdf({ order_data }: OmsOrderDetail): void {
    this.menuEvent('Download PDF');
    void this.documents.downloadOrderPdf(order_data.id);
  }

  // Analytics

  protected reportAction({ event, control }: StatusAction): void {
    if (control === 'acceptBtn') this.report(TraderEventType.Accept_order_CTA);
    else if (event) this.report(TraderEventType.Order_detail_actions, { userAction: event });
  }
  report(type: TraderEventType, details?: EventDetails): void {
    this._aws.triggerTraderEvent(type, { sourcePage: `${SIDES[this.side].page} Page`, ...details });
  }
}

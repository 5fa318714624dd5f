import { fullDate, fullDay, isOver, shortDay } from '@app/core/dates';
import { toCoins } from '@app/core/money';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { OmsOrderDetail, OrderDispute, OrderPayment } from '@app/records/orders';
import { type Move, movesOf } from '../order-moves';
import { type Side, SIDES } from '../order-sides';
import { deliveryOf } from './delivery';
import { dayPaid, howPaid, isRunning, openAmount, waitingPayments } from './progress';

/** How a lender pays a seller for a buyer. */
const BY_LENDER = 'Trade credit';

/** What the other side can be reminded of. */
export type Reminder = 'order-acceptance' | 'order-payment' | 'order-closure';

/** How an order stands for one of its two sides: whose turn it is, and what is still to be done or paid. */
export abstract class OrderStanding {
  abstract readonly side: Side;
  detail?: OmsOrderDetail;
  dispute?: OrderDispute | null;
  raiseDisputeBtnDisabled = true;
  /** An order of transport: it has no documents, reminders and disputes. */
  readonly isTransport: boolean = false;

  get status(): string {
    return this.detail?.order_data[SIDES[this.side].status] ?? '';
  }
  get partner(): string {
    return this.detail?.[SIDES[this.side].partner].business_name ?? '';
  }
  get subtitle(): string {
    return this.partner && translate(SIDES[this.side].from, { name: this.partner });
  }
  get title(): string {
    const number = this.detail?.order_data.docNumber;
    return number ? translate('order-with-number', { number }) : translate('order');
  }
  get dueName(): string {
    return this.side === 'purchase' ? 'still-to-pay' : 'still-to-get';
  }
  /** Nobody records here what a carrier gets: a colleague would pay once more what is called open. */
  get isPaidHere(): boolean {
    return !this.isTransport || !!this.detail?.payments?.length;
  }
  get dueBy(): string {
    const day = this.detail?.order_data.paymentDueDate;
    const date = fullDay(day);
    return date ? translate(isOver(day) ? 'balance-was-due-on' : 'balance-due-by', { date }) : translate(this.dueName);
  }
  dayOf(payment: OrderPayment): string {
    return shortDay(dayPaid(payment));
  }
  paidOn(payment: OrderPayment): string {
    const [how, date] = [howPaid(payment), this.dayOf(payment)];
    return how ? `${how} · ${date}` : translate('paid-on', { date });
  }
  /** What the guarantee still means, if the order has one. It ends with the order. */
  get guaranteeText(): string {
    if (!this.detail?.requestPaymentGuarentee) return '';
    const isOffered = ['Order Initiated', 'Order Pending'].includes(this.status);
    if (isOffered || this.isDue) return this.side === 'purchase' ? 'guaranteed-for-buyer' : 'guaranteed-for-seller';
    if (this.status === 'Order Closed' && (this.detail.order_data.paymentDueAmount ?? 0) > 0) return 'guarantee-is-over';
    // Nothing is left to pay to the seller, and whoever reads only that forgets the lender.
    const isLent = this.side === 'purchase' && this.paid.some(({ paymentModeName }) => paymentModeName === BY_LENDER);
    return isLent ? 'lender-has-paid-for-you' : '';
  }
  /** Closing ends no debt, but the order takes no payment any more. */
  get isClosedUnpaid(): boolean {
    return this.status === 'Order Closed' && !this.isTransport && this.openAmount > 0;
  }
  get moves(): readonly Move[] {
    // Nobody says yes to a sum that can't be read.
    const { grandTotal, currencyCode } = this.detail?.order_data ?? {};
    const isKnown = grandTotal !== undefined && !!currencyCode;
    return movesOf(this.status).filter(({ control }) => isKnown || control !== 'acceptBtn');
  }
  /** Nobody accepts what they haven't read, so goods and terms come first. */
  get hasToAnswer(): boolean {
    return this.status === 'Order Pending';
  }
  /** Nobody owes anything for what was never agreed, or called off. */
  get isAgreed(): boolean {
    return this.isRunning || this.status === 'Order Closed';
  }
  get isDue(): boolean {
    return !!this.detail && (this.detail.order_data.paymentDueAmount ?? 0) > 0 && this.isRunning;
  }
  /** Agreed and not closed: it can be paid and complained about. */
  get isRunning(): boolean {
    return isRunning(this.status);
  }
  private get isConfirmed(): boolean {
    return ['Order Confirmed', 'Amendment Pending'].includes(this.status);
  }
  /** The goods are there, and this side has to say so first. */
  get isDeliveryNext(): boolean {
    return this.side === 'purchase' && this.isConfirmed && deliveryOf(this.detail!) === 'arrived';
  }
  private get isDueKnown(): boolean {
    return this.isTransport || this.detail?.order_data.paymentDueAmount !== undefined;
  }
  /** Something of it is neither paid nor under way. */
  get canRecord(): boolean {
    return this.isDue && !!this.detail!.order_data.currencyCode && this.openAmount > 0;
  }
  get openAmount(): number {
    return openAmount(this.detail!);
  }
  /** What is under way. */
  get unanswered(): number {
    const { paymentDueAmount = 0, currencyCode } = this.detail!.order_data;
    return this.isAgreed ? toCoins(paymentDueAmount - this.openAmount, currencyCode) : 0;
  }
  /** The next step is money; closing comes after it. */
  get asksForPayment(): boolean {
    return this.isMoneyNext && !this.paymentToCheck && this.canRecord;
  }
  private get isMoneyNext(): boolean {
    return this.isDue && this.isConfirmed && !this.isDeliveryNext;
  }
  /** The other side says that money went, and this one has to say whether that is so. */
  get paymentToCheck(): OrderPayment | undefined {
    const isAsked = this.isMoneyNext || (!!this.detail && this.status === 'Order Closed');
    return isAsked ? waitingPayments(this.detail!, this.side).toDecide[0] : undefined;
  }
  /** What was recorded and counts once the other side says so too. */
  get waitingPayments(): OrderPayment[] {
    return this.detail && !this.isTransport ? waitingPayments(this.detail, this.side).waiting : [];
  }
  get paymentToCheckText(): string {
    return translate(this.side === 'purchase' ? 'they-say-you-paid' : 'they-say-they-paid', { name: this.partner });
  }
  /** Of several buttons one is filled: what brings the order on. */
  isNext({ control }: Move): boolean {
    if (control !== 'closeOrderBtn') return control === 'acceptBtn';
    // Nothing is left to do before it.
    return !this.dispute && !this.isDue && this.isDueKnown && ['received', undefined].includes(deliveryOf(this.detail!));
  }
  get paid(): OrderPayment[] {
    return (this.detail?.payments ?? []).filter(payment => payment.paymentStatus === 'Accepted');
  }
  /** Payments that the other side has recorded and this one has yet to look at. */
  isToDecide(payment: OrderPayment): boolean {
    return payment.paymentStatus === 'Initiated' && !!payment.createdOrgId && payment.createdOrgId !== storage.record('organization')?._id;
  }
  /** What the other side has to do next, if it is its turn. */
  get reminder(): Reminder | undefined {
    if (this.status === 'Order Initiated') return 'order-acceptance';
    if (this.status === 'Closure Initiated') return 'order-closure';
    return this.side === 'sale' && this.asksForPayment && this.status === 'Order Confirmed' ? 'order-payment' : undefined;
  }
  get disputeText(): string {
    return [this.disputeRaisedText, this.disputeLimit].join(' ').trim();
  }
  private get disputeRaisedText(): string {
    const { by, at } = this.dispute ?? {};
    if (!by || !at) return translate('dispute-is-open');
    const isOwn = by === storage.record('organization')?._id;
    return translate(isOwn ? 'you-raised-a-dispute' : 'they-raised-a-dispute', { name: this.partner, date: fullDate(at) });
  }
  /** Whoever waits for us to look into an order may think that nobody is paid until then. */
  get disputeLimit(): string {
    return this.guaranteeText === 'guaranteed-for-buyer' ? translate('dispute-stops-no-lender') : '';
  }
  /** What its buyer has typed came to nothing, and needn't be typed again. */
  get canCopy(): boolean {
    const isOff = ['Order Rejected', 'Order Withdrawn'].includes(this.status);
    return (
      isOff && !this.isTransport && this.side === 'purchase' && this.detail!.order_data.tradeType === 'Buy' && !this.detail!.proposalId
    );
  }
  get canDispute(): boolean {
    // What was wrong with the goods often shows only after everything is closed.
    return this.isAgreed && !this.raiseDisputeBtnDisabled;
  }
}

import { inject, signal } from '@angular/core';
import { defer, finalize, from, type Observable, Subject, type Subscription } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { sumText } from '@app/core/money';
import type { PendingRequest } from '@app/core/pending-request';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { ConsentDocument } from '@app/records/app';
import type { OmsOrderBody } from '@app/records/orders';
import type { Profile } from '@app/records/people';
import { PgService } from '@app/services/pg.service';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { isLineActive, unsignedOf } from '@app/zoltra-payment-guarantee/credit-line/signatures';
import { creditLineOf, refusalOf } from '../credit-line';
import { toOrderConsent } from '../order-status-updater';
import type { OrderLoan } from '../pg-consent-pdf/pg-consent-pdf.page';

/** The terms of the loan as a string, without the time at which they are read. */
const serializeLoan = (loan: OrderLoan): string => JSON.stringify({ ...loan, createdAt: '' });

/** The payment guarantee of a new order: whether it is available, whether the user wants it, and how much it covers. */
export class OrderGuarantee {
  private readonly web = inject(WebService);
  private readonly pg = inject(PgService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);

  /** The credit line. */
  readonly pgData = signal<ReturnType<typeof creditLineOf>>(undefined);
  /** The profile of the user's business. When the user buys, it decides whether a guarantee is available. */
  profileDetail?: Profile;
  /** When the user sells, this value of the buyer's profile decides instead. */
  paymentAssuredEnabled = false;
  /** Whether a guarantee is available. */
  readonly showPgUiEnable = signal(false);
  /** Whether the user wants a guarantee. */
  readonly paymentGuranteeToggleValue = signal(false);
  loanProduct?: string;
  private loanProductId?: number;
  private orderConsent?: ConsentDocument;
  /** The terms of the loan that the buyer has agreed to. */
  private readonly agreedLoan = signal<string | undefined>(undefined);

  /** Emits when the order may have become guaranteed, or no longer be guaranteed. */
  readonly changed = new Subject<void>();
  private readonly subscriptions: Subscription[] = [];
  /** One promise for each request. It resolves when the request has ended, successfully or not. */
  private readonly requests: Promise<void>[] = [];
  private partner?: string;

  constructor(private readonly orderType: () => 'buy' | 'sell') {}

  /** `partner`: the profile of the other side. */
  load(partner?: string): void {
    this.partner = partner;
    this.fetchPgDetails();
    const own = storage.record('sn-org-profile')?._id;
    if (own)
      this.read(this.web.getProfileDetail(own), ({ data }) => {
        this.profileDetail = data;
        this.pgCardEnbled();
      });
    if (this.orderType() === 'sell' && partner) this.read(this.web.getProfileDetail(partner), ({ data }) => this.setBuyerProfile(data));
    this.read(this.web.getAnnexureType(), ({ value }) => {
      this.loanProduct = value.commerce;
      this.pgCardEnbled();
    });
    this.read(this.pg.fetchPgProductList(), ({ data }) => {
      this.loanProductId = data?.pgEnabledLoanProducts?.[0]?.id;
      this.pgCardEnbled();
    });
  }
  /** Ignores failures, because the order can be placed without a guarantee. */
  private read<T>(request: Observable<T>, next: (answer: T) => void): void {
    const ended = new Promise<void>(resolve => {
      this.subscriptions.push(request.pipe(finalize(resolve)).subscribe({ next, error: () => undefined }));
    });
    this.requests.push(ended);
  }
  leave(): void {
    for (const loading of this.subscriptions) loading.unsubscribe();
  }
  /** Emits when all requests have ended. */
  readonly settled = defer(() => from(Promise.all(this.requests)));
  /** Waits for the guarantee if the user wants one. If there is none, the user decides whether to order without it. */
  async canProceed(waiting: PendingRequest): Promise<boolean> {
    if (!this.paymentGuranteeToggleValue()) return true;
    if (!(await waiting.send(this.settled))) return false;
    if (this.showPgUiEnable()) return true;
    const goesWithout = await this.overlays.ask({
      title: translate('The payment guarantee is not ready yet'),
      text: translate('order-without-guarantee'),
      yes: translate('place-the-order'),
      no: translate('cancel'),
    });
    if (!goesWithout) this.load(this.partner);
    return goesWithout;
  }

  /** Loads the credit line. */
  private fetchPgDetails(): void {
    this.read(this.web.getFinancialMetaDataRes(), products => {
      // Without a partner the buyer comes from a proposal. They haven't asked for credit, so they aren't told why there is none.
      const refusal = this.partner && refusalOf(products);
      if (refusal) void this.util.presentToast(refusal);
      const pgData = creditLineOf(products);
      if (!pgData) return;
      this.pgData.set(pgData);
      this.pgCardEnbled();
    });
  }
  /** Takes the profile of the other business, which is the buyer when the user sells. */
  setBuyerProfile({ payment_assured }: Profile): void {
    if (this.orderType() !== 'sell') return;
    this.paymentAssuredEnabled = !!payment_assured;
    this.pgCardEnbled();
  }
  /** Updates whether a guarantee is available. Called after each response, because they arrive in any order. */
  private pgCardEnbled(): void {
    const isAssured = this.orderType() === 'buy' ? !!this.profileDetail?.payment_assured : this.paymentAssuredEnabled;
    // The order has to name the loan behind its guarantee.
    const hasLoan = !!this.loanProduct && !!this.loanProductId;
    this.showPgUiEnable.set(isAssured && hasLoan && isLineActive(this.pgData()));
    this.changed.next();
  }
  paymentGuranteeToggle(isOn: boolean): void {
    this.paymentGuranteeToggleValue.set(isOn);
    this.changed.next();
  }

  /** Only the buyer's signatures are missing. */
  get waitsForSigning(): boolean {
    return this.orderType() === 'buy' && !!unsignedOf(this.pgData()).length;
  }
  get isGuaranteed(): boolean {
    return this.showPgUiEnable() && this.paymentGuranteeToggleValue();
  }
  /** The loan behind a guaranteed order is the buyer's, so the buyer must agree to it first. */
  get needsConsent(): boolean {
    return this.isGuaranteed && this.orderType() === 'buy';
  }
  /** The amount that the lender would still pay, in the currency of the credit line. */
  private get limit(): number {
    const { loans, availableLimit } = this.pgData() ?? {};
    // The limit of the loan includes what other orders already use; the available limit doesn't.
    return Math.min(loans?.[0]?.allowedLimit ?? Infinity, availableLimit ?? Infinity);
  }
  private get ownCurrency(): string | undefined {
    return storage.record('organization')?.organization_currency?.currency_code;
  }
  /** The currency in which the credit line was granted. The business may have changed its own currency since then. */
  private get currency(): string | undefined {
    return this.pgData()?.currency ?? this.ownCurrency;
  }
  /** The limit as a sentence, so that the user knows it before an order is refused. */
  get limitText(): string {
    const { limit: amount, currency } = this;
    return currency && amount < Infinity ? translate('guarantee-reaches', { amount: sumText({ amount, currency }) }) : '';
  }
  /** Whether the limit covers this amount, which is in the business's own currency. True if the two can't be compared. */
  covers(amount: number | undefined): boolean {
    return amount === undefined || this.currency !== this.ownCurrency || amount <= this.limit;
  }
  /** Shows the loan and asks for consent. The order includes exactly the text that the buyer has agreed to there. */
  async pgConsentPDF(data: OrderLoan): Promise<boolean> {
    const { loanProduct } = this;
    const inputs = { data: { ...data, loanProduct }, isOnlyRead: this.orderType() === 'sell' };
    this.orderConsent = await this.overlays.modal<ConsentDocument>('PgConsentPdfPage', inputs);
    this.agreedLoan.set(this.orderConsent && serializeLoan(data));
    return !!this.orderConsent;
  }
  /** Whether the buyer has agreed to exactly this loan. */
  hasConsent(data: OrderLoan): boolean {
    return this.agreedLoan() === serializeLoan(data);
  }
  /** The part of the order request that is about the guarantee. */
  get requestFields(): Pick<OmsOrderBody, 'requestPaymentGuarentee' | 'loanProduct' | 'loanProductId' | 'input'> {
    const { isGuaranteed, loanProduct, loanProductId } = this;
    return {
      requestPaymentGuarentee: isGuaranteed,
      ...(isGuaranteed && { loanProduct, loanProductId }),
      ...(this.needsConsent && { input: toOrderConsent(this.orderConsent!) }),
    };
  }
}

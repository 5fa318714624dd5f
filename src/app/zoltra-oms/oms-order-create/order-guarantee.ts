import { inject, signal } from '@angular/core';
import { defer, finalize, from, type Observable, Subject, type Subscription } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { sumText } from '@app/core/money';
import type { Patience } from '@app/core/patience';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { ConsentDocument } from '@app/records/app';
import type { OmsOrderBody } from '@app/records/orders';
import type { Profile } from '@app/records/people';
import { PgService } from '@app/services/pg.service';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { isActive, unsignedOf } from '@app/zoltra-payment-guarantee/credit-line/signatures';
import { guaranteeOf, refusalOf } from '../guarantee';
import { consentTo } from '../order-actions';
import type { GuaranteedOrder } from '../pg-consent-pdf/pg-consent-pdf.page';

/** All of it but the moment at which it is read. */
const termsOf = (loan: GuaranteedOrder): string => JSON.stringify({ ...loan, createdAt: '' });

/** The buyer's guarantee for a new order: whether there is one, whether the user wants it, and how far it reaches. */
export class OrderGuarantee {
  private readonly web = inject(WebService);
  private readonly pg = inject(PgService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);

  readonly pgData = signal<ReturnType<typeof guaranteeOf>>(undefined);
  /** The buyer of the order is the one whose payments are assured. */
  profileDetail?: Profile;
  paymentAssuredEnabled = false;
  readonly showPgUiEnable = signal(false);
  readonly paymentGuranteeToggleValue = signal(false);
  loanProduct?: string;
  private loanProductId?: number;
  private orderConsent?: ConsentDocument;
  /** The terms of the loan that the buyer has agreed to. */
  private readonly agreed = signal<string | undefined>(undefined);

  /** Whether the order is guaranteed has been worked out again. */
  readonly changed = new Subject<void>();
  private readonly loading: Subscription[] = [];
  /** Each ends when its answer has come, or will never come. */
  private readonly asked: Promise<void>[] = [];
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
    if (this.orderType() === 'sell' && partner) this.read(this.web.getProfileDetail(partner), ({ data }) => this.isAssured(data));
    this.read(this.web.getAnnexureType(), ({ value }) => (this.loanProduct = value.commerce));
    this.read(this.pg.fetchPgProductList(), ({ data }) => (this.loanProductId = data?.pgEnabledLoanProducts?.[0]?.id));
  }
  /** The order can do without whatever doesn't come. */
  private read<T>(request: Observable<T>, next: (answer: T) => void): void {
    const ended = (resolve: () => void) => this.loading.push(request.pipe(finalize(resolve)).subscribe({ next, error: () => undefined }));
    this.asked.push(new Promise(ended));
  }
  leave(): void {
    for (const loading of this.loading) loading.unsubscribe();
  }
  /** Ends once all is known that will be. */
  readonly known = defer(() => from(Promise.all(this.asked)));
  /** What the user wants may still be on its way. Without it the order goes only if they say so. */
  async isSettled(waiting: Patience): Promise<boolean> {
    if (!this.paymentGuranteeToggleValue()) return true;
    if (!(await waiting.answer(this.known))) return false;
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

  private fetchPgDetails(): void {
    this.read(this.web.getFinancialMetaDataRes(), products => {
      // Whoever takes up a proposal wants the goods, and hasn't asked for credit.
      const why = this.partner && refusalOf(products);
      if (why) void this.util.presentToast(why);
      const pgData = guaranteeOf(products);
      if (!pgData) return;
      this.pgData.set(pgData);
      this.pgCardEnbled();
    });
  }
  /** The profile of the other side, which pays when the user sells. */
  isAssured({ payment_assured }: Profile): void {
    if (this.orderType() !== 'sell') return;
    this.paymentAssuredEnabled = !!payment_assured;
    this.pgCardEnbled();
  }
  /** Whichever answer comes last decides. */
  private pgCardEnbled(): void {
    const isAssured = this.orderType() === 'buy' ? !!this.profileDetail?.payment_assured : this.paymentAssuredEnabled;
    this.showPgUiEnable.set(isAssured && isActive(this.pgData()));
    this.changed.next();
  }
  paymentGuranteeToggle(isOn: boolean): void {
    this.paymentGuranteeToggleValue.set(isOn);
    this.changed.next();
  }

  /** The lender has approved it, and only the buyer's signatures are missing. */
  get waitsForSigning(): boolean {
    return this.orderType() === 'buy' && !!unsignedOf(this.pgData()).length;
  }
  get isGuaranteed(): boolean {
    return this.showPgUiEnable() && this.paymentGuranteeToggleValue();
  }
  /** The loan behind the order is the buyer's. Nobody may have agreed to one without being asked. */
  get needsConsent(): boolean {
    return this.isGuaranteed && this.orderType() === 'buy';
  }
  /** How much the lender would still pay, in the currency of the line. */
  private get limit(): number {
    const { loans, availableLimit } = this.pgData() ?? {};
    // What other orders use of it can't be had twice.
    return Math.min(loans?.[0]?.allowedLimit ?? Infinity, availableLimit ?? Infinity);
  }
  private get own(): string | undefined {
    return storage.record('organization')?.organization_currency?.currency_code;
  }
  /** That of the day on which it was granted: the business may count in another one by now. */
  private get currency(): string | undefined {
    return this.pgData()?.currency ?? this.own;
  }
  /** The same in words, so that nobody finds it out by a refusal. */
  get reach(): string {
    const { limit: amount, currency } = this;
    return currency && amount < Infinity ? translate('guarantee-reaches', { amount: sumText({ amount, currency }) }) : '';
  }
  /** Whether the lender would pay so much of the business's own currency. What isn't known refuses nothing. */
  covers(amount: number | undefined): boolean {
    return amount === undefined || this.currency !== this.own || amount <= this.limit;
  }
  /** Shows what the loan means. Only the text that the buyer has read there and agreed to goes with the order. */
  async pgConsentPDF(data: GuaranteedOrder): Promise<boolean> {
    const { loanProduct } = this;
    const inputs = { data: { ...data, loanProduct }, isOnlyRead: this.orderType() === 'sell' };
    this.orderConsent = await this.overlays.modal<ConsentDocument>('PgConsentPdfPage', inputs);
    this.agreed.set(this.orderConsent && termsOf(data));
    return !!this.orderConsent;
  }
  /** Whether they have agreed to exactly this loan. */
  hasConsent(data: GuaranteedOrder): boolean {
    return this.agreed() === termsOf(data);
  }
  /** What the order says of it. */
  get terms(): Pick<OmsOrderBody, 'requestPaymentGuarentee' | 'loanProduct' | 'loanProductId' | 'input'> {
    const { isGuaranteed, loanProduct, loanProductId } = this;
    return {
      requestPaymentGuarentee: isGuaranteed,
      ...(isGuaranteed && { loanProduct, loanProductId }),
      ...(this.needsConsent && { input: consentTo(this.orderConsent!) }),
    };
  }
}

import { Component, ElementRef, inject, NgModule, type OnInit } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { ActivatedRoute, RouterModule } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { finalize, from, map } from 'rxjs';
import { isAnother, mayBeUnheard, NEWEST, STILL_UNNAMED } from '@app/core/colleagues';
import { shortDate } from '@app/core/dates';
import { addIcons } from '@app/core/icons';
import { amountText, isSameAmount, sumText, toCoins } from '@app/core/money';
import { numberOf } from '@app/core/numbers';
import { Overlays } from '@app/core/overlays';
import { orElse, PagePatience } from '@app/core/patience';
import { isRefused, serverMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { WholeList } from '@app/core/whole-list';
import { translate } from '@app/core/words';
import type { PaymentDueRecord, ReceivingAccountRecord } from '@app/records/orders';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { PaymentService } from '@app/services/payment.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { AmountFieldComponent } from '@app/ui/amount-field.component';
import { BaseModule } from '@app/ui/base.module';
import { FieldComponent } from '@app/ui/field.component';
import { showFirstError } from '@app/ui/first-error';
import { MoneyComponent } from '@app/ui/money.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { SelectComponent } from '@app/ui/select.component';
import { StatusComponent } from '@app/ui/status.component';
import informationCircleOutline from '@icons/information-circle-outline.svg';
import lockClosedOutline from '@icons/lock-closed-outline.svg';
import { GatewayPayments, UNPAID } from '../gateway-payments';
import { paidBefore, paymentStanding } from '../payment-status';
import { type Invoice, invoiceOf, payeeOf, paymentRecord, unitHeaders } from './payment-record';

/** Two crore rupees: the gateway takes no more at once. */
const MOST = 20_000_000;

const NO_ACCOUNT = 'The seller has no account here yet. Ask them to add one, or pay them directly';

const isOf = ({ odrId }: PaymentDueRecord, id: string): boolean => !!odrId && Number(odrId) === Number(id);

interface Account {
  _id: string;
  account: ReceivingAccountRecord;
}

/** Pays an invoice, or in advance, through the gateway. */
@Component({
  selector: 'app-payment-prefill',
  standalone: false,
  templateUrl: './payment-prefill.page.html',
  styles: 'app-field:first-of-type { margin-top: 20px; }',
})
export class PaymentPrefillPage implements OnInit {
  private readonly payments = inject(PaymentService);
  private readonly gateway = inject(GatewayPayments);
  private readonly overlays = inject(Overlays);
  private readonly util = inject(UtilService);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly home = routingURL.PaymentsListPage;
  /**
   * The order that is paid; none for an advance. Whom it goes to and how much is due never comes from a link. One that can't be
   * read is still no advance.
   */
  readonly id = inject(ActivatedRoute).snapshot.queryParamMap.get('id');
  invoice?: Invoice;
  /** Known is what the page is about. */
  isReady = false;
  error?: unknown;
  gone = '';
  readonly form = new FormGroup({
    amount: new FormControl<number | null>(null, Validators.required),
    account: new FormControl('', Validators.required),
  });
  /** Which unit of the seller receives it. */
  private unit = '';
  readonly bankAccounts = new WholeList<Account>(() =>
    this.payments.getBankAccounts({ businessUnitId: this.unit, accountTypeCode: '1', isPgEnabled: 1 }).pipe(
      map(({ data }) => this.preselect((data ?? []).map(account => ({ _id: String(account.id), account })))),
      finalize(() => this.accountsCame()),
    ),
  );
  private accountsCame!: () => void;
  /** Whether they could be loaded or not. */
  private readonly accounts = new Promise<true>(done => (this.accountsCame = () => done(true)));
  readonly accountName = ({ account }: Account): string =>
    [account.branchId?.branch_name, account.businessUnitId?.name].filter(Boolean).join(', ') || String(account.id);
  /** What a colleague has paid before there was an invoice: whoever pays all of that now pays this part twice. */
  readonly unused = toSignal(
    orElse(
      this.payments
        .getKPIDetails(storage.record('organization')?._id ?? '')
        .pipe(map(({ credit }) => numberOf(credit?.find(sums => sums?.currencyCode === 'INR')?.unused))),
      undefined,
    ),
  );
  readonly waiting = new PagePatience();
  btnDisabled = false;
  failure = '';
  /** Its checkout is over. Should the next page not open, the button leads there, and to no second payment. */
  private ended?: number;

  constructor() {
    addIcons({ informationCircleOutline, lockClosedOutline });
  }
  ngOnInit(): void {
    void this.load();
  }
  /** A checkout that comes late must not cover another page. */
  ionViewWillLeave(): void {
    this.waiting.leave();
  }
  /** In advance there is nothing but the amount to say. */
  ionViewDidEnter(): void {
    if (!this.form.value.amount) this.page.querySelector<HTMLElement>('app-amount-field input')?.focus({ preventScroll: true });
  }

  async load(): Promise<void> {
    this.error = undefined;
    try {
      const due = this.id === null ? undefined : (this.chosenDue(this.id) ?? (await this.findDue(this.id)));
      if (this.id !== null && !due) return;
      if (due) this.invoice = invoiceOf(due);
      this.unit = due?.odrBusinessUnitId ?? '';
      this.form.patchValue({ amount: this.invoice?.part ?? null });
      this.isReady = true;
      this.bankAccounts.begin();
    } catch (error) {
      this.error = error;
    }
  }
  /** It counts once: whoever comes here later may find that somebody has paid meanwhile. */
  private chosenDue(id: string): PaymentDueRecord | undefined {
    const { chosen } = this.gateway;
    this.gateway.chosen = undefined;
    return chosen && isOf(chosen, id) ? chosen : undefined;
  }
  private async findDue(id: string): Promise<PaymentDueRecord | undefined> {
    const page = await this.waiting.answer(this.payments.getPaymentDueList({ skip: 0, limit: -1, ...UNPAID }));
    if (!page) return undefined;
    const due = page.data?.find(due => isOf(due, id));
    if (!due) this.gone = translate('invoice-is-not-due');
    return due;
  }
  get payee(): string {
    return payeeOf(this.invoice).paidToOrgName;
  }
  waitingText({ waiting: amount }: Invoice): string {
    return translate('part-being-confirmed', { amount: sumText({ amount, currency: 'INR' }) });
  }
  deniedText({ denied: amount }: Invoice): string {
    return paidBefore('paid-and-denied', this.payee, amount);
  }
  unnamedText({ unnamed: amount }: Invoice): string {
    return paidBefore('paid-without-order', this.payee, amount);
  }
  private get lacksAccount(): boolean {
    return !!this.invoice && this.bankAccounts.isEmpty;
  }
  get accountHint(): string | null {
    if (this.lacksAccount) return translate(NO_ACCOUNT);
    return this.bankAccounts.rows.length && this.invoice ? translate('seller-chose-account') : null;
  }
  /** Nobody pays what nobody can tell. */
  get isUnclear(): boolean {
    return !!this.invoice && this.invoice.due === undefined;
  }
  private preselect(accounts: Account[]): Account[] {
    if (!this.form.value.account && accounts.length) this.form.patchValue({ account: accounts[0]._id });
    return accounts;
  }

  get isAll(): boolean {
    return !!this.invoice && this.form.value.amount === this.invoice.due;
  }
  payAll(): void {
    this.form.patchValue({ amount: this.isAll ? null : (this.invoice?.due ?? null) });
  }
  get payText(): string {
    const { amount } = this.form.value;
    return amount ? translate('pay-amount', { amount: `INR ${amountText(amount, 'INR')}` }) : translate('pay');
  }
  /** What the button says is what is paid. */
  private get amount(): number {
    return toCoins(this.form.value.amount ?? 0, 'INR');
  }
  private get refusal(): string {
    const { amount } = this;
    if (amount <= 0) return 'Please enter an amount';
    if (this.invoice && !(amount <= this.invoice.due!)) return 'Amount Exceeds Order Value';
    return amount > MOST ? 'Enter Amount Lesser than 2 CRORE ' : '';
  }

  async initiatePayment(): Promise<void> {
    if (this.btnDisabled) return;
    const phoneNumber = this.util.getSnOrgProfile()?.organization_id?.organization_phone_number?.phone_number;
    this._aws.triggerTraderEvent(TraderEventType.Payments_user_actions, {
      buttonName: 'Tap on Payment',
      sourcePage: 'Payments Transaction Prefill Page',
      phoneNumber,
    });
    if (this.ended) return this.navigateToPaymentconfirmation();
    const { refusal } = this;
    if (refusal) return this.refuse(translate(refusal));
    this.btnDisabled = true;
    this.failure = '';
    try {
      // Whoever is quicker than the line needn't tap twice.
      if (await this.waiting.answer(from(this.accounts))) await this.pay();
    } catch (failure) {
      this.refuse(serverMessage(failure, this.ended ? undefined : 'payment-not-begun'));
      // The seller may have named another one since this page was opened.
      if (isRefused(failure)) this.bankAccounts.restart();
    }
    this.btnDisabled = false;
  }
  private async pay(): Promise<void> {
    const chosen = this.bankAccounts.rows.find(({ _id }) => _id === this.form.value.account);
    if (!chosen) return this.refuse(translate(this.lacksAccount ? NO_ACCOUNT : 'Kindly select account'));
    if (this.invoice && !(await this.isDueAsRead(this.invoice))) return;
    const body = paymentRecord(this.amount, chosen.account, this.invoice);
    this.ended = await this.gateway.pay(body, unitHeaders(chosen.account), this.waiting, () => this.isAnother());
    if (this.ended) await this.navigateToPaymentconfirmation();
  }
  /** A colleague may have paid the same part meanwhile: the next one isn't what this user has read, and may not be due for weeks. */
  private async isDueAsRead(read: Invoice): Promise<boolean> {
    const due = await this.findDue(String(read.id));
    if (!due) return false;
    const now = invoiceOf(due);
    const isSame = now.due === read.due;
    // Whoever pays the bills may not have heard yet what was wrong with the goods, nor that the same was paid and is being looked for.
    const isNews = (!!now.isDisputed && !read.isDisputed) || now.denied > read.denied;
    if (isSame && !isNews) return true;
    this.invoice = now;
    // What was filled in for them was for the part before.
    if (!isSame && this.form.value.amount === read.part) this.form.patchValue({ amount: null });
    const news = now.isDisputed ? translate('dispute-is-open') : this.deniedText(now);
    this.refuse(isSame ? news : translate('due-has-changed'));
    return false;
  }
  /**
   * Nothing says that an advance is paid already: two colleagues may have agreed to the same one, and the invoice that it was for comes
   * later, or was paid and is no longer found among what is due. Of equal parts the next one looks like the last, to a colleague or on
   * another phone.
   */
  private isAnother(): Promise<boolean> {
    const { amount, payee } = this;
    const payees = [payee, payeeOf().paidToOrgName];
    return isAnother(
      this.overlays,
      this.waiting,
      this.payments.getPaymentReceivedList(NEWEST).pipe(map(({ data }) => data)),
      one =>
        // Whoever pays several invoices reads which one this is.
        (!this.invoice || (payees.includes(one.paidToOrgName ?? '') && (!one.orderId || Number(one.orderId) === this.invoice.id))) &&
        (one.currencyCode ?? 'INR') === 'INR' &&
        isSameAmount(one.amount, amount, 'INR') &&
        paymentStanding(one.paymentStatus).tone !== 'bad' &&
        mayBeUnheard(one.paymentDate, this.invoice && !one.orderId ? STILL_UNNAMED : undefined),
      ({ paidToOrgName, paymentDate }) => ({
        title: translate('is-it-another-payment'),
        text: translate('as-much-was-paid-text'),
        sums: [{ amount, currency: 'INR' }],
        facts: [
          { label: translate('receiver'), value: paidToOrgName },
          { label: translate('payment-date'), value: shortDate(paymentDate) },
        ],
        yes: this.payText,
        no: translate('cancel'),
      }),
    );
  }
  private refuse(text: string): void {
    this.failure = text;
    showFirstError(this.page);
    void this.util.presentToast(text);
  }

  /** Whatever the checkout or the network says, from here on only the platform knows, and the next page asks it. */
  private async navigateToPaymentconfirmation(): Promise<void> {
    const queryParams = { paymentId: this.ended };
    await this.nav.navigateForward(`/${routingURL.PaymentLoaderPage}`, { queryParams, replaceUrl: true });
  }
}

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: PaymentPrefillPage }])], exports: [RouterModule] })
export class PaymentPrefillPageRoutingModule {}

@NgModule({
  declarations: [PaymentPrefillPage],
  imports: [
    AmountFieldComponent,
    BaseModule,
    FieldComponent,
    MoneyComponent,
    OutcomeComponent,
    ReactiveFormsModule,
    SelectComponent,
    StatusComponent,
    PaymentPrefillPageRoutingModule,
  ],
})
export class PaymentPrefillPageModule {}

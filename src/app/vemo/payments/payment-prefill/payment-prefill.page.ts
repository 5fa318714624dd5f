import { Component, ElementRef, inject, type OnInit, signal } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { finalize, from, map } from 'rxjs';
import { amountText, toCoins } from '@app/core/money';
import { numberOf } from '@app/core/numbers';
import { Sending } from '@app/core/sending';
import { Failure, serverMessage } from '@app/core/server-message';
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
import { FORMS } from '@app/ui/forms';
import { MoneyComponent } from '@app/ui/money.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { SelectComponent } from '@app/ui/select.component';
import { StatusComponent } from '@app/ui/status.component';
import { GatewayPayments, UNPAID } from '../gateway-payments';
import { sentText } from '../payment-status';
import { type Invoice, invoiceOf, payeeOf, paymentRecord, unitHeaders } from './payment-record';

/** Two crore rupees: the gateway takes no more at once. */
const MOST = 20_000_000;

interface Account {
  _id: string;
  account: ReceivingAccountRecord;
}

/** Pays an invoice, or in advance, through the gateway. */
@Component({
  selector: 'app-payment-prefill',
  imports: [AmountFieldComponent, BaseModule, FieldComponent, FORMS, MoneyComponent, OutcomeComponent, SelectComponent, StatusComponent],
  templateUrl: './payment-prefill.page.html',
  styles: 'app-field:first-of-type { margin-top: 20px; }',
})
export class PaymentPrefillPage implements OnInit {
  private readonly payments = inject(PaymentService);
  private readonly gateway = inject(GatewayPayments);
  private readonly util = inject(UtilService);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly home = routingURL.PaymentsListPage;
  readonly sentText = sentText;
  /**
   * The order that is paid; none for an advance. Whom it goes to and how much is due never comes from a link. One that can't be
   * read is still no advance.
   */
  readonly id = inject(ActivatedRoute).snapshot.queryParamMap.get('id');
  readonly invoice = signal<Invoice | undefined>(undefined);
  /** Known is what the page is about. */
  readonly isReady = signal(false);
  readonly error = signal<unknown>(undefined);
  readonly gone = signal('');
  readonly form = new FormGroup({
    amount: new FormControl<number | null>(null, Validators.required),
    account: new FormControl('', Validators.required),
  });
  /** Which unit of the seller receives it. */
  private unit = '';
  /** Those of one unit, once that is known. */
  readonly bankAccounts = new WholeList<Account>(() =>
    this.payments.getBankAccounts({ businessUnitId: this.unit, accountTypeCode: '1', isPgEnabled: 1 }).pipe(
      map(({ data }) => this.preselect((data ?? []).map(account => ({ _id: String(account.id), account })))),
      finalize(() => this.accountsCame()),
    ),
  ).later();
  private accountsCame!: () => void;
  /** Whether they could be loaded or not. */
  private readonly accounts = new Promise<true>(done => (this.accountsCame = () => done(true)));
  readonly accountName = ({ account }: Account): string =>
    [account.branchId?.branch_name, account.businessUnitId?.name].filter(Boolean).join(', ') || String(account.id);
  readonly paying = new Sending({ say: failure => serverMessage(failure, this.ended ? undefined : 'payment-not-begun') });
  /** Its checkout is over. Should the next page not open, the button leads there, and to no second payment. */
  private ended?: number;

  ngOnInit(): void {
    void this.load();
  }
  /** A checkout that comes late must not cover another page. */
  ionViewWillLeave(): void {
    this.paying.waiting.leave();
  }
  /** In advance there is nothing but the amount to say. */
  ionViewDidEnter(): void {
    if (!this.form.value.amount) this.page.querySelector<HTMLElement>('app-amount-field input')?.focus({ preventScroll: true });
  }

  async load(): Promise<void> {
    this.error.set(undefined);
    // It counts for this payment only, also where that doesn't load.
    const { isRead } = this.gateway;
    this.gateway.isRead = false;
    try {
      const due = this.id === null ? undefined : await this.findDue(this.id);
      if (this.id !== null && !due) return;
      const invoice = due && invoiceOf(due);
      this.invoice.set(invoice);
      this.unit = due?.odrBusinessUnitId ?? '';
      this.form.patchValue({ amount: invoice?.part ?? null });
      this.isReady.set(true);
      this.bankAccounts.begin();
      // Closed, it leaves its user here, where another amount can be typed.
      if (isRead && this.isAll && !invoice?.sent && !invoice?.isDisputed) void this.initiatePayment();
    } catch (error) {
      this.error.set(error);
    }
  }
  private async findDue(id: string): Promise<PaymentDueRecord | undefined> {
    // It counts once: whoever comes here later may find that somebody has paid meanwhile.
    const { chosen } = this.gateway;
    this.gateway.chosen = undefined;
    // A part that was sent already isn't the next one.
    const isAsked = (due?: PaymentDueRecord) => !!due?.odrId && Number(due.odrId) === Number(id) && numberOf(due.paymentDueAmount) !== 0;
    if (isAsked(chosen)) return chosen;
    const page = await this.paying.waiting.answer(this.payments.getPaymentDueList({ skip: 0, limit: -1, ...UNPAID }));
    if (page === undefined) return undefined;
    // Without a list nobody knows whether it is due.
    if (!page?.data) throw new Failure(500);
    const due = page.data.find(isAsked);
    if (!due) this.gone.set(translate('invoice-is-not-due'));
    return due;
  }
  get payee(): string {
    return payeeOf(this.invoice()).paidToOrgName;
  }
  /** Nobody pays what nobody can tell. */
  get isUnclear(): boolean {
    const invoice = this.invoice();
    return !!invoice && invoice.due === undefined;
  }
  private preselect(accounts: Account[]): Account[] {
    if (!this.form.value.account && accounts.length) this.form.patchValue({ account: accounts[0]._id });
    return accounts;
  }

  get isAll(): boolean {
    const invoice = this.invoice();
    return !!invoice && this.form.value.amount === invoice.due;
  }
  payAll(): void {
    this.form.patchValue({ amount: this.isAll ? null : (this.invoice()?.due ?? null) });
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
    const invoice = this.invoice();
    if (invoice && !(amount <= invoice.due!)) return 'Amount Exceeds Order Value';
    return amount > MOST ? 'Enter Amount Lesser than 2 CRORE ' : '';
  }

  async initiatePayment(): Promise<void> {
    if (this.paying.isBusy()) return;
    const phoneNumber = this.util.getSnOrgProfile()?.organization_id?.organization_phone_number?.phone_number;
    this._aws.triggerTraderEvent(TraderEventType.Payments_user_actions, {
      buttonName: 'Tap on Payment',
      sourcePage: 'Payments Transaction Prefill Page',
      phoneNumber,
    });
    if (this.ended) return this.navigateToPaymentconfirmation();
    const { refusal } = this;
    if (refusal) return this.refuse(translate(refusal));
    await this.paying.send(async () => {
      // Whoever is quicker than the line needn't tap twice.
      if (await this.paying.waiting.answer(from(this.accounts))) await this.pay();
    });
  }
  private async pay(): Promise<void> {
    const chosen = this.bankAccounts.rows().find(({ _id }) => _id === this.form.value.account);
    if (!chosen) return this.refuse(translate('Kindly select account'));
    const body = paymentRecord(this.amount, chosen.account, this.invoice());
    // What the user has paid without hearing so would look like somebody else's payment.
    this.ended = await this.gateway.earlier(body, this.paying.waiting);
    if (!this.ended && (await this.isDueAsRead()))
      this.ended = await this.gateway.pay(body, unitHeaders(chosen.account), this.paying.waiting);
    if (this.ended) await this.navigateToPaymentconfirmation();
  }
  /** A colleague may have paid the same part meanwhile: the next one isn't what this user has read, and may not be due for weeks. */
  private async isDueAsRead(): Promise<boolean> {
    const read = this.invoice();
    if (!read) return true;
    const due = await this.findDue(String(read.id));
    if (!due) return false;
    const now = invoiceOf(due);
    if (now.due === read.due) return true;
    this.invoice.set(now);
    // What was filled in for them was for the part before.
    if (this.form.value.amount === read.part) this.form.patchValue({ amount: null });
    this.refuse(translate('due-has-changed'));
    return false;
  }
  private refuse(text: string): void {
    this.paying.refuse(text);
    showFirstError(this.page);
  }

  /** Whatever the checkout or the network says, from here on only the platform knows, and the next page asks it. */
  private async navigateToPaymentconfirmation(): Promise<void> {
    const queryParams = { paymentId: this.ended };
    await this.nav.navigateForward(`/${routingURL.PaymentLoaderPage}`, { queryParams, replaceUrl: true });
  }
}

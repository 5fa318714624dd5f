import { Component, ElementRef, inject, type OnInit, signal } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { ActivatedRoute, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { finalize, from, map } from 'rxjs';
import { AmountDraft } from '@app/core/draft';
import { amountText, roundAmount } from '@app/core/money';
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
import { FORM_DIRECTIVES } from '@app/ui/forms';
import { MoneyComponent } from '@app/ui/money.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { SelectComponent } from '@app/ui/select.component';
import { StatusComponent } from '@app/ui/status.component';
import { InvoicePayments, UNPAID_QUERY } from '../invoice-payments';
import { unconfirmedText } from '../payment-status';
import { type Invoice, invoiceOf, payeeOf, paymentBody, unitHeaders } from './payment-body';

/** Two crore rupees: the gateway takes no more at once. */
const MAX_AMOUNT = 20_000_000;

interface Account {
  _id: string;
  account: ReceivingAccountRecord;
}

/** What the page that opens this one can pass on, as the `info` of the navigation. After a link or a reload there is none. */
export interface PrefillInfo {
  /** The due that the user has just tapped, which saves a request. */
  chosenDue?: PaymentDueRecord;
  /** The user has seen the amount and the seller, so the checkout opens at once. */
  opensAtOnce?: boolean;
}

/** Pays an invoice or an advance through the gateway. */
@Component({
  selector: 'app-payment-prefill',
  imports: [
    AmountFieldComponent,
    BaseModule,
    FieldComponent,
    FORM_DIRECTIVES,
    MoneyComponent,
    OutcomeComponent,
    SelectComponent,
    StatusComponent,
  ],
  templateUrl: './payment-prefill.page.html',
  styles: 'app-field:first-of-type { margin-top: 20px; }',
})
export class PaymentPrefillPage implements OnInit {
  private readonly payments = inject(PaymentService);
  private readonly invoicePayments = inject(InvoicePayments);
  private readonly util = inject(UtilService);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  private readonly info = inject(Router).currentNavigation()?.extras.info as PrefillInfo | undefined;
  readonly listPage = routingURL.PaymentsListPage;
  readonly unconfirmedText = unconfirmedText;
  /**
   * The id of the order to pay; null for an advance. An unreadable id doesn't make it an advance. The payee and the amount due are never
   * taken from a link.
   */
  readonly id = inject(ActivatedRoute).snapshot.queryParamMap.get('id');
  readonly invoice = signal<Invoice | undefined>(undefined);
  private readonly draft = new AmountDraft('PaymentPrefillPage', this.id ?? '');
  /** Whether the page knows what is to be paid. */
  readonly isReady = signal(false);
  readonly error = signal<unknown>(undefined);
  readonly notDueText = signal('');
  readonly form = new FormGroup({
    amount: new FormControl<number | null>(null, Validators.required),
    account: new FormControl('', Validators.required),
  });
  /** The seller's business unit that receives the payment. */
  private unit = '';
  /** The accounts of `unit`, loaded once that is known. */
  readonly bankAccounts = new WholeList<Account>(() =>
    this.payments.getBankAccounts({ businessUnitId: this.unit, accountTypeCode: '1', isPgEnabled: 1 }).pipe(
      map(({ data }) => this.preselect((data ?? []).map(account => ({ _id: String(account.id), account })))),
      finalize(() => this.resolveAccounts()),
    ),
  ).waitForRestart();
  private resolveAccounts!: () => void;
  /** Resolves when the accounts have loaded or failed to load. */
  private readonly accountsLoaded = new Promise<true>(done => (this.resolveAccounts = () => done(true)));
  readonly accountName = ({ account }: Account): string =>
    [account.branchId?.branch_name, account.businessUnitId?.name].filter(Boolean).join(', ') || String(account.id);
  readonly paying = new Sending({ messageFor: failure => serverMessage(failure, this.paymentId ? undefined : 'payment-not-begun') });
  /** The payment's id once its checkout has ended. If the next page fails to open, the button opens that again instead of paying twice. */
  private paymentId?: number;

  ngOnInit(): void {
    this.form.controls.amount.valueChanges.subscribe(amount => this.draft.save({ amount, due: this.invoice()?.due }));
    void this.load(this.info);
  }
  /** Cancels pending requests, so that a late checkout can't open over another page. */
  ionViewWillLeave(): void {
    this.paying.waiting.cancel();
  }
  /** An amount that isn't filled in, as for an advance, gets the focus. */
  ionViewDidEnter(): void {
    if (!this.form.value.amount) this.page.querySelector<HTMLElement>('app-amount-field input')?.focus({ preventScroll: true });
  }

  /** A retry passes no `PrefillInfo`, so that no checkout opens by itself then. */
  async load({ chosenDue, opensAtOnce }: PrefillInfo = {}): Promise<void> {
    this.error.set(undefined);
    try {
      const due = this.id === null ? undefined : await this.findDue(this.id, chosenDue);
      if (this.id !== null && !due) return;
      const invoice = due && invoiceOf(due);
      this.invoice.set(invoice);
      this.unit = due?.odrBusinessUnitId ?? '';
      this.form.patchValue({ amount: this.draft.amountOf(invoice?.due) ?? invoice?.nextAmount ?? null }, { emitEvent: false });
      this.bankAccounts.clearAndRestart();
      // The form shows only if the user closes the checkout: then they can enter another amount.
      if (opensAtOnce && this.isFullAmount && !invoice?.unconfirmedAmount && !invoice?.isDisputed) await this.initiatePayment(true);
      this.isReady.set(true);
    } catch (error) {
      this.error.set(error);
    }
  }
  private async findDue(id: string, chosenDue?: PaymentDueRecord): Promise<PaymentDueRecord | undefined> {
    // With 0 to pay, this part is already being confirmed, and isn't the next one.
    const isAsked = (due?: PaymentDueRecord) => !!due?.odrId && Number(due.odrId) === Number(id) && numberOf(due.paymentDueAmount) !== 0;
    if (isAsked(chosenDue)) return chosenDue;
    // The gateway takes rupees only.
    const query = { skip: 0, limit: -1, ...UNPAID_QUERY, currencyCode: 'INR' };
    const page = await this.paying.waiting.send(this.payments.getPaymentDueList(query));
    if (page === undefined) return undefined;
    // Without a list it is unknown whether the invoice is due.
    if (!page?.data) throw new Failure(500);
    const due = page.data.find(isAsked);
    if (!due) this.notDueText.set(translate('invoice-is-not-due'));
    return due;
  }
  get payee(): string {
    return payeeOf(this.invoice()).paidToOrgName;
  }
  /** Whether the amount due is unknown. Then nothing can be paid. */
  get isDueUnknown(): boolean {
    const invoice = this.invoice();
    return !!invoice && invoice.due === undefined;
  }
  private preselect(accounts: Account[]): Account[] {
    // An advance names no business unit. If the service then lists the accounts of several, the user has to choose one.
    const hasDefault = this.unit ? accounts.length > 0 : accounts.length === 1;
    if (!this.form.value.account && hasDefault) this.form.patchValue({ account: accounts[0]._id });
    return accounts;
  }

  get isFullAmount(): boolean {
    const invoice = this.invoice();
    return !!invoice && this.form.value.amount === invoice.due;
  }
  toggleFullAmount(): void {
    this.form.patchValue({ amount: this.isFullAmount ? null : (this.invoice()?.due ?? null) });
  }
  get payText(): string {
    const { amount } = this.form.value;
    return amount ? translate('pay-amount', { amount: `INR ${amountText(amount, 'INR')}` }) : translate('pay');
  }
  /** Rounded, so that exactly the amount on the button is paid. */
  private get amount(): number {
    return roundAmount(this.form.value.amount ?? 0, 'INR');
  }
  private get validationError(): string {
    const { amount } = this;
    if (amount <= 0) return 'Please enter an amount';
    const invoice = this.invoice();
    if (invoice && !(amount <= invoice.due!)) return 'Amount Exceeds Order Value';
    return amount > MAX_AMOUNT ? 'Enter Amount Lesser than 2 CRORE ' : '';
  }

  /** Opens the checkout. If the due was loaded just now, it isn't checked again. */
  async initiatePayment(isJustLoaded = false): Promise<void> {
    if (this.paying.isBusy()) return;
    const phoneNumber = this.util.getSnOrgProfile()?.organization_id?.organization_phone_number?.phone_number;
    this._aws.triggerTraderEvent(TraderEventType.Payments_user_actions, {
      buttonName: 'Tap on Payment',
      sourcePage: 'Payments Transaction Prefill Page',
      phoneNumber,
    });
    if (this.paymentId) return this.navigateToPaymentconfirmation();
    const { validationError } = this;
    if (validationError) return this.showValidationError(translate(validationError));
    await this.paying.send(async () => {
      // The user may tap before the accounts have loaded. The payment waits for them.
      if (await this.paying.waiting.send(from(this.accountsLoaded))) await this.pay(isJustLoaded);
    });
  }
  private async pay(isJustLoaded: boolean): Promise<void> {
    const accounts = this.bankAccounts.rows();
    const chosen = accounts.find(({ _id }) => _id === this.form.value.account);
    // The service may list no accounts, and then needs none.
    if (!chosen && !this.bankAccounts.isEmpty) return this.showValidationError(translate('Kindly select account'));
    const invoice = this.invoice();
    // The invoice's branch and business unit receive the payment, unless the user has chosen another account.
    const account = chosen && chosen !== accounts[0] ? chosen.account : { ...chosen?.account, ...invoice?.receiver };
    const body = paymentBody(this.amount, account, invoice);
    // Checked first, because the user's own unconfirmed payment would look like a colleague's in `isDueUnchanged`.
    const earlier = await this.invoicePayments.findEarlier(body, this.paying.waiting);
    if (earlier === undefined) return;
    this.paymentId = Number(earlier) || undefined;
    if (!this.paymentId && (isJustLoaded || (await this.isDueUnchanged())))
      this.paymentId = await this.invoicePayments.pay(body, unitHeaders(account), this.paying.waiting);
    if (this.paymentId) await this.navigateToPaymentconfirmation();
  }
  /**
   * Whether the due is still the one that the user has seen. A colleague may have paid this part meanwhile, and the next one may not be due
   * for weeks.
   */
  private async isDueUnchanged(): Promise<boolean> {
    const shown = this.invoice();
    if (!shown) return true;
    const due = await this.findDue(String(shown.id));
    if (!due) return false;
    const current = invoiceOf(due);
    if (current.due === shown.due) return true;
    this.invoice.set(current);
    // The prefilled amount was that of the previous part.
    if (this.form.value.amount === shown.nextAmount) this.form.patchValue({ amount: null });
    this.showValidationError(translate('due-has-changed'));
    return false;
  }
  private showValidationError(text: string): void {
    this.paying.showFailure(text);
    showFirstError(this.page);
  }

  /** Opens the page that asks the platform for the result, since neither the checkout nor the network can be relied on. */
  private async navigateToPaymentconfirmation(): Promise<void> {
    this.draft.remove();
    const queryParams = { paymentId: this.paymentId };
    await this.nav.navigateForward(`/${routingURL.PaymentLoaderPage}`, { queryParams, replaceUrl: true });
  }
}

import { Component, ElementRef, inject, NgModule, type OnInit } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { ActivatedRoute, RouterModule } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { finalize, from, map } from 'rxjs';
import { addIcons } from '@app/core/icons';
import { amountText, toCoins } from '@app/core/money';
import { Patience } from '@app/core/patience';
import { serverMessage } from '@app/core/server-message';
import { WholeList } from '@app/core/whole-list';
import { translate } from '@app/core/words';
import type { ReceivingAccountRecord } from '@app/records/orders';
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
import lockClosedOutline from '@icons/lock-closed-outline.svg';
import { GatewayPayments } from '../gateway-payments';
import { type Invoice, payeeOf, paymentRecord, unitHeaders } from './payment-record';

/** Two crore rupees: the gateway takes no more at once. */
const MOST = 20_000_000;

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
  private readonly util = inject(UtilService);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly home = routingURL.PaymentsListPage;
  private readonly asked = inject(ActivatedRoute).snapshot.queryParamMap;
  readonly invoice = this.invoiceAsked();
  readonly payee = payeeOf(this.invoice);
  readonly form = new FormGroup({
    amount: new FormControl<number | null>(Number(this.asked.get('paymentDueAmount')) || null, Validators.required),
    account: new FormControl('', Validators.required),
  });
  readonly bankAccounts = new WholeList<Account>(() =>
    this.payments.getBankAccounts({ businessUnitId: this.asked.get('businessUnitId') ?? '', accountTypeCode: '1', isPgEnabled: 1 }).pipe(
      map(({ data }) => this.preselect(data.map(account => ({ _id: String(account.id), account })))),
      finalize(() => this.accountsCame()),
    ),
  );
  private accountsCame!: () => void;
  /** Whether they could be loaded or not. */
  private readonly accounts = new Promise<true>(done => (this.accountsCame = () => done(true)));
  readonly accountName = ({ account }: Account): string => `${account.branchId.branch_name}, ${account.businessUnitId.name}`;
  readonly waiting = new Patience();
  btnDisabled = false;
  failure = '';
  /** Its checkout is over. Should the next page not open, the button leads there, and to no second payment. */
  private ended?: number;

  constructor() {
    addIcons({ lockClosedOutline });
  }
  ngOnInit(): void {
    this.bankAccounts.begin();
  }
  /** A checkout that comes late must not cover another page. */
  ionViewWillLeave(): void {
    this.waiting.leave();
  }
  /** In advance there is nothing but the amount to say. */
  ionViewDidEnter(): void {
    if (!this.form.value.amount) this.page.querySelector<HTMLElement>('app-amount-field input')?.focus({ preventScroll: true });
  }

  private invoiceAsked(): Invoice | undefined {
    const [id, docNumber] = [Number(this.asked.get('id')), this.asked.get('docNumber')];
    if (!id || !docNumber) return undefined;
    const text = (key: string) => this.asked.get(key) ?? '';
    return {
      id,
      docNumber,
      paidTo: text('vendorOrganizationName'),
      paidToId: text('vendorOrganizationId'),
      due: Number(text('overallAmount')),
    };
  }
  private preselect(accounts: Account[]): Account[] {
    if (!this.form.value.account && accounts.length) this.form.patchValue({ account: accounts[0]._id });
    return accounts;
  }

  get isAll(): boolean {
    return !!this.invoice && this.form.value.amount === this.invoice.due;
  }
  payAll(): void {
    this.form.patchValue({ amount: this.isAll ? null : this.invoice?.due });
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
    if (this.invoice && amount > this.invoice.due) return 'Amount Exceeds Order Value';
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
    }
    this.btnDisabled = false;
  }
  private async pay(): Promise<void> {
    const chosen = this.bankAccounts.rows.find(({ _id }) => _id === this.form.value.account);
    if (!chosen) return this.refuse(translate('Kindly select account'));
    const body = paymentRecord(this.amount, chosen.account, this.invoice);
    this.ended = await this.gateway.pay(body, unitHeaders(chosen.account), this.waiting);
    if (this.ended) await this.navigateToPaymentconfirmation();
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
    PaymentPrefillPageRoutingModule,
  ],
})
export class PaymentPrefillPageModule {}

import { Component, inject, type OnDestroy, signal, type OnInit } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { type Observable, Subscription, tap } from 'rxjs';
import { sumText } from '@app/core/money';
import { numberOf } from '@app/core/numbers';
import { Overlays } from '@app/core/overlays';
import { Sending } from '@app/core/sending';
import { moneyMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { whenShownAgain } from '@app/core/shown-again';
import { translate } from '@app/core/words';
import { BAR } from '@app/device/status-bar';
import type { CashTransaction } from '@app/records/wallet';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OtpService } from '@app/services/otp.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import type { Fact } from '@app/ui/facts.component';
import type { WalletOtpRequest } from '../otp-verification/transfers';
import { dueText, obstacleOf } from '../request-row.component';
import { WalletReport } from '../wallet-report';
import { WalletState } from '../wallet-state';
import { prefillOf } from '../zoltra-pay-record-payment/prefill';
import { BaseModule } from '@app/ui/base.module';
import { FactsComponent } from '@app/ui/facts.component';
import { MoneyComponent } from '@app/ui/money.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { RetryComponent } from '@app/ui/retry.component';
import { StatusComponent } from '@app/ui/status.component';
import { TileComponent } from '@app/ui/tile.component';
import { WalletFrameComponent } from '../wallet-frame.component';

/** What became of a request that can't be paid any more. */
const SETTLED: Record<string, string> = { COMPLETED: 'request-was-paid', PENDING: 'request-waits-for-seller', REJECTED: 'request-is-off' };

/** One request: whom, how much and what for, and from what it is paid. */
@Component({
  selector: 'app-pay-money-payment-details',
  imports: [
    BaseModule,
    FactsComponent,
    MoneyComponent,
    OutcomeComponent,
    RefreshComponent,
    RetryComponent,
    StatusComponent,
    TileComponent,
    WalletFrameComponent,
  ],
  providers: [WalletState],
  templateUrl: './pay-money-payment-details.page.html',
  styles: `
    .list + app-retry {
      margin-top: 12px;
    }
    .who {
      flex-wrap: wrap;
      align-items: flex-start;
      margin-bottom: 8px;
      .grow {
        flex-basis: 150px;
      }
    }
    b {
      display: block;
      font-weight: 600;
      overflow-wrap: anywhere;
    }
    .sum {
      display: flex;
      margin-bottom: 16px;
      font: var(--zg-t-xxl);
    }
  `,
})
export class PayMoneyPaymentDetailsPage implements OnDestroy, OnInit {
  private readonly pay = inject(ZoltraPayService);
  private readonly otp = inject(OtpService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly report = inject(WalletReport);
  readonly home = routingURL.VirtualAccountDetailPage;
  readonly list = routingURL.MyPaymentRequestListPage;
  readonly wallet = inject(WalletState);
  readonly cashTransactionId = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';
  private loading = new Subscription();

  readonly request = signal<CashTransaction | undefined>(undefined);
  readonly facts = signal<Fact[]>([]);
  readonly error = signal<unknown>(undefined);
  /** Payments made elsewhere can be recorded. */
  readonly isconfigure = signal(false);
  readonly isWayLost = signal(false);
  readonly selectedOption = signal<'zoltraPay' | 'recordPayment'>('zoltraPay');
  readonly paying = new Sending({ say: moneyMessage });

  constructor() {
    whenShownAgain(() => this.load());
  }
  ngOnInit(): void {
    this.load();
  }
  ionViewWillLeave(): void {
    this.util.getStatusBar(BAR.wallet);
  }
  ngOnDestroy(): void {
    this.loading.unsubscribe();
  }

  load(): void {
    this.error.set(undefined);
    this.isWayLost.set(false);
    this.loading.unsubscribe();
    this.loading = new Subscription();
    this.wallet.load();
    this.loading.add(this.getSinglePaymentDetail().subscribe({ error: (failure: unknown) => this.error.set(failure) }));
    this.loading.add(
      this.pay.configurePayment('record-payment').subscribe({
        next: answer => this.isconfigure.set(!!answer['record-payment']?.vibilityStatus),
        error: () => this.isWayLost.set(true),
      }),
    );
  }
  private getSinglePaymentDetail(): Observable<unknown> {
    const asked = { Ids: [parseInt(this.cashTransactionId)], orgId: storage.record('organization')?._id };
    return this.pay.getPaymentDetail(asked).pipe(tap(({ data: [request] }) => this.show(request)));
  }
  private show(request: CashTransaction | undefined): void {
    if (!request) return void this.error.set({ status: 404 });
    this.request.set(request);
    this.facts.set([
      { label: translate('paid-for'), value: request.remarks },
      { label: translate('order'), value: request.docNumber },
      {
        label: translate('not-confirmed-yet'),
        value: sumText({ amount: request.sentAmount || undefined, currency: request.currencyCode }),
      },
    ]);
  }

  get due() {
    return dueText(this.request()?.dueDate);
  }
  /** Why it can't be paid any more; nothing as long as it can. */
  get settled(): string {
    return SETTLED[this.request()?.currentStatus?.cashTransactionStatusType ?? ''] ?? '';
  }
  /** Why the wallet can't pay it. */
  get obstacle(): string {
    const request = this.request();
    return request ? obstacleOf(request) : '';
  }
  get grandTotal(): number {
    return numberOf(this.request()?.amount) ?? 0;
  }
  get sum(): string {
    return sumText({ amount: this.grandTotal, currency: this.request()?.currencyCode ?? this.wallet.currency });
  }

  async payNow(): Promise<void> {
    if (!this.request() || this.obstacle) return;
    await this.paying.send(async () => {
      if (!(await this.wallet.mayPay())) return;
      const { grandTotal: amount } = this;
      // What was settled while this page stood open must not cost a code.
      if (!(await this.paying.waiting.answer(this.getSinglePaymentDetail())) || this.settled) return;
      if (this.grandTotal !== amount) return void this.paying.failure.set(translate('requests-have-changed'));
      if (this.wallet.lacks(this.grandTotal)) return void (await this.overlays.dialog('InsufficientMoneyDialogPage'));
      this.report.tell(TraderEventType.Payments_OTP_single_pay, 'Payments Single Pay Page');
      await this.navigateToOTPVerificationPage(this.request()!);
    });
  }
  async navigateToRecordPayment(): Promise<void> {
    const inputs = { data: prefillOf(this.request()!), grandTotal: this.grandTotal };
    await this.overlays.modal('ZoltraPayRecordPaymentPage', inputs);
  }
  private async navigateToOTPVerificationPage(request: CashTransaction): Promise<void> {
    const account = this.wallet.account();
    const phoneNumberValue = this.wallet.phone();
    if (!account || !phoneNumberValue) return void this.util.presentToast(translate('Something went wrong'));
    const { amount, createdOrgName, counterUserCreds, orderId, id: paymentId } = request;
    const contactNumber = phoneNumberValue.phone_number;
    const payeeUserId = counterUserCreds?.systemUserId;
    if (!payeeUserId) return;
    const singlePayOtpBody = { input: { accountId: account.accountId ?? '', amount, receiver: createdOrgName, contactNumber } };
    const singlePayData = { input: { contactNumber, amount, payeeUserId, payeeUserName: createdOrgName, orderId, paymentId } };
    const sent = await this.paying.waiting.answer(this.otp.singlePayOTPTrigger(singlePayOtpBody));
    if (!sent) return;
    if (!sent.success) throw new Error('Refused');
    const data: WalletOtpRequest = { sourcePage: 'payPaymentDetail', phoneNumberValue, singlePayOtpBody, singlePayData };
    await this.overlays.modal('OtpVerificationPage', { data });
    this.load();
  }
}

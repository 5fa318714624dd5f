import { Component, computed, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { map, type Observable } from 'rxjs';
import { Loaded } from '@app/core/loaded';
import { sumText } from '@app/core/money';
import { numberOf } from '@app/core/numbers';
import { Overlays } from '@app/core/overlays';
import { Sending } from '@app/core/sending';
import { moneyMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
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
export class PayMoneyPaymentDetailsPage {
  private readonly pay = inject(ZoltraPayService);
  private readonly otp = inject(OtpService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly report = inject(WalletReport);
  readonly home = routingURL.VirtualAccountDetailPage;
  readonly list = routingURL.MyPaymentRequestListPage;
  readonly wallet = inject(WalletState);
  readonly cashTransactionId = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';

  readonly request = new Loaded(() => {
    this.wallet.load();
    return this.getSinglePaymentDetail();
  });
  readonly facts = computed((): Fact[] => {
    const { remarks, docNumber, sentAmount, currencyCode: currency } = this.request.value()!;
    return [
      { label: translate('paid-for'), value: remarks },
      { label: translate('order'), value: docNumber },
      { label: translate('not-confirmed-yet'), value: sumText({ amount: sentAmount || undefined, currency }) },
    ];
  });
  readonly ways = new Loaded(() => this.pay.configurePayment('record-payment'));
  /** Payments made elsewhere can be recorded. */
  readonly isconfigure = computed(() => !!this.ways.value()?.['record-payment']?.vibilityStatus);
  readonly selectedOption = signal<'zoltraPay' | 'recordPayment'>('zoltraPay');
  readonly paying = new Sending({ say: moneyMessage });

  ionViewWillLeave(): void {
    this.util.getStatusBar(BAR.wallet);
  }

  private getSinglePaymentDetail(): Observable<CashTransaction | undefined> {
    const asked = { Ids: [parseInt(this.cashTransactionId)], orgId: storage.record('organization')?._id };
    return this.pay.getPaymentDetail(asked).pipe(map(({ data: [request] }) => request));
  }

  get due() {
    return dueText(this.request.value()?.dueDate);
  }
  /** Why it can't be paid any more; nothing as long as it can. */
  get settled(): string {
    return SETTLED[this.request.value()?.currentStatus?.cashTransactionStatusType ?? ''] ?? '';
  }
  /** Why the wallet can't pay it. */
  get obstacle(): string {
    const request = this.request.value();
    return request ? obstacleOf(request) : '';
  }
  get grandTotal(): number {
    return numberOf(this.request.value()?.amount) ?? 0;
  }
  get sum(): string {
    return sumText({ amount: this.grandTotal, currency: this.request.value()?.currencyCode ?? this.wallet.currency });
  }

  async payNow(): Promise<void> {
    if (!this.request.value() || this.obstacle) return;
    await this.paying.send(async () => {
      if (!(await this.wallet.mayPay())) return;
      const { grandTotal: amount } = this;
      // What was settled while this page stood open must not cost a code.
      const request = await this.paying.waiting.answer(this.getSinglePaymentDetail());
      if (!request) return;
      this.request.value.set(request);
      if (this.settled) return;
      if (this.grandTotal !== amount) return void this.paying.failure.set(translate('requests-have-changed'));
      if (this.wallet.lacks(this.grandTotal)) return void (await this.overlays.dialog('InsufficientMoneyDialogPage'));
      this.report.tell(TraderEventType.Payments_OTP_single_pay, 'Payments Single Pay Page');
      await this.navigateToOTPVerificationPage(request);
    });
  }
  async navigateToRecordPayment(): Promise<void> {
    const inputs = { data: prefillOf(this.request.value()!), grandTotal: this.grandTotal };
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
    this.request.renew();
  }
}

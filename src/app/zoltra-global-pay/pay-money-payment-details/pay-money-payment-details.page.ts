import { Component, computed, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { map, type Observable } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { sumText } from '@app/core/money';
import { numberOf } from '@app/core/numbers';
import { Overlays } from '@app/core/overlays';
import { Sending } from '@app/core/sending';
import { notPaidMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { CashTransaction } from '@app/records/wallet';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OtpService } from '@app/services/otp.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import type { Fact } from '@app/ui/facts.component';
import type { WalletOtpRequest } from '../otp-verification/transfers';
import { dueStatus, obstacleOf } from '../request-row.component';
import { WalletEvents } from '../wallet-events';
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

/** Why a request can't be paid any more, by its status. */
const SETTLED_REASONS: Record<string, string> = {
  COMPLETED: 'request-was-paid',
  PENDING: 'being-confirmed',
  REJECTED: 'request-is-off',
};

/** One payment request: the payee, the amount, the purpose, and the choice of how to pay it. */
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
  private readonly events = inject(WalletEvents);
  readonly fallbackPage = routingURL.VirtualAccountDetailPage;
  readonly listPage = routingURL.MyPaymentRequestListPage;
  readonly wallet = inject(WalletState);
  readonly cashTransactionId = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';

  readonly request = new LoadedRecord(() => {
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
  readonly recordPaymentSetting = new LoadedRecord(() => this.pay.configurePayment('record-payment'));
  /** Whether payments outside the wallet can be recorded. */
  readonly isconfigure = computed(() => !!this.recordPaymentSetting.value()?.['record-payment']?.vibilityStatus);
  readonly selectedOption = signal<'zoltraPay' | 'recordPayment'>('zoltraPay');
  readonly paying = new Sending({ messageFor: notPaidMessage });

  private getSinglePaymentDetail(): Observable<CashTransaction | undefined> {
    const query = { Ids: [parseInt(this.cashTransactionId)], orgId: storage.record('organization')?._id };
    return this.pay.getPaymentDetail(query).pipe(map(({ data: [request] }) => request));
  }

  get due() {
    return dueStatus(this.request.value()?.dueDate);
  }
  /** Why the request can't be paid any more, or '' if it can. */
  get settledReason(): string {
    return SETTLED_REASONS[this.request.value()?.currentStatus?.cashTransactionStatusType ?? ''] ?? '';
  }
  /** Why the request can't be paid from the wallet, or '' if it can. */
  get obstacle(): string {
    const request = this.request.value();
    return request ? obstacleOf(request) : '';
  }
  get grandTotal(): number {
    return numberOf(this.request.value()?.amount) ?? 0;
  }
  get sumText(): string {
    return sumText({ amount: this.grandTotal, currency: this.request.value()?.currencyCode ?? this.wallet.currency });
  }

  async payNow(): Promise<void> {
    if (!this.request.value() || this.obstacle) return;
    await this.paying.send(async () => {
      if (!(await this.wallet.canPay())) return;
      const { grandTotal: amount } = this;
      // Reloads the request before a code is sent, because it may have been settled since the page opened.
      const request = await this.paying.waiting.send(this.getSinglePaymentDetail());
      if (!request) return;
      this.request.value.set(request);
      if (this.settledReason) return;
      if (this.grandTotal !== amount) return void this.paying.failure.set(translate('requests-have-changed'));
      if (this.wallet.isBalanceBelow(this.grandTotal)) return void (await this.overlays.dialog('InsufficientMoneyDialogPage'));
      this.events.report(TraderEventType.Payments_OTP_single_pay, 'Payments Single Pay Page');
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
    const sent = await this.paying.waiting.send(this.otp.singlePayOTPTrigger(singlePayOtpBody));
    if (!sent) return;
    if (!sent.success) throw new Error('Refused');
    const data: WalletOtpRequest = { sourcePage: 'payPaymentDetail', phoneNumberValue, singlePayOtpBody, singlePayData };
    await this.overlays.modal('OtpVerificationPage', { data });
    this.request.reload();
  }
}

import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { Poller } from '@app/core/poller';
import { momentText } from '@app/core/dates';
import { LoadedRecord } from '@app/core/loaded-record';
import { Overlays } from '@app/core/overlays';
import { translate } from '@app/core/words';
import type { Guide } from '@app/records/hosted';
import type { CashTransaction } from '@app/records/wallet';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import { upiRequestDraft } from '../upi';
import { RUPEES } from '../wallet-state';
import { BaseModule } from '@app/ui/base.module';
import { MoneyComponent } from '@app/ui/money.component';

/** How long a UPI app keeps a request open. */
const APPROVAL_MINUTES = 5;

/** Waits until the user has approved a request in their UPI app. The result shows as soon as they return. */
@Component({
  selector: 'app-upi-waiting-payment-page',
  imports: [BaseModule, MoneyComponent],
  templateUrl: './upi-waiting-payment-page.page.html',
  styles: `
    .sum {
      display: flex;
      font: var(--zg-t-xxl);
    }
    .line {
      margin-top: 24px;
    }
    .left {
      display: block;
      font: var(--zg-t-xl);
      font-variant-numeric: tabular-nums;
    }
  `,
})
export class UpiWaitingPaymentPagePage {
  private readonly pay = inject(ZoltraPayService);
  private readonly voriz = inject(VorizApiService);
  private readonly util = inject(UtilService);
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly query = inject(ActivatedRoute).snapshot.queryParamMap;

  private readonly sentRequest = upiRequestDraft().read();
  readonly amount = this.sentRequest?.amount;
  readonly timeStamp = this.query.get('timeStamp');
  /**
   * Whether this app has sent the request. The URL alone proves nothing: anyone could craft one that makes the user approve a foreign
   * request in their UPI app.
   */
  readonly isOwn = this.amount === Number(this.query.get('amount')) && this.sentRequest?.timeStamp === this.timeStamp;
  readonly currency = RUPEES;
  /** When the request was sent. The URL contains it, so it stays correct after a reload. */
  readonly since = new Date(this.timeStamp?.replace(' ', 'T') ?? Date.now());
  readonly when = momentText(this.since);
  readonly isUnsure = this.sentRequest?.isUnsure;
  /** The title of this page, which the platform's editors can change. */
  readonly paymentReq = new LoadedRecord(() => this.voriz.vorizZoltraService<Guide>({ type: 'Payments_upi_waiting_page' }));
  /** The time for the approval has run out. If the user comes back to this page later, it must not redirect them again. */
  private isTimeUp = false;

  readonly poller = new Poller<string>({
    request: () => this.checkTransferStatus(),
    onDecision: status => void this.showResult(status),
    stopAfter: APPROVAL_MINUTES * 60_000,
    onTimeUp: () => {
      this.isTimeUp = true;
      void this.nav.navigateForward(`/${routingURL.TransactionFailedPage}`);
    },
  });

  ionViewWillEnter(): void {
    if (this.isOwn && !this.isTimeUp) this.poller.start(isNaN(this.since.getTime()) ? undefined : this.since.getTime());
  }
  ionViewWillLeave(): void {
    this.poller.stop();
  }
  /** The next page is visible, so the user knows the result or has left by themselves. */
  ionViewDidLeave(): void {
    if (this.isOwn) upiRequestDraft().save({ ...this.sentRequest!, awaitedUntil: undefined });
  }

  /** "04:59" */
  get timeLeft(): string {
    const seconds = this.poller.secondsLeft();
    return [Math.floor(seconds / 60), seconds % 60].map(part => String(part).padStart(2, '0')).join(':');
  }

  private checkTransferStatus() {
    const input = {
      fromUser: this.query.get('fromUser') ?? undefined,
      toUser: this.query.get('toUser') ?? undefined,
      amount: this.amount,
      timeStamp: this.timeStamp,
    };
    // If this request never arrived, the server still returns the previous one, which has a lower ID.
    const isLater = ({ id, cashTransactionId }: CashTransaction) => (id ?? cashTransactionId) > (this.sentRequest?.newest ?? 0);
    return this.pay
      .fetchPaymentStatus({ input })
      .pipe(map(({ data }) => data?.find(isLater)?.currentStatus?.cashTransactionStatusType || undefined));
  }
  private async showResult(status: string): Promise<void> {
    await this.nav.navigateBack(`/${routingURL.VirtualAccountDetailPage}`);
    // Balances and debts reload.
    this.util.isVirtualPage.next(true);
    if (status === 'COMPLETED') this.addMoneySuccessfullly();
    else if (['REJECTED', 'FAILED'].includes(status)) void this.util.presentToast(translate('no-money-was-added'));
  }
  addMoneySuccessfullly(): void {
    void this.overlays.modal('MoneyAddedSuccessfullyPage', { amount: this.amount });
  }
  navigateToBack(): void {
    void this.nav.navigateBack(`/${routingURL.VirtualAccountDetailPage}`);
  }
}

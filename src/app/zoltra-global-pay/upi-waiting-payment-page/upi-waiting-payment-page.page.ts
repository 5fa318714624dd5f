import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { AskAgain } from '@app/core/ask-again';
import { momentText } from '@app/core/dates';
import { Loaded } from '@app/core/loaded';
import { Overlays } from '@app/core/overlays';
import { translate } from '@app/core/words';
import type { Guide } from '@app/records/hosted';
import type { CashTransaction } from '@app/records/wallet';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import { upiRequest } from '../upi';
import { RUPEES } from '../wallet-state';
import { BaseModule } from '@app/ui/base.module';
import { MoneyComponent } from '@app/ui/money.component';

/** How long a request stays open in a UPI app. */
const MINUTES = 5;

/** Waits until the user has approved a request in their UPI app. Back from there they see at once what became of it. */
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
  private readonly asked = inject(ActivatedRoute).snapshot.queryParamMap;

  /**
   * The app has sent the request itself. Its address alone proves nothing: anybody could write one, with their own request in
   * the payment app of whoever opens it.
   */
  readonly isOwn: boolean;
  private readonly sent = upiRequest().read();
  readonly amount = this.asked.get('amount') ?? undefined;
  readonly timeStamp = this.asked.get('timeStamp');
  readonly currency = RUPEES;
  /** When the request went out; its own address says so, also when the page opens again. */
  readonly since = new Date(this.timeStamp?.replace(' ', 'T') ?? Date.now());
  readonly when = momentText(this.since);
  /** The answer to the request got lost, so that it may not have come through. */
  readonly isUnsure = this.asked.has('isUnsure');
  readonly paymentReq = new Loaded(() => this.voriz.vorizZoltraService<Guide>({ type: 'Payments_upi_waiting_page' }));
  /** The time was up. Whoever comes back then wants to go elsewhere, not to be led on once more. */
  private isOver = false;

  readonly asking = new AskAgain<string>({
    ask: () => this.checkTransferStatus(),
    decided: status => void this.goOn(status),
    within: MINUTES * 60_000,
    over: () => {
      this.isOver = true;
      void this.nav.navigateForward(`/${routingURL.TransactionFailedPage}`);
    },
  });

  constructor() {
    // The amount is a number as long as the address wasn't read anew.
    this.isOwn = !!this.sent && this.sent.amount === Number(this.amount) && this.sent.timeStamp === this.timeStamp;
  }
  ionViewWillEnter(): void {
    if (this.isOwn && !this.isOver) this.asking.start(isNaN(this.since.getTime()) ? undefined : this.since.getTime());
  }
  ionViewWillLeave(): void {
    this.asking.stop();
  }

  /** "04:59" */
  get left(): string {
    const seconds = this.asking.left();
    return [Math.floor(seconds / 60), seconds % 60].map(part => String(part).padStart(2, '0')).join(':');
  }

  private checkTransferStatus() {
    const input = {
      fromUser: this.asked.get('fromUser') ?? undefined,
      toUser: this.asked.get('toUser') ?? undefined,
      amount: this.amount,
      timeStamp: this.timeStamp,
    };
    // Where this request never arrived, the platform still tells of the one before.
    const isOwn = ({ id }: CashTransaction) => id > (this.sent?.newest ?? 0);
    return this.pay
      .fetchPaymentStatus({ input })
      .pipe(map(({ data }) => data?.find(isOwn)?.currentStatus?.cashTransactionStatusType || undefined));
  }
  private async goOn(status: string): Promise<void> {
    await this.nav.navigateBack(`/${routingURL.VirtualAccountDetailPage}`);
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

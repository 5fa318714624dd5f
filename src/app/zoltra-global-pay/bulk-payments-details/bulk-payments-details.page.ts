import { Component, computed, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { map, type Observable } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { sumsOf } from '@app/core/money';
import { Overlays } from '@app/core/overlays';
import { Sending } from '@app/core/sending';
import { notPaidMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { CashTransaction } from '@app/records/wallet';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OtpService } from '@app/services/otp.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import type { WalletOtpRequest } from '../otp-verification/transfers';
import { obstacleOf, RequestRowComponent } from '../request-row.component';
import { WalletEvents } from '../wallet-events';
import { WalletState } from '../wallet-state';
import { BaseModule } from '@app/ui/base.module';
import { MoneyComponent } from '@app/ui/money.component';
import { MovementComponent } from '../movement/movement.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { TileComponent } from '@app/ui/tile.component';
import { WalletFrameComponent } from '../wallet-frame.component';

const PAGE = 'Payments Bulk Pay Page';
const isRequested = ({ currentStatus }: CashTransaction) => (currentStatus?.cashTransactionStatusType ?? 'REQUESTED') === 'REQUESTED';

/** Shows the selected payment requests before the user pays them together with one code. */
@Component({
  selector: 'app-bulk-payments-details',
  imports: [
    BaseModule,
    MoneyComponent,
    MovementComponent,
    OutcomeComponent,
    RefreshComponent,
    RequestRowComponent,
    TileComponent,
    WalletFrameComponent,
  ],
  providers: [WalletState],
  templateUrl: './bulk-payments-details.page.html',
  styles: `
    .sum {
      display: flex;
      font: var(--zg-t-xxl);
    }
  `,
})
export class BulkPaymentsDetailsPage {
  private readonly pay = inject(ZoltraPayService);
  private readonly otp = inject(OtpService);
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly events = inject(WalletEvents);
  readonly fallbackPage = routingURL.VirtualAccountDetailPage;
  private readonly query = inject(ActivatedRoute).snapshot.queryParamMap;
  readonly wallet = inject(WalletState);

  /** The selected requests, which the URL lists as `?0=71&1=72`. Anyone can write a URL, so only numbers count. */
  readonly paymentIds = [
    ...new Set(
      this.query.keys
        .filter(key => /^\d+$/.test(key) && /^\d+$/.test(this.query.get(key)!))
        .sort((a, b) => Number(a) - Number(b))
        .map(key => Number(this.query.get(key))),
    ),
  ];
  readonly selectedRequests = new LoadedRecord(() => {
    this.wallet.load();
    return this.getBulkPaymentData();
  });
  /** The requests that can be paid now. */
  readonly paymentDetail = computed(() => this.selectedRequests.value()?.filter(request => isRequested(request) && !obstacleOf(request)));
  /** The open requests that can't be paid from the wallet. */
  readonly unpayableRequests = computed(() =>
    (this.selectedRequests.value() ?? []).filter(request => isRequested(request) && !!obstacleOf(request)),
  );
  /** The requests that were settled or declined after the user had selected them. */
  readonly settledRequests = computed(() => (this.selectedRequests.value() ?? []).filter(request => !isRequested(request)));
  readonly isOpen = signal(false);
  readonly paying = new Sending({ messageFor: notPaidMessage });

  private getBulkPaymentData(): Observable<CashTransaction[]> {
    const query = { Ids: this.paymentIds, orgId: storage.record('organization')?._id };
    return this.pay.getPaymentDetail(query).pipe(map(({ data }) => data));
  }

  getTotalAmount(requests = this.paymentDetail() ?? []): number {
    const { currency } = this.wallet;
    return sumsOf(requests.map(({ amount }) => ({ amount, currency })))[0]?.amount ?? 0;
  }
  expand(): void {
    this.isOpen.set(!this.isOpen());
    if (this.isOpen()) this.events.report(TraderEventType.Payments_bulk_expand, PAGE);
  }

  /** Pays the requests: checks them once more, sends the code, and opens the page for it. */
  async navigateToInsufficientBalanceDialog(): Promise<void> {
    if (!this.paymentDetail()?.length) return;
    await this.paying.send(async () => {
      if (!(await this.wallet.canPay())) return;
      const total = this.getTotalAmount();
      // Reloads the requests before a code is sent, because some may have been settled since the page opened.
      const requests = await this.paying.waiting.send(this.getBulkPaymentData());
      if (!requests) return;
      this.selectedRequests.value.set(requests);
      if (this.getTotalAmount() !== total) return void this.paying.failure.set(translate('requests-have-changed'));
      if (this.wallet.isBalanceBelow(this.getTotalAmount())) return void (await this.overlays.dialog('InsufficientMoneyDialogPage'));
      this.events.report(TraderEventType.Payments_bulk_paynow, PAGE);
      await this.navigateToOTPVerificationPage(this.paymentDetail()!);
    });
  }
  private async navigateToOTPVerificationPage(requests: CashTransaction[]): Promise<void> {
    const phoneNumberValue = this.wallet.phone();
    if (!phoneNumberValue) return;
    const contactNumber = phoneNumberValue.phone_number;
    const bulkOtpTrigger = { input: { contactNumber, receiver: `${requests.length} parties`, amount: this.getTotalAmount() } };
    // Pays only the requests that the user has seen on this page.
    const bulkPayBody = { input: { payeeUserId: storage.text('systemUserId'), paymentIds: requests.map(({ id }) => id) } };
    const sent = await this.paying.waiting.send(this.otp.bulkPayOTPTrigger(bulkOtpTrigger));
    if (!sent) return;
    if (!sent.success) throw new Error('Refused');
    const payees = [...new Set(requests.map(({ createdOrgName }) => createdOrgName))].map(label => ({
      label,
      value: this.wallet.sumText(this.getTotalAmount(requests.filter(({ createdOrgName }) => createdOrgName === label))),
    }));
    const data: WalletOtpRequest = { sourcePage: 'bulkPaymentDetail', phoneNumberValue, bulkOtpTrigger, bulkPayBody, payees };
    await this.overlays.modal('OtpVerificationPage', { data });
    this.selectedRequests.reload();
  }

  choose(): void {
    void this.nav.navigateBack(`/${routingURL.BulkPaymentsListPage}`);
  }
}

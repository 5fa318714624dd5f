import { Component, inject, input, type OnDestroy, type OnInit } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { storedDay } from '@app/core/dates';
import { isSameAmount } from '@app/core/money';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { CashTransaction, OfflinePayment } from '@app/records/wallet';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import { BaseModule } from '@app/ui/base.module';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { RecordedPaymentForm } from '@app/zoltra-oms/recorded-payment-form';
import { RecordedPaymentFormComponent } from '@app/zoltra-oms/recorded-payment-form.component';
import { newestQuery } from '../history-query';
import { WalletEvents } from '../wallet-events';
import type { OfflinePaymentPrefill } from './prefill';

/** Records that a request was paid outside the wallet: the date, the method and the amount, with a proof. */
@Component({
  selector: 'app-zoltra-pay-record-payment',
  imports: [BaseModule, OutcomeComponent, RecordedPaymentFormComponent],
  templateUrl: './zoltra-pay-record-payment.page.html',
})
export class ZoltraPayRecordPaymentPage implements OnInit, OnDestroy {
  private readonly pay = inject(ZoltraPayService);
  private readonly util = inject(UtilService);
  private readonly nav = inject(NavController);
  private readonly events = inject(WalletEvents);

  readonly data = input<OfflinePaymentPrefill>();
  /** The requested amount, which is also the highest that can be recorded. */
  readonly grandTotal = input<number>();

  readonly payment = new RecordedPaymentForm<OfflinePayment, CashTransaction, 'paymentId' | 'amount'>({
    name: 'OutsidePayment',
    storedMembers: ['paymentId', 'amount'],
    // Searches the transactions. The request's status proves nothing, because a colleague may have paid or declined it.
    latest: () => this.pay.getTransactionHistory(newestQuery()).pipe(map(({ data }) => data)),
    // A service that names neither the kind nor the request leaves only the amount to compare.
    isSame: ({ transactionRefType, transactionRefId, amount, currencyCode }, sent) =>
      (transactionRefType ?? 'Record_Cash') === 'Record_Cash' &&
      String(transactionRefId ?? sent.paymentId) === String(sent.paymentId) &&
      isSameAmount(amount, sent.amount, currencyCode),
  });

  /** Requests from abroad are in their own currency. */
  get currency(): string | undefined {
    return this.data()?.currencyCode ?? storage.record('organization')?.organization_currency?.currency_code;
  }
  ngOnInit(): void {
    this.payment.begin(String(this.data()?.paymentId ?? ''), this.grandTotal());
  }
  ngOnDestroy(): void {
    this.payment.leave();
  }

  submitForm(): Promise<void> {
    return this.payment.submit(async () => {
      const { amount } = this.payment.commonFields;
      const grandTotal = this.grandTotal();
      if (grandTotal !== undefined && amount > grandTotal)
        return void this.util.presentToast(translate('Amount is grater than Total Amount'));
      this.events.report(TraderEventType.Payments_single_offline, 'Payments Single Pay Page');
      const recorded = await this.payment.send(
        () => this.body(),
        input => this.pay.offlineRecordPayment({ input }),
      );
      if (!recorded) return;
      void this.util.presentToast(translate('Recorded Successfully'));
      await this.payment.done();
      // Balances and debts reload.
      this.util.isVirtualPage.next(true);
      void this.nav.navigateForward(`/${routingURL.VirtualAccountDetailPage}`);
    });
  }
  private body(): OfflinePayment {
    return {
      ...this.data(),
      ...this.payment.commonFields,
      transactionDate: storedDay(this.payment.record_payment_form.value.payment_initiation_date),
      paymentType: 'CASH',
      currentStatusType: 'PENDING',
      fromAccountType: 'CASH',
      toAccountType: 'CASH',
      currencyCode: this.currency,
    };
  }

  dismiss(): void {
    void this.payment.exit.leave();
  }
}

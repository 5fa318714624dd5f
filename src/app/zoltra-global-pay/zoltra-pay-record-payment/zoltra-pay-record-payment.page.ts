import { Component, inject, input, type OnDestroy, type OnInit } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { dayOf } from '@app/core/dates';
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
import { OutsidePayment } from '@app/zoltra-oms/outside-payment';
import { OutsidePaymentComponent } from '@app/zoltra-oms/outside-payment.component';
import { newestQuery } from '../history-query';
import { WalletReport } from '../wallet-report';
import type { OfflinePaymentPrefill } from './prefill';

/** A request that was paid outside the wallet: when, how and how much, with a proof. */
@Component({
  selector: 'app-zoltra-pay-record-payment',
  imports: [BaseModule, OutcomeComponent, OutsidePaymentComponent],
  templateUrl: './zoltra-pay-record-payment.page.html',
})
export class ZoltraPayRecordPaymentPage implements OnInit, OnDestroy {
  private readonly pay = inject(ZoltraPayService);
  private readonly util = inject(UtilService);
  private readonly nav = inject(NavController);
  private readonly report = inject(WalletReport);

  readonly data = input<OfflinePaymentPrefill>();
  /** What is asked for, and the most that can be recorded. */
  readonly grandTotal = input<number>();

  readonly payment = new OutsidePayment<OfflinePayment, CashTransaction, 'paymentId' | 'amount'>({
    name: 'OutsidePayment',
    lasting: ['paymentId', 'amount'],
    // The request itself proves nothing: somebody else may have paid or declined it.
    latest: () => this.pay.getTransactionHistory(newestQuery()).pipe(map(({ data }) => data)),
    isSame: ({ transactionRefType, transactionRefId, amount, currencyCode }, sent) =>
      transactionRefType === 'Record_Cash' &&
      String(transactionRefId) === String(sent.paymentId) &&
      isSameAmount(amount, sent.amount, currencyCode),
  });

  /** Somebody abroad asks for their own money. */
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
      const { amount } = this.payment.made;
      const grandTotal = this.grandTotal();
      if (grandTotal !== undefined && amount > grandTotal)
        return void this.util.presentToast(translate('Amount is grater than Total Amount'));
      this.report.tell(TraderEventType.Payments_single_offline, 'Payments Single Pay Page');
      if (
        !(await this.payment.send(
          () => this.body(),
          input => this.pay.offlineRecordPayment({ input }),
        ))
      )
        return;
      void this.util.presentToast(translate('Recorded Successfully'));
      await this.payment.done();
      this.util.isVirtualPage.next(true);
      void this.nav.navigateForward(`/${routingURL.VirtualAccountDetailPage}`);
    });
  }
  private body(): OfflinePayment {
    return {
      ...this.data(),
      ...this.payment.made,
      transactionDate: dayOf(this.payment.record_payment_form.value.payment_initiation_date),
      paymentType: 'CASH',
      currentStatusType: 'PENDING',
      fromAccountType: 'CASH',
      toAccountType: 'CASH',
      currencyCode: this.currency,
    };
  }

  dismiss(): void {
    void this.payment.way.out();
  }
}

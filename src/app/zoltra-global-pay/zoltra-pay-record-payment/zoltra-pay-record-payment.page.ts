import { Component, ElementRef, inject, Input, type OnDestroy, type OnInit } from '@angular/core';
import { FormBuilder, Validators } from '@angular/forms';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { dayOf } from '@app/core/dates';
import { Overlays } from '@app/core/overlays';
import { Patience } from '@app/core/patience';
import { SentOnce } from '@app/core/sent-once';
import { isDropped, serverMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { type Upload, Uploads } from '@app/core/uploads';
import { WayOut } from '@app/core/way-out';
import { WholeList } from '@app/core/whole-list';
import { translate } from '@app/core/words';
import type { PaymentMode } from '@app/records/lists';
import type { CashTransaction, OfflinePayment } from '@app/records/wallet';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OrdersService } from '@app/services/orders.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import { isRight } from '@app/ui/first-error';
import { preview, proofOf } from '@app/zoltra-oms/proof';
import { historyQuery } from '../history-query';
import { WalletReport } from '../wallet-report';
import type { OfflinePaymentPrefill } from './prefill';

/** A request that was paid outside the wallet: when, how and how much, with a proof. */
@Component({
  selector: 'app-zoltra-pay-record-payment',
  standalone: false,
  templateUrl: './zoltra-pay-record-payment.page.html',
})
export class ZoltraPayRecordPaymentPage implements OnInit, OnDestroy {
  private readonly pay = inject(ZoltraPayService);
  private readonly orders = inject(OrdersService);
  private readonly web = inject(WebService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly report = inject(WalletReport);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  @Input() data?: OfflinePaymentPrefill;
  /** What is asked for, and the most that can be recorded. */
  @Input() grandTotal?: number;

  readonly currency = storage.record('organization')?.organization_currency?.currency_code;
  readonly record_payment_form = inject(FormBuilder).group({
    payment_initiation_date: [null as string | null, Validators.required],
    amnt_transfered: [null as number | null, [Validators.required, Validators.min(1)]],
    mode_of_payment: ['', Validators.required],
    ref_number: [''],
  });
  readonly amountErrors = { min: translate('at-least-one') };
  readonly paymentModes = new WholeList<PaymentMode>(() => this.orders.getPaymentModes());
  readonly nameOf = (mode: PaymentMode) => mode.payment_mode_name;
  readonly uploadedDocs = new Uploads(form => this.web.fileUpload(form));
  /** A payment that was made can't lie ahead. */
  readonly maxDate = new Date();
  readonly waiting = new Patience();
  readonly way = new WayOut({ isUnsaved: () => this.record_payment_form.dirty || !!this.uploadedDocs.all.length });
  btnDisabled = false;
  failure = '';
  private once!: SentOnce<OfflinePayment, CashTransaction>;

  ngOnInit(): void {
    this.paymentModes.restart();
    this.record_payment_form.patchValue({ amnt_transfered: this.grandTotal ?? null });
    this.once = new SentOnce(
      'OutsidePayment',
      String(this.data?.paymentId ?? ''),
      {
        latest: () => this.pay.getTransactionHistory(historyQuery()).pipe(map(({ data }) => data)),
        // Less may be asked for now because somebody else has paid or declined it.
        isSame: ({ transactionRefType, transactionRefId, amount }, sent) =>
          transactionRefType === 'Record_Cash' && transactionRefId === sent['paymentId'] && amount === sent.amount,
      },
      this.waiting,
    );
    // What was sent last time and has arrived is no longer asked for: whatever comes now is new.
    this.once.arrived().catch(() => undefined);
  }
  ngOnDestroy(): void {
    this.paymentModes.stop();
    this.waiting.leave();
  }

  previewFile(upload: Upload): void {
    preview(this.overlays, upload);
  }

  async submitForm(): Promise<void> {
    if (this.btnDisabled || !isRight(this.record_payment_form, this.host)) return;
    const { amnt_transfered: amount } = this.record_payment_form.getRawValue();
    if (this.grandTotal !== undefined && amount! > this.grandTotal)
      return void this.util.presentToast(translate('Amount is grater than Total Amount'));
    this.btnDisabled = true;
    this.failure = '';
    this.report.tell(TraderEventType.Payments_single_offline, 'Payments Single Pay Page');
    try {
      // A proof that the user has picked belongs to the record.
      await this.uploadedDocs.settled();
      if (this.uploadedDocs.hasFailed) return void (this.failure = translate('some-files-were-not-uploaded'));
      const sent = await this.once.send(this.body(), input => this.pay.offlineRecordPayment({ input }));
      if (!sent) return;
      if (sent.isOther)
        await this.overlays.ask({ title: translate('sent-before'), text: translate('sent-before-text'), yes: translate('Ok') });
      void this.util.presentToast(translate('Recorded Successfully'));
      await this.way.done();
      this.util.isVirtualPage.next(true);
      void this.nav.navigateForward(`/${routingURL.VirtualAccountDetailPage}`);
    } catch (failure) {
      this.failure = isDropped(failure) ? translate('payment-is-recorded-once') : serverMessage(failure);
      void this.util.presentToast(this.failure);
    } finally {
      this.btnDisabled = false;
    }
  }
  private body(): OfflinePayment {
    const { payment_initiation_date, amnt_transfered, mode_of_payment, ref_number } = this.record_payment_form.getRawValue();
    const mode = this.paymentModes.rows.find(m => m._id === mode_of_payment)!;
    return {
      ...this.data,
      paymentModeName: mode.payment_mode_name,
      paymentModeId: mode._id,
      media: this.uploadedDocs.sent.map(proofOf),
      referenceNumber: ref_number ?? '',
      transactionDate: dayOf(payment_initiation_date),
      amount: amnt_transfered!,
      paymentType: 'CASH',
      currentStatusType: 'PENDING',
      fromAccountType: 'CASH',
      toAccountType: 'CASH',
      currencyCode: this.currency,
    };
  }

  dismiss(): void {
    void this.way.out();
  }
}

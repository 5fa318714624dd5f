import { ElementRef, inject, signal } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { FormBuilder, Validators } from '@angular/forms';
import { filter, map, merge, type Observable, type Subscription, tap } from 'rxjs';
import { localDay, toStoredDay } from '@app/core/dates';
import { Draft } from '@app/core/draft';
import { entriesOf } from '@app/core/entries';
import { Overlays } from '@app/core/overlays';
import { PagePendingRequest } from '@app/core/pending-request';
import { Sending } from '@app/core/sending';
import { type ArrivalCheck, type RecordWithId, SentOnce } from '@app/core/sent-once';
import { isDropped, serverMessage } from '@app/core/server-message';
import { type Upload, type Uploaded, Uploads } from '@app/core/uploads';
import { PageExit } from '@app/core/page-exit';
import { WholeList } from '@app/core/whole-list';
import { translate } from '@app/core/words';
import type { PaymentMode } from '@app/records/lists';
import { OrdersService } from '@app/services/orders.service';
import { WebService } from '@app/services/web.service';
import { validateForm } from '@app/ui/first-error';
import { preview, proofOf } from './proof';

interface RecordedPaymentOptions<S, R, K extends keyof S> extends ArrivalCheck<S, R, K> {
  /** The kind of record. A request without a response is remembered under this name. */
  name: string;
  /** Limits the payment modes to those for one kind of record. */
  modes?: 'Order';
}

interface PaymentDraft {
  values: { mode_of_payment?: string | null };
  files: Uploaded[];
  mode?: PaymentMode;
}

/**
 * The form for a payment that was made outside the app. Its payment is recorded only once, even if a response is lost.
 * `app-recorded-payment-form` shows the fields. The page decides what the payment is for, and what happens afterwards:
 *
 *   readonly payment = new RecordedPaymentForm<Body, Row, 'amount'>({ name: 'RecordPayment', storedMembers: ['amount'], latest: () => …, isSame: (row, sent) => … });
 *   ngOnInit: this.payment.begin(orderId, due);   ngOnDestroy: this.payment.leave();
 *   await this.payment.submit(async () => { if (await this.payment.send(() => this.body(), this.pay.save)) await this.payment.done(); });
 *
 * `S` is the body that is sent, `R` a payment in the list of recorded ones, and `K` the fields by which the two are compared.
 */
export class RecordedPaymentForm<S, R extends RecordWithId & { amount?: number }, K extends keyof S> {
  private readonly orders = inject(OrdersService);
  private readonly web = inject(WebService);
  private readonly overlays = inject(Overlays);
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly record_payment_form = inject(FormBuilder).group({
    payment_initiation_date: [toStoredDay(localDay()) as string | null, Validators.required],
    amnt_transfered: [null as number | null, Validators.required],
    mode_of_payment: ['', Validators.required],
    ref_number: [''],
  });
  /** Payments through the gateway are recorded automatically, and the server refuses them here. */
  readonly paymentModes = new WholeList<PaymentMode>(() =>
    this.orders.getPaymentModes(this.options.modes).pipe(
      map(modes => entriesOf(modes).filter(({ payment_mode_name }) => payment_mode_name !== 'Payment Gateway')),
      tap(modes => this.suggest(modes)),
    ),
  );
  private readonly paymentModesLoaded = toObservable(this.paymentModes.state).pipe(filter(state => state !== 'first'));
  readonly uploadedDocs = new Uploads(form => this.web.fileUpload(form));
  readonly exit = new PageExit();
  readonly waiting = new PagePendingRequest();
  /** A payment that was made can't have a date in the future. */
  readonly maxDate = new Date();
  readonly sending = new Sending({
    waiting: this.waiting,
    messageFor: failure => (isDropped(failure) ? translate('payment-is-recorded-once') : serverMessage(failure)),
  });
  /** The payment is being sent. The form is locked, because later changes wouldn't be included. */
  readonly isSending = signal(false);
  /** The payment that was sent last time, if it turned out to be recorded. */
  readonly earlierPayment = signal<R | undefined>(undefined);
  /** The form was restored from a draft. */
  readonly isRestored = signal(false);
  private once!: SentOnce<S, R, K>;
  private lostPaymentCheck?: Promise<void>;
  private draft!: Draft<PaymentDraft>;
  private draftSubscription?: Subscription;
  private restoredDraft?: PaymentDraft;
  private initialValues = {};

  constructor(private readonly options: RecordedPaymentOptions<S, R, K>) {}

  /** `about` identifies what is paid. `due` is its open amount, if that is known. */
  begin(about: string, due = 0): void {
    const { amnt_transfered } = this.record_payment_form.controls;
    amnt_transfered.setValue(due || null);
    // The last part of a debt may be less than 1.
    amnt_transfered.addValidators(Validators.min(due > 0 ? Math.min(1, due) : 1));
    this.once = new SentOnce(this.options.name, about, this.options, this.waiting);
    this.draft = new Draft(this.options.name, about);
    this.initialValues = this.record_payment_form.getRawValue();
    this.saveDraftOnChange();
    // A draft isn't restored if its payment was recorded after all. While that is unknown, `send` checks it first.
    if (!this.isUnsure) return this.restore();
    this.lostPaymentCheck = this.once.arrived().then(
      payment => {
        this.earlierPayment.set(payment);
        if (!payment) this.restore();
        else if (this.isUntouched) this.draft.remove();
      },
      () => this.restore(),
    );
  }
  /** Preselects "Bank transfer", which most payments are. */
  private suggest(modes: PaymentMode[]): void {
    const mode_of_payment = modes.find(mode => mode.payment_mode_name === 'Bank transfer')?._id ?? '';
    this.initialValues = { ...this.initialValues, mode_of_payment };
    if (!this.record_payment_form.value.mode_of_payment) this.record_payment_form.patchValue({ mode_of_payment });
  }
  leave(): void {
    this.waiting.cancel();
    // A proof that is still uploading belongs to the draft, so the draft is saved until the upload has ended.
    void this.uploadedDocs.settled().then(() => this.draftSubscription?.unsubscribe());
  }
  /** Closes the form, because the payment is recorded or doesn't need to be. */
  done(result?: unknown): Promise<boolean> {
    this.draftSubscription?.unsubscribe();
    this.draft.remove();
    return this.exit.done(result);
  }

  private get isUntouched(): boolean {
    return !this.record_payment_form.dirty && !this.uploadedDocs.all().length;
  }
  private saveDraftOnChange(): void {
    const { record_payment_form: form, uploadedDocs: files } = this;
    this.draftSubscription = merge(form.valueChanges, files.changed).subscribe(() => {
      if (!this.isUntouched || this.isRestored()) this.draft.save({ values: form.getRawValue(), files: files.sent, mode: this.mode });
    });
  }
  /** Restores the draft, unless the user has already typed something. */
  private restore(): void {
    const { record_payment_form: form, uploadedDocs: files } = this;
    const kept = this.draft.read();
    if (!kept || !this.isUntouched) return;
    this.restoredDraft = kept;
    form.patchValue(kept.values);
    files.restore(kept.files);
    this.isRestored.set(true);
  }
  startAgain(): void {
    this.uploadedDocs.clear();
    this.record_payment_form.reset(this.initialValues);
    this.draft.remove();
    this.isRestored.set(false);
  }

  /** The payment may have been recorded although its response was lost. */
  get isUnsure(): boolean {
    return this.once.isUnsure;
  }
  previewFile(upload: Upload): void {
    preview(this.overlays, upload);
  }

  /** The chosen payment mode. The one in the draft is known before the list has loaded. */
  private get mode(): PaymentMode | undefined {
    const id = this.record_payment_form.getRawValue().mode_of_payment;
    return [...this.paymentModes.rows(), this.restoredDraft?.mode].find(mode => mode?._id === id);
  }
  /** The fields that all payment records have. */
  get commonFields() {
    const { amnt_transfered, ref_number } = this.record_payment_form.getRawValue();
    const { _id, payment_mode_name } = this.mode!;
    return {
      amount: amnt_transfered!,
      paymentModeName: payment_mode_name,
      paymentModeId: _id,
      referenceNumber: ref_number ?? '',
      media: this.uploadedDocs.sent.map(proofOf),
    };
  }

  /** Handles a tap on the submit button. `record` runs once the form is valid, and never twice at the same time. */
  async submit(record: () => Promise<void>): Promise<void> {
    if (this.sending.isBusy()) return;
    const shownPayment = this.earlierPayment();
    await this.sending.send(async () => {
      // The list preselects the usual payment mode when it has loaded.
      if (!this.record_payment_form.value.mode_of_payment) await this.waiting.send(this.paymentModesLoaded);
      if (!validateForm(this.record_payment_form, this.page)) return;
      await this.lostPaymentCheck;
      // If the user learns only now that the last payment was recorded, they may not want to send a second one.
      if (this.earlierPayment() !== shownPayment) return this.sending.failure.set(translate('sent-before'));
      // The record needs the proofs that the user has picked. Until they are uploaded, the user can still remove them or change the form.
      await this.uploadedDocs.settled();
      if (this.waiting.isDestroyed) return;
      if (this.uploadedDocs.hasFailed) return this.sending.failure.set(translate('some-files-were-not-uploaded'));
      if (!validateForm(this.record_payment_form, this.page)) return;
      this.isSending.set(true);
      await record();
    });
    this.isSending.set(false);
  }
  /** Returns true once the payment is recorded. */
  async send(body: () => S, post: (body: S) => Observable<unknown>): Promise<boolean> {
    const sent = await this.once.send(body(), post);
    // The phone may close the app while the question shows.
    if (sent) this.draft.remove();
    if (sent?.isOther)
      await this.overlays.ask({ title: translate('sent-before'), text: translate('sent-before-text'), yes: translate('Ok') });
    return !!sent;
  }
}

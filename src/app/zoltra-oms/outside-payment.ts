import { ElementRef, inject, signal } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { FormBuilder, Validators } from '@angular/forms';
import { filter, map, merge, type Observable, type Subscription, tap } from 'rxjs';
import { dayAt, keptDay } from '@app/core/dates';
import { Draft } from '@app/core/draft';
import { entriesOf } from '@app/core/entries';
import { Overlays } from '@app/core/overlays';
import { PagePatience } from '@app/core/patience';
import { Sending } from '@app/core/sending';
import { type Arrivals, type Identified, SentOnce } from '@app/core/sent-once';
import { isDropped, serverMessage } from '@app/core/server-message';
import { type Upload, type Uploaded, Uploads } from '@app/core/uploads';
import { WayOut } from '@app/core/way-out';
import { WholeList } from '@app/core/whole-list';
import { translate } from '@app/core/words';
import type { PaymentMode } from '@app/records/lists';
import { OrdersService } from '@app/services/orders.service';
import { WebService } from '@app/services/web.service';
import { isRight } from '@app/ui/first-error';
import { preview, proofOf } from './proof';

interface Ways<S, R, K extends keyof S> extends Arrivals<S, R, K> {
  /** The kind of record, under which an unanswered one is remembered. */
  name: string;
  /** Narrows the ways to pay to those of one kind of record. */
  modes?: 'Order';
}

/** What was typed and not sent. */
interface Kept {
  values: { mode_of_payment?: string | null };
  files: Uploaded[];
  mode?: PaymentMode;
}

/**
 * A payment that was made outside the app, and that must be on record only once: the form, its proofs and the sending. `ui` is
 * `app-outside-payment`; what the payment is for, and what comes after it, is the page's:
 *
 *   readonly payment = new OutsidePayment<Body, Row, 'amount'>({ name: 'RecordPayment', lasting: ['amount'], latest: () => …, isSame: (row, sent) => … });
 *   ngOnInit: this.payment.begin(orderId, due);   ngOnDestroy: this.payment.leave();
 *   await this.payment.submit(async () => { if (await this.payment.send(() => this.body(), this.pay.save)) await this.payment.done(); });
 */
export class OutsidePayment<S, R extends Identified & { amount?: number }, K extends keyof S> {
  private readonly orders = inject(OrdersService);
  private readonly web = inject(WebService);
  private readonly overlays = inject(Overlays);
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly record_payment_form = inject(FormBuilder).group({
    payment_initiation_date: [keptDay(dayAt()) as string | null, Validators.required],
    amnt_transfered: [null as number | null, Validators.required],
    mode_of_payment: ['', Validators.required],
    ref_number: [''],
  });
  /** What went through the gateway is on record by itself, and refused here. */
  readonly paymentModes = new WholeList<PaymentMode>(() =>
    this.orders.getPaymentModes(this.ways.modes).pipe(
      map(modes => entriesOf(modes).filter(({ payment_mode_name }) => payment_mode_name !== 'Payment Gateway')),
      tap(modes => this.suggest(modes)),
    ),
  );
  private readonly listed = toObservable(this.paymentModes.state).pipe(filter(state => state !== 'first'));
  readonly uploadedDocs = new Uploads(form => this.web.fileUpload(form));
  readonly way = new WayOut();
  readonly waiting = new PagePatience();
  /** A payment that was made can't lie ahead. */
  readonly maxDate = new Date();
  readonly sending = new Sending({
    waiting: this.waiting,
    say: failure => (isDropped(failure) ? translate('payment-is-recorded-once') : serverMessage(failure)),
  });
  /** All of it, proofs and all: nothing that is changed now would go with it. */
  readonly isUnderWay = signal(false);
  /** What was sent last time and has arrived since. */
  readonly before = signal<R | undefined>(undefined);
  /** The form came back as its user left it. */
  readonly isRestored = signal(false);
  private once!: SentOnce<S, R, K>;
  private looking?: Promise<void>;
  private draft!: Draft<Kept>;
  private keeping?: Subscription;
  private kept?: Kept;
  /** As the form opened. */
  private start = {};

  constructor(private readonly ways: Ways<S, R, K>) {}

  /** `about`: what is paid. `due`: what is open of it, where that is known. */
  begin(about: string, due = 0): void {
    const { amnt_transfered } = this.record_payment_form.controls;
    amnt_transfered.setValue(due || null);
    // The last bit of a debt may be less than 1.
    amnt_transfered.addValidators(Validators.min(due > 0 ? Math.min(1, due) : 1));
    this.once = new SentOnce(this.ways.name, about, this.ways, this.waiting);
    this.draft = new Draft(this.ways.name, about);
    this.start = this.record_payment_form.getRawValue();
    this.keep();
    // What has arrived isn't offered a second time; as long as nobody knows, sending looks for it first.
    if (!this.isUnsure) return this.restore();
    this.looking = this.once.arrived().then(
      payment => {
        this.before.set(payment);
        if (!payment) this.restore();
        else if (this.isUntouched) this.draft.drop();
      },
      () => this.restore(),
    );
  }
  /** Most are bank transfers. */
  private suggest(modes: PaymentMode[]): void {
    const mode_of_payment = modes.find(mode => mode.payment_mode_name === 'Bank transfer')?._id ?? '';
    this.start = { ...this.start, mode_of_payment };
    if (!this.record_payment_form.value.mode_of_payment) this.record_payment_form.patchValue({ mode_of_payment });
  }
  leave(): void {
    this.waiting.leave();
    // A proof that is still on its way belongs to what was typed.
    void this.uploadedDocs.settled().then(() => this.keeping?.unsubscribe());
  }
  /** It is on record, or needn't be. */
  done(result?: unknown): Promise<boolean> {
    this.keeping?.unsubscribe();
    this.draft.drop();
    return this.way.done(result);
  }

  private get isUntouched(): boolean {
    return !this.record_payment_form.dirty && !this.uploadedDocs.all().length;
  }
  private keep(): void {
    const { record_payment_form: form, uploadedDocs: files } = this;
    this.keeping = merge(form.valueChanges, files.changed).subscribe(() => {
      if (!this.isUntouched || this.isRestored()) this.draft.keep({ values: form.getRawValue(), files: files.sent, mode: this.mode });
    });
  }
  /** Brings back what was typed last time, unless the user has begun anew. */
  private restore(): void {
    const { record_payment_form: form, uploadedDocs: files } = this;
    const kept = this.draft.read();
    if (!kept || !this.isUntouched) return;
    this.kept = kept;
    form.patchValue(kept.values);
    files.restore(kept.files);
    this.isRestored.set(true);
  }
  startAgain(): void {
    this.uploadedDocs.clear();
    this.record_payment_form.reset(this.start);
    this.draft.drop();
    this.isRestored.set(false);
  }

  /** It may be on record although nobody heard of it. */
  get isUnsure(): boolean {
    return this.once.isUnsure;
  }
  previewFile(upload: Upload): void {
    preview(this.overlays, upload);
  }

  /** How it was paid. One that was chosen last time is known before the list has come. */
  private get mode(): PaymentMode | undefined {
    const id = this.record_payment_form.getRawValue().mode_of_payment;
    return [...this.paymentModes.rows(), this.kept?.mode].find(mode => mode?._id === id);
  }
  /** What every such record says. */
  get made() {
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

  /** A tap on the button: `record` runs once the form is right, and never twice at a time. */
  async submit(record: () => Promise<void>): Promise<void> {
    if (this.sending.isBusy()) return;
    const before = this.before();
    await this.sending.send(async () => {
      // The list brings the usual way to pay.
      if (!this.record_payment_form.value.mode_of_payment) await this.waiting.answer(this.listed);
      if (!isRight(this.record_payment_form, this.page)) return;
      await this.looking;
      // Whoever learns only now that the last one has arrived may not mean a second one.
      if (this.before() !== before) return this.sending.failure.set(translate('sent-before'));
      // A proof that the user has picked belongs to the record. Until it is there they can still take it out, or write something else.
      await this.uploadedDocs.settled();
      if (this.waiting.isOver) return;
      if (this.uploadedDocs.hasFailed) return this.sending.failure.set(translate('some-files-were-not-uploaded'));
      if (!isRight(this.record_payment_form, this.page)) return;
      this.isUnderWay.set(true);
      await record();
    });
    this.isUnderWay.set(false);
  }
  /** True once it is on record. */
  async send(body: () => S, post: (body: S) => Observable<unknown>): Promise<boolean> {
    const sent = await this.once.send(body(), post);
    if (sent?.isOther)
      await this.overlays.ask({ title: translate('sent-before'), text: translate('sent-before-text'), yes: translate('Ok') });
    return !!sent;
  }
}

import { computed, Directive, ElementRef, inject, type OnDestroy, type Signal, signal } from '@angular/core';
import { type AbstractControl, FormBuilder, type FormGroup } from '@angular/forms';
import { NavController } from '@ionic/angular/nav-controller';
import { EMPTY, map, merge, type Observable, type Subscription, tap } from 'rxjs';
import type { PortsByMode } from '@app/common/ports-by-mode';
import { changesOf } from '@app/core/changes';
import type { Draft } from '@app/core/draft';
import { entriesOf } from '@app/core/entries';
import { countryName } from '@app/core/names';
import { Overlays } from '@app/core/overlays';
import { orElse, PendingRequest } from '@app/core/pending-request';
import { Sending } from '@app/core/sending';
import { serverMessage } from '@app/core/server-message';
import type { Uploaded, Uploads } from '@app/core/uploads';
import type { PageExit } from '@app/core/page-exit';
import { WholeList } from '@app/core/whole-list';
import { translate } from '@app/core/words';
import type { Country, Currency, Port, Unit } from '@app/records/lists';
import type { SalesDocumentRecord } from '@app/records/market';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { RequirementsService } from '@app/services/requirements.service';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { showFirstError } from '@app/ui/first-error';
import type { SelectionChange } from '@app/ui/select.component';

/** The draft of a form: only what the user has entered. */
export interface FormDraft {
  values: Record<string, unknown>;
  files?: Uploaded[];
  tabs?: string;
}

type FormInput = Pick<FormDraft, 'values' | 'files'>;

/** The longest text in the fields for descriptions and terms. */
export const MAX_TEXT_LENGTH = 2400;

/** The base of the forms with which businesses trade, such as those for requirements and products. */
@Directive()
export abstract class TradeForm implements OnDestroy {
  protected readonly _aws = inject(AwsEventService);
  protected readonly nav = inject(NavController);
  protected readonly overlays = inject(Overlays);
  protected readonly requirements = inject(RequirementsService);
  protected readonly util = inject(UtilService);
  protected readonly web = inject(WebService);
  protected readonly fb = inject(FormBuilder).nonNullable;
  protected readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  abstract readonly form: FormGroup;
  abstract readonly exit: PageExit;
  /** The name of the page in analytics events. */
  abstract readonly name: string;
  /** The heading of the form. It also names the form in error messages that appear after the user has left. */
  abstract get heading(): string;
  protected draft?: Draft<FormDraft>;
  readonly uploads?: Uploads;
  /** The port fields, whose values must suit the mode of shipment. */
  protected readonly ports?: PortsByMode;

  readonly countryName = countryName;
  readonly limit = MAX_TEXT_LENGTH;
  readonly minDate = new Date();
  /** These two wait for `restart()`, because not every form needs them. */
  readonly incotermList = new WholeList(() => this.requirements.getIncoterm('incoterm')).waitForRestart();
  readonly modeOfShipList = new WholeList(() => this.web.getModeOfShipment()).waitForRestart();

  /** Set by the first attempt to send. From then on, every invalid field shows its error. */
  readonly submitted = signal(false);
  readonly waiting = new PendingRequest();
  readonly saving = new Sending({
    waiting: this.waiting,
    // On another page, the user needs the heading to know which form has failed.
    messageFor: failure => (this.isFormClosed ? `${translate(this.heading)}: ` : '') + serverMessage(failure),
  });
  /** The uploads are finished and the form itself is being sent, so further changes would not be included. */
  readonly isSubmitting = computed(() => this.saving.isBusy() && !this.uploads?.isSending);
  /** The form was filled in from a draft. */
  readonly isRestored = signal(false);

  private isSent = false;
  private isFormClosed = false;
  private draftSubscription?: Subscription;
  /** The start values, to find out what the user has changed. */
  private initialInput: FormInput = { values: {} };

  ngOnDestroy(): void {
    this.isFormClosed = true;
    this.draftSubscription?.unsubscribe();
    this.saveDraft();
  }

  /** The business's latest proposal, quotation or enquiry that matches `isLike`, to fill in a new form. */
  protected lastSent(isLike: (answer: SalesDocumentRecord) => boolean): Observable<SalesDocumentRecord | undefined> {
    const sent = this.requirements.getMyProposalAndEnquiry({ skip: 0, limit: 10 });
    return orElse(sent, undefined).pipe(map(answer => entriesOf(answer?.my_proposals_inquiry).find(isLike)));
  }

  // Drafts

  /** Restores the draft over the start values, and saves all further changes to it. */
  protected restore(draft: Draft<FormDraft>): FormDraft | undefined {
    this.draft = draft;
    this.initialInput = this.typed;
    const kept = draft.read();
    if (kept) {
      this.form.patchValue(kept.values);
      if (kept.files) {
        this.uploads?.clear();
        this.uploads?.restore(kept.files);
      }
      this.form.markAsDirty();
      this.isRestored.set(true);
    }
    const files: Observable<void> = this.uploads?.changed ?? EMPTY;
    this.draftSubscription ??= merge(this.form.valueChanges, files.pipe(tap(() => this.form.markAsDirty()))).subscribe(() =>
      this.saveDraft(),
    );
    return kept;
  }
  protected saveDraft(): void {
    if (this.isSent || !this.form.dirty) return;
    const { values, files } = this.typed;
    this.draft?.save({
      values: changesOf(values, this.initialInput.values),
      ...changesOf({ files }, this.initialInput),
      tabs: this.currentStep?.(),
    });
  }
  private get typed(): FormInput {
    return { values: this.form.getRawValue() as FormInput['values'], files: this.uploads?.sent };
  }
  /** The current step, in forms with several. */
  readonly currentStep?: Signal<string>;

  protected discardDraft(): void {
    this.uploads?.clear();
    this.ports?.forget();
    this.form.reset();
    this.form.markAsPristine();
    this.draft?.remove();
    this.isRestored.set(false);
    this.submitted.set(false);
    this.saving.failure.set('');
  }

  // Pickers

  /** Sets a picked value and marks the control as dirty, as if the user had typed it. */
  protected setPicked(control: AbstractControl, value: unknown): void {
    control.markAsDirty();
    control.setValue(value);
  }
  async showUnit(control: AbstractControl<Unit | null>): Promise<void> {
    const unit = await this.overlays.modal<Unit>('UnitListPage');
    if (unit) this.setPicked(control, unit);
  }
  async showCurrency(control: AbstractControl<Currency | null>): Promise<void> {
    const currency = await this.overlays.modal<Currency>('CurrencyPage', { chosen: control.value });
    if (currency) this.setPicked(control, currency);
  }
  /** Lets the user pick a port of the given countries, or of all if there are none. For air freight the list has airports. */
  protected pickPort(heading: string, country: readonly (Country | null)[], modeOfShip?: string): Promise<Port | undefined> {
    return this.overlays.modal<Port>('PortListPage', { heading, country, modeOfShip });
  }
  protected modeName(id?: string | null): string | undefined {
    return this.modeOfShipList.rows().find(mode => mode._id === id)?.category_name;
  }
  changeMode({ before, now }: SelectionChange): void {
    if (this.ports?.change(this.modeName(before), this.modeName(now))) void this.util.presentToast(translate('choose-ports-again'));
  }

  // Sending

  /** Shows the message and scrolls to the first invalid field. `step`: the visible part of the form. */
  protected showValidationError(message: string, step: AbstractControl = this.form): void {
    this.submitted.set(true);
    step.markAllAsTouched();
    showFirstError(this.page);
    void this.util.presentToast(translate(message));
  }

  /** Waits for the running uploads. False if some have failed: the user can then retry or remove them. */
  protected async waitForUploads(): Promise<boolean> {
    await this.saving.send(async () => this.uploads?.settled());
    if (!this.uploads?.hasFailed) return true;
    void this.util.presentToast(translate('Some files were not uploaded. Try again or remove them.'));
    return false;
  }

  /** Sends the form. Undefined after a failure, which `saving` has shown to the user. The input stays. */
  protected async send<T>(sending: Promise<T | undefined>): Promise<{ answer?: T; isFormClosed: boolean } | undefined> {
    this.saveDraft();
    return this.saving.send(async () => {
      const answer = await sending;
      this.isSent = true;
      this.draft?.remove();
      return { answer, isFormClosed: this.isFormClosed };
    });
  }
}

/** Whether a quantity has more than six digits before its decimals. */
export const isTooLarge = (quantity: number | null | undefined): boolean => (quantity ?? 0) >= 1_000_000;

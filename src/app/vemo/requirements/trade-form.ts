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
import { orElse, Patience } from '@app/core/patience';
import { Sending } from '@app/core/sending';
import { serverMessage } from '@app/core/server-message';
import type { Uploaded, Uploads } from '@app/core/uploads';
import type { WayOut } from '@app/core/way-out';
import { WholeList } from '@app/core/whole-list';
import { translate } from '@app/core/words';
import type { Country, Currency, Port, Unit } from '@app/records/lists';
import type { SalesDocumentRecord } from '@app/records/market';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { RequirementsService } from '@app/services/requirements.service';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { showFirstError } from '@app/ui/first-error';
import { nextField } from '@app/ui/next-field';
import type { Change } from '@app/ui/select.component';

/** What is kept of a form that was not sent: what its user has typed, and no more. */
export interface Kept {
  values: Record<string, unknown>;
  files?: Uploaded[];
  tabs?: string;
}

type Typed = Pick<Kept, 'values' | 'files'>;

/** The longest text that a requirement or an answer to one may have. */
export const LONGEST = 2400;

/** What the forms share with which a business asks for goods, offers them or enquires about them. */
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
  abstract readonly way: WayOut;
  /** The page's name in reports. */
  abstract readonly name: string;
  /** The heading of the form, which names it to a user who has gone on. */
  abstract get heading(): string;
  protected draft?: Draft<Kept>;
  readonly uploads?: Uploads;
  /** Those that go with the mode of shipment. */
  protected readonly ports?: PortsByMode;

  readonly countryName = countryName;
  readonly nextField = nextField;
  readonly limit = LONGEST;
  readonly minDate = new Date();
  /** Not every form offers these two. */
  readonly incotermList = new WholeList(() => this.requirements.getIncoterm('incoterm')).later();
  readonly modeOfShipList = new WholeList(() => this.web.getModeOfShipment()).later();

  /** From the first try to send on, every field says what it misses. */
  readonly submitted = signal(false);
  readonly waiting = new Patience();
  readonly saving = new Sending({
    waiting: this.waiting,
    // Whoever has gone on reads what it is about.
    say: failure => (this.isGone ? `${translate(this.heading)}: ` : '') + serverMessage(failure),
  });
  /** All of it, files and all: nothing that is changed now would go with it. */
  readonly isUnderWay = computed(() => this.saving.isBusy() && !this.uploads?.isSending);
  /** The form came back as its user left it. */
  readonly isRestored = signal(false);

  private isSent = false;
  private isGone = false;
  private keeping?: Subscription;
  /** How the form was filled. */
  private begun: Typed = { values: {} };

  ngOnDestroy(): void {
    this.isGone = true;
    this.keeping?.unsubscribe();
    this.keep();
  }

  /** The newest of what the business has sent about requirements, for a form that begins like it. */
  protected lastSent(isLike: (answer: SalesDocumentRecord) => boolean): Observable<SalesDocumentRecord | undefined> {
    const sent = this.requirements.getMyProposalAndEnquiry({ skip: 0, limit: 10 });
    return orElse(sent, undefined).pipe(map(answer => entriesOf(answer?.my_proposals_inquiry).find(isLike)));
  }

  // What was typed outlives the form

  /** Puts what was written last time over what the form is filled with, and keeps what is written from now on. */
  protected restore(draft: Draft<Kept>): Kept | undefined {
    this.draft = draft;
    this.begun = this.typed;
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
    this.keeping ??= merge(this.form.valueChanges, files.pipe(tap(() => this.form.markAsDirty()))).subscribe(() => this.keep());
    return kept;
  }
  protected keep(): void {
    if (this.isSent || !this.form.dirty) return;
    const { values, files } = this.typed;
    this.draft?.keep({ values: changesOf(values, this.begun.values), ...changesOf({ files }, this.begun), tabs: this.tabs?.() });
  }
  private get typed(): Typed {
    return { values: this.form.getRawValue() as Typed['values'], files: this.uploads?.sent };
  }
  /** The step in which the user is, where there are several. */
  readonly tabs?: Signal<string>;

  /** What was typed goes, and the form is as it opened. */
  protected forget(): void {
    this.uploads?.clear();
    this.ports?.forget();
    this.form.reset();
    this.form.markAsPristine();
    this.draft?.drop();
    this.isRestored.set(false);
    this.submitted.set(false);
    this.saving.failure.set('');
  }

  // What is picked

  /** Takes over what was picked, as if it had been typed. */
  protected take(control: AbstractControl, value: unknown): void {
    control.markAsDirty();
    control.setValue(value);
  }
  async showUnit(control: AbstractControl<Unit | null>): Promise<void> {
    const unit = await this.overlays.modal<Unit>('UnitListPage');
    if (unit) this.take(control, unit);
  }
  async showCurrency(control: AbstractControl<Currency | null>): Promise<void> {
    const currency = await this.overlays.modal<Currency>('CurrencyPage', { chosen: control.value });
    if (currency) this.take(control, currency);
  }
  /** A port of some countries, of all if there are none: an airport when the goods fly. */
  protected pickPort(heading: string, country: readonly (Country | null)[], modeOfShip?: string): Promise<Port | undefined> {
    return this.overlays.modal<Port>('PortListPage', { heading, country, modeOfShip });
  }
  protected modeName(id?: string | null): string | undefined {
    return this.modeOfShipList.rows().find(mode => mode._id === id)?.category_name;
  }
  changeMode({ before, now }: Change): void {
    if (this.ports?.change(this.modeName(before), this.modeName(now))) void this.util.presentToast(translate('choose-ports-again'));
  }

  // Sending

  /** Says what is missing, and shows where. `step`: the part of the form that is in sight. */
  protected refuse(message: string, step: AbstractControl = this.form): void {
    this.submitted.set(true);
    step.markAllAsTouched();
    showFirstError(this.page);
    void this.util.presentToast(translate(message));
  }

  /** Waits for the files that are still on their way. Those that failed are for the user to decide on. */
  protected async filesAreThere(): Promise<boolean> {
    await this.saving.send(async () => this.uploads?.settled());
    if (!this.uploads?.hasFailed) return true;
    void this.util.presentToast(translate('Some files were not uploaded. Try again or remove them.'));
    return false;
  }

  /** Nothing when it was refused: the user has read why, and all they wrote is still there. */
  protected async send<T>(sending: Promise<T | undefined>): Promise<{ answer?: T; isGone: boolean } | undefined> {
    this.keep();
    return this.saving.send(async () => {
      const answer = await sending;
      this.isSent = true;
      this.draft?.drop();
      return { answer, isGone: this.isGone };
    });
  }
}

/** A quantity that no form takes: more than six digits before its decimals. */
export const isTooLarge = (quantity: number | null | undefined): boolean => (quantity ?? 0) >= 1_000_000;

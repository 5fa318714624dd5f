import {
  type AfterViewInit,
  booleanAttribute,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  type OnDestroy,
  type OnInit,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { NgTemplateOutlet } from '@angular/common';
import { FormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { defer, type Observable, of } from 'rxjs';
import { countDown } from '@app/core/countdown';
import type { Sum } from '@app/core/money';
import { lastFour } from '@app/core/numbers';
import { Overlays } from '@app/core/overlays';
import { PagePendingRequest } from '@app/core/pending-request';
import { isCodeWrong, isDropped, notPaidMessage, serverMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { OtpPhoneNumber } from '@app/services/otp-phone-number';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { UtilService } from '@app/services/util.service';
import { ActComponent } from './act.component';
import { AgainComponent } from './again.component';
import { BusyComponent } from './busy.component';
import { CodeFieldComponent } from './code-field.component';
import { CommitmentComponent } from './commitment.component';
import { DialogComponent } from './dialog.component';
import { type Fact, FactsComponent } from './facts.component';
import { HeadComponent } from './head.component';
import { OutcomeComponent } from './outcome.component';

/**
 * Confirms something binding, such as a payment or an order, with a one-time code. It shows the amounts and the other
 * party, then an alert if there is one, the code field, the facts, and any other content. Typing the last digit submits
 * the code. It fills a modal, or is a small dialog with `look="dialog"`.
 *
 *   <app-code-dialog
 *     [title]="'pay-request' | notTranslate"
 *     [sums]="[{ amount: 1720, currency: 'USD' }]"
 *     [whom]="'You pay {name}' | notTranslate: { name }"
 *     [yes]="'pay' | notTranslate"
 *     [sendCode]="sendCode"  sends a new code: () => Observable
 *     [confirm]="confirm"  submits the code: (code: string) => Observable
 *     [findLostResult]="find"  for money and new orders, checks whether a failed `confirm` went through: () => Observable
 *     (done)="paid($event)"
 *     (closed)="dismiss()"
 *   />
 */
@Component({
  selector: 'app-code-dialog',
  imports: [
    ActComponent,
    AgainComponent,
    BusyComponent,
    CodeFieldComponent,
    CommitmentComponent,
    DialogComponent,
    FactsComponent,
    FormsModule,
    HeadComponent,
    IonContent,
    NgTemplateOutlet,
    NotTranslatePipe,
    OutcomeComponent,
  ],
  host: { '[attr.title]': 'null' },
  styles: `
    :host {
      display: contents;
    }
    .to {
      margin: 12px 0 8px;
    }
    .link {
      margin-inline-end: 16px;
    }
    app-code-field,
    app-facts {
      color: var(--zg-ink);
    }
  `,
  template: `
    <ng-template #body>
      <app-commitment [commitment]="{ sums: sums(), whom: whom() }" />
      <ng-content select="[role=alert]" />
      @if (length()) {
        <p class="to">{{ sentTo }}</p>
        <app-code-field
          [length]="length()"
          [ngModel]="code()"
          [disabled]="isBusy()"
          [wrong]="codeError()"
          (ngModelChange)="setCode($event)"
          (complete)="submit()"
          (keydown.enter)="submit()"
        />
        <app-again [timeLeft]="timeLeft()" [disabled]="isSendingCode() || isBusy()" (resend)="requestCode()" />
        @if (sentCount() > 1) {
          @if (!phoneNumber()) {
            <button class="link" type="button" (click)="phone.change()">{{ 'change-phone-number' | notTranslate }}</button>
          }
          <button class="link" type="button" (click)="help()">{{ 'No code? Get help' | notTranslate }}</button>
        }
      }
      <app-facts [facts]="facts()" />
      <ng-content />
    </ng-template>
    <ng-template #outcome><app-outcome [sending]="this" /></ng-template>

    @if (look() === 'dialog') {
      <app-dialog [title]="title()">
        <ng-container [ngTemplateOutlet]="body" />
        <ng-container [ngTemplateOutlet]="outcome" />
        <button class="btn line" type="button" data-way-out [disabled]="isBusy()" (click)="leave()">{{ 'cancel' | notTranslate }}</button>
        <button class="btn" type="button" [class.bad]="!length()" [appBusy]="isBusy()" [disabled]="!canSubmit()" (click)="submit()">
          {{ yes() }}
        </button>
      </app-dialog>
    } @else {
      <app-head leave="cross" [title]="title()" [back]="() => leave()" />
      <ion-content>
        <div class="ask"><ng-container [ngTemplateOutlet]="body" /></div>
      </ion-content>
      <app-act>
        <ng-container [ngTemplateOutlet]="outcome" />
        <button class="btn" type="button" [appBusy]="isBusy()" [disabled]="!canSubmit()" (click)="submit()">{{ yes() }}</button>
      </app-act>
    }
  `,
})
export class CodeDialogComponent<T> implements OnInit, AfterViewInit, OnDestroy {
  readonly look = input<'page' | 'dialog'>('page');
  readonly title = input.required<string>();
  /** The amounts, one for each currency. */
  readonly sums = input<readonly Sum[]>([]);
  /** "You buy from Nilgiri Exports" */
  readonly whom = input<string | null>();
  /** Goods, costs, terms and deadline. */
  readonly facts = input<readonly Fact[]>([]);
  /** The phone number that receives the code, if it isn't the user's own. */
  readonly phoneNumber = input<string | null>();
  /** The number of digits. With 0 there is no code: the dialog only asks whether the user is sure, as before a deletion. */
  readonly length = input(4);
  /** The text of the confirm button: a verb. */
  readonly yes = input.required<string>();
  /** False while the terms that the user agrees to are still loading. */
  readonly isReady = input(true);
  /** Disables the button until the last digit is typed. Otherwise a code that is too short is refused with a message. */
  readonly waitsForCode = input(false, { transform: booleanAttribute });
  readonly sendCode = input.required<() => Observable<unknown>>();
  readonly confirm = input.required<(code: string) => Observable<T>>();
  /** Checks after a failure whether `confirm` went through anyway: emits the response that was lost, or undefined. */
  readonly findLostResult = input<() => Observable<T | undefined>>();
  /** An earlier attempt may have gone through, so `findLostResult` runs before `confirm`. */
  readonly isResultUnknown = input(false);
  /** No code has been sent yet, so the dialog requests the first one itself. */
  readonly sendsFirstCode = input(false, { transform: booleanAttribute });
  /** The toast after a new code was sent. */
  readonly sentText = input('');

  readonly done = output<T>();
  /** The user cancelled. True if the action may have gone through although no response arrived. */
  readonly closed = output<boolean>();

  /** The code doesn't arrive, and the user opens the help page. */
  readonly helpOpened = output();
  /** Called when no response arrived and the result is unknown. Without it the error shows, and the user may try again. */
  readonly handleNoResponse = input<() => unknown>();

  private readonly codeField = viewChild(CodeFieldComponent);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly phone = inject(OtpPhoneNumber);
  readonly waiting = new PagePendingRequest();
  readonly code = signal('');
  readonly codeError = signal('');
  /** Why the action failed although the code was right. */
  readonly failure = signal('');
  readonly isBusy = signal(false);
  readonly isSendingCode = signal(false);
  private readonly isCodeSent = signal(true);
  /** The time until a new code can be requested. */
  readonly timeLeft = signal('');
  readonly canSubmit = computed(() => this.isReady() && (!this.waitsForCode() || this.code().length === this.length()));
  private modal: HTMLIonModalElement | null = null;
  private codeRequest?: Promise<void>;
  private endCountdown?: () => void;
  protected readonly sentCount = signal(0);

  help(): void {
    this.helpOpened.emit();
    void this.overlays.modal('HelpSupportPage');
  }

  ngOnInit(): void {
    this.waiting.isUnsure.set(this.isResultUnknown());
    this.modal = this.host.closest('ion-modal');
    // Only the page itself dismisses the modal without a role. The back button or a swipe has one and may be refused.
    if (this.modal) this.modal.canDismiss = (_, role) => Promise.resolve(!role || this.canClose());
    if (!this.length()) return;
    this.isCodeSent.set(!this.sendsFirstCode());
    if (this.sendsFirstCode()) this.requestCode();
    else this.startCountdown();
  }
  ngAfterViewInit(): void {
    const focusCode = () => this.codeField()?.focus();
    // Nothing inside a modal can take the focus until its opening animation has ended.
    if (this.modal) this.modal.addEventListener('ionModalDidPresent', focusCode, { once: true });
    else focusCode();
  }
  ngOnDestroy(): void {
    this.endCountdown?.();
    // What replaces this dialog in the modal can be closed freely.
    if (this.modal) this.modal.canDismiss = true;
  }

  get sentTo(): string {
    if (!this.isCodeSent()) return translate(this.isSendingCode() ? 'We are sending you a code.' : 'No code has been sent yet.');
    const own = lastFour(storage.record('user_cred')?.user_phone_number?.phone_number);
    const end = lastFour(this.phoneNumber()) || own;
    if (!end) return translate('We sent a code to your phone.');
    const isOther = own && end !== own;
    return translate(
      isOther ? 'We sent a code to the phone ending {end}, not to your usual one.' : 'We sent a code to the phone ending {end}.',
      { end },
    );
  }

  setCode(code: string): void {
    this.code.set(code);
    this.codeError.set('');
    this.failure.set('');
  }

  private startCountdown(): void {
    this.endCountdown?.();
    this.sentCount.update(sent => sent + 1);
    this.endCountdown = countDown(Date.now() + 30_000, left => this.timeLeft.set(left));
  }
  requestCode(): void {
    if (!this.isSendingCode()) this.codeRequest = this.sendNewCode();
  }
  private async sendNewCode(): Promise<void> {
    const typed = this.code();
    this.isSendingCode.set(true);
    this.failure.set('');
    try {
      if ((await this.waiting.send(this.sendCode()())) === undefined) return;
      this.isCodeSent.set(true);
      this.startCountdown();
      // The new code makes the old one invalid, so a fully typed old code is cleared.
      if (typed.length === this.length() && this.code() === typed && !this.isBusy()) this.setCode('');
      if (this.sentText()) void this.util.presentToast(this.sentText());
    } catch (failure) {
      this.showError(serverMessage(failure), false);
    } finally {
      this.isSendingCode.set(false);
    }
  }

  async submit(): Promise<void> {
    if (this.isBusy() || !this.canSubmit()) return;
    const code = this.code();
    if (!code && this.length()) return this.codeField()?.focus();
    if (code.length !== this.length()) return this.showError(translate('Enter Valid OTP'));
    this.isBusy.set(true);
    this.codeError.set('');
    this.failure.set('');
    try {
      await this.codeRequest;
      const answer = await this.waiting.sendOrFind(
        defer(() => this.confirm()(code)),
        this.findLostResult() ?? (() => of(undefined)),
      );
      if (answer !== undefined) this.done.emit(answer);
    } catch (failure) {
      this.isBusy.set(false);
      const handleNoResponse = this.handleNoResponse();
      if (isDropped(failure) && handleNoResponse) handleNoResponse();
      else this.showError(this.reasonOf(failure), !!this.length() && isCodeWrong(failure));
    }
  }
  /** If `findLostResult` showed that the payment did not go through, the message can say that no money has moved. */
  private reasonOf(failure: unknown): string {
    const isKnown = !!this.findLostResult() && !!this.sums().length && !this.waiting.isUnsure();
    return isKnown ? notPaidMessage(failure) : serverMessage(failure);
  }
  private showError(text: string, isAboutCode = true): void {
    if (isAboutCode) this.codeError.set(text);
    else this.failure.set(text);
  }

  /** Whether the back button or a swipe may close the modal. If the result is unknown, it stays open and `closed` is emitted. */
  private canClose(): boolean {
    if (this.isBusy()) return false;
    const isUnsure = this.waiting.isUnsure();
    if (isUnsure) this.leave();
    return !isUnsure;
  }
  leave(): void {
    if (!this.isBusy()) this.closed.emit(this.waiting.isUnsure());
  }
}

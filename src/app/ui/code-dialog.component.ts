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
import { waitAfter } from '@app/core/code-wait';
import { countDown } from '@app/core/countdown';
import type { Sum } from '@app/core/money';
import { Overlays } from '@app/core/overlays';
import { PagePatience } from '@app/core/patience';
import { isCodeWrong, isDropped, moneyMessage, serverMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { CodePhone } from '@app/services/code-phone';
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
 * What binds the business is confirmed with a code: what it is, how much, with whom, and directly below it the code. The
 * particulars follow, then what else stands in it; only an alert stands above the code. The last digit sends it. It fills a
 * modal, or is a dialog with `look="dialog"`.
 *
 *   <app-code-dialog
 *     [title]="'pay-request' | notTranslate"
 *     [sums]="[{ amount: 1720, currency: 'USD' }]"
 *     [whom]="'You pay {name}' | notTranslate: { name }"
 *     [yes]="'pay' | notTranslate"
 *     [send]="send"        sends a new code: () => Observable
 *     [confirm]="confirm"  does it: (code: string) => Observable
 *     [find]="find"        for money and new orders, whether it was done although that failed: () => Observable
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
      <app-commitment [about]="{ sums: sums(), whom: whom() }" />
      <ng-content select="[role=alert]" />
      @if (length()) {
        <p class="to">{{ sentTo }}</p>
        <app-code-field
          [length]="length()"
          [ngModel]="code()"
          [disabled]="isBusy()"
          [wrong]="wrong()"
          (ngModelChange)="type($event)"
          (complete)="submit()"
          (keydown.enter)="submit()"
        />
        <app-again [left]="left()" [disabled]="isSending() || isBusy()" (asked)="ask()" />
        @if (sent() > 1) {
          @if (!to()) {
            <button class="link" type="button" (click)="phone.change()">{{ 'change-phone-number' | notTranslate }}</button>
          }
          <button class="link" type="button" (click)="help()">{{ 'No code? Get help' | notTranslate }}</button>
        }
      }
      <app-facts [facts]="facts()" />
      <ng-content />
    </ng-template>
    <ng-template #outcome><app-outcome [of]="this" /></ng-template>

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
  /** How much it is about: a sum for each currency. */
  readonly sums = input<readonly Sum[]>([]);
  /** "You buy from Nilgiri Exports" */
  readonly whom = input<string | null>();
  /** Goods, costs, terms, and by when. */
  readonly facts = input<readonly Fact[]>([]);
  /** The phone that gets the code. Without one it is the user's own. */
  readonly to = input<string | null>();
  /** How many digits the code has. Without any it is only asked whether the user is sure, as for a loss. */
  readonly length = input(4);
  /** The verb that does it. */
  readonly yes = input.required<string>();
  /** What the user agrees to is there. */
  readonly isReady = input(true);
  /** The button waits for the last digit. Else a code that is too short is refused with a word. */
  readonly waitsForCode = input(false, { transform: booleanAttribute });
  readonly send = input.required<() => Observable<unknown>>();
  readonly confirm = input.required<(code: string) => Observable<T>>();
  /** Whether it was done all the same, when it fails: what the answer would have said, or nothing. */
  readonly find = input<() => Observable<T | undefined>>();
  /** An earlier try may have done it, so that it is looked for first. */
  readonly unsure = input(false);
  /** The first code hasn't gone yet. */
  readonly sendsFirst = input(false, { transform: booleanAttribute });
  /** What to say when a new code has gone. */
  readonly sentText = input('');

  readonly done = output<T>();
  /** The user would rather not. True when it may have been done, without our hearing of it. */
  readonly closed = output<boolean>();

  /** The code doesn't come, and its user reads how to reach us. */
  readonly trouble = output();
  /** Nobody has heard whether it was done, and the page goes on looking. Without it the user may try again. */
  readonly lost = input<() => unknown>();

  private readonly field = viewChild(CodeFieldComponent);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly phone = inject(CodePhone);
  readonly waiting = new PagePatience();
  readonly code = signal('');
  readonly wrong = signal('');
  /** Why nothing came of it, though the code was right. */
  readonly failure = signal('');
  readonly isBusy = signal(false);
  readonly isSending = signal(false);
  /** A code is on its way, or has come. */
  private readonly hasGone = signal(true);
  /** How long until a new code may be asked for. */
  readonly left = signal('');
  readonly canSubmit = computed(() => this.isReady() && (!this.waitsForCode() || this.code().length === this.length()));
  private modal: HTMLIonModalElement | null = null;
  private sending?: Promise<void>;
  private endCountdown?: () => void;
  /** How many codes have gone. */
  protected readonly sent = signal(0);

  help(): void {
    this.trouble.emit();
    void this.overlays.modal('HelpSupportPage');
  }

  ngOnInit(): void {
    this.waiting.isUnsure.set(this.unsure());
    this.modal = this.page.closest('ion-modal');
    // The page itself closes it without a role.
    if (this.modal) this.modal.canDismiss = (_, role) => Promise.resolve(!role || this.mayClose());
    if (!this.length()) return;
    this.hasGone.set(!this.sendsFirst());
    if (this.sendsFirst()) this.ask();
    else this.wait();
  }
  ngAfterViewInit(): void {
    const type = () => this.field()?.focus();
    // Until it has come up, a modal lets nothing in it have the focus.
    if (this.modal) this.modal.addEventListener('ionModalDidPresent', type, { once: true });
    else type();
  }
  ngOnDestroy(): void {
    this.endCountdown?.();
    // What takes its place in the modal closes in its own way.
    if (this.modal) this.modal.canDismiss = true;
  }

  get sentTo(): string {
    if (!this.hasGone()) return translate(this.isSending() ? 'We are sending you a code.' : 'No code has been sent yet.');
    const phone = this.to() || storage.record('user_cred')?.user_phone_number?.phone_number;
    const end = (phone ?? '').replace(/\D/g, '').slice(-4);
    return end ? translate('We sent a code to the phone ending {end}.', { end }) : translate('We sent a code to your phone.');
  }

  type(code: string): void {
    this.code.set(code);
    this.wrong.set('');
    this.failure.set('');
  }

  private wait(): void {
    this.endCountdown?.();
    this.sent.update(sent => sent + 1);
    this.endCountdown = countDown(Date.now() + waitAfter(this.sent()), left => this.left.set(left));
  }
  ask(): void {
    if (!this.isSending()) this.sending = this.sendAgain();
  }
  private async sendAgain(): Promise<void> {
    const typed = this.code();
    this.isSending.set(true);
    this.failure.set('');
    try {
      if ((await this.waiting.answer(this.send()())) === undefined) return;
      this.hasGone.set(true);
      this.wait();
      // A whole one that was typed before counts no more.
      if (typed.length === this.length() && this.code() === typed && !this.isBusy()) this.type('');
      if (this.sentText()) void this.util.presentToast(this.sentText());
    } catch (failure) {
      this.refuse(serverMessage(failure), false);
    } finally {
      this.isSending.set(false);
    }
  }

  async submit(): Promise<void> {
    if (this.isBusy() || !this.canSubmit()) return;
    const code = this.code();
    if (!code && this.length()) return this.field()?.focus();
    if (code.length !== this.length()) return this.refuse(translate('Enter Valid OTP'));
    this.isBusy.set(true);
    this.wrong.set('');
    this.failure.set('');
    try {
      await this.sending;
      const answer = await this.waiting.outcome(
        defer(() => this.confirm()(code)),
        this.find() ?? (() => of(undefined)),
      );
      if (answer !== undefined) this.done.emit(answer);
    } catch (failure) {
      this.isBusy.set(false);
      const lost = this.lost();
      if (isDropped(failure) && lost) lost();
      else this.refuse(this.reasonOf(failure), !!this.length() && isCodeWrong(failure));
    }
  }
  /** Where it was looked for and not found, no money has moved. */
  private reasonOf(failure: unknown): string {
    const isKnown = !!this.find() && !!this.sums().length && !this.waiting.isUnsure();
    return isKnown ? moneyMessage(failure) : serverMessage(failure);
  }
  private refuse(text: string, isWrong = true): void {
    (isWrong ? this.wrong : this.failure).set(text);
  }

  /** For the phone's back button and the like: the page has to hear that something may have been done. */
  private mayClose(): boolean {
    if (this.isBusy()) return false;
    const isUnsure = this.waiting.isUnsure();
    if (isUnsure) this.leave();
    return !isUnsure;
  }
  leave(): void {
    if (!this.isBusy()) this.closed.emit(this.waiting.isUnsure());
  }
}

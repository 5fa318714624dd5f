import { Component, input, output } from '@angular/core';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';

/** Shown below a code field: the time until a new code can be requested, then the button that requests it. */
@Component({
  selector: 'app-again',
  imports: [NotTranslatePipe],
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      column-gap: 4px;
      min-height: 44px;
      margin-top: 4px;
      font: var(--zg-t-s);
      color: var(--zg-ink-2);
    }
    b {
      color: var(--zg-ink);
    }
  `,
  template: `
    @if (timeLeft()) {
      {{ 'you-can-resend-code-in' | notTranslate }} <b>{{ timeLeft() }}</b>
    } @else {
      {{ 'didnt-receive-the-otp' | notTranslate }}
      <button class="link" type="button" [disabled]="disabled()" (click)="resend.emit()">{{ 'send-a-new-code' | notTranslate }}</button>
    }
  `,
})
export class AgainComponent {
  /** "29 seconds", or empty once a new code can be requested. */
  readonly timeLeft = input<string | null>();
  readonly disabled = input(false);
  readonly resend = output<void>();
}

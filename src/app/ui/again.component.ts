import { Component, input, output } from '@angular/core';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';

/** Below the boxes for a code: how long until a new one may be asked for, and then the way to ask. */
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
    @if (left()) {
      {{ 'you-can-resend-code-in' | notTranslate }} <b>{{ left() }}</b>
    } @else {
      {{ 'didnt-receive-the-otp' | notTranslate }}
      <button class="link" type="button" [disabled]="disabled()" (click)="asked.emit()">{{ 'send-a-new-code' | notTranslate }}</button>
    }
  `,
})
export class AgainComponent {
  /** "29 seconds", or nothing once it is time. */
  readonly left = input<string | null>();
  readonly disabled = input(false);
  readonly asked = output<void>();
}

import {
  Component,
  type ElementRef,
  forwardRef,
  input,
  type OnChanges,
  output,
  signal,
  type SimpleChanges,
  viewChild,
} from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { IonIcon } from '@app/core/icons';
import { latinDigits } from '@app/core/numbers';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { ValueControl } from './value-control';

/**
 * The boxes for a one-time code. A single real input lies over them, so that the phone can fill in the code and the
 * user can paste it. `complete` emits the code as soon as its last digit is there.
 */
@Component({
  selector: 'app-code-field',
  imports: [IonIcon, NotTranslatePipe],
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => CodeFieldComponent), multi: true }],
  styles: `
    :host {
      display: block;
    }
    .code {
      position: relative;
      display: grid;
      grid-auto-flow: column;
      grid-auto-columns: minmax(0, 72px);
      gap: 8px;
    }
    span {
      height: 60px;
      border: 1px solid var(--zg-line-field);
      border-radius: var(--zg-r-m);
      display: grid;
      place-items: center;
      font: 700 26px/1 var(--zg-font);
      font-variant-numeric: tabular-nums;
    }
    .on {
      border-color: var(--zg-action);
      box-shadow: inset 0 0 0 1px var(--zg-action);
    }
    .on:empty::before {
      content: '';
      width: 2px;
      height: 28px;
      background: var(--zg-action);
      animation: caret 1.1s steps(1) infinite;
    }
    @keyframes caret {
      50% {
        opacity: 0;
      }
    }
    .bad span {
      border-color: var(--zg-bad);
      box-shadow: inset 0 0 0 1px var(--zg-bad);
    }
    .bad.all span {
      background: var(--zg-bad-tint);
    }
    input {
      position: absolute;
      inset: 0;
      width: 100%;
      height: 100%;
      opacity: 0;
      font-size: 16px;
    }
  `,
  template: `
    <div class="code" [class.bad]="!!errorText()" [class.all]="isSelected">
      @for (place of boxes.slice(0, length()); track place) {
        <span aria-hidden="true" [class.on]="isFocused() && !errorText() && place === value().length">{{ value()[place] }}</span>
      }
      <input
        #input
        inputmode="numeric"
        autocomplete="one-time-code"
        pattern="[0-9]*"
        [attr.aria-label]="label() || ('Code' | notTranslate)"
        [attr.aria-invalid]="!!errorText()"
        [value]="value()"
        [disabled]="isDisabled()"
        (input)="onInput(input.value)"
        (focus)="onFocusChange(true)"
        (click)="onFocusChange(true)"
        (blur)="onFocusChange(false)"
      />
    </div>
    @if (errorText()) {
      <p class="hint bad" role="alert"><ion-icon name="alert-circle-outline" class="s" aria-hidden="true" />{{ errorText() }}</p>
    }
  `,
})
export class CodeFieldComponent extends ValueControl<string> implements OnChanges {
  readonly length = input(6);
  readonly label = input<string | null>();
  /** What is wrong with the code. Its digits are then selected, so that the next one typed begins a new code. */
  readonly wrong = input<string | null>();
  readonly complete = output<string>();

  private readonly input = viewChild.required<ElementRef<HTMLInputElement>>('input');

  readonly boxes = [0, 1, 2, 3, 4, 5, 6, 7];
  readonly value = signal('');
  readonly errorText = signal<string | null | undefined>(undefined);
  readonly isFocused = signal(false);

  get isSelected(): boolean {
    return !!this.errorText() && this.value().length === this.length();
  }

  ngOnChanges({ wrong }: SimpleChanges): void {
    if (!wrong) return;
    this.errorText.set(this.wrong());
    if (this.errorText()) this.focus();
  }

  /** Focuses the input, which opens the keyboard. */
  focus(): void {
    // The input may still be disabled at this moment, and then it can't be focused.
    setTimeout(() => {
      this.input().nativeElement.focus({ preventScroll: true });
      this.input().nativeElement.scrollIntoView({ block: 'nearest' });
      this.onFocusChange(true);
    });
  }

  onInput(text: string): void {
    const before = this.value();
    const digits = latinDigits(text).replace(/\D/g, '');
    // A whole code that is pasted or filled in after typed digits replaces them.
    const added = digits.startsWith(before) ? digits.slice(before.length) : '';
    this.value.set((added.length >= this.length() ? added : digits).slice(0, this.length()));
    this.input().nativeElement.value = this.value();
    const value = this.value();
    if (value === before) return;
    this.errorText.set(null);
    this.changed(value);
    if (value.length === this.length()) this.complete.emit(value);
  }

  onFocusChange(isFocused: boolean): void {
    this.isFocused.set(isFocused);
    if (!isFocused) return this.touched();
    const end = this.value().length;
    this.input().nativeElement.setSelectionRange(this.isSelected ? 0 : end, end);
  }

  writeValue(value: string | null): void {
    this.value.set((value ?? '').slice(0, this.length()));
  }
}

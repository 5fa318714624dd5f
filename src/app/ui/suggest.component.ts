import { Component, ElementRef, forwardRef, inject, Input, type OnDestroy, ViewChild } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import type { Observable, Subscription } from 'rxjs';
import { serverMessage } from '@app/core/server-message';
import { stepBack } from '@app/core/step-back';
import { UtilService } from '@app/services/util.service';
import { ValueControl } from './value-control';

let lists = 0;

/**
 * A text with suggestions while it is typed, as the control of an `app-field`. Its value is the suggestion that was
 * chosen, whole, else the text.
 *
 *   <app-suggest formControlName="title" [look]="itemList" [name]="titleOf" />
 */
@Component({
  selector: 'app-suggest',
  host: { class: 'row grow' },
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => SuggestComponent), multi: true }],
  styles: `
    :host {
      position: relative;
      margin: 0 -12px;
    }
    input {
      padding: 0 12px;
      border-radius: inherit;
    }
    .found {
      position: absolute;
      z-index: 5;
      top: calc(100% + 4px);
      left: -1px;
      right: -1px;
      max-height: 240px;
      overflow-y: auto;
      overscroll-behavior: contain;
      border: 1px solid var(--zg-line-field);
      border-radius: var(--zg-r-m);
      background: var(--zg-page);
    }
    button {
      display: block;
      width: 100%;
      text-align: start;
      min-height: 48px;
      padding: 12px;
      overflow-wrap: anywhere;
      & + & {
        border-top: var(--zg-hair);
      }
      &.on {
        background: var(--zg-accent-tint);
      }
    }
  `,
  template: `
    <input
      #input
      type="text"
      role="combobox"
      aria-autocomplete="list"
      autocomplete="off"
      enterkeyhint="next"
      [attr.aria-expanded]="found.length > 0"
      [attr.aria-controls]="id"
      [attr.aria-activedescendant]="at >= 0 ? id + '-' + at : null"
      [value]="text"
      [disabled]="isDisabled"
      (input)="type(input.value)"
      (keydown)="move($event)"
      (blur)="leave()"
    />
    @if (found.length) {
      <div class="found" role="listbox" [id]="id" [attr.aria-label]="text">
        @for (entry of found; track $index) {
          <button
            type="button"
            tabindex="-1"
            role="option"
            [id]="id + '-' + $index"
            [class.on]="$index === at"
            [attr.aria-selected]="$index === at"
            (mousedown)="$event.preventDefault()"
            (click)="choose(entry)"
          >
            {{ name(entry) }}
          </button>
        }
      </div>
    }
  `,
})
export class SuggestComponent<T extends object> extends ValueControl<T | string> implements OnDestroy {
  /** Asks for what fits a text. */
  @Input({ required: true }) look!: (text: string) => Observable<readonly T[]>;
  @Input({ required: true }) name!: (entry: T) => string | undefined;

  @ViewChild('input', { static: true }) private readonly input!: ElementRef<HTMLInputElement>;

  readonly id = 'suggestions-' + ++lists;
  text = '';
  found: readonly T[] = [];
  /** The suggestion that the arrow keys have reached. */
  at = -1;
  private readonly util = inject(UtilService);
  private typing?: ReturnType<typeof setTimeout>;
  private asked?: Subscription;

  constructor() {
    super();
    stepBack(
      () => this.found.length > 0,
      () => this.close(),
    );
  }

  type(text: string): void {
    this.text = text;
    this.changed(text);
    this.stop();
    if (!text.trim()) return void (this.found = []);
    this.typing = setTimeout(() => {
      this.asked = this.look(text).subscribe({
        next: found => {
          this.found = found;
          this.at = -1;
        },
        error: (failure: unknown) => void this.util.presentToast(serverMessage(failure)),
      });
    }, 300);
  }
  choose(entry: T): void {
    this.writeValue(entry);
    this.changed(entry);
    this.close();
  }
  move(event: KeyboardEvent): void {
    if (!this.found.length) return;
    const { key } = event;
    if (key === 'ArrowDown') this.at = (this.at + 1) % this.found.length;
    else if (key === 'ArrowUp') this.at = (this.at <= 0 ? this.found.length : this.at) - 1;
    else if (key === 'Enter' && this.at >= 0) this.choose(this.found[this.at]);
    else if (key === 'Escape') this.close();
    else return;
    event.preventDefault();
    event.stopPropagation();
  }
  leave(): void {
    this.close();
    this.touched();
  }
  private close(): void {
    this.stop();
    this.found = [];
    this.at = -1;
  }
  private stop(): void {
    clearTimeout(this.typing);
    this.asked?.unsubscribe();
  }
  ngOnDestroy(): void {
    this.stop();
  }

  writeValue(value: T | string | null): void {
    this.text = (typeof value === 'string' ? value : value && this.name(value)) ?? '';
    this.input.nativeElement.value = this.text;
  }
}

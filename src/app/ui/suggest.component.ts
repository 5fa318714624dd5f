import { Component, ElementRef, forwardRef, inject, input, type OnDestroy, signal, viewChild } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import type { Observable, Subscription } from 'rxjs';
import { serverMessage } from '@app/core/server-message';
import { onStepBack } from '@app/core/step-back';
import { UtilService } from '@app/services/util.service';
import { ValueControl } from './value-control';

let listCount = 0;

/**
 * A text input with suggestions, as the control of an `app-field`. The value is the whole suggestion that was chosen,
 * otherwise the text.
 *
 *   <app-suggest formControlName="title" [loadSuggestions]="itemList" [name]="titleOf" />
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
      [attr.aria-expanded]="suggestions().length > 0"
      [attr.aria-controls]="id"
      [attr.aria-activedescendant]="activeIndex() >= 0 ? id + '-' + activeIndex() : null"
      [value]="text()"
      [disabled]="isDisabled()"
      (input)="onInput(input.value)"
      (keydown)="onKeydown($event)"
      (blur)="onBlur()"
    />
    @if (suggestions().length) {
      <div class="found" role="listbox" [id]="id" [attr.aria-label]="text()">
        @for (entry of suggestions(); track $index) {
          <button
            type="button"
            tabindex="-1"
            role="option"
            [id]="id + '-' + $index"
            [class.on]="$index === activeIndex()"
            [attr.aria-selected]="$index === activeIndex()"
            (mousedown)="$event.preventDefault()"
            (click)="choose(entry)"
          >
            {{ name()(entry) }}
          </button>
        }
      </div>
    }
  `,
})
export class SuggestComponent<T extends object> extends ValueControl<T | string> implements OnDestroy {
  readonly loadSuggestions = input.required<(text: string) => Observable<readonly T[]>>();
  readonly name = input.required<(entry: T) => string | undefined>();

  private readonly input = viewChild.required<ElementRef<HTMLInputElement>>('input');

  readonly id = 'suggestions-' + ++listCount;
  readonly text = signal('');
  readonly suggestions = signal<readonly T[]>([]);
  /** The index of the suggestion selected with the arrow keys. */
  readonly activeIndex = signal(-1);
  private readonly util = inject(UtilService);
  private typingTimer?: ReturnType<typeof setTimeout>;
  private request?: Subscription;

  constructor() {
    super();
    onStepBack(
      () => this.suggestions().length > 0,
      () => this.close(),
    );
  }

  onInput(text: string): void {
    this.text.set(text);
    this.changed(text);
    this.stop();
    // The old suggestions don't match the new text.
    this.suggestions.set([]);
    if (!text.trim()) return;
    this.typingTimer = setTimeout(() => {
      this.request = this.loadSuggestions()(text).subscribe({
        next: found => {
          this.suggestions.set(found);
          this.activeIndex.set(-1);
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
  onKeydown(event: KeyboardEvent): void {
    const found = this.suggestions();
    if (!found.length) return;
    const { key } = event;
    if (key === 'ArrowDown') this.activeIndex.set((this.activeIndex() + 1) % found.length);
    else if (key === 'ArrowUp') this.activeIndex.set((this.activeIndex() <= 0 ? found.length : this.activeIndex()) - 1);
    else if (key === 'Enter' && this.activeIndex() >= 0) this.choose(found[this.activeIndex()]);
    else if (key === 'Escape') this.close();
    else return;
    event.preventDefault();
    event.stopPropagation();
  }
  onBlur(): void {
    this.close();
    this.touched();
  }
  private close(): void {
    this.stop();
    this.suggestions.set([]);
    this.activeIndex.set(-1);
  }
  private stop(): void {
    clearTimeout(this.typingTimer);
    this.request?.unsubscribe();
  }
  ngOnDestroy(): void {
    this.stop();
  }

  writeValue(value: T | string | null): void {
    this.text.set((typeof value === 'string' ? value : value && this.name()(value)) ?? '');
    this.input().nativeElement.value = this.text();
  }
}

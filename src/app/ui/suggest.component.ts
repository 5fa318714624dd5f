import { Component, ElementRef, forwardRef, inject, input, type OnDestroy, signal, viewChild } from '@angular/core';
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
      [attr.aria-expanded]="found().length > 0"
      [attr.aria-controls]="id"
      [attr.aria-activedescendant]="at() >= 0 ? id + '-' + at() : null"
      [value]="text()"
      [disabled]="isDisabled()"
      (input)="type(input.value)"
      (keydown)="move($event)"
      (blur)="leave()"
    />
    @if (found().length) {
      <div class="found" role="listbox" [id]="id" [attr.aria-label]="text()">
        @for (entry of found(); track $index) {
          <button
            type="button"
            tabindex="-1"
            role="option"
            [id]="id + '-' + $index"
            [class.on]="$index === at()"
            [attr.aria-selected]="$index === at()"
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
  /** Asks for what fits a text. */
  readonly look = input.required<(text: string) => Observable<readonly T[]>>();
  readonly name = input.required<(entry: T) => string | undefined>();

  private readonly input = viewChild.required<ElementRef<HTMLInputElement>>('input');

  readonly id = 'suggestions-' + ++lists;
  readonly text = signal('');
  readonly found = signal<readonly T[]>([]);
  /** The suggestion that the arrow keys have reached. */
  readonly at = signal(-1);
  private readonly util = inject(UtilService);
  private typing?: ReturnType<typeof setTimeout>;
  private asked?: Subscription;

  constructor() {
    super();
    stepBack(
      () => this.found().length > 0,
      () => this.close(),
    );
  }

  type(text: string): void {
    this.text.set(text);
    this.changed(text);
    this.stop();
    // What was found before fits no longer.
    this.found.set([]);
    if (!text.trim()) return;
    this.typing = setTimeout(() => {
      this.asked = this.look()(text).subscribe({
        next: found => {
          this.found.set(found);
          this.at.set(-1);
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
    const found = this.found();
    if (!found.length) return;
    const { key } = event;
    if (key === 'ArrowDown') this.at.set((this.at() + 1) % found.length);
    else if (key === 'ArrowUp') this.at.set((this.at() <= 0 ? found.length : this.at()) - 1);
    else if (key === 'Enter' && this.at() >= 0) this.choose(found[this.at()]);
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
    this.found.set([]);
    this.at.set(-1);
  }
  private stop(): void {
    clearTimeout(this.typing);
    this.asked?.unsubscribe();
  }
  ngOnDestroy(): void {
    this.stop();
  }

  writeValue(value: T | string | null): void {
    this.text.set((typeof value === 'string' ? value : value && this.name()(value)) ?? '');
    this.input().nativeElement.value = this.text();
  }
}

import { Component, forwardRef, input, output, signal } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { IonIcon } from '@app/core/icons';
import type { PagedList } from '@app/core/paged-list';
import type { Choice } from '@app/records/lists';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { ValueControl } from './value-control';

/** The `_id`s of the previous and the new entry. */
export interface SelectionChange {
  before: string;
  now: string;
}

/**
 * One entry of a short list from the platform, as the control of an `app-field`; the value is the entry's `_id`. It
 * uses the phone's native select. If the list did not load, it shows a retry button.
 *
 *   readonly incoterms = new WholeList(() => this.requirements.getIncoterm('incoterm'));
 *   <app-select formControlName="inco_term" [list]="incoterms" />
 */
@Component({
  selector: 'app-select',
  imports: [IonIcon, NotTranslatePipe],
  host: { class: 'row grow' },
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => SelectComponent), multi: true }],
  styles: `
    :host {
      position: relative;
      margin: 0 -12px;
    }
    select {
      appearance: none;
      padding: 6px 40px 6px 12px;
      border-radius: inherit;
      /* A long option wraps instead of being cut off. */
      height: auto;
      white-space: normal;
      overflow-wrap: anywhere;
    }
    ion-icon {
      position: absolute;
      right: 12px;
      pointer-events: none;
    }
    .btn {
      position: absolute;
      inset: 2px;
      width: auto;
      background: var(--zg-page);
    }
  `,
  template: `
    <select #select [disabled]="isDisabled()" [class.dim]="!value()" (change)="selectOption(select.value)" (blur)="touched()">
      <option value="" hidden [selected]="!value()">{{ placeholder() | notTranslate }}</option>
      @for (option of list().rows(); track option._id) {
        <option [value]="option._id" [selected]="option._id === value()">{{ name()(option) | notTranslate }}</option>
      }
    </select>
    <ion-icon name="chevron-down-outline" class="s go-i" aria-hidden="true" />
    @if (list().state() === 'failed') {
      <button class="btn text" type="button" (click)="list().retry()">{{ 'This did not load. Try again' | notTranslate }}</button>
    }
  `,
})
export class SelectComponent<T extends { _id: string }> extends ValueControl<string> {
  readonly list = input.required<PagedList<T>>();
  /** The text of an entry, if it isn't its `category_name`. */
  readonly name = input<(option: T) => string | undefined>(option => (option as Partial<Choice>).category_name);

  readonly placeholder = input('Choose');

  /** The user has selected another entry. */
  readonly choose = output<SelectionChange>();

  readonly value = signal('');

  selectOption(value: string): void {
    const before = this.value();
    this.value.set(value);
    this.changed(value);
    this.choose.emit({ before, now: value });
  }
  writeValue(value: string | null): void {
    this.value.set(value ?? '');
  }
}

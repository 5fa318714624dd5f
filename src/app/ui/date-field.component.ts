import { Component, computed, type ElementRef, forwardRef, inject, input, type OnChanges, signal, viewChild } from '@angular/core';
import { type AbstractControl, NG_VALIDATORS, NG_VALUE_ACCESSOR, type ValidationErrors, type Validator } from '@angular/forms';
import { IonIcon } from '@app/core/icons';
import { localDay, storedDay, toStoredDay, longDay } from '@app/core/dates';
import { translate } from '@app/core/words';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { FieldComponent } from './field.component';
import { ValueControl } from './value-control';

/** A `Date`, such as the form's current time, means the day in the user's time zone. A string is a day as records store it. */
const toDay = (day: string | Date | null | undefined): string => (day instanceof Date ? localDay(day) : storedDay(day));

/**
 * A day, chosen in the phone's own date picker, as the control of an `app-field`. The value has the format of
 * `core/dates`, so that it is the same day in every time zone; null if empty.
 */
@Component({
  selector: 'app-date-field',
  imports: [IonIcon, NotTranslatePipe],
  host: { class: 'row grow' },
  providers: [
    { provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => DateFieldComponent), multi: true },
    { provide: NG_VALIDATORS, useExisting: forwardRef(() => DateFieldComponent), multi: true },
  ],
  styles: `
    :host {
      position: relative;
      min-height: 50px;
    }
    .ib {
      margin-right: -12px;
    }
    /* The browser shows dates in its own language, so its input is invisible and only receives the taps. */
    input {
      position: absolute;
      inset: 0;
      opacity: 0;
    }
  `,
  template: `
    <span class="grow" [class.dim]="!day()" aria-hidden="true">{{ text() || ('Choose' | notTranslate) }}</span>
    <ion-icon name="calendar-outline" class="s" aria-hidden="true" />
    <input
      #input
      type="date"
      [value]="day()"
      [min]="earliest()"
      [max]="latest()"
      [disabled]="isDisabled()"
      (click)="open()"
      (change)="selectDay(input.value)"
      (blur)="touched()"
    />
    @if (field?.optional() && day() && !isDisabled()) {
      <button class="ib" type="button" [attr.aria-label]="('Clear' | notTranslate) + ' ' + field!.label()" (click)="selectDay('')">
        <ion-icon name="close-circle" class="s" aria-hidden="true" />
      </button>
    }
  `,
})
export class DateFieldComponent extends ValueControl<string | null> implements Validator, OnChanges {
  /** The first and the last day that can be chosen. */
  readonly min = input<string | Date | null>();
  readonly max = input<string | Date | null>();

  protected readonly field = inject(FieldComponent, { optional: true });
  private readonly input = viewChild.required<ElementRef<HTMLInputElement>>('input');

  readonly day = signal('');
  readonly text = signal('');
  readonly earliest = computed(() => toDay(this.min()));
  readonly latest = computed(() => toDay(this.max()));
  private revalidate: () => void = () => undefined;

  ngOnChanges(): void {
    this.revalidate();
  }

  open(): void {
    try {
      this.input().nativeElement.showPicker();
    } catch {
      // Without a date picker the day can still be typed.
    }
  }
  selectDay(day: string): void {
    const kept = day ? toStoredDay(day) : null;
    this.writeValue(kept);
    this.changed(kept);
  }

  writeValue(value: string | Date | null): void {
    this.day.set(toDay(value));
    this.text.set(longDay(this.day()));
  }
  registerOnValidatorChange(revalidate: () => void): void {
    this.revalidate = revalidate;
  }

  validate({ value }: AbstractControl): ValidationErrors | null {
    const day = toDay(value as string | Date | null);
    const min = this.min();
    if (day && min && day < toDay(min)) return { tooEarly: { message: translate('Choose a later day') } };
    const max = this.max();
    if (day && max && day > toDay(max)) return { tooLate: { message: translate('Choose an earlier day') } };
    return null;
  }
}

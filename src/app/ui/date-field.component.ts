import { Component, computed, type ElementRef, forwardRef, inject, input, type OnChanges, signal, viewChild } from '@angular/core';
import { type AbstractControl, NG_VALIDATORS, NG_VALUE_ACCESSOR, type ValidationErrors, type Validator } from '@angular/forms';
import { IonIcon } from '@app/core/icons';
import { dayAt, dayOf, keptDay, longDay } from '@app/core/dates';
import { translate } from '@app/core/words';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { FieldComponent } from './field.component';
import { ValueControl } from './value-control';

/** A moment, as a form has it of now, means the day at the user's place; a text is a day that a record keeps. */
const limitOf = (day: string | Date | null | undefined): string => (day instanceof Date ? dayAt(day) : dayOf(day));

/**
 * A day, chosen in the phone's own calendar, as the control of an `app-field`. Takes and gives it as `core/dates` keeps
 * days, so that it is the same one for everybody; null when there is none.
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
    /* The browser writes dates in its own language, so its field only takes the tap. */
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
      (change)="take(input.value)"
      (blur)="touched()"
    />
    @if (field?.optional() && day() && !isDisabled()) {
      <button class="ib" type="button" [attr.aria-label]="('Clear' | notTranslate) + ' ' + field!.label()" (click)="take('')">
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
  readonly earliest = computed(() => limitOf(this.min()));
  readonly latest = computed(() => limitOf(this.max()));
  private revalidate: () => void = () => undefined;

  ngOnChanges(): void {
    this.revalidate();
  }

  open(): void {
    try {
      this.input().nativeElement.showPicker();
    } catch {
      // Where no calendar opens, the day can be typed.
    }
  }
  take(day: string): void {
    const kept = day ? keptDay(day) : null;
    this.writeValue(kept);
    this.changed(kept);
  }

  writeValue(value: string | Date | null): void {
    this.day.set(limitOf(value));
    this.text.set(longDay(this.day()));
  }
  registerOnValidatorChange(revalidate: () => void): void {
    this.revalidate = revalidate;
  }

  validate({ value }: AbstractControl): ValidationErrors | null {
    const day = limitOf(value as string | Date | null);
    const min = this.min();
    if (day && min && day < limitOf(min)) return { tooEarly: { message: translate('Choose a later day') } };
    const max = this.max();
    if (day && max && day > limitOf(max)) return { tooLate: { message: translate('Choose an earlier day') } };
    return null;
  }
}

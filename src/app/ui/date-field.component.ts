import { Component, type ElementRef, forwardRef, Input, type OnChanges, ViewChild } from '@angular/core';
import { type AbstractControl, NG_VALIDATORS, NG_VALUE_ACCESSOR, type ValidationErrors, type Validator } from '@angular/forms';
import { IonIcon } from '@ionic/angular/ion-icon';
import { longDate } from '@app/core/dates';
import { addIcons } from '@app/core/icons';
import { translate } from '@app/core/words';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import calendarOutline from '@icons/calendar-outline.svg';
import { ValueControl } from './value-control';

/** "2027-01-15", as a date input wants it, of the day at the user's place. */
function dayOf(date: string | Date | null | undefined): string {
  const time = new Date(date ?? NaN);
  if (isNaN(time.getTime())) return '';
  const parts = [String(time.getFullYear()).padStart(4, '0'), time.getMonth() + 1, time.getDate()];
  return parts.map(part => String(part).padStart(2, '0')).join('-');
}

/**
 * A day, chosen in the phone's own calendar, as the control of an `app-field`. Takes a moment in any form and gives the
 * day's first one as ISO text, or null.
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
    }
    /* The browser writes dates in its own language, so its field only takes the tap. */
    input {
      position: absolute;
      inset: 0;
      opacity: 0;
    }
  `,
  template: `
    <span class="grow" [class.dim]="!day" aria-hidden="true">{{ text || ('Choose' | notTranslate) }}</span>
    <ion-icon name="calendar-outline" class="s" aria-hidden="true" />
    <input
      #input
      type="date"
      [value]="day"
      [min]="earliest"
      [max]="latest"
      [disabled]="isDisabled"
      (click)="open()"
      (change)="take(input.value)"
      (blur)="touched()"
    />
  `,
})
export class DateFieldComponent extends ValueControl<string | null> implements Validator, OnChanges {
  /** The first and the last day that can be chosen. */
  @Input() min?: string | Date | null;
  @Input() max?: string | Date | null;

  @ViewChild('input') private readonly input!: ElementRef<HTMLInputElement>;

  day = '';
  text = '';
  earliest = '';
  latest = '';
  private revalidate: () => void = () => undefined;

  constructor() {
    super();
    addIcons({ calendarOutline });
  }

  ngOnChanges(): void {
    this.earliest = dayOf(this.min);
    this.latest = dayOf(this.max);
    this.revalidate();
  }

  open(): void {
    try {
      this.input.nativeElement.showPicker();
    } catch {
      // Where no calendar opens, the day can be typed.
    }
  }
  take(day: string): void {
    const date = day ? new Date(`${day}T00:00`) : null;
    this.show(date);
    this.changed(date?.toISOString() ?? null);
  }

  writeValue(value: string | Date | null): void {
    this.show(value);
  }
  private show(date: string | Date | null): void {
    this.day = dayOf(date);
    this.text = longDate(date);
  }
  registerOnValidatorChange(revalidate: () => void): void {
    this.revalidate = revalidate;
  }

  validate({ value }: AbstractControl): ValidationErrors | null {
    const day = dayOf(value as string | null);
    if (day && this.min && day < dayOf(this.min)) return { tooEarly: { message: translate('Choose a later day') } };
    if (day && this.max && day > dayOf(this.max)) return { tooLate: { message: translate('Choose an earlier day') } };
    return null;
  }
}

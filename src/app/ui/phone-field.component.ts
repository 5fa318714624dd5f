import {
  booleanAttribute,
  ChangeDetectorRef,
  Component,
  DestroyRef,
  ElementRef,
  forwardRef,
  inject,
  Injector,
  input,
  type OnChanges,
  type OnInit,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NG_VALIDATORS, NG_VALUE_ACCESSOR, NgControl, type ValidationErrors, type Validator } from '@angular/forms';
import { IonIcon } from '@app/core/icons';
import { defer, retry, timer } from 'rxjs';
import { latinDigits } from '@app/core/numbers';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { FlagComponent } from './flag.component';
import { type PhoneCountry, PhoneNumbers, type PhoneValue } from './phone-numbers';
import { ValueControl } from './value-control';

/**
 * A phone number with its country, as the control of an `app-field`. It takes a number as text or as a `PhoneValue`
 * and always gives a `PhoneValue`, or null when nothing is typed.
 */
@Component({
  selector: 'app-phone-field',
  imports: [FlagComponent, IonIcon, NotTranslatePipe],
  host: { class: 'row grow' },
  providers: [
    { provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => PhoneFieldComponent), multi: true },
    { provide: NG_VALIDATORS, useExisting: forwardRef(() => PhoneFieldComponent), multi: true },
  ],
  styles: `
    :host {
      gap: 8px;
    }
    .pre {
      display: flex;
      align-items: center;
      gap: 8px;
      min-height: 44px;
      font-weight: 600;
    }
    input {
      border-left: var(--zg-hair);
      min-height: 32px !important;
      margin: 9px 0;
      padding-left: 12px;
    }
  `,
  template: `
    <button
      type="button"
      class="pre"
      [disabled]="isDisabled() || locked()"
      [attr.aria-label]="('Country code' | notTranslate) + ' ' + dialCode()"
      (click)="chooseCountry()"
    >
      <app-flag [country]="countryCode()" />
      {{ dialCode() }}
      @if (!locked()) {
        <ion-icon name="chevron-down-outline" class="s" aria-hidden="true" />
      }
    </button>
    <input
      #number
      type="tel"
      inputmode="tel"
      autocomplete="tel-national"
      [value]="text()"
      [disabled]="isDisabled()"
      (input)="type(number.value)"
      (blur)="leave()"
    />
  `,
})
export class PhoneFieldComponent extends ValueControl<PhoneValue | null> implements Validator, OnInit, OnChanges {
  /** The country it starts with, and turns to when this changes; two letters. */
  readonly country = input<string | null>();
  /** The country was chosen before and can't be changed here. */
  readonly locked = input(false, { transform: booleanAttribute });
  /** Countries that the list begins with. */
  readonly first = input<readonly string[]>(['US', 'GB']);

  readonly countryCode = signal(storage.record('organization')?.organization_country?.country_code ?? 'IN');
  readonly dialCode = signal('');
  readonly text = signal('');

  private value: PhoneValue | null = null;
  /** The number came with its own country, which needn't be that of its owner. */
  private isPlaced = false;
  private isValid = true;
  private numbers?: PhoneNumbers;
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly changes = inject(ChangeDetectorRef);
  private readonly destroyed = inject(DestroyRef);
  private readonly overlays = inject(Overlays);
  private revalidate: () => void = () => undefined;

  ngOnInit(): void {
    // Without them a number can still be typed; the server has the last word.
    const delay = (_: unknown, failed: number) => timer(Math.min(3 * failed, 30) * 1000);
    defer(() => PhoneNumbers.load())
      .pipe(retry({ delay }), takeUntilDestroyed(this.destroyed))
      .subscribe(numbers => {
        this.numbers = numbers;
        this.read(this.text());
        // What somebody in the field has selected stays selected, or the next digit would come after it.
        if (!this.element.matches(':focus-within')) {
          this.group();
          this.changes.detectChanges(); // At once: by the next frame somebody may be in the field.
        }
        this.keep();
      });
  }

  ngOnChanges(): void {
    const country = this.country();
    if (!country || country === this.countryCode() || this.isPlaced) return;
    this.countryCode.set(country);
    if (!this.numbers) return;
    this.read(this.text());
    this.keep();
  }

  type(text: string): void {
    this.isPlaced = false;
    this.text.set(text);
    this.read(text);
    this.changed(this.value);
  }

  leave(): void {
    this.group();
    this.touched();
  }

  async chooseCountry(): Promise<void> {
    const inputs = { chosen: this.countryCode(), first: this.first() };
    const choice = await this.overlays.modal<PhoneCountry>('PhoneCountryPage', inputs);
    if (!choice) return;
    this.countryCode.set(choice._id);
    this.type(this.text());
  }

  writeValue(value: PhoneValue | string | null): void {
    const phone = typeof value === 'string' ? { number: value } : value;
    const own = !this.locked() && phone && 'countryCode' in phone && phone.countryCode;
    this.isPlaced = !!own && !!phone.number;
    if (own) this.countryCode.set(own);
    this.text.set(phone?.number ?? '');
    this.read(this.text());
    this.group();
    // A number set as text comes back as the whole value, also when nobody touches the field.
    if (this.value) void Promise.resolve().then(() => this.keep());
  }
  registerOnValidatorChange(revalidate: () => void): void {
    this.revalidate = revalidate;
  }

  validate(): ValidationErrors | null {
    if (this.isValid || !this.value) return null;
    const example = this.numbers?.example(this.countryCode()).replaceAll(' ', '\u00a0');
    const message = translate(example ? 'Check the number. It should look like {example}' : 'Check the number', { example: example ?? '' });
    return { validatePhoneNumber: { valid: false, message } };
  }

  private read(text: string): void {
    const typed = latinDigits(text.trim());
    const phone = this.numbers?.read(typed, this.countryCode());
    if (phone && !this.locked()) this.countryCode.set(phone.countryCode);
    const countryCode = this.countryCode();
    this.dialCode.set(this.numbers?.dialCode(countryCode) ?? '');
    // A locked field takes no number from elsewhere.
    this.isValid = !phone || (phone.isValid && phone.dialCode === this.dialCode());
    const number = phone?.number ?? typed.replace(/\D/g, '');
    this.value = number ? { number, countryCode, dialCode: this.dialCode() } : null;
  }

  private group(): void {
    const { value } = this;
    if (this.numbers && value && this.isValid) this.text.set(this.numbers.group(value.number, this.countryCode()));
  }

  /** Puts the value into the control without the form taking it for something that the user did. */
  private keep(): void {
    const control = this.injector.get(NgControl, null)?.control;
    const { value } = this;
    if (value) control?.setValue(value, { emitEvent: false, emitModelToViewChange: false });
    else this.revalidate();
  }
}

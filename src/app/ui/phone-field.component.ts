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
 * A phone number with its country, as the control of an `app-field`. It accepts a string or a `PhoneValue`; its value
 * is always a `PhoneValue`, or null if nothing is typed.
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
      (input)="setText(number.value)"
      (blur)="onBlur()"
    />
  `,
})
export class PhoneFieldComponent extends ValueControl<PhoneValue | null> implements Validator, OnInit, OnChanges {
  /** The two-letter code of the initial country. When this changes, the field switches to the new country. */
  readonly country = input<string | null>();
  /** The country was chosen before and can't be changed here. */
  readonly locked = input(false, { transform: booleanAttribute });
  /** The countries at the top of the picker. */
  readonly firstCountries = input<readonly string[]>(['US', 'GB']);

  readonly countryCode = signal(storage.record('organization')?.organization_country?.country_code ?? 'IN');
  readonly dialCode = signal('');
  readonly text = signal('');

  private value: PhoneValue | null = null;
  /** The number came with its own country, which `country` must not replace: the owner may live in another one. */
  private hasOwnCountry = false;
  private isValid = true;
  private numbers?: PhoneNumbers;
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly changes = inject(ChangeDetectorRef);
  private readonly destroyed = inject(DestroyRef);
  private readonly overlays = inject(Overlays);
  private revalidate: () => void = () => undefined;

  ngOnInit(): void {
    // A number can already be typed before the numbering rules have loaded.
    const delay = (_: unknown, failed: number) => timer(Math.min(3 * failed, 30) * 1000);
    defer(() => PhoneNumbers.load())
      .pipe(retry({ delay }), takeUntilDestroyed(this.destroyed))
      .subscribe(numbers => {
        this.numbers = numbers;
        this.read(this.text());
        // Reformatting would drop the user's selection, and the next digit would be added instead of replacing it.
        if (!this.element.matches(':focus-within')) {
          this.formatText();
          this.changes.detectChanges(); // Immediately, because by the next frame the user may be in the field.
        }
        this.updateControl();
      });
  }

  ngOnChanges(): void {
    const country = this.country();
    if (!country || country === this.countryCode() || this.hasOwnCountry) return;
    this.countryCode.set(country);
    if (!this.numbers) return;
    this.read(this.text());
    this.updateControl();
  }

  setText(text: string): void {
    this.hasOwnCountry = false;
    this.text.set(text);
    this.read(text);
    this.changed(this.value);
  }

  onBlur(): void {
    this.formatText();
    this.touched();
  }

  async chooseCountry(): Promise<void> {
    const inputs = { chosen: this.countryCode(), first: this.firstCountries() };
    const choice = await this.overlays.modal<PhoneCountry>('PhoneCountryPage', inputs);
    if (!choice) return;
    this.countryCode.set(choice._id);
    this.setText(this.text());
  }

  writeValue(value: PhoneValue | string | null): void {
    const phone = typeof value === 'string' ? { number: value } : value;
    const own = !this.locked() && phone && 'countryCode' in phone && phone.countryCode;
    this.hasOwnCountry = !!own && !!phone.number;
    if (own) this.countryCode.set(own);
    this.text.set(phone?.number ?? '');
    this.read(this.text());
    this.formatText();
    // Replaces a string set by the form with the whole `PhoneValue`, even if the user never touches the field.
    if (this.value) void Promise.resolve().then(() => this.updateControl());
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
    // A locked field refuses numbers of other countries.
    this.isValid = !phone || (phone.isValid && phone.dialCode === this.dialCode());
    const number = phone?.number ?? typed.replace(/\D/g, '');
    this.value = number ? { number, countryCode, dialCode: this.dialCode() } : null;
  }

  private formatText(): void {
    const { value } = this;
    if (this.numbers && value && this.isValid) this.text.set(this.numbers.format(value.number, this.countryCode()));
  }

  /** Writes the value to the control without marking it as changed by the user. */
  private updateControl(): void {
    const control = this.injector.get(NgControl, null)?.control;
    const { value } = this;
    if (value) control?.setValue(value, { emitEvent: false, emitModelToViewChange: false });
    else this.revalidate();
  }
}

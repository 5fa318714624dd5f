import type { CountryCode, PhoneNumber } from 'libphonenumber-js/min';

/** What the phone field holds: the national number, two letters, and the dialling code with its plus. */
export interface PhoneValue {
  number: string;
  countryCode: string;
  dialCode: string;
}

export interface PhoneCountry {
  /** Two letters. */
  _id: string;
  name: string;
  dialCode: string;
}

type Library = typeof import('libphonenumber-js/min');
type Examples = Parameters<Library['getExampleNumber']>[1];

/** What is known of the phone numbers of all countries. It is large, so it comes when the first phone field shows. */
export class PhoneNumbers {
  private static loading?: Promise<PhoneNumbers>;

  static load(): Promise<PhoneNumbers> {
    const load = async () => {
      const [library, examples] = await Promise.all([import('libphonenumber-js/min'), import('libphonenumber-js/mobile/examples')]);
      return new PhoneNumbers(library, examples.default as Examples);
    };
    return (this.loading ??= load().catch((error: unknown) => {
      this.loading = undefined;
      throw error;
    }));
  }

  private constructor(
    private readonly library: Library,
    private readonly examples: Examples,
  ) {}

  dialCode(country: string): string {
    return this.library.isSupportedCountry(country) ? '+' + this.library.getCountryCallingCode(country) : '';
  }

  /** What was typed as a number of that country, or of the one that a leading "+" names. */
  read(typed: string, country: string): PhoneValue & { isValid: boolean } {
    const found = this.library.parsePhoneNumberFromString(typed, country as CountryCode);
    const isValid = !!found?.isValid();
    const countryCode = (isValid && found?.country) || country;
    return {
      isValid,
      countryCode,
      dialCode: this.dialCode(countryCode),
      number: isValid && found ? found.nationalNumber : typed.replace(/\D/g, ''),
    };
  }

  /** A number as it is written behind its dialling code. */
  group(number: string, country: string): string {
    return this.behindCode(this.library.parsePhoneNumberFromString(number, country as CountryCode)) || number;
  }
  example(country: string): string {
    return this.behindCode(this.library.getExampleNumber(country as CountryCode, this.examples));
  }
  private behindCode(phone?: PhoneNumber): string {
    return phone ? phone.formatInternational().slice(phone.countryCallingCode.length + 2) : '';
  }

  countries(language: string): PhoneCountry[] {
    const names = new Intl.DisplayNames([language, 'en'], { type: 'region' });
    return this.library
      .getCountries()
      .map(code => ({ _id: code, name: names.of(code) ?? code, dialCode: this.dialCode(code) }))
      .sort((a, b) => a.name.localeCompare(b.name, language));
  }
}

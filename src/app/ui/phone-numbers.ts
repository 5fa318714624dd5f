import {
  type CountryCode,
  type Examples,
  getCountries,
  getCountryCallingCode,
  getExampleNumber,
  isSupportedCountry,
  type MetadataJson,
  parsePhoneNumberFromString,
  type PhoneNumber,
} from 'libphonenumber-js/core';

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

async function fileOf<T>(name: string): Promise<T> {
  const answer = await fetch(`assets/phones/${name}`);
  if (!answer.ok) throw new Error(`${name}: ${answer.status}`);
  return (await answer.json()) as T;
}

/**
 * What is known of the phone numbers of all countries. It is large, so it comes when the first phone field shows, and
 * as plain files, since a browser never asks again for a part of the app that got lost on its way.
 */
export class PhoneNumbers {
  private static loading?: Promise<PhoneNumbers>;

  static load(): Promise<PhoneNumbers> {
    const load = async () => {
      const files = [fileOf<MetadataJson>('metadata.min.json'), fileOf<Examples>('examples.mobile.json')] as const;
      return new PhoneNumbers(...(await Promise.all(files)));
    };
    return (this.loading ??= load().catch((error: unknown) => {
      this.loading = undefined;
      throw error;
    }));
  }

  private constructor(
    private readonly known: MetadataJson,
    private readonly examples: Examples,
  ) {}

  dialCode(country: string): string {
    return isSupportedCountry(country as CountryCode, this.known) ? '+' + getCountryCallingCode(country as CountryCode, this.known) : '';
  }

  /** What was typed as a number of that country, or of the one that a leading "+" names. */
  read(typed: string, country: string): PhoneValue & { isValid: boolean } {
    const found = parsePhoneNumberFromString(typed, country as CountryCode, this.known);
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
    return this.behindCode(parsePhoneNumberFromString(number, country as CountryCode, this.known)) || number;
  }
  example(country: string): string {
    return this.behindCode(getExampleNumber(country as CountryCode, this.examples, this.known));
  }
  private behindCode(phone?: PhoneNumber): string {
    return phone ? phone.formatInternational().slice(phone.countryCallingCode.length + 2) : '';
  }

  countries(language: string): PhoneCountry[] {
    const names = new Intl.DisplayNames([language, 'en'], { type: 'region' });
    return getCountries(this.known)
      .map(code => ({ _id: code, name: names.of(code) ?? code, dialCode: this.dialCode(code) }))
      .sort((a, b) => a.name.localeCompare(b.name, language));
  }
}

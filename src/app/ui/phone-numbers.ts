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

/** The value of the phone field: national number, two-letter country code, and dialling code with its plus. */
export interface PhoneValue {
  number: string;
  countryCode: string;
  dialCode: string;
}

export interface PhoneCountry {
  /** The two-letter code. */
  _id: string;
  name: string;
  dialCode: string;
}

async function loadFile<T>(name: string): Promise<T> {
  const answer = await fetch(`assets/phones/${name}`);
  if (!answer.ok) throw new Error(`${name}: ${answer.status}`);
  return (await answer.json()) as T;
}

/**
 * The numbering rules of all countries. They are large, so they load only when they are needed. They are plain files,
 * because a browser never retries an `import()` that failed.
 */
export class PhoneNumbers {
  private static loading?: Promise<PhoneNumbers>;

  static load(): Promise<PhoneNumbers> {
    const load = async () => {
      const files = [loadFile<MetadataJson>('metadata.min.json'), loadFile<Examples>('examples.mobile.json')] as const;
      return new PhoneNumbers(...(await Promise.all(files)));
    };
    return (this.loading ??= load().catch((error: unknown) => {
      this.loading = undefined;
      throw error;
    }));
  }

  private constructor(
    private readonly metadata: MetadataJson,
    private readonly examples: Examples,
  ) {}

  dialCode(country: string): string {
    return isSupportedCountry(country as CountryCode, this.metadata)
      ? '+' + getCountryCallingCode(country as CountryCode, this.metadata)
      : '';
  }

  /** Parses a number of the given country, or of the one that a leading "+" names. */
  read(typed: string, country: string): PhoneValue & { isValid: boolean } {
    const found = parsePhoneNumberFromString(typed, country as CountryCode, this.metadata);
    const isValid = !!found?.isValid();
    const countryCode = (isValid && found?.country) || country;
    return {
      isValid,
      countryCode,
      dialCode: this.dialCode(countryCode),
      number: isValid && found ? found.nationalNumber : typed.replace(/\D/g, ''),
    };
  }

  /** Formats a number as it is written after its dialling code. */
  format(number: string, country: string): string {
    return this.withoutDialCode(parsePhoneNumberFromString(number, country as CountryCode, this.metadata)) || number;
  }
  example(country: string): string {
    return this.withoutDialCode(getExampleNumber(country as CountryCode, this.examples, this.metadata));
  }
  private withoutDialCode(phone?: PhoneNumber): string {
    return phone ? phone.formatInternational().slice(phone.countryCallingCode.length + 2) : '';
  }

  countries(language: string): PhoneCountry[] {
    const names = new Intl.DisplayNames([language, 'en'], { type: 'region' });
    return getCountries(this.metadata)
      .map(code => ({ _id: code, name: names.of(code) ?? code, dialCode: this.dialCode(code) }))
      .sort((a, b) => a.name.localeCompare(b.name, language));
  }
}

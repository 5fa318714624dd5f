import { computed, inject, signal } from '@angular/core';
import { BehaviorSubject, type Subscription } from 'rxjs';
import { findCountries } from '@app/common/find-countries';
import { codeByInformalName } from '@app/core/informal-country-names';
import { normalizeForSearch } from '@app/core/search-match';
import { countryName } from '@app/core/names';
import { Overlays } from '@app/core/overlays';
import { serverMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import type { Country } from '@app/records/lists';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';

/** The country of a new user's business: found by typing its name, or picked from the list. */
export class BusinessCountry {
  private readonly overlays = inject(Overlays);
  private readonly util = inject(UtilService);
  private readonly web = inject(WebService);

  readonly skipCountry = 0;
  readonly limitCountry = 1000;
  readonly filteredCountries = new BehaviorSubject<Country[]>([]);
  readonly runDebounce = this.util.debounce((text: string) => {
    // A country may have been chosen since the last keystroke.
    if (text === this.countryText() && !this.countryInfo()) this.filterCountry(text);
  }, 500);
  readonly countryInfo = signal<Country | undefined>(undefined);
  readonly selectedCountry = computed(() => this.countryInfo()?.country_code);
  readonly phone_country = this.selectedCountry;
  readonly countryText = signal('');
  readonly isSearching = signal(false);
  readonly searchFailure = signal<unknown>(undefined);
  /** The country code of the user's phone number. */
  private userPhoneCountry?: string;
  private search?: Subscription;

  /** `changed` is called when the previous country no longer applies. */
  constructor(private readonly changed: () => void) {}

  /** Starts with the country that was chosen last, or else with the country of the user's phone number. */
  begin(userPhoneCountry?: string): void {
    this.userPhoneCountry = userPhoneCountry;
    const country = storage.record('country_selected');
    if (country) this.chooseCountry(country);
    this.searchCountries('');
  }
  leave(): void {
    this.search?.unsubscribe();
  }

  getCountry(): void {
    this.filterCountry('');
  }
  typeCountry(text: string): void {
    this.countryText.set(text);
    this.clearCountry();
    this.runDebounce(text);
  }
  filterCountry(text: unknown): void {
    if (typeof text !== 'string') return;
    this.clearCountry();
    this.searchCountries(text);
  }
  private searchCountries(text: string): void {
    this.search?.unsubscribe();
    this.isSearching.set(true);
    this.searchFailure.set(undefined);
    this.search = findCountries(this.web, { search: text.toLowerCase(), skip: this.skipCountry, limit: this.limitCountry }).subscribe({
      next: ({ data }) => {
        this.isSearching.set(false);
        const phoneCountry = this.userPhoneCountry && data.find(c => c.country_code === this.userPhoneCountry);
        if (phoneCountry && !this.countryText()) this.chooseCountry(phoneCountry);
        // Until the user types something, the default country comes first, because most users are there.
        const comesFirst = (c: Country) => !text && !!c.is_default;
        this.filteredCountries.next([...data].sort((a, b) => Number(comesFirst(b)) - Number(comesFirst(a))));
      },
      error: (failure: unknown) => {
        this.isSearching.set(false);
        this.searchFailure.set(failure);
        void this.util.presentToast(serverMessage(failure));
      },
    });
  }

  dispCountry(country?: Country): string {
    return countryName(country);
  }
  onSelectionChange(country: Country): void {
    this.chooseCountry(country);
    storage.setRecord('country_selected', country);
  }
  async showCountry(): Promise<void> {
    const country = await this.overlays.modal<Country>('CountryListPage');
    if (country) this.onSelectionChange(country);
  }
  /** Selects a country whose full name the user has typed, as if they had tapped it. */
  selectTyped(): void {
    if (this.countryInfo()) return;
    const typed = normalizeForSearch(this.countryText());
    const isNamed = (country: Country) =>
      country.country_code === codeByInformalName(typed) ||
      normalizeForSearch(countryName(country)) === typed ||
      normalizeForSearch(country.country_name) === typed;
    const named = this.filteredCountries.value.find(isNamed);
    if (named) this.onSelectionChange(named);
  }
  private chooseCountry(country: Country): void {
    this.clearCountry();
    this.countryInfo.set(country);
    this.countryText.set(this.dispCountry(country));
  }
  private clearCountry(): void {
    this.countryInfo.set(undefined);
    this.changed();
  }
}

import { computed, inject, signal } from '@angular/core';
import { BehaviorSubject, type Subscription } from 'rxjs';
import { findCountries } from '@app/common/find-countries';
import { countryCalled } from '@app/core/country-called';
import { plain } from '@app/core/holds';
import { countryName } from '@app/core/names';
import { Overlays } from '@app/core/overlays';
import { serverMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import type { Country } from '@app/records/lists';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';

/** Where the business of a new user is: typed and found, or picked from the list. */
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
  /** What stands in the field. */
  readonly countryText = signal('');
  readonly isSearching = signal(false);
  readonly searchFailure = signal<unknown>(undefined);
  /** Where the user's phone is from. */
  private ofPhone?: string;
  private search?: Subscription;

  /** `changed`: the country before no longer holds. */
  constructor(private readonly changed: () => void) {}

  /** Begins with the country chosen last, else with that of the user's phone. */
  begin(ofPhone?: string): void {
    this.ofPhone = ofPhone;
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
    this.forgetCountry();
    this.runDebounce(text);
  }
  filterCountry(text: unknown): void {
    if (typeof text !== 'string') return;
    this.forgetCountry();
    this.searchCountries(text);
  }
  private searchCountries(text: string): void {
    this.search?.unsubscribe();
    this.isSearching.set(true);
    this.searchFailure.set(undefined);
    this.search = findCountries(this.web, { search: text.toLowerCase(), skip: this.skipCountry, limit: this.limitCountry }).subscribe({
      next: ({ data }) => {
        this.isSearching.set(false);
        const own = this.ofPhone && !this.countryText() && data.find(c => c.country_code === this.ofPhone);
        if (own) this.chooseCountry(own);
        // Before anything is typed, the one comes first in which most users are.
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
  /** A name that was typed whole counts like one that was tapped. */
  takeTyped(): void {
    const typed = plain(this.countryText());
    const named =
      !this.countryInfo() &&
      this.filteredCountries.value.find(
        c => c.country_code === countryCalled(typed) || [countryName(c), c.country_name].some(name => plain(name) === typed),
      );
    if (named) this.onSelectionChange(named);
  }
  private chooseCountry(country: Country): void {
    this.forgetCountry();
    this.countryInfo.set(country);
    this.countryText.set(this.dispCountry(country));
  }
  private forgetCountry(): void {
    this.countryInfo.set(undefined);
    this.changed();
  }
}

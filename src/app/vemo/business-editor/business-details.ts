import { inject } from '@angular/core';
import { FormControl, FormGroup, type ValidatorFn, Validators } from '@angular/forms';
import { TRADER_TYPES } from '@app/auth/auth.service';
import type { CategorySelection } from '@app/common/category-subcategory-multi-model/category-subcategory-multi-model.page';
import { notBlank } from '@app/core/not-blank';
import { Overlays } from '@app/core/overlays';
import { hasPostalCodes } from '@app/core/postal-codes';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { Category, Choice, City, Country, Language, PaymentMode, State } from '@app/records/lists';
import type { Media, Organization, Profile } from '@app/records/people';
import { WebService } from '@app/services/web.service';
import type { PhoneValue } from '@app/ui/phone-numbers';
import { phoneValue, recordedPhone } from '@app/ui/phone-value';

type Entered<T> = FormControl<T | null>;
const entered = <T>(): Entered<T> => new FormControl<T | null>(null);
const required = <T>(...rules: ValidatorFn[]): Entered<T> => new FormControl<T | null>(null, [Validators.required, ...rules]);

const idOf = (record: { _id: string } | null): string | null => record?._id ?? null;
const idsOf = (list: readonly { _id: string }[] | null): string[] => (list ?? []).map(entry => entry._id);
/** Required where the chosen country has postal codes. */
const postalCodeOf: ValidatorFn = code =>
  hasPostalCodes(code.parent?.get('business_country')?.value as Country | null) ? Validators.required(code) : null;
const isBlank = (value: unknown): boolean => !String(value ?? '').trim();

/** A draft's value, unless it says nothing: an empty list does say something. */
function drafted<T extends object, K extends keyof T>(live: T, draft: Partial<T> | null | undefined, field: K): T[K] | null {
  return (draft?.[field] || live[field]) ?? null;
}

/**
 * Who a business is, where it stands and how it trades: the form and its pickers, for the way to the next tier and for the
 * profile editor. The page loads the records, `ui` is `app-business-details`:
 *
 *   readonly details = new BusinessDetails();
 *   this.details.fillProfile(profile);   this.details.fillOrganization(organization);
 *   const wrong = this.details.firstFault();   this.web.editOrgProfile(this.details.change(), 'edit-profile');
 */
export class BusinessDetails {
  readonly businessprofileForm = new FormGroup({
    business_name: required<string>(notBlank),
    about_us: required<string>(notBlank),
    business_started_year: required<string | number>(Validators.pattern(/^\d{4}$/), Validators.min(1)),
    ie_number: entered<string>(),
    trader_type: required<string>(),
    phone_number: required<PhoneValue>(),
    business_email: required<string>(notBlank),
    business_address_line1: required<string>(notBlank),
    business_address_line2: required<string>(notBlank),
    business_country: required<Country>(),
    business_state: required<State>(),
    business_city: required<City>(),
    business_pin_code: new FormControl<string | null>(null, [postalCodeOf, Validators.minLength(4)]),
    payment_terms: required<string>(notBlank),
    business_language: required<Language[]>(),
    payment_modes: required<PaymentMode[]>(),
    annual_sale_revenue: entered<Choice>(),
    business_categories: required<Category[]>(),
    business_sub_categories: required<Category[]>(),
  });
  /** The country that the phone field starts on. */
  phone_country = storage.record('organization')?.organization_country?.country_code;
  /** The organisation's own pictures, which go back as they came. */
  business_image?: object;
  /** Those that the app serves, until the platform says which ones it offers. */
  traderTypes: readonly Choice[] = TRADER_TYPES.map(type => ({ _id: type, category_name: type }));

  private readonly overlays = inject(Overlays);
  private readonly web = inject(WebService);

  get value() {
    return this.businessprofileForm.getRawValue();
  }

  get needsPostalCode(): boolean {
    return hasPostalCodes(this.value.business_country);
  }

  loadTraderTypes(): void {
    this.web.getTraderType('trader_type').subscribe({
      next: list => list?.length && (this.traderTypes = list),
      error: () => undefined,
    });
  }

  // From the records

  /** `draft`: what was saved and not sent, which goes before what is on record. */
  fillProfile(profile: Profile, draft?: Profile['draft_detail']): void {
    const of = <K extends keyof Profile>(field: K) => drafted(profile, draft, field);
    this.take({
      about_us: of('about_us'),
      business_started_year: of('business_started_year'),
      ie_number: of('ie_number'),
      trader_type: of('trader_type'),
      business_categories: of('business_categories'),
      business_sub_categories: of('business_sub_categories'),
      annual_sale_revenue: of('annual_sales_revenue'),
      business_language: of('languages_spoken'),
      payment_terms: of('payment_terms'),
      payment_modes: of('payment_modes'),
    });
  }
  fillOrganization(organization: Organization, draft?: Organization['draft_detail']): void {
    const of = <K extends keyof Organization>(field: K) => drafted(organization, draft, field);
    // A number belongs to its own country, also when the draft's differs from the one on record.
    const phone = draft?.organization_phone_number?.phone_number ? draft.organization_phone_number : organization.organization_phone_number;
    // So does a state, a city, a postal code.
    const place = draft?.organization_country ? draft : organization;
    this.phone_country = phone?.country || this.phone_country;
    this.take({
      business_name: of('organization_name'),
      phone_number: phoneValue(phone),
      business_address_line1: of('organization_address_line1'),
      business_address_line2: of('organization_address_line2'),
      business_city: place.organization_city ?? null,
      business_state: place.organization_state ?? null,
      business_country: place.organization_country ?? null,
      business_pin_code: place.organization_pin_code ?? null,
      business_email: (draft?.organization_email?.email || organization.organization_email?.email) ?? null,
    });
    this.business_image = (organization.organization_media ?? []).map(({ media_id, type }: Media) => ({ media_id: media_id?._id, type }));
  }
  /** Takes values over without anybody having typed them. */
  take(values: Partial<BusinessDetails['value']>): void {
    this.businessprofileForm.patchValue(values, { emitEvent: false });
    this.businessprofileForm.controls.business_pin_code.updateValueAndValidity({ emitEvent: false });
  }

  // Pickers: closed without a choice they change nothing

  async showCountry(): Promise<void> {
    const business_country = await this.overlays.modal<Country>('CountryListPage');
    if (business_country) this.choose({ business_country, business_state: null, business_city: null });
  }
  async showState(): Promise<void> {
    const countryId = this.value.business_country?._id;
    if (!countryId) return this.showCountry();
    const business_state = await this.overlays.modal<State>('StateListPage', { countryId });
    if (business_state) this.choose({ business_state, business_city: null });
  }
  async showCity(): Promise<void> {
    const [countryId, stateId] = [this.value.business_country?._id, this.value.business_state?._id];
    if (!stateId) return this.showState();
    const business_city = await this.overlays.modal<City>('CityListPage', { countryId, stateId });
    if (business_city) this.choose({ business_city });
  }
  async selectCategory(): Promise<void> {
    const chosen = await this.overlays.modal<CategorySelection>('CategorySubcategoryMultiModelPage', { isMultiSelect: true });
    if (chosen) this.choose({ business_categories: chosen.category, business_sub_categories: chosen.sub_category });
  }
  async showAnnualSales(): Promise<void> {
    const annual_sale_revenue = await this.overlays.modal<Choice>('AnnualSalesRevenuePopupPage');
    if (annual_sale_revenue) this.choose({ annual_sale_revenue });
  }
  async showLanguageSpoken(): Promise<void> {
    const business_language = await this.overlays.modal<Language[]>('BusinessLanguagePopupPage');
    if (business_language) this.choose({ business_language });
  }
  async showPaymentModes(): Promise<void> {
    const payment_modes = await this.overlays.modal<PaymentMode[]>('PaymentModePopupPage');
    if (payment_modes) this.choose({ payment_modes });
  }
  private choose(values: Partial<BusinessDetails['value']>): void {
    this.businessprofileForm.patchValue(values);
    this.businessprofileForm.controls.business_pin_code.updateValueAndValidity({ emitEvent: false });
    this.businessprofileForm.markAsDirty();
  }

  // Sending

  /**
   * What is missing or wrong, as the first of its checks says it; nothing when all can be sent. `namesNoModes`: an empty list of
   * payment modes is named, too, and isn't only one of the mandatory fields.
   */
  firstFault(namesNoModes = false): string | undefined {
    const v = this.value;
    const postalCode = v.business_pin_code?.trim();
    const checks: [isWrong: boolean, text: string][] = [
      [isBlank(v.about_us), 'Please enter about business'],
      [String(v.business_started_year ?? '').length !== 4, 'Enter valid establishment year'],
      [!v.phone_number?.number, 'Phone number is required'],
      [isBlank(v.business_address_line1), 'please enter business address'],
      [isBlank(v.business_address_line2), 'please enter business address'],
      [!v.business_state?._id, 'Please select state'],
      [!v.business_city?._id, 'Please select city'],
      [v.business_pin_code !== null && (postalCode ? postalCode.length < 4 : this.needsPostalCode), 'Please enter zip code'],
      [isBlank(v.payment_terms), 'Please enter payment terms'],
      [!v.business_language?.length, 'Please select languages spoken'],
      [!v.payment_modes || (namesNoModes && !v.payment_modes.length), 'Please select payment modes'],
      [!v.business_categories?.length, 'Please select category'],
      [!v.business_sub_categories?.length, 'Please select sub category'],
      [this.businessprofileForm.invalid, 'Kindly fill all mandatory fields *'],
    ];
    const text = checks.find(([isWrong]) => isWrong)?.[1];
    return text && translate(text);
  }

  /** What a change of the business sends: ids in place of what was picked. */
  change(): { profile: object; organization: object } {
    const v = this.value;
    return {
      profile: {
        about_us: v.about_us,
        business_started_year: parseInt(String(v.business_started_year), 10),
        ie_number: v.ie_number,
        annual_sales_revenue: idOf(v.annual_sale_revenue),
        payment_terms: v.payment_terms,
        languages_spoken: idsOf(v.business_language),
        payment_modes: idsOf(v.payment_modes),
        trader_type: v.trader_type,
        business_categories: idsOf(v.business_categories),
        business_sub_categories: idsOf(v.business_sub_categories),
      },
      organization: {
        organization_phone_number: this.phone,
        organization_media: this.business_image,
        organization_name: v.business_name,
        organization_address_line1: v.business_address_line1,
        organization_address_line2: v.business_address_line2,
        organization_email: { email: v.business_email },
        organization_country: idOf(v.business_country),
        organization_state: idOf(v.business_state),
        organization_pin_code: v.business_pin_code || null,
        organization_city: idOf(v.business_city),
      },
    };
  }
  /** What a draft keeps: whole records, so that it can be shown again without asking for them. */
  unsent(): { profile: object; organization: object } {
    const v = this.value;
    return {
      profile: {
        about_us: v.about_us,
        annual_sales_revenue: v.annual_sale_revenue,
        languages_spoken: v.business_language,
        payment_terms: v.payment_terms,
        payment_modes: v.payment_modes,
        trader_type: v.trader_type,
        ie_number: v.ie_number,
        business_started_year: v.business_started_year,
        business_categories: v.business_categories,
        business_sub_categories: v.business_sub_categories,
      },
      organization: {
        organization_name: v.business_name,
        organization_address_line1: v.business_address_line1,
        organization_address_line2: v.business_address_line2,
        organization_email: { email: v.business_email },
        organization_city: v.business_city,
        organization_state: v.business_state,
        organization_country: v.business_country,
        organization_pin_code: v.business_pin_code,
        organization_phone_number: this.phone,
      },
    };
  }
  private get phone() {
    return recordedPhone(this.value.phone_number) ?? {};
  }
}

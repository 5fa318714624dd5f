import { computed, inject, signal } from '@angular/core';
import { type AbstractControl, FormControl, FormGroup, type ValidatorFn, Validators } from '@angular/forms';
import { forkJoin, map, type Observable } from 'rxjs';
import { SERVED_TRADER_TYPES } from '@app/auth/auth.service';
import type { CategorySelection } from '@app/common/category-subcategory-multi-model/category-subcategory-multi-model.page';
import { changesOf, withoutNulls } from '@app/core/changes';
import { entriesOf } from '@app/core/entries';
import { LoadedRecord } from '@app/core/loaded-record';
import { notBlank } from '@app/core/not-blank';
import { Overlays } from '@app/core/overlays';
import { hasPostalCodes } from '@app/core/postal-codes';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { Category, Choice, City, Country, Language, PaymentMode, State } from '@app/records/lists';
import type { Organization, Profile } from '@app/records/people';
import { WebService } from '@app/services/web.service';
import type { PhoneValue } from '@app/ui/phone-numbers';
import { toPhoneValue, toStoredPhone } from '@app/ui/phone-value';

type NullableControl<T> = FormControl<T | null>;
const optional = <T>(...rules: ValidatorFn[]): NullableControl<T> => new FormControl<T | null>(null, rules);
const required = <T>(...rules: ValidatorFn[]): NullableControl<T> => optional(Validators.required, ...rules);

/** Required where the chosen country has postal codes. */
const requiredPostalCode: ValidatorFn = code =>
  hasPostalCodes(code.parent?.get('business_country')?.value as Country | null) ? Validators.required(code) : null;

/** The fields that are required only when applying for the next tier. */
const TIER_FIELDS = [
  'about_us', 'business_started_year', 'business_address_line1', 'business_state', 'business_city', 'payment_terms',
  'business_language', 'payment_modes', 'business_categories', 'business_sub_categories',
] as const; // prettier-ignore

/** The error message of each field, in the order in which the fields are checked. */
const FAULTS: [keyof BusinessDetails['value'], string][] = [
  ['about_us', 'Please enter about business'],
  ['business_started_year', 'Enter valid establishment year'],
  ['phone_number', 'Phone number is required'],
  ['business_address_line1', 'please enter business address'],
  ['business_state', 'Please select state'],
  ['business_city', 'Please select city'],
  ['business_pin_code', 'Please enter zip code'],
  ['payment_terms', 'Please enter payment terms'],
  ['business_language', 'Please select languages spoken'],
  ['payment_modes', 'Please select payment modes'],
  ['business_categories', 'Please select category'],
  ['business_sub_categories', 'Please select sub category'],
];

/** A draft holds the whole place or nothing of it: the published city may not be in its state. */
const PLACE = ['organization_country', 'organization_state', 'organization_city', 'organization_pin_code'] as const;
const withPlace = (some: Partial<Organization>, all?: Partial<Organization> | null): Partial<Organization> =>
  PLACE.some(name => name in some) ? { ...some, ...Object.fromEntries(PLACE.map(name => [name, all?.[name]])) } : some;

/** A business as the platform stores it: some fields in its profile record, others in its organisation record. */
export interface BusinessFields {
  profile?: Partial<Profile>;
  organization?: Partial<Organization>;
}

/** Both records, as they were loaded. */
export interface Business {
  profile: Profile;
  organization: Organization;
}

/**
 * The form and pickers for the identity, address and trading terms of a business, used when applying for the next tier and in the profile
 * editor. `app-business-details` renders them:
 *
 *   readonly details = new BusinessDetails();
 *   readonly business = new LoadedRecord(() => this.details.load().pipe(tap(business => this.details.fill(business))), { once: true });
 *   const wrong = this.details.firstFault();   this.web.editOrgProfile(this.details.editBody(), 'edit-profile');
 */
export class BusinessDetails {
  readonly businessprofileForm = new FormGroup({
    business_name: required<string>(notBlank),
    about_us: optional<string>(),
    business_started_year: optional<string | number>(Validators.pattern(/^\d{4}$/), Validators.min(1)),
    ie_number: optional<string>(),
    trader_type: required<string>(),
    phone_number: required<PhoneValue>(),
    business_email: required<string>(notBlank),
    business_address_line1: optional<string>(),
    business_address_line2: optional<string>(),
    business_country: required<Country>(),
    business_state: optional<State>(),
    business_city: optional<City>(),
    business_pin_code: optional<string>(Validators.minLength(4)),
    payment_terms: optional<string>(),
    business_language: optional<Language[]>(),
    payment_modes: optional<PaymentMode[]>(),
    annual_sale_revenue: optional<Choice>(),
    business_categories: optional<Category[]>(),
    business_sub_categories: optional<Category[]>(),
    business_image: optional<object[]>(),
  });
  /** The country preselected in the phone field. */
  readonly phone_country = signal(storage.record('organization')?.organization_country?.country_code);

  private readonly overlays = inject(Overlays);
  private readonly web = inject(WebService);
  private readonly offered = new LoadedRecord(() => this.web.getTraderType('trader_type'));
  /** The app's built-in trader types until the platform's own list has loaded. */
  readonly traderTypes = computed((): readonly Choice[] => {
    const offered = this.offered.value();
    return offered?.length ? offered : SERVED_TRADER_TYPES.map(type => ({ _id: type, category_name: type }));
  });
  /** The published values, as other businesses see them. */
  private publishedFields: Required<BusinessFields> = { profile: {}, organization: {} };
  /** The form's initial values: the published ones with the saved draft on top. */
  private initialFields = this.publishedFields;

  constructor(private readonly isForTier = false) {
    if (!isForTier) return;
    const { controls } = this.businessprofileForm;
    for (const field of TIER_FIELDS) controls[field].addValidators([Validators.required, notBlank]);
    controls.business_pin_code.addValidators(requiredPostalCode);
  }

  get value() {
    return this.businessprofileForm.getRawValue();
  }

  get needsPostalCode(): boolean {
    return this.isForTier && hasPostalCodes(this.value.business_country);
  }

  /** Loads the user's own business. Both records are needed, because saving without one would clear its fields. */
  load(): Observable<Business> {
    return forkJoin([
      this.web.getProfileDetail(storage.record('sn-org-profile')?._id ?? ''),
      this.web.editOrganizationProfile(storage.record('organization')?._id ?? ''),
    ]).pipe(map(([{ data: profile }, { data: organization }]) => ({ profile, organization })));
  }

  // Converting between the records and the form

  /** `savedDraft`: the draft that was saved on the platform but not submitted. */
  fill(business: Required<BusinessFields>, { profile, organization }: BusinessFields = {}): void {
    this.show(business);
    this.publishedFields = this.fields;
    this.restore({ profile: withoutNulls(profile), organization: withPlace(withoutNulls(organization), organization) });
    this.initialFields = this.fields;
  }
  /** Puts values typed earlier over what the form shows now. */
  restore(typed: BusinessFields): void {
    const { profile, organization } = this.fields;
    this.show({ profile: { ...profile, ...typed.profile }, organization: { ...organization, ...typed.organization } });
  }
  private show({ profile, organization }: BusinessFields): void {
    const phone = organization?.organization_phone_number;
    if (phone?.country) this.phone_country.set(phone.country);
    this.businessprofileForm.reset(
      {
        about_us: profile?.about_us,
        business_started_year: profile?.business_started_year,
        ie_number: profile?.ie_number,
        trader_type: profile?.trader_type,
        business_categories: entriesOf(profile?.business_categories),
        business_sub_categories: entriesOf(profile?.business_sub_categories),
        annual_sale_revenue: profile?.annual_sales_revenue || null,
        business_language: entriesOf(profile?.languages_spoken),
        payment_terms: profile?.payment_terms,
        payment_modes: entriesOf(profile?.payment_modes),
        business_name: organization?.organization_name,
        phone_number: toPhoneValue(phone),
        business_address_line1: organization?.organization_address_line1,
        business_address_line2: organization?.organization_address_line2,
        business_city: organization?.organization_city,
        business_state: organization?.organization_state,
        business_country: organization?.organization_country,
        business_pin_code: organization?.organization_pin_code,
        business_email: organization?.organization_email?.email,
        business_image: organization?.organization_media?.map(({ type, media_id }) => ({ type, media_id: idOf(media_id) })),
      },
      { emitEvent: false },
    );
    this.businessprofileForm.controls.business_pin_code.updateValueAndValidity({ emitEvent: false });
  }

  // Pickers: closing one without a choice changes nothing

  async showCountry(): Promise<void> {
    const business_country = await this.overlays.modal<Country>('CountryListPage');
    if (business_country) this.choose({ business_country, business_state: null, business_city: null, business_pin_code: null });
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

  // Submitting

  /** The first validation error; undefined when the form can be submitted. */
  firstFault(): string | undefined {
    const { controls, invalid } = this.businessprofileForm;
    // An invalid phone number gets no message of its own here, because its field already shows one.
    const isWrong = ({ errors }: AbstractControl) => !!errors && !errors['validatePhoneNumber'];
    const fault = FAULTS.find(([field]) => isWrong(controls[field]))?.[1] ?? (invalid && 'Kindly fill all mandatory fields *');
    return fault ? translate(fault) : undefined;
  }

  /** The unsaved changes, for a draft on the phone. They hold the whole records of picked options, so restoring them needs no request. */
  unsavedChanges(): Required<BusinessFields> {
    return this.changesSince(this.initialFields);
  }
  private changesSince(...before: Required<BusinessFields>[]): Required<BusinessFields> {
    const { profile, organization } = this.fields;
    return {
      profile: changesOf(profile, ...before.map(fields => fields.profile)),
      organization: withPlace(changesOf(organization, ...before.map(fields => fields.organization)), organization),
    };
  }
  get isChanged(): boolean {
    return Object.values(this.unsavedChanges()).some(fields => Object.keys(fields as object).length > 0);
  }
  /** The request body for an edit. */
  editBody(): { profile: object; organization: object } {
    const { profile, organization } = this.fields;
    return { profile: withIds(profile), organization: withIds(organization) };
  }
  /**
   * The request body for a draft: what differs from the published values or from the saved draft, so that later changes of the other fields
   * show. It holds whole records, like the draft on the phone.
   */
  draftBody(): BusinessFields {
    return this.changesSince(this.publishedFields, this.initialFields);
  }
  /** To be called after a successful save: the current values become the initial ones. */
  markSaved(): void {
    this.initialFields = this.fields;
  }
  private get fields(): Required<BusinessFields> {
    const v = this.value;
    return {
      profile: {
        about_us: v.about_us,
        business_started_year: parseInt(String(v.business_started_year), 10) || null,
        ie_number: v.ie_number,
        annual_sales_revenue: v.annual_sale_revenue,
        payment_terms: v.payment_terms,
        languages_spoken: v.business_language ?? [],
        payment_modes: v.payment_modes ?? [],
        trader_type: v.trader_type,
        business_categories: v.business_categories ?? [],
        business_sub_categories: v.business_sub_categories ?? [],
      },
      organization: {
        organization_phone_number: toStoredPhone(v.phone_number),
        organization_media: v.business_image ?? [],
        organization_name: v.business_name,
        organization_address_line1: v.business_address_line1,
        organization_address_line2: v.business_address_line2,
        organization_email: { email: v.business_email },
        organization_country: v.business_country,
        organization_state: v.business_state,
        organization_pin_code: v.business_pin_code || null,
        organization_city: v.business_city,
      },
    } as Required<BusinessFields>;
  }
}

/** The platform expects the ids of picked options, not their records. */
const idOf = (value: unknown): unknown => (value as { _id?: string } | null)?._id ?? value;
const withIds = (fields: object): object =>
  Object.fromEntries(Object.entries(fields).map(([name, value]) => [name, Array.isArray(value) ? value.map(idOf) : idOf(value)]));

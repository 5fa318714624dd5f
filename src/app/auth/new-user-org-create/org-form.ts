import { Directive, inject, signal } from '@angular/core';
import { FormControl, FormRecord } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import type { Observable } from 'rxjs';
import { PendingRequest } from '@app/core/pending-request';
import { hasPostalCodes } from '@app/core/postal-codes';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { City, Country, State } from '@app/records/lists';
import type { OrgFormField } from '@app/records/people';
import { BusinessForm } from '@app/vemo/organization/business-form';
import { AUTOCOMPLETE, errorsOf, sortFields, isDefaultField, removeForbidden, validators } from './org-form-fields';

export type FieldValue = string | State | City;
export type FormValue = Record<string, FieldValue | undefined>;

/** The form in which a new user enters their business: the fields that its country needs, their known values, and their pickers. */
@Directive()
export abstract class OrgForm extends BusinessForm {
  protected readonly query = inject(ActivatedRoute).snapshot.queryParams as Record<string, string | undefined>;

  readonly country_selected = signal(storage.record('country_selected'));
  readonly migrationOrgData = storage.record('migrationOrgData');
  readonly user_cred = storage.record('user_cred');
  /** Some records have the plus, others don't. */
  readonly dialCode = this.user_cred?.user_phone_number?.ext?.replace(/^\+?/, '+');
  readonly organization = storage.record('organization');
  readonly snOrgProfile = storage.record('sn-org-profile');
  /** Somebody else has entered the business, and the user completes it. */
  readonly isCompletion = !!this.organization?._id && !!this.snOrgProfile?._id;

  systemUserId: string | null = null;
  realmIdentifier: string | null = null;
  mergeUser = false;
  /** The user claims a business that already exists on the platform. */
  readonly mergeOrg = signal(false);

  readonly createOrgForm = new FormRecord<FormControl<FieldValue>>({});
  formFields: readonly OrgFormField[] = [];
  /** All fields of the form, in the order of the page. */
  readonly shownFields = signal<OrgFormField[]>([]);
  readonly errors: Record<string, Record<string, string>> = {};
  readonly autocomplete = AUTOCOMPLETE;
  readonly isLoading = signal(true);
  readonly loadFailure = signal<unknown>(undefined);
  readonly waiting = new PendingRequest();
  /** The field in which the user last typed a character that it doesn't accept. */
  readonly refusedField = signal('');

  /** Called once the form has its fields, to fill in the draft. */
  protected abstract restoreDraft(): void;
  /** Called after each change of the form. */
  protected abstract changed(): void;

  get isIndia(): boolean {
    return this.country_selected()?.country_name === 'India';
  }

  async loadForm(): Promise<void> {
    this.isLoading.set(true);
    this.loadFailure.set(undefined);
    try {
      // The user can't choose the country of a business that already exists.
      if (this.isCompletion || !this.country_selected()) this.country_selected.set(await this.findCountry());
      const country = this.country_selected();
      if (!country) return;
      this.setPostalCodeRequired(hasPostalCodes(country));
      this.generateForm(await this.responseTo(this.web.getCountryFields(country._id)));
      this.restoreDraft();
    } catch (failure) {
      this.loadFailure.set(failure);
    } finally {
      this.isLoading.set(false);
    }
    if (!this.loadFailure()) this.changed();
  }
  /** The country of the existing business, or else of the user's phone number. */
  private async findCountry(): Promise<Country | undefined> {
    const id = this.organization?.organization_country?._id;
    const code = this.user_cred?.user_phone_number?.country;
    const { data } = await this.responseTo(this.web.getCountry({ search: '', skip: 0, limit: 1000 }));
    return data.find(c => c._id === id) ?? data.find(c => c.country_code === code);
  }
  /** Waits for the response even if the user leaves the page, so it never resolves to undefined. */
  protected async responseTo<T>(request: Observable<T>): Promise<T> {
    return (await this.waiting.send(request)) as T;
  }

  generateForm(fields: readonly OrgFormField[]): void {
    if (!fields?.length) return;
    this.formFields = fields;
    for (const given of fields) {
      if (this.createOrgForm.contains(given.field)) continue;
      // Always required here: without this code, the guards would send an invited Indian business back to this form for ever.
      const field = { ...given, isRequired: given.isRequired || (given.field === 'iec-number' && this.isCompletion) };
      // The user may have chosen the trader type as a guest.
      const value = field.field === 'trader-type' ? storage.text('trader_type') || 'Importer' : '';
      const control = new FormControl<FieldValue>(value, { nonNullable: true, validators: validators(field) });
      this.createOrgForm.addControl(field.field, control);
      this.errors[field.field] = errorsOf(field.field);
      this.shownFields.update(shown => sortFields([...shown, field]));
    }
    this.fetchQueryData();
  }

  /** Makes the postal code optional in countries that have none. */
  private setPostalCodeRequired(isRequired: boolean): void {
    this.shownFields.update(all => all.map(shown => (shown.field === 'pincode' ? { ...shown, isRequired } : shown)));
    this.control('pincode')?.setValidators(validators({ field: 'pincode', isRequired }));
    this.control('pincode')?.updateValueAndValidity();
  }

  private fetchQueryData(): void {
    const { organization, snOrgProfile, user_cred } = this;
    const { systemUserId, realmIdentifier } = this.query;
    const phone = user_cred?.user_phone_number?.phone_number;
    if (systemUserId) {
      this.systemUserId = systemUserId;
      this.mergeUser = true;
    }
    if (realmIdentifier) {
      this.realmIdentifier = realmIdentifier;
      this.mergeOrg.set(true);
      const known = this.migrationOrgData;
      if (known) this.prefill({ 'business-name': known.realmName, 'phone-number': known.contactNumber });
    } else this.prefill({ 'phone-number': phone });
    this.prefill({ 'iec-number': snOrgProfile?.ie_number });
    if (organization?._id)
      this.prefill({
        'business-name': organization.organization_name,
        'phone-number': phone,
        'trader-type': snOrgProfile?.trader_type,
        'address-line-1': organization.organization_address_line1,
        'address-line-2': organization.organization_address_line2,
        city: organization.organization_city,
        state: organization.organization_state,
        pincode: organization.organization_pin_code,
      });
  }
  /** Skips the fields that the user has changed. */
  private prefill(values: Record<string, FieldValue | null | undefined>): void {
    for (const [field, value] of Object.entries(values)) {
      const control = this.control(field);
      if (control?.pristine) control.setValue(value ?? '');
    }
  }
  protected control(field: string): FormControl<FieldValue> | undefined {
    return this.createOrgForm.controls[field];
  }
  protected textOf(field: string): string {
    const value = this.control(field)?.value;
    return typeof value === 'string' ? value : '';
  }

  /** Removes the characters that the field doesn't accept from what was just typed. */
  restrictEmoji(event: Event, field: string): void {
    const input = event.target as HTMLInputElement;
    const typed = (event as InputEvent).data ?? '';
    const kept = removeForbidden(field, typed);
    if (kept === typed) return;
    this.refusedField.set(field);
    const end = input.selectionStart ?? input.value.length;
    const start = end - typed.length;
    this.control(field)?.setValue(input.value.slice(0, start) + kept + input.value.slice(end));
    input.setSelectionRange(start + kept.length, start + kept.length);
  }

  async showCountry(): Promise<void> {
    const country = await this.overlays.modal<Country>('CountryListPage');
    if (!country || country._id === this.country_selected()?._id) return;
    storage.setRecord('country_selected', country);
    this.country_selected.set(country);
    this.isLoading.set(true);
    for (const field of this.shownFields()) if (!isDefaultField(field)) this.createOrgForm.removeControl(field.field);
    this.shownFields.update(all => all.filter(isDefaultField));
    for (const field of ['state', 'city', 'pincode']) this.control(field)?.reset('');
    await this.loadForm();
  }
  async showState(): Promise<void> {
    const state = await this.overlays.modal<State>('StateListPage', { countryId: this.country_selected()?._id });
    if (!state) return;
    this.setPlace('state', state);
    this.control('city')?.reset('');
  }
  async showCity(): Promise<void> {
    const inputs = { countryId: this.country_selected()?._id, stateId: this.idOf('state') };
    const city = await this.overlays.modal<City>('CityListPage', inputs);
    if (!city) return;
    const { state, ...chosen } = city;
    if (state && !this.idOf('state')) this.setPlace('state', state);
    this.setPlace('city', chosen);
  }
  private setPlace(field: string, record: State | City): void {
    this.control(field)?.markAsDirty();
    this.control(field)?.setValue(record);
  }
  protected idOf(field: string): string | undefined {
    const value = this.control(field)?.value;
    return typeof value === 'object' ? value._id : undefined;
  }
  nameOf(value: FieldValue): string {
    if (typeof value === 'string') return value;
    return translate('state_name' in value ? value.state_name : value.city_name);
  }
}

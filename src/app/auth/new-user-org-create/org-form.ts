import { Directive, inject, signal } from '@angular/core';
import { FormControl, FormRecord } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import type { Observable } from 'rxjs';
import { Patience } from '@app/core/patience';
import { hasPostalCodes } from '@app/core/postal-codes';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { City, Country, State } from '@app/records/lists';
import type { OrgFormField } from '@app/records/people';
import { BusinessForm } from '@app/vemo/organization/business-form';
import { AUTOCOMPLETE, errorsOf, inOrder, isForAll, takenBy, validators } from './org-form-fields';

export type FieldValue = string | State | City;
export type FormValue = Record<string, FieldValue | undefined>;

/** The form for a business: what its country asks for, what is known already, and how each field is filled. */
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
  readonly mergeOrg = signal(false);

  readonly createOrgForm = new FormRecord<FormControl<FieldValue>>({});
  formFields: readonly OrgFormField[] = [];
  /** All fields of the form, in the order of the page. */
  readonly shownFields = signal<OrgFormField[]>([]);
  readonly errors: Record<string, Record<string, string>> = {};
  readonly autocomplete = AUTOCOMPLETE;
  readonly isLoading = signal(true);
  readonly loadFailure = signal<unknown>(undefined);
  readonly waiting = new Patience();
  /** The field in which something was typed that it doesn't take. */
  readonly narrowField = signal('');

  /** The form has its fields now: what was typed before comes back. */
  protected abstract restoreDraft(): void;
  /** Something in the form is no longer what it was. */
  protected abstract changed(): void;

  get isIndia(): boolean {
    return this.country_selected()?.country_name === 'India';
  }

  async loadForm(): Promise<void> {
    this.isLoading.set(true);
    this.loadFailure.set(undefined);
    try {
      // The country of a business that exists is not the user's to choose.
      if (this.isCompletion || !this.country_selected()) this.country_selected.set(await this.findCountry());
      const country = this.country_selected();
      if (!country) return;
      this.askForPostalCode(hasPostalCodes(country));
      this.generateForm(await this.ask(this.web.getCountryFields(country._id)));
      this.restoreDraft();
    } catch (failure) {
      this.loadFailure.set(failure);
    } finally {
      this.isLoading.set(false);
    }
    if (!this.loadFailure()) this.changed();
  }
  /** The country of the business on record, else that of the user's phone. */
  private async findCountry(): Promise<Country | undefined> {
    const id = this.organization?.organization_country?._id;
    const code = this.user_cred?.user_phone_number?.country;
    const { data } = await this.ask(this.web.getCountry({ search: '', skip: 0, limit: 1000 }));
    return data.find(c => c._id === id) ?? data.find(c => c.country_code === code);
  }
  /** Goes on while the user looks elsewhere, so there always is an answer or a failure. */
  protected async ask<T>(request: Observable<T>): Promise<T> {
    return (await this.waiting.answer(request)) as T;
  }

  generateForm(fields: readonly OrgFormField[]): void {
    if (!fields?.length) return;
    this.formFields = fields;
    for (const given of fields) {
      if (this.createOrgForm.contains(given.field)) continue;
      // Without its code an invited Indian business would be led back here for ever.
      const field = { ...given, isRequired: given.isRequired || (given.field === 'iec-number' && this.isCompletion) };
      // A guest has said it before.
      const value = field.field === 'trader-type' ? storage.text('trader_type') || 'Importer' : '';
      const control = new FormControl<FieldValue>(value, { nonNullable: true, validators: validators(field) });
      this.createOrgForm.addControl(field.field, control);
      this.errors[field.field] = errorsOf(field.field);
      this.shownFields.update(shown => inOrder([...shown, field]));
    }
    this.fetchQueryData();
  }

  /** Where the post knows no codes, nobody has to invent one. */
  private askForPostalCode(isRequired: boolean): void {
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
  /** Leaves alone what the user has typed. */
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

  /** Takes out of what was just typed whatever the field doesn't take. */
  restrictEmoji(event: Event, field: string): void {
    const input = event.target as HTMLInputElement;
    const typed = (event as InputEvent).data ?? '';
    const kept = takenBy(field, typed);
    if (kept === typed) return;
    this.narrowField.set(field);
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
    for (const field of this.shownFields()) if (!isForAll(field)) this.createOrgForm.removeControl(field.field);
    this.shownFields.update(all => all.filter(isForAll));
    for (const field of ['state', 'city', 'pincode']) this.control(field)?.reset('');
    await this.loadForm();
  }
  async showState(): Promise<void> {
    const state = await this.overlays.modal<State>('StateListPage', { countryId: this.country_selected()?._id });
    if (!state) return;
    this.choose('state', state);
    this.control('city')?.reset('');
  }
  async showCity(): Promise<void> {
    const inputs = { countryId: this.country_selected()?._id, stateId: this.idOf('state') };
    const city = await this.overlays.modal<City>('CityListPage', inputs);
    if (!city) return;
    const { state, ...chosen } = city;
    if (state && !this.idOf('state')) this.choose('state', state);
    this.choose('city', chosen);
  }
  private choose(field: string, record: State | City): void {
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

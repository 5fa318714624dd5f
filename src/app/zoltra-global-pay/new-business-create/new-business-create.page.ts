import { Component, ElementRef, inject, input, signal } from '@angular/core';
import { type AbstractControl, FormControl, NonNullableFormBuilder, Validators } from '@angular/forms';
import { emailValidators } from '@app/core/email';
import { fillInFound } from '@app/core/fill-in';
import { Overlays } from '@app/core/overlays';
import { Sending } from '@app/core/sending';
import { translate } from '@app/core/words';
import { PageExit } from '@app/core/page-exit';
import type { City, Country, State } from '@app/records/lists';
import type { NewBusinessBody } from '@app/records/orders';
import type { FoundUser } from '@app/records/people';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { showFirstError } from '@app/ui/first-error';
import type { PhoneValue } from '@app/ui/phone-numbers';
import { LatestRequest } from '@app/core/latest-request';
import { BaseModule } from '@app/ui/base.module';
import { CountryFieldComponent } from '@app/ui/country-field.component';
import { FieldComponent } from '@app/ui/field.component';
import { FORM_DIRECTIVES } from '@app/ui/forms';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { PhoneFieldComponent } from '@app/ui/phone-field.component';
import { PickFieldComponent } from '@app/ui/pick-field.component';

/** Adds the other party of a new order if the user doesn't find it in the list. Closes with the business, or with nothing. */
@Component({
  selector: 'app-new-business-create',
  imports: [BaseModule, CountryFieldComponent, FieldComponent, FORM_DIRECTIVES, OutcomeComponent, PhoneFieldComponent, PickFieldComponent],
  templateUrl: './new-business-create.page.html',
})
export class NewBusinessCreatePage {
  private readonly web = inject(WebService);
  private readonly util = inject(UtilService);
  private readonly _aws = inject(AwsEventService);
  private readonly overlays = inject(Overlays);
  private readonly form = inject(NonNullableFormBuilder);
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** Whether the user buys or sells in the order. */
  readonly traderType = input<'buy' | 'sell'>('buy');

  readonly add_new_business_form = this.form.group({
    importer_email: ['', emailValidators],
    business_name: ['', Validators.required],
    importer_phone_number: new FormControl<PhoneValue | string | null>(null, Validators.required),
    country: new FormControl<Country | null>(null, Validators.required),
    state: new FormControl<State | null>(null),
    city: new FormControl<City | null>(null),
    business_address_1: [''],
    business_address_2: [''],
    zip_code: [''],
  });
  readonly exit = new PageExit({ isUnsaved: () => this.add_new_business_form.dirty });
  readonly saving = new Sending();
  readonly preferredCountries = ['IN', 'US', 'GB'];
  readonly emailErrors = { email: translate('Kindly enter valid email'), pattern: translate('Kindly enter valid email') };
  readonly submitted = signal(false);
  readonly country_flag = signal('IN');
  customerDetail: FoundUser[] = [];
  /** The email address of the last lookup. Its result is ignored once the address has changed. */
  private lookedUpEmail = '';
  private readonly lookup = new LatestRequest();

  private get email(): string {
    return this.add_new_business_form.controls.importer_email.value.trim();
  }
  private get match(): FoundUser | undefined {
    return this.lookedUpEmail === this.email ? this.customerDetail[0] : undefined;
  }

  /** Looks the email address up, and fills in the business that it belongs to. */
  onFocusOutEvent(): void {
    const { email } = this;
    if (!email || email === this.lookedUpEmail) return;
    const before = this.add_new_business_form.value;
    this.lookup.latest = this.web.addExistingUser(email).subscribe({
      next: found => {
        const wasFilled = this.customerDetail.length > 0;
        this.customerDetail = found ?? [];
        this.lookedUpEmail = email;
        if (this.customerDetail.length) this.fillIn(this.customerDetail[0], before);
        // Clears only fields that an earlier lookup has filled, not the user's own input.
        else if (wasFilled) this.clearFormDataNotExist();
      },
      error: () => undefined,
    });
  }
  private fillIn({ organization_id: found, organization_country, organization_state, organization_city }: FoundUser, before: object): void {
    const phone = found?.organization_phone_number;
    if (phone) this.country_flag.set(phone.country ?? this.country_flag());
    const known = {
      business_name: found?.organization_name ?? '',
      ...(phone && { importer_phone_number: phone.phone_number }),
      business_address_1: found?.organization_address_line1 ?? '',
      business_address_2: found?.organization_address_line2 ?? '',
      zip_code: found?.organization_pin_code ?? '',
      country: organization_country ?? null,
      state: organization_state ?? null,
      city: organization_city ?? null,
    };
    fillInFound(this.add_new_business_form, known, before);
  }
  /** When the user changes the email address of a known business, everything that came from this business goes. */
  onKeyUpEvent({ key }: KeyboardEvent): void {
    if (key !== 'Backspace' || !this.customerDetail.length) return;
    this.customerDetail = [];
    this.lookedUpEmail = '';
    this.clearFormDataNotExist();
  }
  clearFormDataNotExist(): void {
    const { importer_email } = this.add_new_business_form.getRawValue();
    this.country_flag.set('IN');
    this.add_new_business_form.reset({ importer_email });
    this.add_new_business_form.markAsDirty();
  }

  // Address: closing a picker without a choice changes nothing

  async countrySingle(): Promise<void> {
    const country = await this.overlays.modal<Country>('CountrySinglePage');
    if (!country) return;
    this.country_flag.set(country.country_code);
    this.change({ country, state: null, city: null, zip_code: '' });
  }
  async stateSingle(): Promise<void> {
    const countryId = this.add_new_business_form.value.country?._id;
    if (!countryId) return void this.util.presentToast(translate('Please Select Country First'));
    const state = await this.overlays.modal<State>('StateListPage', { countryId });
    if (state) this.change({ state, city: null });
  }
  async citySingle(): Promise<void> {
    const { country, state } = this.add_new_business_form.value;
    if (!state?._id) return void this.util.presentToast(translate('Please Select State'));
    const city = await this.overlays.modal<City>('CityListPage', { countryId: country?._id, stateId: state._id });
    if (city) this.change({ city });
  }
  clearCountry(): void {
    this.change({ country: null, state: null, city: null });
  }
  clearState(): void {
    this.change({ state: null, city: null });
  }
  clearCity(): void {
    this.change({ city: null });
  }
  private change(place: Partial<typeof this.add_new_business_form.value>): void {
    this.add_new_business_form.markAsDirty();
    this.add_new_business_form.patchValue(place);
  }
  isMissing(control: AbstractControl): boolean {
    return this.submitted() && control.invalid;
  }

  async createNewBusiness(): Promise<void> {
    this.submitted.set(true);
    this.add_new_business_form.markAllAsTouched();
    if (this.saving.isBusy()) return;
    if (this.add_new_business_form.invalid) {
      void this.util.presentToast(translate('Kindly fill all mandatory fields with *'));
      showFirstError(this.page);
      return;
    }
    this.report();
    await this.saving.send(async () => {
      const added = await this.saving.waiting.send(this.web.addNewBusiness({ data: this.body }));
      if (!added) return;
      void this.util.presentToast(translate('Business created successfully'));
      await this.exit.done(added.data);
    });
  }
  private get body(): NewBusinessBody {
    const { importer_phone_number, country, state, city, ...value } = this.add_new_business_form.getRawValue();
    const phone = importer_phone_number as PhoneValue;
    const organization_id = this.match?.organization_id?._id;
    return {
      email_id: this.email,
      phone_country: phone.countryCode,
      phone_ext: phone.dialCode,
      phone_number: phone.number,
      organization_name: value.business_name,
      organization_address_line1: value.business_address_1,
      organization_address_line2: value.business_address_2,
      organization_country: country?._id,
      ...(state && { organization_state: state._id }),
      ...(city && { organization_city: city._id }),
      organization_pin_code: value.zip_code || null,
      trade_type: this.traderType() === 'buy' ? 'Buy' : 'Sell',
      business_categories: [],
      business_sub_categories: [],
      ...(organization_id && { organization_id }),
    };
  }
  private report(): void {
    this._aws.triggerTraderEvent(TraderEventType.Add_new_business_action, {
      sourcePage: 'Oms New Business Create Page',
      userAction: 'Tap on Save',
    });
  }

  dismiss(): void {
    void this.exit.leave();
  }
}

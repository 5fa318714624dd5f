import { Component, ElementRef, inject, signal } from '@angular/core';
import { FormControl, NonNullableFormBuilder, Validators } from '@angular/forms';
import { catchError, map, of } from 'rxjs';
import { emailValidators } from '@app/core/email';
import { fillInFound } from '@app/core/fill-in';
import { notBlank } from '@app/core/not-blank';
import { Overlays } from '@app/core/overlays';
import { Sending } from '@app/core/sending';
import { PageExit } from '@app/core/page-exit';
import { translate } from '@app/core/words';
import type { Country } from '@app/records/lists';
import type { FoundUser } from '@app/records/people';
import type { CustomerBody } from '@app/records/services';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OrdersService } from '@app/services/orders.service';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { CountryFieldComponent } from '@app/ui/country-field.component';
import { showFirstError } from '@app/ui/first-error';
import { FormModule } from '@app/ui/form.module';
import type { PhoneValue } from '@app/ui/phone-numbers';
import { toPhoneValue, toStoredPhone } from '@app/ui/phone-value';

/** Adds a new buyer to the business's customers. Closes with the new record, or with nothing. */
@Component({
  selector: 'app-add-new-business-importer',
  imports: [BaseModule, CountryFieldComponent, FormModule],
  templateUrl: './add-new-business-importer.page.html',
})
export class AddNewBusinessImporterPage {
  private readonly orders = inject(OrdersService);
  private readonly web = inject(WebService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly _aws = inject(AwsEventService);
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly add_customer_form = inject(NonNullableFormBuilder).group({
    importer_company_name: ['', notBlank],
    importer_registration_number: [''],
    importer_country: new FormControl<Country[] | null>(null, Validators.required),
    importer_phone_number: new FormControl<PhoneValue | string | null>(null, Validators.required),
    importer_email: ['', emailValidators],
  });
  readonly exit = new PageExit({ isUnsaved: () => this.add_customer_form.dirty });
  readonly emailErrors = { email: translate('Kindly enter valid email'), pattern: translate('Kindly enter valid email') };
  /** The country whose code the phone field begins with, until a country is chosen. */
  readonly country_flag = signal('IN');
  readonly saving = new Sending();
  /** The user found for the e-mail that was looked up last. */
  private lookup = { email: '', found: Promise.resolve<FoundUser | undefined>(undefined) };

  private get email(): string {
    return this.add_customer_form.controls.importer_email.value.trim();
  }
  get country(): Country | undefined {
    return this.add_customer_form.value.importer_country?.[0];
  }
  get isCountryMissing(): boolean {
    const { touched, invalid } = this.add_customer_form.controls.importer_country;
    return touched && invalid;
  }

  /** Fills in the form if the e-mail belongs to an existing user. */
  async onFocusOutEvent(): Promise<void> {
    const { email } = this;
    if (!email || this.add_customer_form.controls.importer_email.invalid) return;
    // Filling in the same data again would undo the user's own changes.
    if (email === this.lookup.email) return;
    const before = this.add_customer_form.value;
    const user = await this.findUser(email);
    if (user && email === this.email && !this.saving.isBusy()) this.fillIn(user, before);
  }
  private findUser(email: string): Promise<FoundUser | undefined> {
    if (this.lookup.email !== email) {
      const asked = this.web.addExistingUser(email).pipe(map(([user]) => user));
      this.lookup = { email, found: this.saving.waiting.send(asked.pipe(catchError(() => of(undefined)))).catch(() => undefined) };
    }
    return this.lookup.found;
  }
  private fillIn({ organization_id: business, organization_country, sn_org_profile }: FoundUser, before: object): void {
    const phone = business?.organization_phone_number;
    if (phone?.country) this.country_flag.set(phone.country);
    const known = {
      importer_country: organization_country ? [organization_country] : null,
      importer_registration_number: sn_org_profile?.ie_number ?? '',
      ...(phone && { importer_phone_number: toPhoneValue(phone) }),
      importer_company_name: business?.organization_name ?? '',
    };
    fillInFound(this.add_customer_form, known, before);
  }

  async countrySingle(): Promise<void> {
    const country = await this.overlays.modal<Country>('CountrySinglePage');
    if (!country) return;
    this.add_customer_form.markAsDirty();
    this.add_customer_form.patchValue({ importer_country: [country] });
  }

  async createService(): Promise<void> {
    if (this.saving.isBusy()) return;
    this.add_customer_form.markAllAsTouched();
    if (this.add_customer_form.invalid) {
      showFirstError(this.page);
      return void this.util.presentToast(translate('Kindly fill all mandatory fields with *'));
    }
    this._aws.triggerTraderEvent(TraderEventType.Service_other_profile, { buttonName: 'Save', sourcePage: 'Add New Importer Form' });
    await this.saving.send(async () => {
      const sent = await this.saving.waiting.send(this.orders.addNewCustomer(await this.body()));
      if (!sent) return;
      void this.util.presentToast(translate('Customer Created Successfully'));
      await this.exit.done(sent);
    });
  }
  private async body(): Promise<CustomerBody> {
    const { email } = this;
    const user = await this.findUser(email);
    const typed = this.add_customer_form.getRawValue();
    return {
      first_name: typed.importer_company_name,
      last_name: null,
      company_name: typed.importer_company_name,
      customer_email: email,
      customer_primary_phone_number: { type: 'Primary', ...toStoredPhone(typed.importer_phone_number as PhoneValue) },
      tax_treatment: null,
      user_registration_number: typed.importer_registration_number || '',
      customer_country: (typed.importer_country ?? []).map(({ _id }) => _id).join(','),
      is_user_exist: !!user,
      ...(user && { customer_portal_user_id: user._id, customer_portal_status: 'Active' as const }),
    };
  }

  async dismiss(): Promise<void> {
    const details = { sourcePage: 'Add New Business Importer', userAction: 'Tap on Close' };
    if (await this.exit.leave()) this._aws.triggerTraderEvent(TraderEventType.Pop_up_action, details);
  }
}

import { Component, computed, ElementRef, inject, type OnInit, signal, viewChild } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { notBlank } from '@app/core/not-blank';
import { serverMessage } from '@app/core/server-message';
import { Sending } from '@app/core/sending';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { AppLife, BACK_PRIORITY } from '@app/device/app-life';
import { isNativeApp } from '@app/device/phone';
import { PictureSource } from '@app/device/picture-source';
import type { StoredFile } from '@app/records/app';
import type { Country } from '@app/records/lists';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { validateForm } from '@app/ui/first-error';
import { FORM_DIRECTIVES } from '@app/ui/forms';
import type { PhoneValue } from '@app/ui/phone-numbers';
import { toStoredPhone } from '@app/ui/phone-value';
import { BusinessForm } from '../business-form';
import { BaseModule } from '@app/ui/base.module';
import { ChoicesComponent } from '@app/ui/choices.component';
import { CountryFieldComponent } from '@app/ui/country-field.component';
import { FieldComponent } from '@app/ui/field.component';
import { HelpComponent } from '@app/ui/help.component';
import { LogoFieldComponent } from '../logo-field.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { PhoneFieldComponent } from '@app/ui/phone-field.component';
import { TermsComponent } from '../terms.component';

const MAX_PICTURE_SIZE = 2_048_000;

const required = (name: string, text: string) => ({ form_control_name: name, validator_name: 'required', message: translate(text) });

/**
 * A short form that creates a business and its profile in one request. No page links to it: new users get NewUserOrgCreatePage. With the id
 * of a business in the URL, the form takes over its name and country, which then can't be changed.
 */
@Component({
  selector: 'app-new-organization',
  imports: [
    BaseModule,
    ChoicesComponent,
    CountryFieldComponent,
    FieldComponent,
    FORM_DIRECTIVES,
    HelpComponent,
    LogoFieldComponent,
    OutcomeComponent,
    PhoneFieldComponent,
    TermsComponent,
  ],
  templateUrl: './new-organization.page.html',
})
export class NewOrganizationPage extends BusinessForm implements OnInit {
  private readonly life = inject(AppLife);
  private readonly pictures = inject(PictureSource);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly organization_id = (inject(ActivatedRoute).snapshot.params as { organization_id?: string }).organization_id;
  readonly is_edit = !!this.organization_id;

  readonly business_data_form = new FormGroup({
    business_media: new FormControl<StoredFile[]>([], { nonNullable: true }),
    business_name: new FormControl({ value: '', disabled: this.is_edit }, { nonNullable: true, validators: notBlank }),
    business_type: new FormControl('', { nonNullable: true }),
    phone_number: new FormControl<PhoneValue | null>(null, Validators.required),
    organization_country: new FormControl<Country | ''>(
      { value: '', disabled: this.is_edit },
      { nonNullable: true, validators: Validators.required },
    ),
    iec_number: new FormControl('', { nonNullable: true, validators: [Validators.required, Validators.minLength(1)] }),
    trader_type: new FormControl('', { nonNullable: true, validators: Validators.required }),
  });
  readonly error_description = [
    required('business_name', 'Business name is required'),
    required('trader_type', 'Trader type is required'),
    { form_control_name: 'phone_number', validator_name: 'validatePhoneNumber', message: translate('Kindly enter valid phone number') },
    required('organization_country', 'Country is required'),
  ];

  readonly iecErrors = {
    required: translate('Enter valid Importer Exporter Code'),
    minlength: translate('Enter a valid IEC number'),
    maxlength: translate('Enter a valid IEC number'),
  };

  readonly country_selected = signal<Country | undefined>(undefined);
  readonly business_image = signal<StoredFile | undefined>(undefined);
  readonly isIndiaSelected = signal(true);
  /** The two-letter code. */
  readonly countryName = computed(() => this.country_selected()?.country_code ?? 'in');
  readonly submitted = signal(false);
  readonly isUploading = signal(false);
  readonly saving = new Sending();

  private readonly fileField = viewChild.required<ElementRef<HTMLInputElement>>('business_dp');
  private releaseBack?: () => void;

  constructor() {
    super();
    this.report(TraderEventType.Onboarding_initiate_new);
  }

  ngOnInit(): void {
    this.loadTraderTypes();
    this.organizations.getDefaultValues().subscribe({
      next: values => {
        this.default_values = values;
        if (!this.is_edit) this.loadCountry(values.default_country_id);
      },
      error: () => undefined, // The user picks the country instead.
    });
    if (this.organization_id)
      this.organizations.getOrganizationDetail(this.organization_id).subscribe({
        next: ({ data }) => {
          this.business_data_form.patchValue({ business_name: data.organization_name, business_type: data.business_type ?? '' });
          if (data.organization_country) this.chooseCountry(data.organization_country);
        },
        error: (failure: unknown) => void this.util.presentToast(serverMessage(failure)),
      });
  }
  ionViewWillEnter(): void {
    // Disables the phone's back button, because one accidental press would lose a half-filled form.
    this.releaseBack = this.life.onBack(BACK_PRIORITY.page, () => undefined);
  }
  ionViewWillLeave(): void {
    this.releaseBack?.();
    this.saving.waiting.cancel();
  }

  private loadCountry(id: string): void {
    this.web.getCountry({ search: '', skip: 0, limit: 1000 }).subscribe({
      next: ({ data }) => {
        const country = data.find(c => c._id === id);
        if (country && !this.country_selected()) this.chooseCountry(country);
      },
      error: () => undefined,
    });
  }
  async showCountry(): Promise<void> {
    const country = await this.overlays.modal<Country>('CountryListPage');
    if (country) this.chooseCountry(country);
  }
  private chooseCountry(country: Country): void {
    const { iec_number, organization_country } = this.business_data_form.controls;
    organization_country.setValue(country);
    this.country_selected.set(country);
    this.isIndiaSelected.set(country.country_code === 'IN');
    iec_number.setValidators(this.isIndiaSelected() ? [Validators.required, Validators.minLength(10), Validators.maxLength(10)] : []);
    iec_number.updateValueAndValidity();
  }

  // The picture

  async uploadImage(): Promise<void> {
    if (!isNativeApp()) return this.fileField().nativeElement.click();
    const picture = await this.util.imagePickWithCrop();
    if (picture) await this.upload(async () => this.util.uploadBase64File(await this.pictures.read(picture)));
  }
  async uploadDesktopImage(): Promise<void> {
    const field = this.fileField().nativeElement;
    const file = field.files?.[0];
    // Without this, the same file couldn't be chosen again, and cancelling the file dialog would remove the picture.
    field.value = '';
    if (!file) return void this.business_image.set(undefined);
    if (file.size > MAX_PICTURE_SIZE) {
      this.business_image.set(undefined);
      return this.util.presentToast(translate('File should be less than 2Mb'));
    }
    const form = new FormData();
    form.append('file', file, file.name);
    await this.upload(() => this.util.fileUpload(form));
  }
  /** Keeps the old picture if the upload fails, which shows its own message. */
  private async upload(work: () => Promise<StoredFile>): Promise<void> {
    this.isUploading.set(true);
    const upload = work();
    void this.util.presentToast(translate('Upload in progress...'), upload);
    this.business_image.set(await upload.catch(() => this.business_image()));
    this.isUploading.set(false);
  }

  // Saving

  async saveBusiness(valid: boolean, value: { phone_number?: PhoneValue | null; iec_number?: string }): Promise<void> {
    if (this.saving.isBusy()) return;
    this.submitted.set(true);
    validateForm(this.business_data_form, this.host);
    if (!value.phone_number?.number) return this.util.presentToast(translate('Phone number is required'));
    if (this.isIndiaSelected() && !value.iec_number) return this.util.presentToast(translate('Enter valid Importer Exporter Code'));
    if (!valid) return this.util.validateInput(this.business_data_form, this.error_description);

    this.reportStart();
    const request = this.request(value.phone_number);
    await this.saving.send(async () => {
      const created = await this.saving.waiting.send(this.organizations.createOrganizaton(request));
      if (!created) return;
      this.storeBusiness(created.organization.data, created.business_profile);
      this.chat.enableSocketConnection();
      await this.openNextPage(created.business_profile);
    });
    if (this.saving.failure()) this.report(TraderEventType.Onboarding_failed_new);
  }
  private request(phone: PhoneValue) {
    // `getRawValue` includes the disabled fields: the name and country taken over from an existing business.
    const { business_name, business_type, iec_number, trader_type } = this.business_data_form.getRawValue();
    return {
      org_data: this.organizationFields({
        name: business_name,
        country: this.country_selected(),
        phone: toStoredPhone(phone),
        email: storage.text('sign_up'),
        media_id: this.business_image()?.mediaId,
      }),
      profile_data: this.profileFields({ business_name, business_type, ie_number: iec_number, trader_type }),
    };
  }

  doLogout(): void {
    this.report(TraderEventType.Logout);
    this.util.clearCookie();
  }
}

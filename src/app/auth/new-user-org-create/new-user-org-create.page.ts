import { Component, ElementRef, inject, type OnInit, signal } from '@angular/core';
import { serverMessage } from '@app/core/server-message';
import { rememberSession } from '@app/core/session';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { AppLife } from '@app/device/app-life';
import type { StoredFile } from '@app/records/app';
import type { City, State } from '@app/records/lists';
import type { ClaimedOrganization, OrgClaimRequest } from '@app/records/people';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { validateForm } from '@app/ui/first-error';
import { PhoneNumbers } from '@app/ui/phone-numbers';
import { backToOnboarding, OnboardingStepsComponent } from '../onboarding-steps.component';
import { BusinessCodes } from './business-codes';
import { type FieldValue, type FormValue, OrgForm } from './org-form';
import { CODE_LENGTH, CODES, DEFAULT_FIELDS, allowedHint } from './org-form-fields';
import { BaseModule } from '@app/ui/base.module';
import { ChoicesComponent } from '@app/ui/choices.component';
import { CountryFieldComponent } from '@app/ui/country-field.component';
import { FieldComponent } from '@app/ui/field.component';
import { FORM_DIRECTIVES } from '@app/ui/forms';
import { FlagComponent } from '@app/ui/flag.component';
import { LogOutComponent } from '../log-out.component';
import { LogoFieldComponent } from '@app/vemo/organization/logo-field.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { PickFieldComponent } from '@app/ui/pick-field.component';
import { TermsComponent } from '@app/vemo/organization/terms.component';

/**
 * Creates the business of a new user, claims an existing one, or completes one that somebody else has entered. The fields
 * depend on the country. A draft stays on the phone until the business exists.
 *
 * `OrgForm` has the fields and their pickers, this class the draft and what happens on typing and saving.
 */
@Component({
  selector: 'app-new-user-org-create',
  imports: [
    BaseModule,
    ChoicesComponent,
    CountryFieldComponent,
    FieldComponent,
    FlagComponent,
    FORM_DIRECTIVES,
    LogOutComponent,
    LogoFieldComponent,
    OnboardingStepsComponent,
    OutcomeComponent,
    PickFieldComponent,
    TermsComponent,
  ],
  templateUrl: './new-user-org-create.page.html',
  styles: '.good { color: var(--zg-good); }',
})
export class NewUserOrgCreatePage extends OrgForm implements OnInit {
  private readonly life = inject(AppLife);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly media = signal<StoredFile | undefined>(undefined);
  readonly isUploading = signal(false);
  readonly submitted = signal(false);
  submitAPISuccess = false;
  readonly isSaving = signal(false);
  readonly failure = signal('');

  /** Checks and uploads that a submit waits for. */
  private readonly pendingWork = new Set<Promise<void>>();
  readonly codes = new BusinessCodes(this.createOrgForm, this.waiting, work => this.waitFor(work));
  private readonly isCurrent = rememberSession();
  private numbers?: PhoneNumbers;

  ngOnInit(): void {
    this.generateForm(DEFAULT_FIELDS);
    this.createOrgForm.valueChanges.subscribe(() => this.changed());
    this.organizations.getDefaultValues().subscribe({ next: values => (this.default_values = values), error: () => undefined });
    this.loadTraderTypes();
    // If this fails, the phone number is sent as it was typed.
    PhoneNumbers.load().then(
      numbers => (this.numbers = numbers),
      () => undefined,
    );
    void this.loadForm();
  }

  get btn_disabled(): boolean {
    return this.isSaving() || this.codes.isIecUnknown();
  }

  goBack(): void {
    if (this.isCompletion) return void this.life.sendToBackground();
    const fromList = Object.keys(this.query).length > 0;
    void this.nav.navigateBack(`/${routingURL[fromList ? 'ExistingUsersListPage' : 'NewUserOnboardingPage']}`, backToOnboarding);
  }
  support(): void {
    void this.overlays.modal('HelpSupportPage');
  }
  /** Asks for confirmation before a log-out, which deletes the draft. */
  readonly canLeave = async (): Promise<boolean> =>
    this.createOrgForm.pristine ||
    this.submitAPISuccess ||
    this.overlays.ask({
      title: translate('leave-this-page'),
      text: translate('You have unsaved changes! If you leave, your changes will be lost.'),
      yes: translate('leave'),
      no: translate('stay'),
      isDestructive: true,
    });

  // The draft, which survives closing the page and the app

  protected restoreDraft(): void {
    const draft = storage.record('organizationDraft');
    if (!draft) return;
    const isSameBusiness = draft.realm === (this.realmIdentifier ?? '');
    const isSameCountry = draft.country === this.country_selected()?._id;
    for (const [field, value] of Object.entries(draft.values)) {
      if (!isSameBusiness && ['business-name', 'phone-number'].includes(field)) continue;
      if (!isSameCountry && ['state', 'city', 'pincode'].includes(field)) continue;
      this.control(field)?.setValue(value as FieldValue);
      this.control(field)?.markAsDirty();
    }
    this.codes.restore(draft.iec);
  }
  protected changed(): void {
    const country = this.country_selected();
    if (this.isLoading() || !country || !this.isCurrent()) return;
    this.codes.changed();
    const values = Object.entries(this.createOrgForm.controls).filter(([, control]) => control.dirty);
    storage.setRecord('organizationDraft', {
      realm: this.realmIdentifier ?? '',
      country: country._id,
      iec: this.codes.iecData,
      values: Object.fromEntries(values.map(([field, control]) => [field, control.value])),
    });
  }

  // Typing

  readonly isCode = (field: string): boolean => CODES.includes(field);
  hintOf(field: string): string {
    if (this.refusedField() === field) return translate(allowedHint(field));
    if (field === 'iec-number') return translate(this.codes.validIecData() ? 'iec-found' : 'iec-hint');
    return field === 'pan' && this.codes.validPanData() ? translate('pan-is-right') : '';
  }

  typeIn(event: Event, field: string): void {
    // Phone keyboards repeat a word that is changed before it is complete.
    if (!(event as InputEvent).isComposing) this.correct(event, field);
    if (this.isCode(field) && this.textOf(field).length === CODE_LENGTH) this.codes.checkField(field);
  }
  private correct(event: Event, field: string): void {
    this.restrictEmoji(event, field);
    if (!this.isCode(field)) return;
    const input = event.target as HTMLInputElement;
    const code = input.value.toUpperCase();
    const at = input.selectionStart;
    if (code !== input.value) this.control(field)!.setValue(code);
    input.setSelectionRange(at, at);
  }
  async pickPicture(): Promise<void> {
    if (this.isUploading()) return;
    try {
      const picture = await this.util.imagePicker();
      if (!picture) return;
      this.isUploading.set(true);
      await this.waitFor(this.util.uploadBase64File(picture).then(file => void this.media.set(file)));
    } catch {
      // A closed picker needs no message, and a failed upload has already shown its own.
    } finally {
      this.isUploading.set(false);
    }
  }

  private async waitFor(work: Promise<void>): Promise<void> {
    this.pendingWork.add(work);
    await work.finally(() => this.pendingWork.delete(work));
  }

  // Saving

  submit(): void {
    void this.createOrg(this.createOrgForm.valid, this.createOrgForm.value);
  }
  async createOrg(isValidForm: boolean, value: FormValue): Promise<void> {
    if (this.isSaving()) return;
    this.submitted.set(true);
    this.failure.set('');
    this.codes.checkField('iec-number');
    if (this.isIndia && !this.codes.validPanData()) this.codes.checkField('pan');
    if (this.pendingWork.size) {
      this.isSaving.set(true);
      // One check may start another.
      while (this.pendingWork.size) await Promise.allSettled(this.pendingWork);
      this.isSaving.set(false);
      // The checks may have changed the form.
      isValidForm = this.createOrgForm.valid;
      value = this.createOrgForm.value;
    }
    if (this.isIndia && !this.codes.validPanData()) {
      if (this.control('pan')?.valid) this.codes.showError('pan', 'unverified');
      validateForm(this.createOrgForm, this.host);
      return this.util.presentToast(translate('Please verify pan number'));
    }
    if (!isValidForm) {
      validateForm(this.createOrgForm, this.host);
      return this.util.presentToast(translate('Please enter all mandatory fields'));
    }
    this.isSaving.set(true);
    try {
      await (this.isCompletion ? this.updateOrgDetails(value) : this.createNewOrg(value));
    } catch (failure) {
      this.isSaving.set(false);
      this.failure.set(serverMessage(failure));
    }
  }

  private async createNewOrg(value: FormValue): Promise<void> {
    const email = this.user_cred?.user_email?.email;
    const { mergeUser } = this;
    const mergeOrg = this.mergeOrg();
    const input: OrgClaimRequest = {
      mergeUser,
      mergeOrg,
      existing: {
        User: mergeUser ? { id: this.systemUserId! } : null,
        ...(mergeOrg && { Realm: { id: this.realmIdentifier! } }),
      },
      incoming: {
        User: { id: storage.text('ownerUserId'), primaryEmail: email },
        Realm: { id: storage.text('realmIdentifier'), primaryEmail: email },
      },
      org_data: this.organizationData(value),
      profile_data: this.profileData(value),
    };
    this.reportStart();
    let answer;
    try {
      answer = await this.responseTo(this.web.onboardNewUser({ input }));
    } catch (failure) {
      this.report(TraderEventType.Onboarding_failed_new);
      throw failure;
    }
    if (!this.isCurrent()) return;
    const claimed = answer?.data?.['vemo-claim-realm-data'];
    if (claimed) this.storeClaimed(claimed);
    this.chat.enableSocketConnection();
    if (!claimed) throw new Error('The answer names no business');
  }
  private storeClaimed(claimed: ClaimedOrganization): void {
    if (claimed.token) storage.setText('accessToken', claimed.token);
    if (claimed.user_creds) storage.setRecord('user_cred', claimed.user_creds);
    if (claimed.realmId) storage.setText('realmIdentifier', claimed.realmId);
    if (claimed.systemUserId) storage.setText('systemUserId', claimed.systemUserId);
    this.storeBusiness(claimed.organization.data, claimed.business_profile);
    this.finish();
  }
  private finish(): void {
    this.submitAPISuccess = true;
    storage.remove('organizationDraft');
    void this.openNextPage(storage.record('sn-org-profile'));
  }

  private async updateOrgDetails(value: FormValue): Promise<void> {
    if (!this.submitAPISuccess) {
      const { businessIds, orgAdditionalDetails, ...organization } = this.organizationData(value);
      const profile = this.profileData(value);
      const { organization: known, snOrgProfile: page } = this;
      // Fields that the form doesn't have keep their stored values.
      const body = {
        organization: {
          ...organization,
          organization_description: known?.organization_description ?? '',
          organization_state: this.idOf('state'),
          organization_city: this.idOf('city'),
          organization_media: this.media()
            ? organization.organization_media
            : (known?.organization_media ?? []).map(({ type, media_id }) => ({ type, visibility: 'public', media_id: media_id?._id })),
        },
        profile: {
          ...profile,
          about_us: page?.about_us ?? '',
          business_started_year: profile.business_started_year ?? page?.business_started_year ?? null,
          business_categories: page?.business_categories ?? [],
          business_sub_categories: page?.business_sub_categories ?? [],
          business_type: page?.business_type ?? '',
        },
      };
      await this.responseTo(this.web.orgUpdation(body, this.organization!._id, this.snOrgProfile!._id));
      this.submitAPISuccess = true;
      storage.remove('organizationDraft');
      this.chat.enableSocketConnection();
    }
    // The refresh opens the home page. If it fails, it shows the error, and the next tap only repeats the refresh.
    storage.setText('OrgUpdateUserData', 'true');
    this.util.getUserData().add(() => this.isSaving.set(false));
  }

  /** Removes the leading zero of a national number, which must not follow a dialling code. */
  private withoutLeadingZero(typed: string, country = ''): string {
    return this.numbers?.read(typed, country).number ?? typed;
  }
  private organizationData(value: FormValue) {
    const phone = this.user_cred?.user_phone_number;
    const text = (field: string) => (value[field] as string | undefined) || '';
    const ids = { PAN: 'pan', NRIC: 'nric', RegistrationNo: 'registration-no', SST: 'sst', TIN: 'tin' };
    return this.organizationFields({
      name: text('business-name'),
      country: this.country_selected(),
      phone: { country: phone?.country, ext: phone?.ext, phone_number: this.withoutLeadingZero(text('phone-number'), phone?.country) },
      email: this.user_cred?.user_email?.email ?? '',
      media_id: this.media()?.mediaId,
      place: {
        state: value['state'] as State,
        city: value['city'] as City,
        line1: text('address-line-1'),
        line2: text('address-line-2'),
        pinCode: text('pincode') || null,
      },
      businessIds: Object.entries(ids).map(([name, field]) => ({ name, value: value[field] })),
      orgAdditionalDetails: this.isIndia
        ? ['isTDSApplicable', 'isTCSApplicable'].map(fieldName => ({ fieldName, fieldValue: true }))
        : undefined,
    });
  }
  private profileData(value: FormValue) {
    const founded = new Date(this.codes.iecData?.date_of_establishment ?? NaN).getUTCFullYear();
    return this.profileFields({
      owner_name: this.codes.iecData?.name,
      business_started_year: founded || null,
      business_name: ((value['business-name'] as string | undefined) ?? '').replace(/[&/\\#,+()$~%.':*?<>{}"]/g, ''),
      ie_number: value['iec-number'] as string | undefined,
      trader_type: value['trader-type'] as string | undefined,
    });
  }
}

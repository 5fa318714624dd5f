import { Component, effect, inject, type OnDestroy, type OnInit, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormsModule, Validators } from '@angular/forms';
import { ActivatedRoute, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { from } from 'rxjs';
import { AuthService } from '@app/auth/auth.service';
import { Draft } from '@app/core/draft';
import { PagePendingRequest } from '@app/core/pending-request';
import { isCodeWrong, isDropped, serverMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { AppLife } from '@app/device/app-life';
import type { Country } from '@app/records/lists';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { CodeFieldComponent } from '@app/ui/code-field.component';
import { PhoneNumbers, type PhoneValue } from '@app/ui/phone-numbers';
import { BusinessCountry } from './business-country';
import { PhoneCode } from './phone-code';
import { AgainComponent } from '@app/ui/again.component';
import { BaseModule } from '@app/ui/base.module';
import { FieldComponent } from '@app/ui/field.component';
import { FORM_DIRECTIVES } from '@app/ui/forms';
import { FlagComponent } from '@app/ui/flag.component';
import { LogOutComponent } from '../log-out.component';
import { OnboardingStepsComponent } from '../onboarding-steps.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { PhoneFieldComponent } from '@app/ui/phone-field.component';

/** The steps: country, phone, code. "fourth_tab" submits the code, and "fifth_tab" waits for the lookup of existing businesses. */
type Step = 'first_tab' | 'second_tab' | 'third_tab' | 'fourth_tab' | 'fifth_tab';

/** Asks a new user for the country of their business and for their phone number, then looks for existing businesses with that number. */
@Component({
  selector: 'app-new-user-onboarding',
  imports: [
    AgainComponent,
    BaseModule,
    CodeFieldComponent,
    FieldComponent,
    FlagComponent,
    FORM_DIRECTIVES,
    FormsModule,
    LogOutComponent,
    OnboardingStepsComponent,
    OutcomeComponent,
    PhoneFieldComponent,
  ],
  templateUrl: './new-user-onboarding.page.html',
  styles: '.all { margin-right: -12px; }',
})
export class NewUserOnboardingPage implements OnInit, OnDestroy {
  private readonly auth = inject(AuthService);
  private readonly web = inject(WebService);
  private readonly util = inject(UtilService);
  private readonly nav = inject(NavController);
  private readonly life = inject(AppLife);
  private readonly router = inject(Router);
  private readonly isBack = !!this.router.currentNavigation()?.extras.state?.['isBack'];
  private readonly isForPhone = inject(ActivatedRoute).snapshot.queryParamMap.get('for') === 'phone';

  readonly activeTab = signal<Step>('first_tab');
  /** The user already has a business, and is only here to add or correct their phone number. */
  readonly isMember = signal(false);
  user_info = storage.record('user_cred');
  realm_identifier = '';
  system_user_id = '';

  readonly country = new BusinessCountry(() => {
    this.code.forgetRule();
    this.fieldError.set('');
  });
  readonly preferredCountries = ['US', 'GB'];
  readonly selectedPhoneNumber = new FormControl<PhoneValue | string | null>(null, Validators.required);
  readonly phoneErrors = { required: translate('please enter phone number') };

  readonly dis_proceed_btn = signal(false);
  readonly btn_disable = signal(false);
  /** A request that the user no longer waits for resolves to undefined. */
  readonly waiting = new PagePendingRequest();
  readonly code = new PhoneCode(this.waiting);
  /** The error of the current step's field: country, phone number or code. */
  readonly fieldError = signal('');
  readonly failure = signal('');

  private readonly codeField = viewChild(CodeFieldComponent);
  /** The phone number. */
  private readonly draft = new Draft<string>('NewUserOnboardingPage');
  private hasBegun = false;

  constructor() {
    effect(() => this.codeField()?.focus());
    this.selectedPhoneNumber.valueChanges.pipe(takeUntilDestroyed()).subscribe(() => this.draft.save(this.phoneNumber));
  }

  ngOnInit(): void {
    // The app may have been closed during the sign-in, before the user's business was loaded.
    const mayHaveBusiness = !this.router.navigated || this.auth.isOrgAvailable();
    if (mayHaveBusiness && !this.isBack) void this.findOwnBusiness();
    else this.begin();
  }
  private async findOwnBusiness(): Promise<void> {
    this.activeTab.set('fifth_tab');
    this.failure.set('');
    try {
      // The profile is wrapped, because a plain undefined would mean that the user has left.
      const answer = await this.waiting.send(from(this.auth.getOrgProfile().then(profile => ({ profile }))));
      if (!answer) return;
      if (answer.profile && this.auth.isOrgAvailable()) {
        this.isMember.set(this.isForPhone || (this.router.navigated && !storage.record('user_cred')?.user_phone_number?.phone_number));
        if (!this.isMember()) return void this.nav.navigateRoot(`/${routingURL.HomePage}`, { replaceUrl: true });
      }
    } catch (failure) {
      return this.fail(failure);
    }
    this.activeTab.set('first_tab');
    this.begin();
  }
  private begin(): void {
    this.hasBegun = true;
    this.user_info = storage.record('user_cred');
    this.realm_identifier = storage.text('realmIdentifier');
    this.system_user_id = storage.text('systemUserId');
    const { phone_number: phone, country: phoneCountry } = this.user_info?.user_phone_number ?? {};
    const businessCountry = this.isMember() ? storage.record('organization')?.organization_country : undefined;
    const countryCode = phoneCountry ?? businessCountry?.country_code;
    this.country.begin(countryCode);
    // The country of the business is stored, so it needn't wait for the list of countries.
    if (businessCountry?.phonecode && businessCountry.country_code === countryCode) this.country.onSelectionChange(businessCountry);
    if (this.country.countryInfo()) this.activeTab.set('second_tab');
    if (!phone) return this.restoreCodeStep();
    this.selectedPhoneNumber.setValue(phone);
    if (this.isBack || this.isMember()) return;
    this.activeTab.set('fifth_tab');
    // The navigation to this page must end before the next one can start.
    if (this.auth.isOrgAvailable()) setTimeout(() => void this.nav.navigateForward(`/${routingURL.ExistingUsersListPage}`));
    else void this.fetchOrg(phone);
  }
  /** Restores the code step if the phone closed the app while the user looked for the code. */
  private restoreCodeStep(): void {
    const typed = this.draft.read();
    if (typed) this.selectedPhoneNumber.setValue(typed);
    const phone = storage.record('phoneWithCode');
    const country = this.country.countryInfo();
    if (!phone || !country || phone.country !== country.country_code) return;
    this.selectedPhoneNumber.setValue(phone.phone_number);
    this.enterCode(country);
    this.code.otpTimerInit(this.phoneNumber);
  }
  ngOnDestroy(): void {
    this.code.leave();
    this.country.leave();
  }

  /** The next page covers this one. A user who comes back wants to correct the country or the phone number. */
  ionViewDidLeave(): void {
    this.prev(this.country.countryInfo() ? 'second_tab' : 'first_tab');
  }

  tabswitch(next: Step): void {
    if (this.btn_disable()) return;
    this.fieldError.set('');
    this.failure.set('');
    if (next === 'second_tab') this.enterPhone();
    else if (next === 'third_tab') void this.checkPhone();
    else if (next === 'fourth_tab') this.checkCode();
    else this.activeTab.set(next);
  }
  prev(step: Step): void {
    this.waiting.cancel(); // A late response to the later step must not move the user forward again.
    this.activeTab.set(step);
    this.dis_proceed_btn.set(step !== 'first_tab');
    this.btn_disable.set(false);
    this.fieldError.set('');
    this.failure.set('');
  }
  goBack(): void {
    const step = this.activeTab();
    if (step === 'third_tab') this.prev('second_tab');
    // A user with a business starts at the phone step, where "Change" leads to the country.
    else if (this.isMember()) void this.leave();
    else if (step === 'second_tab') this.prev('first_tab');
    else void this.life.sendToBackground();
  }

  /** Returns to the page that needed the phone number. */
  private async leave(): Promise<void> {
    if (!(await this.nav.pop())) await this.nav.navigateBack(`/${routingURL.HomePage}`);
  }

  // The phone

  private enterPhone(): void {
    this.country.selectTyped();
    const country = this.country.countryInfo();
    if (!country) return this.fieldError.set(translate('please select a valid country'));
    void this.code.validateCountry(country).catch(() => undefined); // The next step tries again.
    this.activeTab.set('second_tab');
    this.dis_proceed_btn.set(true);
  }
  /** The national number without spaces. */
  get phoneNumber(): string {
    const { value } = this.selectedPhoneNumber;
    return (typeof value === 'string' ? value : (value?.number ?? '')).replace(/\s/g, '');
  }

  private async checkPhone(): Promise<void> {
    const { selectedPhoneNumber: phone } = this;
    const country = this.country.countryInfo();
    if (!country) return this.prev('first_tab');
    phone.markAsTouched();
    // The rules for phone numbers load together with the field, and the user may be faster.
    if (this.phoneNumber && !(phone.value as PhoneValue).dialCode) {
      this.btn_disable.set(true);
      await PhoneNumbers.load().catch(() => undefined);
      this.btn_disable.set(false);
    }
    if (this.activeTab() !== 'second_tab') return;
    if (phone.errors?.['validatePhoneNumber']) return;
    this.dis_proceed_btn.set(true);
    if (!this.phoneNumber) return;
    if (this.isPhoneSaved(country)) return this.fetchOrg(this.phoneNumber);

    this.btn_disable.set(true);
    this.code.otpValue.set('');
    try {
      if (!(await this.code.isNeeded(country))) return await this.udpateUserPhoneNumber(this.phoneNumber, country);
      this.btn_disable.set(false);
      this.enterCode(country);
      if (this.code.wasJustSent(this.phoneNumber, country)) this.code.otpTimerInit(this.phoneNumber);
      else await this.sendCode(country);
    } catch (failure) {
      if (this.activeTab() === 'second_tab') this.fail(failure);
    }
  }
  private enterCode(country: Country): void {
    this.code.showNumber(this.phoneNumber, country);
    this.activeTab.set('third_tab');
  }
  /** The server has already accepted this number, so only the lookup of existing businesses is left. */
  private isPhoneSaved(country: Country): boolean {
    const known = storage.record('user_cred')?.user_phone_number;
    return known?.phone_number === this.phoneNumber && known.country === country.country_code;
  }

  async udpateUserPhoneNumber(phoneNumber: string, country: Country, _step?: Step): Promise<void> {
    this.btn_disable.set(true);
    this.dis_proceed_btn.set(true);
    const extension = country.phonecode ?? '';
    const input = {
      phoneNumber,
      deliveredTo: extension + phoneNumber,
      otp: this.code.otpValue() || undefined,
      countryId: country._id,
      extension,
      activity: 'PhoneNumberVerification' as const,
      user_id: this.user_info?._id ?? '',
      country_code: country.country_code,
    };
    try {
      const answer = await this.waiting.send(this.web.updateUserDocumentPhoneNo({ input }, this.realm_identifier, this.system_user_id));
      if (answer === undefined) return;
      storage.remove('phoneWithCode');
      const user_phone_number = answer?.data?.user_phone_record?.user_phone_number;
      const user = storage.record('user_cred');
      if (user_phone_number && user) storage.setRecord('user_cred', { ...user, user_phone_number });
      if (this.isMember()) void this.util.presentToast(translate('phone-number-saved'));
    } catch (failure) {
      return this.fail(failure, !!this.code.otpValue());
    }
    await this.fetchOrg(phoneNumber);
  }

  async fetchOrg(phone: string): Promise<void> {
    if (this.isMember()) return this.leave();
    this.btn_disable.set(true);
    this.failure.set('');
    try {
      const found = await this.waiting.send(this.web.fetchExistingOrgs({ phone }));
      if (found === undefined) return;
      void this.nav.navigateForward(`/${routingURL[found?.length ? 'ExistingUsersListPage' : 'NewUserOrgCreatePage']}`);
    } catch (failure) {
      this.fail(failure);
    }
  }
  retryLookup(): void {
    void (this.hasBegun ? this.fetchOrg(this.phoneNumber) : this.findOwnBusiness());
  }

  // The code

  onOtpChange(code: string): void {
    this.code.otpValue.set(code);
    this.fieldError.set('');
  }
  private checkCode(): void {
    const country = this.country.countryInfo();
    if (!country) return this.prev('first_tab');
    if (this.isPhoneSaved(country)) return void this.fetchOrg(this.phoneNumber);
    if (this.code.otpValue().length < 4) return this.fieldError.set(translate('please enter a valid otp'));
    void this.udpateUserPhoneNumber(this.phoneNumber, country);
  }

  resendOtp(): void {
    const country = this.country.countryInfo();
    if (country) void this.sendCode(country);
  }
  private async sendCode(country: Country): Promise<void> {
    this.failure.set('');
    const otpValue = this.code.otpValue();
    try {
      await this.code.triggerPhoneOtp(this.phoneNumber, country);
      // A new code invalidates the one that the user typed before, and its error message.
      if (this.code.otpValue() === otpValue && !this.btn_disable()) this.onOtpChange('');
    } catch (failure) {
      // No code was sent, so the phone step shows again: the number may have to be corrected.
      if (!isDropped(failure) && !this.code.wasJustSent(this.phoneNumber, country)) this.activeTab.set('second_tab');
      this.fail(failure);
    }
  }

  private fail(failure: unknown, hasCode = false): void {
    this.btn_disable.set(false);
    this.dis_proceed_btn.set(false);
    const text = serverMessage(failure);
    // After any other failure, the same code may still work.
    if (hasCode && isCodeWrong(failure)) this.fieldError.set(text);
    else this.failure.set(text);
  }
}

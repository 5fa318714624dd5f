import { Component, effect, inject, type OnDestroy, type OnInit, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormsModule, Validators } from '@angular/forms';
import { ActivatedRoute, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { from } from 'rxjs';
import { AuthService } from '@app/auth/auth.service';
import { Draft } from '@app/core/draft';
import { PagePatience } from '@app/core/patience';
import { isDropped, isRefused, serverMessage } from '@app/core/server-message';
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
import { FORMS } from '@app/ui/forms';
import { FlagComponent } from '@app/ui/flag.component';
import { LogOutComponent } from '../log-out.component';
import { OnboardingStepsComponent } from '../onboarding-steps.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { PhoneFieldComponent } from '@app/ui/phone-field.component';

/** Country, phone, code; "fourth_tab" sends the code, and "fifth_tab" waits for the businesses on record. */
type Step = 'first_tab' | 'second_tab' | 'third_tab' | 'fourth_tab' | 'fifth_tab';

/** Asks a new user where their business is and for their phone, then looks whether the business is on record already. */
@Component({
  selector: 'app-new-user-onboarding',
  imports: [
    AgainComponent,
    BaseModule,
    CodeFieldComponent,
    FieldComponent,
    FlagComponent,
    FORMS,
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
  /** Works for a business already, and comes only to add or correct their own phone. */
  readonly isMember = signal(false);
  user_info = storage.record('user_cred');
  realm_identifier = '';
  system_user_id = '';

  readonly country = new BusinessCountry(() => {
    this.code.forgetRule();
    this.wrong.set('');
  });
  readonly preferredCountries = ['US', 'GB'];
  readonly selectedPhoneNumber = new FormControl<PhoneValue | string | null>(null, Validators.required);
  readonly phoneErrors = { required: translate('please enter phone number') };

  readonly dis_proceed_btn = signal(false);
  readonly btn_disable = signal(false);
  readonly waiting = new PagePatience();
  readonly code = new PhoneCode(this.waiting);
  /** What is wrong with the country, the phone or the code of the present step. */
  readonly wrong = signal('');
  /** Why nothing came of the last tap. */
  readonly failure = signal('');

  private readonly codeField = viewChild(CodeFieldComponent);
  /** The phone number. */
  private readonly draft = new Draft<string>('NewUserOnboardingPage');
  private hasBegun = false;

  constructor() {
    effect(() => this.codeField()?.focus());
    this.selectedPhoneNumber.valueChanges.pipe(takeUntilDestroyed()).subscribe(() => this.draft.keep(this.phoneNumber));
  }

  ngOnInit(): void {
    // The app may have been closed before the sign-in had brought the business of the user.
    const isCutShort = !this.router.navigated || this.auth.isOrgAvailable();
    if (isCutShort && !this.isBack) void this.findOwnBusiness();
    else this.begin();
  }
  private async findOwnBusiness(): Promise<void> {
    this.activeTab.set('fifth_tab');
    this.failure.set('');
    try {
      const answer = await this.waiting.answer(from(this.auth.getOrgProfile().then(profile => ({ profile }))));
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
    const { phone_number: phone, country } = this.user_info?.user_phone_number ?? {};
    const own = this.isMember() ? storage.record('organization')?.organization_country : undefined;
    this.country.begin(country ?? own?.country_code);
    if (own?.phonecode && (country ?? own.country_code) === own.country_code) {
      this.country.onSelectionChange(own);
    }
    if (this.country.countryInfo()) this.activeTab.set('second_tab');
    if (!phone) return this.takeUpAgain();
    this.selectedPhoneNumber.setValue(phone);
    if (this.isBack || this.isMember()) return;
    this.activeTab.set('fifth_tab');
    // The way here has yet to end before another can begin.
    if (this.auth.isOrgAvailable()) setTimeout(() => void this.nav.navigateForward(`/${routingURL.ExistingUsersListPage}`));
    else void this.fetchOrg(phone);
  }
  /** Goes on where the user was when the network was lost, or when the phone closed the app while they looked for their code. */
  private takeUpAgain(): void {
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

  /** What comes next covers this page, and whoever comes back wants to put the country or the phone right. */
  ionViewDidLeave(): void {
    this.prev(this.country.countryInfo() ? 'second_tab' : 'first_tab');
  }

  tabswitch(next: Step): void {
    if (this.btn_disable()) return;
    this.wrong.set('');
    this.failure.set('');
    if (next === 'second_tab') this.enterPhone();
    else if (next === 'third_tab') void this.checkPhone();
    else if (next === 'fourth_tab') this.checkCode();
    else this.activeTab.set(next);
  }
  prev(step: Step): void {
    this.waiting.leave(); // What the later step has asked must not lead on any more.
    this.activeTab.set(step);
    this.dis_proceed_btn.set(step !== 'first_tab');
    this.btn_disable.set(false);
    this.wrong.set('');
    this.failure.set('');
  }
  goBack(): void {
    const step = this.activeTab();
    if (step === 'third_tab') this.prev('second_tab');
    // Their country is known, and "Change" leads to it.
    else if (this.isMember()) void this.leave();
    else if (step === 'second_tab') this.prev('first_tab');
    else void this.life.leave();
  }

  /** To the page that wanted the phone. */
  private async leave(): Promise<void> {
    if (!(await this.nav.pop())) await this.nav.navigateBack(`/${routingURL.HomePage}`);
  }

  // The phone

  private enterPhone(): void {
    this.country.takeTyped();
    const country = this.country.countryInfo();
    if (!country) return this.wrong.set(translate('please select a valid country'));
    void this.code.validateCountry(country).catch(() => undefined); // The next step asks again.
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
    // What is known of phone numbers loads with their field, and may be slower than the user.
    if (this.phoneNumber && !(phone.value as PhoneValue).dialCode) {
      this.btn_disable.set(true);
      await PhoneNumbers.load().catch(() => undefined);
      this.btn_disable.set(false);
    }
    if (this.activeTab() !== 'second_tab') return;
    if (phone.errors?.['validatePhoneNumber']) return;
    this.dis_proceed_btn.set(true);
    if (!this.phoneNumber) return;
    if (this.isOnRecord(country)) return this.fetchOrg(this.phoneNumber);

    this.btn_disable.set(true);
    this.code.otpValue.set('');
    try {
      if (!(await this.code.isNeeded(country))) return await this.udpateUserPhoneNumber(this.phoneNumber, country);
      this.btn_disable.set(false);
      this.enterCode(country);
      if (this.code.isOut(this.phoneNumber, country)) this.code.otpTimerInit(this.phoneNumber);
      else await this.sendCode(country);
    } catch (failure) {
      if (this.activeTab() === 'second_tab') this.fail(failure);
    }
  }
  private enterCode(country: Country): void {
    this.code.goesTo(this.phoneNumber, country);
    this.activeTab.set('third_tab');
  }
  /** The number was accepted before, and only the businesses under it have yet to be found. */
  private isOnRecord(country: Country): boolean {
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
      const answer = await this.waiting.answer(this.web.updateUserDocumentPhoneNo({ input }, this.realm_identifier, this.system_user_id));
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
      const found = await this.waiting.answer(this.web.fetchExistingOrgs({ phone }));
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
    this.wrong.set('');
  }
  private checkCode(): void {
    const country = this.country.countryInfo();
    if (!country) return this.prev('first_tab');
    if (this.isOnRecord(country)) return void this.fetchOrg(this.phoneNumber);
    if (this.code.otpValue().length < 4) return this.wrong.set(translate('please enter a valid otp'));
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
      // What was typed before counts no more, nor does what was wrong with it.
      if (this.code.otpValue() === otpValue && !this.btn_disable()) this.onOtpChange('');
    } catch (failure) {
      // Nobody looks for a code that never went out: the number may have to be put right.
      if (!isDropped(failure) && !this.code.isOut(this.phoneNumber, country)) this.activeTab.set('second_tab');
      this.fail(failure);
    }
  }

  private fail(failure: unknown, hasCode = false): void {
    this.btn_disable.set(false);
    this.dis_proceed_btn.set(false);
    const text = serverMessage(failure);
    // Only a refusal is about the code. All else may succeed with the same one.
    if (hasCode && isRefused(failure)) this.wrong.set(text);
    else this.failure.set(text);
  }
}

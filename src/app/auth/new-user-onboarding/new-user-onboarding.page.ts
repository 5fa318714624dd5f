import { Component, inject, type OnDestroy, type OnInit, ViewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, Validators } from '@angular/forms';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { addIcons } from '@app/core/icons';
import chevronDownOutline from '@icons/chevron-down-outline.svg';
import { BehaviorSubject, from, type Subscription } from 'rxjs';
import { AuthService } from '@app/auth/auth.service';
import { findCountries } from '@app/common/find-countries';
import { countDown } from '@app/core/countdown';
import { Draft } from '@app/core/draft';
import { countryName } from '@app/core/names';
import { Overlays } from '@app/core/overlays';
import { Patience } from '@app/core/patience';
import { serverMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { AppLife } from '@app/device/app-life';
import type { Country } from '@app/records/lists';
import { OtpService } from '@app/services/otp.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { CodeFieldComponent } from '@app/ui/code-field.component';
import { PhoneNumbers, type PhoneValue } from '@app/ui/phone-numbers';

/** Country, phone, code; "fourth_tab" sends the code, and "fifth_tab" waits for the businesses on record. */
type Step = 'first_tab' | 'second_tab' | 'third_tab' | 'fourth_tab' | 'fifth_tab';

const CODE_COUNTRIES = 'applicable-countries-phone-otp-verification';

/** Asks a new user where his business is and for his phone, then looks whether the business is on record already. */
@Component({
  selector: 'app-new-user-onboarding',
  standalone: false,
  templateUrl: './new-user-onboarding.page.html',
  styles: '.all { margin-right: -12px; }',
})
export class NewUserOnboardingPage implements OnInit, OnDestroy {
  private readonly auth = inject(AuthService);
  private readonly web = inject(WebService);
  private readonly otp = inject(OtpService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly life = inject(AppLife);
  private readonly router = inject(Router);
  private readonly isBack = !!this.router.currentNavigation()?.extras.state?.['isBack'];

  activeTab: Step = 'first_tab';
  user_info = storage.record('user_cred');
  realm_identifier = '';
  system_user_id = '';

  readonly skipCountry = 0;
  readonly limitCountry = 1000;
  readonly filteredCountries = new BehaviorSubject<Country[]>([]);
  readonly runDebounce = this.util.debounce((text: string) => {
    // A country may have been chosen since the last keystroke.
    if (text === this.countryText && !this.countryInfo) this.filterCountry(text);
  }, 500);
  selectedCountry?: string;
  countryInfo?: Country;
  phone_country?: string;
  /** What stands in the country field. */
  countryText = '';
  isSearching = false;
  searchFailure?: unknown;

  readonly preferredCountries = ['US', 'GB'];
  readonly selectedPhoneNumber = new FormControl<PhoneValue | string | null>(null, Validators.required);
  readonly phoneErrors = { required: translate('please enter phone number') };
  /** Whether the country wants a code for the phone; unknown until its answer is there. */
  triggerOtpFlow?: boolean;

  /** Where the code went, as people write the number. */
  sentTo = '';
  otpValue = '';
  readonly config = { length: 4 };
  otp_limitation = { has_limitation: false, next_trigger_time: 0 };
  /** Ends the countdown. */
  interval_ref?: () => void;
  show_timer_msg = false;
  formatted_time = '';

  dis_proceed_btn = false;
  btn_disable = false;
  readonly waiting = new Patience();
  /** What is wrong with the country, the phone or the code of the present step. */
  wrong = '';
  /** Why nothing came of the last tap. */
  failure = '';

  @ViewChild(CodeFieldComponent) set codeField(field: CodeFieldComponent | undefined) {
    field?.focus();
  }
  /** The phone number. */
  private readonly draft = new Draft<string>('NewUserOnboardingPage');
  private hasBegun = false;
  private search?: Subscription;
  private codeCheck?: Promise<boolean>;

  constructor() {
    addIcons({ chevronDownOutline });
    this.selectedPhoneNumber.valueChanges.pipe(takeUntilDestroyed()).subscribe(() => this.draft.keep(this.phoneNumber));
  }

  ngOnInit(): void {
    // The app may have been closed before the sign-in had brought the business of the user.
    const isCutShort = !this.router.navigated || this.auth.isOrgAvailable();
    if (isCutShort && !this.isBack) void this.findOwnBusiness();
    else this.begin();
  }
  private async findOwnBusiness(): Promise<void> {
    this.activeTab = 'fifth_tab';
    this.failure = '';
    try {
      const answer = await this.waiting.answer(from(this.auth.getOrgProfile().then(profile => ({ profile }))));
      if (!answer) return;
      if (answer.profile && this.auth.isOrgAvailable()) return void this.nav.navigateRoot(`/${routingURL.HomePage}`);
    } catch (failure) {
      return this.fail(failure);
    }
    this.activeTab = 'first_tab';
    this.begin();
  }
  private begin(): void {
    this.hasBegun = true;
    this.user_info = storage.record('user_cred');
    this.realm_identifier = storage.text('realmIdentifier');
    this.system_user_id = storage.text('systemUserId');
    const country = storage.record('country_selected');
    if (country) this.chooseCountry(country);
    this.searchCountries('');

    const phone = this.user_info?.user_phone_number?.phone_number;
    if (!phone) return this.takeUpAgain();
    this.selectedPhoneNumber.setValue(phone);
    if (this.isBack) return;
    this.activeTab = 'fifth_tab';
    // The way here has yet to end before another can begin.
    if (this.auth.isOrgAvailable()) setTimeout(() => void this.nav.navigateForward(`/${routingURL.ExistingUsersListPage}`));
    else void this.fetchOrg(phone);
  }
  /** Goes on where the user was when the network was lost, or when the phone closed the app while he looked for his code. */
  private takeUpAgain(): void {
    const typed = this.draft.read();
    if (typed) this.selectedPhoneNumber.setValue(typed);
    const phone = storage.record('phoneWithCode');
    if (!phone || !this.countryInfo || phone.country !== this.selectedCountry) return;
    this.selectedPhoneNumber.setValue(phone.phone_number);
    this.enterCode(this.countryInfo);
    this.otpTimerInit();
  }
  ngOnDestroy(): void {
    this.interval_ref?.();
    this.search?.unsubscribe();
  }

  /** What comes next covers this page, and whoever comes back wants to put the country or the phone right. */
  ionViewDidLeave(): void {
    this.prev(this.countryInfo ? 'second_tab' : 'first_tab');
  }

  tabswitch(next: Step): void {
    if (this.btn_disable) return;
    this.wrong = this.failure = '';
    if (next === 'second_tab') this.enterPhone();
    else if (next === 'third_tab') void this.checkPhone();
    else if (next === 'fourth_tab') this.checkCode();
    else this.activeTab = next;
  }
  prev(step: Step): void {
    this.waiting.leave(); // What the later step has asked must not lead on any more.
    this.activeTab = step;
    this.dis_proceed_btn = step !== 'first_tab';
    this.btn_disable = false;
    this.wrong = this.failure = '';
  }
  goBack(): void {
    if (this.activeTab === 'third_tab') this.prev('second_tab');
    else if (this.activeTab === 'second_tab') this.prev('first_tab');
    else void this.life.leave();
  }

  // The country

  getCountry(): void {
    this.filterCountry('');
  }
  typeCountry(text: string): void {
    this.countryText = text;
    this.forgetCountry();
    this.runDebounce(text);
  }
  filterCountry(text: unknown): void {
    if (typeof text !== 'string') return;
    this.forgetCountry();
    this.searchCountries(text);
  }
  private searchCountries(text: string): void {
    this.search?.unsubscribe();
    this.isSearching = true;
    this.searchFailure = undefined;
    this.search = findCountries(this.web, { search: text.toLowerCase(), skip: this.skipCountry, limit: this.limitCountry }).subscribe({
      next: ({ data }) => {
        this.isSearching = false;
        const known = this.user_info?.user_phone_number?.country;
        const own = known && !this.countryText && data.find(c => c.country_code === known);
        if (own) this.chooseCountry(own);
        // First the countries that begin so; before anything is typed, the one in which most users are.
        const comesFirst = (c: Country) => (text ? countryName(c).toLowerCase().startsWith(text.toLowerCase()) : !!c.is_default);
        this.filteredCountries.next([...data].sort((a, b) => Number(comesFirst(b)) - Number(comesFirst(a))));
      },
      error: (failure: unknown) => {
        this.isSearching = false;
        this.searchFailure = failure;
        void this.util.presentToast(serverMessage(failure));
      },
    });
  }

  dispCountry(country?: Country): string {
    return countryName(country);
  }
  onSelectionChange(country: Country): void {
    this.chooseCountry(country);
    storage.setRecord('country_selected', country);
  }
  async showCountry(): Promise<void> {
    const country = await this.overlays.modal<Country>('CountryListPage', {}, 'picker');
    if (country) this.onSelectionChange(country);
  }
  private chooseCountry(country: Country): void {
    this.forgetCountry();
    this.countryInfo = country;
    this.selectedCountry = this.phone_country = country.country_code;
    this.countryText = this.dispCountry(country);
  }
  private forgetCountry(): void {
    this.selectedCountry = this.countryInfo = this.phone_country = undefined;
    this.triggerOtpFlow = this.codeCheck = undefined;
    this.wrong = '';
  }

  private enterPhone(): void {
    const typed = this.countryText.trim().toLowerCase();
    const named =
      !this.countryInfo &&
      this.filteredCountries.value.find(c => [countryName(c), c.country_name].some(name => name.toLowerCase() === typed));
    if (named) this.onSelectionChange(named);
    if (!this.countryInfo) return this.refuse(translate('please select a valid country'));
    void this.validateCountry(this.countryInfo).catch(() => undefined); // The next step asks again.
    this.activeTab = 'second_tab';
    this.dis_proceed_btn = true;
  }
  /** Asks whether a phone of this country counts only with a code. */
  validateCountry(country: Country, _step?: Step): Promise<boolean> {
    const check = this.waiting.answer(this.web.crifPullConfig<string[]>(CODE_COUNTRIES)).then(answer => {
      if (answer === undefined) throw new Error('The page was left');
      const isNeeded = !!answer?.value?.includes(country._id);
      if (this.codeCheck === check) this.triggerOtpFlow = isNeeded;
      return isNeeded;
    });
    this.codeCheck = check;
    check.catch(() => {
      if (this.codeCheck === check) this.codeCheck = undefined;
    });
    return check;
  }

  // The phone

  /** The national number without spaces. */
  get phoneNumber(): string {
    const { value } = this.selectedPhoneNumber;
    return (typeof value === 'string' ? value : (value?.number ?? '')).replace(/\s/g, '');
  }

  private async checkPhone(): Promise<void> {
    const { countryInfo: country, selectedPhoneNumber: phone } = this;
    if (!country) return this.prev('first_tab');
    phone.markAsTouched();
    // What is known of phone numbers loads with their field, and may be slower than the user.
    if (this.phoneNumber && !(phone.value as PhoneValue).dialCode) {
      this.btn_disable = true;
      await PhoneNumbers.load().catch(() => undefined);
      this.btn_disable = false;
    }
    if (this.activeTab !== 'second_tab') return;
    if (phone.errors?.['validatePhoneNumber']) return;
    this.dis_proceed_btn = true;
    if (!this.phoneNumber) return void this.util.presentToast(this.phoneErrors.required);
    if (this.isOnRecord(country)) return this.fetchOrg(this.phoneNumber);

    this.btn_disable = true;
    this.otpValue = '';
    try {
      if (!(await (this.codeCheck ?? this.validateCountry(country)))) return await this.udpateUserPhoneNumber(this.phoneNumber, country);
      this.btn_disable = false;
      this.enterCode(country);
      // Whoever has looked at his number once more still has the code.
      const sent = storage.record('phoneWithCode');
      const hasCode = sent?.phone_number === this.phoneNumber && sent.country === country.country_code;
      if (hasCode && this.otp.getMyNextOTPTriggerOpenTime(this.phoneNumber).has_limitation) this.otpTimerInit();
      else await this.triggerPhoneOtp(this.phoneNumber, country);
    } catch (failure) {
      if (this.activeTab === 'second_tab') this.fail(failure);
    }
  }
  private enterCode(country: Country): void {
    this.sentTo = `+${country.phonecode} ${this.phoneNumber}`;
    void PhoneNumbers.load().then(
      numbers => (this.sentTo = `+${country.phonecode} ${numbers.group(this.phoneNumber, country.country_code)}`),
      () => undefined,
    );
    this.activeTab = 'third_tab';
  }
  /** The number was accepted before, and only the businesses under it have yet to be found. */
  private isOnRecord(country: Country): boolean {
    const known = storage.record('user_cred')?.user_phone_number;
    return known?.phone_number === this.phoneNumber && known.country === country.country_code;
  }

  async udpateUserPhoneNumber(phoneNumber: string, country: Country, _step?: Step): Promise<void> {
    this.btn_disable = this.dis_proceed_btn = true;
    const extension = country.phonecode ?? '';
    const input = {
      phoneNumber,
      deliveredTo: extension + phoneNumber,
      otp: this.otpValue || undefined,
      countryId: country._id,
      extension,
      activity: 'PhoneNumberVerification' as const,
      user_id: this.user_info?._id ?? '',
      country_code: country.country_code,
    };
    try {
      const saving = this.web.updateUserDocumentPhoneNo({ input }, this.realm_identifier, this.system_user_id);
      const answer = await this.waiting.answer(saving);
      if (answer === undefined) return;
      storage.remove('phoneWithCode');
      const user_phone_number = answer?.data?.user_phone_record?.user_phone_number;
      const user = storage.record('user_cred');
      if (user_phone_number && user) storage.setRecord('user_cred', { ...user, user_phone_number });
    } catch (failure) {
      return this.fail(failure, !!this.otpValue);
    }
    await this.fetchOrg(phoneNumber);
  }

  async fetchOrg(phone: string): Promise<void> {
    this.btn_disable = true;
    this.failure = '';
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
    this.otpValue = code;
    this.wrong = '';
  }
  private checkCode(): void {
    if (!this.countryInfo) return this.prev('first_tab');
    if (this.isOnRecord(this.countryInfo)) return void this.fetchOrg(this.phoneNumber);
    if (this.otpValue.length < 4) return this.refuse(translate('please enter a valid otp'));
    void this.udpateUserPhoneNumber(this.phoneNumber, this.countryInfo);
  }

  resendOtp(): void {
    if (this.countryInfo) void this.triggerPhoneOtp(this.phoneNumber, this.countryInfo);
  }
  async triggerPhoneOtp(phone_number: string, country: Country): Promise<void> {
    this.failure = '';
    this.show_timer_msg = true;
    this.otp.incCounter(phone_number);
    this.otpTimerInit(phone_number);
    const phone = { country: country.country_code, extension: country.phonecode ?? '', phone_number };
    try {
      const answer = await this.waiting.answer(this.otp.userPhonenoOtpTrigger('sign-up', phone));
      if (answer === undefined) return;
      storage.setRecord('phoneWithCode', { country: phone.country, phone_number });
      void this.util.presentToast(translate('otp triggered successfully'));
    } catch (failure) {
      this.fail(failure);
    }
  }
  otpTimerInit(phone = this.phoneNumber): void {
    this.interval_ref?.();
    this.otp_limitation = this.otp.getMyNextOTPTriggerOpenTime(phone);
    this.interval_ref = countDown(this.otp_limitation.next_trigger_time, left => {
      this.formatted_time = left;
      this.show_timer_msg = !!left;
    });
  }

  private refuse(text: string): void {
    this.wrong = text;
    void this.util.presentToast(text);
  }
  private fail(failure: unknown, hasCode = false): void {
    this.btn_disable = this.dis_proceed_btn = false;
    const text = serverMessage(failure);
    const { status = 0 } = failure as { status?: number };
    // Only a refusal is about the code. All else may succeed with the same one.
    if (hasCode && status >= 400 && status < 500) this.wrong = text;
    else this.failure = text;
    void this.util.presentToast(text);
  }
}

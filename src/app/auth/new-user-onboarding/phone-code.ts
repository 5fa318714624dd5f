import { inject, signal } from '@angular/core';
import { countDown } from '@app/core/countdown';
import type { PendingRequest } from '@app/core/pending-request';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { Country } from '@app/records/lists';
import { OtpService } from '@app/services/otp.service';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { PhoneNumbers } from '@app/ui/phone-numbers';

const CODE_COUNTRIES = 'applicable-countries-phone-otp-verification';

/** The one-time code for a phone number: whether the country requires it, where it was sent, and when the next one is possible. */
export class PhoneCode {
  private readonly web = inject(WebService);
  private readonly otp = inject(OtpService);
  private readonly util = inject(UtilService);

  /** Whether the country requires a code. Undefined until the server has responded. */
  triggerOtpFlow?: boolean;
  private codeCheck?: Promise<boolean>;

  /** The number that the code was sent to, grouped for reading. */
  readonly sentTo = signal('');
  readonly otpValue = signal('');
  readonly config = { length: 4 };
  otp_limitation = { has_limitation: false, next_trigger_time: 0 };
  /** Stops the countdown. */
  interval_ref?: () => void;
  readonly show_timer_msg = signal(false);
  readonly formatted_time = signal('');

  /** A request of `waiting` that the user no longer waits for resolves to undefined. */
  constructor(private readonly waiting: PendingRequest) {}

  /** Called when the country changes, because each country has its own rule. */
  forgetRule(): void {
    this.triggerOtpFlow = this.codeCheck = undefined;
  }
  leave(): void {
    this.interval_ref?.();
  }

  isNeeded(country: Country): Promise<boolean> {
    return this.codeCheck ?? this.validateCountry(country);
  }
  /** Asks the server whether phone numbers of this country must be verified with a code. */
  validateCountry(country: Country): Promise<boolean> {
    const check = this.waiting.send(this.web.crifPullConfig<string[]>(CODE_COUNTRIES)).then(answer => {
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

  showNumber(phone: string, country: Country): void {
    this.sentTo.set(`+${country.phonecode} ${phone}`);
    void PhoneNumbers.load().then(
      numbers => this.sentTo.set(`+${country.phonecode} ${numbers.format(phone, country.country_code)}`),
      () => undefined,
    );
  }
  /** Whether this number got a code a moment ago. A user who only went back to check the number needs no new one. */
  wasJustSent(phone: string, country: Country): boolean {
    const sent = storage.record('phoneWithCode');
    const hasCode = sent?.phone_number === phone && sent.country === country.country_code;
    return hasCode && this.otp.getMyNextOTPTriggerOpenTime(phone).has_limitation;
  }
  async triggerPhoneOtp(phone_number: string, country: Country): Promise<void> {
    this.show_timer_msg.set(true);
    this.otp.incCounter(phone_number);
    this.otpTimerInit(phone_number);
    const phone = { country: country.country_code, extension: country.phonecode ?? '', phone_number };
    const answer = await this.waiting.send(this.otp.userPhonenoOtpTrigger('sign-up', phone));
    if (answer === undefined) return;
    storage.setRecord('phoneWithCode', { country: phone.country, phone_number });
    void this.util.presentToast(translate('otp triggered successfully'));
  }
  otpTimerInit(phone: string): void {
    this.interval_ref?.();
    this.otp_limitation = this.otp.getMyNextOTPTriggerOpenTime(phone);
    this.interval_ref = countDown(this.otp_limitation.next_trigger_time, left => {
      this.formatted_time.set(left);
      this.show_timer_msg.set(!!left);
    });
  }
}

import { Component, effect, type ElementRef, inject, type OnDestroy, type OnInit, signal, viewChild } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { from, Subscription } from 'rxjs';
import { AuthService } from '@app/auth/auth.service';
import { countDown } from '@app/core/countdown';
import { notBlank } from '@app/core/not-blank';
import { PagePatience } from '@app/core/patience';
import { isRefused, serverMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { AppLife } from '@app/device/app-life';
import type { SignInAnswer } from '@app/records/sign-in';
import { ChatService } from '@app/services/chat.service';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OtpService } from '@app/services/otp.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { CodeFieldComponent } from '@app/ui/code-field.component';
import { AgainComponent } from '@app/ui/again.component';
import { BaseModule } from '@app/ui/base.module';
import { FieldComponent } from '@app/ui/field.component';
import { FORMS } from '@app/ui/forms';

/** Who has signed in. The token has its own place. */
type SignedIn = Omit<SignInAnswer, 'access_token'>;

const name = () => new FormControl('', { nonNullable: true, validators: [notBlank, Validators.minLength(2)] });

/** Signs in whoever types the code that went to their address; a new user also tells their name. */
@Component({
  selector: 'app-otp',
  imports: [AgainComponent, BaseModule, CodeFieldComponent, FieldComponent, FORMS],
  templateUrl: './otp.page.html',
})
export class OtpPage implements OnInit, OnDestroy {
  private readonly auth = inject(AuthService);
  private readonly otp = inject(OtpService);
  private readonly util = inject(UtilService);
  private readonly web = inject(WebService);
  private readonly chat = inject(ChatService);
  private readonly _aws = inject(AwsEventService);
  private readonly nav = inject(NavController);
  private readonly life = inject(AppLife);

  private readonly parameters = inject(ActivatedRoute).snapshot.params as { mode?: string; email?: string };
  private readonly mode = this.parameters.mode ?? 'Email';
  readonly deliver_to = this.parameters.email ?? '';
  readonly header_description = 'We have sent verification code to your Email ID';

  readonly activePage = signal<'otpDetail' | 'userDetails'>('otpDetail');
  readonly otp_form = new FormGroup({
    email: new FormControl(this.deliver_to, { nonNullable: true }),
    otp: new FormControl('', { nonNullable: true, validators: [Validators.required, Validators.pattern(/^\d{6}$/)] }),
  });
  readonly error_description = [
    { form_control_name: 'otp', validator_name: 'required', message: translate('OTP is required') },
    { form_control_name: 'otp', validator_name: 'pattern', message: translate('type-all-six-digits') },
  ];
  readonly name_form = new FormGroup({ firstName: name(), lastName: name() });
  readonly nameErrors = { minlength: translate('at-least-two-letters') };

  otp_limitation = { has_limitation: false, next_trigger_time: 0 };
  readonly formatted_time = signal('');
  readonly show_timer_msg = signal(true);
  readonly dis_verify_btn = signal(false);
  readonly dis_proceed_btn = signal(false);

  readonly waiting = new PagePatience();
  /** What is wrong with the code. */
  readonly wrong = signal('');
  /** Why nothing came of the last tap. */
  readonly failure = signal('');

  private readonly codeField = viewChild(CodeFieldComponent);
  private readonly firstField = viewChild<ElementRef<HTMLElement>>('first');
  private onboardUserDetail?: SignedIn;
  private typing = Subscription.EMPTY;
  private isResending = false;
  /** A code was completed while a new one was being sent. */
  hasCodeWaiting = false;
  private otpUserValue = this.otp_form.getRawValue();
  private endCountdown?: () => void;

  constructor() {
    effect(() => this.firstField()?.nativeElement.focus());
  }

  ngOnInit(): void {
    const newcomer = storage.record('newcomer');
    if (newcomer) this.askForName(newcomer.answer, newcomer.name);
    else if (!this.deliver_to) void this.nav.navigateRoot(`/${routingURL.LoginPage}`, { replaceUrl: true });
    this.otpTimerInit();
  }
  ngOnDestroy(): void {
    this.endCountdown?.();
    this.typing.unsubscribe();
  }

  ionViewDidEnter(): void {
    this.codeField()?.focus();
  }
  /** Whoever has gone back wants another address, not to be signed in with this one. */
  ionViewWillLeave(): void {
    this.waiting.leave();
  }

  navigateToPrev(): void {
    // Whoever is asked for their name has signed in already.
    if (this.activePage() === 'userDetails') return void this.life.leave();
    void this.nav.pop().then(isDone => isDone || this.nav.navigateBack(`/${routingURL.LoginPage}`));
  }

  // The code

  otpTimerInit(): void {
    this.endCountdown?.();
    this.otp_limitation = this.otp.getMyNextOTPTriggerOpenTime(this.deliver_to);
    this.endCountdown = countDown(this.otp_limitation.next_trigger_time, left => {
      this.formatted_time.set(left);
      this.show_timer_msg.set(!!left);
    });
  }

  async resendOTP(): Promise<void> {
    if (this.dis_verify_btn()) return;
    this.begin();
    this.isResending = true;
    this.otp.incCounter(this.deliver_to);
    this.otpTimerInit();
    try {
      const answer = await this.waiting.answer(this.auth.generateOTP(this.mode, { email: this.deliver_to }));
      if (!answer) return;
      const { message, data } = answer;
      this._aws.triggerTraderEvent(TraderEventType.Re_enter_OTP);
      if (message?.status === 'ERROR' || message?.message === 'please enter captcha') {
        const image = data?.captchaImage ?? message.data?.captchaImage;
        if (image) this.util.otpRefresh.next(image);
        this.hasCodeWaiting = false;
        this.navigateToPrev();
      }
      void this.util.presentToast(translate(message?.message));
    } catch (failure) {
      this.failure.set(serverMessage(failure));
    } finally {
      this.isResending = false;
      this.dis_verify_btn.set(false);
      if (this.hasCodeWaiting) this.submitOtpDetails();
      this.hasCodeWaiting = false;
    }
  }

  submitOtpDetails(): void {
    void this.validateOTP(this.otp_form.valid, this.otp_form.getRawValue());
  }
  async validateOTP(_valid: boolean, value: { email: string; otp: string }): Promise<void> {
    if (this.dis_verify_btn()) return void (this.hasCodeWaiting = this.isResending);
    if (value.otp.length !== 6) return this.util.validateInput(this.otp_form, this.error_description);
    this.begin();
    this._aws.triggerTraderEvent(TraderEventType.OTP_Entered);
    try {
      const request = this.auth.loginWithOTP({ email: this.deliver_to, otp: Number(value.otp) }, this.mode);
      const answer = await this.waiting.answer(request);
      if (!answer) return void this.dis_verify_btn.set(false);
      this.onboardUserDetail = answer;
      this.otpUserValue = value;
      this.auth.storeSignIn(answer);
      if (answer.user.last_login_at) this.onBoardingNavigation(answer, value);
      else {
        const { access_token: _token, ...signedIn } = answer;
        this.askForName(signedIn);
      }
    } catch (failure) {
      this.dis_verify_btn.set(false);
      this._aws.triggerTraderEvent(TraderEventType.Login_failed);
      const text = serverMessage(failure);
      // Only a refusal is about the code. All else may succeed with the same one.
      if (isRefused(failure)) this.wrong.set(text);
      else this.failure.set(text);
    }
  }

  private begin(): void {
    this.dis_verify_btn.set(true);
    this.wrong.set('');
    this.failure.set('');
  }

  // The name of a new user

  /** Whoever closes the app here, or loses the network, is asked again and finds what they have typed. */
  private askForName(answer: SignedIn, name = this.name_form.getRawValue()): void {
    this.onboardUserDetail = answer;
    this.name_form.setValue(name);
    const keep = () => storage.setRecord('newcomer', { answer, name: this.name_form.getRawValue() });
    keep();
    this.typing = this.name_form.valueChanges.subscribe(keep);
    this.activePage.set('userDetails');
  }

  submitUserDetails(): void {
    void this.validateUserDetail(this.name_form.valid, this.name_form.getRawValue());
  }
  async validateUserDetail(valid: boolean, value: { firstName: string; lastName: string }): Promise<void> {
    this.name_form.markAllAsTouched();
    const signedIn = this.onboardUserDetail;
    if (!valid || !signedIn || this.dis_proceed_btn()) return;
    this.dis_proceed_btn.set(true);
    this.failure.set('');
    try {
      const names = { first_name: value.firstName.trim(), last_name: value.lastName.trim() };
      const answer = await this.waiting.answer(this.web.updateUserDetails(names, signedIn.user._id));
      if (!answer) return;
      storage.setRecord('user_cred', answer.user);
      this.typing.unsubscribe();
      storage.remove('newcomer');
      this.onBoardingNavigation(signedIn, this.otpUserValue);
    } catch (failure) {
      this.dis_proceed_btn.set(false);
      this.failure.set(serverMessage(failure));
    }
  }

  // The way on

  onBoardingNavigation(res: SignedIn, value: { email: string }): void {
    void this.clearForceLogout();
    this.dis_verify_btn.set(true); // The page is about to be left.
    this.otp.clearCounter(value.email);
    const device_id = storage.text('deviceId');
    this._aws.triggerTraderEvent(TraderEventType.Login_initiate);
    this.auth.getDeviceId({ user_mode: 'portal-user', device_id, user_id: res.user._id }).subscribe({ error: () => undefined });

    if (res.organization) this.auth.storeOrganization(res.organization);
    if (res.userOrganizations && (res.userOrganizations.length > 1 || res.userOrganizations.some(({ invitation }) => invitation))) {
      storage.setRecord('userOrganizations', res.userOrganizations);
      storage.setText('userSelectedOrganization', 'false');
    }
    void this.goOn(res);
    if (!res.organization) return;
    this._aws.triggerTraderEvent(TraderEventType.Login_success);
    this.chat.enableSocketConnection();
  }

  private async goOn({ organization, userOrganizations }: SignedIn): Promise<void> {
    try {
      await this.waiting.answer(from(organization ? this.auth.checkProfileExistance() : this.auth.isOnBoarded()));
    } catch (failure) {
      // The home's guards decide then, by the profile that came with the sign-in.
      const own = userOrganizations?.find(entry => entry.organization_id._id === organization?._id);
      storage.setRecord('sn-org-profile', own?.snOrgProfileData);
      void this.util.presentToast(serverMessage(failure));
      void this.nav.navigateRoot(`/${routingURL.HomePage}`, { replaceUrl: true });
    }
  }

  /** The one-time logout of two old builds isn't meant for whoever signs in with them now. */
  private async clearForceLogout(): Promise<void> {
    if (await this.util.isForceLogoutBuild()) storage.setText('doForceLogout', '0');
  }
}

import { Component, effect, type ElementRef, inject, type OnDestroy, type OnInit, signal, viewChild } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { from, Subscription } from 'rxjs';
import { AuthService } from '@app/auth/auth.service';
import { countDown } from '@app/core/countdown';
import { notBlank } from '@app/core/not-blank';
import { PagePendingRequest } from '@app/core/pending-request';
import { isCodeWrong, serverMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { AppLife } from '@app/device/app-life';
import type { SignInResponse } from '@app/records/sign-in';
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
import { FORM_DIRECTIVES } from '@app/ui/forms';

/** The sign-in response without the token, which is stored separately. */
type SignedIn = Omit<SignInResponse, 'access_token'>;

const nameControl = () => new FormControl('', { nonNullable: true, validators: [notBlank, Validators.minLength(2)] });

/** Signs the user in with the code that was sent to their address. New users also enter their name. */
@Component({
  selector: 'app-otp',
  imports: [AgainComponent, BaseModule, CodeFieldComponent, FieldComponent, FORM_DIRECTIVES],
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
  readonly name_form = new FormGroup({ firstName: nameControl(), lastName: nameControl() });
  readonly nameErrors = { minlength: translate('at-least-two-letters') };

  otp_limitation = { has_limitation: false, next_trigger_time: 0 };
  readonly formatted_time = signal('');
  readonly show_timer_msg = signal(true);
  readonly dis_verify_btn = signal(false);
  readonly dis_proceed_btn = signal(false);

  readonly waiting = new PagePendingRequest();
  readonly codeError = signal('');
  readonly failure = signal('');

  private readonly codeField = viewChild(CodeFieldComponent);
  private readonly firstField = viewChild<ElementRef<HTMLElement>>('first');
  private onboardUserDetail?: SignedIn;
  private nameChanges = Subscription.EMPTY;
  private isResending = false;
  /** The user has completed the code while a new one was being requested. It is sent after that request. */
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
    this.nameChanges.unsubscribe();
  }

  ionViewDidEnter(): void {
    this.codeField()?.focus();
  }
  /** A user who goes back wants another address, so a late response must not sign them in with this one. */
  ionViewWillLeave(): void {
    this.waiting.cancel();
  }

  navigateToPrev(): void {
    // A user who is asked for their name is already signed in and can't go back to the login.
    if (this.activePage() === 'userDetails') return void this.life.sendToBackground();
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
      const answer = await this.waiting.send(this.auth.generateOTP(this.mode, { email: this.deliver_to }));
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
    if (this.dis_verify_btn()) {
      this.hasCodeWaiting = this.isResending;
      return;
    }
    if (value.otp.length !== 6) return this.util.validateInput(this.otp_form, this.error_description);
    this.begin();
    this._aws.triggerTraderEvent(TraderEventType.OTP_Entered);
    try {
      const request = this.auth.loginWithOTP({ email: this.deliver_to, otp: Number(value.otp) }, this.mode);
      const answer = await this.waiting.send(request);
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
      // After any other failure, the same code may still work.
      if (isCodeWrong(failure)) this.codeError.set(text);
      else this.failure.set(text);
    }
  }

  /** Disables the buttons and clears the errors before a request. */
  private begin(): void {
    this.dis_verify_btn.set(true);
    this.codeError.set('');
    this.failure.set('');
  }

  // The name of a new user

  /** The name is stored while the user types it, because the phone may close the app. */
  private askForName(answer: SignedIn, name = this.name_form.getRawValue()): void {
    this.onboardUserDetail = answer;
    this.name_form.setValue(name);
    const keep = () => storage.setRecord('newcomer', { answer, name: this.name_form.getRawValue() });
    keep();
    this.nameChanges = this.name_form.valueChanges.subscribe(keep);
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
      const answer = await this.waiting.send(this.web.updateUserDetails(names, signedIn.user._id));
      if (!answer) return;
      storage.setRecord('user_cred', answer.user);
      this.nameChanges.unsubscribe();
      storage.remove('newcomer');
      this.onBoardingNavigation(signedIn, this.otpUserValue);
    } catch (failure) {
      this.dis_proceed_btn.set(false);
      this.failure.set(serverMessage(failure));
    }
  }

  // After the sign-in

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
    void this.openNextPage(res);
    if (!res.organization) return;
    this._aws.triggerTraderEvent(TraderEventType.Login_success);
    this.chat.enableSocketConnection();
  }

  private async openNextPage({ organization, userOrganizations }: SignedIn): Promise<void> {
    try {
      await this.waiting.send(from(organization ? this.auth.checkProfileExistance() : this.auth.isOnBoarded()));
    } catch (failure) {
      // The guards of the home page decide instead, based on the profile in the sign-in response.
      const own = userOrganizations?.find(entry => entry.organization_id._id === organization?._id);
      storage.setRecord('sn-org-profile', own?.snOrgProfileData);
      void this.util.presentToast(serverMessage(failure));
      void this.nav.navigateRoot(`/${routingURL.HomePage}`, { replaceUrl: true });
    }
  }

  /** Two old builds force every installation to log out once. Users who have just signed in with them must be spared that. */
  private async clearForceLogout(): Promise<void> {
    if (await this.util.isForceLogoutBuild()) storage.setText('doForceLogout', '0');
  }
}

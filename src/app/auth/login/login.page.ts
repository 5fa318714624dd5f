import { afterNextRender, Component, ElementRef, inject, Injector, type OnDestroy, type OnInit, signal, viewChild } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { NavController } from '@ionic/angular/nav-controller';
import { Subscription } from 'rxjs';
import { AuthService } from '@app/auth/auth.service';
import { emailValidators } from '@app/core/email';
import { pictureAddress } from '@app/core/pictures';
import { Sending } from '@app/core/sending';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { CodeResponse } from '@app/records/sign-in';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OtpService } from '@app/services/otp.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { Terms } from '@app/services/terms.service';
import { UtilService } from '@app/services/util.service';
import { BaseModule } from '@app/ui/base.module';
import { FieldComponent } from '@app/ui/field.component';
import { validateForm } from '@app/ui/first-error';
import { FORM_DIRECTIVES } from '@app/ui/forms';

/** Asks for the e-mail address and has a one-time code sent to it. */
@Component({
  selector: 'app-login',
  imports: [BaseModule, FieldComponent, FORM_DIRECTIVES],
  templateUrl: './login.page.html',
  styleUrl: './login.page.scss',
})
export class LoginPage implements OnInit, OnDestroy {
  private readonly auth = inject(AuthService);
  private readonly otp = inject(OtpService);
  private readonly util = inject(UtilService);
  private readonly _aws = inject(AwsEventService);
  private readonly nav = inject(NavController);
  readonly terms = inject(Terms);
  private readonly injector = inject(Injector);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly login_form = new FormGroup({
    email: new FormControl('', { nonNullable: true, validators: emailValidators }),
    captchaText: new FormControl('', { nonNullable: true }),
    terms_accepted: new FormControl(true, { nonNullable: true, validators: Validators.required }),
  });
  readonly emailErrors = {
    required: translate('Email ID is required'),
    email: translate('Enter Valid Email Id '),
    pattern: translate('Enter Valid Email Id '),
  };
  readonly landing = routingURL.LandingPagePage;
  readonly dis_genotp_btn = signal(false);
  readonly isCaptaRequired = signal(false);
  readonly captchaImageUrl = signal('');
  readonly loginMedia = signal<string | undefined>(undefined);

  readonly sending = new Sending({ isQuiet: true });
  /** Why no code can be sent to the address. */
  readonly addressError = signal('');
  /** A code was already sent to this address. */
  readonly hasCode = signal(false);
  readonly captchaError = signal('');

  private readonly emailInput = viewChild.required<ElementRef<HTMLInputElement>>('email');
  private readonly captchaInput = viewChild<ElementRef<HTMLInputElement>>('captcha');
  private readonly subscriptions = new Subscription();
  private countdownTimer?: ReturnType<typeof setTimeout>;

  ngOnInit(): void {
    this.loginImage();
    // The phone may have closed the app while the user looked for the code in their mail.
    const email = storage.text('sign_up');
    this.login_form.patchValue({ email: storage.text('emailTyped') || email });
    this.hasCode.set(!!email && this.login_form.value.email === email);
    this.subscriptions.add(
      this.util.otpRefresh.subscribe(image => {
        this.showCaptcha(image);
        this.login_form.controls.captchaText.reset();
      }),
    );
    this.subscriptions.add(
      this.login_form.controls.email.valueChanges.subscribe(typed => {
        // Stored, because the phone may close the app.
        storage.setText('emailTyped', typed);
        this.endCountdown();
      }),
    );
    this.subscriptions.add(this.login_form.controls.captchaText.valueChanges.subscribe(() => this.captchaError.set('')));
  }
  ngOnDestroy(): void {
    this.subscriptions.unsubscribe();
    clearTimeout(this.countdownTimer);
  }

  ionViewDidEnter(): void {
    const { email, captchaText } = this.login_form.value;
    if (!email) this.emailInput().nativeElement.focus();
    else if (!captchaText) this.captchaInput()?.nativeElement.focus();
  }
  ionViewWillLeave(): void {
    this.sending.waiting.cancel();
  }

  loginImage(): void {
    this.auth.getLoginImage('login-image').subscribe({
      next: picture => this.loginMedia.set(pictureAddress(picture)),
      error: () => undefined, // The page works without the picture.
    });
  }

  checkboxClick(event: Event): void {
    this.dis_genotp_btn.set(!(event.target as HTMLInputElement).checked);
  }

  async generateOTP(valid: boolean, value: { email: string; captchaText: string; terms_accepted: boolean }): Promise<void> {
    if (this.sending.isBusy()) return;
    if (!value.terms_accepted) return void this.util.presentToast(translate('Kindly accept terms & conditions'));
    if (!valid) return void validateForm(this.login_form, this.host);

    const email = value.email.toLowerCase();
    const { can_create_otp, can_trigger_at } = this.otp.validateOTPTriggerAction(email);
    storage.remove('userMode');
    if (!can_create_otp) return this.showCountdown(can_trigger_at);
    this._aws.triggerTraderEvent(TraderEventType.Email_id_entered);
    const answer = await this.sending.send(this.auth.generateOTP('Email', { email, captchaText: value.captchaText }));
    if (answer?.message?.status === 'ERROR') this.onRefused(answer);
    else if (answer) this.onCodeSent(email, answer);
  }

  private onCodeSent(email: string, { is_new_user }: CodeResponse): void {
    storage.setText('sign_up', email);
    this.otp.incCounter(email);
    this._aws.triggerTraderEvent(TraderEventType.OTP_Generated);
    this.openCodePage(!!is_new_user);
  }
  /** Also called by the button for users who already have a code. */
  openCodePage(is_new_user = false): void {
    const email = storage.text('sign_up');
    void this.nav.navigateForward([`/${routingURL.OtpPage}`, { mode: 'Email', channel: 'Email', email, is_new_user }]);
  }

  /** The server sent no code: it wants a captcha first, or the address may not sign in. */
  private onRefused({ message, data }: CodeResponse): void {
    const text = message?.message || 'Something went wrong';
    const image = data?.captchaImage ?? message?.data?.captchaImage;
    if (image) this.showCaptcha(image);
    if (text !== 'please enter captcha') return void this.addressError.set(translate(text));

    const { captchaText } = this.login_form.controls;
    if (captchaText.value) this.captchaError.set(translate('That was not right. Type what the new picture says.'));
    else {
      captchaText.markAsUntouched();
      void this.util.presentToast(translate(text));
    }
    this.isCaptaRequired.set(true);
    captchaText.setValidators(Validators.required);
    captchaText.updateValueAndValidity({ emitEvent: false });
    afterNextRender({ read: () => this.captchaInput()?.nativeElement.select() }, { injector: this.injector });
  }
  private showCaptcha(image: string): void {
    this.captchaImageUrl.set('data:image/png;base64,' + image);
  }

  /** Shows a countdown at the address field until the next code can be sent. */
  private showCountdown(until: number): void {
    this.endCountdown();
    const seconds = Math.ceil((until - Date.now()) / 1000);
    if (seconds <= 0) return;
    this.hasCode.set(storage.text('sign_up') === this.login_form.value.email?.toLowerCase());
    this.addressError.set(translate("You can't trigger otp now. Please wait for {seconds} seconds!", { seconds }));
    this.countdownTimer = setTimeout(() => this.showCountdown(until), 1000);
  }
  private endCountdown(): void {
    this.hasCode.set(false);
    clearTimeout(this.countdownTimer);
    this.addressError.set('');
  }
}

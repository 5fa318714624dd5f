import { afterNextRender, Component, ElementRef, inject, Injector, type OnDestroy, type OnInit, signal, viewChild } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { NavController } from '@ionic/angular/nav-controller';
import { Subscription } from 'rxjs';
import { AuthService } from '@app/auth/auth.service';
import { emailRules } from '@app/core/email';
import { pictureAddress } from '@app/core/pictures';
import { Sending } from '@app/core/sending';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { CodeAnswer } from '@app/records/sign-in';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OtpService } from '@app/services/otp.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { Terms } from '@app/services/terms.service';
import { UtilService } from '@app/services/util.service';
import { BaseModule } from '@app/ui/base.module';
import { FieldComponent } from '@app/ui/field.component';
import { isRight } from '@app/ui/first-error';
import { FORMS } from '@app/ui/forms';

/** Asks for the e-mail address and has a code sent there. */
@Component({
  selector: 'app-login',
  imports: [BaseModule, FieldComponent, FORMS],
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
    email: new FormControl('', { nonNullable: true, validators: emailRules }),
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
  /** Why no code may go to the address. */
  readonly refusal = signal('');
  /** One is under way already. */
  readonly hasCode = signal(false);
  readonly captchaRefusal = signal('');

  private readonly emailInput = viewChild.required<ElementRef<HTMLInputElement>>('email');
  private readonly captchaInput = viewChild<ElementRef<HTMLInputElement>>('captcha');
  private readonly watches = new Subscription();
  private untilNextCode?: ReturnType<typeof setTimeout>;

  ngOnInit(): void {
    this.loginImage();
    // The phone may have closed the app while its user looked for the code in their mail.
    const email = storage.text('sign_up');
    this.login_form.patchValue({ email: storage.text('emailTyped') || email });
    this.hasCode.set(!!email && this.login_form.value.email === email);
    this.watches.add(
      this.util.otpRefresh.subscribe(image => {
        this.showCaptcha(image);
        this.login_form.controls.captchaText.reset();
      }),
    );
    this.watches.add(
      this.login_form.controls.email.valueChanges.subscribe(typed => {
        // Outlives a lost network, which closes every page, and a closed app.
        storage.setText('emailTyped', typed);
        this.endWait();
      }),
    );
    this.watches.add(this.login_form.controls.captchaText.valueChanges.subscribe(() => this.captchaRefusal.set('')));
  }
  ngOnDestroy(): void {
    this.watches.unsubscribe();
    clearTimeout(this.untilNextCode);
  }

  ionViewDidEnter(): void {
    const { email, captchaText } = this.login_form.value;
    if (!email) this.emailInput().nativeElement.focus();
    else if (!captchaText) this.captchaInput()?.nativeElement.focus();
  }
  ionViewWillLeave(): void {
    this.sending.waiting.leave();
  }

  loginImage(): void {
    this.auth.getLoginImage('login-image').subscribe({
      next: picture => this.loginMedia.set(pictureAddress(picture)),
      error: () => undefined, // The page does without it.
    });
  }

  checkboxClick(event: Event): void {
    this.dis_genotp_btn.set(!(event.target as HTMLInputElement).checked);
  }

  async generateOTP(valid: boolean, value: { email: string; captchaText: string; terms_accepted: boolean }): Promise<void> {
    if (this.sending.isBusy()) return;
    if (!value.terms_accepted) return void this.util.presentToast(translate('Kindly accept terms & conditions'));
    if (!valid) return void isRight(this.login_form, this.host);

    const email = value.email.toLowerCase();
    const { can_create_otp, can_trigger_at } = this.otp.validateOTPTriggerAction(email);
    storage.remove('userMode');
    if (!can_create_otp) return this.tellWait(can_trigger_at);
    this._aws.triggerTraderEvent(TraderEventType.Email_id_entered);
    const answer = await this.sending.send(this.auth.generateOTP('Email', { email, captchaText: value.captchaText }));
    if (answer?.message?.status === 'ERROR') this.refused(answer);
    else if (answer) this.sent(email, answer);
  }

  private sent(email: string, { is_new_user }: CodeAnswer): void {
    storage.setText('sign_up', email);
    this.otp.incCounter(email);
    this._aws.triggerTraderEvent(TraderEventType.OTP_Generated);
    this.openCodePage(!!is_new_user);
  }
  /** Also for whoever came back although their code is under way. */
  openCodePage(is_new_user = false): void {
    const email = storage.text('sign_up');
    void this.nav.navigateForward([`/${routingURL.OtpPage}`, { mode: 'Email', channel: 'Email', email, is_new_user }]);
  }

  /** No code went out: the text of a picture is asked for, or the address may not sign in. */
  private refused({ message, data }: CodeAnswer): void {
    const text = message?.message || 'Something went wrong';
    const image = data?.captchaImage ?? message?.data?.captchaImage;
    if (image) this.showCaptcha(image);
    if (text !== 'please enter captcha') return void this.refusal.set(translate(text));

    const { captchaText } = this.login_form.controls;
    if (captchaText.value) this.captchaRefusal.set(translate('That was not right. Type what the new picture says.'));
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

  /** Counts down beside the address until the next code may go there. */
  private tellWait(until: number): void {
    this.endWait();
    const seconds = Math.ceil((until - Date.now()) / 1000);
    if (seconds <= 0) return;
    this.hasCode.set(storage.text('sign_up') === this.login_form.value.email?.toLowerCase());
    this.refusal.set(translate("You can't trigger otp now. Please wait for {seconds} seconds!", { seconds }));
    this.untilNextCode = setTimeout(() => this.tellWait(until), 1000);
  }
  private endWait(): void {
    this.hasCode.set(false);
    clearTimeout(this.untilNextCode);
    this.refusal.set('');
  }
}

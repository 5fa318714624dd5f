import { Component, inject, linkedSignal, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { Observable } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { orElse } from '@app/core/pending-request';
import { phoneText } from '@app/core/phone-text';
import { Sending } from '@app/core/sending';
import { isAbroad } from '@app/core/session';
import { storage } from '@app/core/storage';
import type { PhoneOfWallet, WalletPhone } from '@app/records/wallet';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OtpService } from '@app/services/otp.service';
import { type RouteKey, routingURL } from '@app/services/routing-navigation.modal';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import type { WalletOtpRequest } from '../otp-verification/transfers';
import { WalletSetup } from '../wallet-setup';
import { kycStatusOf } from '../wallet-kyc';
import { WalletEvents } from '../wallet-events';
import { BaseModule } from '@app/ui/base.module';
import { FlagComponent } from '@app/ui/flag.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { type FramedWallet, WalletFrameComponent } from '../wallet-frame.component';
import { WalletStepsComponent } from '../wallet-steps.component';

const PAGE = 'Payments Phone Number Confirmation Page';

/** The entry to the wallet. It redirects to the first unfinished step; confirming the phone number is a step on this page. */
@Component({
  selector: 'app-phone-number-confirmation',
  imports: [BaseModule, FlagComponent, OutcomeComponent, WalletFrameComponent, WalletStepsComponent],
  templateUrl: './phone-number-confirmation.page.html',
})
export class PhoneNumberConfirmationPage {
  private readonly pay = inject(ZoltraPayService);
  private readonly otp = inject(OtpService);
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly walletSetup = inject(WalletSetup);
  private readonly events = inject(WalletEvents);

  readonly isAbroad = isAbroad();
  readonly noWallet: FramedWallet = { state: () => 'none' };
  readonly sending = new Sending();
  readonly phoneText = phoneText;
  readonly phoneNumberStatus = signal<WalletPhone['organization']>(undefined);
  /** The wallet's phone number, at first the business's own. */
  readonly phone = linkedSignal<PhoneOfWallet>(
    () =>
      this.phoneNumberStatus()?.organization_transaction_phone_number ??
      storage.record('organization')?.organization_phone_number ?? { phone_number: '' },
  );
  /** The phone number still has to be confirmed on this page. */
  readonly showLoader = signal(false);

  ionViewWillEnter(): void {
    if (!this.isAbroad) void this.openNextStep();
  }
  ionViewWillLeave(): void {
    this.sending.waiting.cancel();
  }

  /**
   * Opens the first unfinished step, unless the user has left. A failed request doesn't block the wallet, because each condition is
   * checked again before money leaves it.
   */
  private async openNextStep(): Promise<void> {
    // `null` after a failure, `undefined` once the user has left.
    const ask = <T>(request: Observable<T>) => this.sending.waiting.send(orElse(request, null));
    const status = await ask(this.pay.userPhoneNoStatus());
    if (status === undefined) return;
    if (status) {
      this.phoneNumberStatus.set(status.organization);
      const phone = this.phone();
      storage.setText('ZPAY_REF_NUM', phone.phone_number);
      this.showLoader.set(!phone.verification);
      if (this.showLoader()) return;
    }
    const consent = await ask(this.pay.getVanConsentStatusV1({ key: 'van-creation-version' }));
    if (consent === undefined) return;
    this.walletSetup.mayLackConsent = !consent;
    if (consent && !consent.isApproved) return this.step('VanConsentVerifyPage');
    const kyc = await ask(this.pay.getKycVerificationStatus({ userTypeId: 8 }));
    if (kyc === undefined) return;
    if (!kyc || storage.text('isPayKycSkipped') === 'yes' || kycStatusOf(kyc.data) !== 'NULL') this.walletSetup.finish();
    else this.step('KycVerificationStatusPage');
  }
  private step(page: RouteKey): void {
    void this.nav.navigateForward(`/${routingURL[page]}`, { replaceUrl: true, skipLocationChange: true });
  }

  async phoneNumberEdit(data: PhoneOfWallet): Promise<void> {
    this.events.report(TraderEventType.Payments_edit_phone_number, PAGE, data.phone_number);
    await this.overlays.modal('PhoneNumberEditPage', { data, changed: (phone: PhoneOfWallet) => this.phone.set(phone) });
  }
  async otppopup(phoneNumberValue: PhoneOfWallet): Promise<void> {
    await this.sending.send(async () => {
      const { country = 'IN', ext = '', phone_number } = phoneNumberValue;
      this.events.report(TraderEventType.Payments_OTP_phone, PAGE, phone_number);
      const phoneNumberOtpBody = { country, extension: ext, phone_number };
      const sent = await this.sending.waiting.send(this.otp.userPhonenoOtpTrigger('login', phoneNumberOtpBody));
      const data: WalletOtpRequest = { phoneNumberValue, sourcePage: 'phoneNumberConfirmation', phoneNumberOtpBody };
      if (sent !== undefined) await this.overlays.modal('OtpVerificationPage', { data });
    });
  }
}

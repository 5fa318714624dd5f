import { Component, inject, linkedSignal, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { forkJoin } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { orElse } from '@app/core/patience';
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
import { WalletDoor } from '../wallet-door';
import { kycStatusOf } from '../wallet-kyc';
import { WalletReport } from '../wallet-report';
import { BaseModule } from '@app/ui/base.module';
import { FlagComponent } from '@app/ui/flag.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { type FramedWallet, WalletFrameComponent } from '../wallet-frame.component';
import { WalletStepsComponent } from '../wallet-steps.component';

const PAGE = 'Payments Phone Number Confirmation Page';

/** The door of the wallet: each time it opens, it leads to the first step that is still to do. The phone's own stands here. */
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
  private readonly door = inject(WalletDoor);
  private readonly report = inject(WalletReport);

  readonly isAbroad = isAbroad();
  readonly none: FramedWallet = { state: () => 'none' };
  readonly sending = new Sending();
  readonly phoneText = phoneText;
  readonly phoneNumberStatus = signal<WalletPhone['organization']>(undefined);
  readonly phone = linkedSignal(() => this.phoneNumberStatus()?.organization_transaction_phone_number);
  /** The number is to be confirmed here. */
  readonly showLoader = signal(false);

  ionViewWillEnter(): void {
    if (!this.isAbroad) void this.lead();
  }
  ionViewWillLeave(): void {
    this.sending.waiting.leave();
  }

  /**
   * Asks where the business stands, and leads on. A step that was left meanwhile leads nowhere. What nobody answers keeps no wallet
   * closed: it is asked again before money leaves.
   */
  private async lead(): Promise<void> {
    const answers = await this.sending.waiting.answer(
      forkJoin([
        orElse(this.pay.userPhoneNoStatus(), undefined),
        orElse(this.pay.getVanConsentStatusV1({ key: 'van-creation-version' }), undefined),
        orElse(this.pay.getKycVerificationStatus({ userTypeId: 8 }), undefined),
      ]),
    );
    if (!answers) return;
    const [status, consent, kyc] = answers;
    if (status) {
      this.phoneNumberStatus.set(status.organization);
      const phone = this.phone();
      storage.setText('ZPAY_REF_NUM', phone?.phone_number);
      this.showLoader.set(!phone?.verification);
      if (this.showLoader()) return;
    }
    this.door.isUnsure = !consent;
    if (consent && !consent.isApproved) this.step('VanConsentVerifyPage');
    else if (!kyc || storage.text('isPayKycSkipped') === 'yes' || kycStatusOf(kyc.data) !== 'NULL') this.door.goOn();
    else this.step('KycVerificationStatusPage');
  }
  private step(page: RouteKey): void {
    void this.nav.navigateForward(`/${routingURL[page]}`, { replaceUrl: true, skipLocationChange: true });
  }

  async phoneNumberEdit(data: PhoneOfWallet): Promise<void> {
    this.report.tell(TraderEventType.Payments_edit_phone_number, PAGE, data.phone_number);
    await this.overlays.modal('PhoneNumberEditPage', { data, changed: (phone: PhoneOfWallet) => this.phone.set(phone) });
  }
  async otppopup(phoneNumberValue: PhoneOfWallet): Promise<void> {
    await this.sending.send(async () => {
      const { country = 'IN', ext = '', phone_number } = phoneNumberValue;
      this.report.tell(TraderEventType.Payments_OTP_phone, PAGE, phone_number);
      const phoneNumberOtpBody = { country, extension: ext, phone_number };
      const sent = await this.sending.waiting.answer(this.otp.userPhonenoOtpTrigger('login', phoneNumberOtpBody));
      const data: WalletOtpRequest = { phoneNumberValue, sourcePage: 'phoneNumberConfirmation', phoneNumberOtpBody };
      if (sent !== undefined) await this.overlays.modal('OtpVerificationPage', { data });
    });
  }
}

import { Component, computed, inject, input, type OnInit } from '@angular/core';
import { FormBuilder, Validators } from '@angular/forms';
import { Overlays } from '@app/core/overlays';
import { Sending } from '@app/core/sending';
import { storage } from '@app/core/storage';
import { PageExit } from '@app/core/page-exit';
import { translate } from '@app/core/words';
import type { PhoneOfWallet } from '@app/records/wallet';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OtpService } from '@app/services/otp.service';
import { UtilService } from '@app/services/util.service';
import { BaseModule } from '@app/ui/base.module';
import { FieldComponent } from '@app/ui/field.component';
import { FORM_DIRECTIVES } from '@app/ui/forms';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { PhoneFieldComponent } from '@app/ui/phone-field.component';
import type { PhoneValue } from '@app/ui/phone-numbers';
import type { WalletOtpRequest } from '../otp-verification/transfers';
import { WalletEvents } from '../wallet-events';

/** Changes the wallet's phone number before it is confirmed. The country stays the same. */
@Component({
  selector: 'app-phone-number-edit',
  imports: [BaseModule, FieldComponent, FORM_DIRECTIVES, OutcomeComponent, PhoneFieldComponent],
  template: `
    <app-head leave="cross" [back]="() => dismiss()" />
    <ion-content>
      <form class="ask" id="wallet-phone" [formGroup]="contact_form" [inert]="sending.isBusy()" (ngSubmit)="otppopup(contact_form.valid)">
        <h1>{{ 'another-wallet-phone' | notTranslate }}</h1>
        <p>{{ 'wallet-phone-text' | notTranslate }}</p>
        <app-field [label]="'phone' | notTranslate">
          <app-phone-field formControlName="number" locked [country]="phone_country()" />
        </app-field>
      </form>
    </ion-content>
    <app-act>
      <app-outcome [sending]="sending" />
      <button class="btn" type="submit" form="wallet-phone" [appBusy]="sending.isBusy()">{{ 'send-code' | notTranslate }}</button>
    </app-act>
  `,
})
export class PhoneNumberEditPage implements OnInit {
  private readonly otp = inject(OtpService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly events = inject(WalletEvents);
  private readonly exit = new PageExit();

  readonly data = input.required<PhoneOfWallet>();
  /** Passes the new number to the page below, even before it is confirmed. */
  readonly changed = input.required<(phone: PhoneOfWallet) => void>();
  readonly contact_form = inject(FormBuilder).group({ number: [null as PhoneValue | null, Validators.required] });
  readonly sending = new Sending();
  readonly phone_country = computed(() => this.data().country || 'IN');

  ngOnInit(): void {
    const { ext = '', phone_number } = this.data();
    this.contact_form.setValue({ number: { number: phone_number, countryCode: this.phone_country(), dialCode: ext } });
  }

  dismiss(): void {
    void this.exit.leave();
  }
  async otppopup(isValid: boolean): Promise<void> {
    const typed = this.contact_form.value.number;
    if (!isValid || !typed) {
      this.contact_form.markAllAsTouched();
      return void this.util.presentToast(translate('Enter valid Phone Number'));
    }
    if (this.sending.isBusy()) return;
    const { number: phone_number, countryCode: country, dialCode } = typed;
    const { ext = dialCode } = this.data();
    this.events.report(TraderEventType.Payments_verify_phone, 'Payments Phone Number Edit Page', phone_number);
    const phoneNumberOtpBody = { country, extension: ext, phone_number };
    storage.setText('ZPAY_REF_NUM', phone_number);
    const phoneNumberValue = { ...this.data(), country, ext, phone_number };
    this.changed()(phoneNumberValue);
    await this.sending.send(async () => {
      const sent = await this.sending.waiting.send(this.otp.userPhonenoOtpTrigger('login', phoneNumberOtpBody));
      if (sent === undefined) return;
      await this.exit.leave();
      const data: WalletOtpRequest = { phoneNumberValue, sourcePage: 'phoneNumberEdit', phoneNumberOtpBody };
      void this.overlays.modal('OtpVerificationPage', { data });
    });
  }
}

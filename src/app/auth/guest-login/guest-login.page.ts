import { Component, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { AuthService } from '@app/auth/auth.service';
import { LoadedRecord } from '@app/core/loaded-record';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import type { Country } from '@app/records/lists';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { ChoicesComponent } from '@app/ui/choices.component';
import { CountryFieldComponent } from '@app/ui/country-field.component';
import { getTermsAndCond, TermsComponent } from '@app/vemo/organization/terms.component';

/** Lets a user look around without an account. Asks only for the country and the trader type. */
@Component({
  selector: 'app-guest-login',
  imports: [BaseModule, ChoicesComponent, CountryFieldComponent, TermsComponent],
  templateUrl: './guest-login.page.html',
})
export class GuestLoginPage {
  private readonly auth = inject(AuthService);
  private readonly web = inject(WebService);
  private readonly _aws = inject(AwsEventService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);

  readonly landing = routingURL.LandingPagePage;
  readonly selectedCountry = signal<Country | undefined>(undefined);
  readonly termsAndCondition = getTermsAndCond(this.selectedCountry);
  readonly traderType = new LoadedRecord(() => this.web.getTraderType('trader_type'));
  readonly isTraderSelected = signal(false);
  readonly activeTrader = signal<string | undefined>(undefined);
  /** The user has tapped the button, so the fields that are missing show an error. */
  readonly isSubmitted = signal(false);

  traderDetails(type: string): void {
    this.activeTrader.set(type);
    this.isTraderSelected.set(true);
    storage.setText('trader_type', type);
  }

  async showCountry(): Promise<void> {
    const country = await this.overlays.modal<Country>('CountryListPage');
    if (country) this.selectedCountry.set(country);
  }

  loginAsGuest(): void {
    this.isSubmitted.set(true);
    const country = this.selectedCountry();
    const traderType = this.activeTrader();
    if (!country || !traderType) return;
    storage.setText('userMode', 'Guest');
    storage.setRecord('guestConfiguration', { country });
    const device = { device_id: storage.text('deviceId'), location: country._id, traderType };
    this.auth.getDeviceId({ user_mode: 'guest', ...device }).subscribe({ error: () => undefined });
    this._aws.triggerTraderEvent(TraderEventType.Guest_User);
    void this.nav.navigateRoot(`/${routingURL.HomePage}`, { replaceUrl: true }).then(() => this.auth.openRememberedPage());
  }
}

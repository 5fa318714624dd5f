import { Component, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { AuthService } from '@app/auth/auth.service';
import { whenIdle } from '@app/core/idle';
import { Overlays } from '@app/core/overlays';
import { pictureAddress } from '@app/core/pictures';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';
import { LaneMapComponent } from './lane-map.component';

const PAGE = 'Landing Page';

/** The first page of whoever is signed out. */
@Component({
  selector: 'app-landing-page',
  imports: [BaseModule, LaneMapComponent],
  templateUrl: './landing-page.page.html',
  styleUrl: './landing-page.page.scss',
})
export class LandingPagePage {
  private readonly auth = inject(AuthService);
  private readonly _aws = inject(AwsEventService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);

  /** What the platform wants shown here. It comes second, so that nothing changes under the eyes of the user. */
  readonly landingMedia = signal<string | undefined>(undefined);
  readonly slideOptLogin = { initialSlide: 0, speed: 400 };
  readonly slide = signal(this.slideOptLogin.initialSlide);
  /** How far a finger has pulled the slide, in pixels. */
  readonly pulled = signal(0);
  private touchedAt = 0;

  /** Whoever waits for the page doesn't wait for its second picture. */
  ionViewDidEnter(): void {
    if (!this.landingMedia()) whenIdle(() => this.fetchPicture());
  }
  private fetchPicture(): void {
    this.auth.getLoginImage('landing-image').subscribe({
      next: picture => this.landingMedia.set(pictureAddress(picture)),
      error: () => undefined, // The map that comes with the app shows all the same.
    });
  }

  touch(event: TouchEvent): void {
    this.touchedAt = event.touches[0].clientX;
  }
  pull(event: TouchEvent): void {
    if (this.landingMedia()) this.pulled.set(event.touches[0].clientX - this.touchedAt);
  }
  release(): void {
    const pulled = this.pulled();
    if (Math.abs(pulled) > 40) this.slide.set(pulled < 0 ? 1 : 0);
    this.pulled.set(0);
  }
  pictureFailed(): void {
    this.landingMedia.set(undefined);
    this.slide.set(0);
  }

  changeLanguage(): void {
    void this.nav.navigateForward(`/${routingURL.SelectLanguagePage}`);
  }
  existingUserLogin(): void {
    this.loginEvent();
    void this.nav.navigateForward(`/${routingURL.LoginPage}`);
  }
  guestUserLogin(): void {
    this.loginEvent();
    void this.nav.navigateForward(`/${routingURL.GuestLoginPage}`);
  }
  support(): void {
    this._aws.triggerTraderEvent(TraderEventType.Help_support_action, { buttonName: 'Contact Us' });
    void this.overlays.modal('HelpSupportPage');
  }

  private loginEvent(): void {
    this._aws.triggerTraderEvent(TraderEventType.User_login_type, { sourcePage: PAGE });
  }
}

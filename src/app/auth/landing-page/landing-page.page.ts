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

/** The first page for users who are signed out. */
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

  /** A picture from the platform. It is the second slide, so that nothing changes while the user looks at the first one. */
  readonly landingMedia = signal<string | undefined>(undefined);
  readonly slideOptLogin = { initialSlide: 0, speed: 400 };
  readonly slide = signal(this.slideOptLogin.initialSlide);
  /** How far the user has dragged the slide, in pixels. */
  readonly dragDistance = signal(0);
  private dragStart = 0;

  /** Loads the second picture only when the app is idle, so that it doesn't delay the page. */
  ionViewDidEnter(): void {
    if (!this.landingMedia()) whenIdle(() => this.fetchPicture());
  }
  private fetchPicture(): void {
    this.auth.getLoginImage('landing-image').subscribe({
      next: picture => this.landingMedia.set(pictureAddress(picture)),
      error: () => undefined, // The map, which is part of the app, still shows.
    });
  }

  startDrag(event: TouchEvent): void {
    this.dragStart = event.touches[0].clientX;
  }
  drag(event: TouchEvent): void {
    if (this.landingMedia()) this.dragDistance.set(event.touches[0].clientX - this.dragStart);
  }
  endDrag(): void {
    const distance = this.dragDistance();
    if (Math.abs(distance) > 40) this.slide.set(distance < 0 ? 1 : 0);
    this.dragDistance.set(0);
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

import { Component, inject, Input, type OnInit } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { AuthService } from '@app/auth/auth.service';
import { addIcons } from '@app/core/icons';
import { Overlays } from '@app/core/overlays';
import { serverMessage } from '@app/core/server-message';
import { WayOut } from '@app/core/way-out';
import type { MediaItem, Profile } from '@app/records/people';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { Covers } from '@app/vemo/business-editor/covers';
import helpCircleOutline from '@icons/help-circle-outline.svg';

const PAGE = 'Silver Business Form Upload Image Page';

/**
 * The covers of a business, the first one first. They are saved by the page that opened it:
 * `overlays.modal<MediaItem[]>('BusinessCardImageModalPage', { profile_id, source_page, businessImage })`.
 */
@Component({
  selector: 'app-business-card-image-modal',
  standalone: false,
  host: { class: 'look-silver' },
  templateUrl: './business-card-image-modal.page.html',
})
export class BusinessCardImageModalPage implements OnInit {
  @Input() profile_id = '';
  @Input() source_page = '';
  @Input() businessImage?: readonly MediaItem[];

  private readonly web = inject(WebService);
  private readonly util = inject(UtilService);
  private readonly auth = inject(AuthService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);

  readonly covers = new Covers('business_card');
  profileDetail?: Profile;
  private readonly way = new WayOut({ isUnsaved: () => this.covers.isChanged });

  constructor() {
    addIcons({ helpCircleOutline });
  }

  ngOnInit(): void {
    this.getUserProfile();
    this.covers.fill((this.businessImage ?? []).map(({ media_id, mediaURL, type }) => ({ media_id, mediaURL, type })));
  }
  ionViewWillEnter(): void {
    this.colourStatusBar();
  }
  ionViewWillLeave(): void {
    this.colourStatusBar();
  }
  private colourStatusBar(): void {
    this.util.getStatusBar('#067bc2');
    this.util.getStatusBartext();
  }

  getUserProfile(): void {
    this.web.getProfileDetail(this.profile_id).subscribe({
      next: ({ data }) => (this.profileDetail = data),
      error: (failure: unknown) => void this.util.presentToast(serverMessage(failure)),
    });
  }

  uploadCoverPicture(): void {
    void this.way.done(this.covers.media);
  }
  dismiss(): void {
    void this.way.out();
  }

  helpSupport(buttonName: string): void {
    if (!this.auth.hasToken()) return void this.nav.navigateForward(`/${routingURL.LoginPage}`);
    this._aws.triggerTraderEvent(TraderEventType.Need_help_CTA, { buttonName, sourcePage: PAGE });
    void this.overlays.modal('HelpSupportPage');
  }
}

import { Component, inject, Input, type OnInit } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { AuthService } from '@app/auth/auth.service';
import { addIcons } from '@app/core/icons';
import { Overlays } from '@app/core/overlays';
import { failureMessage } from '@app/core/server-message';
import { WayOut } from '@app/core/way-out';
import type { MediaItem, Profile } from '@app/records/people';
import { AwsEventService, NOBODY } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import closeOutline from '@icons/close-outline.svg';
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
  styleUrl: './business-card-image-modal.page.scss',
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

  media: MediaItem[] = [];
  profileDetail?: Profile;
  isUploading = false;
  private isChanged = false;
  private readonly way = new WayOut({ isUnsaved: () => this.isChanged });

  constructor() {
    addIcons({ closeOutline, helpCircleOutline });
  }

  ngOnInit(): void {
    this.getUserProfile();
    this.media = (this.businessImage ?? []).map(({ media_id, mediaURL, type }) => ({ media_id, mediaURL, type }));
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
      error: (failure: unknown) => void this.util.presentToast(failureMessage(failure)),
    });
  }

  async pickImage(): Promise<void> {
    if (this.isUploading) return;
    // A closed picker fails on a phone.
    const picture = await this.util.imagePicker().catch(() => '');
    if (!picture) return;
    this.isUploading = true;
    try {
      const { mediaId: media_id, mediaURL } = await this.util.uploadBase64File(picture);
      this.media = [{ media_id, mediaURL, type: 'business_card' }, ...this.media];
      this.isChanged = true;
    } catch {
      // The upload has said so itself.
    } finally {
      this.isUploading = false;
    }
  }
  deletemedia(index: number): void {
    this.media = this.media.filter((_, i) => i !== index);
    this.isChanged = true;
  }

  uploadCoverPicture(): void {
    void this.way.done(this.media);
  }
  dismiss(): void {
    void this.way.out();
  }

  helpSupport(buttonName: string): void {
    if (!this.auth.hasToken()) return void this.nav.navigateForward(`/${routingURL.LoginPage}`);
    this._aws.triggerTraderEvent(TraderEventType.Need_help_CTA, { buttonName, sourcePage: PAGE }, undefined, PAGE, NOBODY);
    void this.overlays.modal('HelpSupportPage');
  }
}

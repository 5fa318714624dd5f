import { afterNextRender, Component, type ElementRef, inject, Injector, type OnInit, signal, viewChild } from '@angular/core';
import { aboutBusiness } from '@app/core/names';
import { Overlays } from '@app/core/overlays';
import { firstPicture } from '@app/core/pictures';
import { storage } from '@app/core/storage';
import { nextTierLabel, nextTierKey } from '@app/core/usage-limit';
import { translate } from '@app/core/words';
import { Share } from '@app/device/share';
import type { Profile } from '@app/records/people';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { QrComponent } from '@app/ui/qr.component';
import { SheetComponent } from '@app/ui/sheet.component';
import { TierComponent } from '@app/ui/tier.component';
import { TileComponent } from '@app/ui/tile.component';
import { businessLink } from '@app/vemo/my-services/business-qrcard/business-link';
import { logoDataUrl, pictureOf } from './card-picture';

const PAGE = 'Share Bottom Sheet Page';
/** How long to wait for the logo, in milliseconds. */
const LOGO_TIMEOUT = 3000;

/** The user's own business card in full, to share. The Basic tier shares a link, Silver and higher tiers also a picture of the card. */
@Component({
  selector: 'app-share-bottom-sheet',
  imports: [BaseModule, QrComponent, SheetComponent, TierComponent, TileComponent],
  templateUrl: './share-bottom-sheet.page.html',
  styleUrl: './share-bottom-sheet.page.scss',
})
export class ShareBottomSheetPage implements OnInit {
  private readonly web = inject(WebService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly device = inject(Share);
  private readonly _aws = inject(AwsEventService);
  private readonly injector = inject(Injector);

  readonly textarea_prefill = 'Hello, Checkout my Zoltra Global website below';
  readonly textShare = 'I am a verified credible business on ZoltraGlobal! Checkout my ZoltraGlobal website below -';

  readonly snOrgProfile = storage.record('sn-org-profile');
  readonly link = businessLink(this.snOrgProfile);
  readonly bucketDetails = storage.record('BucketDetails');
  readonly nextTierLabel = nextTierLabel();
  profileDetail?: Profile;
  readonly logo = signal<string | undefined>(undefined);

  /** The picture is being prepared, or the card is being shared. */
  readonly shareBtn = signal(false);
  private picture?: File;
  private readonly qr = viewChild(QrComponent);
  private readonly card = viewChild<ElementRef<HTMLElement>>('card');

  ngOnInit(): void {
    this.shareBtn.set(this.isPictureShared);
    if (!this.snOrgProfile) return;
    this.web.getProfileDetail(this.snOrgProfile._id).subscribe({ next: ({ data }) => (this.profileDetail = data), error: () => undefined });
  }

  get tier(): string | undefined {
    return this.bucketDetails?.current_bucket?.bucket_key;
  }
  get isPictureShared(): boolean {
    return !!this.tier && this.tier !== 'basic';
  }
  get about(): string {
    return aboutBusiness(this.snOrgProfile?.trader_type, this.snOrgProfile?.organization_id);
  }

  /** Prepares the picture before the tap, since browsers open the share sheet only directly after a tap. */
  async ionViewDidEnter(): Promise<void> {
    const logo = logoDataUrl(firstPicture(this.snOrgProfile?.media, 'display_picture'));
    const tooLate = new Promise<undefined>(done => setTimeout(done, LOGO_TIMEOUT));
    const qr = this.qr();
    const [shownLogo] = await Promise.all([Promise.race([logo, tooLate]), qr?.drawn]);
    this.logo.set(shownLogo);
    if (!this.isPictureShared) return;
    try {
      if (!qr?.code()) throw new Error('A card without a code is of no use');
      await new Promise<void>(done => afterNextRender(done, { injector: this.injector }));
      const picture = await pictureOf(this.card()!.nativeElement);
      this.picture = new File([picture], 'business-card.png', { type: picture.type });
    } catch (failure) {
      // Without a picture, only the link to the card is shared.
      console.debug('No picture of the card', failure);
    }
    this.shareBtn.set(false);
  }

  share(): void {
    if (this.shareBtn()) return;
    this.shareBtn.set(true);
    this.report('Tap on Share');
    void this.util.once('share', async () => {
      if (!this.tier) throw new Error('The tier is unknown');
      const text = this.isPictureShared ? this.textShare : this.textarea_prefill;
      const outcome = await this.device.send({ text, url: this.link, file: this.picture });
      if (outcome === 'copied') void this.util.presentToast(translate('copied'));
    });
    this.closeBottomSheet();
  }
  async upgradeSilverBenefits(): Promise<void> {
    void this.util.upgradeToSilver(nextTierKey(), this.profileDetail);
    await this.overlays.close();
    this.report('Tap on become silver business now');
  }
  closeBottomSheet(): void {
    void this.overlays.close();
  }

  private report(userAction: string): void {
    this._aws.triggerTraderEvent(TraderEventType.Business_ecard_action, { userAction, sourcePage: PAGE });
  }
}

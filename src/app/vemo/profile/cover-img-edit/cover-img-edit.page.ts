import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { map, tap } from 'rxjs';
import { businessPage } from '@app/core/address';
import { LoadedRecord } from '@app/core/loaded-record';
import { pictureAddress } from '@app/core/pictures';
import { Sending } from '@app/core/sending';
import { translate } from '@app/core/words';
import { PageExit } from '@app/core/page-exit';
import type { Profile } from '@app/records/people';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { Covers } from '@app/vemo/business-editor/covers';
import { BaseModule } from '@app/ui/base.module';
import { CoversComponent } from '@app/vemo/business-editor/covers.component';
import { OutcomeComponent } from '@app/ui/outcome.component';

const PAGE = 'Cover Image Edit Page';

/** The editor for the cover pictures of the business page. They are stored in the order in which they were added. */
@Component({
  selector: 'app-cover-img-edit',
  imports: [BaseModule, CoversComponent, OutcomeComponent],
  templateUrl: './cover-img-edit.page.html',
})
export class CoverImgEditPage {
  private readonly _aws = inject(AwsEventService);
  private readonly nav = inject(NavController);
  private readonly route = inject(ActivatedRoute).snapshot;
  private readonly util = inject(UtilService);
  private readonly web = inject(WebService);

  readonly fallbackPage = routingURL.MenuPage;
  /** The form to return to instead of the business page. No page sets it. */
  readonly fromPage = this.route.queryParamMap.get('from');
  readonly covers = new Covers('gallery');
  readonly getUserProfile = () =>
    this.web.getProfileDetail(this.route.paramMap.get('id') ?? '').pipe(
      map(({ data }) => data),
      tap(({ media = [] }) => {
        const gallery = media.filter(({ type }) => type === 'gallery');
        this.covers.fill(
          gallery.map(entry => ({ media_id: entry.media_id?._id ?? '', mediaURL: pictureAddress(entry) ?? '', type: 'gallery' })).reverse(),
        );
      }),
    );
  readonly profileDetail = new LoadedRecord(this.getUserProfile, { once: true });
  readonly saving = new Sending();
  private readonly exit = new PageExit({ isUnsaved: () => this.covers.isChanged() });

  ionViewWillLeave(): void {
    this.saving.waiting.cancel();
  }
  canDeactivate(): Promise<boolean> {
    return this.exit.canLeave();
  }

  async uploadCoverPicture(): Promise<void> {
    const profileDetail = this.profileDetail.value();
    if (!profileDetail || this.saving.isBusy()) return;
    this.reportSave();
    const covers = { type: 'gallery' as const, media: this.covers.media().toReversed() };
    if ((await this.saving.send(this.web.updateProfileCover(profileDetail._id, covers))) === undefined) return;
    this.covers.isChanged.set(false);
    // Analytics counts the tap and the success.
    this.reportSave();
    void this.util.presentToast(translate(this.covers.media().length ? 'Image Uploaded Successfully' : 'Updated Successfully'));
    await this.nav.navigateBack(this.nextRoute(profileDetail));
  }
  private nextRoute({ _id, organization_id }: Profile): string[] {
    if (this.fromPage === 'profileCover') return [`/${routingURL.BusinessCreateUploadImagesPage}`];
    if (this.fromPage === 'editProfileCover') return [`/${routingURL.EditProfilePage}`, _id, organization_id?._id ?? ''];
    return businessPage(_id, organization_id?.organization_name);
  }
  private reportSave(): void {
    this._aws.triggerTraderEvent(TraderEventType.Save_profile_image, { sourcePage: PAGE, buttonName: 'Save Cover Image' });
  }
}

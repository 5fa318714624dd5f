import { Component, type OnInit } from '@angular/core';
import { map } from 'rxjs';
import { OpenRecord } from '@app/core/colleagues';
import { Draft } from '@app/core/draft';
import { storage } from '@app/core/storage';
import type { Profile } from '@app/records/people';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { isRight } from '@app/ui/first-error';
import { BusinessPhotos } from '@app/vemo/business-editor/business-photos';
import { UpgradeForm } from '../upgrade-form';

const PAGE = 'Business Create Upload Image Page';

/** The second step to the next tier: what the business looks like, and where else it can be found. */
@Component({
  selector: 'app-business-create-upload-images',
  standalone: false,
  host: { class: 'look-silver' },
  templateUrl: './business-create-upload-images.page.html',
})
export class BusinessCreateUploadImagesPage extends UpgradeForm implements OnInit {
  readonly photos = new BusinessPhotos('create_business_upload');
  readonly snOrgProfile = storage.record('sn-org-profile');
  profileDetail?: Profile;
  isSubmitted = false;
  /** What was added and never sent is back. */
  isRestored = false;

  private readonly opened = new OpenRecord({
    typed: () => this.photos.value,
    valuesOf: (profile: Profile) => this.photos.filledFrom(profile, this.sourceOf(profile)),
    take: news => {
      this.photos.restore(news);
      this.keep();
    },
    newsFor: (_, before, now) => this.photos.newsFor(before, now),
  });
  private readonly typed = new Draft<BusinessPhotos['value'] & { before?: BusinessPhotos['value'] }>('BusinessCreateUploadImagesPage');

  ngOnInit(): void {
    this.photos.uploadPhotosForm.valueChanges.subscribe(() => this.keep());
    this.getOrgDetail();
  }

  private keep(): void {
    this.typed.keep({ ...this.photos.value, before: this.opened.before });
  }

  // Saved before the profile is there, an empty form would take the place of what the business has.
  getOrgDetail(): void {
    this.state = 'loading';
    this.web.getProfileDetail(this.snOrgProfile?._id ?? '').subscribe({
      next: ({ data }) => {
        this.profileDetail = data;
        this.fill(data);
        const typed = this.typed.read();
        this.isRestored = !!typed;
        if (typed) this.photos.restore(typed);
        // Colleagues may have saved something since it was added.
        if (typed?.before) this.photos.restore(this.photos.newsFor(typed.before, this.opened.before) ?? {});
        this.state = 'ready';
      },
      error: (error: unknown) => {
        this.error = error;
        this.state = 'failed';
      },
    });
  }
  /** From the draft or from the business, never from both. */
  private fill(profile: Profile): void {
    this.photos.fill(profile, this.sourceOf(profile));
    this.opened.before = this.photos.value;
  }
  private sourceOf(profile: Profile): Partial<Profile> {
    const { draft_detail: draft } = profile;
    return draft && (draft.media ?? draft.warehouse ?? draft.shop_office) ? draft : profile;
  }
  private isCurrent(button: 'draft' | 'submit'): Promise<boolean> {
    const stored = this.web.getProfileDetail(this.snOrgProfile?._id ?? '').pipe(map(({ data }) => data));
    return this.isUpToDate(button, this.opened, stored);
  }
  startAgain(): void {
    this.typed.drop();
    this.isRestored = false;
    this.photos.uploadPhotosForm.reset(undefined, { emitEvent: false });
    if (this.profileDetail) this.fill(this.profileDetail);
  }

  pickImage(kind: 'org-logo'): void {
    void this.photos.pickImage(() => this.report(TraderEventType.Save_profile_image, { buttonName: `Tap on  ${kind}`, sourcePage: PAGE }));
  }
  profileCover(): void {
    this.report(TraderEventType.Upload_profile_image, { sourcePage: 'Profile Page', buttonName: 'Upload Cover Image' });
    if (this.auth.hasToken()) void this.photos.profileCover();
    else void this.nav.navigateForward(`/${routingURL.LoginPage}`);
  }

  get disableBtn(): boolean {
    return !!this.working || this.photos.isSending;
  }
  submitForm(): void {
    if (this.disableBtn || this.state !== 'ready') return;
    this.report(TraderEventType.Save_profile_image, { sourcePage: 'Business Create Upload Images', buttonName: 'Tap on Upload Photos' });
    void this.onSubmitForm();
  }
  private async onSubmitForm(): Promise<void> {
    this.isSubmitted = true;
    const fault = this.photos.firstFault();
    if (fault) {
      isRight(this.photos.uploadPhotosForm, this.page);
      return this.util.presentToast(fault);
    }
    this.isSubmitted = await this.isCurrent('submit');
    if (!this.isSubmitted) return;
    const change = this.web.editOrgProfile(this.photos.change(), 'silver-profile');
    this.isSubmitted = await this.send('submit', change, () => this.typed.drop());
  }
  /** The covers go in the order in which they are stored, so that they come back as they show. */
  async submitSaveAsDraft(): Promise<void> {
    if (this.disableBtn || this.state !== 'ready') return;
    if (!(await this.isCurrent('draft'))) return;
    const covers = [...this.photos.value.cover_picture].reverse();
    await this.send('draft', this.web.createSaveAsDraft(this.photos.change(covers)), () => this.typed.drop());
  }
}

import { Component, signal } from '@angular/core';
import { map, tap } from 'rxjs';
import { Draft } from '@app/core/draft';
import { Loaded } from '@app/core/loaded';
import { storage } from '@app/core/storage';
import type { Profile } from '@app/records/people';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { isRight } from '@app/ui/first-error';
import { BusinessPhotos } from '@app/vemo/business-editor/business-photos';
import { UpgradeForm } from '../upgrade-form';
import { BaseModule } from '@app/ui/base.module';
import { BusinessPhotosComponent } from '@app/vemo/business-editor/business-photos.component';
import { DraftNoteComponent } from '@app/ui/draft-note.component';
import { HelpComponent } from '@app/ui/help.component';
import { OutcomeComponent } from '@app/ui/outcome.component';

const PAGE = 'Business Create Upload Image Page';

/** The second step to the next tier: what the business looks like, and where else it can be found. */
@Component({
  selector: 'app-business-create-upload-images',
  imports: [BaseModule, BusinessPhotosComponent, DraftNoteComponent, HelpComponent, OutcomeComponent],
  host: { class: 'look-silver' },
  templateUrl: './business-create-upload-images.page.html',
})
export class BusinessCreateUploadImagesPage extends UpgradeForm {
  readonly photos = new BusinessPhotos('create_business_upload');
  readonly snOrgProfile = storage.record('sn-org-profile');
  readonly getOrgDetail = () =>
    this.web.getProfileDetail(this.snOrgProfile?._id ?? '').pipe(
      map(({ data }) => data),
      tap(profile => {
        this.photos.fill(profile, profile.draft_detail);
        this.photos.restore(this.typed.read());
        this.isRestored.set(this.photos.isChanged);
      }),
    );
  /** Saved before it is there, an empty form would take the place of what the business has. */
  readonly profileDetail = new Loaded(this.getOrgDetail, { once: true });
  isSubmitted = false;
  /** What was added and never sent is back. */
  readonly isRestored = signal(false);

  private readonly typed = new Draft<Partial<Profile>>('BusinessCreateUploadImagesPage');

  constructor() {
    super();
    this.photos.uploadPhotosForm.valueChanges.subscribe(() => this.profileDetail.value() && this.typed.keep(this.photos.unsent()));
  }

  startAgain(): void {
    this.isRestored.set(false);
    const profile = this.profileDetail.value()!;
    this.photos.fill(profile, profile.draft_detail);
    // Last, since photos that make way for others still keep a draft.
    this.typed.drop();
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
    return !!this.working() || this.photos.isSending;
  }
  submitForm(): void {
    if (this.disableBtn) return;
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
    const change = this.web.editOrgProfile({ profile: this.photos.change() }, 'silver-profile');
    this.isSubmitted = await this.send('submit', change, () => this.typed.drop());
  }
  async submitSaveAsDraft(): Promise<void> {
    if (this.disableBtn) return;
    await this.send('draft', this.web.createSaveAsDraft({ profile: this.photos.unsent() }), () => this.typed.drop());
  }
}

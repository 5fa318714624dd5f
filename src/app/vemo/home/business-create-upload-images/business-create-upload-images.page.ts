import { Component, signal } from '@angular/core';
import { map, tap } from 'rxjs';
import { Draft } from '@app/core/draft';
import { LoadedRecord } from '@app/core/loaded-record';
import { storage } from '@app/core/storage';
import type { Profile } from '@app/records/people';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { validateForm } from '@app/ui/first-error';
import { BusinessPhotos } from '@app/vemo/business-editor/business-photos';
import { UpgradeForm } from '../upgrade-form';
import { BaseModule } from '@app/ui/base.module';
import { BusinessPhotosComponent } from '@app/vemo/business-editor/business-photos.component';
import { DraftNoteComponent } from '@app/ui/draft-note.component';
import { HelpComponent } from '@app/ui/help.component';
import { OutcomeComponent } from '@app/ui/outcome.component';

const PAGE = 'Business Create Upload Image Page';

/** The second step to the next tier: the photos of the business, and links to its other pages on the web. */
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
        this.photos.restore(this.draft.read());
        this.isRestored.set(this.photos.isChanged);
      }),
    );
  /** The form shows only once the profile has loaded. Otherwise saving would overwrite the photos of the business with an empty form. */
  readonly profileDetail = new LoadedRecord(this.getOrgDetail, { once: true });
  isSubmitted = false;
  /** The form has unsent changes from a draft. */
  readonly isRestored = signal(false);

  private readonly draft = new Draft<Partial<Profile>>('BusinessCreateUploadImagesPage');

  constructor() {
    super();
    this.photos.uploadPhotosForm.valueChanges.subscribe(() => this.profileDetail.value() && this.draft.save(this.photos.unsavedChanges()));
  }

  startAgain(): void {
    this.isRestored.set(false);
    const profile = this.profileDetail.value()!;
    this.photos.fill(profile, profile.draft_detail);
    // Comes last, since resetting the photos triggers `valueChanges`, which saves a draft again.
    this.draft.remove();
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
    return !!this.busyButton() || this.photos.isSending;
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
      validateForm(this.photos.uploadPhotosForm, this.page);
      return this.util.presentToast(fault);
    }
    const change = this.web.editOrgProfile({ profile: this.photos.editBody() }, 'silver-profile');
    this.isSubmitted = await this.send('submit', change, () => this.draft.remove());
  }
  async submitSaveAsDraft(): Promise<void> {
    if (this.disableBtn) return;
    await this.send('draft', this.web.createSaveAsDraft({ profile: this.photos.draftBody() }), () => this.draft.remove());
  }
}

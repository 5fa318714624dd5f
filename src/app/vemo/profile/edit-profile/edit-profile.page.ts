import { Component, computed, ElementRef, inject, type OnDestroy, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { defer, EMPTY, map, tap } from 'rxjs';
import { businessPage } from '@app/core/address';
import { AuthService } from '@app/auth/auth.service';
import type { Leavable } from '@app/auth/guard/confirmation.guard';
import { CreditPull } from '@app/common/choose-bank-name/credit-pull';
import { Draft } from '@app/core/draft';
import { LoadedRecord } from '@app/core/loaded-record';
import { PagePendingRequest } from '@app/core/pending-request';
import { Sending } from '@app/core/sending';
import { whenBack } from '@app/core/shown-again';
import { PageExit } from '@app/core/page-exit';
import { translate } from '@app/core/words';
import { isNativeApp } from '@app/device/phone';
import { PictureSource } from '@app/device/picture-source';
import type { Profile } from '@app/records/people';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { PgService } from '@app/services/pg.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { validateForm } from '@app/ui/first-error';
import { BusinessDetails, type BusinessFields } from '@app/vemo/business-editor/business-details';
import { BusinessPhotos } from '@app/vemo/business-editor/business-photos';
import { editErrorMessage } from '@app/vemo/business-editor/edit-error-message';
import { ProfileProofs } from '../proofs/profile-proofs';
import { BaseModule } from '@app/ui/base.module';
import { BusinessDetailsComponent } from '@app/vemo/business-editor/business-details.component';
import { BusinessPhotosComponent } from '@app/vemo/business-editor/business-photos.component';
import { DraftNoteComponent } from '@app/ui/draft-note.component';
import { HelpComponent } from '@app/ui/help.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { ProofListComponent } from '../proofs/proof-list.component';

type Section = 'company' | 'photos' | 'documents';

/** The unsaved changes. Documents aren't kept here, because they prove somebody's identity. */
interface ProfileDraft {
  company: BusinessFields;
  photos: Partial<Profile>;
}

/** The editor of the business's own profile: details, photos and documents. */
@Component({
  selector: 'app-edit-profile',
  imports: [
    BaseModule,
    BusinessDetailsComponent,
    BusinessPhotosComponent,
    DraftNoteComponent,
    HelpComponent,
    OutcomeComponent,
    ProofListComponent,
  ],
  templateUrl: './edit-profile.page.html',
  styles: `
    .legal-type {
      margin-bottom: 12px;
    }
  `,
  providers: [CreditPull],
})
export class EditProfilePage implements OnDestroy, Leavable {
  private readonly web = inject(WebService);
  private readonly pg = inject(PgService);
  private readonly auth = inject(AuthService);
  private readonly util = inject(UtilService);
  private readonly pictures = inject(PictureSource);
  private readonly nav = inject(NavController);
  private readonly route = inject(ActivatedRoute).snapshot;
  private readonly id = String(this.route.params['snOrgId']);
  readonly fallbackPage = `${routingURL.ProfileDetailPage}/${this.id}`;
  private readonly _aws = inject(AwsEventService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly sections: readonly { key: Section; word: string }[] = [
    { key: 'company', word: 'business-details' },
    { key: 'photos', word: 'photos-and-links' },
    { key: 'documents', word: 'documents' },
  ];
  readonly section = signal<Section>(this.route.queryParamMap.get('section') === 'photos' ? 'photos' : 'company');

  readonly details = new BusinessDetails();
  readonly photos = new BusinessPhotos('edit_business_upload');
  readonly proofs = new ProfileProofs({ needsAllDocuments: false });
  private readonly waiting = new PagePendingRequest();
  readonly saving = new Sending({ messageFor: editErrorMessage, waiting: this.waiting });
  /** Quiet because `uploadBase64File` shows its own error message. */
  readonly uploading = new Sending({ isQuiet: true });
  readonly canCrop = isNativeApp();

  /** Loaded without the draft of an application for the next tier, because saving here would publish that draft. */
  readonly businessDetail = new LoadedRecord(
    () =>
      this.details.load().pipe(
        tap(business => {
          this.details.fill(business);
          this.photos.fill(business.profile);
          this.restore();
        }),
      ),
    { once: true },
  );
  readonly profileDetail = computed(() => this.businessDetail.value()?.profile);
  readonly documents = new LoadedRecord(
    () => {
      const profile = this.profileDetail();
      if (!profile?.legalTypeId) return EMPTY;
      return defer(() => this.proofs.load(profile)).pipe(map(() => this.proofs));
    },
    { params: this.profileDetail, once: true },
  );
  private readonly legalTypes = new LoadedRecord(() => this.pg.pgBusinessTypeList());

  private readonly draft = new Draft<ProfileDraft>('EditProfilePage');
  /** The sections that show a draft. */
  readonly sectionsWithDraft = signal<readonly Section[]>([]);
  private readonly exit = new PageExit({
    isUnsaved: () => (this.saving.isBusy() && this.isChanged) || (this.proofs.isUnsent && this.proofs.flow.isComplete),
  });

  constructor() {
    this.details.businessprofileForm.valueChanges.subscribe(() => this.saveDraft());
    this.photos.uploadPhotosForm.valueChanges.subscribe(() => this.saveDraft());
    // The user may have chosen the legal type on another page meanwhile.
    whenBack(() => this.disableBusinessTypeSection && this.businessDetail.restart());
  }
  ngOnDestroy(): void {
    this.proofs.flow.leave();
  }
  canDeactivate(): Promise<boolean> {
    return this.exit.canLeave();
  }
  private get isChanged(): boolean {
    return this.details.isChanged || this.photos.isChanged;
  }
  private saveDraft(): void {
    if (!this.businessDetail.value()) return;
    if (this.isChanged) this.draft.save({ company: this.details.unsavedChanges(), photos: this.photos.unsavedChanges() });
    else this.draft.remove();
  }

  show(section: Section): void {
    this.section.set(section);
    void this.host.querySelector('ion-content')?.scrollToTop();
    // The error message belonged to the other section.
    this.saving.failure.set('');
  }

  private restore(): void {
    const { company = {}, photos } = this.draft.read() ?? {};
    this.details.restore(company);
    this.photos.restore(photos);
    const drafted: Section[] = [];
    if (this.details.isChanged) drafted.push('company');
    if (this.photos.isChanged) drafted.push('photos');
    this.sectionsWithDraft.set(drafted);
  }
  /** Discards the draft of the current section and shows the published values. */
  startAgain(): void {
    const business = this.businessDetail.value()!;
    const section = this.section();
    this.sectionsWithDraft.update(drafted => drafted.filter(part => part !== section));
    if (section === 'company') this.details.fill(business);
    else this.photos.fill(business.profile);
    this.saveDraft();
  }
  /** Without a legal type, it isn't known which documents are required. */
  get disableBusinessTypeSection(): boolean {
    return !this.profileDetail()?.legalTypeId?._id;
  }
  readonly legalTypeName = computed(() => {
    const id = this.profileDetail()?.legalTypeId?._id;
    return this.legalTypes.value()?.find(({ _id }) => _id === id)?.legal_type_name;
  });
  chooseLegalType(): void {
    void this.nav.navigateForward(`/${routingURL.PgOverviewStepsPage}`, { queryParams: { fromPage: 'editProfile' } });
  }

  // Saving

  /** Saves details and photos together, so that changes in the hidden section aren't left unsaved. An unchanged section isn't sent. */
  async saveBusiness(): Promise<void> {
    const { details, photos } = this;
    if (this.saving.isBusy() || this.uploading.isBusy() || photos.isSending) return;
    const parts = [
      { section: 'company', part: details, form: details.businessprofileForm, fault: () => details.firstFault() },
      { section: 'photos', part: photos, form: photos.uploadPhotosForm, fault: () => photos.firstFault() },
    ] as const;
    for (const { section, part, form, fault } of parts) {
      const text = (section === this.section() || part.isChanged) && fault();
      if (!text) continue;
      this.show(section);
      validateForm(form, this.host);
      return this.util.presentToast(text);
    }
    if (!this.isChanged) return this.openBusinessPage();
    const company = details.isChanged ? details.editBody() : undefined;
    await this.save({ ...company, profile: { ...company?.profile, ...(photos.isChanged && photos.editBody()) } });
  }
  /** Submits the documents, the third section. */
  async submitForm3(): Promise<void> {
    if (!this.saving.isBusy() && this.proofs.canSubmit()) await this.createOrgVerification();
  }
  private createOrgVerification(): Promise<void> {
    return this.save(this.proofs.editBody());
  }
  /** Returns to the business page, whose URL contains the name before the change. */
  private async openBusinessPage(): Promise<void> {
    await this.nav.navigateBack(businessPage(this.id, this.profileDetail()?.organization_id?.organization_name));
  }
  private async save(change: { profile: object; organization?: object }): Promise<void> {
    await this.saving.send(async () => {
      if (!(await this.waiting.send(this.web.editOrgProfile(change, 'edit-profile')))) return;
      if (this.section() === 'documents') {
        this.proofs.isUnsent = false;
        await this.proofs.creditPull.afterSubmit();
      } else {
        this.details.markSaved();
        this.photos.markSaved();
      }
      this.saveDraft();
      // Forms on other pages take their initial values from the stored business.
      void this.auth.getOrgProfile().catch(() => undefined);
      // The user may have left while the credit check was running, and isn't taken back then.
      if (!this.waiting.isDestroyed) await this.openBusinessPage();
    });
  }

  // Pictures

  pickImage(): void {
    void this.photos.pickImage(() => undefined);
  }
  profileCover(): void {
    this._aws.triggerTraderEvent(TraderEventType.Upload_profile_image, { sourcePage: 'Profile Page', buttonName: 'Upload Cover Image' });
    if (this.auth.hasToken()) void this.photos.profileCover();
    else void this.nav.navigateForward(`/${routingURL.LoginPage}`);
  }
  /** Picks and uploads the organisation's picture, which is saved with the details. */
  async uploadImage(): Promise<void> {
    if (this.uploading.isBusy()) return;
    const picture = await this.util.imagePickWithCrop();
    if (!picture) return;
    await this.uploading.send(async () => {
      const upload = this.pictures.read(picture).then(read => this.util.uploadBase64File(read));
      void this.util.presentToast(translate('Upload in progress...'), upload);
      const { mediaId: media_id } = await upload;
      this.details.businessprofileForm.patchValue({ business_image: [{ type: 'display_picture', media_id }] });
    });
  }
}

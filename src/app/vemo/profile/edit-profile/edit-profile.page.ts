import { Component, computed, ElementRef, inject, type OnDestroy, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { defer, EMPTY, map, tap } from 'rxjs';
import { businessPage } from '@app/core/address';
import { AuthService } from '@app/auth/auth.service';
import type { Leavable } from '@app/auth/guard/confirmation.guard';
import { CreditPull } from '@app/common/choose-bank-name/credit-pull';
import { Draft } from '@app/core/draft';
import { Loaded } from '@app/core/loaded';
import { PagePatience } from '@app/core/patience';
import { Sending } from '@app/core/sending';
import { whenBack } from '@app/core/shown-again';
import { WayOut } from '@app/core/way-out';
import { translate } from '@app/core/words';
import { isPhone } from '@app/device/phone';
import { PictureSource } from '@app/device/picture-source';
import type { Profile } from '@app/records/people';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { PgService } from '@app/services/pg.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { isRight } from '@app/ui/first-error';
import { BusinessDetails, type BusinessFields } from '@app/vemo/business-editor/business-details';
import { BusinessPhotos } from '@app/vemo/business-editor/business-photos';
import { refusedChange } from '@app/vemo/business-editor/refused-change';
import { ProfileProofs } from '../proofs/profile-proofs';
import { BaseModule } from '@app/ui/base.module';
import { BusinessDetailsComponent } from '@app/vemo/business-editor/business-details.component';
import { BusinessPhotosComponent } from '@app/vemo/business-editor/business-photos.component';
import { DraftNoteComponent } from '@app/ui/draft-note.component';
import { HelpComponent } from '@app/ui/help.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { ProofListComponent } from '../proofs/proof-list.component';

type Section = 'company' | 'photos' | 'documents';

/** What was changed and not saved. Documents aren't part of it: they prove who somebody is. */
interface Typed {
  company: BusinessFields;
  photos: Partial<Profile>;
}

/** Here a business changes its own page: who it is, what it looks like, and what it can prove. */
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
  readonly home = `${routingURL.ProfileDetailPage}/${this.id}`;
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
  readonly proofs = new ProfileProofs(false);
  private readonly waiting = new PagePatience();
  readonly saving = new Sending({ say: refusedChange, waiting: this.waiting });
  /** A failed upload says so itself. */
  readonly uploading = new Sending({ isQuiet: true });
  readonly canCrop = isPhone();

  /** Without what lies unsent on the way to the next tier: a save here would publish it. */
  readonly businessDetail = new Loaded(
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
  readonly documents = new Loaded(
    () => {
      const profile = this.profileDetail();
      if (!profile?.legalTypeId) return EMPTY;
      return defer(() => this.proofs.load(profile)).pipe(map(() => this.proofs));
    },
    { params: this.profileDetail, once: true },
  );
  private readonly legalTypes = new Loaded(() => this.pg.pgBusinessTypeList());

  private readonly typed = new Draft<Typed>('EditProfilePage');
  /** The parts that show a draft. */
  readonly drafted = signal<readonly Section[]>([]);
  private readonly way = new WayOut({
    isUnsaved: () => (this.saving.isBusy() && this.isChanged) || (this.proofs.isUnsent && this.proofs.flow.isComplete),
  });

  constructor() {
    this.details.businessprofileForm.valueChanges.subscribe(() => this.keep());
    this.photos.uploadPhotosForm.valueChanges.subscribe(() => this.keep());
    // The kind of business may have been chosen meanwhile.
    whenBack(() => this.disableBusinessTypeSection && this.businessDetail.restart());
  }
  ngOnDestroy(): void {
    this.proofs.flow.leave();
  }
  canDeactivate(): Promise<boolean> {
    return this.way.mayLeave();
  }
  private get isChanged(): boolean {
    return this.details.isChanged || this.photos.isChanged;
  }
  private keep(): void {
    if (!this.businessDetail.value()) return;
    if (this.isChanged) this.typed.keep({ company: this.details.unsent(), photos: this.photos.unsent() });
    else this.typed.drop();
  }

  show(section: Section): void {
    this.section.set(section);
    void this.host.querySelector('ion-content')?.scrollToTop();
    // It was said of the other part.
    this.saving.failure.set('');
  }

  private restore(): void {
    const { company = {}, photos } = this.typed.read() ?? {};
    this.details.restore(company);
    this.photos.restore(photos);
    const drafted: Section[] = [];
    if (this.details.isChanged) drafted.push('company');
    if (this.photos.isChanged) drafted.push('photos');
    this.drafted.set(drafted);
  }
  /** Back to what others see. */
  startAgain(): void {
    const [business, section] = [this.businessDetail.value()!, this.section()];
    this.drafted.update(drafted => drafted.filter(part => part !== section));
    if (section === 'company') this.details.fill(business);
    else this.photos.fill(business.profile);
    this.keep();
  }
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

  /** Details and photos go together, or a change of the one would be left behind with the other. */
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
      isRight(form, this.host);
      return this.util.presentToast(text);
    }
    const { profile, organization } = details.change();
    await this.save({ profile: { ...profile, ...photos.change() }, organization });
  }
  async submitForm3(): Promise<void> {
    if (!this.saving.isBusy() && this.proofs.maySubmit()) await this.createOrgVerification();
  }
  private createOrgVerification(): Promise<void> {
    return this.save(this.proofs.change());
  }
  /** Then the business page shows what has become of it, under the name that it had until now. */
  private async save(change: { profile: object; organization?: object }): Promise<void> {
    await this.saving.send(async () => {
      if (!(await this.waiting.answer(this.web.editOrgProfile(change, 'edit-profile')))) return;
      if (this.section() === 'documents') {
        this.proofs.isUnsent = false;
        await this.proofs.pull.afterSubmit();
      } else for (const part of [this.details, this.photos]) part.saved();
      this.keep();
      // Forms of other pages begin with what is stored of the business.
      void this.auth.getOrgProfile().catch(() => undefined);
      const name = this.profileDetail()?.organization_id?.organization_name;
      // Whoever has left while the credit bureau was asked isn't taken back.
      if (!this.waiting.isOver) await this.nav.navigateBack(businessPage(this.id, name));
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
  /** The organisation's own picture, which goes with its details. */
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

import { Component, ElementRef, inject, type OnDestroy, signal } from '@angular/core';
import { FormArray, FormGroup } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { INDIA, MALAYSIA } from '@app/core/ids';
import { Draft } from '@app/core/draft';
import { Overlays } from '@app/core/overlays';
import { PendingRequest } from '@app/core/pending-request';
import { Sending } from '@app/core/sending';
import { serverMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { nextTierKey } from '@app/core/usage-limit';
import { PageExit } from '@app/core/page-exit';
import { translate } from '@app/core/words';
import { Outside } from '@app/device/outside';
import type { DirectorInviteRequest } from '@app/records/directors';
import type { LegalType } from '@app/records/lists';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { MalaysiaService } from '@app/services/malaysia.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { validateForm, showFirstError } from '@app/ui/first-error';
import { FORM_DIRECTIVES } from '@app/ui/forms';
import { type DirectorForm, createDirectorForm, invitationError, ownerEntry } from '../director-form';
import { BaseModule } from '@app/ui/base.module';
import { DirectorFieldsComponent } from '../director-fields.component';
import { LegalTypesComponent } from '../legal-types.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { StepsComponent } from '@app/ui/steps.component';

const PAGE = 'Onfido LegalType List Page';

interface DirectorsDraft {
  businessType?: LegalType;
  directorCount: string;
  isDirectorApplied: boolean;
  directors: ReturnType<DirectorForm['getRawValue']>[];
}

/** The business states its legal type and its directors. Each director is invited to prove their identity. */
@Component({
  selector: 'app-mp-business-type',
  imports: [BaseModule, DirectorFieldsComponent, FORM_DIRECTIVES, LegalTypesComponent, OutcomeComponent, StepsComponent],
  templateUrl: './mp-business-type.page.html',
  styles: 'form :is(h2, p) { margin-bottom: 12px; }',
})
export class MpBusinessTypePage implements OnDestroy {
  private readonly malaysia = inject(MalaysiaService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly outside = inject(Outside);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly organization = storage.record('organization');
  readonly snOrgProfile = storage.record('sn-org-profile');
  readonly userCred = storage.record('user_cred');
  /** The business is outside India, in whatever country. */
  readonly isMalaysianUser = this.organization?.organization_country?._id !== INDIA;
  readonly isInMalaysia = this.organization?.organization_country?._id === MALAYSIA;

  /** The user wanted to start the KYC or a tier upgrade, so the page explains why the legal type has to be known first. */
  readonly isForTier = inject(ActivatedRoute).snapshot.queryParams['fromPage'] === 'bcjDocumentUpload';
  readonly translate = translate;
  readonly steps = [translate('your-business'), translate('directors')];
  readonly directorsDetailForm = new FormGroup({ directors: new FormArray<DirectorForm>([]) });
  private readonly draft = new Draft<DirectorsDraft>('MpBusinessTypePage');
  readonly inviting = new Sending({
    messageFor: failure => (this.isDestroyed ? `${translate('directors')}: ` : '') + serverMessage(failure),
    waiting: new PendingRequest(),
  });
  readonly exit = new PageExit();
  readonly tabs = signal<'first_tab' | 'second_tab'>('first_tab');
  readonly businessType = signal<LegalType | undefined>(undefined);
  readonly directorCount = signal('1');
  /** The user is one of the directors, and then the first one in the form. */
  readonly isDirectorApplied = signal(true);
  private isDestroyed = false;
  /** The web page for the user's own identity check. Only businesses outside India get one. */
  private kyc_url?: string;
  /** The value of `isDirectorApplied` for which the first director was last prefilled, so that the user's later input isn't overwritten. */
  private filledFor?: boolean;

  constructor() {
    const kept = this.draft.read();
    if (kept) {
      const { directors, businessType, directorCount, isDirectorApplied } = kept;
      this.businessType.set(businessType);
      this.directorCount.set(directorCount);
      this.isDirectorApplied.set(isDirectorApplied);
      this.setCount(directors.length);
      this.directorsDetailForm.setValue({ directors });
      this.lockOwnPhone();
      this.filledFor = isDirectorApplied;
      this.tabs.set('second_tab');
    }
    this.directorsDetailForm.valueChanges.subscribe(() => this.saveDraft());
  }
  private saveDraft(): void {
    if (this.tabs() !== 'second_tab') return;
    this.draft.save({
      businessType: this.businessType(),
      directorCount: this.directorCount(),
      isDirectorApplied: this.isDirectorApplied(),
      ...this.directorsDetailForm.getRawValue(),
    });
  }
  /** A running request continues after the page is closed, and its result shows in a toast. */
  ngOnDestroy(): void {
    this.isDestroyed = true;
  }

  get directorControls(): DirectorForm[] {
    return this.directorsDetailForm.controls.directors.controls;
  }
  isOwn(place: number): boolean {
    return place === 0 && this.isDirectorApplied();
  }

  /** The user is the only director, so there is nobody to invite, and the next page starts the user's own check. */
  get isAlone(): boolean {
    return this.isDirectorApplied() && this.directorControls.length === 1;
  }

  /** Restores the type and the number of directors that the business gave before. */
  preselect(types: readonly LegalType[]): void {
    const known = types.find(type => type._id === this.snOrgProfile?.legalTypeId?._id);
    if (this.businessType() || !known) return;
    this.businessType.set(known);
    this.directorCount.set(String(this.snOrgProfile?.totalDirectorCount ?? 1));
  }

  async tabSwitch(): Promise<void> {
    this.report(TraderEventType.Select_business_type_proceed_CTA, 'Tap on Proceed');
    if (!this.businessType()) return void this.util.presentToast(translate('kindly select your business type'));
    const count = Number(this.directorCount());
    if (!count) return void this.util.presentToast(translate('Please enter the number of directors'));
    this.setCount(count);
    await this.chooseDirector();
  }
  private setCount(count: number): void {
    while (this.directorControls.length < count) this.directorsDetailForm.controls.directors.push(createDirectorForm());
    while (this.directorControls.length > count) this.directorsDetailForm.controls.directors.removeAt(-1);
  }
  private async chooseDirector(): Promise<void> {
    const answer = await this.overlays.modal<{ isDirectorApplied: boolean; goesOn: boolean }>(
      'DirectorSelectionBusinessPage',
      { isDirectorApplied: this.isDirectorApplied() },
      'sheet',
    );
    if (!answer) return;
    this.isDirectorApplied.set(answer.isDirectorApplied);
    if (!answer.goesOn) return;
    this.report(TraderEventType.Director_info_confirm_CTA, 'Tap on Add Director');
    this.prefillFirstDirector();
    this.tabs.set('second_tab');
    this.saveDraft();
  }
  private prefillFirstDirector(): void {
    const isDirectorApplied = this.isDirectorApplied();
    if (this.filledFor === isDirectorApplied) return;
    const [first] = this.directorControls;
    if (isDirectorApplied) {
      const { organization, userCred } = this;
      first.setValue({
        directorFirstName: userCred?.first_name?.[0]?.description ?? '',
        directorLastName: userCred?.last_name?.[0]?.description ?? '',
        country: organization?.organization_country ?? null,
        directorContactNum: organization?.organization_phone_number?.phone_number?.replace(/\s/g, '') ?? '',
        directorEmailId: this.snOrgProfile?.organization_id?.organization_email?.email ?? '',
      });
      this.lockOwnPhone();
    } else if (this.filledFor) {
      first.reset();
      first.controls.directorContactNum.enable();
    }
    this.filledFor = isDirectorApplied;
  }

  /** The first director's number is the business's own, which can only be changed elsewhere. */
  private lockOwnPhone(): void {
    if (this.isDirectorApplied() && this.organization?.organization_phone_number?.phone_number)
      this.directorControls[0].controls.directorContactNum.disable();
  }

  ssmHelp(): void {
    void this.nav.navigateForward(`/${routingURL.SsmDocumentHelpSupportPage}`);
  }
  back(): void {
    if (this.tabs() === 'second_tab' && !this.inviting.isBusy()) this.tabs.set('first_tab');
    else void this.exit.leave();
  }

  /** Two directors with the same email address would receive only one invitation. */
  sameEmail(director: DirectorForm): string | null {
    const typed = (form: DirectorForm) => form.controls.directorEmailId.value.trim().toLowerCase();
    const first = this.directorControls.find(other => typed(other) && typed(other) === typed(director));
    return !first || first === director ? null : translate('each-director-own-email');
  }

  /** Invites the directors. */
  async getDirectorsDetail(): Promise<void> {
    if (this.inviting.isBusy() || !validateForm(this.directorsDetailForm, this.page)) return;
    if (this.directorControls.some(director => this.sameEmail(director))) return showFirstError(this.page);
    this.report(TraderEventType.Send_KYC_invitation_CTA, 'Tap on send kyc invitation');
    await this.inviting.send(async () => {
      const answer = await this.inviting.waiting.send(this.malaysia.inviteDirectors(this.body));
      if (!answer) return;
      const failed = invitationError(answer);
      const isRefused = answer.failesUserInvitationsList?.length === this.directorControls.length;
      if (!isRefused) this.draft.remove();
      if (this.isDestroyed) return this.notifyInvited(failed);
      if (isRefused) return this.inviting.showFailure(failed);
      this.kyc_url = answer.primaryUserInviteUrl;
      if (failed) await this.overlays.ask({ title: failed, text: translate('others-are-invited'), yes: translate('Okay') });
      await this.InvitedPopup();
    });
  }
  private notifyInvited(failed: string): void {
    this.util.isKycFormResume.next(true);
    this.util.getUserData();
    void this.util.presentToast(failed || translate(this.isAlone ? 'show-who-you-are' : 'directors-are-invited'));
  }
  private get body(): DirectorInviteRequest {
    const { isMalaysianUser } = this;
    const isDirectorApplied = this.isDirectorApplied();
    const businessType = this.businessType();
    const ownPhone = isDirectorApplied ? this.organization?.organization_phone_number : undefined;
    return {
      ownerData: this.directorControls.map((director, i) => ({
        ...ownerEntry(director, i === 0 ? ownPhone : undefined),
        isPrimaryUser: i === 0 && isMalaysianUser && isDirectorApplied,
      })),
      sendInvite: true,
      totalDirectorCount: isMalaysianUser ? Number(this.directorCount()) : businessType?.maxDirectorsCount,
      legalTypeId: businessType?._id,
      notADirector: !isDirectorApplied,
    };
  }

  private async InvitedPopup(): Promise<void> {
    const isDirectorApplied = this.isDirectorApplied();
    const who = this.isAlone ? 'alone' : isDirectorApplied;
    const starts = await this.overlays.dialog<true>('KycInvitedSuccessfullyDialogComponent', who, { disableClose: true });
    this.util.isKycFormResume.next(true);
    this.util.getUserData();
    await this.nav.navigateBack(`/${routingURL.HomePage}`);
    if (starts && isDirectorApplied) this.startOwnCheck();
  }
  private startOwnCheck(): void {
    if (this.isMalaysianUser) {
      if (!this.outside.open(this.kyc_url)) void this.util.presentToast(translate('check-link-missing'));
    } else if (this.userCred?.user_kyc_status === 'Pending') {
      void this.overlays.dialog('KycUnderVerificationDialogComponent');
    } else if (this.userCred?.user_kyc_status === 'Approved') {
      void this.util.presentToast(translate('identity-is-confirmed'));
    } else {
      void this.util.kycFormRedirection(this.businessType(), nextTierKey());
    }
  }

  private report(type: TraderEventType, buttonName: string): void {
    this._aws.triggerTraderEvent(type, { buttonName, sourcePage: PAGE });
  }
}

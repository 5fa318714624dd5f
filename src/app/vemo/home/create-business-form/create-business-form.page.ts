import { Component, type OnInit, signal } from '@angular/core';
import { Draft } from '@app/core/draft';
import { storage } from '@app/core/storage';
import type { Organization, Profile } from '@app/records/people';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { isRight } from '@app/ui/first-error';
import { BusinessDetails, type BusinessFields } from '@app/vemo/business-editor/business-details';
import { UpgradeForm } from '../upgrade-form';
import { BaseModule } from '@app/ui/base.module';
import { BusinessDetailsComponent } from '@app/vemo/business-editor/business-details.component';
import { DraftNoteComponent } from '@app/ui/draft-note.component';
import { HelpComponent } from '@app/ui/help.component';
import { OutcomeComponent } from '@app/ui/outcome.component';

/** The first step to the next tier: who the business is, where it stands and how it trades. */
@Component({
  selector: 'app-create-business-form',
  imports: [BaseModule, BusinessDetailsComponent, DraftNoteComponent, HelpComponent, OutcomeComponent],
  host: { class: 'look-silver' },
  templateUrl: './create-business-form.page.html',
})
export class CreateBusinessFormPage extends UpgradeForm implements OnInit {
  readonly details = new BusinessDetails(true);
  profileDetail?: Profile;
  businessDetail?: Organization;
  submitted = false;
  /** What was typed and never sent is back. */
  readonly isRestored = signal(false);

  private readonly typed = new Draft<BusinessFields>('CreateBusinessFormPage');

  ngOnInit(): void {
    this.details.loadTraderTypes();
    this.details.businessprofileForm.valueChanges.subscribe(() => this.typed.keep(this.details.unsent()));
    this.getUserProfile();
  }

  // Without both records a submit would empty what they hold.
  getUserProfile(): void {
    this.state.set('loading');
    this.web.getProfileDetail(storage.record('sn-org-profile')?._id ?? '').subscribe({
      next: ({ data }) => {
        this.profileDetail = data;
        this.getOrgDetail();
      },
      error: (error: unknown) => this.fail(error),
    });
  }
  getOrgDetail(): void {
    this.web.editOrganizationProfile(storage.record('organization')?._id ?? '').subscribe({
      next: ({ data }) => {
        this.businessDetail = data;
        this.fill();
        this.details.restore(this.typed.read() ?? {});
        this.isRestored.set(this.details.isChanged);
        this.state.set('ready');
      },
      error: (error: unknown) => this.fail(error),
    });
  }
  private fail(error: unknown): void {
    this.error.set(error);
    this.state.set('failed');
  }
  private fill(): void {
    const { profileDetail: profile, businessDetail: organization } = this;
    if (!profile || !organization) return;
    const [page, business] = [profile.draft_detail ?? {}, organization.draft_detail ?? {}];
    this.details.fill({ profile, organization }, { profile: page, organization: business });
  }
  startAgain(): void {
    this.typed.drop();
    this.isRestored.set(false);
    this.fill();
  }

  get isSubmitDisable(): boolean {
    return !!this.working();
  }
  async getCreateSilverBusiness(): Promise<void> {
    if (this.isSubmitDisable || this.state() !== 'ready') return;
    this.submitted = true;
    const fault = this.details.firstFault();
    if (fault) {
      isRight(this.details.businessprofileForm, this.page);
      return this.util.presentToast(fault);
    }
    await this.send('submit', this.web.editOrgProfile(this.details.change(), 'silver-profile'), () => {
      this.typed.drop();
      this.reportStep('Tap on Submit');
    });
  }

  async saveAsDraft(): Promise<void> {
    if (this.isSubmitDisable || this.state() !== 'ready') return;
    this.reportStep('Tap on Save as Draft');
    await this.submitSaveAsDraft();
  }
  private async submitSaveAsDraft(): Promise<void> {
    await this.send('draft', this.web.createSaveAsDraft(this.details.unsent()), () => this.typed.drop());
  }

  private reportStep(userAction: string): void {
    this.report(TraderEventType.Business_credibility_action, { userAction, sourcePage: 'Fill Up Form' });
  }
}

import { Component, signal } from '@angular/core';
import { tap } from 'rxjs';
import { Draft } from '@app/core/draft';
import { LoadedRecord } from '@app/core/loaded-record';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { validateForm } from '@app/ui/first-error';
import { type Business, BusinessDetails, type BusinessFields } from '@app/vemo/business-editor/business-details';
import { UpgradeForm } from '../upgrade-form';
import { BaseModule } from '@app/ui/base.module';
import { BusinessDetailsComponent } from '@app/vemo/business-editor/business-details.component';
import { DraftNoteComponent } from '@app/ui/draft-note.component';
import { HelpComponent } from '@app/ui/help.component';
import { OutcomeComponent } from '@app/ui/outcome.component';

/** The first step to the next tier: the name, the address and the trade details of the business. */
@Component({
  selector: 'app-create-business-form',
  imports: [BaseModule, BusinessDetailsComponent, DraftNoteComponent, HelpComponent, OutcomeComponent],
  host: { class: 'look-silver' },
  templateUrl: './create-business-form.page.html',
})
export class CreateBusinessFormPage extends UpgradeForm {
  readonly details = new BusinessDetails(true);
  readonly businessDetail = new LoadedRecord(
    () =>
      this.details.load().pipe(
        tap(business => {
          this.fill(business);
          this.details.restore(this.draft.read() ?? {});
          this.isRestored.set(this.details.isChanged);
        }),
      ),
    { once: true },
  );
  submitted = false;
  /** The form has unsent changes from a draft. */
  readonly isRestored = signal(false);

  private readonly draft = new Draft<BusinessFields>('CreateBusinessFormPage');

  constructor() {
    super();
    this.details.businessprofileForm.valueChanges.subscribe(() => this.draft.save(this.details.unsavedChanges()));
  }

  private fill({ profile, organization }: Business): void {
    const savedDraft = { profile: profile.draft_detail ?? {}, organization: organization.draft_detail ?? {} };
    this.details.fill({ profile, organization }, savedDraft);
  }
  startAgain(): void {
    this.draft.remove();
    this.isRestored.set(false);
    this.fill(this.businessDetail.value()!);
  }

  get isSubmitDisable(): boolean {
    return !!this.busyButton();
  }
  /** Submits the form. */
  async getCreateSilverBusiness(): Promise<void> {
    if (this.isSubmitDisable) return;
    this.submitted = true;
    const fault = this.details.firstFault();
    if (fault) {
      validateForm(this.details.businessprofileForm, this.page);
      return this.util.presentToast(fault);
    }
    await this.send('submit', this.web.editOrgProfile(this.details.editBody(), 'silver-profile'), () => {
      this.draft.remove();
      this.reportStep('Tap on Submit');
    });
  }

  async saveAsDraft(): Promise<void> {
    if (this.isSubmitDisable) return;
    this.reportStep('Tap on Save as Draft');
    await this.submitSaveAsDraft();
  }
  private async submitSaveAsDraft(): Promise<void> {
    await this.send('draft', this.web.createSaveAsDraft(this.details.draftBody()), () => this.draft.remove());
  }

  private reportStep(userAction: string): void {
    this.report(TraderEventType.Business_credibility_action, { userAction, sourcePage: 'Fill Up Form' });
  }
}

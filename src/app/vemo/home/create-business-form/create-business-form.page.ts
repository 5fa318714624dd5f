import { Component, signal } from '@angular/core';
import { tap } from 'rxjs';
import { Draft } from '@app/core/draft';
import { Loaded } from '@app/core/loaded';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { isRight } from '@app/ui/first-error';
import { type Business, BusinessDetails, type BusinessFields } from '@app/vemo/business-editor/business-details';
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
export class CreateBusinessFormPage extends UpgradeForm {
  readonly details = new BusinessDetails(true);
  readonly businessDetail = new Loaded(
    () =>
      this.details.load().pipe(
        tap(business => {
          this.fill(business);
          this.details.restore(this.typed.read() ?? {});
          this.isRestored.set(this.details.isChanged);
        }),
      ),
    { once: true },
  );
  submitted = false;
  /** What was typed and never sent is back. */
  readonly isRestored = signal(false);

  private readonly typed = new Draft<BusinessFields>('CreateBusinessFormPage');

  constructor() {
    super();
    this.details.businessprofileForm.valueChanges.subscribe(() => this.typed.keep(this.details.unsent()));
  }

  private fill({ profile, organization }: Business): void {
    const [page, business] = [profile.draft_detail ?? {}, organization.draft_detail ?? {}];
    this.details.fill({ profile, organization }, { profile: page, organization: business });
  }
  startAgain(): void {
    this.typed.drop();
    this.isRestored.set(false);
    this.fill(this.businessDetail.value()!);
  }

  get isSubmitDisable(): boolean {
    return !!this.working();
  }
  async getCreateSilverBusiness(): Promise<void> {
    if (this.isSubmitDisable) return;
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
    if (this.isSubmitDisable) return;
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

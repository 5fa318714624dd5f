import { Component, effect, inject, untracked } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { translate } from '@app/core/words';
import type { AnswerAction } from '../answers/answer-sheet.page';
import { SentAnswersPage } from '../answers/sent-answers-page';
import { isOpen } from '../answers/answer-status';
import { RequirementActions } from '../requirement-actions';
import { AnswersModule } from '../answers/answers.module';

/** Shows the proposal that the user wants to delete, and asks for confirmation at once. */
@Component({
  selector: 'app-my-proposal-detail',
  imports: [AnswersModule],
  templateUrl: '../answers/sent-answers-page.html',
  styleUrl: '../answers/sent-answers-page.scss',
})
export class MyProposalDetailPage extends SentAnswersPage {
  protected readonly pageTexts = { page: 'My Proposal Detail Page', updated: 'Quotation Cancelled' };
  readonly actions = new RequirementActions({ page: 'My Proposal Detail Page' });
  readonly answerActions: AnswerAction[] = [];
  private readonly sheets = inject(ActionSheetController);
  /** Set when the user has tapped "Delete Proposal" in the list. The confirmation then opens by itself, once. */
  private isToDelete = inject(ActivatedRoute).snapshot.queryParamMap.has('delete');

  constructor() {
    super();
    effect(() => {
      if (!this.isToDelete || !this.requirementDetail()) return;
      this.isToDelete = false;
      if (this.hasMenu) untracked(() => void this.deleteProposal());
    });
  }
  /** Only an open proposal can be deleted, and the menu has no other entry. */
  override get hasMenu(): boolean {
    return this.documents().some(isOpen);
  }
  override async postActionSheet(): Promise<void> {
    const sheet = await this.sheets.create({
      buttons: [
        { text: translate('Delete Proposal'), icon: 'trash-outline', role: 'destructive', handler: () => void this.deleteProposal() },
        { text: translate('cancel'), icon: 'close', role: 'cancel' },
      ],
    });
    await sheet.present();
  }
  async deleteProposal(): Promise<void> {
    const [proposal] = this.documents();
    if (!proposal) return;
    await this.withdrawProposal(proposal, 'Remove Proposal', translate('Are you sure you want to remove this proposal?'));
  }
}

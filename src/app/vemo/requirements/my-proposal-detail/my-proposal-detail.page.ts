import { Component, effect, inject, untracked } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { translate } from '@app/core/words';
import type { AnswerAction } from '../answers/answer-sheet.page';
import { AnswererDesk } from '../answers/answerer-desk';
import { isOpen } from '../answers/standing';
import { RequirementActions } from '../requirement-actions';
import { DeskPartsModule } from '../answers/desk-parts.module';

/** The requirement behind one's own proposal, from where the proposal can be removed. */
@Component({
  selector: 'app-my-proposal-detail',
  imports: [DeskPartsModule],
  templateUrl: '../../requirements/answers/answerer-desk.html',
  styleUrl: '../../requirements/answers/answerer-desk.scss',
})
export class MyProposalDetailPage extends AnswererDesk {
  protected readonly values = { page: 'My Proposal Detail Page', updated: 'Quotation Cancelled' };
  readonly actions = new RequirementActions({ page: 'My Proposal Detail Page' });
  readonly steps: AnswerAction[] = [];
  private readonly sheets = inject(ActionSheetController);
  /** Whoever comes to remove it is asked at once, and once. */
  private isToRemove = inject(ActivatedRoute).snapshot.queryParamMap.has('remove');

  constructor() {
    super();
    effect(() => {
      if (!this.isToRemove || !this.requirementDetail()) return;
      this.isToRemove = false;
      if (this.hasMenu) untracked(() => void this.deleteProposal());
    });
  }
  /** What is decided can't be removed any more. */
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

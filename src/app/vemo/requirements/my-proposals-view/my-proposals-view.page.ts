import { Component } from '@angular/core';
import { translate } from '@app/core/words';
import type { SalesDocumentRecord } from '@app/records/market';
import type { AnswerAction } from '../answers/answer-sheet.page';
import { SentAnswersPage } from '../answers/sent-answers-page';
import { isOpen } from '../answers/answer-status';
import { RequirementActions } from '../requirement-actions';
import { saveAsNextDraft } from '../send-proposal-create/proposal-draft';
import { AnswersModule } from '../answers/answers.module';

const PAGE = 'My Proposal View Page';

/** The user's own proposal for another business's demand, and its status. */
@Component({
  selector: 'app-my-proposals-view',
  imports: [AnswersModule],
  templateUrl: '../answers/sent-answers-page.html',
  styleUrl: '../answers/sent-answers-page.scss',
})
export class MyProposalsViewPage extends SentAnswersPage {
  protected readonly pageTexts = { page: PAGE, updated: 'Quotes Status Updated', withdrawn: 'Quotation Cancelled' };
  readonly actions = new RequirementActions({ page: PAGE });

  get answerActions(): AnswerAction[] {
    const [proposal] = this.documents();
    if (proposal?.status === 'Rejected' && !this.isClosed)
      return [{ label: translate('send-another-proposal'), run: () => this.sendAnother(proposal) }];
    if (proposal?.status === 'Ordered')
      return [{ label: translate('orders-received'), run: () => this.nav.navigateForward('/order-received') }];
    if (!proposal || !isOpen(proposal) || this.isRequirementDeleted) return [];
    return [{ label: translate('withdraw-proposal'), run: () => this.proposalReject(proposal), isWithdrawal: true }];
  }
  private sendAnother(rejected: SalesDocumentRecord): Promise<void> {
    saveAsNextDraft(rejected, this.id);
    return this.answerAgain();
  }
  async proposalReject(proposal: SalesDocumentRecord): Promise<void> {
    this.report('Withdraw', { sourcePage: PAGE });
    await this.withdrawProposal(proposal, 'Are you sure, do you want to withdraw this proposal? ');
  }
}

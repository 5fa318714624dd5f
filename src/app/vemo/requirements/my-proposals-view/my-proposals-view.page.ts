import { Component } from '@angular/core';
import { translate } from '@app/core/words';
import type { SalesDocumentRecord } from '@app/records/market';
import type { AnswerAction } from '../answers/answer-sheet.page';
import { AnswererDesk } from '../answers/answerer-desk';
import { isOpen } from '../answers/standing';
import { RequirementActions } from '../requirement-actions';
import { keepForNext } from '../send-proposal-create/next-proposal';
import { DeskPartsModule } from '../answers/desk-parts.module';

const PAGE = 'My Proposal View Page';

/** One's own proposal for what another business wants to buy, and what became of it. */
@Component({
  selector: 'app-my-proposals-view',
  imports: [DeskPartsModule],
  templateUrl: '../answers/answerer-desk.html',
  styleUrl: '../answers/answerer-desk.scss',
})
export class MyProposalsViewPage extends AnswererDesk {
  protected readonly values = { page: PAGE, updated: 'Quotes Status Updated', withdrawn: 'Quotation Cancelled' };
  readonly actions = new RequirementActions({ page: PAGE });

  get steps(): AnswerAction[] {
    const [proposal] = this.documents();
    if (proposal?.status === 'Rejected' && !this.isClosed)
      return [{ label: translate('send-another-proposal'), run: () => this.sendAnother(proposal) }];
    if (proposal?.status === 'Ordered')
      return [{ label: translate('orders-received'), run: () => this.nav.navigateForward('/order-received') }];
    if (!proposal || !isOpen(proposal) || this.isGone) return [];
    return [{ label: translate('withdraw-proposal'), run: () => this.proposalReject(proposal), isWayBack: true }];
  }
  private sendAnother(rejected: SalesDocumentRecord): Promise<void> {
    keepForNext(rejected, this.id);
    return this.answerAgain();
  }
  async proposalReject(proposal: SalesDocumentRecord): Promise<void> {
    this.report('Withdraw', { sourcePage: PAGE });
    await this.withdrawProposal(proposal, 'Are you sure, do you want to withdraw this proposal? ');
  }
}

import { Component, signal } from '@angular/core';
import { translate } from '@app/core/words';
import type { SalesDocumentRecord } from '@app/records/market';
import type { AnswerAction } from '../answers/answer-sheet.page';
import { ReceivedAnswersPage } from '../answers/received-answers-page';
import { isOpen } from '../answers/answer-status';
import { AnswersModule } from '../answers/answers.module';

/** The proposals for a demand of the user's own business. The owner compares, accepts and orders here. */
@Component({
  selector: 'app-my-requirements-detail',
  imports: [AnswersModule],
  templateUrl: '../../requirements/answers/received-answers-page.html',
  styleUrl: '../../requirements/answers/received-answers-page.scss',
})
export class MyRequirementsDetailPage extends ReceivedAnswersPage {
  protected readonly pageTexts = {
    page: 'Proposal Detail Page',
    updated: 'Quotes Status Updated',
  };
  readonly actions = this.createActions(this.pageTexts.page);
  readonly answersTab = 'proposals';
  override readonly canSort = true;
  readonly selectedTab = signal('proposals');

  override ionViewWillEnter(): void {
    this.selectedTab.set('proposals');
    super.ionViewWillEnter();
  }

  protected actionsOf(proposal: SalesDocumentRecord): AnswerAction[] {
    const order = { label: translate('place-order'), run: () => this.placeOrder(proposal) };
    if (isOpen(proposal)) {
      const rows = this.answers.rows();
      const canRejectOthers = this.count > rows.length || rows.some(other => other !== proposal && isOpen(other));
      return [
        { label: translate('reject'), run: () => this.proposalReject(proposal), hasConfirmation: true },
        // Without a status, the proposal may have been accepted.
        ...(proposal.status ? [] : [order]),
        { label: this.acceptText(proposal), run: rejectAll => this.proposalAccept(proposal, rejectAll), canRejectOthers },
      ];
    }
    if (proposal.status === 'Ordered') return [{ label: translate('orders-placed'), run: () => this.nav.navigateForward('/order-placed') }];
    if (proposal.status !== 'Accepted') return [];
    return [
      { label: translate('withdraw-acceptance'), run: () => this.proposalWithdraw(proposal), hasConfirmation: true },
      { label: translate('order-step-by-step'), run: () => this.omsOrderCreate(proposal) },
      order,
    ];
  }
  async proposalReject(proposal: SalesDocumentRecord): Promise<void> {
    this.report('Reject', { sourcePage: this.pageTexts.page });
    const title = 'Are you sure, do you want to reject this proposal? ';
    await this.decide(proposal, { status: 'Rejected', title, text: translate('rejecting-one') });
  }
  proposalWithdraw(proposal: SalesDocumentRecord): Promise<void> {
    return this.withdrawAcceptance(proposal, 'Are you sure, do you want to withdraw this proposal? ');
  }
}

import { Component, signal } from '@angular/core';
import { translate } from '@app/core/words';
import type { SalesDocumentRecord } from '@app/records/market';
import type { AnswerAction } from '../answers/answer-sheet.page';
import { OwnerDesk } from '../answers/owner-desk';
import { isOpen } from '../answers/standing';
import { DeskPartsModule } from '../answers/desk-parts.module';

/** What other businesses offer to a requirement of one's own. Here the owner compares, accepts and orders. */
@Component({
  selector: 'app-my-requirements-detail',
  imports: [DeskPartsModule],
  templateUrl: '../../requirements/answers/owner-desk.html',
  styleUrl: '../../requirements/answers/owner-desk.scss',
})
export class MyRequirementsDetailPage extends OwnerDesk {
  protected readonly values = {
    page: 'Proposal Detail Page',
    updated: 'Quotes Status Updated',
  };
  readonly actions = this.ownerOf(this.values.page);
  readonly answersTab = 'proposals';
  override readonly canSort = true;
  readonly type = signal('proposals');

  override ionViewWillEnter(): void {
    this.type.set('proposals');
    super.ionViewWillEnter();
  }

  protected actionsOf(proposal: SalesDocumentRecord): AnswerAction[] {
    if (isOpen(proposal)) {
      const rows = this.answers.rows();
      const hasRivals = this.count > rows.length || rows.some(other => other !== proposal && isOpen(other));
      return [
        { label: translate('reject'), run: () => this.proposalReject(proposal), asksFirst: true },
        { label: this.acceptText(proposal), run: rejectAll => this.proposalAccept(proposal, rejectAll), hasRivals },
      ];
    }
    if (proposal.status === 'Ordered') return [{ label: translate('orders-placed'), run: () => this.nav.navigateForward('/order-placed') }];
    if (proposal.status !== 'Accepted') return [];
    return [
      { label: translate('withdraw-acceptance'), run: () => this.proposalWithdraw(proposal), asksFirst: true },
      { label: translate('order-step-by-step'), run: () => this.omsOrderCreate(proposal) },
      { label: translate('place-order'), run: () => this.placeOrder(proposal) },
    ];
  }
  async proposalReject(proposal: SalesDocumentRecord): Promise<void> {
    this.report('Reject', { sourcePage: this.values.page });
    const title = 'Are you sure, do you want to reject this proposal? ';
    await this.decide(proposal, { status: 'Rejected', title, text: translate('rejecting-one') });
  }
  proposalWithdraw(proposal: SalesDocumentRecord): Promise<void> {
    return this.takeBack(proposal, 'Are you sure, do you want to withdraw this proposal? ');
  }
}

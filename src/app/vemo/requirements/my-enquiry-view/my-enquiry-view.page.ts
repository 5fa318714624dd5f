import { Component } from '@angular/core';
import { translate } from '@app/core/words';
import type { SalesDocumentRecord } from '@app/records/market';
import type { AnswerAction } from '../answers/answer-sheet.page';
import { AnswererDesk } from '../answers/answerer-desk';
import { isOpen } from '../answers/standing';
import { RequirementActions } from '../requirement-actions';
import { DeskPartsModule } from '../answers/desk-parts.module';

const PAGE = 'My Enquiry View Page';

/** One's own enquiry about what another business sells, and the quotation that it got. Here the buyer decides and orders. */
@Component({
  selector: 'app-my-enquiry-view',
  imports: [DeskPartsModule],
  templateUrl: '../answers/answerer-desk.html',
  styleUrl: '../answers/answerer-desk.scss',
})
export class MyEnquiryViewPage extends AnswererDesk {
  protected readonly values = { page: PAGE, updated: 'Quotes Status Updated' };
  readonly actions = new RequirementActions({ page: PAGE });

  get steps(): AnswerAction[] {
    const [latest] = this.documents();
    if (this.isGone) return [];
    if (latest?.status === 'Accepted')
      return [
        { label: translate('withdraw-acceptance'), run: () => this.proposalDelete(latest) },
        { label: translate('place-order'), run: () => this.placeOrder(latest) },
      ];
    if (latest?.status === 'Rejected' && !this.isClosed)
      return [{ label: translate('send-another-enquiry'), run: () => this.answerAgain() }];
    if (!latest || !isOpen(latest)) return [];
    if (latest.document_type_name === 'SN-Inquiry')
      return [{ label: translate('withdraw-enquiry'), run: () => this.proposalDelete(latest), isWayBack: true }];
    return [
      { label: translate('reject'), run: () => this.proposalReject(latest) },
      { label: this.acceptText(latest), run: () => this.proposalAccept(latest) },
    ];
  }
  async proposalReject(quotation: SalesDocumentRecord): Promise<void> {
    this.report('Reject', { sourcePage: PAGE });
    const title = 'Are you sure, do you want to reject this quotation? ';
    await this.decide(quotation, { status: 'Rejected', title, text: translate('rejecting-quotation') });
  }
  /** Takes back what one has accepted, or an enquiry that nobody has answered yet. */
  async proposalDelete(answer: SalesDocumentRecord): Promise<void> {
    if (answer.document_type_name !== 'SN-Inquiry') return this.takeBack(answer, 'Are you sure, do you want to withdraw this quotation? ');
    await this.decide(answer, { status: 'Cancelled', title: 'withdraw-enquiry-question', text: translate('withdrawing-enquiry') });
  }
}

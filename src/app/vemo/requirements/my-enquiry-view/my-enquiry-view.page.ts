import { Component } from '@angular/core';
import { translate } from '@app/core/words';
import type { SalesDocumentRecord } from '@app/records/market';
import type { AnswerAction } from '../answers/answer-sheet.page';
import { SentAnswersPage } from '../answers/sent-answers-page';
import { isOpen } from '../answers/answer-status';
import { RequirementActions } from '../requirement-actions';
import { AnswersModule } from '../answers/answers.module';

const PAGE = 'My Enquiry View Page';

/** The user's own enquiry about another business's offer, with the quotation for it. The buyer accepts the quotation and orders here. */
@Component({
  selector: 'app-my-enquiry-view',
  imports: [AnswersModule],
  templateUrl: '../answers/sent-answers-page.html',
  styleUrl: '../answers/sent-answers-page.scss',
})
export class MyEnquiryViewPage extends SentAnswersPage {
  protected readonly pageTexts = { page: PAGE, updated: 'Quotes Status Updated' };
  readonly actions = new RequirementActions({ page: PAGE });

  override get title(): string {
    return 'your-enquiry';
  }
  get answerActions(): AnswerAction[] {
    const [latest] = this.documents();
    if (latest?.status === 'Ordered') return [{ label: translate('orders-placed'), run: () => this.nav.navigateForward('/order-placed') }];
    if (this.isRequirementDeleted) return [];
    if (latest?.status === 'Accepted')
      return [
        { label: translate('withdraw-acceptance'), run: () => this.proposalDelete(latest) },
        { label: translate('place-order'), run: () => this.placeOrder(latest) },
      ];
    if (latest?.status === 'Rejected' && !this.isClosed)
      return [{ label: translate('send-another-enquiry'), run: () => this.answerAgain() }];
    if (!latest || !isOpen(latest)) return [];
    if (latest.document_type_name === 'SN-Inquiry')
      return [{ label: translate('withdraw-enquiry'), run: () => this.proposalDelete(latest), isWithdrawal: true }];
    return [
      { label: translate('reject'), run: () => this.proposalReject(latest) },
      // Without a status, the quotation may have been accepted.
      ...(latest.status ? [] : [{ label: translate('place-order'), run: () => this.placeOrder(latest) }]),
      { label: this.acceptText(latest), run: () => this.proposalAccept(latest) },
    ];
  }
  async proposalReject(quotation: SalesDocumentRecord): Promise<void> {
    this.report('Reject', { sourcePage: PAGE });
    const title = 'Are you sure, do you want to reject this quotation? ';
    await this.decide(quotation, { status: 'Rejected', title, text: translate('rejecting-quotation') });
  }
  /** Withdraws an acceptance, or an enquiry that has no quotation yet. */
  async proposalDelete(answer: SalesDocumentRecord): Promise<void> {
    if (answer.document_type_name !== 'SN-Inquiry')
      return this.withdrawAcceptance(answer, 'Are you sure, do you want to withdraw this quotation? ');
    await this.decide(answer, { status: 'Cancelled', title: 'withdraw-enquiry-question', text: translate('withdrawing-enquiry') });
  }
}

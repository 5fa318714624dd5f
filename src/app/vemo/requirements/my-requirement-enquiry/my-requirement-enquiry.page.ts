import { Component, signal } from '@angular/core';
import { translate } from '@app/core/words';
import type { SalesDocumentRecord } from '@app/records/market';
import type { AnswerAction } from '../answers/answer-sheet.page';
import { ReceivedAnswersPage } from '../answers/received-answers-page';
import { isOpen } from '../answers/answer-status';
import { saveAsNextDraft } from '../send-proposal-create/proposal-draft';
import { AnswersModule } from '../answers/answers.module';

/** The enquiries about an offer of the user's own business. The owner replies with quotations here. */
@Component({
  selector: 'app-my-requirement-enquiry',
  imports: [AnswersModule],
  templateUrl: '../answers/received-answers-page.html',
  styleUrl: '../answers/received-answers-page.scss',
})
export class MyRequirementEnquiryPage extends ReceivedAnswersPage {
  protected readonly pageTexts = {
    page: 'Enquiry Detail Page',
    updated: 'Quotation Updated',
  };
  readonly actions = this.createActions(this.pageTexts.page, 'Once closed you will not receive any enquiry for this demand.');
  readonly answersTab = 'enquires';
  readonly selectedTab = signal('enquires');

  protected actionsOf(answer: SalesDocumentRecord): AnswerAction[] {
    if (!isOpen(answer) || !answer._id) return [];
    return answer.document_type_name === 'SN-Inquiry'
      ? [{ label: translate('send-quotation'), run: () => this.processEnquiry(answer) }]
      : [{ label: translate('withdraw-quotation'), run: () => this.proposalReject(answer), hasConfirmation: true, isWithdrawal: true }];
  }
  async processEnquiry(enquiry: SalesDocumentRecord): Promise<void> {
    if (enquiry.document_type_name !== 'SN-Inquiry') return;
    const form = { id: this.id, enquiry_id: enquiry._id, sentLate: () => this.load() };
    const sent = await this.overlays.modal<{ sended_proposal?: boolean; quotation_id?: string }>('SendProposalCreatePage', form);
    if (!sent?.sended_proposal) return;
    // The row becomes the quotation before the reload. Otherwise a tap on it would offer to answer the enquiry again.
    this.change(enquiry, { _id: sent.quotation_id ?? '', document_type_name: 'SN-Estimation' });
    this.load();
  }
  async proposalReject(quotation: SalesDocumentRecord): Promise<void> {
    this.report('Withdraw', { sourcePage: this.pageTexts.page });
    const title = 'Are you sure, do you want to withdraw this quotation? ';
    const isWithdrawn = await this.decide(quotation, { status: 'Cancelled', title, text: translate('withdrawing-quotation') });
    if (isWithdrawn) saveAsNextDraft(quotation, this.id, quotation.organization_id?._id);
  }
}

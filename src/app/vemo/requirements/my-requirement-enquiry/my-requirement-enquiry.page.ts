import { Component, signal } from '@angular/core';
import { translate } from '@app/core/words';
import type { SalesDocumentRecord } from '@app/records/market';
import type { AnswerAction } from '../answers/answer-sheet.page';
import { OwnerDesk } from '../answers/owner-desk';
import { isOpen } from '../answers/standing';
import { keepForNext } from '../send-proposal-create/next-proposal';
import { DeskPartsModule } from '../answers/desk-parts.module';

/** Who asks about something that one's own business sells. Here the owner answers with quotations. */
@Component({
  selector: 'app-my-requirement-enquiry',
  imports: [DeskPartsModule],
  templateUrl: '../answers/owner-desk.html',
  styleUrl: '../answers/owner-desk.scss',
})
export class MyRequirementEnquiryPage extends OwnerDesk {
  protected readonly values = {
    page: 'Enquiry Detail Page',
    updated: 'Quotation Updated',
  };
  readonly actions = this.ownerOf(this.values.page, 'Once closed you will not receive any enquiry for this demand.');
  readonly answersTab = 'enquires';
  readonly type = signal('enquires');

  protected actionsOf(answer: SalesDocumentRecord): AnswerAction[] {
    if (!isOpen(answer) || !answer._id) return [];
    return answer.document_type_name === 'SN-Inquiry'
      ? [{ label: translate('send-quotation'), run: () => this.processEnquiry(answer) }]
      : [{ label: translate('withdraw-quotation'), run: () => this.proposalReject(answer), asksFirst: true, isWayBack: true }];
  }
  async processEnquiry(enquiry: SalesDocumentRecord): Promise<void> {
    if (enquiry.document_type_name !== 'SN-Inquiry') return;
    const form = { id: this.id, enquiry_id: enquiry._id, sentLate: () => this.load() };
    const sent = await this.overlays.modal<{ sended_proposal?: boolean; quotation_id?: string }>('SendProposalCreatePage', form);
    if (!sent?.sended_proposal) return;
    // The quotation takes the enquiry's place at once: whoever opens the row now decides on what they have just sent.
    this.change(enquiry, { _id: sent.quotation_id ?? '', document_type_name: 'SN-Estimation' });
    this.load();
  }
  async proposalReject(quotation: SalesDocumentRecord): Promise<void> {
    this.report('Withdraw', { sourcePage: this.values.page });
    const title = 'Are you sure, do you want to withdraw this quotation? ';
    const isWithdrawn = await this.decide(quotation, { status: 'Cancelled', title, text: translate('withdrawing-quotation') });
    if (isWithdrawn) keepForNext(quotation, this.id, quotation.organization_id?._id);
  }
}

import { computed, Directive, effect, untracked } from '@angular/core';
import { map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { phoneText } from '@app/core/phone-text';
import { logoOf } from '@app/core/pictures';
import { isUsedUp } from '@app/core/usage-limit';
import { translate } from '@app/core/words';
import type { RequirementRecord, SalesDocumentRecord } from '@app/records/market';
import { routingURL } from '@app/services/routing-navigation.modal';
import { RequirementActions } from '../requirement-actions';
import { saveAsNextDraft } from '../send-proposal-create/proposal-draft';
import type { AnswerAction } from './answer-sheet.page';
import { RequirementAnswersPage } from './requirement-answers-page';
import { type AnswerStatus, answerStatus } from './answer-status';

/** The page of a requirement of another business, for a business that has sent a proposal or an enquiry for it. */
@Directive()
export abstract class SentAnswersPage extends RequirementAnswersPage {
  readonly listPage = routingURL.MyProposalListPage;
  readonly loadedRequirement: LoadedRecord<RequirementRecord> = new LoadedRecord(() =>
    this.requirements.getRequirementDetail(this.id).pipe(map(({ data }) => data)),
  );
  readonly requirementDetail = this.loadedRequirement.value;
  /** The actions on the requirement itself, such as a chat with its owner. */
  abstract readonly actions: RequirementActions;
  get title(): string {
    return 'requirement';
  }
  get hasMenu(): boolean {
    return false;
  }

  constructor() {
    super();
    effect(() => this.isOwner && untracked(() => this.redirectOwner()));
  }
  ionViewWillLeave(): void {
    // The user may have started a chat here, which counts against the allowance, so the stored allowance is refreshed.
    this.util.getBucketDetails();
  }
  protected load(): void {
    this.loadedRequirement.reload();
  }
  doRefresh(): void {
    this.loadedRequirement.restart();
  }
  /** Redirects the owner to their own page of the requirement. */
  private redirectOwner(): void {
    const ownersPage = routingURL[this.isDemand ? 'MyRequirementsDetailPage' : 'MyRequirementEnquiryPage'];
    void this.nav.navigateForward([`/${ownersPage}`, this.id], { replaceUrl: true, animated: false });
  }

  /** The user's proposal or enquiry and the owner's quotations, the newest first. */
  readonly documents = computed((): SalesDocumentRecord[] => {
    const { proposal, quotations } = this.requirementDetail() ?? {};
    const all = [...(quotations ?? []), ...(proposal ? [proposal] : [])];
    return all.sort((a, b) => (b.created_at ?? '').localeCompare(a.created_at ?? ''));
  });
  protected change({ _id }: SalesDocumentRecord, changes: Partial<SalesDocumentRecord>): void {
    const withChanges = (answer: SalesDocumentRecord) => (answer._id === _id ? { ...answer, ...changes } : answer);
    this.requirementDetail.update(
      requirement =>
        requirement && {
          ...requirement,
          proposal: requirement.proposal && withChanges(requirement.proposal),
          quotations: requirement.quotations?.map(withChanges),
        },
    );
  }
  titleOf({ document_type_name }: SalesDocumentRecord): string {
    if (this.isDemand) return translate('your-proposal');
    return translate(document_type_name === 'SN-Inquiry' ? 'your-enquiry' : 'quotation');
  }
  /** Only the newest document has a status. An enquiry below its quotation is answered, so its own status would mislead. */
  statusOf(answer: SalesDocumentRecord): AnswerStatus | undefined {
    if (answer !== this.documents()[0]) return undefined;
    return answerStatus(answer, false, this.isDemand, this.isRequirementDeleted);
  }
  /** The buttons of the page, the primary one last. */
  abstract get answerActions(): AnswerAction[];
  async postActionSheet(): Promise<void> {
    // Empty, since a page has no menu unless it overrides `hasMenu`.
  }

  readonly logoOf = logoOf;
  get phone(): string {
    return phoneText(this.requirementDetail()?.contact_number);
  }
  profileDetail(): void {
    const requirement = this.requirementDetail();
    if (requirement) this.openBusiness(requirement);
  }
  /**
   * Withdraws a proposal after a confirmation, which shows `question` before the consequences. The next proposal starts with the same
   * terms.
   */
  protected async withdrawProposal(proposal: SalesDocumentRecord, title: string, question = ''): Promise<void> {
    const consequence = isUsedUp('sending_a_proposal_enquiry') ? 'withdrawing-last-proposal' : 'withdrawing-proposal';
    const text = `${question} ${translate(consequence)}`.trim();
    if (await this.decide(proposal, { status: 'Cancelled', title, text })) saveAsNextDraft(proposal, this.id);
  }
  /** Opens the form for a new proposal or enquiry, after the last one was withdrawn or rejected. */
  async answerAgain(): Promise<void> {
    const requirement = this.requirementDetail();
    if (!requirement) return;
    // If the service still counts the old one as sent, this page would only lead to itself.
    await this.actions.answer({ ...requirement, sended_proposal: false, sended_inquiry: false });
    this.load();
  }
}

import { computed, Directive, effect, untracked } from '@angular/core';
import { map } from 'rxjs';
import { Loaded } from '@app/core/loaded';
import { phoneText } from '@app/core/phone-text';
import { logoOf } from '@app/core/pictures';
import { isUsedUp } from '@app/core/usage-limit';
import { translate } from '@app/core/words';
import type { RequirementRecord, SalesDocumentRecord } from '@app/records/market';
import { routingURL } from '@app/services/routing-navigation.modal';
import { RequirementActions } from '../requirement-actions';
import { keepForNext } from '../send-proposal-create/next-proposal';
import type { AnswerAction } from './answer-sheet.page';
import { RequirementDesk } from './requirement-desk';
import { type Standing, standingOf } from './standing';

/** The page of a requirement of another business that one's own has answered. */
@Directive()
export abstract class AnswererDesk extends RequirementDesk {
  readonly list = routingURL.MyProposalListPage;
  readonly requirement: Loaded<RequirementRecord> = new Loaded(() =>
    this.requirements.getRequirementDetail(this.id).pipe(map(({ data }) => data)),
  );
  readonly requirementDetail = this.requirement.value;
  /** For what else can be done with the requirement. */
  abstract readonly actions: RequirementActions;
  get hasMenu(): boolean {
    return false;
  }

  constructor() {
    super();
    effect(() => this.isOwner && untracked(() => this.leadOwner()));
  }
  ionViewWillLeave(): void {
    // A chat may have used up the allowance for new ones.
    this.util.getBucketDetails();
  }
  protected load(): void {
    this.requirement.renew();
  }
  doRefresh(): void {
    this.requirement.restart();
  }
  /** Accepting, closing and deleting are the owner's, on their own desk. */
  private leadOwner(): void {
    const desk = routingURL[this.buys ? 'MyRequirementsDetailPage' : 'MyRequirementEnquiryPage'];
    void this.nav.navigateForward([`/${desk}`, this.id], { replaceUrl: true, animated: false });
  }

  /** What both sides have written, the newest first. */
  readonly documents = computed((): SalesDocumentRecord[] => {
    const { proposal, quotations } = this.requirementDetail() ?? {};
    return [...(quotations ?? []), ...(proposal ? [proposal] : [])];
  });
  protected change({ _id }: SalesDocumentRecord, how: Partial<SalesDocumentRecord>): void {
    const now = (answer: SalesDocumentRecord) => (answer._id === _id ? { ...answer, ...how } : answer);
    this.requirementDetail.update(
      requirement =>
        requirement && {
          ...requirement,
          proposal: requirement.proposal && now(requirement.proposal),
          quotations: requirement.quotations?.map(now),
        },
    );
  }
  titleOf({ document_type_name }: SalesDocumentRecord): string {
    if (this.buys) return translate('your-proposal');
    return translate(document_type_name === 'SN-Inquiry' ? 'your-enquiry' : 'quotation');
  }
  /** An enquiry that was answered stands below its quotation, and nobody's turn is told by it any more. */
  standing(answer: SalesDocumentRecord): Standing | undefined {
    if (answer !== this.documents()[0]) return undefined;
    return standingOf(answer, false, this.buys, this.isGone);
  }
  /** What can be done next, the next step last. */
  abstract get steps(): AnswerAction[];
  async postActionSheet(): Promise<void> {
    // Only where the page has a menu.
  }

  readonly logoOf = logoOf;
  get phone(): string {
    return phoneText(this.requirementDetail()?.contact_number);
  }
  profileDetail(): void {
    const requirement = this.requirementDetail();
    if (requirement) this.openBusiness(requirement);
  }
  /** Asks first, `question` before what follows from it. What the proposal said is kept for the next one. */
  protected async withdrawProposal(proposal: SalesDocumentRecord, title: string, question = ''): Promise<void> {
    const follows = isUsedUp('sending_a_proposal_enquiry') ? 'withdrawing-last-proposal' : 'withdrawing-proposal';
    const text = `${question} ${translate(follows)}`.trim();
    if (await this.decide(proposal, { status: 'Cancelled', title, text })) keepForNext(proposal, this.id);
  }
  /** Writes a new answer once the one before is withdrawn. */
  async answerAgain(): Promise<void> {
    const requirement = this.requirementDetail();
    if (!requirement) return;
    await this.actions.answer(requirement);
    this.load();
  }
}

import { Directive, inject, signal, type WritableSignal } from '@angular/core';
import { EMPTY, map, type Observable, tap } from 'rxjs';
import { Poller } from '@app/core/poller';
import { PagedList } from '@app/core/paged-list';
import { phoneText } from '@app/core/phone-text';
import { logoOf } from '@app/core/pictures';
import { serverMessage } from '@app/core/server-message';
import { translate } from '@app/core/words';
import { WholeList } from '@app/core/whole-list';
import type { UncountedPage, Paging } from '@app/records/lists';
import type { RequirementRecord, RequirementThread, SalesDocumentRecord } from '@app/records/market';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UsageGate } from '@app/services/usage-gate.service';
import { RequirementActions } from '../requirement-actions';
import type { AnswerAction } from './answer-sheet.page';
import { RequirementAnswersPage } from './requirement-answers-page';
import { type AnswerStatus, answerStatus } from './answer-status';

const LIMIT = 10;

/** The owner's page of a requirement: the proposals or enquiries of other businesses, and the chats about it. */
@Directive()
export abstract class ReceivedAnswersPage extends RequirementAnswersPage {
  /** The name of the tab with the proposals or enquiries. The other tab has the chats. */
  abstract readonly answersTab: string;
  abstract readonly selectedTab: WritableSignal<string>;
  readonly canSort: boolean = false;
  readonly listPage = routingURL.MyRequirementsListPage;
  readonly requirementDetail = signal<RequirementRecord | undefined>(undefined);
  readonly filterData = signal<string | undefined>(undefined);
  /** What the owner can do with the requirement itself. */
  abstract readonly actions: RequirementActions;
  /** Creates `actions`. `closingWarning`: the consequence that the confirmation names before the owner closes the requirement. */
  protected createActions(page: string, closingWarning?: string): RequirementActions {
    const leave = (_: unknown, isHere: boolean) => isHere && void this.nav.navigateBack(`/${routingURL.MyRequirementsListPage}`);
    const deleteQuestion = { yes: translate('delete') };
    const closedToast = 'Closed Status Successfully';
    return new RequirementActions({
      page,
      requirement: () => this.requirementDetail,
      closingWarning,
      deleteQuestion,
      closedToast,
      sheetEntries: () => ['fit', 'close', 'delete'],
      onClosed: leave,
      onDeleted: leave,
    });
  }

  private readonly gate = inject(UsageGate);
  readonly answers = new PagedList<SalesDocumentRecord>(part => this.getMyRequirementDetail(part), LIMIT);
  /** Loads each time the requirement itself has loaded. */
  readonly chatList = new WholeList<RequirementThread>(() => this.requirements.getRequirementMessage(this.id)).waitForRestart();

  /** Polls for the first answer while the list is still empty. */
  private readonly answerPoller = new Poller({
    request: () => {
      const isWaiting = this.answers.isEmpty && !this.isClosed;
      return isWaiting ? this.requirements.getMyRequirementDetail(this.id).pipe(map(({ data }) => data.answers?.[0])) : EMPTY;
    },
    onDecision: () => this.load(),
    every: 15_000,
  });

  ionViewWillEnter(): void {
    this.answerPoller.start();
  }
  ionViewWillLeave(): void {
    this.answerPoller.stop();
  }
  protected load(): void {
    this.answers.reload();
  }
  doRefresh(): void {
    this.requirementDetail.set(undefined);
    this.answers.restart();
  }
  private getMyRequirementDetail({ skip, limit }: Paging): Observable<UncountedPage<SalesDocumentRecord>> {
    return this.requirements.getMyRequirementDetail(this.id, this.filterData(), skip, limit).pipe(
      tap({
        next: ({ data }) => {
          if (skip) return;
          // The first page of answers also brings the requirement itself.
          this.requirementDetail.set(data);
          this.chatList.restart();
        },
        error: (failure: unknown) => {
          // Without rows, the list shows the error itself.
          if (this.answers.rows().length && !skip) void this.util.presentToast(serverMessage(failure));
        },
      }),
      map(({ data }) => ({ data: data.answers ?? [], count: data.answer_count })),
    );
  }

  async proposalFilter(): Promise<void> {
    const chosen = await this.overlays.modal<string>('ProposalFilterPage', { filterData: this.filterData() || 'recency' });
    if (chosen === undefined) return;
    this.filterData.set(chosen === 'clear' ? '' : chosen);
    this.answers.restart();
  }

  changeTab(tabName: string): void {
    this.selectedTab.set(tabName);
    this.report('FF_enquiry_type', { sourcePage: 'My Requirements Detail Page' });
  }

  chatDetail({ room_id }: RequirementThread): void {
    this.report('Chat_with_specific_thread');
    this.go('ChatDetailPage', room_id);
  }

  /** Opens a chat about this requirement with a business that has sent an answer. */
  private openChat({ organization_id }: SalesDocumentRecord): Promise<void> {
    const report = () => this.report('Chat_with_specific_thread');
    // The message names the requirement, because the list of chats doesn't.
    const message = translate(this.isDemand ? 'chat-about-proposal' : 'chat-about-enquiry', {
      title: this.requirementDetail()?.title ?? '',
    });
    return this.gate.chat(organization_id?._id ?? '', report, { message, req_id: this.id, req_type: 'sn-requirement' });
  }

  // One answer

  protected change({ _id }: SalesDocumentRecord, changes: Partial<SalesDocumentRecord>): void {
    this.answers.rows.update(rows => rows.map(row => (row._id === _id ? { ...row, ...changes } : row)));
  }
  statusOf(answer: SalesDocumentRecord): AnswerStatus {
    if (answer._id === this.changingId()) return { tone: 'info', text: translate('is-sent') };
    return answerStatus(answer, true, this.isDemand);
  }
  readonly logoOf = logoOf;

  /** The buttons for an answer, the primary one last. */
  protected abstract actionsOf(answer: SalesDocumentRecord): AnswerAction[];

  /** The button for placing the order, once the buyer has accepted a proposal but not ordered yet. */
  get orderAction(): AnswerAction | undefined {
    const agreed = this.isDemand ? this.answers.rows().find(({ status }) => status === 'Accepted') : undefined;
    return agreed && this.actionsOf(agreed).at(-1);
  }

  /** The buyer has ordered, and can now close the requirement. A seller may have more to sell, so this is never true for them. */
  get isFinished(): boolean {
    return this.isDemand && !this.isClosed && !this.orderAction && this.answers.rows().some(({ status }) => status === 'Ordered');
  }

  /** Opens an answer in full, and runs the action that the user chooses there. */
  async open(answer: SalesDocumentRecord): Promise<void> {
    const media = (answer.org_detail ?? answer.organization_id?.org_detail)?.media;
    const phone = phoneText(answer.organization_id?.organization_phone_number);
    const chosen = await this.overlays.modal<() => unknown>('AnswerSheetPage', {
      answer,
      requirement: this.requirementDetail(),
      isBuyer: this.isDemand,
      currentState: () => {
        const newest = this.answers.rows().find(({ _id }) => _id === answer._id) ?? answer;
        return { status: this.statusOf(newest), actions: this.isSending ? [] : this.actionsOf(newest) };
      },
      business: () => this.openBusiness(answer),
      picture: logoOf(answer) ? () => this.profilePreview(media) : undefined,
      chat: () => this.openChat(answer),
      call: phone ? () => this.dialPhone(phone) : undefined,
    });
    await chosen?.();
  }

  /** The number of answers. It stays known while the list reloads. */
  get count(): number {
    return this.requirementDetail()?.answer_count ?? this.answers.count();
  }
}

import { Directive, inject, signal, type WritableSignal } from '@angular/core';
import { EMPTY, map, type Observable, tap } from 'rxjs';
import { AskAgain } from '@app/core/ask-again';
import { PagedList } from '@app/core/paged-list';
import { phoneText } from '@app/core/phone-text';
import { logoOf } from '@app/core/pictures';
import { serverMessage } from '@app/core/server-message';
import { translate } from '@app/core/words';
import { WholeList } from '@app/core/whole-list';
import type { OpenPage, Paging } from '@app/records/lists';
import type { RequirementRecord, RequirementThread, SalesDocumentRecord } from '@app/records/market';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UsageGate } from '@app/services/usage-gate.service';
import { RequirementActions } from '../requirement-actions';
import type { AnswerAction } from './answer-sheet.page';
import { RequirementDesk } from './requirement-desk';
import { type Standing, standingOf } from './standing';

const LIMIT = 10;

/** The owner's page of a requirement: what other businesses answered to it, and the chats about it. */
@Directive()
export abstract class OwnerDesk extends RequirementDesk {
  /** The tab of the answers; the other one has the chats. */
  abstract readonly answersTab: string;
  abstract readonly type: WritableSignal<string>;
  readonly canSort: boolean = false;
  readonly list = routingURL.MyRequirementsListPage;
  readonly requirementDetail = signal<RequirementRecord | undefined>(undefined);
  readonly filterData = signal<string | undefined>(undefined);
  /** What the owner can do with the requirement itself. */
  abstract readonly actions: RequirementActions;
  /** `closing`: what it means for those who would answer. */
  protected ownerOf(page: string, closing?: string): RequirementActions {
    const leave = (_: unknown, isHere: boolean) => isHere && void this.nav.navigateBack(`/${routingURL.MyRequirementsListPage}`);
    const deletion = { yes: translate('delete') };
    const saysClosed = 'Closed Status Successfully';
    return new RequirementActions({
      page,
      shown: () => this.requirementDetail,
      closing,
      deletion,
      saysClosed,
      sheet: () => ['fit', 'close', 'delete'],
      closed: leave,
      deleted: leave,
    });
  }

  private readonly gate = inject(UsageGate);
  readonly answers = new PagedList<SalesDocumentRecord>(part => this.getMyRequirementDetail(part), LIMIT);
  /** Read after each answer about the requirement. */
  readonly chatList = new WholeList<RequirementThread>(() => this.requirements.getRequirementMessage(this.id)).later();

  /** The first answer may come while its owner looks at the empty list. */
  private readonly asking = new AskAgain({
    ask: () => {
      const isWaiting = this.answers.isEmpty && !this.isClosed;
      return isWaiting ? this.requirements.getMyRequirementDetail(this.id).pipe(map(({ data }) => data.answers?.[0])) : EMPTY;
    },
    decided: () => this.load(),
    every: 15_000,
  });

  ionViewWillEnter(): void {
    this.asking.start();
  }
  ionViewWillLeave(): void {
    this.asking.stop();
  }
  protected load(): void {
    this.answers.renew();
  }
  doRefresh(): void {
    this.requirementDetail.set(undefined);
    this.answers.restart();
  }
  private getMyRequirementDetail({ skip, limit }: Paging): Observable<OpenPage<SalesDocumentRecord>> {
    return this.requirements.getMyRequirementDetail(this.id, this.filterData(), skip, limit).pipe(
      tap({
        next: ({ data }) => {
          if (skip) return;
          this.requirementDetail.set(data);
          this.chatList.restart();
        },
        error: (failure: unknown) => {
          // Else the list says it in place of the answers.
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
    this.type.set(tabName);
    this.report('FF_enquiry_type', { sourcePage: 'My Requirements Detail Page' });
  }

  chatDetail({ room_id }: RequirementThread): void {
    this.report('Chat_with_specific_thread');
    this.go('ChatDetailPage', room_id);
  }

  /** A talk about this requirement, with somebody who has answered it. */
  private ask({ organization_id }: SalesDocumentRecord): Promise<void> {
    const report = () => this.report('Chat_with_specific_thread');
    // The other side may open the chat from the list of all, which doesn't name the requirement.
    const message = translate(this.buys ? 'chat-about-proposal' : 'chat-about-enquiry', { title: this.requirementDetail()?.title ?? '' });
    return this.gate.chat(organization_id?._id ?? '', report, { message, req_id: this.id, req_type: 'sn-requirement' });
  }

  // One answer

  protected change({ _id }: SalesDocumentRecord, how: Partial<SalesDocumentRecord>): void {
    this.answers.rows.update(rows => rows.map(row => (row._id === _id ? { ...row, ...how } : row)));
  }
  standing(answer: SalesDocumentRecord): Standing {
    if (answer._id === this.changing()) return { tone: 'info', text: translate('is-sent') };
    return standingOf(answer, true, this.buys);
  }
  readonly logoOf = logoOf;

  /** What the owner can do now, the next step last. */
  protected abstract actionsOf(answer: SalesDocumentRecord): AnswerAction[];

  /** The owner who buys has agreed with somebody, and the order is still to be placed. */
  get orderStep(): AnswerAction | undefined {
    const agreed = this.buys ? this.answers.rows().find(({ status }) => status === 'Accepted') : undefined;
    return agreed && this.actionsOf(agreed).at(-1);
  }

  /** The owner has ordered what they wanted. Who sells may have more of it. */
  get isFinished(): boolean {
    return this.buys && !this.isClosed && !this.orderStep && this.answers.rows().some(({ status }) => status === 'Ordered');
  }

  /** Shows all that an answer says, and does what its reader then chose. */
  async open(answer: SalesDocumentRecord): Promise<void> {
    const media = (answer.org_detail ?? answer.organization_id?.org_detail)?.media;
    const phone = phoneText(answer.organization_id?.organization_phone_number);
    const chosen = await this.overlays.modal<() => unknown>('AnswerSheetPage', {
      answer,
      requirement: this.requirementDetail(),
      pays: this.buys,
      // The next step comes last.
      now: () => {
        const newest = this.answers.rows().find(({ _id }) => _id === answer._id) ?? answer;
        return { standing: this.standing(newest), actions: this.isSending ? [] : this.actionsOf(newest) };
      },
      business: () => this.openBusiness(answer),
      picture: logoOf(answer) ? () => this.profilePreview(media) : undefined,
      chat: () => this.ask(answer),
      call: phone ? () => this.dialPhone(phone) : undefined,
    });
    await chosen?.();
  }

  /** How many have answered, also while they load again. */
  get count(): number {
    return this.requirementDetail()?.answer_count ?? this.answers.count();
  }
}

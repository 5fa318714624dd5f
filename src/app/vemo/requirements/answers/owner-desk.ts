import { Directive, inject, type OnDestroy } from '@angular/core';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { firstValueFrom, map, type Observable, tap } from 'rxjs';
import { addIcons } from '@app/core/icons';
import { PagedList } from '@app/core/paged-list';
import { firstPicture } from '@app/core/pictures';
import { serverMessage } from '@app/core/server-message';
import { translate } from '@app/core/words';
import { WholeList } from '@app/core/whole-list';
import type { Page } from '@app/records/lists';
import type { RequirementRecord, RequirementThread, SalesDocumentRecord } from '@app/records/market';
import { storage } from '@app/core/storage';
import type { RequirementsService } from '@app/services/requirements.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import close from '@icons/close.svg';
import closeCircleOutline from '@icons/close-circle-outline.svg';
import ellipsisVertical from '@icons/ellipsis-vertical.svg';
import swapVerticalOutline from '@icons/swap-vertical-outline.svg';
import type { AnswerAction } from './answer-sheet.page';
import { RequirementDesk } from './requirement-desk';
import { type Standing, standingOf } from './standing';

const LIMIT = 10;

/** The owner's page of a requirement: what other businesses answered to it, and the chats about it. */
@Directive()
export abstract class OwnerDesk extends RequirementDesk implements OnDestroy {
  /** The tab of the answers; the other one has the chats. */
  abstract readonly answersTab: string;
  abstract type: string;
  readonly canSort: boolean = false;
  /** What closing means for those who would answer. */
  protected abstract readonly closeText: string;
  private readonly sheets = inject(ActionSheetController);
  filterData?: string;

  readonly answers = new PagedList<SalesDocumentRecord>(({ skip }) => this.getMyRequirementDetail(skip), LIMIT);
  readonly chatList = new WholeList<RequirementThread>(() => this.requirements.getRequirementMessage(this.id));

  constructor() {
    super();
    addIcons({ close, closeCircleOutline, ellipsisVertical, swapVerticalOutline });
  }
  ngOnDestroy(): void {
    this.answers.stop();
    this.chatList.stop();
  }

  protected load(): void {
    this.answers.renew();
  }
  doRefresh(): void {
    this.requirementDetail = undefined;
    this.answers.restart();
  }
  private getMyRequirementDetail(skip: number): Observable<Page<SalesDocumentRecord>> {
    return this.requirements.getMyRequirementDetail(this.id, this.filterData, skip).pipe(
      tap({
        next: ({ data }) => {
          if (skip) return;
          this.requirementDetail = data;
          this.chatList.restart();
        },
        error: (failure: unknown) => {
          // Else the list says it in place of the answers.
          if (this.answers.rows.length && !skip) void this.util.presentToast(serverMessage(failure));
        },
      }),
      map(({ data }) => {
        const rows = data.answers ?? [];
        return { data: rows, count: data.answer_count ?? skip + rows.length + Number(rows.length === LIMIT) };
      }),
    );
  }

  async proposalFilter(): Promise<void> {
    const heights = { breakpoints: [0, 0.3, 0.6], initialBreakpoint: 0.6 };
    const chosen = await this.overlays.modal<string>('ProposalFilterPage', { filterData: this.filterData }, 'sheet', heights);
    if (chosen === undefined) return;
    this.filterData = chosen === 'clear' ? '' : chosen;
    this.answers.restart();
  }

  changeTab(tabName: string): void {
    this.type = tabName;
    const page = 'My Requirements Detail Page';
    this.report('FF_enquiry_type', { tabName, sourcePage: page }, {}, page);
  }

  inviteUser({ _id, requirement_type }: RequirementRecord): void {
    const { page } = this.values;
    const buttonName = requirement_type === 'Buy' ? 'Invite Exporters' : 'Invite Importers';
    this.report('Invite_requirement', { sourcePage: page, buttonName }, { requirementId: _id });
    this.go('InvitePage', _id, requirement_type);
  }
  async recommededSeller({ _id }: RequirementRecord): Promise<void> {
    await this.overlays.modal('RecommendedSellersPage', { requirement_id: _id });
  }
  myProfileDetail(requirement: RequirementRecord): void {
    this.openBusiness(requirement, {});
  }
  protected openChat(thread: RequirementThread, referenceProfile: string | null, referenceProfileId?: string): void {
    const details = { sourceProfile: storage.record('sn-org-profile')?.business_name ?? null, referenceProfile };
    const references = { referenceProfile, referenceProfileId, referenceOrganizationId: thread.room_reciptant_id };
    this.report('Chat_with_specific_thread', details, references, 'Chat List Page');
    this.go('ChatDetailPage', thread.room_id);
  }

  // The requirement itself, for its owner

  async postActionSheet(id: string, status?: string): Promise<void> {
    const sheet = await this.sheets.create({
      buttons: [
        ...(status === 'Closed'
          ? []
          : [{ text: translate('Close Demand'), icon: 'close-circle-outline', handler: () => void this.closeRequirement(id) }]),
        { text: translate('cancel'), icon: 'close', role: 'cancel' },
      ],
    });
    await sheet.present();
  }
  async closeRequirement(id: string): Promise<void> {
    const { page } = this.values;
    this.report('Close_requirement', { sourcePage: page }, {});
    const isSure = await this.overlays.ask({
      title: translate('Close Demand'),
      text: `${translate('Are you sure you want to close the demand?')} ${translate(this.closeText)}`,
      yes: translate('Ok'),
      no: translate('cancel'),
      isLoss: true,
    });
    if (isSure) await this.end(() => this.requirements.closeRequirement(id), 'Closed Status Successfully');
  }
  async deleteRequirement(id: string): Promise<void> {
    const isSure = await this.overlays.ask({
      title: translate('Delete Requirement'),
      text: translate('Are you sure you want to delete this requirement?'),
      yes: translate('delete'),
      no: translate('cancel'),
      isLoss: true,
    });
    if (isSure) await this.end(() => this.requirements.deleteRequirement(id), 'Deleted Status Successfully');
  }
  private end(request: () => ReturnType<RequirementsService['closeRequirement']>, done: string): Promise<void> {
    return this.util.once('end requirement', async () => {
      await firstValueFrom(request(), { defaultValue: undefined });
      void this.util.presentToast(translate(done));
      await this.nav.navigateBack(`/${routingURL.MyRequirementsListPage}`);
    });
  }

  // One answer

  standing(answer: SalesDocumentRecord): Standing {
    return standingOf(answer, true, this.buys);
  }
  readonly pictureOf = (answer: SalesDocumentRecord): string | undefined =>
    firstPicture((answer.org_detail ?? answer.organization_id?.org_detail)?.media, 'display_picture');

  /** What the owner can do now, the next step last. */
  protected abstract actionsOf(answer: SalesDocumentRecord): AnswerAction[];

  /** Shows all that an answer says, and does what its reader then chose. */
  async open(answer: SalesDocumentRecord): Promise<void> {
    const media = (answer.org_detail ?? answer.organization_id?.org_detail)?.media;
    const phone = answer.organization_id?.organization_phone_number?.phone_number;
    const chosen = await this.overlays.modal<() => unknown>('AnswerSheetPage', {
      answer,
      requirement: this.requirementDetail,
      standing: this.standing(answer),
      pays: this.buys,
      actions: this.isSending ? [] : this.actionsOf(answer),
      business: () => this.openBusiness(answer),
      picture: this.pictureOf(answer) && (() => this.profilePreview(media)),
      call: phone && (() => this.dialPhone(phone)),
    });
    await chosen?.();
  }

  /** How many have answered, also while they load again. */
  get count(): number {
    return this.requirementDetail?.answer_count ?? this.answers.count;
  }
}

import { inject, type WritableSignal } from '@angular/core';
import type { ActionSheetButton } from '@ionic/core/components';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom } from 'rxjs';
import { businessPage } from '@app/core/address';
import { AuthService } from '@app/auth/auth.service';
import { isPublished } from '@app/core/existing-businesses';
import { Overlays, type Question } from '@app/core/overlays';
import { PendingRequest } from '@app/core/pending-request';
import { withoutTags } from '@app/core/plain-text';
import { rememberPage } from '@app/core/remember-page';
import { isMissing } from '@app/core/server-message';
import { isOwn } from '@app/core/session';
import { translate } from '@app/core/words';
import { Share } from '@app/device/share';
import type { RequirementRecord } from '@app/records/market';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { RequirementsService } from '@app/services/requirements.service';
import { routingURL, type RouteKey } from '@app/services/routing-navigation.modal';
import { UsageGate } from '@app/services/usage-gate.service';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';

/** The entries of the action sheet. Some are only for the owner of the requirement, some only for other users. */
export type SheetEntry = 'share' | 'invite' | 'fit' | 'copy' | 'close' | 'delete' | 'report' | 'block';

interface RequirementActionsOptions {
  /** The name of the page in analytics events. */
  page: string;
  /** The list of the page, or the one requirement that it is about. Actions update them. */
  rows?: () => WritableSignal<RequirementRecord[]>;
  requirement?: () => WritableSignal<RequirementRecord | undefined>;
  /** A copy made on the page also sends the event "Add_requirements_CTA". */
  isOwnList?: boolean;

  /** The entries of the action sheet for a requirement. By default: share, report and block. */
  sheetEntries?: (requirement: RequirementRecord) => readonly SheetEntry[];
  /** Guests can open the action sheet, or the pages of businesses. Otherwise they are sent to the login. */
  hasPublicSheet?: boolean;
  hasPublicBusinesses?: boolean;
  /** The owner can still open the answers to an inactive requirement. */
  canOpenInactive?: boolean;
  /** The page of a business. Its analytics differ: "Share" only for own requirements, no "Report", "Close_requirement" twice. */
  isBusinessPage?: boolean;

  /** Texts that replace the usual ones. */
  inviteBuyersLabel?: string;
  deleteQuestion?: Partial<Question>;
  /** The consequence that the confirmation names before a requirement is closed. */
  closingWarning?: string;
  closedToast?: string;
  /** Updates the page after a requirement was closed or deleted. `isHere`: the user is still on the page. */
  onClosed?: (requirement: RequirementRecord, isHere: boolean) => void;
  onDeleted?: (requirement: RequirementRecord, isHere: boolean) => void;
  /** Called when the form for a new requirement has closed, whether it was sent or not. */
  onFormClosed?: () => void;
}

/** The owner of a requirement, or another business with the same fields. */
type RequirementOwner = Pick<RequirementRecord, 'organization_id' | 'org_detail'>;

/**
 * What the user can do with a requirement:
 *
 *   readonly actions = new RequirementActions({ page: 'Requirement List Page' });
 */
export class RequirementActions {
  private readonly auth = inject(AuthService);
  private readonly _aws = inject(AwsEventService);
  private readonly gate = inject(UsageGate);
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly requirements = inject(RequirementsService);
  private readonly shareService = inject(Share);
  private readonly sheets = inject(ActionSheetController);
  private readonly util = inject(UtilService);
  private readonly web = inject(WebService);

  constructor(readonly options: RequirementActionsOptions) {}

  /** `from`: matrix parameters for the URL. With them a new page opens even if the requirement is already in the back stack. */
  requirementdetail(requirement: RequirementRecord, ...from: object[]): void {
    if (this.auth.hasToken()) this._aws.triggerTraderEvent('Requirement_visit', { sourcePage: this.options.page });
    this.go('RequirementDetailPage', requirement, ...from);
  }
  private async refreshRequirement(id: string): Promise<void> {
    if (!this.auth.hasToken()) return;
    try {
      const { data } = await firstValueFrom(this.requirements.getRequirementDetail(id));
      const { doc_status, sended_proposal, sended_inquiry, answer_count, is_to_order } = data;
      const status = isPublished(data) ? data.status : 'Closed';
      this.change(id, { status, doc_status, sended_proposal, sended_inquiry, answer_count, is_to_order });
    } catch (failure) {
      // Only "not found" says something about the requirement. After any other error the card stays as it is.
      if (isMissing(failure)) this.change(id, { status: 'Closed' });
    }
  }
  private change(id: string, changes: Partial<RequirementRecord>): void {
    const withChanges = (requirement: RequirementRecord) => (requirement._id === id ? { ...requirement, ...changes } : requirement);
    this.options.rows?.().update(rows => rows.map(withChanges));
    this.options.requirement?.().update(requirement => requirement && withChanges(requirement));
  }
  /** Opens the page of the business that posted the requirement. */
  profileDetail({ organization_id, org_detail }: RequirementOwner): void {
    if (!this.options.hasPublicBusinesses && !this.gate.ensureSignedIn()) return;
    this._aws.triggerTraderEvent('Tap_on_business_profile', { sourcePage: this.options.page });
    const id = (org_detail ?? organization_id?.org_detail)?._id ?? '';
    void this.nav.navigateForward(businessPage(id, organization_id?.organization_name));
  }
  async productPreview({ media }: RequirementRecord, at: number): Promise<void> {
    await this.overlays.modal('PostDetailViewPage', { media, at });
  }

  // Answers: a proposal for a buyer, an enquiry for a seller. "Validate" in a name: first checks the allowance.

  /** Handles the main button of a card. Only a new answer counts against the allowance; one that was sent can always be opened. */
  async answer(requirement: RequirementRecord): Promise<void> {
    if (isOwn(requirement)) return this.openReceivedAnswers(requirement);
    if (requirement.requirement_type !== 'Buy')
      return requirement.sended_inquiry ? this.processEnquriy(requirement) : this.processEnquriyValidate(requirement);
    return requirement.sended_proposal ? this.myProposalDetail(requirement) : this.processProposalValidate(requirement);
  }

  async processProposalValidate(requirement: RequirementRecord): Promise<void> {
    if (await this.gate.allows('sending_a_proposal_enquiry')) await this.processProposal(requirement);
  }
  async processProposal(requirement: RequirementRecord): Promise<void> {
    if (!this.gate.ensureSignedIn()) return;
    if (requirement.sended_proposal) return this.go('MyProposalsViewPage', requirement);
    this._aws.triggerTraderEvent('Tap_on_CTA_send_proposal', { sourcePage: this.options.page });
    await this.openAnswerForm('SendProposalCreatePage', requirement, { sended_proposal: true });
  }
  myProposalDetail(requirement: RequirementRecord): void {
    if (!this.gate.ensureSignedIn()) return;
    this._aws.triggerTraderEvent('See_proposals', { sourcePage: this.options.page });
    this.go('MyProposalsViewPage', requirement);
  }

  async processEnquriyValidate(requirement: RequirementRecord): Promise<void> {
    if (await this.gate.allows('sending_a_proposal_enquiry')) await this.processEnquriy(requirement);
  }
  async processEnquriy(requirement: RequirementRecord): Promise<void> {
    if (!this.gate.ensureSignedIn()) return;
    if (requirement.sended_inquiry) {
      this._aws.triggerTraderEvent('See_enquires', { sourcePage: this.options.page });
      return this.go('MyEnquiryViewPage', requirement);
    }
    this._aws.triggerTraderEvent('Tap_on_CTA_send_enquiry', { sourcePage: this.options.page });
    await this.openAnswerForm('SendEnquiryPage', requirement, { sended_inquiry: true });
  }

  private openReceivedAnswers(requirement: RequirementRecord): void {
    if (requirement.requirement_type === 'Buy') this.myRequirementDetail(requirement);
    else this.myEnquiryDetail(requirement);
  }
  myRequirementDetail(requirement: RequirementRecord): void {
    this.openAnswersPage(requirement, 'View_proposals', 'MyRequirementsDetailPage');
  }
  myEnquiryDetail(requirement: RequirementRecord): void {
    this.openAnswersPage(requirement, 'View_enquires', 'MyRequirementEnquiryPage');
  }
  private openAnswersPage(requirement: RequirementRecord, event: TraderEventType, page: RouteKey): void {
    if (!this.gate.ensureSignedIn()) return;
    const isThere = isPublished(requirement);
    if (isThere) this._aws.triggerTraderEvent(event, { sourcePage: this.options.page });
    if (isThere || this.options.canOpenInactive) this.go(page, requirement);
  }

  private async openAnswerForm(
    form: 'SendProposalCreatePage' | 'SendEnquiryPage',
    requirement: RequirementRecord,
    answered: Partial<RequirementRecord>,
  ): Promise<void> {
    const { _id, created_at } = requirement;
    const sentLate = () => this.mark(_id, answered);
    // The form closes with a result even if nothing was sent.
    const closed = await this.overlays.modal<typeof answered>(form, { id: _id, createdBefore: created_at, sentLate });
    if (closed?.sended_proposal || closed?.sended_inquiry) return this.mark(_id, answered);
    // The answer may have arrived although the response was lost, or the requirement may be closed by now.
    await this.refreshRequirement(_id);
  }
  /** Updates the card at once, and refreshes the stored allowance, which the new answer has reduced. */
  private mark(id: string, answered: Partial<RequirementRecord>): void {
    this.change(id, answered);
    this.util.getBucketDetails();
  }

  /** Opens a chat with the owner, and suggests a message about the requirement. */
  chatBtnValidate(requirement: RequirementRecord): Promise<void> {
    const { _id, title, requirement_type, organization_id } = requirement;
    const isDemand = requirement_type === 'Buy';
    const sourcePage = isDemand ? undefined : this.options.page;
    const report = () => this._aws.triggerTraderEvent(isDemand ? 'Chat_with_buyer' : 'Chat_with_seller', { sourcePage });
    const message = translate(isDemand ? 'chat-to-buyer' : 'chat-to-seller', { title });
    return this.gate.chat(organization_id?._id ?? '', report, { message, req_id: _id, req_type: 'sn-requirement' });
  }

  // The action sheet

  async postActionSheet(requirement: RequirementRecord): Promise<void> {
    const { hasPublicSheet, sheetEntries = () => ['share', 'report', 'block'] as const, inviteBuyersLabel } = this.options;
    if (requirement.doc_status === 'Inactive' || (!hasPublicSheet && !this.gate.ensureSignedIn())) return;
    const { requirement_type, status } = requirement;
    const invitation = requirement_type === 'Buy' ? 'Invite Exporters' : (inviteBuyersLabel ?? 'Invite Importers');
    const reportOrBlock = (action: 'Report' | 'Block') => () => {
      if (!this.options.isBusinessPage) this._aws.triggerTraderEvent('Report');
      void this.presentModal(requirement, action);
    };
    const buttons: Record<SheetEntry, ActionSheetButton> = {
      share: { text: translate('share'), icon: 'share-social-outline', handler: () => void this.shareOption(requirement) },
      invite: { text: translate(invitation), icon: 'person-add-outline', handler: () => this.inviteUser(requirement) },
      fit: { text: translate('businesses-that-fit'), icon: 'people-outline', handler: () => void this.recommededSeller(requirement) },
      copy: { text: translate('Copy Demand'), icon: 'copy-outline', handler: () => void this.createRequirementValidate('', requirement) },
      close: { text: translate('Close Demand'), icon: 'close-circle-outline', handler: () => void this.closeRequirement(requirement) },
      delete: {
        text: translate('delete'),
        icon: 'trash-outline',
        role: 'destructive',
        handler: () => void this.deleteRequirement(requirement),
      },
      report: { text: translate('report'), icon: 'alert-circle-outline', handler: reportOrBlock('Report') },
      block: { text: translate('block'), icon: 'ban-outline', role: 'destructive', handler: reportOrBlock('Block') },
    };
    const own = isOwn(requirement);
    // An entry that isn't listed here is for everybody.
    const isPossible: Partial<Record<SheetEntry, boolean>> = {
      invite: own && status !== 'Closed',
      fit: own && status !== 'Closed',
      close: own && status !== 'Closed',
      delete: own && status === 'Closed',
      report: !own,
      block: !own,
    };
    const entries = sheetEntries(requirement).filter(entry => isPossible[entry] ?? true);
    const sheet = await this.sheets.create({
      buttons: [...entries.map(entry => buttons[entry]), { text: translate('cancel'), icon: 'close', role: 'cancel' }],
    });
    await sheet.present();
  }
  inviteUser({ _id, requirement_type }: RequirementRecord): void {
    const buttonName = requirement_type === 'Buy' ? 'Invite Exporters' : 'Invite Importers';
    this._aws.triggerTraderEvent('Invite_requirement', { sourcePage: this.options.page, buttonName });
    void this.nav.navigateForward([`/${routingURL.InvitePage}`, _id, requirement_type]);
  }
  /** Opens the list of businesses that deal in the goods, where the owner can invite them one by one. */
  async recommededSeller({ _id }: RequirementRecord): Promise<void> {
    await this.overlays.modal('RecommendedSellersPage', { requirement_id: _id });
  }
  async presentModal({ _id, organization_id }: RequirementRecord, blockOrReport: 'Report' | 'Block'): Promise<void> {
    // Only signed-in users can load the list of reasons.
    if (!this.gate.ensureSignedIn()) return;
    const subject = { source_id: _id, source_type: 'sn-requirement', owner_organization_id: organization_id?._id };
    await this.overlays.modal('ReportListPage', { type: 'Requirements', ...subject, blockOrReport });
  }
  async shareOption(requirement: RequirementRecord): Promise<void> {
    if (!this.options.isBusinessPage || isOwn(requirement)) this._aws.triggerTraderEvent('Share');
    await this.shareRequirement(requirement._id, requirement.description);
  }
  async shareRequirement(id: string, text?: string): Promise<void> {
    await this.util.once('share', async () => {
      const { url } = (await new PendingRequest().send(this.web.getDeepLinkUrl({ type: 'requirement', id })))!;
      const outcome = await this.shareService.send({ text: `${withoutTags(text)} ${url}` });
      if (outcome === 'copied') void this.util.presentToast(translate('copied'));
    });
  }

  /** Opens the form for a new requirement, if the tier still allows one. */
  async createRequirementValidate(req_type?: '' | 'Buy' | 'Sell', copied?: RequirementRecord): Promise<void> {
    if (await this.gate.allows('create_rfq')) await this.createRequirement(copied, req_type);
  }
  /** Opens the form for a new requirement, empty or filled with the values of `copied`. */
  async createRequirement(copied?: RequirementRecord, req_type?: '' | 'Buy' | 'Sell'): Promise<void> {
    if (!this.gate.ensureSignedIn()) return;
    const sourcePage = this.options.page;
    if (copied) this._aws.triggerTraderEvent('Copy_requirement', { sourcePage });
    if (!copied || this.options.isOwnList) this._aws.triggerTraderEvent('Add_requirements_CTA', { sourcePage });
    // Users copy another business's requirement because they want to buy those goods.
    const type = copied ? (isOwn(copied) ? copied.requirement_type : 'Buy') : req_type;
    await this.overlays.modal('RequirementsCreatePage', { data: { disableTitle: false, copy_id: copied?._id, req_type: type } });
    this.util.getBucketDetails();
    this.options.onFormClosed?.();
  }

  async closeRequirement(requirement: RequirementRecord): Promise<void> {
    this._aws.triggerTraderEvent('Close_requirement', { sourcePage: this.options.page });
    const isSure = await this.overlays.ask({
      title: translate('Close Demand'),
      text: `${translate('Are you sure you want to close the demand?')} ${translate(this.options.closingWarning ?? 'Once closed you will not receive any proposals for this demand.')}`,
      yes: translate('Ok'),
      no: translate('cancel'),
      isDestructive: true,
    });
    if (isSure) await this.closeRequirementCard(requirement);
  }
  /** Closes the requirement, after the user has confirmed it. */
  async closeRequirementCard(requirement: RequirementRecord): Promise<void> {
    if (this.options.isBusinessPage) this._aws.triggerTraderEvent('Close_requirement', { sourcePage: this.options.page });
    const isHere = rememberPage();
    await this.util.once(
      'close requirement',
      async () => {
        await new PendingRequest().send(this.requirements.closeRequirement(requirement._id));
        this.change(requirement._id, { status: 'Closed' });
        void this.util.presentToast(translate(this.options.closedToast ?? 'Closed Successfully'));
        this.options.onClosed?.(requirement, isHere());
      },
      translate('Close Demand'),
    );
  }

  async deleteRequirement(requirement: RequirementRecord): Promise<void> {
    const asked = {
      title: translate('Delete Requirement'),
      text: translate('Are you sure you want to delete this requirement?'),
      yes: translate('confirm'),
      ...this.options.deleteQuestion,
    };
    const text = requirement.answer_count ? `${asked.text.trim()} ${translate('deleting-ends-answers')}` : asked.text;
    const isSure = await this.overlays.ask({ ...asked, text, no: translate('cancel'), isDestructive: true });
    if (isSure) await this.deleteRequirementCard(requirement);
  }
  /** Deletes the requirement, after the user has confirmed it. */
  async deleteRequirementCard(requirement: RequirementRecord): Promise<void> {
    const isHere = rememberPage();
    await this.util.once(
      'delete requirement',
      async () => {
        await new PendingRequest().send(this.requirements.deleteRequirement(requirement._id));
        void this.util.presentToast(translate('Deleted Status Successfully'));
        this.options.onDeleted?.(requirement, isHere());
      },
      translate('Delete Requirement'),
    );
  }

  private go(page: RouteKey, { _id }: RequirementRecord, ...from: object[]): void {
    void this.nav.navigateForward([`/${routingURL[page]}`, _id, ...from]);
  }
}

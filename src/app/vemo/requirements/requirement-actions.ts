import { inject, type WritableSignal } from '@angular/core';
import type { ActionSheetButton } from '@ionic/core/components';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom } from 'rxjs';
import { businessPage } from '@app/core/address';
import { AuthService } from '@app/auth/auth.service';
import { isActive } from '@app/core/of-businesses';
import { Overlays, type Question } from '@app/core/overlays';
import { Patience } from '@app/core/patience';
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
/** What a sheet can offer, in this order. Some of it only the owner gets, some only the others. */
export type Offer = 'share' | 'invite' | 'fit' | 'copy' | 'close' | 'delete' | 'report' | 'block';

/** What the page that shows requirements says of itself. */
interface RequirementHost {
  /** Its name in reports. */
  page: string;
  /** The requirements of the page, or the one that it is about: what is done with them shows at once. */
  rows?: () => WritableSignal<RequirementRecord[]>;
  shown?: () => WritableSignal<RequirementRecord | undefined>;
  /** It lists what the reader's own business has posted or answered. */
  isOwnList?: boolean;
  /** Guests may look at the pictures. */
  hasOpenPictures?: boolean;

  /** What its sheet offers for a requirement; usually to share it, and to report and block its owner. */
  sheet?: (requirement: RequirementRecord) => readonly Offer[];
  /** Guests get the sheet too, or the pages of the owners. Elsewhere they are led to the login. */
  hasOpenSheet?: boolean;
  hasOpenBusinesses?: boolean;
  /** What came in for a requirement that is no longer active can still be read. */
  hasInactive?: boolean;
  /** There only one's own requirements count as shared, nobody as reported, and closing counts once more as it happens. */
  isBusinessPage?: boolean;

  /** Its own words. */
  inviteBuyers?: string;
  deletion?: Partial<Question>;
  /** What closing means for those who would answer. */
  closing?: string;
  saysClosed?: string;
  /** Brings the page up to date after one of its requirements was closed or deleted. `isHere`: its user hasn't gone on. */
  closed?: (requirement: RequirementRecord, isHere: boolean) => void;
  deleted?: (requirement: RequirementRecord, isHere: boolean) => void;
  /** The form for a new one has closed, whether it was sent or not. */
  posted?: () => void;
}

/** Who asks: the business of a requirement, or one of its own. */
type Asker = Pick<RequirementRecord, 'organization_id' | 'org_detail'>;

/**
 * Everything that a page lets its user do with a requirement. A page makes one for itself:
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
  private readonly share = inject(Share);
  private readonly sheets = inject(ActionSheetController);
  private readonly util = inject(UtilService);
  private readonly web = inject(WebService);

  constructor(readonly host: RequirementHost) {}

  /** `from` makes it a page of its own where it's open already, further back. */
  requirementdetail(requirement: RequirementRecord, ...from: object[]): void {
    if (this.auth.hasToken()) this._aws.triggerTraderEvent('Requirement_visit', { sourcePage: this.host.page });
    this.go('RequirementDetailPage', requirement, ...from);
  }
  /** Its card tells what has become of it. */
  private async lookAgain(id: string): Promise<void> {
    if (!this.auth.hasToken()) return;
    try {
      const { data } = await firstValueFrom(this.requirements.getRequirementDetail(id));
      const { doc_status, sended_proposal, sended_inquiry, answer_count, is_to_order } = data;
      const status = isActive(data) ? data.status : 'Closed';
      this.change(id, { status, doc_status, sended_proposal, sended_inquiry, answer_count, is_to_order });
    } catch (failure) {
      // Only a requirement that is gone is known to have changed.
      if (isMissing(failure)) this.change(id, { status: 'Closed' });
    }
  }
  private change(id: string, how: Partial<RequirementRecord>): void {
    const now = (requirement: RequirementRecord) => (requirement._id === id ? { ...requirement, ...how } : requirement);
    this.host.rows?.().update(rows => rows.map(now));
    this.host.shown?.().update(requirement => requirement && now(requirement));
  }
  /** The page of the business that asks. */
  profileDetail({ organization_id, org_detail }: Asker): void {
    if (!this.host.hasOpenBusinesses && !this.gate.isSignedIn()) return;
    this._aws.triggerTraderEvent('Tap_on_business_profile', { sourcePage: this.host.page });
    const id = (org_detail ?? organization_id?.org_detail)?._id ?? '';
    void this.nav.navigateForward(businessPage(id, organization_id?.organization_name));
  }
  async productPreview({ media }: RequirementRecord, at: number): Promise<void> {
    if (this.host.hasOpenPictures || this.gate.isSignedIn()) await this.overlays.modal('PostDetailViewPage', { media, at });
  }

  // Answers: a proposal to who buys, an enquiry to who sells

  /** What the one button of a card does. An answer that was sent can be seen again whatever is left of the allowance. */
  async answer(requirement: RequirementRecord): Promise<void> {
    if (isOwn(requirement)) return this.received(requirement);
    if (requirement.requirement_type !== 'Buy')
      return requirement.sended_inquiry ? this.processEnquriy(requirement) : this.processEnquriyValidate(requirement);
    return requirement.sended_proposal ? this.myProposalDetail(requirement) : this.processProposalValidate(requirement);
  }

  async processProposalValidate(requirement: RequirementRecord): Promise<void> {
    if (await this.gate.allows('sending_a_proposal_enquiry')) await this.processProposal(requirement);
  }
  async processProposal(requirement: RequirementRecord): Promise<void> {
    if (!this.gate.isSignedIn()) return;
    if (requirement.sended_proposal) return this.go('MyProposalsViewPage', requirement);
    this._aws.triggerTraderEvent('Tap_on_CTA_send_proposal', { sourcePage: this.host.page });
    await this.write('SendProposalCreatePage', requirement, { sended_proposal: true });
  }
  myProposalDetail(requirement: RequirementRecord): void {
    if (!this.gate.isSignedIn()) return;
    this._aws.triggerTraderEvent('See_proposals', { sourcePage: this.host.page });
    this.go('MyProposalsViewPage', requirement);
  }

  async processEnquriyValidate(requirement: RequirementRecord): Promise<void> {
    if (await this.gate.allows('sending_a_proposal_enquiry')) await this.processEnquriy(requirement);
  }
  async processEnquriy(requirement: RequirementRecord): Promise<void> {
    if (!this.gate.isSignedIn()) return;
    if (requirement.sended_inquiry) {
      this._aws.triggerTraderEvent('See_enquires', { sourcePage: this.host.page });
      return this.go('MyEnquiryViewPage', requirement);
    }
    this._aws.triggerTraderEvent('Tap_on_CTA_send_enquiry', { sourcePage: this.host.page });
    await this.write('SendEnquiryPage', requirement, { sended_inquiry: true });
  }

  /** What others have sent for one's own requirement. */
  private received(requirement: RequirementRecord): void {
    if (requirement.requirement_type === 'Buy') this.myRequirementDetail(requirement);
    else this.myEnquiryDetail(requirement);
  }
  myRequirementDetail(requirement: RequirementRecord): void {
    this.openDesk(requirement, 'View_proposals', 'MyRequirementsDetailPage');
  }
  myEnquiryDetail(requirement: RequirementRecord): void {
    this.openDesk(requirement, 'View_enquires', 'MyRequirementEnquiryPage');
  }
  private openDesk(requirement: RequirementRecord, event: TraderEventType, page: RouteKey): void {
    if (!this.gate.isSignedIn()) return;
    const isThere = isActive(requirement);
    if (isThere) this._aws.triggerTraderEvent(event, { sourcePage: this.host.page });
    if (isThere || this.host.hasInactive) this.go(page, requirement);
  }

  private async write(
    form: 'SendProposalCreatePage' | 'SendEnquiryPage',
    requirement: RequirementRecord,
    answered: Partial<RequirementRecord>,
  ): Promise<void> {
    const { _id, created_at } = requirement;
    const sentLate = () => this.mark(_id, answered);
    // It also says when nothing was sent.
    const closed = await this.overlays.modal<typeof answered>(form, { id: _id, createdBefore: created_at, sentLate });
    if (closed?.sended_proposal || closed?.sended_inquiry) return this.mark(_id, answered);
    // It may have arrived although its answer was lost, or the requirement is closed by now.
    await this.lookAgain(_id);
  }
  /** The card shows it at once, and the next answer meets an allowance that counts this one. */
  private mark(id: string, answered: Partial<RequirementRecord>): void {
    this.change(id, answered);
    this.util.getBucketDetails();
  }

  /** Writes to the owner, beginning with a sentence about the requirement. */
  chatBtnValidate(requirement: RequirementRecord): Promise<void> {
    const { _id, title, requirement_type, organization_id } = requirement;
    const buys = requirement_type === 'Buy';
    const sourcePage = buys ? undefined : this.host.page;
    const report = () => this._aws.triggerTraderEvent(buys ? 'Chat_with_buyer' : 'Chat_with_seller', { sourcePage });
    const message = translate(buys ? 'chat-to-buyer' : 'chat-to-seller', { title });
    return this.gate.chat(organization_id?._id ?? '', report, { message, req_id: _id, req_type: 'sn-requirement' });
  }

  // The rest stands in a sheet

  async postActionSheet(requirement: RequirementRecord): Promise<void> {
    const { hasOpenSheet, sheet: offers = () => ['share', 'report', 'block'] as const, inviteBuyers } = this.host;
    if (requirement.doc_status === 'Inactive' || (!hasOpenSheet && !this.gate.isSignedIn())) return;
    const { requirement_type, status } = requirement;
    const invitation = requirement_type === 'Buy' ? 'Invite Exporters' : (inviteBuyers ?? 'Invite Importers');
    const refuse = (action: 'Report' | 'Block') => () => {
      if (!this.host.isBusinessPage) this._aws.triggerTraderEvent('Report');
      void this.presentModal(requirement, action);
    };
    const buttons: Record<Offer, ActionSheetButton> = {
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
      report: { text: translate('report'), icon: 'alert-circle-outline', handler: refuse('Report') },
      block: { text: translate('block'), icon: 'ban-outline', role: 'destructive', handler: refuse('Block') },
    };
    const own = isOwn(requirement);
    const can: Partial<Record<Offer, boolean>> = {
      invite: own && status !== 'Closed',
      fit: own && status !== 'Closed',
      close: own && status !== 'Closed',
      delete: own && status === 'Closed',
      report: !own,
      block: !own,
    };
    const offered = offers(requirement).filter(offer => can[offer] ?? true);
    const sheet = await this.sheets.create({
      buttons: [...offered.map(offer => buttons[offer]), { text: translate('cancel'), icon: 'close', role: 'cancel' }],
    });
    await sheet.present();
  }
  inviteUser({ _id, requirement_type }: RequirementRecord): void {
    const buttonName = requirement_type === 'Buy' ? 'Invite Exporters' : 'Invite Importers';
    this._aws.triggerTraderEvent('Invite_requirement', { sourcePage: this.host.page, buttonName });
    void this.nav.navigateForward([`/${routingURL.InvitePage}`, _id, requirement_type]);
  }
  /** Who deals in the goods, to be invited one by one. */
  async recommededSeller({ _id }: RequirementRecord): Promise<void> {
    await this.overlays.modal('RecommendedSellersPage', { requirement_id: _id });
  }
  async presentModal({ _id, organization_id }: RequirementRecord, blockOrReport: 'Report' | 'Block'): Promise<void> {
    // The reasons to choose from are for members.
    if (!this.gate.isSignedIn()) return;
    const subject = { source_id: _id, source_type: 'sn-requirement', owner_organization_id: organization_id?._id };
    await this.overlays.modal('ReportListPage', { type: 'Requirements', ...subject, blockOrReport });
  }
  async shareOption(requirement: RequirementRecord): Promise<void> {
    if (!this.host.isBusinessPage || isOwn(requirement)) this._aws.triggerTraderEvent('Share');
    await this.passOn(requirement._id, requirement.description);
  }
  /** Hands the words of a requirement and the link to it to another app. */
  async passOn(id: string, text?: string): Promise<void> {
    await this.util.once('share', async () => {
      const { url } = (await new Patience().answer(this.web.getDeepLinkUrl({ type: 'requirement', id })))!;
      const outcome = await this.share.send({ text: `${withoutTags(text)} ${url}` });
      if (outcome === 'copied') void this.util.presentToast(translate('copied'));
    });
  }

  /** Posts a new requirement, if the tier still allows one. */
  async createRequirementValidate(req_type?: '' | 'Buy' | 'Sell', copied?: RequirementRecord): Promise<void> {
    if (await this.gate.allows('create_rfq')) await this.createRequirement(copied, req_type);
  }
  /** A new one, or one that begins as the copy of another. */
  async createRequirement(copied?: RequirementRecord, req_type?: '' | 'Buy' | 'Sell'): Promise<void> {
    if (!this.gate.isSignedIn()) return;
    const sourcePage = this.host.page;
    if (copied) this._aws.triggerTraderEvent('Copy_requirement', { sourcePage });
    if (!copied || this.host.isOwnList) this._aws.triggerTraderEvent('Add_requirements_CTA', { sourcePage });
    // What others offer is copied by those who want to buy it.
    const type = copied ? (isOwn(copied) ? copied.requirement_type : 'Buy') : req_type;
    await this.overlays.modal('RequirementsCreatePage', { data: { disableTitle: false, copy_id: copied?._id, req_type: type } });
    this.util.getBucketDetails();
    this.host.posted?.();
  }

  async closeRequirement(requirement: RequirementRecord): Promise<void> {
    this._aws.triggerTraderEvent('Close_requirement', { sourcePage: this.host.page });
    const isSure = await this.overlays.ask({
      title: translate('Close Demand'),
      text: `${translate('Are you sure you want to close the demand?')} ${translate(this.host.closing ?? 'Once closed you will not receive any proposals for this demand.')}`,
      yes: translate('Ok'),
      no: translate('cancel'),
      isLoss: true,
    });
    if (isSure) await this.closeRequirementCard(requirement);
  }
  async closeRequirementCard(requirement: RequirementRecord): Promise<void> {
    if (this.host.isBusinessPage) this._aws.triggerTraderEvent('Close_requirement', { sourcePage: this.host.page });
    const isHere = rememberPage();
    await this.util.once(
      'close requirement',
      async () => {
        await new Patience().answer(this.requirements.closeRequirement(requirement._id));
        this.change(requirement._id, { status: 'Closed' });
        void this.util.presentToast(translate(this.host.saysClosed ?? 'Closed Successfully'));
        this.host.closed?.(requirement, isHere());
      },
      translate('Close Demand'),
    );
  }

  async deleteRequirement(requirement: RequirementRecord): Promise<void> {
    const asked = {
      title: translate('Delete Requirement'),
      text: translate('Are you sure you want to delete this requirement?'),
      yes: translate('confirm'),
      ...this.host.deletion,
    };
    const text = requirement.answer_count ? `${asked.text.trim()} ${translate('deleting-ends-answers')}` : asked.text;
    const isSure = await this.overlays.ask({ ...asked, text, no: translate('cancel'), isLoss: true });
    if (isSure) await this.deleteRequirementCard(requirement);
  }
  async deleteRequirementCard(requirement: RequirementRecord): Promise<void> {
    const isHere = rememberPage();
    await this.util.once(
      'delete requirement',
      async () => {
        await new Patience().answer(this.requirements.deleteRequirement(requirement._id));
        void this.util.presentToast(translate('Deleted Status Successfully'));
        this.host.deleted?.(requirement, isHere());
      },
      translate('Delete Requirement'),
    );
  }

  private go(page: RouteKey, { _id }: RequirementRecord, ...from: object[]): void {
    void this.nav.navigateForward([`/${routingURL[page]}`, _id, ...from]);
  }
}

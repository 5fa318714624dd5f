import { inject } from '@angular/core';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom } from 'rxjs';
import { addIcons } from '@app/core/icons';
import { AuthService } from '@app/auth/auth.service';
import { inMilliseconds } from '@app/core/dates';
import { Overlays } from '@app/core/overlays';
import { withoutTags } from '@app/core/plain-text';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { Share } from '@app/device/share';
import type { RequirementRecord } from '@app/records/market';
import { AwsEventService, type EventDetails, type EventReferences, NOBODY } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { ownBusiness } from '@app/services/event/own-business';
import { RequirementsService } from '@app/services/requirements.service';
import { routingURL, type RouteKey } from '@app/services/routing-navigation.modal';
import { UsageGate } from '@app/services/usage-gate.service';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import alertCircleOutline from '@icons/alert-circle-outline.svg';
import banOutline from '@icons/ban-outline.svg';
import close from '@icons/close.svg';
import shareSocialOutline from '@icons/share-social-outline.svg';

/** What the page that shows requirements says of itself. */
export interface RequirementHost {
  /** Its name in reports. */
  page: string;
  /** The list that shows, where the page has several. */
  tabName?: string;
  /** Answers are written without a look at the tier's limit; the platform refuses what is too much. */
  isUnlimited?: boolean;
  /** Brings the page up to date after one of its requirements was closed. */
  closed?: (requirement: RequirementRecord) => void;
}

/** Whether a requirement is the signed-in business's own. */
export const isOwn = ({ organization_id }: RequirementRecord): boolean =>
  !!organization_id && organization_id._id === storage.record('organization')?._id;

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

  constructor(readonly host: RequirementHost) {
    addIcons({ alertCircleOutline, banOutline, close, shareSocialOutline });
  }

  requirementdetail(requirement: RequirementRecord): void {
    if (this.auth.hasToken()) {
      const { businessProfileName, email } = ownBusiness();
      const details = {
        sourceBusinessProfileName: businessProfileName,
        referenceBusinessProfileName: requirement.organization_id?.organization_name || null,
        sourcePage: this.host.page,
        email,
        tabName: this.tabName,
      };
      this.report('Requirement_visit', details, { ...this.owner(requirement), requirementId: requirement._id });
    }
    this.go('RequirementDetailPage', requirement._id);
  }

  // Answers: a proposal to who buys, an enquiry to who sells

  /** What the one button of a card does. An answer that was sent can be seen again whatever is left of the allowance. */
  async answer(requirement: RequirementRecord): Promise<void> {
    const isOpen = this.host.isUnlimited;
    if (requirement.requirement_type !== 'Buy')
      return isOpen || requirement.sended_inquiry ? this.processEnquriy(requirement) : this.processEnquriyValidate(requirement);
    if (requirement.sended_proposal) return this.myProposalDetail(requirement);
    return isOpen ? this.processProposal(requirement) : this.processProposalValidate(requirement);
  }

  async processProposalValidate(requirement: RequirementRecord): Promise<void> {
    if (await this.gate.allows('sending_a_proposal_enquiry')) await this.processProposal(requirement);
  }
  async processProposal(requirement: RequirementRecord): Promise<void> {
    if (!this.gate.isSignedIn()) return;
    if (requirement.sended_proposal) return this.go('MyProposalsViewPage', requirement._id);
    this.reportAnswer('Tap_on_CTA_send_proposal', requirement, { tabName: this.tabName });
    const sent = await this.write<{ sended_proposal?: boolean }>('SendProposalCreatePage', requirement);
    if (sent?.sended_proposal) this.mark(requirement, { sended_proposal: true });
  }
  myProposalDetail(requirement: RequirementRecord): void {
    if (!this.gate.isSignedIn()) return;
    this.reportAnswer('See_proposals', requirement);
    this.go('MyProposalsViewPage', requirement._id);
  }

  async processEnquriyValidate(requirement: RequirementRecord): Promise<void> {
    if (await this.gate.allows('sending_a_proposal_enquiry')) await this.processEnquriy(requirement);
  }
  async processEnquriy(requirement: RequirementRecord): Promise<void> {
    if (!this.gate.isSignedIn()) return;
    if (requirement.sended_inquiry) {
      this.reportAnswer('See_enquires', requirement);
      return this.go('MyEnquiryViewPage', requirement._id);
    }
    this.reportAnswer('Tap_on_CTA_send_enquiry', requirement, { tabName: this.tabName });
    const sent = await this.write<{ sended_inquiry?: boolean }>('SendEnquiryPage', requirement);
    if (sent?.sended_inquiry) this.mark(requirement, { sended_inquiry: true });
  }

  private write<R>(form: 'SendProposalCreatePage' | 'SendEnquiryPage', { _id, created_at }: RequirementRecord): Promise<R | undefined> {
    return this.overlays.modal<R>(form, { id: _id, createdBefore: created_at });
  }
  /** The card shows it at once, and the next answer meets an allowance that counts this one. */
  private mark(requirement: RequirementRecord, answered: Partial<RequirementRecord>): void {
    Object.assign(requirement, answered);
    this.util.getBucketDetails();
  }

  /** Writes to the owner, beginning with a sentence about the requirement. */
  chatBtnValidate(requirement: RequirementRecord): Promise<void> {
    const { _id, title, requirement_type, organization_id, created_at } = requirement;
    const buys = requirement_type === 'Buy';
    return this.gate.chat(
      organization_id?._id ?? '',
      _id,
      translate(buys ? 'chat-to-buyer' : 'chat-to-seller', { title }),
      this.host.page,
      buys ? 'Chat_with_buyer' : 'Chat_with_seller',
      { createdBefore: created_at, productName: title, tabName: this.tabName },
      { ...this.owner(requirement), requirementId: _id },
      'sn-requirement',
    );
  }

  // The rest stands in a sheet

  async postActionSheet(requirement: RequirementRecord): Promise<void> {
    if (!this.gate.isSignedIn()) return;
    const refuse = (action: 'Report' | 'Block') => () => {
      this.report('Report', null, { ...this.owner(requirement), requirementId: requirement._id });
      void this.presentModal(requirement, action);
    };
    const sheet = await this.sheets.create({
      buttons: [
        { text: translate('share'), icon: 'share-social-outline', handler: () => void this.shareOption(requirement) },
        ...(isOwn(requirement)
          ? []
          : [
              { text: translate('report'), icon: 'alert-circle-outline', handler: refuse('Report') },
              { text: translate('block'), icon: 'ban-outline', role: 'destructive', handler: refuse('Block') },
            ]),
        { text: translate('cancel'), icon: 'close', role: 'cancel' },
      ],
    });
    await sheet.present();
  }
  async presentModal({ _id, organization_id }: RequirementRecord, blockOrReport: 'Report' | 'Block'): Promise<void> {
    const subject = { type: 'Requirements', source_id: _id, source_type: 'sn-requirement', owner_organization_id: organization_id?._id };
    const heights = { breakpoints: [0.5, 0.5, 1], initialBreakpoint: 0.5 };
    await this.overlays.modal('ReportListPage', { ...subject, blockOrReport }, 'picker', heights);
  }
  async shareOption(requirement: RequirementRecord): Promise<void> {
    this.report('Share', { productName: null }, { ...this.owner(requirement), requirementId: requirement._id });
    await this.passOn(requirement._id, requirement.description);
  }
  /** Hands the words of a requirement and the link to it to another app. */
  async passOn(id: string, text?: string): Promise<void> {
    await this.util.once('share', async () => {
      const { url } = await firstValueFrom(this.web.getDeepLinkUrl({ type: 'requirement', id }));
      const outcome = await this.share.send({ text: `${withoutTags(text)} ${url}` });
      if (outcome === 'copied') void this.util.presentToast(translate('copied'));
    });
  }

  /** Posts a requirement, a new one or one that begins as the copy of another. */
  async createRequirement(copied?: RequirementRecord, req_type?: '' | 'Buy' | 'Sell'): Promise<void> {
    if (!this.gate.isSignedIn()) return;
    const sourcePage = this.host.page;
    if (copied) this.report('Copy_requirement', { sourcePage }, this.owner(copied));
    else this.report('Add_requirements_CTA', { sourcePage, email: ownBusiness().email });
    await this.overlays.modal('RequirementsCreatePage', { data: { disableTitle: false, copy_id: copied?._id, req_type } });
    this.util.getBucketDetails();
  }

  async closeRequirement(requirement: RequirementRecord): Promise<void> {
    this.report('Close_requirement', { sourcePage: this.host.page }, NOBODY);
    const isSure = await this.overlays.ask({
      title: translate('Close Demand'),
      text: `${translate('Are you sure you want to close the demand?')} ${translate('Once closed you will not receive any proposals for this demand.')}`,
      yes: translate('Ok'),
      no: translate('cancel'),
      isLoss: true,
    });
    if (isSure) await this.closeRequirementCard(requirement);
  }
  async closeRequirementCard(requirement: RequirementRecord): Promise<void> {
    await this.util.once('close requirement', async () => {
      await firstValueFrom(this.requirements.closeRequirement(requirement._id));
      requirement.status = 'Closed';
      void this.util.presentToast(translate('Closed Successfully'));
      this.host.closed?.(requirement);
    });
  }

  private go(page: RouteKey, id: string): void {
    void this.nav.navigateForward([`/${routingURL[page]}`, id]);
  }

  // What is reported

  private get tabName(): string | null {
    return this.host.tabName ?? null;
  }
  private owner({ organization_id, org_detail }: RequirementRecord): EventReferences {
    return {
      referenceProfile: organization_id?.organization_name ?? null,
      referenceProfileId: (org_detail ?? organization_id?.org_detail)?._id ?? null,
      referenceOrganizationId: organization_id?._id ?? null,
    };
  }
  private report(type: TraderEventType, details: EventDetails | null, references?: EventReferences): void {
    this._aws.triggerTraderEvent(type, details, undefined, this.host.page, references);
  }
  private reportAnswer(type: TraderEventType, { _id, created_at }: RequirementRecord, more?: EventDetails): void {
    const details = { ...ownBusiness(), sourcePage: this.host.page, createdBefore: inMilliseconds(created_at), ...more };
    this.report(type, details, { requirementId: _id });
  }
}

import { inject, signal, type WritableSignal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { slug } from '@app/core/address';
import { Overlays } from '@app/core/overlays';
import { PendingRequest } from '@app/core/pending-request';
import { rememberPage } from '@app/core/remember-page';
import { isDropped, tapMessage } from '@app/core/server-message';
import { isOwn } from '@app/core/session';
import { translate } from '@app/core/words';
import { Outside } from '@app/device/outside';
import type { ProposalStatusBody, RequirementRecord, SalesDocumentRecord } from '@app/records/market';
import type { BusinessRef, Media, ProfileRef } from '@app/records/people';
import { AwsEventService, type EventDetails } from '@app/services/event/aws-event.service';
import type { TraderEventType } from '@app/services/event/event-stream.config';
import { RequirementsService } from '@app/services/requirements.service';
import { type RouteKey, routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import type { ShortFormValues } from '@app/zoltra-oms/oms-order-create/order-body';
import { offerPriceText } from './price';

/** The texts in which the subclasses differ. */
interface PageTexts {
  /** The name of the page in analytics events. */
  page: string;
  /** The toast after the status of an answer has changed. */
  updated: string;
  /** The toast after a withdrawal, if it differs from `updated`. */
  withdrawn?: string;
}

/** A new status for an answer, with the confirmation that comes before the change. */
interface Decision {
  status: ProposalStatusBody['status'];
  /** The translation key of the question. Some of these keys end with a space. */
  title: string;
  /** The consequences for the other business and for the other answers. */
  text: string;
  /** The toast after the change, if the page's usual one doesn't fit. */
  toast?: string;
}

interface Party {
  organization_id?: BusinessRef;
  org_detail?: ProfileRef;
}

/**
 * A page on which one side of a requirement sees the answers to it and decides on them: `ReceivedAnswersPage` for the owner, `SentAnswersPage` for a
 * business that sent one. An answer is a proposal, an enquiry or a quotation; a requirement is a demand (Buy) or an offer (Sell).
 */
export abstract class RequirementAnswersPage {
  protected readonly requirements = inject(RequirementsService);
  protected readonly overlays = inject(Overlays);
  protected readonly util = inject(UtilService);
  protected readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);
  private readonly outside = inject(Outside);
  private readonly route = inject(ActivatedRoute);

  protected abstract readonly pageTexts: PageTexts;

  abstract readonly requirementDetail: WritableSignal<RequirementRecord | undefined>;
  /** The id of the answer whose new status is being sent. */
  protected readonly changingId = signal<string | undefined>(undefined);
  readonly waiting = new PendingRequest();

  get id(): string {
    return String(this.route.snapshot.params['id']);
  }
  get isOwner(): boolean {
    const requirement = this.requirementDetail();
    return !!requirement && isOwn(requirement);
  }
  get isSending(): boolean {
    return !!this.changingId();
  }
  get isDemand(): boolean {
    return this.requirementDetail()?.requirement_type !== 'Sell';
  }
  get isClosed(): boolean {
    return this.requirementDetail()?.status === 'Closed' || this.isRequirementDeleted;
  }
  /** The owner has deleted the requirement, which ended every answer that wasn't ordered yet. */
  get isRequirementDeleted(): boolean {
    return this.requirementDetail()?.doc_status === 'Inactive';
  }

  /** Reloads everything. The old content stays visible meanwhile. */
  protected abstract load(): void;

  // Answers

  /** Updates an answer on the page at once, without waiting for the reload. */
  protected abstract change(answer: SalesDocumentRecord, changes: Partial<SalesDocumentRecord>): void;

  /** Changes the status of an answer after a confirmation. True if the server has accepted the change. */
  protected async decide(answer: SalesDocumentRecord, { status, title, text, toast }: Decision): Promise<boolean> {
    const isSure = await this.overlays.ask({
      title: translate(title),
      text,
      yes: translate('confirm'),
      no: translate('cancel'),
      isDestructive: status !== 'Accepted',
      // Closes the sheet with the answer only now, so that it stays open when the user cancels.
      onYes: () => void this.overlays.close(),
    });
    return !!isSure && this.proposalStatus(answer, status, false, toast);
  }
  /** Withdraws an acceptance, which ends the offer. The confirmation warns of that, and the toast says who withdrew it. */
  protected async withdrawAcceptance(answer: SalesDocumentRecord, title: string): Promise<void> {
    const text = translate('withdrawing-acceptance');
    const toast = translate('you-took-acceptance-back');
    await this.decide(answer, { status: 'Cancelled', title, text, toast });
  }
  /** The label of the accept button. It names the sum, since one tap accepts the offer. */
  protected acceptText(answer: SalesDocumentRecord): string {
    const sum = offerPriceText(answer);
    return sum ? translate('accept-sum', { sum }) : translate('accept');
  }
  async proposalAccept(answer: SalesDocumentRecord, rejectAll = false): Promise<void> {
    const toast = translate('accepted-sum', { sum: offerPriceText(answer), name: answer.organization_id?.organization_name ?? '' });
    await this.proposalStatus(answer, 'Accepted', rejectAll, toast);
  }
  /** Sends the new status of an answer. True if the server has accepted it. */
  protected async proposalStatus(
    answer: SalesDocumentRecord,
    status: ProposalStatusBody['status'],
    reject_all = false,
    toast?: string,
  ): Promise<boolean> {
    if (this.isSending) return false;
    this.changingId.set(answer._id);
    const isHere = rememberPage();
    try {
      await this.waiting.send(this.requirements.accpetProposal(answer._id, { requirement_id: this.id, reject_all, status }));
      const { updated, withdrawn = updated } = this.pageTexts;
      void this.util.presentToast(toast ?? translate(status === 'Cancelled' ? withdrawn : updated));
      this.change(answer, { status });
      this.load();
      return true;
    } catch (failure) {
      const message = tapMessage(failure);
      // On another page, the user needs the title to know what the error is about.
      void this.util.presentToast(isHere() ? message : `${this.requirementDetail()?.title}: ${message}`);
      // The server often refuses because the other side was faster, so the page reloads to show that.
      if (!isDropped(failure)) this.load();
      return false;
    } finally {
      this.changingId.set(undefined);
    }
  }

  /** Opens the short order form. Only the buyer orders: the owner of a demand, or the business that has answered an offer. */
  async placeOrder(answer: SalesDocumentRecord): Promise<void> {
    this.report('Services_order', { sourcePage: this.pageTexts.page });
    const result = await this.overlays.modal<ShortFormValues | true>('PlaceOrderPage', {
      propose_id: answer._id,
      type: this.requirementDetail()?.requirement_label,
      requirement_id: this.id,
      inco_term: answer.inco_term,
      unit: answer.items?.[0]?.unit_id,
    });
    // The buyer has chosen to continue in the long form, which takes over what they have typed.
    if (typeof result === 'object') return this.omsOrderCreate(answer, result);
    if (result) this.change(answer, { status: 'Ordered' });
    // The order may have arrived although its response was lost. The reload shows that, so that the user orders only once.
    this.load();
  }
  /** Opens the long order form. `shortFormValues`: the input from the short form, which only buyers use. */
  async omsOrderCreate(answer: SalesDocumentRecord, shortFormValues?: ShortFormValues): Promise<void> {
    await this.overlays.modal('OmsOrderCreatePage', {
      receivedUserData: '',
      orderType: shortFormValues || this.isDemand ? 'buy' : 'sell',
      sourcePage: 'RfqDetail',
      rfq_id: this.id,
      proposal_id: answer._id,
      type: this.requirementDetail()?.requirement_label,
      shortFormValues,
      onPlaced: (isSure: boolean) => (isSure ? this.change(answer, { status: 'Ordered' }) : this.load()),
    });
  }

  // Navigation

  dialPhone(phone: string): void {
    this.outside.call(phone);
  }
  /** Opens the logo of a business in full size. */
  async profilePreview(media: readonly Media[] | undefined): Promise<void> {
    await this.overlays.modal('PostDetailViewPage', { media: media?.filter(({ type }) => type === 'display_picture') ?? [] });
  }
  protected openBusiness(party: Party): void {
    const profile = party.org_detail ?? party.organization_id?.org_detail;
    if (!profile) return;
    this.report('Tap_on_business_profile', { sourcePage: this.pageTexts.page });
    this.go('ProfileDetailPage', profile._id, slug(party.organization_id?.organization_name));
  }
  go(page: RouteKey, ...parts: string[]): void {
    void this.nav.navigateForward([`/${routingURL[page]}`, ...parts]);
  }

  protected report(type: TraderEventType, details?: EventDetails): void {
    this._aws.triggerTraderEvent(type, details);
  }
}

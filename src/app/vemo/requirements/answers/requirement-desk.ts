import { inject, signal, type WritableSignal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { slug } from '@app/core/address';
import { Overlays } from '@app/core/overlays';
import { Patience } from '@app/core/patience';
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
import type { BegunOrder } from '@app/zoltra-oms/oms-order-create/order-body';
import { worthOf } from './price';

/** In which the desks differ. */
interface DeskValues {
  /** Their name in reports. */
  page: string;
  /** What is said once an answer has changed. */
  updated: string;
  /** For the one desk that says it otherwise. */
  withdrawn?: string;
}

/** What is asked before an answer changes. */
export interface Decision {
  status: ProposalStatusBody['status'];
  /** The question, with the blank at its end that the platform's words have. */
  title: string;
  /** What happens to the other side, and to the other answers. */
  text: string;
  /** What has been done, where the desk's own words don't say it. */
  said?: string;
}

interface Party {
  organization_id?: BusinessRef;
  org_detail?: ProfileRef;
}

/**
 * A page on which one side of a requirement sees what was answered and decides on it: the owner's two desks, and the views
 * of who has sent a proposal or an enquiry.
 */
export abstract class RequirementDesk {
  protected readonly requirements = inject(RequirementsService);
  protected readonly overlays = inject(Overlays);
  protected readonly util = inject(UtilService);
  protected readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);
  private readonly outside = inject(Outside);
  private readonly route = inject(ActivatedRoute);

  protected abstract readonly values: DeskValues;

  abstract readonly requirementDetail: WritableSignal<RequirementRecord | undefined>;
  /** The answer that is being changed. */
  protected readonly changing = signal<string | undefined>(undefined);
  readonly waiting = new Patience();

  /** The requirement that the address names. */
  get id(): string {
    return String(this.route.snapshot.params['id']);
  }
  get isOwner(): boolean {
    const requirement = this.requirementDetail();
    return !!requirement && isOwn(requirement);
  }
  get isSending(): boolean {
    return !!this.changing();
  }
  get buys(): boolean {
    return this.requirementDetail()?.requirement_type !== 'Sell';
  }
  get isClosed(): boolean {
    return this.requirementDetail()?.status === 'Closed' || this.isGone;
  }
  /** The owner has deleted it, and what wasn't ordered ended with it. */
  get isGone(): boolean {
    return this.requirementDetail()?.doc_status === 'Inactive';
  }

  /** Reads everything anew; what is shown stays meanwhile. */
  protected abstract load(): void;

  // Answers

  /** What has become of an answer shows at once, also while the desk loads again. */
  protected abstract change(answer: SalesDocumentRecord, how: Partial<SalesDocumentRecord>): void;

  /** Asks first, and answers whether it is done. A refusal is often news, as when the other side was faster, so the desk loads again. */
  protected async decide(answer: SalesDocumentRecord, { status, title, text, said }: Decision): Promise<boolean> {
    const isSure = await this.overlays.ask({
      title: translate(title),
      text,
      yes: translate('confirm'),
      no: translate('cancel'),
      isLoss: status !== 'Accepted',
      // Whoever thinks better of it goes on reading the answer.
      onYes: () => void this.overlays.close(),
    });
    return !!isSure && this.proposalStatus(answer, status, false, said);
  }
  /** Takes back what was accepted, which ends the offer: that is said before, and afterwards who has done it. */
  protected async takeBack(answer: SalesDocumentRecord, title: string): Promise<void> {
    const [text, said] = ['withdrawing-acceptance', 'you-took-acceptance-back'].map(key => translate(key));
    await this.decide(answer, { status: 'Cancelled', title, text, said });
  }
  /** For the button that accepts an offer at once: it says how much it is. */
  protected acceptText(answer: SalesDocumentRecord): string {
    const sum = worthOf(answer);
    return sum ? translate('accept-sum', { sum }) : translate('accept');
  }
  async proposalAccept(answer: SalesDocumentRecord, rejectAll = false): Promise<void> {
    const said = translate('accepted-sum', { sum: worthOf(answer), name: answer.organization_id?.organization_name ?? '' });
    await this.proposalStatus(answer, 'Accepted', rejectAll, said);
  }
  /** Whether it is done. */
  protected async proposalStatus(
    answer: SalesDocumentRecord,
    status: ProposalStatusBody['status'],
    reject_all = false,
    said?: string,
  ): Promise<boolean> {
    if (this.isSending) return false;
    this.changing.set(answer._id);
    const isHere = rememberPage();
    try {
      await this.waiting.answer(this.requirements.accpetProposal(answer._id, { requirement_id: this.id, reject_all, status }));
      const { updated, withdrawn = updated } = this.values;
      void this.util.presentToast(said ?? translate(status === 'Cancelled' ? withdrawn : updated));
      this.change(answer, { status });
      this.load();
      return true;
    } catch (failure) {
      const said = tapMessage(failure);
      // Whoever has gone on meanwhile reads what it is about.
      void this.util.presentToast(isHere() ? said : `${this.requirementDetail()?.title}: ${said}`);
      if (!isDropped(failure)) this.load();
      return false;
    } finally {
      this.changing.set(undefined);
    }
  }

  /** Opens the order form with what the two have agreed on. The buyer orders, who may own the requirement or have answered it. */
  async placeOrder(answer: SalesDocumentRecord): Promise<void> {
    this.report('Services_order', { sourcePage: this.values.page });
    const begun = await this.overlays.modal<BegunOrder | true>('PlaceOrderPage', {
      propose_id: answer._id,
      type: this.requirementDetail()?.requirement_label,
      requirement_id: this.id,
      inco_term: answer.inco_term,
      unit: answer.items?.[0]?.unit_id,
    });
    if (typeof begun === 'object') return this.omsOrderCreate(answer, begun);
    if (begun) this.change(answer, { status: 'Ordered' });
    // It may have been ordered without our hearing of it, which is done once.
    this.load();
  }
  /** Opens the order form that goes step by step; who comes from the short one buys. */
  async omsOrderCreate(answer: SalesDocumentRecord, begun?: BegunOrder): Promise<void> {
    await this.overlays.modal('OmsOrderCreatePage', {
      receivedUserData: '',
      orderType: begun || this.buys ? 'buy' : 'sell',
      sourcePage: 'RfqDetail',
      rfq_id: this.id,
      proposal_id: answer._id,
      begun,
      placed: (isSure: boolean) => (isSure ? this.change(answer, { status: 'Ordered' }) : this.load()),
    });
  }

  // Ways on

  dialPhone(phone: string): void {
    this.outside.call(phone);
  }
  /** The picture of a business, large. */
  async profilePreview(media: readonly Media[] | undefined): Promise<void> {
    await this.overlays.modal('PostDetailViewPage', { media: media?.filter(({ type }) => type === 'display_picture') ?? [] });
  }
  protected openBusiness(party: Party): void {
    const profile = party.org_detail ?? party.organization_id?.org_detail;
    if (!profile) return;
    this.report('Tap_on_business_profile', { sourcePage: this.values.page });
    this.go('ProfileDetailPage', profile._id, slug(party.organization_id?.organization_name));
  }
  go(page: RouteKey, ...parts: string[]): void {
    void this.nav.navigateForward([`/${routingURL[page]}`, ...parts]);
  }

  // What is reported

  protected report(type: TraderEventType, details?: EventDetails): void {
    this._aws.triggerTraderEvent(type, details);
  }
}

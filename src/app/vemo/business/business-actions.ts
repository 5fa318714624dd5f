import { inject, signal, type WritableSignal } from '@angular/core';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { NavController } from '@ionic/angular/nav-controller';
import type { Observable } from 'rxjs';
import { businessPage } from '@app/core/address';
import { Overlays } from '@app/core/overlays';
import { Patience } from '@app/core/patience';
import { phoneText } from '@app/core/phone-text';
import { translate } from '@app/core/words';
import { Outside } from '@app/device/outside';
import type { BusinessDirectoryRow, ConnectionRecord } from '@app/records/network';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { UsageGate } from '@app/services/usage-gate.service';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';

/** What the page that shows businesses says of itself. */
interface BusinessHost {
  /** Its name in reports, and the name that it gives as their source, where that is another one. */
  page: string;
  sourcePage?: string;
  /** Its businesses are partners of somebody, and the reports have other names. */
  isNetwork?: boolean;
  /** Looking at contact details meets the tier's limit before the sheet opens. */
  limitsContacts?: boolean;
  /** Guests are sent to the login before they see a business page. */
  isForMembers?: boolean;
  /** Says nothing of who looks at contact details. */
  isQuiet?: boolean;
}

type Ids = WritableSignal<readonly string[]>;
const add = (ids: Ids, id: string): void => ids.update(all => [...all, id]);
const remove = (ids: Ids, id: string): void => ids.update(all => all.filter(other => other !== id));

const HEIGHTS = { breakpoints: [0, 0.3, 0.5, 0.8], initialBreakpoint: 0.5 };

/**
 * Everything that a page lets its user do with another business. A page makes one for itself:
 *
 *   readonly actions = new BusinessActions({ page: 'Business List Page', limitsContacts: true });
 */
export class BusinessActions {
  private readonly _aws = inject(AwsEventService);
  private readonly gate = inject(UsageGate);
  private readonly nav = inject(NavController);
  private readonly outside = inject(Outside);
  private readonly overlays = inject(Overlays);
  private readonly sheets = inject(ActionSheetController);
  private readonly util = inject(UtilService);
  private readonly web = inject(WebService);

  /** The ids of the businesses and connections that are being changed. */
  readonly changing: Ids = signal([]);
  /** Those connections among them that are being declined, withdrawn or ended. */
  readonly ending: Ids = signal([]);
  /** The requests that were accepted here, or the businesses that had sent them. */
  readonly accepted: Ids = signal([]);
  /** The ids of the businesses whose chat is on its way. */
  readonly talking: Ids = signal([]);

  constructor(readonly host: BusinessHost) {}

  open(business: BusinessDirectoryRow): void {
    if (this.host.isForMembers && !this.gate.isSignedIn()) return;
    this.report('Tap_on_business_profile');
    const { _id, organization_id } = business;
    void this.nav.navigateForward(businessPage(_id, organization_id.organization_name));
  }

  /** Asks for a connection, or accepts the one that was asked for. True once that is on its way. */
  async connect(business: BusinessDirectoryRow): Promise<boolean> {
    const { _id } = business.organization_id;
    const status = await this.gate.connect(_id, () => {
      add(this.changing, _id);
      this.report(this.host.isNetwork ? 'Connections_connect' : 'Business_profile_connect');
    });
    remove(this.changing, _id);
    // Cards draw it anew because `changing` has just changed.
    if (status) business.connect_status = status;
    if (status === 'Connected') add(this.accepted, _id);
    return !!status;
  }

  /** Shows phone and e-mail. */
  async contact(business: BusinessDirectoryRow): Promise<void> {
    if (this.host.limitsContacts && !(await this.gate.allows('requesting_user_contact_info'))) return;
    if (!this.gate.isSignedIn()) return;
    if (!this.host.isQuiet) this.report(this.host.isNetwork ? 'Connections_contact' : 'Business_profile_contact');
    await this.overlays.modal('ContactActionSheetPage', { organization: business.organization_id }, 'picker', HEIGHTS);
    this.util.getBucketDetails();
  }
  dialPhone(business: BusinessDirectoryRow): void {
    this.report('Connections_call');
    this.outside.call(phoneText(business.organization_id.organization_phone_number));
  }
  emailEvent(business: BusinessDirectoryRow): void {
    this.report('Connections_email');
    this.outside.mail(business.organization_id.organization_email?.email ?? '');
  }

  async chat(business: BusinessDirectoryRow): Promise<void> {
    const { _id } = business.organization_id;
    add(this.talking, _id);
    await this.gate.chat(_id, () => this._aws.triggerTraderEvent('Business_profile_chat', { sourcePage: this.host.page }));
    remove(this.talking, _id);
  }
  isAccepted({ _id, organization_profile_data }: ConnectionRecord): boolean {
    return [_id, organization_profile_data.organization_id._id].some(id => this.accepted().includes(id));
  }
  /** Whether the one button that a card has for this business has been tapped. */
  isBusyWith({ organization_id: { _id } }: BusinessDirectoryRow): boolean {
    return this.changing().includes(_id) || this.talking().includes(_id);
  }

  /** What a business offers besides the one button of its card. */
  async more(business: BusinessDirectoryRow): Promise<void> {
    const sheet = await this.sheets.create({
      header: business.organization_id.organization_name,
      buttons: [
        { text: translate('chat'), icon: 'chatbubble-outline', handler: () => void this.chat(business) },
        { text: translate('contact-details'), icon: 'call-outline', handler: () => void this.contact(business) },
        { text: translate('cancel'), icon: 'close', role: 'cancel' },
      ],
    });
    await sheet.present();
  }

  // Requests and connections

  async accept(request: ConnectionRecord): Promise<boolean> {
    this.report('Invitations_accept');
    const isDone = await this.change(request, this.web.editConnection(request._id, 'Connected'), 'Accept Successfully');
    if (isDone) add(this.accepted, request._id);
    return isDone;
  }
  async decline(request: ConnectionRecord): Promise<boolean> {
    this.report('Invitations_decline');
    return this.change(request, this.web.deleteConnection(request._id), 'Decline Successfully', this.ending);
  }
  /** Declines a request, withdraws one's own or ends a connection: the same call, told in other words. */
  async end(connection: ConnectionRecord, said: string, event?: TraderEventType): Promise<boolean> {
    const isDone = await this.change(connection, this.web.deleteConnection(connection._id), said, this.ending);
    if (isDone && event) this.report(event);
    return isDone;
  }
  /** The sheet from which a connection can be removed. True when the user has said so twice. */
  async wantsRemoval(): Promise<boolean> {
    const sheet = await this.sheets.create({
      buttons: [
        { text: translate('Remove Connection'), icon: 'person-remove-outline', role: 'destructive' },
        { text: translate('cancel'), icon: 'close', role: 'cancel' },
      ],
    });
    await sheet.present();
    return (await sheet.onDidDismiss()).role === 'destructive' && this.confirmsRemoval();
  }
  confirmsRemoval(): Promise<boolean> {
    return this.overlays.ask({
      title: translate('Remove Connection'),
      text: translate('Are you sure you want to remove this connection?'),
      yes: translate('confirm'),
      no: translate('cancel'),
      isLoss: true,
    });
  }

  private async change({ _id }: ConnectionRecord, request: Observable<unknown>, said: string, kind?: Ids): Promise<boolean> {
    let isDone = false;
    await this.util.once(`connection ${_id}`, async () => {
      add(this.changing, _id);
      if (kind) add(kind, _id);
      try {
        await new Patience().answer(request);
      } finally {
        remove(this.changing, _id);
        if (kind) remove(kind, _id);
      }
      isDone = true;
      void this.util.presentToast(translate(said));
    });
    return isDone;
  }

  // What is reported

  private report(type: TraderEventType): void {
    const { page, sourcePage = page } = this.host;
    this._aws.triggerTraderEvent(type, type === 'Sent_withdraw' ? undefined : { sourcePage });
  }
}

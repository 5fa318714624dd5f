import { inject, signal, type WritableSignal } from '@angular/core';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { NavController } from '@ionic/angular/nav-controller';
import type { Observable } from 'rxjs';
import { businessPage } from '@app/core/address';
import { Overlays } from '@app/core/overlays';
import { PendingRequest } from '@app/core/pending-request';
import { phoneText } from '@app/core/phone-text';
import { translate } from '@app/core/words';
import { Outside } from '@app/device/outside';
import type { BusinessDirectoryRow, ConnectionRecord } from '@app/records/network';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { UsageGate } from '@app/services/usage-gate.service';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { findConnection } from './connection-with';

interface BusinessActionsOptions {
  /** The page's name in analytics events. If `sourcePage` is set, all events but those of chats use that instead. */
  page: string;
  sourcePage?: string;
  /** Sends the analytics events of lists of connections, which have other names. */
  isConnectionList?: boolean;
  /** Checks the tier's limit before the sheet with contact details opens. */
  limitsContacts?: boolean;
  /** Guests are sent to the login before they see a business page. */
  isForMembers?: boolean;
  /** Sends no analytics event when the user views contact details. */
  isQuiet?: boolean;
}

type Ids = WritableSignal<readonly string[]>;
const add = (ids: Ids, id: string): void => ids.update(all => [...all, id]);
const remove = (ids: Ids, id: string): void => ids.update(all => all.filter(other => other !== id));

const HEIGHTS = { breakpoints: [0, 0.3, 0.5, 0.8], initialBreakpoint: 0.5 };

/**
 * The actions that a page offers on other businesses:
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

  /** The ids of businesses and connections with a change in progress. */
  readonly changingIds: Ids = signal([]);
  /** The ids among them whose connection is being declined, withdrawn or removed. */
  readonly endingIds: Ids = signal([]);
  /** The ids of the connection requests accepted on this page, or of the businesses that sent them. */
  readonly acceptedIds: Ids = signal([]);
  /** The ids of the businesses whose chat is being opened. */
  readonly openingChatIds: Ids = signal([]);

  constructor(readonly options: BusinessActionsOptions) {}

  open(business: BusinessDirectoryRow): void {
    if (this.options.isForMembers && !this.gate.ensureSignedIn()) return;
    this.report('Tap_on_business_profile');
    const { _id, organization_id } = business;
    void this.nav.navigateForward(businessPage(_id, organization_id.organization_name));
  }

  /** Sends a connection request, or accepts the one that the business has sent. True on success. */
  async connect(business: BusinessDirectoryRow): Promise<boolean> {
    // A second tap would end the busy state of the first, and the card would go on showing “Connect”.
    if (this.isBusyWith(business)) return false;
    const { _id } = business.organization_id;
    add(this.changingIds, _id);
    const status = await this.gate.connect(_id, () =>
      this.report(this.options.isConnectionList ? 'Connections_connect' : 'Business_profile_connect'),
    );
    remove(this.changingIds, _id);
    // Mutating the row is enough: `changingIds` has just changed, so the cards render again.
    if (status) business.connect_status = status;
    if (status === 'Connected') add(this.acceptedIds, _id);
    return !!status;
  }

  async showContactDetails(business: BusinessDirectoryRow): Promise<void> {
    if (this.options.limitsContacts && !(await this.gate.allows('requesting_user_contact_info'))) return;
    if (!this.gate.ensureSignedIn()) return;
    if (!this.options.isQuiet) this.report(this.options.isConnectionList ? 'Connections_contact' : 'Business_profile_contact');
    const { _id: profileId, organization_id: organization } = business;
    await this.overlays.modal('ContactActionSheetPage', { organization, profileId }, 'picker', HEIGHTS);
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
    add(this.openingChatIds, _id);
    await this.gate.chat(_id, () => this._aws.triggerTraderEvent('Business_profile_chat', { sourcePage: this.options.page }));
    remove(this.openingChatIds, _id);
  }
  isAccepted({ _id, organization_profile_data }: ConnectionRecord): boolean {
    return [_id, organization_profile_data.organization_id._id].some(id => this.acceptedIds().includes(id));
  }
  /** Whether the main button on the card of this business is waiting for a response. */
  isBusyWith({ organization_id: { _id } }: BusinessDirectoryRow): boolean {
    return this.changingIds().includes(_id) || this.openingChatIds().includes(_id);
  }

  /** Opens a sheet with the ways to contact the business. */
  async more(business: BusinessDirectoryRow): Promise<void> {
    const sheet = await this.sheets.create({
      header: business.organization_id.organization_name,
      buttons: [
        { text: translate('chat'), icon: 'chatbubble-outline', handler: () => void this.chat(business) },
        { text: translate('contact-details'), icon: 'call-outline', handler: () => void this.showContactDetails(business) },
        { text: translate('cancel'), icon: 'close', role: 'cancel' },
      ],
    });
    await sheet.present();
  }

  // Requests and connections

  async accept(request: ConnectionRecord): Promise<boolean> {
    this.report('Invitations_accept');
    const isDone = await this.change(request, this.web.editConnection(request._id, 'Connected'), 'Accept Successfully');
    if (isDone) add(this.acceptedIds, request._id);
    return isDone;
  }
  async decline(request: ConnectionRecord): Promise<boolean> {
    this.report('Invitations_decline');
    return this.change(request, this.web.deleteConnection(request._id), 'Decline Successfully', this.endingIds);
  }
  /** Declines a request, withdraws the user's own or removes a connection: the same API call with a different toast (`toast`). */
  async deleteConnection(connection: ConnectionRecord, toast: string, event?: TraderEventType): Promise<boolean> {
    const isDone = await this.change(connection, this.web.deleteConnection(connection._id), toast, this.endingIds);
    if (isDone && event) this.report(event);
    return isDone;
  }
  /** Asks for confirmation and removes the connection with a business. True if they are no longer connected. */
  async removeConnection({ organization_id }: BusinessDirectoryRow): Promise<boolean> {
    if (!(await this.confirmRemoval())) return false;
    let isGone = false;
    await this.util.once('find connection', async () => {
      const connection = await findConnection(this.web, organization_id);
      isGone = !connection || (await this.deleteConnection(connection, 'Connection Removed'));
    });
    return isGone;
  }
  /** Opens the sheet for removing a connection. True when the user chose the removal and confirmed it. */
  async chooseRemoval(): Promise<boolean> {
    const sheet = await this.sheets.create({
      buttons: [
        { text: translate('Remove Connection'), icon: 'person-remove-outline', role: 'destructive' },
        { text: translate('cancel'), icon: 'close', role: 'cancel' },
      ],
    });
    await sheet.present();
    return (await sheet.onDidDismiss()).role === 'destructive' && this.confirmRemoval();
  }
  confirmRemoval(): Promise<boolean> {
    return this.overlays.ask({
      title: translate('Remove Connection'),
      text: translate('Are you sure you want to remove this connection?'),
      yes: translate('confirm'),
      no: translate('cancel'),
      isDestructive: true,
    });
  }

  /** Sends a change of a connection. Meanwhile its id is in `changingIds`, and in `alsoIn`. */
  private async change({ _id }: ConnectionRecord, request: Observable<unknown>, toast: string, alsoIn?: Ids): Promise<boolean> {
    let isDone = false;
    await this.util.once(`connection ${_id}`, async () => {
      add(this.changingIds, _id);
      if (alsoIn) add(alsoIn, _id);
      try {
        await new PendingRequest().send(request);
      } finally {
        remove(this.changingIds, _id);
        if (alsoIn) remove(alsoIn, _id);
      }
      isDone = true;
      void this.util.presentToast(translate(toast));
    });
    return isDone;
  }

  private report(type: TraderEventType): void {
    const { page, sourcePage = page } = this.options;
    this._aws.triggerTraderEvent(type, type === 'Sent_withdraw' ? undefined : { sourcePage });
  }
}

import { Directive, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { businessPage } from '@app/core/address';
import { LoadedRecord } from '@app/core/loaded-record';
import { Overlays } from '@app/core/overlays';
import { firstPicture, logoOf } from '@app/core/pictures';
import { Sending } from '@app/core/sending';
import { translate } from '@app/core/words';
import type { SalesDocumentRecord } from '@app/records/market';
import type { ProfileRef } from '@app/records/people';
import { RequirementsService } from '@app/services/requirements.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UsageGate } from '@app/services/usage-gate.service';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';

/** One enquiry about a product. The seller replies to it in a chat. */
@Directive()
export abstract class EnquiryDetail {
  private readonly requirements = inject(RequirementsService);
  private readonly gate = inject(UsageGate);
  private readonly util = inject(UtilService);
  private readonly nav = inject(NavController);
  private readonly web = inject(WebService);
  private readonly overlays = inject(Overlays);
  private readonly id = String(inject(ActivatedRoute).snapshot.params['id']);

  /** The user is the buyer, who sent the enquiry. */
  abstract readonly isSent: boolean;
  get listPage(): string {
    return this.isSent ? routingURL.MyEnquiryProductsListPage : routingURL.EnquiryReceivedProductsListPage;
  }
  readonly enquiry = new LoadedRecord(() => this.requirements.myEnquiryDetail(this.id));
  readonly openingChat = new Sending();
  readonly ordering = new Sending();

  get profile(): ProfileRef | undefined {
    const enquiry = this.enquiry.value();
    return enquiry?.org_detail ?? enquiry?.organization_id?.org_detail;
  }
  get picture(): string | undefined {
    const enquiry = this.enquiry.value();
    return enquiry && logoOf(enquiry);
  }
  get productPicture(): string | undefined {
    return firstPicture(this.enquiry.value()?.source_id?.media);
  }

  async navigateChat(organizationId: string): Promise<void> {
    const title = this.enquiry.value()?.source_id?.item_name;
    const message = translate(this.isSent ? 'chat-to-seller' : 'chat-about-enquiry', { title });
    // A reply to an enquiry doesn't count against the allowance, so only the buyer's chat is checked.
    const { gate, util } = this;
    await this.openingChat.send(() =>
      this.isSent ? gate.chat(organizationId, undefined, { message }) : util.chatDetail(organizationId, undefined, { message }),
    );
  }
  async placeOrder(): Promise<void> {
    const seller = await this.ordering.send(this.web.getProfileDetail(this.profile?._id ?? ''));
    if (!seller) return;
    const enquiry = this.enquiry.value();
    // Without a response the order may still have arrived. Only the reload shows that.
    const onPlaced = (isSure: boolean) =>
      isSure ? this.enquiry.value.update(enquiry => enquiry && { ...enquiry, status: 'Ordered' }) : this.enquiry.restart();
    await this.overlays.modal('OmsOrderCreatePage', { orderType: 'buy', receivedUserData: seller.data, enquiry, onPlaced });
  }
  toOrders(): void {
    void this.nav.navigateForward('/order-placed');
  }
  profileDetail({ organization_id }: SalesDocumentRecord): void {
    if (this.profile) void this.nav.navigateForward(businessPage(this.profile._id, organization_id?.organization_name));
  }
}

import { Directive, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { Observable } from 'rxjs';
import { businessPage } from '@app/core/address';
import { PagedList } from '@app/core/paged-list';
import { firstPicture } from '@app/core/pictures';
import type { UncountedPage } from '@app/records/lists';
import type { SalesDocumentRecord } from '@app/records/market';
import type { BusinessRef } from '@app/records/people';
import { AwsEventService } from '@app/services/event/aws-event.service';
import type { TraderEventType } from '@app/services/event/event-stream.config';
import { RequirementsService } from '@app/services/requirements.service';
import { type RouteKey, routingURL } from '@app/services/routing-navigation.modal';

/** The base of the two pages with enquiries about products, those sent and those received. Both use enquiry-list.html. */
@Directive()
export abstract class EnquiryList {
  protected readonly requirements = inject(RequirementsService);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);

  readonly list = new PagedList<SalesDocumentRecord>(({ skip, limit }) => this.load({ skip, limit }), 10);
  abstract readonly texts: { title: string; emptyTitle: string; emptyText: string };
  /** The page that shows an enquiry in full, and the analytics event for opening it. */
  protected abstract readonly detail: { page: RouteKey; event: TraderEventType; sourcePage: string };
  readonly menuPage = routingURL.MenuPage;
  readonly productsPage = routingURL.ProductsListTabPage;
  readonly addProductPage = routingURL.AddProductPage;
  /** The user's business has sent these enquiries: the seller's name is a link, and the button leads to more products to ask about. */
  readonly isSent: boolean = false;

  protected abstract load(part: { skip: number; limit: number }): Observable<UncountedPage<SalesDocumentRecord>>;
  abstract businessOf(enquiry: SalesDocumentRecord): BusinessRef | undefined;

  readonly pictureOf = ({ source_id }: SalesDocumentRecord): string | undefined => firstPicture(source_id?.media);

  open({ _id }: SalesDocumentRecord): void {
    const { page, event, sourcePage } = this.detail;
    void this.nav.navigateForward([`/${routingURL[page]}`, _id]);
    this._aws.triggerTraderEvent(event, { sourcePage });
  }
  profileDetail(enquiry: SalesDocumentRecord): void {
    const business = this.businessOf(enquiry);
    if (!business?.org_detail) return;
    void this.nav.navigateForward(businessPage(business.org_detail._id, business.organization_name));
  }
}

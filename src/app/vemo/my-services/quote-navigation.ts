import { inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Overlays } from '@app/core/overlays';
import type { ServiceQuoteRecord } from '@app/records/services';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';

/** Opens the pages about a quote. `page`: the name of the opening page in analytics events. */
export class QuoteNavigation {
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly _aws = inject(AwsEventService);

  constructor(private readonly page: string) {}

  /** Opens the quote, or the summary if it is already booked. */
  viewQuotations(quote: ServiceQuoteRecord): void {
    const quotation_id = quote.quotation_id._id;
    const { _id: bid_id, bid_status } = quote.bid_id;
    if (bid_status === 'Won') void this.overlays.modal('SummaryDetailPage', { quotation_id });
    else void this.nav.navigateForward(`/${routingURL.MyServiceQuotationPage}`, { queryParams: { quotation_id, bid_id } });
    this._aws.triggerTraderEvent(TraderEventType.Quote_view, { sourcePage: this.page });
  }
  openVendorDetail({ vendor_id }: Pick<ServiceQuoteRecord, 'vendor_id'>): void {
    void this.nav.navigateForward([`/${routingURL.VendorListPage}`, vendor_id._id]);
    this._aws.triggerTraderEvent(TraderEventType.Vendor_profile, { sourcePage: this.page });
  }
}

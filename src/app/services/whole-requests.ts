import { entriesOf } from '@app/core/entries';
import type { ServiceQuotation, ServiceQuoteRecord, ServiceRequestRecord } from '@app/records/services';

/** Old requests have lost the form that they were made with, or some of what it asked; the rest can be read all the same. */
export const wholeRequest = (request: ServiceRequestRecord): ServiceRequestRecord => ({
  ...request,
  source_id: request?.source_id ?? { _id: '', name: '', navigation: '' },
  field_config: entriesOf(request?.field_config),
  // Half a lane leads nowhere; what was asked for names the ports, too.
  lane: request?.lane?.from && request.lane.to ? request.lane : undefined,
});

/** A quote without its bid can't be compared, opened or booked. */
export const wholeQuotes = (quotes: readonly ServiceQuoteRecord[] | null | undefined): ServiceQuoteRecord[] =>
  (quotes ?? [])
    .filter(quote => quote?.bid_id && quote.quotation_id)
    .map(quote => ({
      ...quote,
      vendor_id: quote.vendor_id ?? { _id: '', company_name: '' },
      source_id: wholeRequest(quote.source_id),
    }));

export const wholeQuotation = (quotation: ServiceQuotation): ServiceQuotation => ({
  ...quotation,
  service_bid: wholeQuotes(quotation.service_bid),
});

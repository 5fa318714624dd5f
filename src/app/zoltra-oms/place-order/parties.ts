import type { Country } from '@app/records/lists';
import type { SalesDocumentRecord } from '@app/records/market';
import type { BusinessRef } from '@app/records/people';
import type { PhoneValue } from '@app/ui/phone-numbers';

/** One side of an order, with the country that it trades from. */
export interface Party {
  business?: BusinessRef;
  country?: Country;
}

/**
 * Who buys and who sells. A quotation answers the buyer's enquiry about what another business offers; a proposal is the
 * seller's answer to what the buyer has asked for.
 */
export function partiesOf({
  enquiry,
  requirement_data: wanted,
  organization_id,
}: SalesDocumentRecord): Record<'importer' | 'exporter', Party> {
  // What was asked about may be a product, which has no requirement.
  const owner = wanted?.organization_id ?? organization_id;
  const ofRequirement = { business: owner, country: wanted?.country ?? owner?.organization_country };
  const other = enquiry ? enquiry.organization_id : organization_id;
  const ofAnswer = { business: other, country: other?.organization_country };
  return enquiry ? { importer: ofAnswer, exporter: ofRequirement } : { importer: ofRequirement, exporter: ofAnswer };
}

export function phoneOf({ business, country }: Party): PhoneValue | null {
  const phone = business?.organization_phone_number;
  if (!phone?.phone_number) return null;
  return { number: phone.phone_number, countryCode: phone.country || (country?.country_code ?? ''), dialCode: phone.ext ?? '' };
}

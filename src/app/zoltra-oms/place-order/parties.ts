import { portTag } from '@app/common/ports-by-mode';
import type { Country, Port } from '@app/records/lists';
import type { SalesDocumentRecord } from '@app/records/market';
import type { BusinessRef } from '@app/records/people';
import { phoneValue } from '@app/ui/phone-value';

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

/** Where both sides want the goods to be loaded and to arrive. What flies now doesn't arrive at the seaport that was asked for. */
export function portsOf({ enquiry, requirement_data: wanted, source_port, destination_port, mode_of_shipment }: SalesDocumentRecord): {
  from?: Port;
  to?: Port;
} {
  const to = enquiry ? enquiry.destination_port : (wanted?.port_of_destination?.[0] ?? destination_port);
  const asked = wanted?.mode_of_shipment?.category_name;
  return { from: source_port, to: portTag(asked) === portTag(mode_of_shipment?.category_name) ? to : undefined };
}

export const phoneOf = ({ business, country }: Party) => phoneValue(business?.organization_phone_number, country?.country_code);

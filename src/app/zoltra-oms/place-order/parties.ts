import { portTag } from '@app/common/ports-by-mode';
import type { Country, Port } from '@app/records/lists';
import type { SalesDocumentRecord } from '@app/records/market';
import type { BusinessRef } from '@app/records/people';
import { toPhoneValue } from '@app/ui/phone-value';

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
  requirement_data: requirement,
  organization_id: author,
}: SalesDocumentRecord): Record<'importer' | 'exporter', Party> {
  // An enquiry about a product has no requirement.
  const owner = requirement?.organization_id ?? author;
  const ownerParty = { business: owner, country: requirement?.country ?? owner?.organization_country };
  if (enquiry) return { importer: partyOf(enquiry.organization_id), exporter: ownerParty };
  return { importer: ownerParty, exporter: partyOf(author) };
}
const partyOf = (business?: BusinessRef): Party => ({ business, country: business?.organization_country });

/** The ports of loading and arrival. If the proposal changes the mode of shipment, the requested port no longer fits and is left out. */
export function portsOf({ enquiry, requirement_data: requirement, source_port, destination_port, mode_of_shipment }: SalesDocumentRecord): {
  from?: Port;
  to?: Port;
} {
  const to = enquiry ? enquiry.destination_port : (requirement?.port_of_destination?.[0] ?? destination_port);
  // Products have no mode of shipment, and enquiries about them name a seaport.
  const requestedMode = requirement?.mode_of_shipment?.category_name;
  return { from: source_port, to: portTag(requestedMode) === portTag(mode_of_shipment?.category_name) ? to : undefined };
}

export function phoneOf({ business, country }: Party) {
  const phone = business?.organization_phone_number;
  const countryCode = phone?.country || country?.country_code;
  // A quote may name the number without its dialling code.
  const home = [country, business?.organization_country].find(known => known?.country_code === countryCode);
  return toPhoneValue(phone && { ...phone, ext: phone.ext || home?.phonecode }, countryCode);
}

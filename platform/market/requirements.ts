import type { RequirementRecord } from '@app/records/market';
import type { Phone } from '@app/records/people';
import { organizations } from '../businesses/organizations';
import { hasOpenedContact, profileOf } from '../businesses/profiles';
import { viewOwner } from '../businesses/profiles.view';
import type { Reader } from '../endpoint';
import { type StoredMedia, viewMedia } from '../files';
import { viewCategory } from '../lists/categories';
import { countries } from '../lists/countries';
import { currencies } from '../lists/currencies';
import { choices } from '../lists/master-lists';
import { ports } from '../lists/ports';
import { units } from '../lists/units';
import { table } from '../world';

/** What a business wants to buy or sell. */
export interface RequirementRow {
  _id: string;
  organization: string;
  title: string;
  type: 'Buy' | 'Sell';
  status: 'Open' | 'Closed';
  doc_status: 'Active' | 'Inactive';
  created_at: string;
  product_line?: string;
  categories: string[];
  sub_categories: string[];
  quantity: number | null;
  minimum_order_quantity: number | null;
  unit?: string;
  rate_unit?: string;
  price: number | null;
  currency: string;
  description: string;
  media: StoredMedia[];
  contact_number?: Phone;
  contact_email: string;
  order_type?: string;
  mode_of_shipment?: string;
  incoterm?: string;
  payment_terms: string;
  expected_delivery_date?: string | null;
  /** Countries of origin and of destination, and ports of destination. */
  sources: string[];
  destinations: string[];
  ports: string[];
  /** Left out of its owner's lists too; businesses that have answered it can still read it. */
  deleted?: boolean;
  /** Businesses that the owner has invited to answer. */
  invited: string[];
}

export const requirements = table<RequirementRow>('requirement', 54);

const existingRows = <T>(ids: string[], of: { get(id: string): T | undefined }): T[] => ids.flatMap(id => of.get(id) ?? []);
const viewChoice = (id: string | undefined) => {
  const found = choices.get(id);
  return found && { _id: found._id, category_name: found.category_name };
};

/** A requirement as every response contains it. Only its owner and businesses that have opened the contact get its contact details. */
export function viewRequirement(reader: Reader, row: RequirementRow): RequirementRecord {
  const unit = (id: string | undefined) => units.get(id);
  const currency = currencies.get(row.currency);
  return {
    _id: row._id,
    title: row.title,
    requirement_type: row.type,
    requirement_label: row.type === 'Buy' ? 'sn-buy-requirement' : 'sn-sell-requirement',
    status: row.status,
    doc_status: row.doc_status,
    created_at: row.created_at,
    ...viewOwner(reader, row.organization),
    country: countries.get(organizations.need(row.organization).organization_country),
    items: [{ item_id: row.product_line, item_name: row.title, rate_unit_id: unit(row.rate_unit) }],
    category: row.categories.map(id => viewCategory(reader, id)),
    sub_category: row.sub_categories.map(id => viewCategory(reader, id)),
    quantity: row.quantity,
    minimum_order_quantity: row.minimum_order_quantity,
    unit: unit(row.unit),
    tgt_price: row.price,
    currency: currency && { _id: currency._id, currency_code: currency.currency_code },
    description: row.description,
    media: viewMedia(reader, row.media),
    ...((row.organization === reader.caller?.organizationId || hasOpenedContact(reader.caller, row.organization)) && contactOf(row)),
    order_type: viewChoice(row.order_type),
    mode_of_shipment: viewChoice(row.mode_of_shipment),
    incoterms: viewChoice(row.incoterm),
    payment_terms: row.payment_terms,
    expected_delivery_date: row.expected_delivery_date,
    source_of_supply: existingRows(row.sources, countries),
    destination_of_supply: existingRows(row.destinations, countries),
    port_of_destination: existingRows(row.ports, ports),
  };
}

/**
 * A requirement's contact details. `viewRequirement` gives them to its owner and to businesses that have opened the contact, `answers.ts` also
 * to those that have answered.
 */
export const contactOf = ({ contact_number, contact_email }: RequirementRow) => ({ contact_number, contact_email });

/** Whether others may find a requirement. */
export const isPublicRequirement = (row: RequirementRow): boolean =>
  row.status === 'Open' && row.doc_status === 'Active' && profileOf(row.organization).doc_status === 'Active';

import type { Counterparty, NewBusiness } from '@app/records/orders';
import type { Organization, Tier } from '@app/records/people';

/** The other business of a new order, as the order form expects it. */
export interface OmsCounterpartyRecord {
  _id?: string;
  business_name?: string;
  system_user_id?: string;
  bucket?: Tier;
  organization_id?: Partial<Organization> & { _id: string };
  connection_detail?: { connection_status: string };
  /** The user has just added this business. */
  isNew?: boolean;
}

/** The fields of an organisation that the form needs. */
const FIELDS = [
  '_id',
  'organization_email',
  'organization_phone_number',
  'organization_address_line1',
  'organization_address_line2',
  'organization_city',
  'organization_state',
  'organization_country',
  'organization_pin_code',
  'realm_identifier',
] as const;
const fieldsOf = (organization?: Partial<Organization>): OmsCounterpartyRecord['organization_id'] =>
  organization?._id ? { _id: organization._id, ...Object.fromEntries(FIELDS.map(field => [field, organization[field]])) } : undefined;

/** A buyer or seller that the business has traded with before. */
export function fromPartner(row: Counterparty): OmsCounterpartyRecord {
  const { bucket, system_user_id, business_name, profile_id } = row;
  const organization_id = fieldsOf(row.vendor_organization_id ?? row.customer_organization_id);
  return { bucket, system_user_id, business_name, organization_id, _id: profile_id?._id };
}

export function fromNewBusiness({ org_data, profile_data }: NewBusiness): OmsCounterpartyRecord {
  const { _id, system_user_id } = profile_data;
  return { business_name: org_data.display_name, organization_id: fieldsOf(org_data), system_user_id, _id, isNew: true };
}

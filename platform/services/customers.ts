import type { CustomerRecord } from '@app/records/services';
import { type OrganizationRow, organizations } from '../businesses/organizations';
import { isAgreed, orders } from '../orders/orders';
import { table } from '../world';

export interface CustomerRow extends Omit<CustomerRecord, 'customer_country'> {
  /** The business whose customer this is. */
  owner: string;
  customer_country: string;
}

/** The entry with which a business records another one as its customer. */
export const customerFrom = (
  owner: string,
  { organization_name, organization_email, organization_phone_number: phone, organization_country }: OrganizationRow,
): Omit<CustomerRow, '_id'> => ({
  owner,
  company_name: organization_name,
  first_name: organization_name,
  customer_email: organization_email.email,
  customer_primary_phone_number: {
    type: 'Primary',
    country: phone.country,
    ext: phone.ext && `+${phone.ext}`,
    phone_number: phone.phone_number ?? '',
  },
  user_registration_number: '',
  customer_country: organization_country,
  // Only customers that are added by hand are linked to a user.
  is_user_exist: false,
});

/** The customers that businesses have recorded. */
export const customers = table<CustomerRow>('customer', 84);

export const customersOf = (owner: string): CustomerRow[] => customers.filter(row => row.owner === owner);

/** Adds the buyers of a business's orders to its customers. */
export function addBuyers(owner: string): void {
  const knownEmails = new Set(customersOf(owner).map(row => row.customer_email.toLowerCase()));
  const buyers = new Set(orders.filter(o => o.seller === owner && isAgreed(o)).map(o => organizations.need(o.buyer)));
  for (const buyer of buyers) if (!knownEmails.has(buyer.organization_email.email.toLowerCase())) customers.add(customerFrom(owner, buyer));
}

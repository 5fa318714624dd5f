import type { CustomerRecord } from '@app/records/services';
import { type OrganizationRow, organizations } from '../businesses/organizations';
import { isAgreed, orders } from '../orders/orders';
import { table } from '../world';

export interface ImporterRow extends Omit<CustomerRecord, 'customer_country'> {
  /** Whose customer it is. */
  owner: string;
  customer_country: string;
}

/** What a business notes of one whom it sells to. */
export const noted = (
  owner: string,
  { organization_name, organization_email, organization_phone_number: phone, organization_country }: OrganizationRow,
): Omit<ImporterRow, '_id'> => ({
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
  is_user_exist: false,
});

/** Those whom a business sells to, as it has written them down itself. */
export const importers = table<ImporterRow>('importer', 84);

/** Those whom a business sells to. Who has an order with it needn't be written down first. */
export function importersOf(owner: string): ImporterRow[] {
  const own = () => importers.filter(row => row.owner === owner);
  const known = new Set(own().map(row => row.customer_email.toLowerCase()));
  const met = new Set(orders.filter(o => o.seller === owner && isAgreed(o)).map(o => organizations.need(o.buyer)));
  for (const buyer of met) if (!known.has(buyer.organization_email.email.toLowerCase())) importers.add(noted(owner, buyer));
  return own();
}

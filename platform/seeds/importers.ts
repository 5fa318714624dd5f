import type { CustomerRecord } from '@app/records/services';
import { table } from '../world';
import { countries } from './countries';
import { organizationOf, organizations } from './organizations';

export interface ImporterRow extends Omit<CustomerRecord, 'customer_country'> {
  /** Whose customer it is. */
  owner: string;
  customer_country: string;
}

/** Those whom a business sells to, as it has written them down itself. */
export const importers = table<ImporterRow>('importer', 84, world => {
  const owner = organizationOf(world, 'Kaveri Agro Exports')._id;
  const abroad = organizations(world).filter(o => countries(world).need(o.organization_country).country_code !== 'IN');
  const first = ['Selat Maju Trading Sdn Bhd', 'Qasr Al Barakah Foodstuff Trading LLC', 'Morgensiel Handelskontor GmbH'];
  const known = [...first.map(name => organizationOf(world, name)), ...abroad.filter(o => !first.includes(o.organization_name))];
  return known.slice(0, 25).map(({ organization_name, organization_email, organization_phone_number: phone, organization_country }, i) => ({
    owner,
    // Written down with nothing but its address.
    company_name: i === 7 ? '' : organization_name,
    first_name: organization_name,
    customer_email: organization_email.email,
    customer_primary_phone_number: {
      type: 'Primary',
      country: phone.country,
      ext: phone.ext && `+${phone.ext}`,
      phone_number: phone.phone_number ?? '',
    },
    user_registration_number: i % 2 ? '' : `REG-${20260 + i}`,
    customer_country: organization_country,
    is_user_exist: false,
  }));
});

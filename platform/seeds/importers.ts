import { isNamesake } from '@app/core/checked-name';
import type { CustomerRecord } from '@app/records/services';
import { table, type World } from '../world';
import { countries } from './countries';
import { isAgreed, orders } from './orders';
import { organizationOf, type OrganizationRow, organizations } from './organizations';
import { users } from './people';

export interface ImporterRow extends Omit<CustomerRecord, 'customer_country'> {
  /** Whose customer it is. */
  owner: string;
  /** The business itself, where it is known and nobody has typed it. */
  buyer?: string;
  customer_country: string;
}

/** Where a buyer is reached. Whoever has left them would else go on being asked where its goods are to go. */
const reachedAt = ({
  organization_email,
  organization_phone_number: phone,
}: OrganizationRow): Pick<ImporterRow, 'customer_email' | 'customer_primary_phone_number'> => ({
  customer_email: organization_email.email,
  customer_primary_phone_number: {
    type: 'Primary',
    country: phone.country,
    ext: phone.ext && `+${phone.ext}`,
    phone_number: phone.phone_number ?? '',
  },
});
/** What a business notes of one whom it sells to. */
const noted = (owner: string, buyer: OrganizationRow): Omit<ImporterRow, '_id'> => ({
  owner,
  buyer: buyer._id,
  company_name: buyer.organization_name,
  first_name: buyer.organization_name,
  ...reachedAt(buyer),
  user_registration_number: '',
  customer_country: buyer.organization_country,
  is_user_exist: false,
});

/** Those whom a business sells to, as it has written them down itself. */
export const importers = table<ImporterRow>('importer', 84, world => {
  const owner = organizationOf(world, 'Kaveri Agro Exports')._id;
  const abroad = organizations(world).filter(o => countries(world).need(o.organization_country).country_code !== 'IN');
  const first = ['Selat Maju Trading Sdn Bhd', 'Qasr Al Barakah Foodstuff Trading LLC', 'Morgensiel Handelskontor GmbH'];
  const known = [...first.map(name => organizationOf(world, name)), ...abroad.filter(o => !first.includes(o.organization_name))];
  return known.slice(0, 25).map((business, i) => ({
    ...noted(owner, business),
    // Written down with nothing but its address.
    ...(i === 7 && { company_name: '' }),
    user_registration_number: i % 2 ? '' : `REG-${20260 + i}`,
  }));
});

/**
 * Somebody has typed a buyer who is here, and perhaps the phone of another person with it. Anybody can give their business the name and address of
 * that buyer, but only who works there logs in with it.
 */
function typedBuyer(world: World, { company_name, customer_email }: ImporterRow, sold: OrganizationRow[]): OrganizationRow | undefined {
  const { organizations: theirs = [] } = users(world).find(u => u.user_email.email === customer_email.toLowerCase()) ?? {};
  const [buyer, another] = sold.filter(one => theirs.includes(one._id) && isNamesake(one.organization_name, company_name));
  return another ? undefined : buyer;
}
/** Those whom a business sells to. Who has an order with it needn't be written down first. */
export function importersOf(world: World, owner: string): ImporterRow[] {
  const own = () => importers(world).filter(row => row.owner === owner);
  const sold = new Set(
    orders(world)
      .filter(o => o.seller === owner && isAgreed(o))
      .map(o => organizations(world).need(o.buyer)),
  );
  for (const row of own()) row.buyer ??= typedBuyer(world, row, [...sold])?._id;
  for (const row of own()) if (row.buyer) Object.assign(row, reachedAt(organizations(world).need(row.buyer)));
  // Anybody can give their own business the address of another one, which would be missing then.
  const known = new Set(own().map(row => row.buyer ?? row.customer_email.toLowerCase()));
  const isKnown = ({ _id, organization_email }: OrganizationRow) => known.has(_id) || known.has(organization_email.email.toLowerCase());
  for (const buyer of sold) if (!isKnown(buyer)) importers(world).add(noted(owner, buyer));
  return own();
}

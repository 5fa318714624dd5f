// Who receives the payments at the gateway.

import type { ReceivingAccountRecord } from '@app/records/orders';
import { environment } from '@env';
import { nameOf, organizations } from '../businesses/organizations';
import { profileOf } from '../businesses/profiles';
import { payoutAccount } from '../credit/drawdowns';
import { categories } from '../lists/categories';
import { cities } from '../lists/places';

interface Payee {
  id: string;
  name: string;
  /** The branch and business unit that its invoices name. */
  branch: { id: string; name: string };
  unit: { id: string; name: string };
  /** Its account, which may belong to another branch and unit. */
  account: ReceivingAccountRecord;
}

/** The operator, who receives advances. */
const OPERATOR: Payee = {
  id: environment.default_payee_organization_id,
  name: environment.default_payee_organization_name,
  branch: { id: '6666d3ab2f07787dced9149e', name: 'VEMO-Karnataka' },
  unit: { id: '6666e5922f07787dced914ae', name: 'Vemohub (VEMO)' },
  account: { id: 1 },
};

/** A seller, or the operator without one. */
export function payeeOf(seller?: string): Payee {
  if (!seller) return OPERATOR;
  const profile = profileOf(seller);
  const account = payoutAccount(seller);
  const branch = { id: `branch-${seller}`, name: cities.get(organizations.need(seller).organization_city)?.city_name ?? 'Main office' };
  const unit = { id: profile._id, name: categories.get(profile.business_categories[0])?.category_name ?? 'Trade' };
  return {
    id: seller,
    name: nameOf(seller),
    branch,
    unit,
    account: {
      id: Number(profile._id.slice(-6)),
      branchId: { _id: `bank-${seller}`, branch_name: account?.bankName ?? branch.name },
      businessUnitId: { _id: `account-${seller}`, name: account ? `•••• ${account.accountNumber.slice(-4)}` : unit.name },
    },
  };
}

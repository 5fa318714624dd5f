import { COMPANIES, nthOrganizationId } from '../businesses/companies';
import { accountOf } from '../people/people';
import { newWallet, wallets } from './wallets';

/** Indian businesses have a wallet, except that of the account `start`. */
wallets.seed(() => {
  const money: Record<string, number> = {
    [accountOf('meena').organizations[0]]: 842350,
    [accountOf('divya').organizations[0]]: 1240000,
  };
  const [without] = accountOf('start').organizations;
  return COMPANIES.flatMap((company, i) => {
    const organization = nthOrganizationId(i + 1);
    if (company.country !== 'IN' || organization === without) return [];
    return { ...newWallet(i + 1, organization, company.name), total: money[organization] ?? 65000 };
  });
});

import { accountOf } from '../people/people';
import { world } from '../world';
import { COMPANIES, nthOrganizationId } from './companies';
import { ACTIONS, newUsage, usage } from './tiers';

usage.seed(() => {
  const [spent] = accountOf('spent').organizations;
  return COMPANIES.flatMap((company, i) =>
    ACTIONS.map(action => {
      const row = newUsage(nthOrganizationId(i + 1), company.tier, action);
      return row.organization === spent ? { ...row, total_count: 5, used: 5, refresh_after: world.at(2.3, 'd') } : row;
    }),
  );
});

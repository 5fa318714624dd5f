import { accountOf } from '../people/people';
import { world } from '../world';
import { businessChecks, statements } from './credit-checks';

statements.seed(() =>
  Object.entries({
    divya: 'ACCEPTED',
    'kyc-pending': 'ACCEPTED',
    'kyc-rejected': 'ACCEPTED',
    'bank-rejected': 'REJECTED',
    'pg-pending': 'ACCEPTED',
    'pg-sign': 'ACCEPTED',
    'pg-expired': 'ACCEPTED',
    'pg-unsent': 'ACCEPTED',
    docs: 'ACCEPTED',
  } as const).map(([account, status]) => ({
    organization: accountOf(account).organizations[0],
    status,
    created_at: world.at(-9, 'd'),
  })),
);

businessChecks.seed(() => {
  const [organization] = accountOf('pg-pending').organizations;
  return [
    { organization, status: 'COMPLETED', createdAt: world.at(-20, 'd') },
    { organization, status: 'PENDING', createdAt: world.at(-2, 'd') },
  ];
});

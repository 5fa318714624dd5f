import { COMPANIES, nthOrganizationId } from '../businesses/companies';
import { accountOf } from '../people/people';
import { world } from '../world';
import {
  ABROAD_TERMS,
  type Agreement,
  type CreditLineRow,
  creditLines,
  lineCurrency,
  type Mandate,
  newCreditLine,
  newSignature,
} from './credit-lines';

creditLines.seed(() => {
  const soon = world.at(6, 'd');
  const past = world.at(-1, 'd');
  const agreement = (status: Agreement['status'], expiry: string): Agreement => ({
    ...newSignature('DID', expiry),
    status,
    redirection: status === 'COMPLETED' ? 'success' : undefined,
  });
  const mandate = (status: Mandate['status'], expiry: string, amount: number): Mandate => ({
    ...newSignature('ENA', expiry),
    status,
    amount,
    redirection: status === 'PARTIAL' ? undefined : 'success',
  });
  const approved = { transactionStatus: 'APPROVED', pgStatus: 'APPROVED', limit: 5000 } as const;
  const special: Record<string, Partial<CreditLineRow>> = {
    meena: {
      transactionStatus: 'APPROVED',
      currency_code: 'USD',
      limit: 50000,
      percentage: 80,
      loansLimit: { one: 10000, two: 20000, three: 30000 },
    },
    divya: {
      ...approved,
      loan: 9000,
      limit: 5000000,
      percentage: 80,
      agreement: agreement('COMPLETED', past),
      mandate: mandate('REGISTER_SUCCESS', past, 5000000),
    },
    omar: { offers: 'no credit' },
    saad: { offers: 'nothing' },
    nocredit: { offers: 'no credit' },
    nurul: ABROAD_TERMS,
    'kyc-pending': { transactionStatus: 'PENDING', pgStatus: 'PENDING' },
    'kyc-rejected': { transactionStatus: 'PENDING', pgStatus: 'PENDING' },
    'pg-pending': { transactionStatus: 'PENDING', pgStatus: 'PENDING' },
    'pg-sign': {
      ...approved,
      agreement: agreement('REQUESTED', soon),
      mandate: mandate('PARTIAL', soon, 5000),
    },
    'pg-expired': {
      ...approved,
      agreement: agreement('REQUESTED', past),
      mandate: mandate('PARTIAL', past, 5000),
    },
    'pg-unsent': approved,
    docs: {
      ...approved,
      agreement: agreement('REQUESTED', soon),
      mandate: mandate('PARTIAL', soon, 5000),
    },
    'my-draft': { isDraft: true },
    'my-pending': { transactionStatus: 'PENDING' },
    'my-rejected': { transactionStatus: 'REJECTED' },
  };
  const byOrganization = new Map(Object.entries(special).map(([account, line]) => [accountOf(account).organizations[0], line]));
  return COMPANIES.map((company, i) => {
    const line = { ...newCreditLine(nthOrganizationId(i + 1)), ...byOrganization.get(nthOrganizationId(i + 1)) };
    return line.limit ? { ...line, currency_code: lineCurrency(line) } : line;
  });
});

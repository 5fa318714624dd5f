import { toCoins } from '@app/core/money';
import { organizations } from '../businesses/organizations';
import { conversionFactor, currencies, currencyOf } from '../lists/currencies';
import { sealed } from '../sealed';
import { type Row, table, world } from '../world';
import { LENDER_ID } from './lender';

/** The loan product behind every payment guarantee. */
export const GUARANTEE_PRODUCT = 301;

/** Something that the borrower signs on a partner's page, which knows it by two numbers. */
interface Signature {
  documentId: string;
  transactionId: string;
  /** The link works until then. */
  expiry: string;
  /** How the signer came back, in the app's words. Only the partner knows whether it is signed. */
  redirection?: string;
  message?: string;
  /** It is signed, which its lender hears a little later. */
  isOnItsWay?: boolean;
}
export interface Agreement extends Signature {
  status: 'REQUESTED' | 'COMPLETED';
}
/** The direct debit by which the lender collects. */
export interface Mandate extends Signature {
  status: 'PARTIAL' | 'REGISTER_SUCCESS';
  amount: number;
}

/** A paper to sign, with new numbers and a new link. */
export const newSignature = (kind: 'DID' | 'ENA', expiry = new Date(world.now() + 7 * 864e5).toISOString()): Signature => {
  const number = world.nextNumber('signature', 800001);
  return { documentId: kind + sealed(String(number)), transactionId: `TXN${number}`, expiry };
};

/** What a business may borrow: its limit for trade loans, and the lender-backed guarantee of its orders. */
export interface CreditLineRow extends Row {
  organization: string;
  /** What this business is offered at all. */
  offers: 'everything' | 'no credit' | 'nothing';
  transactionStatus: 'NA' | 'PENDING' | 'APPROVED' | 'REJECTED';
  /** The form of the partner abroad was left for later. */
  isDraft?: boolean;
  /** The currency in which it was granted, also if the business changes its own later. */
  currency_code?: string;
  /** The whole line, for loans and guaranteed orders alike. What of it is free says `useOf`. */
  limit: number;
  percentage: number;
  loansLimit: { one: number; two: number; three: number };
  /** Limits by programme, outside India. */
  programmes: { name: string; amount: number }[];
  pgStatus: null | 'PENDING' | 'APPROVED' | 'REJECTED' | 'VERIFICATION_COMPLETE';
  lender: number;
  /** The number of the loan that they are paid from, unless it follows from the line's own. */
  loan?: number;
  /** Missing until the link was sent. */
  agreement?: Agreement;
  mandate?: Mandate;
}

/** What the partner abroad lends a business in Malaysia. Others get as much in their own currency. */
export const ABROAD = {
  transactionStatus: 'APPROVED',
  limit: 180000,
  programmes: [
    { name: 'Tarvex', amount: 80000 },
    { name: 'Invoice financing', amount: 60000 },
    { name: 'Purchase order financing', amount: 40000 },
  ],
} satisfies Partial<CreditLineRow>;
export function grantAbroad(line: CreditLineRow): void {
  const programmes = ABROAD.programmes.map(({ name, amount }) => ({
    name,
    amount: Number(inLineCurrency(line, amount, 'MYR').toPrecision(2)),
  }));
  const limit = programmes.reduce((sum, { amount }) => sum + amount, 0);
  Object.assign(line, { ...ABROAD, programmes, limit, currency_code: lineCurrency(line) });
}

/** How every business begins. */
export const newLine = (organization: string) => ({
  organization,
  offers: 'everything' as const,
  transactionStatus: 'NA' as const,
  limit: 0,
  percentage: 0,
  loansLimit: { one: 0, two: 0, three: 0 },
  programmes: [],
  pgStatus: null,
  lender: LENDER_ID,
});

export const creditLines = table<CreditLineRow>('credit-line', 90);

export const creditLineOf = (organization: string): CreditLineRow | undefined => creditLines.find(c => c.organization === organization);

/** Credit is offered to a business from its first day on. */
export function offerCredit(organization: string): void {
  if (!creditLineOf(organization)) creditLines.add(newLine(organization));
}

/** The lender grants the line, with the papers to sign. No limit falls below what it was. */
export function grantCredit(line: CreditLineRow): void {
  const currency = lineCurrency(line);
  const atLeast = (granted: number, before: number) =>
    Math.max(granted, inLineCurrency({ ...line, currency_code: 'INR' }, before, currency));
  const limit = atLeast(2500000, line.limit);
  const { one, two, three } = line.loansLimit;
  Object.assign(line, {
    pgStatus: 'APPROVED',
    transactionStatus: 'APPROVED',
    currency_code: 'INR',
    limit,
    percentage: 80,
    loansLimit: { one: atLeast(500000, one), two: atLeast(1000000, two), three: atLeast(2000000, three) },
    agreement: { ...newSignature('DID'), status: 'REQUESTED' },
    mandate: { ...newSignature('ENA'), status: 'PARTIAL', amount: limit },
  } satisfies Partial<CreditLineRow>);
}

const numberOf = ({ _id }: CreditLineRow): number => Number(_id.slice(-6));
/** The number of the loan that stands for the guarantee as a whole. */
export const guaranteeLoan = (line: CreditLineRow): number => 8000 + numberOf(line);
/** The number of the line of credit from which the lender pays sellers. */
export const creditLoan = (line: CreditLineRow): number => line.loan ?? 9000 + numberOf(line);

/** Whether everything is signed with which the guarantee can be used. */
export const isSigned = ({ agreement, mandate }: CreditLineRow): boolean =>
  agreement?.status === 'COMPLETED' && mandate?.status === 'REGISTER_SUCCESS';

/** Somebody has asked for credit, signed for it or got it. */
export const isCreditUnderWay = (line: CreditLineRow | undefined): boolean =>
  !!line &&
  ([line.pgStatus, line.transactionStatus].some(status => ['PENDING', 'VERIFICATION_COMPLETE', 'APPROVED'].includes(status ?? '')) ||
    line.agreement?.status === 'COMPLETED' ||
    line.mandate?.status === 'REGISTER_SUCCESS');

/**
 * Once the lender has granted the guarantee, its papers cover every loan: nobody borrows before they are signed. As long as it
 * only looks at an application, a line that runs already goes on.
 */
export function isReady(line: CreditLineRow): boolean {
  const isGranted = line.pgStatus === 'APPROVED' || line.pgStatus === 'VERIFICATION_COMPLETE';
  const hasPapers = isGranted || !!line.agreement || !!line.mandate;
  return line.transactionStatus === 'APPROVED' && (!hasPapers || isSigned(line));
}

/** The currency in which a business's credit line is counted. */
export const lineCurrency = ({ currency_code, organization }: Pick<CreditLineRow, 'currency_code' | 'organization'>): string =>
  currency_code ?? currencies.get(organizations.need(organization).organization_currency)?.currency_code ?? 'USD';

/** An amount as the credit line counts it. */
export function inLineCurrency(line: CreditLineRow, amount: number, currency: string): number {
  const own = lineCurrency(line);
  return toCoins(amount * conversionFactor(currencyOf(currency), currencyOf(own)), own);
}

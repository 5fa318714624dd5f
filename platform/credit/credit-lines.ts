import { roundAmount } from '@app/core/money';
import { organizations } from '../businesses/organizations';
import { conversionFactor, currencies, currencyOf } from '../lists/currencies';
import { sealed } from '../sealed';
import { type Row, table, world } from '../world';
import { LENDER_ID } from './lender';

/** The loan product behind every payment guarantee. */
export const GUARANTEE_PRODUCT = 301;

/** A document that the borrower signs on a partner's page. The partner identifies it by two ids. */
interface Signature {
  documentId: string;
  transactionId: string;
  /** When the link to sign it expires. */
  expiry: string;
  /** The result that the app reported when the signer returned. Only the partner knows whether the document is signed. */
  redirection?: string;
  message?: string;
  /** The document is signed, but the lender will only be told a little later. */
  isJustSigned?: boolean;
}
export interface Agreement extends Signature {
  status: 'REQUESTED' | 'COMPLETED';
}
/** The direct debit mandate with which the lender collects. */
export interface Mandate extends Signature {
  status: 'PARTIAL' | 'REGISTER_SUCCESS';
  amount: number;
}

/** A document to sign, with new ids and a new link. */
export const newSignature = (kind: 'DID' | 'ENA', expiry = new Date(world.now() + 7 * 864e5).toISOString()): Signature => {
  const number = world.nextNumber('signature', 800001);
  return { documentId: kind + sealed(String(number)), transactionId: `TXN${number}`, expiry };
};

/** What a business may borrow: its limit for trade loans, and the lender-backed guarantee of its orders. */
export interface CreditLineRow extends Row {
  organization: string;
  /** What this business is offered. */
  offers: 'everything' | 'no credit' | 'nothing';
  /** The status of the credit line itself; `pgStatus` is that of the guarantee. */
  transactionStatus: 'NA' | 'PENDING' | 'APPROVED' | 'REJECTED';
  /** The user saved the application to the partner abroad as a draft. */
  isDraft?: boolean;
  /** The currency in which the line was granted. It stays the same if the business changes its own currency. */
  currency_code?: string;
  /** The whole limit, shared by loans and guaranteed orders. `usageOf` says how much of it is free. */
  limit: number;
  /** The share of the limit that later loans may use. */
  percentage: number;
  /** The most that the first, the second and the third loan may be. */
  loansLimit: { one: number; two: number; three: number };
  /** Limits by programme, outside India. */
  programmes: { name: string; amount: number }[];
  pgStatus: null | 'PENDING' | 'APPROVED' | 'REJECTED' | 'VERIFICATION_COMPLETE';
  lender: number;
  /** The number of the loan from which sellers are paid, unless it is derived from this record's id. */
  loan?: number;
  /** Missing until the lender has sent the link to sign it. */
  agreement?: Agreement;
  mandate?: Mandate;
}

/** What the partner abroad lends to a business in Malaysia. Businesses elsewhere get as much in their own currency. */
export const ABROAD_TERMS = {
  transactionStatus: 'APPROVED',
  limit: 180000,
  programmes: [
    { name: 'Tarvex', amount: 80000 },
    { name: 'Invoice financing', amount: 60000 },
    { name: 'Purchase order financing', amount: 40000 },
  ],
} satisfies Partial<CreditLineRow>;
export function grantAbroad(line: CreditLineRow): void {
  const programmes = ABROAD_TERMS.programmes.map(({ name, amount }) => ({
    name,
    amount: Number(inLineCurrency(line, amount, 'MYR').toPrecision(2)),
  }));
  const limit = programmes.reduce((sum, { amount }) => sum + amount, 0);
  Object.assign(line, { ...ABROAD_TERMS, programmes, limit, currency_code: lineCurrency(line) });
}

/** The credit line of a new business. */
export const newCreditLine = (organization: string) => ({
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

/** Adds an empty credit line for a business that has none. */
export function offerCredit(organization: string): void {
  if (!creditLineOf(organization)) creditLines.add(newCreditLine(organization));
}

/** The lender grants the line and sends the documents to sign. No existing limit is lowered. */
export function grantCredit(line: CreditLineRow): void {
  const currency = lineCurrency(line);
  const inRupees = (amount: number) => inLineCurrency({ ...line, currency_code: 'INR' }, amount, currency);
  const atLeast = (granted: number, before: number) => Math.max(granted, inRupees(before));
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

const lineNumber = ({ _id }: CreditLineRow): number => Number(_id.slice(-6));
/** The number of the loan that represents the whole guarantee. */
export const guaranteeLoanId = (line: CreditLineRow): number => 8000 + lineNumber(line);
/** The number of the line of credit from which the lender pays sellers. */
export const creditLoanId = (line: CreditLineRow): number => line.loan ?? 9000 + lineNumber(line);

/** Whether the agreement and the mandate are signed, without which the guarantee can't be used. */
export const isSigned = ({ agreement, mandate }: CreditLineRow): boolean =>
  agreement?.status === 'COMPLETED' && mandate?.status === 'REGISTER_SUCCESS';

/** Whether the business has applied for credit, signed for it or got it. */
export const hasAppliedForCredit = (line: CreditLineRow | undefined): boolean =>
  !!line &&
  ([line.pgStatus, line.transactionStatus].some(status => ['PENDING', 'VERIFICATION_COMPLETE', 'APPROVED'].includes(status ?? '')) ||
    line.agreement?.status === 'COMPLETED' ||
    line.mandate?.status === 'REGISTER_SUCCESS');

/**
 * Whether the business can borrow. Once the lender has granted the guarantee, its documents cover every loan and must be signed first.
 * While the lender is still reviewing the application, an existing line stays usable.
 */
export function canBorrow(line: CreditLineRow): boolean {
  const isGranted = line.pgStatus === 'APPROVED' || line.pgStatus === 'VERIFICATION_COMPLETE';
  const hasPapers = isGranted || !!line.agreement || !!line.mandate;
  return line.transactionStatus === 'APPROVED' && (!hasPapers || isSigned(line));
}

export const lineCurrency = ({ currency_code, organization }: Pick<CreditLineRow, 'currency_code' | 'organization'>): string =>
  currency_code ?? currencies.get(organizations.need(organization).organization_currency)?.currency_code ?? 'USD';

/** An amount converted into the currency of the credit line. */
export function inLineCurrency(line: CreditLineRow, amount: number, currency: string): number {
  const own = lineCurrency(line);
  return roundAmount(amount * conversionFactor(currencyOf(currency), currencyOf(own)), own);
}

import { INDIA } from '@app/core/ids';
import { routingURL } from '@app/services/routing-navigation.modal';
import { COMPANIES } from '../businesses/companies';
import { nthOrganization, organizations } from '../businesses/organizations';
import { profiles } from '../businesses/profiles';
import { currencies } from '../lists/currencies';
import { walletOf } from '../money/wallets';
import { accountOf, fullName, users } from '../people/people';
import { sealed } from '../sealed';
import { type Row, table, world } from '../world';
import { inLineCurrency, lineCurrency, useOf } from './credit-use';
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

/** What the partner abroad lends. */
const ABROAD = {
  transactionStatus: 'APPROVED',
  limit: 180000,
  programmes: [
    { name: 'Tarvex', amount: 80000 },
    { name: 'Invoice financing', amount: 60000 },
    { name: 'Purchase order financing', amount: 40000 },
  ],
} satisfies Partial<CreditLineRow>;
export const grantAbroad = (line: CreditLineRow): CreditLineRow => Object.assign(line, ABROAD, { currency_code: lineCurrency(line) });

/** How every business begins. */
const newLine = (organization: string) => ({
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

export const creditLines = table<CreditLineRow>('credit-line', 90, () => {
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
    nurul: ABROAD,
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
    const line = { ...newLine(nthOrganization(i + 1)), ...byOrganization.get(nthOrganization(i + 1)) };
    return line.limit ? { ...line, currency_code: lineCurrency(line) } : line;
  });
});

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

export const viewMandate = (line: CreditLineRow, mandate: Mandate) => ({
  id: guaranteeLoan(line) * 10,
  lenderId: line.lender,
  loanId: guaranteeLoan(line),
  active: true,
  mandateType: 'API_MANDATE',
  mandateStatus: mandate.status,
  mandateRedirectionStatus: mandate.redirection ?? null,
  amount: mandate.amount,
  mandateId: mandate.documentId,
  transactionId: mandate.transactionId,
  expiryDate: mandate.expiry,
  mandateDetails: JSON.stringify({ loanId: guaranteeLoan(line), amount: mandate.amount }),
});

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

/** The guarantee as the pages of the credit line read it: one loan, with its papers in lists by loan. */
function viewGuarantee(line: CreditLineRow) {
  const profile = profiles.find(p => p.organization === line.organization);
  const applicant = users.get(profile?.pgRequestedBy);
  const id = guaranteeLoan(line);
  const forLoan = (refId: string | undefined) => (refId ? [{ loanId: id, refId }] : []);
  const { agreement, mandate, lender, pgStatus, limit: allowedLimit } = line;
  return {
    pgStatus,
    allowedLimit,
    availableLimit: useOf(line).free,
    loans: pgStatus
      ? [
          {
            id,
            loanProductId: GUARANTEE_PRODUCT,
            status: pgStatus === 'PENDING' ? 'SUBMITTED_AND_PENDING_APPROVAL' : pgStatus,
            product: { name: 'Payment guarantee' },
            lender: { id: lender },
            allowedLimit,
            applicants: applicant
              ? [{ userId: applicant.registry_user_id, phoneNumber: applicant.user_phone_number?.phone_number, name: fullName(applicant) }]
              : [],
            // What a new agreement is written from.
            loanAdditionalInfos: agreement
              ? [{ refType: 'LOAN_AGREEMENT_TEMPLATE_DETAILS', refId: JSON.stringify({ loanId: id, limit: allowedLimit }) }]
              : [],
          },
        ]
      : [],
    mandates: mandate ? [viewMandate(line, mandate)] : [],
    enachMandateStatus: forLoan(mandate?.status),
    loanAgreementStatus: forLoan(agreement?.status),
    loanAgreementRedirectionStatus: forLoan(agreement?.redirection),
    loanAgreementExpiryDateOn: forLoan(agreement?.expiry),
    loanAgreementDocumentId: forLoan(agreement?.documentId),
    loanAgreementTransactionId: forLoan(agreement?.transactionId),
  };
}

/** A business's money at a glance. Several pages read the first entry without looking at its name: it is the credit. */
export function viewMoney(organization: string) {
  const line = creditLineOf(organization);
  const { organization_currency, organization_country } = organizations.need(organization);
  const currency = currencies.get(organization_currency);
  const wallet = walletOf(organization);
  const entry = (name: string, show: boolean, transactionStatus: string, tittle_url: string, limit = 0) => ({
    name,
    show,
    transactionStatus,
    tittle_url: `/${tittle_url}`,
    currency_code: currency?.currency_code,
    transcationDetail: { limit, approvedLimit: limit, percentage: 0, tfPercentage: 0, tfAmount: 0, pgData: null as object | null },
    loansLimit: { one: 0, two: 0, three: 0 },
    limit: [] as object[],
  });
  const data = [];
  if (line) {
    const credit = entry(
      'Zoltra Credit',
      line.offers === 'everything',
      line.transactionStatus,
      isReady(line) ? routingURL.ZgLoanDashboardPage : routingURL.PgLandingPage,
      line.limit,
    );
    data.push({
      ...credit,
      currency_code: line.currency_code ?? credit.currency_code,
      transcationDetail: {
        ...credit.transcationDetail,
        percentage: line.percentage,
        tfPercentage: line.percentage,
        tfAmount: (line.limit * line.percentage) / 100,
        pgData: viewGuarantee(line),
      },
      loansLimit: line.loansLimit,
      // Nobody borrows abroad through this platform: all of it is free.
      limit: line.programmes.map(({ name, amount }) => ({ loanProductId: { name }, amount, overAllAmount: amount })),
    });
  }
  // Whoever may have a wallet is offered one.
  if (wallet || organization_country === INDIA)
    data.push(entry('Zoltra Pay', true, wallet ? 'APPROVED' : 'NA', routingURL.PhoneNumberConfirmationPage, wallet?.total));
  data.push(entry('Zoltra Invest', line?.offers !== 'nothing', 'NA', `${routingURL.ServiceMoreDetailsPage}/invest`));
  return { data, organizationCurrency: currency && { _id: currency._id, currency_code: currency.currency_code } };
}

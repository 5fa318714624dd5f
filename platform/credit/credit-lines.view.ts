import { INDIA } from '@app/core/ids';
import type { CreditLine, FinancialProductEntry, FinancialProducts, Mandate as MandateRecord } from '@app/records/credit';
import { organizations } from '../businesses/organizations';
import { profiles } from '../businesses/profiles';
import { currencies } from '../lists/currencies';
import { walletOf } from '../money/wallets';
import { fullName, users } from '../people/people';
import { creditLineOf, type CreditLineRow, GUARANTEE_PRODUCT, guaranteeLoanId, type Mandate } from './credit-lines';
import { usageOf } from './credit-use';

export const viewMandate = (line: CreditLineRow, mandate: Mandate): MandateRecord => ({
  id: guaranteeLoanId(line) * 10,
  lenderId: line.lender,
  loanId: guaranteeLoanId(line),
  active: true,
  mandateType: 'API_MANDATE',
  mandateStatus: mandate.status,
  mandateRedirectionStatus: mandate.redirection ?? null,
  amount: mandate.amount,
  mandateId: mandate.documentId,
  transactionId: mandate.transactionId,
  expiryDate: mandate.expiry,
  mandateDetails: JSON.stringify({ loanId: guaranteeLoanId(line), amount: mandate.amount }),
});

/** The guarantee in the format of the credit line's pages: one loan, with its documents in lists by loan. */
function viewGuarantee(line: CreditLineRow): CreditLine {
  const profile = profiles.find(p => p.organization === line.organization);
  const applicant = users.get(profile?.pgRequestedBy);
  const id = guaranteeLoanId(line);
  const forLoan = (refId: string | undefined) => (refId ? [{ loanId: id, refId }] : []);
  const { agreement, mandate, lender, pgStatus, limit: allowedLimit } = line;
  return {
    pgStatus,
    allowedLimit,
    availableLimit: usageOf(line).free,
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
            // The data from which a new agreement is written.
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

/** An overview of a business's money. Several pages read the first entry without checking its name, so it must be the credit. */
export function viewFinancialProducts(organization: string): FinancialProducts {
  const line = creditLineOf(organization);
  const { organization_currency, organization_country } = organizations.need(organization);
  const currency = currencies.get(organization_currency);
  const wallet = walletOf(organization);
  const entry = (name: string, show: boolean, transactionStatus: string, limit = 0): FinancialProductEntry => ({
    name,
    show,
    transactionStatus,
    currency_code: currency?.currency_code,
    transcationDetail: { limit, approvedLimit: limit, percentage: 0, tfPercentage: 0, tfAmount: 0 },
    loansLimit: { one: 0, two: 0, three: 0 },
    limit: [],
  });
  const data: FinancialProductEntry[] = [];
  if (line) {
    const credit = entry('Zoltra Credit', line.offers === 'everything', line.transactionStatus, line.limit);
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
      // Nothing is ever drawn from these limits here, so they are free as a whole.
      limit: line.programmes.map(({ name, amount }) => ({ loanProductId: { name }, amount, overAllAmount: amount })),
    });
  }
  // Businesses that may have a wallet are offered one.
  if (wallet || organization_country === INDIA) data.push(entry('Zoltra Pay', true, wallet ? 'APPROVED' : 'NA', wallet?.total));
  data.push(entry('Zoltra Invest', line?.offers !== 'nothing', 'NA'));
  return { data, organizationCurrency: currency && { _id: currency._id, currency_code: currency.currency_code } };
}

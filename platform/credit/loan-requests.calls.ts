// What a business can borrow for a trade, and its requests to the lender.

import { roundAmount } from '@app/core/money';
import type { LoanRequestBody } from '@app/records/credit';
import { routingURL } from '@app/services/routing-navigation.modal';
import { type Area, type Call, workflowRoute } from '../endpoint';
import { moneyText } from '../lists/currencies';
import { addPayment, settle } from '../money/ledger';
import { fillSentence } from '../notices/notice-words';
import { notify } from '../notices/notices';
import { requireValues, optionalNumber, readObject } from '../read-input';
import { notFound, world } from '../world';
import { creditLineOf, type CreditLineRow, creditLoanId, inLineCurrency, canBorrow, lineCurrency } from './credit-lines';
import { usageOf } from './credit-use';
import { payoutAccount } from './drawdowns';
import { MONTHLY_LATE_CHARGE, LENDER, LOAN_TERMS } from './lender';
import { checkSigner, ownLine } from './signers';
import { loanPage, ownLoans, type TradeLoanRow, tradeLoans } from './trade-loans';

const PRODUCTS = [
  { id: 401, name: 'Before shipment', share: 70, days: 90 },
  { id: 402, name: 'After shipment', share: 80, days: 120 },
];
const PROGRAMME = '400';

const loanCurrency = (line: CreditLineRow): keyof typeof LOAN_TERMS => (lineCurrency(line) === 'INR' ? 'INR' : 'USD');
/** The loan behind a credit line, once its agreement is signed. */
const parentLoan = (line: CreditLineRow): number | null => (line.agreement?.status === 'COMPLETED' ? creditLoanId(line) : null);
const countPaidOutLoans = (call: Call) => ownLoans(call).filter(l => !!l.paidOutOn).length;
/** The most that the business can request now. Each of the first three loans has a limit of its own. */
function maxLoanAmount(call: Call, line: CreditLineRow): number {
  const { one: first, two, three } = line.loansLimit;
  const next = [first, two, three][countPaidOutLoans(call)] ?? (line.limit * line.percentage) / 100;
  return Math.min(next, usageOf(line).free);
}

/** The lender pays out a loan, unless the credit line no longer has enough left for it. */
function payOut(loan: TradeLoanRow, user: string): void {
  if (loan.loanStatus !== 'SUBMITTED_AND_PENDING_APPROVAL') return;
  const { organization, amount, currencyCode } = loan;
  const values = { amount: moneyText(amount, currencyCode) };
  const line = creditLineOf(organization);
  // Other requests and orders may have used the credit line in the meantime.
  if (!line || inLineCurrency(line, amount, currencyCode) > usageOf(line).free) {
    loan.loanStatus = 'REJECTED';
    const text = fillSentence('Your credit line does not have enough left for {amount}. See how much you can borrow.', values);
    return notify([user], 'Your loan is not paid out', text, routingURL.ZgLoanDashboardPage);
  }
  const account = payoutAccount(organization, currencyCode);
  Object.assign(loan, { loanStatus: 'ACTIVE', paidOutOn: world.isoNow(), loanDisbursementAccount: account });
  if (account?.isWallet) {
    const money = { kind: 'transfer', channel: 'wallet', amount, currencyCode, paymentModeName: 'Trade loan' } as const;
    settle(addPayment({ ...money, payer: '', receiver: organization, recordedBy: organization, outsider: { name: LENDER } }));
  }
  const end = account?.accountNumber.slice(-4) ?? '';
  const text = account?.isWallet
    ? 'Your lender has paid {amount} to your wallet.'
    : 'Your lender has paid {amount} to your account ending {end}.';
  notify([user], 'Your loan is paid out', fillSentence(text, { ...values, end }), loanPage(loan));
}

function requestLoan(call: Call<'loanRequestSubmit'>) {
  checkSigner(call);
  const { body, caller } = call;
  const { loanAmount, tenureDays, loanProductId, loanParentId, additionalCharges } = readObject<LoanRequestBody['loanData']>(body.loanData);
  const line = ownLine(call);
  const product = PRODUCTS.find(p => p.id === Number(loanProductId));
  const days = optionalNumber(tenureDays) ?? NaN;
  const currencyCode = loanCurrency(line);
  const { interest, fee, minimum } = LOAN_TERMS[currencyCode];
  const amount = roundAmount(Number(loanAmount), currencyCode);
  const failure = (message: string) => ({ success: false, message, data: {} });
  if (line.transactionStatus !== 'APPROVED') return failure('Your credit is not approved yet');
  if (!canBorrow(line)) return failure('The agreement is not signed yet');
  if (!payoutAccount(line.organization, currencyCode)) return failure('Add your bank account first: the lender pays your loan into it');
  if (!product || !(days >= 30 && days <= product.days && Number.isInteger(days))) return failure('Please choose for how long');
  if (amount > maxLoanAmount(call, line)) return failure('The amount is above your limit');
  if (!(amount >= minimum)) return failure('The amount is too small');
  const interestAmount = roundAmount((amount * interest) / 100, currencyCode);
  requireValues(body.loanData, {
    interestAmount,
    totalDisbursal: amount,
    loanProgramId: Number(PROGRAMME),
    // The app only knows it once the user has opened the loan dashboard.
    loanParentId: loanParentId && parentLoan(line),
  });
  requireValues(additionalCharges?.[0], { amount: fee });
  const loan = tradeLoans.add({
    _id: String(world.nextNumber('trade loan', 3201)),
    organization: line.organization,
    loanStatus: 'SUBMITTED_AND_PENDING_APPROVAL',
    product: product.id,
    currencyCode,
    amount,
    interest: interestAmount,
    charge: fee,
    penalty: 0,
    tenure: days,
    requestedDate: world.isoNow(),
  });
  world.later(30, () => payOut(loan, caller.userId));
  return { success: true, data: { 'create-room': { data: { room_id: `!loan-${loan._id}:local` } } } };
}

const area: Area = {
  'GET LOAN/loan-products': call => {
    const currency_code = loanCurrency(ownLine(call));
    const childProducts = PRODUCTS.map(({ id, name, share, days }) => ({
      id,
      name,
      loanTypeName: 'Trade loan',
      loanType: 0,
      additionalInfo: { programMaxCapInPercentage: share },
      currencyDetails: { currency_code },
      maxDurationInDays: days,
    }));
    return [{ externalId: PROGRAMME, childProducts }];
  },
  'GET LOAN/loan-products/:realm/:user/:id': call => {
    const product = PRODUCTS.find(p => p.id === Number(call.params['id']));
    if (!product) notFound('This loan does not exist');
    const line = ownLine(call);
    const { interest, fee, minimum } = LOAN_TERMS[loanCurrency(line)];
    return {
      minPrincipal: minimum,
      maxCap: maxLoanAmount(call, line),
      minDurationInDays: 30,
      maxDurationInDays: product.days,
      interestAmount: interest,
      loanPurposeId: 1,
      loanPurposeName: 'Trade',
      additionalCharges: [{ name: 'Processing fee', amount: fee }],
      additionalData: { defaultRequestePercentageForSlider: 80, defaultRequesteDaysForSlider: 60, overduePenaltyPct: MONTHLY_LATE_CHARGE },
    };
  },
  'GET LOAN/loan-products/pg-details': call => {
    const line = ownLine(call);
    const { free: allowedLimit, whole: approvedLimit } = usageOf(line);
    return {
      data: {
        allowedLimit,
        approvedLimit,
        loanParentId: parentLoan(line),
      },
    };
  },

  'POST LOAN/loan-request/loanStatusAndCount': call => ({ loanCount: countPaidOutLoans(call) }),
  [workflowRoute('vemo-tf-create-loan-request')]: requestLoan,
};
export default area;

// Loans for a trade: what a business can borrow, its requests, and the repayments.

import { lenderDay } from '@app/core/days';
import { roundAmount } from '@app/core/money';
import type { Loan, LoanRequestBody } from '@app/records/credit';
import { routingURL } from '@app/services/routing-navigation.modal';
import { nameOf } from '../businesses/organizations';
import { businessOf } from '../callers';
import { type Area, allowAppCredential, type Call, firstValue, pageOf, workflowRoute } from '../endpoint';
import { writeDocument } from '../files';
import { moneyText } from '../lists/currencies';
import { checkDebt } from '../money/debts';
import { gatewayIds, openCheckout } from '../money/gateway';
import { addPayment, settle, whenPaid } from '../money/ledger';
import { sendMoneyCode, verifyMoneyCode } from '../money/money-codes';
import { unbookedRepaymentAmount, hasArrived, payments } from '../money/payments';
import { fillSentence } from '../notices/notice-words';
import { notify } from '../notices/notices';
import { numberOf, orders } from '../orders/orders';
import { readAmount, optionalNumber, readObject } from '../read-input';
import { statementPdf } from './statement-pdf';
import { notFound, refuse, beforeEachRequest, world } from '../world';
import { creditLineOf, type CreditLineRow, creditLoanId, inLineCurrency, canBorrow, lineCurrency } from './credit-lines';
import { usageOf } from './credit-use';
import { payoutAccount } from './drawdowns';
import { MONTHLY_LATE_CHARGE, LENDER, LOAN_TERMS } from './lender';
import { checkSigner, ownLine } from './signers';
import { costOf, dueDateOf, lateCharge, loanPage, loanDebt, paymentToLender, type TradeLoanRow, tradeLoans } from './trade-loans';

const ownLoans = ({ caller }: Call) => tradeLoans.filter(l => l.organization === businessOf(caller));
function ownLoan(call: Call, id: unknown): TradeLoanRow {
  return ownLoans(call).find(l => l._id === String(id)) ?? notFound('This loan does not exist');
}

/** A date like "09-01-2027", the format of all dates of a loan except that of its request. */
const dayMonthYear = (time: string | undefined): string | undefined => time && lenderDay(time).split('-').reverse().join('-');

/** A loan or a loan request, for lists and details. */
function viewLoan(loan: TradeLoanRow): Loan {
  const order = orders.get(loan.order);
  const isRequest = !loan.paidOutOn;
  const id = Number(loan._id);
  return {
    loanId: isRequest ? undefined : id,
    loanRequestId: id,
    isDomestic: !isRequest,
    roomId: `!loan-${id}:local`,
    orderId: order && Number(order._id),
    docNumber: order && numberOf(order),
    itemName: order?.goods,
    requestedAmount: loan.amount,
    approvedAmount: isRequest ? undefined : loan.amount,
    interestAmount: loan.interest,
    additionalCharges: [{ name: 'Processing fee', amount: loan.charge }],
    dueAmount: loanDebt(loan),
    amountBeingBooked: unbookedRepaymentAmount(loan),
    requestedDate: loan.requestedDate,
    approvedOnDate: dayMonthYear(loan.paidOutOn),
    actualDisbursementDate: dayMonthYear(loan.paidOutOn),
    dueDate: dayMonthYear(dueDateOf(loan)),
    closedOnDate: dayMonthYear(loan.closedOn),
    requestedTenureInDays: loan.tenure,
    approvedTenureInDays: isRequest ? undefined : loan.tenure,
    internalStatus: loan.loanStatus,
    currencyDetail: { currency_code: loan.currencyCode },
  };
}
const activeLoans = (call: Call) =>
  ownLoans(call)
    .filter(l => l.loanStatus === 'ACTIVE')
    .sort((a, b) => (dueDateOf(a) ?? '').localeCompare(dueDateOf(b) ?? '') || Number(a._id) - Number(b._id));

/** Updates the late charge, which grows every day. */
function updateLateCharge(loan: TradeLoanRow): void {
  const { _id, amount, interest, charge, currencyCode } = loan;
  const due = dueDateOf(loan);
  if (!due) return;
  const repaid = payments.filter(p => p.repaidLoan === _id && hasArrived(p));
  loan.penalty = lateCharge(amount + interest + charge, due, repaid, currencyCode);
}
beforeEachRequest(() => {
  for (const loan of tradeLoans.filter(l => l.loanStatus === 'ACTIVE')) updateLateCharge(loan);
});

// Closes a loan once it is fully repaid.
whenPaid(({ repaidLoan: id }) => {
  const loan = tradeLoans.get(id);
  if (loan?.loanStatus !== 'ACTIVE') return;
  // Late charges end on the day of the payment, which may be before today.
  updateLateCharge(loan);
  if (loanDebt(loan) > 0) return;
  Object.assign(loan, { loanStatus: 'CLOSED_OBLIGATIONS_MET', closedOn: world.isoNow() });
});

// What can be borrowed

const PRODUCTS = [
  { id: 401, name: 'Before shipment', share: 70, days: 90 },
  { id: 402, name: 'After shipment', share: 80, days: 120 },
];
const PROGRAMME = '400';

const loanCurrency = (line: CreditLineRow): keyof typeof LOAN_TERMS => (lineCurrency(line) === 'INR' ? 'INR' : 'USD');
const countLoans = (call: Call) => ownLoans(call).filter(l => !!l.paidOutOn).length;
/** The most that the business can request now. Each of the first three loans has a limit of its own. */
function maxLoanAmount(call: Call, line: CreditLineRow): number {
  const { one: first, two, three } = line.loansLimit;
  const next = [first, two, three][countLoans(call)] ?? (line.limit * line.percentage) / 100;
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
  Object.assign(loan, { loanStatus: 'ACTIVE', paidOutOn: world.isoNow() });
  if (payoutAccount(organization, currencyCode)?.isWallet) {
    const money = { kind: 'transfer', channel: 'wallet', amount, currencyCode, paymentModeName: 'Trade loan' } as const;
    settle(addPayment({ ...money, payer: '', receiver: organization, recordedBy: organization, outsider: { name: LENDER } }));
  }
  notify([user], 'Your loan is paid out', fillSentence('You have received {amount} from your lender.', values), loanPage(loan));
}

function requestLoan(call: Call<'loanRequestSubmit'>) {
  checkSigner(call);
  const { body, caller } = call;
  const { loanAmount, tenureDays, loanProductId } = readObject<LoanRequestBody['loanData']>(body.loanData);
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
  const loan = tradeLoans.add({
    _id: String(world.nextNumber('trade loan', 3201)),
    organization: line.organization,
    loanStatus: 'SUBMITTED_AND_PENDING_APPROVAL',
    product: product.id,
    currencyCode,
    amount,
    interest: roundAmount((amount * interest) / 100, currencyCode),
    charge: fee,
    penalty: 0,
    tenure: days,
    requestedDate: world.isoNow(),
  });
  world.later(30, () => payOut(loan, caller.userId));
  return { success: true, data: { 'create-room': { data: { room_id: `!loan-${loan._id}:local` } } } };
}

// Repayment

/** A repayment of a loan. `checkDebt` refuses more than is due. */
function newRepayment(call: Call, loan: TradeLoanRow, sent: unknown) {
  checkSigner(call);
  if (loan.loanStatus !== 'ACTIVE') refuse('Nothing is due for this loan');
  const payment = paymentToLender(call, loan, readAmount(sent, loan.currencyCode), loan.currencyCode);
  checkDebt(payment);
  return payment;
}

/** Repays a loan from the wallet, so the lender gets the money at once. */
function repayFromWallet(call: Call<'validateLoanRepayment'>) {
  const { body } = call;
  const loan = ownLoan(call, body.referenceTypeId);
  const owed = newRepayment(call, loan, body.amount);
  if (loan.currencyCode !== 'INR') refuse('The wallet pays loans in rupees only');
  verifyMoneyCode(call, 'repayment', owed.amount);
  const payment = addPayment({ ...owed, channel: 'wallet', paymentModeName: 'Wallet' });
  settle(payment);
  return { data: { _SELF: { id: Number(payment._id) } } };
}
function repayAtGateway(call: Call<'initiateLoanRepayment'>) {
  const { body } = call;
  const loan = ownLoan(call, body.sourceTransactionId);
  const payment = openCheckout(newRepayment(call, loan, body.amount));
  const { partnerOrderId, partnerKeyId } = gatewayIds(payment);
  // The checkout takes amounts in hundredths.
  return { repaymentTransactionId: payment._id, partnerOrderId, razorpayKeyId: partnerKeyId, amount: Math.round(payment.amount * 100) };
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
        loanParentId: line.agreement?.status === 'COMPLETED' ? creditLoanId(line) : undefined,
      },
    };
  },

  'GET LOAN/loan-request': call => {
    const asked = ownLoans(call).filter(l => !l.paidOutOn);
    const newestFirst = asked.sort((a, b) => b.requestedDate.localeCompare(a.requestedDate));
    return pageOf(
      newestFirst.map(l => viewLoan(l)),
      call.query,
    ).data;
  },
  'GET LOAN/loan-request/loan-applications': call => {
    const past = ownLoans(call)
      .filter(l => !!l.closedOn)
      .sort((a, b) => b.closedOn!.localeCompare(a.closedOn!));
    const { data, count } = pageOf(firstValue(call.query['loanKey']) === 'past-loans' ? past : activeLoans(call), call.query);
    return { activeLoansLimit: data.map(l => viewLoan(l)), count };
  },
  'GET LOAN/loan-request/:realm/:user/:program': call => ({
    data: viewLoan(ownLoan(call, firstValue(call.query['loanId']) || firstValue(call.query['loanRequestId']))),
  }),
  'POST LOAN/loan-request/loanStatusAndCount': call => ({ loanCount: countLoans(call) }),
  [workflowRoute('vemo-tf-create-loan-request')]: requestLoan,

  [workflowRoute('get-loan')]: (call: Call<{ loanId: number }>) => {
    const loan = ownLoan(call, call.body.loanId);
    return { success: true, data: { data: { ...viewLoan(loan), id: Number(loan._id), approvedPrincipal: loan.amount } } };
  },
  [workflowRoute('get-all-loans')]: call => ({
    success: true,
    data: { data: activeLoans(call).map(loan => ({ id: Number(loan._id), ...viewLoan(loan) })) },
  }),
  [workflowRoute('loan-repayment-account')]: (call: Call<'getLoanRepaymentAccountList'>) => {
    const loan = ownLoan(call, call.body.loanId);
    return {
      data: {
        benificiery: {
          accountHolderName: LENDER,
          accountNumber: '91120044178260',
          bankCode: 'ZGWB0000221',
          bankName: 'Godavari Settlement Bank',
          providerId: 1,
          payeeUserId: '790100',
          referenceTypeId: Number(loan._id),
        },
      },
    };
  },
  [workflowRoute('loan-summary')]: (call: Call<'getLoanSummary'>) => {
    const loan = ownLoan(call, call.body.loanId);
    return { data: { data: { id: Number(loan._id), dueAmount: loanDebt(loan), penaltyOutstanding: loan.penalty } } };
  },
  [workflowRoute('repayment-loan-otp-notification')]: sendMoneyCode('repayment'),
  [workflowRoute('bank-transfer')]: repayFromWallet,
  'POST REPAY/tqpay/api/v1/bnpl/realm/:realm/user/:user/repayments/action/initiate': allowAppCredential(repayAtGateway),

  [workflowRoute('vemo-download-kfs-document', 'PAYWF')]: (call: Call<'getDownloadKFSDocument'>) => {
    const loan = ownLoan(call, call.body.loanId);
    const { _id, amount, interest, charge, currencyCode, tenure } = loan;
    const name = `Key-fact-statement-${_id}.pdf`;
    const facts = {
      Lender: LENDER,
      Amount: moneyText(amount, currencyCode),
      [`Interest for ${tenure} days`]: moneyText(interest, currencyCode),
      'Processing fee': moneyText(charge, currencyCode),
      'You repay': moneyText(costOf(loan), currencyCode),
      'Overdue penalty': `${MONTHLY_LATE_CHARGE}% a month on the overdue amount`,
    };
    const url = writeDocument(call, name, statementPdf(`Loan ${_id}`, facts, 'You repay'));
    return { data: { name: `Key fact statement ${_id}`, url } };
  },
  [workflowRoute('lsp-get-loan-agreement-document-url')]: call => {
    const line = ownLine(call);
    if (line.agreement?.status !== 'COMPLETED') refuse('The agreement is not signed yet');
    const lines = [
      'Loan agreement',
      `Between ${LENDER} and ${nameOf(line.organization)}`,
      `Limit: ${moneyText(line.limit, 'INR')}`,
      'Signed with a code',
    ];
    return { data: { 'lsp-get-loan-agreement-document-url': writeDocument(call, `Loan-agreement-${creditLoanId(line)}.pdf`, lines) } };
  },
  'GET IAM/iam/api/v1/realms/:realm/users/:user/roles-privileges': () => ({ roles: ['CUSTOMER'], privileges: [] }),
};
export default area;

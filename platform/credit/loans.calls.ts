import { lenderDay } from '@app/core/days';
import { toCoins } from '@app/core/money';
import type { Loan, LoanRequestBody } from '@app/records/credit';
import { routingURL } from '@app/services/routing-navigation.modal';
import { type Area, byApp, type Call, one, page, run } from '../area';
import { nameOf } from '../businesses/organizations';
import { businessOf } from '../callers';
import { writeDocument } from '../files';
import { moneyText } from '../lists/currencies';
import { checkDebt } from '../money/debts';
import { gatewayIds, openAtGateway } from '../money/gateway';
import { addPayment, settle, whenPaid } from '../money/ledger';
import { sendMoneyCode, takeMoneyCode } from '../money/money-codes';
import { beingBooked, hasArrived, payments } from '../money/payments';
import { walletOf } from '../money/wallets';
import { say } from '../notices/notice-words';
import { notify } from '../notices/notices';
import { numberOf, orders } from '../orders/orders';
import { amountSent, numberOr, recordSent } from '../sent';
import { statementPdf } from './statement-pdf';
import { notFound, refuse, watch, world } from '../world';
import { creditLineOf, type CreditLineRow, creditLoan, inLineCurrency, isReady, lineCurrency } from './credit-lines';
import { useOf } from './credit-use';
import { lenderPays } from './drawings';
import { LATE, LENDER, TERMS } from './lender';
import { checkSigner, ownLine } from './signers';
import { costOf, dueDateOf, lateCharge, loanPage, owedOf, toLender, type TradeLoanRow, tradeLoans } from './trade-loans';

const ownLoans = ({ caller }: Call) => tradeLoans.filter(l => l.organization === businessOf(caller));
function ownLoan(call: Call, id: unknown): TradeLoanRow {
  return ownLoans(call).find(l => l._id === String(id)) ?? notFound('This loan does not exist');
}

/** "09-01-2027", as all dates of a loan but the one of its request are written. */
const dayMonthYear = (time: string | undefined): string | undefined => time && lenderDay(time).split('-').reverse().join('-');

/** A loan, or the request for one, in lists and by itself. */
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
    dueAmount: owedOf(loan),
    amountBeingBooked: beingBooked(loan),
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

/** Whoever pays too late owes more with each day. */
function chargeLate(loan: TradeLoanRow): void {
  const { _id, amount, interest, charge, currencyCode } = loan;
  const due = dueDateOf(loan);
  if (!due) return;
  const repaid = payments.filter(p => p.loan === _id && hasArrived(p));
  loan.penalty = lateCharge(amount + interest + charge, due, repaid, currencyCode);
}
watch(() => {
  for (const loan of tradeLoans.filter(l => l.loanStatus === 'ACTIVE')) chargeLate(loan);
});

// Paid back in full, a loan is over.
whenPaid(({ loan: id }) => {
  const loan = tradeLoans.get(id);
  if (loan?.loanStatus !== 'ACTIVE') return;
  // Counts by the day on which it was paid, which may be before today.
  chargeLate(loan);
  if (owedOf(loan) > 0) return;
  Object.assign(loan, { loanStatus: 'CLOSED_OBLIGATIONS_MET', closedOn: world.isoNow() });
});

// What can be borrowed

const PRODUCTS = [
  { id: 401, name: 'Before shipment', share: 70, days: 90 },
  { id: 402, name: 'After shipment', share: 80, days: 120 },
];
const PROGRAMME = '400';

const currencyOf = (line: CreditLineRow): keyof typeof TERMS => (lineCurrency(line) === 'INR' ? 'INR' : 'USD');
const loansTaken = (call: Call) => ownLoans(call).filter(l => !!l.paidOutOn).length;
/** The most that may be asked for now. It grows with each loan. */
function mostOf(call: Call, line: CreditLineRow): number {
  const { one: first, two, three } = line.loansLimit;
  const next = [first, two, three][loansTaken(call)] ?? (line.limit * line.percentage) / 100;
  return Math.min(next, useOf(line).free);
}

/** The lender says yes, and pays. In rupees the money goes into the wallet, if there is one. */
function payOut(loan: TradeLoanRow, user: string): void {
  if (loan.loanStatus !== 'SUBMITTED_AND_PENDING_APPROVAL') return;
  const { organization, amount, currencyCode } = loan;
  const values = { amount: moneyText(amount, currencyCode) };
  const line = creditLineOf(organization);
  // Other requests and orders may have used the line since it was asked for.
  if (!line || inLineCurrency(line, amount, currencyCode) > useOf(line).free) {
    loan.loanStatus = 'REJECTED';
    const text = say('Your credit line has not enough left for {amount}. See how much you can borrow.', values);
    return notify([user], 'Your loan is not paid out', text, routingURL.ZgLoanDashboardPage);
  }
  Object.assign(loan, { loanStatus: 'ACTIVE', paidOutOn: world.isoNow() });
  if (currencyCode === 'INR' && walletOf(organization)) {
    const money = { kind: 'top-up', by: organization, way: 'wallet', amount, currencyCode, paymentModeName: 'Wallet' } as const;
    settle(addPayment({ ...money, payer: '', receiver: organization, outsider: { name: LENDER } }));
  }
  notify([user], 'Your loan is paid out', say('You have received {amount} from your lender.', values), loanPage(loan));
}

function ask(call: Call<'loanRequestSubmit'>) {
  checkSigner(call);
  const { body, caller } = call;
  const { loanAmount, tenureDays, loanProductId } = recordSent<LoanRequestBody['loanData']>(body.loanData);
  const line = ownLine(call);
  const product = PRODUCTS.find(p => p.id === Number(loanProductId));
  const days = numberOr(tenureDays) ?? NaN;
  const currencyCode = currencyOf(line);
  const { interest, fee, least } = TERMS[currencyCode];
  const amount = toCoins(Number(loanAmount), currencyCode);
  const no = (message: string) => ({ success: false, message, data: {} });
  if (line.transactionStatus !== 'APPROVED') return no('Your credit is not approved yet');
  if (!isReady(line)) return no('The agreement is not signed yet');
  if (!lenderPays(line.organization, currencyCode)) return no('Add your bank account first: the lender pays your loan into it');
  if (!product || !(days >= 30 && days <= product.days && Number.isInteger(days))) return no('Please choose for how long');
  if (amount > mostOf(call, line)) return no('The amount is above your limit');
  if (!(amount >= least)) return no('The amount is too small');
  const loan = tradeLoans.add({
    _id: String(world.nextNumber('trade loan', 3201)),
    organization: line.organization,
    loanStatus: 'SUBMITTED_AND_PENDING_APPROVAL',
    product: product.id,
    currencyCode,
    amount,
    interest: toCoins((amount * interest) / 100, currencyCode),
    charge: fee,
    penalty: 0,
    tenure: days,
    requestedDate: world.isoNow(),
  });
  world.later(30, () => payOut(loan, caller.userId));
  return { success: true, data: { 'create-room': { data: { room_id: `!loan-${loan._id}:local` } } } };
}

// Paying back

/** What is paid back of a loan. Whether that much is due is asked as for every debt. */
function repayment(call: Call, loan: TradeLoanRow, sent: unknown) {
  checkSigner(call);
  if (loan.loanStatus !== 'ACTIVE') refuse('Nothing is due for this loan');
  const payment = toLender(call, loan, amountSent(sent, loan.currencyCode), loan.currencyCode);
  checkDebt(payment);
  return payment;
}

/** From the wallet the lender has the money at once. */
function repayFromWallet(call: Call<'validateLoanRepayment'>) {
  const { body } = call;
  const loan = ownLoan(call, body.referenceTypeId);
  const owed = repayment(call, loan, body.amount);
  if (loan.currencyCode !== 'INR') refuse('The wallet pays loans in rupees only');
  takeMoneyCode(call, 'repayment', owed.amount);
  const payment = addPayment({ ...owed, way: 'wallet', paymentModeName: 'Wallet' });
  settle(payment);
  return { data: { _SELF: { id: Number(payment._id) } } };
}
function repayAtGateway(call: Call<'initiateLoanRepayment'>) {
  const { body } = call;
  const loan = ownLoan(call, body.sourceTransactionId);
  const payment = openAtGateway(repayment(call, loan, body.amount));
  const { partnerOrderId, partnerKeyId } = gatewayIds(payment);
  // The checkout counts in hundredths.
  return { repaymentTransactionId: payment._id, partnerOrderId, razorpayKeyId: partnerKeyId, amount: Math.round(payment.amount * 100) };
}

const area: Area = {
  'GET LOAN/loan-products': call => {
    const currency_code = currencyOf(ownLine(call));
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
    const { interest, fee, least } = TERMS[currencyOf(line)];
    return {
      minPrincipal: least,
      maxCap: mostOf(call, line),
      minDurationInDays: 30,
      maxDurationInDays: product.days,
      interestAmount: interest,
      loanPurposeId: 1,
      loanPurposeName: 'Trade',
      additionalCharges: [{ name: 'Processing fee', amount: fee }],
      additionalData: { defaultRequestePercentageForSlider: 80, defaultRequesteDaysForSlider: 60, overduePenaltyPct: LATE },
    };
  },
  'GET LOAN/loan-products/pg-details': call => {
    const line = ownLine(call);
    const { free: allowedLimit, whole: approvedLimit } = useOf(line);
    return {
      data: {
        allowedLimit,
        approvedLimit,
        loanParentId: line.agreement?.status === 'COMPLETED' ? creditLoan(line) : undefined,
      },
    };
  },

  'GET LOAN/loan-request': call => {
    const asked = ownLoans(call).filter(l => !l.paidOutOn);
    const newestFirst = asked.sort((a, b) => b.requestedDate.localeCompare(a.requestedDate));
    return page(
      newestFirst.map(l => viewLoan(l)),
      call.query,
    ).data;
  },
  'GET LOAN/loan-request/loan-applications': call => {
    const past = ownLoans(call)
      .filter(l => !!l.closedOn)
      .sort((a, b) => b.closedOn!.localeCompare(a.closedOn!));
    const { data, count } = page(one(call.query['loanKey']) === 'past-loans' ? past : activeLoans(call), call.query);
    return { activeLoansLimit: data.map(l => viewLoan(l)), count };
  },
  'GET LOAN/loan-request/:realm/:user/:program': call => ({
    data: viewLoan(ownLoan(call, one(call.query['loanId']) || one(call.query['loanRequestId']))),
  }),
  'POST LOAN/loan-request/loanStatusAndCount': call => ({ loanCount: loansTaken(call) }),
  [run('vemo-tf-create-loan-request')]: ask,

  [run('get-loan')]: (call: Call<{ loanId: number }>) => {
    const loan = ownLoan(call, call.body.loanId);
    return { success: true, data: { data: { ...viewLoan(loan), id: Number(loan._id), approvedPrincipal: loan.amount } } };
  },
  [run('get-all-loans')]: call => ({
    success: true,
    data: { data: activeLoans(call).map(loan => ({ id: Number(loan._id), ...viewLoan(loan) })) },
  }),
  [run('loan-repayment-account')]: (call: Call<'getLoanRepaymentAccountList'>) => {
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
  [run('loan-summary')]: (call: Call<'getLoanSummary'>) => {
    const loan = ownLoan(call, call.body.loanId);
    return { data: { data: { id: Number(loan._id), dueAmount: owedOf(loan), penaltyOutstanding: loan.penalty } } };
  },
  [run('repayment-loan-otp-notification')]: sendMoneyCode('repayment'),
  [run('bank-transfer')]: repayFromWallet,
  'POST REPAY/tqpay/api/v1/bnpl/realm/:realm/user/:user/repayments/action/initiate': byApp(repayAtGateway),

  [run('vemo-download-kfs-document', 'PAYWF')]: (call: Call<'getDownloadKFSDocument'>) => {
    const loan = ownLoan(call, call.body.loanId);
    const { _id, amount, interest, charge, currencyCode, tenure } = loan;
    const name = `Key-fact-statement-${_id}.pdf`;
    const facts = {
      Lender: LENDER,
      Amount: moneyText(amount, currencyCode),
      [`Interest for ${tenure} days`]: moneyText(interest, currencyCode),
      'Processing fee': moneyText(charge, currencyCode),
      'You repay': moneyText(costOf(loan), currencyCode),
      'Overdue penalty': `${LATE}% a month of what is late`,
    };
    const url = writeDocument(call, name, statementPdf(`Loan ${_id}`, facts, 'You repay'));
    return { data: { name: `Key fact statement ${_id}`, url } };
  },
  [run('lsp-get-loan-agreement-document-url')]: call => {
    const line = ownLine(call);
    if (line.agreement?.status !== 'COMPLETED') refuse('The agreement is not signed yet');
    const lines = [
      'Loan agreement',
      `Between ${LENDER} and ${nameOf(line.organization)}`,
      `Limit: ${moneyText(line.limit, 'INR')}`,
      'Signed with a code',
    ];
    return { data: { 'lsp-get-loan-agreement-document-url': writeDocument(call, `Loan-agreement-${creditLoan(line)}.pdf`, lines) } };
  },
  'GET IAM/iam/api/v1/realms/:realm/users/:user/roles-privileges': () => ({ roles: ['CUSTOMER'], privileges: [] }),
};
export default area;

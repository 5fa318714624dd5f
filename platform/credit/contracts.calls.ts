import { GATEWAY_LEAST, sumText, toCoins } from '@app/core/money';
import type { DrawingRepayment } from '@app/records/credit';
import { type Area, type Call, run } from '../area';
import { organizations } from '../businesses/organizations';
import { profileOf } from '../businesses/profiles';
import { businessOf } from '../callers';
import { type Purpose, sendCode, SIX_DIGITS, takeCode } from '../codes';
import { writeDocument } from '../files';
import { moneyText } from '../lists/currencies';
import { gatewayIds, openAtGateway } from '../money/gateway';
import { whenPaid } from '../money/ledger';
import { viewMovement } from '../money/movements';
import { beingBooked, hasArrived, payments } from '../money/payments';
import { say } from '../notices/notice-words';
import { notify, settleNotices } from '../notices/notices';
import { numberOf, orderPage, orders } from '../orders/orders';
import { goodsOf } from '../orders/orders.view';
import { day } from '../pdf-sheet';
import { users } from '../people/people';
import { amountSent } from '../sent';
import { statementPdf } from './statement-pdf';
import { notFound, Refusal, refuse, watch, world } from '../world';
import { creditLineOf, GUARANTEE_PRODUCT } from './credit-lines';
import { useOf } from './credit-use';
import {
  type DrawingRow,
  drawings,
  isPaidOutToday,
  outstandingOf,
  paidToSeller,
  penaltyOf,
  repaymentPage,
  viewCollateral,
  viewDrawing,
  viewDrawings,
  viewLines,
  viewSellerLoans,
  viewTradeLoans,
  waitsForPayment,
} from './drawings';
import { agreeToLoan, consentPage, keepGuarantees, lowerOffer, payOut } from './guarantee';
import { LATE, LENDER } from './lender';
import { toLender } from './trade-loans';

const ownDrawings = ({ caller }: Call) => drawings.filter(d => d.organization === businessOf(caller));
function ownDrawing(call: Call, id: unknown): DrawingRow {
  return ownDrawings(call).find(d => d._id === String(id) || d.contract.id === id) ?? notFound('This contract does not exist');
}

const CHARGES = [
  { name: 'Interest', amount: 0 },
  { name: 'Processing fee', amount: 0 },
  { name: 'overdue penalty', rate: LATE },
];
const party = (id: string) => {
  const { organization_name, organization_phone_number } = organizations.need(id);
  return { name: organization_name, phone: organization_phone_number.phone_number };
};
/** The buyer of a contract. Codes go to the person who signs for the business. */
const borrower = (id: string) => {
  const signer = users.get(profileOf(id).kycRequestedBy);
  return { name: party(id).name, phone: signer?.user_phone_number?.phone_number ?? '' };
};
/** The order that a contract pays, and what its seller gets, which may be in another currency than the loan. */
function forOrder(drawing: DrawingRow) {
  const order = orders.get(drawing.order);
  return order && { order_number: numberOf(order), paid_to_seller: paidToSeller(drawing) };
}
const rupees = (amount: number): string => moneyText(amount, 'INR');

/** A payment of the buyer that is under way may change what the lender has to pay. */
function checkPayments(drawing: DrawingRow): void {
  if (waitsForPayment(drawing)) refuse('You are paying this order yourself. Please decide once that payment is settled');
}
/** A guaranteed order already uses the credit line. Any other contract needs room on it. */
function checkLine({ order, organization, principal }: DrawingRow): void {
  const line = creditLineOf(organization);
  if (!order && (!line || principal > useOf(line).free)) refuse('Your credit line has not enough left for this');
}

/** What the buyer reads before giving consent. Each call writes one. */
function writeStatement(call: Call<'loanConsentKfsData'>) {
  const drawing = ownDrawing(call, call.body.contractId);
  const { contract, principal, due, organization } = drawing;
  if (contract.buyer === 'PENDING') checkPayments(drawing);
  const kfsId = `KFS-${contract.id}-${contract.statements.length + 1}`;
  contract.statements.push(kfsId);
  const about = forOrder(drawing);
  const facts = {
    ...(about && { Order: `${about.order_number}, ${sumText(about.paid_to_seller)}` }),
    Borrower: party(organization).name,
    'Paid to': party(contract.seller).name,
    'Amount of the loan': rupees(principal),
    ...(contract.days && { [`Interest, ${contract.days} days, borne by the seller`]: rupees(toCoins(principal * 0.015, 'INR')) }),
    'Interest that you pay': rupees(0),
    'Processing fee': rupees(0),
    'You repay': rupees(principal),
    By: day(due),
    'Overdue penalty': `${LATE}% a month of what is late`,
  };
  const kfsUrl = writeDocument(call, `${kfsId}.pdf`, statementPdf(`Contract ${contract.id}`, facts, 'You repay'));
  return { data: { kfsUrl, kfsId, data: { loanDetails: { loanAmount: principal } } } };
}

const codeFor = (contractId: string): Purpose => `consent: ${contractId}`;

/** The buyer decides once. The lender pays the seller a little later, and from then on the buyer owes it all. */
function decide(call: Call<'loanConsentAcceptOrReject'>) {
  const { caller } = call;
  const { contractId, action, otp, kfsId } = call.body;
  const drawing = ownDrawing(call, contractId);
  const { contract } = drawing;
  const buyer = borrower(drawing.organization);
  if (contract.buyer !== 'PENDING') throw new Refusal(409, 'This contract was decided already');
  if (action === 'APPROVED') {
    if (!contract.statements.includes(String(kfsId))) refuse('Please read the key fact statement first');
    checkPayments(drawing);
    checkLine(drawing);
    takeCode(codeFor(contract.id), buyer.phone, String(otp));
    agreeToLoan(drawing);
    world.later(10, () => payOut(drawing));
  } else {
    drawing.loanStatus = 'NOT_UTILISED';
    contract.buyer = 'REJECTED';
  }
  const order = orders.get(drawing.order);
  const values = { contract: contract.id, name: buyer.name, amount: sumText(paidToSeller(drawing)) };
  const no = order
    ? '{name} does not agree that a lender pays you {amount} already now. If it has not paid by the due date, the lender pays you then.'
    : '{name} does not agree that a lender pays you {amount}.';
  const text = say(action === 'APPROVED' ? '{name} agrees that a lender pays you {amount}.' : no, values);
  notify(contract.seller, say('Contract {contract}', values), text, order && orderPage(order, 'seller'));
  settleNotices(drawing.organization, consentPage(contract.id));
  return { data: { op1: { contractId: contract.id, actionUserId: caller.user.registry_user_id } } };
}

whenPaid(lowerOffer);
watch(keepGuarantees);

// Paying back

function checkRepayment(drawing: DrawingRow): void {
  if (beingBooked(drawing)) refuse('Your last payment is being booked. Please try again later');
  if (isPaidOutToday(drawing)) refuse('Kindly repay your dues tomorrow, repayment on the same day of disbursal is not supported.');
}
const limitsOf = (drawing: DrawingRow) => ({
  MIN_AMOUNT: Math.min(GATEWAY_LEAST, outstandingOf(drawing)),
  MAX_AMOUNT: drawing.mostAtOnce,
});

function repay(call: Call<'getTfLoanRepayment'>) {
  const { body } = call;
  const drawing = ownDrawing(call, body.loanId);
  const amount = amountSent(body.repaymentAmount, 'INR');
  const { MIN_AMOUNT, MAX_AMOUNT } = limitsOf(drawing);
  checkRepayment(drawing);
  if (amount > outstandingOf(drawing)) refuse('This is more than is due');
  if (amount < MIN_AMOUNT) refuse('The amount is too small');
  if (amount > MAX_AMOUNT) refuse('The amount is above your limit');
  const payment = openAtGateway(toLender(call, drawing, amount, 'INR'));
  const { partnerOrderId, partnerKeyId } = gatewayIds(payment);
  return { data: { partnerOrderId, repaymentTransactionId: payment._id, amount, razorpayKeyId: partnerKeyId, lenderName: LENDER } };
}

whenPaid(({ loan }) => {
  const drawing = drawings.get(loan);
  if (drawing?.loanStatus !== 'ACTIVE' || outstandingOf(drawing) > 0) return;
  Object.assign(drawing, { loanStatus: 'CLOSED_OBLIGATIONS_MET', closedOn: world.isoNow() });
  settleNotices(drawing.organization, repaymentPage(drawing));
});

function viewRepayment(call: Call<'getLoanRepaymentDetails'>): DrawingRepayment {
  const { caller } = call;
  const drawing = ownDrawing(call, call.body.loanId);
  settleNotices([caller.userId], repaymentPage(drawing));
  const total = outstandingOf(drawing);
  const overdue = Math.min(total, penaltyOf(drawing));
  const row = viewDrawing(drawing);
  const repaid = payments.filter(p => p.loan === drawing._id && hasArrived(p));
  return {
    summary: {
      ...row.summary,
      id: row.id,
      totalCostOfLoan: total,
      totalExpectedRepayment: total,
    },
    payable: { totalAmount: total, principal: toCoins(total - overdue, 'INR'), interest: 0, overdue, charges: 0 },
    collateral: [viewCollateral(drawing)],
    idfcRepayLimits: null,
    loan: row,
    completedPayments: repaid.map(p => viewMovement(p, businessOf(caller))),
  };
}

/** Sellers paid by a lender, whom the buyer repays later. */
const area: Area = {
  [run('contract-transaction-history')]: ({ caller }) => {
    const own = businessOf(caller);
    const { loans, collateral } = viewDrawings(own);
    const newestFirst = [...loans, ...viewTradeLoans(own)].sort((a, b) => b.createdDate!.localeCompare(a.createdDate!));
    return { data: { loans: newestFirst, collateral, transactions: [], etms: [] } };
  },
  [run('get-multi-loc-loan-details-v2')]: ({ caller }) => ({ data: viewLines(businessOf(caller)) }),
  [run('child-loan-products-v2')]: ({ body }: Call<{ parentProductIds: number[] }>) => ({
    data: {
      childProducts: ((body.parentProductIds ?? []) as unknown[]).map(Number).map(parentProductId => ({
        loanSubType: 'PAYMENT_ASSURANCE_BNPL',
        loanProductAdditionalInfos: parentProductId === GUARANTEE_PRODUCT ? [{ refKey: 'PRE_PAYMENT_ENABLED' }] : [],
        parentProductId,
      })),
    },
  }),
  'GET OMS/order/seller-loans': ({ caller }) => ({ loans: viewSellerLoans(businessOf(caller)) }),

  [run('get-loan-and-contract-details-by-contractId-v2')]: (call: Call<'loanConsentDetail'>) => {
    const drawing = ownDrawing(call, call.body.contractId);
    const { contract, principal, due, organization } = drawing;
    const { id, parentId, loanStatus, loanDisbursementAccount, additionalInfos } = viewDrawing(drawing);
    return {
      data: {
        contractDetails: {
          approvals: viewCollateral(drawing).payload?.approvals,
          payment_due_date: due,
          subvention_base_fee: 0,
          depriciation_subvention_factor: 1.5,
          depriciation_subvention_days: contract.days,
          seller: party(contract.seller),
          buyer: borrower(organization),
          total_amount: principal,
          ...forOrder(drawing),
        },
        loanDetails: {
          data: {
            id,
            loanProductId: GUARANTEE_PRODUCT,
            parentId,
            loanStatus,
            loanDisbursementAccount,
            additionalInfos,
            terms: { charges: CHARGES },
          },
        },
      },
    };
  },
  'GET OMS/order/get-payment-milestone/:contract': call => {
    const { order: id, contract } = ownDrawing(call, call.params['contract']);
    const order = orders.get(id);
    return { data: { data: { Order: { ItemDocuments: order ? goodsOf(order) : [{ itemName: contract.goods }] } } } };
  },
  [run('calculate-save-kfs-data')]: writeStatement,
  [run('contract-accept-kfs-otp-notification')]: (call: Call<'loanConsentOtpNotification'>) => {
    const { external_reference_id } = call.body;
    const { contract, organization } = ownDrawing(call, external_reference_id);
    const { phone } = borrower(organization);
    if (!phone) refuse('Whoever signs for your business has no phone number here yet. Ask them to add it');
    sendCode(codeFor(contract.id), phone, SIX_DIGITS);
    return { data: {} };
  },
  [run('zoltra-one-contract-accept')]: decide,

  [run('zoltra-one-loan-repayment-details')]: (call: Call<'getLoanRepaymentDetails'>) => ({ data: viewRepayment(call) }),
  [run('validate-and-reconcile-loan-due')]: (call: Call<'getValidateAndReconcileLoan'>) => {
    checkRepayment(ownDrawing(call, call.body.loanId));
    return { data: {} };
  },
  [run('get-razorpay-payment-methods-and-limits')]: (call: Call<'getRazorPayLimits'>) => ({
    data: { AMOUNTS: limitsOf(ownDrawing(call, call.body.loanId)), config: {} },
  }),
  [run('tf-loan-repayment')]: repay,
  [run('zoltra-one-fetch-transaction-details-v2')]: (call: Call<'getRepayTransactions'>) => {
    const { caller, body } = call;
    const drawing = ownDrawing(call, body.loanId);
    const payment = payments.get(body.transactionId);
    if (payment?.loan !== drawing._id) notFound('This payment does not exist');
    return {
      data: {
        transaction: [viewMovement(payment, businessOf(caller))],
        etm: [{ amount: payment.amount }],
        loan: viewDrawing(drawing),
        contractDetails: [viewCollateral(drawing)],
      },
    };
  },
};
export default area;

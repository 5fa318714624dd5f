// Contracts in which a lender pays the seller, and the buyer repays the lender later.

import { GATEWAY_MINIMUM, sumText, roundAmount } from '@app/core/money';
import type { DrawdownRepayment } from '@app/records/credit';
import { organizations } from '../businesses/organizations';
import { profileOf } from '../businesses/profiles';
import { businessOf } from '../callers';
import { type Purpose, sendCode, SIX_DIGITS, verifyCode } from '../codes';
import { type Area, type Call, workflowRoute } from '../endpoint';
import { writeDocument } from '../files';
import { moneyText } from '../lists/currencies';
import { gatewayIds, openCheckout } from '../money/gateway';
import { whenPaid } from '../money/ledger';
import { viewMovement } from '../money/movements';
import { unbookedRepaymentAmount, hasArrived, payments } from '../money/payments';
import { fillSentence } from '../notices/notice-words';
import { notify, settleNotices } from '../notices/notices';
import { orderNumberOf, orderPage, orders } from '../orders/orders';
import { goodsOf } from '../orders/orders.view';
import { storedDayText } from '../pdf-sheet';
import { users } from '../people/people';
import { requireValues, readAmount } from '../read-input';
import { statementPdf } from './statement-pdf';
import { notFound, Refusal, refuse, beforeEachRequest, world } from '../world';
import { creditLineOf, GUARANTEE_PRODUCT } from './credit-lines';
import { usageOf } from './credit-use';
import {
  type DrawdownRow,
  drawdowns,
  isPaidOutToday,
  drawdownDebt,
  paidToSeller,
  penaltyOf,
  repaymentPage,
  viewCollateral,
  viewDrawdown,
  viewDrawdowns,
  viewLines,
  viewSellerLoans,
  viewTradeLoans,
  waitsForPayment,
} from './drawdowns';
import { agreeToLoan, consentPage, updateGuarantees, lowerOffer, payOut } from './guarantee';
import { MONTHLY_LATE_CHARGE, LENDER } from './lender';
import { paymentToLender } from './trade-loans';

const ownDrawdowns = ({ caller }: Call) => drawdowns.filter(d => d.organization === businessOf(caller));
function ownDrawdown(call: Call, id: unknown): DrawdownRow {
  return ownDrawdowns(call).find(d => d._id === String(id) || d.contract.id === id) ?? notFound('This contract does not exist');
}

const CHARGES = [
  { name: 'Interest', amount: 0 },
  { name: 'Processing fee', amount: 0 },
  { name: 'overdue penalty', rate: MONTHLY_LATE_CHARGE },
];
const party = (id: string) => {
  const { organization_name, organization_phone_number } = organizations.need(id);
  return { name: organization_name, phone: organization_phone_number.phone_number };
};
/** The buyer of a contract. One-time codes go to the person who signs for the business. */
const borrower = (id: string) => {
  const signer = users.get(profileOf(id).kycRequestedBy);
  return { name: party(id).name, phone: signer?.user_phone_number?.phone_number ?? '' };
};
/** The order that a contract pays, and what its seller gets, possibly in another currency than the loan. */
function orderSummary(drawdown: DrawdownRow) {
  const order = orders.get(drawdown.order);
  return order && { order_number: orderNumberOf(order), paid_to_seller: paidToSeller(drawdown) };
}
const rupees = (amount: number): string => moneyText(amount, 'INR');

/** Refuses while a payment by the buyer is in progress, since it may change what the lender has to pay. */
function checkPayments(drawdown: DrawdownRow): void {
  if (waitsForPayment(drawdown)) refuse('Your payment for this order is still in progress. Please decide when it is finished');
}
/** A guaranteed order already uses the credit line. Any other contract needs enough free credit. */
function checkLine({ order, organization, principal }: DrawdownRow): void {
  const line = creditLineOf(organization);
  if (!order && (!line || principal > usageOf(line).free)) refuse('Your credit line does not have enough left for this');
}

/** Writes the key fact statement that the buyer reads before consenting. Each call writes a new one. */
function writeStatement(call: Call<'loanConsentKfsData'>) {
  const drawdown = ownDrawdown(call, call.body.contractId);
  const { contract, principal, due, organization } = drawdown;
  if (contract.buyerDecision === 'PENDING') checkPayments(drawdown);
  const kfsId = `KFS-${contract.id}-${contract.statements.length + 1}`;
  contract.statements.push(kfsId);
  const about = orderSummary(drawdown);
  const facts = {
    ...(about && { Order: `${about.order_number}, ${sumText(about.paid_to_seller)}` }),
    Borrower: party(organization).name,
    'Paid to': party(contract.seller).name,
    'Amount of the loan': rupees(principal),
    ...(contract.days && { [`Interest, ${contract.days} days, borne by the seller`]: rupees(roundAmount(principal * 0.015, 'INR')) }),
    'Interest that you pay': rupees(0),
    'Processing fee': rupees(0),
    'You repay': rupees(principal),
    By: storedDayText(due),
    'Overdue penalty': `${MONTHLY_LATE_CHARGE}% a month on the overdue amount`,
  };
  const kfsUrl = writeDocument(call, `${kfsId}.pdf`, statementPdf(`Contract ${contract.id}`, facts, 'You repay'));
  return { data: { kfsUrl, kfsId, data: { loanDetails: { loanAmount: principal } } } };
}

const consentPurpose = (contractId: string): Purpose => `consent: ${contractId}`;

/** Records the buyer's decision, which is final. After a consent, the lender pays the seller a little later. */
function decide(call: Call<'loanConsentAcceptOrReject'>) {
  const { caller } = call;
  const { contractId, action, otp, kfsId } = call.body;
  const drawdown = ownDrawdown(call, contractId);
  const { contract } = drawdown;
  const buyer = borrower(drawdown.organization);
  if (contract.buyerDecision !== 'PENDING') throw new Refusal(409, 'This contract was decided already');
  if (action === 'APPROVED') {
    if (!contract.statements.includes(String(kfsId))) refuse('Please read the key fact statement first');
    checkPayments(drawdown);
    checkLine(drawdown);
    verifyCode(consentPurpose(contract.id), buyer.phone, String(otp));
    agreeToLoan(drawdown);
    world.later(10, () => payOut(drawdown));
  } else {
    drawdown.loanStatus = 'NOT_UTILISED';
    contract.buyerDecision = 'REJECTED';
  }
  const order = orders.get(drawdown.order);
  const values = { contract: contract.id, name: buyer.name, amount: sumText(paidToSeller(drawdown)) };
  const rejection = order
    ? '{name} does not agree that a lender pays you {amount} now. If it has not paid by the due date, the lender will pay you then.'
    : '{name} does not agree that a lender pays you {amount}.';
  const text = fillSentence(action === 'APPROVED' ? '{name} agrees that a lender pays you {amount}.' : rejection, values);
  notify(contract.seller, fillSentence('Contract {contract}', values), text, order && orderPage(order, 'seller'));
  settleNotices(drawdown.organization, consentPage(contract.id));
  return { data: { op1: { contractId: contract.id, actionUserId: caller.user.registry_user_id } } };
}

whenPaid(lowerOffer);
beforeEachRequest(updateGuarantees);

// Repayment

function checkRepayment(drawdown: DrawdownRow): void {
  if (unbookedRepaymentAmount(drawdown)) refuse('Your last payment is still being processed. Please try again later');
  if (isPaidOutToday(drawdown)) refuse('Kindly repay your dues tomorrow, repayment on the same day of disbursal is not supported.');
}
const limitsOf = (drawdown: DrawdownRow) => ({
  MIN_AMOUNT: Math.min(GATEWAY_MINIMUM, drawdownDebt(drawdown)),
  MAX_AMOUNT: drawdown.maxRepayment,
});

function repay(call: Call<'getTfLoanRepayment'>) {
  const { body } = call;
  const drawdown = ownDrawdown(call, body.loanId);
  const amount = readAmount(body.repaymentAmount, 'INR');
  const { MIN_AMOUNT, MAX_AMOUNT } = limitsOf(drawdown);
  checkRepayment(drawdown);
  if (amount > drawdownDebt(drawdown)) refuse('This is more than is due');
  if (amount < MIN_AMOUNT) refuse('The amount is too small');
  if (amount > MAX_AMOUNT) refuse('The amount is above your limit');
  const payment = openCheckout(paymentToLender(call, drawdown, amount, 'INR'));
  const { partnerOrderId, partnerKeyId } = gatewayIds(payment);
  return { data: { partnerOrderId, repaymentTransactionId: payment._id, amount, razorpayKeyId: partnerKeyId, lenderName: LENDER } };
}

whenPaid(({ repaidLoan: loan }) => {
  const drawdown = drawdowns.get(loan);
  if (drawdown?.loanStatus !== 'ACTIVE' || drawdownDebt(drawdown) > 0) return;
  Object.assign(drawdown, { loanStatus: 'CLOSED_OBLIGATIONS_MET', closedOn: world.isoNow() });
  settleNotices(drawdown.organization, repaymentPage(drawdown));
});

function viewRepayment(call: Call<'getLoanRepaymentDetails'>): DrawdownRepayment {
  const { caller } = call;
  const drawdown = ownDrawdown(call, call.body.loanId);
  settleNotices([caller.userId], repaymentPage(drawdown));
  const total = drawdownDebt(drawdown);
  const overdue = Math.min(total, penaltyOf(drawdown));
  const row = viewDrawdown(drawdown);
  const repaid = payments.filter(p => p.repaidLoan === drawdown._id && hasArrived(p));
  return {
    summary: {
      ...row.summary,
      id: row.id,
      totalCostOfLoan: total,
      totalExpectedRepayment: total,
    },
    payable: { totalAmount: total, principal: roundAmount(total - overdue, 'INR'), interest: 0, overdue, charges: 0 },
    collateral: [viewCollateral(drawdown)],
    idfcRepayLimits: null,
    loan: row,
    completedPayments: repaid.map(p => viewMovement(p, businessOf(caller))),
  };
}

const area: Area = {
  [workflowRoute('contract-transaction-history')]: ({ caller }) => {
    const own = businessOf(caller);
    const { loans, collateral } = viewDrawdowns(own);
    const newestFirst = [...loans, ...viewTradeLoans(own)].sort((a, b) => b.createdDate!.localeCompare(a.createdDate!));
    return { data: { loans: newestFirst, collateral, transactions: [], etms: [] } };
  },
  [workflowRoute('get-multi-loc-loan-details-v2')]: ({ caller }) => ({ data: viewLines(businessOf(caller)) }),
  [workflowRoute('child-loan-products-v2')]: ({ body }: Call<{ parentProductIds: number[] }>) => ({
    data: {
      childProducts: ((body.parentProductIds ?? []) as unknown[]).map(Number).map(parentProductId => ({
        loanSubType: 'PAYMENT_ASSURANCE_BNPL',
        loanProductAdditionalInfos: parentProductId === GUARANTEE_PRODUCT ? [{ refKey: 'PRE_PAYMENT_ENABLED' }] : [],
        parentProductId,
      })),
    },
  }),
  'GET OMS/order/seller-loans': ({ caller }) => ({ loans: viewSellerLoans(businessOf(caller)) }),

  [workflowRoute('get-loan-and-contract-details-by-contractId-v2')]: (call: Call<'loanConsentDetail'>) => {
    const drawdown = ownDrawdown(call, call.body.contractId);
    const { contract, principal, due, organization } = drawdown;
    const { id, parentId, loanStatus, loanDisbursementAccount, additionalInfos } = viewDrawdown(drawdown);
    return {
      data: {
        contractDetails: {
          approvals: viewCollateral(drawdown).payload?.approvals,
          payment_due_date: due,
          subvention_base_fee: 0,
          depriciation_subvention_factor: 1.5,
          depriciation_subvention_days: contract.days,
          seller: party(contract.seller),
          buyer: borrower(organization),
          total_amount: principal,
          ...orderSummary(drawdown),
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
    const { order: id, contract } = ownDrawdown(call, call.params['contract']);
    const order = orders.get(id);
    return { data: { data: { Order: { ItemDocuments: order ? goodsOf(order) : [{ itemName: contract.goods }] } } } };
  },
  [workflowRoute('calculate-save-kfs-data')]: writeStatement,
  [workflowRoute('contract-accept-kfs-otp-notification')]: (call: Call<'loanConsentOtpNotification'>) => {
    const { external_reference_id } = call.body;
    const { contract, organization } = ownDrawdown(call, external_reference_id);
    const { phone } = borrower(organization);
    if (!phone) refuse('The person who signs for your business has no phone number here yet. Ask them to add it');
    requireValues(call.body, { contactNumber: phone });
    sendCode(consentPurpose(contract.id), phone, SIX_DIGITS);
    return { data: {} };
  },
  [workflowRoute('zoltra-one-contract-accept')]: decide,

  [workflowRoute('zoltra-one-loan-repayment-details')]: (call: Call<'getLoanRepaymentDetails'>) => ({ data: viewRepayment(call) }),
  [workflowRoute('validate-and-reconcile-loan-due')]: (call: Call<'getValidateAndReconcileLoan'>) => {
    checkRepayment(ownDrawdown(call, call.body.loanId));
    readAmount(call.body.totalOutStandingAmount, 'INR');
    return { data: {} };
  },
  [workflowRoute('get-razorpay-payment-methods-and-limits')]: (call: Call<'getRazorPayLimits'>) => ({
    data: { AMOUNTS: limitsOf(ownDrawdown(call, call.body.loanId)), config: {} },
  }),
  [workflowRoute('tf-loan-repayment')]: repay,
  [workflowRoute('zoltra-one-fetch-transaction-details-v2')]: (call: Call<'getRepayTransactions'>) => {
    const { caller, body } = call;
    const drawdown = ownDrawdown(call, body.loanId);
    const payment = payments.get(body.transactionId);
    if (payment?.repaidLoan !== drawdown._id) notFound('This payment does not exist');
    return {
      data: {
        transaction: [viewMovement(payment, businessOf(caller))],
        etm: [{ amount: payment.amount }],
        loan: viewDrawdown(drawdown),
        contractDetails: [viewCollateral(drawdown)],
      },
    };
  },
};
export default area;

// Repaying loans for a trade, and the charges for being late.

import { type Area, allowAppCredential, type Call, workflowRoute } from '../endpoint';
import { GATEWAY_REPAYMENT } from '../hosted/payments';
import { checkDebt } from '../money/debts';
import { gatewayIds, openCheckout } from '../money/gateway';
import { addPayment, settle, whenPaid } from '../money/ledger';
import { sendMoneyCode, verifyMoneyCode } from '../money/money-codes';
import { hasArrived, payments } from '../money/payments';
import { requireValues, readAmount } from '../read-input';
import { refuse, beforeEachRequest, world } from '../world';
import { LENDER, LENDER_ID } from './lender';
import { checkSigner } from './signers';
import { dueDateOf, lateCharge, loanDebt, ownLoan, paymentToLender, type TradeLoanRow, tradeLoans } from './trade-loans';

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

/** A repayment of a loan. `checkDebt` refuses more than is due. */
function newRepayment(call: Call, loan: TradeLoanRow, sent: unknown) {
  checkSigner(call);
  if (loan.loanStatus !== 'ACTIVE') refuse('Nothing is due for this loan');
  const payment = paymentToLender(call, loan, readAmount(sent, loan.currencyCode), loan.currencyCode);
  checkDebt(payment);
  return payment;
}

/** The lender's account, to which a loan is repaid. */
const lenderAccount = ({ _id }: TradeLoanRow) => ({
  accountHolderName: LENDER,
  accountNumber: '91120044178260',
  bankCode: 'ZGWB0000221',
  bankName: 'Godavari Settlement Bank',
  providerId: 1,
  payeeUserId: '790100',
  referenceTypeId: Number(_id),
});

/** Repays a loan from the wallet, so the lender gets the money at once. */
function repayFromWallet(call: Call<'validateLoanRepayment'>) {
  const { body } = call;
  const loan = ownLoan(call, body.referenceTypeId);
  const owed = newRepayment(call, loan, body.amount);
  if (loan.currencyCode !== 'INR') refuse('The wallet pays loans in rupees only');
  requireValues(body, lenderAccount(loan));
  verifyMoneyCode(call, 'repayment', owed.amount);
  const payment = addPayment({ ...owed, channel: 'wallet', paymentModeName: 'Wallet' });
  settle(payment);
  return { data: { _SELF: { id: Number(payment._id) } } };
}
function repayAtGateway(call: Call<'initiateLoanRepayment'>) {
  const { body } = call;
  const loan = ownLoan(call, body.sourceTransactionId);
  const owed = newRepayment(call, loan, body.amount);
  const repaymentType = owed.amount < loanDebt(loan) ? 'PARTIAL' : 'FULL';
  requireValues(body, { ...GATEWAY_REPAYMENT, lenderId: LENDER_ID, repaymentType });
  const payment = openCheckout(owed);
  const { partnerOrderId, partnerKeyId } = gatewayIds(payment);
  // The checkout takes amounts in hundredths.
  return { repaymentTransactionId: payment._id, partnerOrderId, razorpayKeyId: partnerKeyId, amount: Math.round(payment.amount * 100) };
}

const area: Area = {
  [workflowRoute('loan-repayment-account')]: (call: Call<'getLoanRepaymentAccountList'>) => {
    const loan = ownLoan(call, call.body.loanId);
    return { data: { benificiery: lenderAccount(loan) } };
  },
  [workflowRoute('loan-summary')]: (call: Call<'getLoanSummary'>) => {
    const loan = ownLoan(call, call.body.loanId);
    return { data: { data: { id: Number(loan._id), dueAmount: loanDebt(loan), penaltyOutstanding: loan.penalty } } };
  },
  [workflowRoute('repayment-loan-otp-notification')]: sendMoneyCode('repayment'),
  [workflowRoute('bank-transfer')]: repayFromWallet,
  'POST REPAY/tqpay/api/v1/bnpl/realm/:realm/user/:user/repayments/action/initiate': allowAppCredential(repayAtGateway),
};
export default area;

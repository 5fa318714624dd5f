import { roundAmount } from '@app/core/money';
import { SIX_DIGITS } from '../codes';
import { LENDER_ID } from '../credit/lender';
import { workflowRoute } from '../endpoint';
import { GATEWAY_REPAYMENT } from '../hosted/payments';
import { orders } from '../orders/orders';
import { type ResponseData, sendAs, platform } from '../test-platform';
import { bankAccounts } from './bank-accounts';
import { viewMovement } from './movements';
import { payeeOf } from './payees';
import { payments } from './payments';
import { walletOf } from './wallets';

// Requests about payments and loans that several tests send.

export const history = async (account: string, more = '') =>
  (await sendAs(account, `GET FIN/:realm/:user/cashTransactions?fromDate=1970-01-01&toDate=2099-1-1&pageNo=1&pageSize=100${more}`))
    .data as ResponseData[];
export const askCode = (account: string, service: string, amount: number) => {
  const contactNumber = platform.dev.account(account).organization!.organization_transaction_phone_number!.phone_number;
  return sendAs(account, workflowRoute(service), { input: { contactNumber, amount, receiver: '' } });
};

export const readLoan = async (id: number) =>
  (await sendAs('divya', `GET LOAN/loan-request/:realm/:user/program?isDomestic=true&loanId=${id}`)).data;
export const activeLoans = async () =>
  (await sendAs('divya', 'GET LOAN/loan-request/loan-applications?limit=5&loanKey=active-loans')) as ResponseData;
export const repayFromWallet = async (loanId: number | string, amount: string) => {
  const { data } = await sendAs('divya', workflowRoute('loan-repayment-account'), { input: { loanId } });
  await askCode('divya', 'repayment-loan-otp-notification', Number(amount));
  return sendAs('divya', workflowRoute('bank-transfer'), { input: { ...data.benificiery, amount, otp: SIX_DIGITS } });
};
/** Opens a checkout for a loan. */
export const repayAtGateway = async (account: string, loanId: number | string, amount: number) => {
  const { data } = (await sendAs(account, workflowRoute('loan-summary'), { input: { loanId } })).data;
  return sendAs(account, 'POST REPAY/tqpay/api/v1/bnpl/realm/:realm/user/:user/repayments/action/initiate', {
    ...GATEWAY_REPAYMENT,
    sourceTransactionId: loanId,
    amount,
    repaymentType: amount < data.dueAmount ? 'PARTIAL' : 'FULL',
    lenderId: LENDER_ID,
  });
};
/** The request for a loan, with its costs. */
export const loanRequest = async (account: string, loanAmount: number, tenureDays = 60) => {
  const [{ externalId }] = await sendAs(account, 'GET LOAN/loan-products');
  const { interestAmount, additionalCharges } = await sendAs(account, 'GET LOAN/loan-products/:realm/:user/401');
  const { loanParentId } = (await sendAs(account, 'GET LOAN/loan-products/pg-details')).data;
  const totalDisbursal = roundAmount(loanAmount, 'INR');
  const loanData = {
    loanAmount,
    tenureDays,
    interestAmount: roundAmount((totalDisbursal * interestAmount) / 100, 'INR'),
    additionalCharges,
    totalDisbursal,
    loanParentId,
    loanProgramId: Number(externalId),
    loanProductId: 401,
  };
  return { input: {}, loanData };
};
export const requestLoan = async (account: string, loanAmount: number, tenureDays?: number): Promise<ResponseData> =>
  sendAs(account, workflowRoute('vemo-tf-create-loan-request'), await loanRequest(account, loanAmount, tenureDays));
/** The fields with which the wallet pays a payment request. */
export function requestInput(id: string | number) {
  const request = payments.need(String(id));
  const { orderId, amount, counterUserCreds } = viewMovement(request, request.payer);
  return { paymentId: id, orderId, amount, payeeUserId: counterUserCreds?.systemUserId };
}
/** The fields with which money is withdrawn to this bank account. */
export function withdrawalInput(toAccountId: number) {
  const { organization, accountNumber, bankCode } = bankAccounts.need(String(toAccountId));
  return { toAccountId, accountNumber, bankCode, fromAccountId: walletOf(organization)?.accountId };
}
/** Begins a payment at the gateway, of an order or in advance. */
export function payOnline(account: string, amount: number, orderId?: number): Promise<ResponseData> {
  const { id, name, account: into, branch, unit } = payeeOf(orders.get(orderId)?.seller);
  const payee = { paidToOrgId: id, paidToOrgName: name, accountId: into.id, branchId: branch.id };
  const invoices = orderId ? [{ invoiceId: orderId }] : [];
  const body = { paymentModeName: 'Payment Gateway', orderId, amount, invoices, ...payee };
  return platform.dev.sendAs(account, 'POST OMS/payment-received', body, { 'x-business-unit-id': unit.id });
}
export const checkout = (order: string, outcome: string) => sendAs('divya', `POST PARTNER/checkout/${order}`, { outcome });

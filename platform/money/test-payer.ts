import { SIX_DIGITS } from '../codes';
import { workflowRoute } from '../endpoint';
import { type ResponseData, sendAs, platform } from '../test-platform';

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
export const repayFromWallet = async (id: number, amount: string) => {
  await askCode('divya', 'repayment-loan-otp-notification', Number(amount));
  return sendAs('divya', workflowRoute('bank-transfer'), { input: { referenceTypeId: id, amount, otp: SIX_DIGITS } });
};
export const checkout = (order: string, outcome: string) => sendAs('divya', `POST PARTNER/checkout/${order}`, { outcome });

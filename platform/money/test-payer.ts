import { run } from '../area';
import { SIX_DIGITS } from '../codes';
import { type Answer, as, platform } from '../test-platform';

export const history = async (account: string, more = '') =>
  (await as(account, `GET FIN/:realm/:user/cashTransactions?fromDate=1970-01-01&toDate=2099-1-1&pageNo=1&pageSize=100${more}`))
    .data as Answer[];
export const askCode = (account: string, service: string, amount: number) => {
  const contactNumber = platform.dev.account(account).organization!.organization_transaction_phone_number!.phone_number;
  return as(account, run(service), { input: { contactNumber, amount, receiver: '' } });
};

export const loan = async (id: number) =>
  (await as('divya', `GET LOAN/loan-request/:realm/:user/program?isDomestic=true&loanId=${id}`)).data;
export const active = async () => (await as('divya', 'GET LOAN/loan-request/loan-applications?limit=5&loanKey=active-loans')) as Answer;
export const repayFromWallet = async (id: number, amount: string) => {
  await askCode('divya', 'repayment-loan-otp-notification', Number(amount));
  return as('divya', run('bank-transfer'), { input: { referenceTypeId: id, amount, otp: SIX_DIGITS } });
};
export const checkout = (order: string, outcome: string) => as('divya', `POST PARTNER/checkout/${order}`, { outcome });

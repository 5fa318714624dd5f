// Reading loans for a trade and the requests for them, and their papers.

import { lenderDay } from '@app/core/days';
import type { Loan } from '@app/records/credit';
import { nameOf } from '../businesses/organizations';
import { type Area, type Call, firstValue, pageOf, workflowRoute } from '../endpoint';
import { writeDocument } from '../files';
import { moneyText } from '../lists/currencies';
import { unbookedRepaymentAmount } from '../money/payments';
import { orderNumberOf, orders } from '../orders/orders';
import { statementPdf } from './statement-pdf';
import { refuse } from '../world';
import { creditLoanId } from './credit-lines';
import { MONTHLY_LATE_CHARGE, LENDER } from './lender';
import { ownLine } from './signers';
import { costOf, dueDateOf, loanDebt, ownLoan, ownLoans, type TradeLoanRow } from './trade-loans';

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
    docNumber: order && orderNumberOf(order),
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
    loanDisbursementAccount: loan.loanDisbursementAccount,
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

const area: Area = {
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

  [workflowRoute('get-loan')]: (call: Call<{ loanId: number }>) => {
    const loan = ownLoan(call, call.body.loanId);
    return { success: true, data: { data: { ...viewLoan(loan), id: Number(loan._id), approvedPrincipal: loan.amount } } };
  },
  [workflowRoute('get-all-loans')]: call => ({
    success: true,
    data: { data: activeLoans(call).map(loan => ({ id: Number(loan._id), ...viewLoan(loan) })) },
  }),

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

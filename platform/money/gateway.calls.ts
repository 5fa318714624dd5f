// The payment gateway.

import { routingURL } from '@app/services/routing-navigation.modal';
import { RawResponse, type Area, allowGuests, partnerOrigin } from '../endpoint';
import { Refusal } from '../world';
import { checkoutPage, checkoutScript, checkoutResult } from './checkout.page';
import { gatewayPayment, applyOutcome } from './gateway';

const area: Area = {
  'GET PARTNER/checkout.js': allowGuests(
    ({ origin }) =>
      // Some compilers add calls of a `__name` helper to functions, which the loading page doesn't have.
      new RawResponse(`(__name => (${String(checkoutScript)})(${JSON.stringify(partnerOrigin(origin))}))(made => made)`, {
        'content-type': 'text/javascript; charset=utf-8',
        'cache-control': 'no-store',
      }),
  ),
  'GET PARTNER/checkout/:order': checkoutPage,
  'POST PARTNER/checkout/:order': allowGuests<{ outcome: string }>(({ params, body }) => {
    const payment = gatewayPayment(params['order']);
    const objection = applyOutcome(payment, body.outcome);
    if (objection) throw new Refusal(409, objection);
    return checkoutResult(payment);
  }),

  // This only tells the app which page to open. It changes no payment.
  'POST GATEWAY/tqpay/api/v1/bnpl/razorpay/transaction/repayments/action/success': allowGuests(({ query }) => {
    const { repaidLoan, _id } = gatewayPayment(query['partnerOrderId']);
    const page = `${routingURL.LoanTransactionFaildDetailPage}?stxnid=${repaidLoan}&txnid=${_id}`;
    return new RawResponse({}, { 'content-type': 'application/json', ...(repaidLoan && { location: page }) });
  }),
};
export default area;

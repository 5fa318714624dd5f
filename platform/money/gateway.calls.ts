// The payment gateway.

import { routingURL } from '@app/services/routing-navigation.modal';
import { RawResponse, type Area, allowGuests, partnerOrigin } from '../endpoint';
import { GATEWAY_APP_ID } from '../hosted/payments';
import { requireValues, UNREADABLE } from '../read-input';
import { refuse, Refusal } from '../world';
import { checkoutPage, checkoutScript, checkoutResult } from './checkout.page';
import { gatewayPayment, applyOutcome } from './gateway';

/** A receipt, or the reason for a failure. */
interface Outcome {
  razorpay_payment_id: string;
  'error[code]': string;
}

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
  'POST GATEWAY/tqpay/api/v1/bnpl/razorpay/transaction/repayments/action/success': allowGuests<Outcome>(({ query, body }) => {
    const { repaidLoan, _id } = gatewayPayment(query['partnerOrderId']);
    requireValues(query, { repaymentTransactionId: _id, appId: GATEWAY_APP_ID });
    if (!body.razorpay_payment_id && !body['error[code]']) refuse(UNREADABLE);
    const page = `${routingURL.LoanTransactionFaildDetailPage}?stxnid=${repaidLoan}&txnid=${_id}`;
    return new RawResponse({}, { 'content-type': 'application/json', ...(repaidLoan && { location: page }) });
  }),
};
export default area;

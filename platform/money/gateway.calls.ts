import { routingURL } from '@app/services/routing-navigation.modal';
import { Answer, type Area, open, partnerOrigin } from '../area';
import { Refusal } from '../world';
import { checkoutPage, checkoutScript, endOf } from './checkout.page';
import { gatewayOrder, takeOutcome } from './gateway';

/** The partner that takes money by UPI and net banking. */
const area: Area = {
  'GET PARTNER/checkout.js': open(
    ({ origin }) =>
      // Some compilers name the functions that they have read.
      new Answer(`(__name => (${String(checkoutScript)})(${JSON.stringify(partnerOrigin(origin))}))(made => made)`, {
        'content-type': 'text/javascript; charset=utf-8',
        'cache-control': 'no-store',
      }),
  ),
  'GET PARTNER/checkout/:order': checkoutPage,
  'POST PARTNER/checkout/:order': open<{ outcome: string }>(({ params, body }) => {
    const payment = gatewayOrder(params['order']);
    const objection = takeOutcome(payment, body.outcome);
    if (objection) throw new Refusal(409, objection);
    return endOf(payment);
  }),

  // Only tells the app where to go: the checkout has settled the payment already.
  'POST RZP/tqpay/api/v1/bnpl/razorpay/transaction/repayments/action/success': open(({ query }) => {
    const { loan, _id } = gatewayOrder(query['partnerOrderId']);
    const page = `${routingURL.LoanTransactionFaildDetailPage}?stxnid=${loan}&txnid=${_id}`;
    return new Answer({}, { 'content-type': 'application/json', ...(loan && { location: page }) });
  }),
};
export default area;

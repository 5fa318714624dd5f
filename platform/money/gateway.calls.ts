import { routingURL } from '@app/services/routing-navigation.modal';
import { Answer, type Area, type Call, open, partnerOrigin } from '../area';
import { moneyText } from '../lists/currencies';
import { json, partnerPage } from '../partner-pages/partner-page';
import { Refusal } from '../world';
import { gatewayIds, gatewayOrder, objectionTo, takeOutcome } from './gateway';
import { partyOf } from './ledger';
import { hasArrived, type PaymentRow } from './payments';

/** What a page loads to open the checkout over itself. It hears of one end of each payment: paid, failed or closed. */
const script = (origin: string): string => `
window.Razorpay = class {
  constructor(options) {
    this.options = options;
    this.failed = [];
  }
  on(event, tell) {
    if (event === 'payment.failed') this.failed.push(tell);
  }
  open() {
    const { options } = this;
    const home = ${JSON.stringify(origin)};
    const before = document.activeElement;
    const query = new URLSearchParams({ parentUrl: location.origin, lang: document.documentElement.lang });
    this.frame = Object.assign(document.createElement('iframe'), {
      title: 'Payment',
      src: home + '/partner/checkout/' + encodeURIComponent(options.order_id) + '?' + query,
    });
    this.frame.style = 'position:fixed;inset:0;z-index:100000;width:100%;height:100%;border:0;background:#fff';
    this.hear = event => {
      if (event.source !== this.frame.contentWindow || event.origin !== home) return;
      const { paid, failed } = event.data;
      this.end();
      before?.focus?.();
      if (paid) options.handler?.(paid);
      else if (failed) this.failed.forEach(tell => tell({ error: failed }));
      else options.modal?.ondismiss?.();
    };
    addEventListener('message', this.hear);
    document.body.append(this.frame);
    this.frame.focus();
  }
  end() {
    removeEventListener('message', this.hear);
    this.frame.remove();
  }
  close() {
    if (!this.frame?.isConnected) return;
    this.end();
    this.options.modal?.ondismiss?.();
  }
};`;

const escaped = (text: string): string => text.replace(/[&<>"]/g, c => `&#${c.charCodeAt(0)};`);

const OPERATOR = 'Tovalo Trade Services';

function checkoutPage({ params }: Pick<Call, 'params'>) {
  const payment = gatewayOrder(params['order']);
  const objection = objectionTo(payment);
  const choices = [
    ['Pay', 'paid'],
    ['Pay, the bank confirms later', 'later'],
    ['Fail', 'failed'],
  ];
  return partnerPage({
    title: `You pay ${escaped(partyOf(payment, 'receiver') || OPERATOR)}`,
    body: `<p style="color:var(--zg-ink);font:var(--zg-t-xxl)">${moneyText(payment.amount, payment.currencyCode)}</p><p class="wrong" role="alert">${escaped(objection ?? '')}</p>`,
    script: `
const say = text => (document.querySelector('.wrong').textContent = text);
const buttons = () => [...document.querySelectorAll('button')];
const wait = on => buttons().forEach(one => (one.disabled = on));
let end = ${json(objection ? endOf(payment) : { closed: true })};
for (const [label, outcome] of ${json(objection ? [] : choices)}) {
  button(label, async () => {
    wait(true);
    const answer = await call(location.pathname, { outcome }).catch(() => null);
    const said = await answer?.json().catch(() => null);
    if (answer?.ok && said) tell(said);
    else if (said?.end) {
      // Nothing can be paid here any more.
      end = said.end;
      say(said.message);
      buttons().slice(0, -1).forEach(one => one.remove());
    } else say('The connection dropped. Please try again.');
    wait(false);
  }, outcome !== 'paid');
}
button('Close', () => tell(end), true);`,
  });
}

/** What the app hears of a checkout: the receipt, or why there is none. */
function endOf(payment: PaymentRow) {
  const { partnerOrderId: order_id } = gatewayIds(payment);
  const payment_id = `pay_${payment._id}`;
  if (hasArrived(payment) || payment.taken)
    return { paid: { razorpay_payment_id: payment_id, razorpay_order_id: order_id, razorpay_signature: `local-${payment._id}` } };
  return {
    failed: {
      code: 'BAD_REQUEST_ERROR',
      description: 'Your bank has declined the payment',
      source: 'bank',
      step: 'payment_authorization',
      reason: 'payment_failed',
      metadata: { payment_id, order_id },
    },
  };
}

/** The partner that takes money by UPI and net banking. */
const area: Area = {
  'GET PARTNER/checkout.js': open(
    ({ origin }) =>
      new Answer(script(partnerOrigin(origin)), { 'content-type': 'text/javascript; charset=utf-8', 'cache-control': 'no-store' }),
  ),
  'GET PARTNER/checkout/:order': open(checkoutPage),
  'POST PARTNER/checkout/:order': open(({ params, body }) => {
    const payment = gatewayOrder(params['order']);
    const objection = takeOutcome(payment, body.outcome);
    if (objection) throw new Refusal(409, objection, { end: endOf(payment) });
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

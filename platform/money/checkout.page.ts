import type { CheckoutError, CheckoutReceipt } from '@app/device/checkout';
import { moneyText } from '../lists/currencies';
import { partnerPage } from '../partner-pages/partner-page';
import { gatewayIds, gatewayOrder, objectionTo } from './gateway';
import { partyOf } from './ledger';
import { hasArrived, type PaymentRow } from './payments';

const OPERATOR = 'Tovalo Trade Services';

/** What the app hears of a checkout: the receipt, or why there is none. */
export function endOf(payment: PaymentRow): { paid: CheckoutReceipt } | { failed: CheckoutError } {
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

export const checkoutPage = partnerPage({
  title: 'You pay {name}',
  body: () => '<p id="sum" style="color:var(--zg-ink);font:var(--zg-t-xxl)"></p>',
  data: ({ params }) => {
    const payment = gatewayOrder(params['order']);
    const objection = objectionTo(payment);
    return {
      name: partyOf(payment, 'receiver') || OPERATOR,
      sum: moneyText(payment.amount, payment.currencyCode),
      objection,
      end: objection ? endOf(payment) : { closed: true },
    };
  },
  script: ({ t, tell, part, say, button, call, read }, { sum, objection, end }) => {
    part('sum').textContent = sum;
    const choose = async (outcome: string) => {
      part('buttons').inert = true;
      const answer = await call(location.pathname, { outcome });
      // Nothing can be paid here any more, which the page then says.
      if (answer?.status === 409) return location.reload();
      const said = await read(answer);
      if (said) tell(said);
      part('buttons').inert = false;
    };
    if (objection) say(t(objection));
    else {
      button('Pay', () => choose('paid'));
      button('Pay, the bank confirms later', () => choose('later'), true);
      button('Fail', () => choose('failed'), true);
    }
    button('Close', () => tell(end), true);
  },
});

interface Options {
  order_id: string;
  handler?: (paid: CheckoutReceipt) => void;
  modal?: { ondismiss?: () => void };
}

/**
 * What a page loads to open the checkout over itself, sent as its own source. It hears of one end of each payment: paid, failed
 * or closed.
 */
export function checkoutScript(home: string): void {
  function Razorpay({ order_id, handler, modal }: Options) {
    const failed: ((failure: { error: CheckoutError }) => void)[] = [];
    const before = document.activeElement as HTMLElement | null;
    const frame = document.createElement('iframe');
    const end = () => {
      removeEventListener('message', hear);
      frame.remove();
    };
    const hear = ({ source, origin, data }: MessageEvent) => {
      if (source !== frame.contentWindow || origin !== home) return;
      end();
      before?.focus();
      if (data.paid) handler?.(data.paid);
      else if (data.failed) failed.forEach(tell => tell({ error: data.failed }));
      else modal?.ondismiss?.();
    };
    return {
      on: (event: string, tell: (typeof failed)[number]) => event === 'payment.failed' && failed.push(tell),
      open() {
        const query = new URLSearchParams({ parentUrl: location.origin, lang: document.documentElement.lang });
        frame.title = 'Payment';
        frame.src = `${home}/partner/checkout/${encodeURIComponent(order_id)}?${query}`;
        frame.style.cssText = 'position:fixed;inset:0;z-index:100000;width:100%;height:100%;border:0;background:#fff';
        addEventListener('message', hear);
        document.body.append(frame);
        frame.focus();
      },
      close() {
        if (!frame.isConnected) return;
        end();
        modal?.ondismiss?.();
      },
    };
  }
  Object.assign(window, { Razorpay });
}

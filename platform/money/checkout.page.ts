import type { CheckoutError, CheckoutReceipt } from '@app/device/checkout';
import { moneyText } from '../lists/currencies';
import { partnerPage } from '../partner-pages/partner-page';
import { gatewayIds, gatewayPayment, checkoutObjection } from './gateway';
import { partyOf } from './ledger';
import { hasArrived, type PaymentRow } from './payments';

const OPERATOR = 'Tovalo Trade Services';

/** The result of a checkout for the app: the receipt, or the reason why there is none. */
export function checkoutResult(payment: PaymentRow): { paid: CheckoutReceipt } | { failed: CheckoutError } {
  const { partnerOrderId: order_id } = gatewayIds(payment);
  const payment_id = `pay_${payment._id}`;
  if (hasArrived(payment) || payment.isMoneyTaken)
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
    const payment = gatewayPayment(params['order']);
    const objection = checkoutObjection(payment);
    return {
      name: partyOf(payment, 'receiver') || OPERATOR,
      sum: moneyText(payment.amount, payment.currencyCode),
      objection,
      closeMessage: objection ? checkoutResult(payment) : { closed: true },
    };
  },
  script: ({ t, postToApp, byId, showError, addButton, fetchResponse, readResponse }, { sum, objection, closeMessage }) => {
    byId('sum').textContent = sum;
    const choose = async (outcome: string) => {
      byId('buttons').inert = true;
      const response = await fetchResponse(location.pathname, { outcome });
      // Nothing can be paid at this checkout any more. The reloaded page says why.
      if (response?.status === 409) return location.reload();
      const result = await readResponse(response);
      if (result) postToApp(result);
      byId('buttons').inert = false;
    };
    if (objection) showError(t(objection));
    else {
      addButton('Pay', () => choose('paid'));
      addButton('Pay, the bank confirms later', () => choose('later'), true);
      addButton('Fail', () => choose('failed'), true);
    }
    addButton('Close', () => postToApp(closeMessage), true);
  },
});

interface Options {
  order_id: string;
  handler?: (paid: CheckoutReceipt) => void;
  modal?: { ondismiss?: () => void };
}

/**
 * The script that a page loads to open the checkout on top of itself, sent as its own source code. It reports one result for each payment:
 * paid, failed or closed.
 */
export function checkoutScript(gatewayOrigin: string): void {
  function Razorpay({ order_id, handler, modal }: Options) {
    const failureHandlers: ((failure: { error: CheckoutError }) => void)[] = [];
    const focusedBefore = document.activeElement as HTMLElement | null;
    const frame = document.createElement('iframe');
    const removeFrame = () => {
      removeEventListener('message', onMessage);
      frame.remove();
    };
    const onMessage = ({ source, origin, data }: MessageEvent) => {
      if (source !== frame.contentWindow || origin !== gatewayOrigin) return;
      removeFrame();
      focusedBefore?.focus();
      if (data.paid) handler?.(data.paid);
      else if (data.failed) failureHandlers.forEach(onFailure => onFailure({ error: data.failed }));
      else modal?.ondismiss?.();
    };
    return {
      on: (event: string, onFailure: (typeof failureHandlers)[number]) => event === 'payment.failed' && failureHandlers.push(onFailure),
      open() {
        const query = new URLSearchParams({ parentUrl: location.origin, lang: document.documentElement.lang });
        frame.title = 'Payment';
        frame.src = `${gatewayOrigin}/partner/checkout/${encodeURIComponent(order_id)}?${query}`;
        frame.style.cssText = 'position:fixed;inset:0;z-index:100000;width:100%;height:100%;border:0;background:#fff';
        addEventListener('message', onMessage);
        document.body.append(frame);
        frame.focus();
      },
      close() {
        if (!frame.isConnected) return;
        removeFrame();
        modal?.ondismiss?.();
      },
    };
  }
  Object.assign(window, { Razorpay });
}

import { afterAll, beforeAll, beforeEach } from 'vitest';
import { FOUR_DIGITS } from './codes';
import { GUARANTEE_PRODUCT } from './credit/credit-lines';
import { fullPath, workflowRoute } from './endpoint';
import { documentId, orders } from './orders/orders';
import { orderConsentBy, statusUpdate } from './orders/repeated-values';
import type { SampleOrder } from './orders/sample-orders';
import { type Platform, startPlatform } from './server';

/** The platform under test, reset before each test. */
export let platform: Platform;
beforeAll(async () => (platform = await startPlatform({ quiet: true })));
beforeEach(() => platform.dev.reset());
afterAll(() => platform.close());

// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type ResponseData = any;
/** Sends a request as this account and returns the response. */
export const sendAs = (account: string, call: string, body?: object): Promise<ResponseData> => platform.dev.sendAs(account, call, body);
/** Requests the code that confirms a step of an order, such as "Order Approved". */
export const requestOrderCode = (account: string, actionType: string, orderId?: string | number): Promise<ResponseData> =>
  sendAs(account, 'POST OMS/otp/create-otp', {
    otpChannel: 'Phone',
    deliveredTo: platform.dev.account(account).user.user_email.email,
    actionType,
    orderId,
  });
/** Changes the status of an order, of which `id` is the account's own document. */
export function updateOrder(account: string, id: string | number, status: string, more?: object): Promise<ResponseData> {
  const order = orders.need(String(id).slice(0, -1));
  const isBuyer = Number(id) === documentId(order, 'buyer');
  const route = workflowRoute(`vemo-update-${isBuyer ? 'purchase' : 'sales'}-document-status`);
  return sendAs(account, route, { ...statusUpdate(order, isBuyer ? 'buyer' : 'seller', status), otp: FOUR_DIGITS, ...more });
}
/** The account's consent to a guaranteed order. */
export const consentOf = (account: string) => orderConsentBy(platform.dev.account(account).organization!._id, { headers: {}, query: {} });
/** The fields of a new order that a lender guarantees, and to which the buyer agrees. */
export const guaranteedBy = (buyer: string) => ({
  requestPaymentGuarentee: true,
  loanProduct: 'goods',
  loanProductId: GUARANTEE_PRODUCT,
  input: consentOf(buyer),
});
/** Accepts an order as its buyer, who agrees that a lender guarantees the payment. */
export async function acceptGuaranteedOrder(buyer: string, { orderId }: SampleOrder): Promise<void> {
  await sendAs(buyer, 'POST PARTNER/transactions/code', { orderId });
  await sendAs(buyer, 'POST PARTNER/transactions/consent', { orderId, otp: FOUR_DIGITS, isLoanAgreed: true });
}
/** Sends the same request on every call, as the app does when it retries after a lost response. */
export function repeatableRequest(account: string, call: string, sent: object) {
  const { accessToken, userRealmIdentifier: realm, systemUserId: user } = platform.dev.signIn(account);
  const { method, url } = fullPath(call);
  const address = platform.origin + url.replace(':realm', String(realm)).replace(':user', String(user));
  const headers = { authorization: `Bearer ${accessToken}`, 'idempotency-key': crypto.randomUUID(), 'content-type': 'application/json' };
  return () => fetch(address, { method: String(method), headers, body: JSON.stringify(sent) }).then(answer => answer.text());
}

// Payments from the wallet, and the requests for them.

import { businessOf } from '../callers';
import { type Area, type Call, pageOf, workflowRoute } from '../endpoint';
import { readPaymentProofs } from '../files';
import { moneyText } from '../lists/currencies';
import { fillSentence } from '../notices/notice-words';
import { notify } from '../notices/notices';
import { orders, notifyOtherSide } from '../orders/orders';
import { optionalId, readAmount, readPaymentDay, readText, requireValues, UNREADABLE } from '../read-input';
import { notFound, refuse, world } from '../world';
import { bankAccounts } from './bank-accounts';
import { addPayment, totalRequested, checkRecordedPayment, partyOf, settle, payableAmountOfRequest } from './ledger';
import { sendMoneyCode, verifyMoneyCode } from './money-codes';
import { requestsTo, viewMovement } from './movements';
import { type PaymentRow, payments, paymentCheckPage, totalOf } from './payments';
import { walletOf } from './wallets';

function ownRequest({ caller }: Call, id: unknown): PaymentRow {
  const request = payments.get(id);
  if (!request || request.payer !== businessOf(caller)) notFound('This request does not exist');
  return request;
}
function openRequest(call: Call, id: unknown): PaymentRow {
  const request = ownRequest(call, id);
  if (request.status === 'Requested' && payableAmountOfRequest(request) > 0) return request;
  return refuse(`This request was ${request.status === 'Declined' ? 'declined' : 'settled'} already`);
}

/** The open request with that id; refuses one whose receiver has neither a wallet nor, as an outsider, an account. */
function payableRequest(call: Call, id: unknown): PaymentRow {
  const request = openRequest(call, id);
  const { receiver, outsider } = request;
  if (receiver ? walletOf(receiver) : outsider?.systemUserId) return request;
  return refuse('This request cannot be paid from the wallet');
}

/** Pays one request. What the app sends beside its id has to agree with it, since a service may go by that. */
function payRequest(call: Call<'singlePayTransferMoney'>) {
  const { paymentId } = call.body;
  const { counterUserCreds, orderId, amount } = viewMovement(payableRequest(call, paymentId), businessOf(call.caller));
  requireValues(call.body, { payeeUserId: counterUserCreds?.systemUserId, orderId });
  if (call.body.amount !== amount) refuse('The amount has changed. Please look again');
  const [paid] = payRequests(call, [paymentId], 'transfer');
  return { data: { payment_made_response: { data: { id: Number(paid._id) } } } };
}

/** Pays requests from the wallet: all of them, or none. */
function payRequests(call: Call<{ otp: string }>, ids: unknown[], service: string): PaymentRow[] {
  const requests = [...new Set(ids.map(String))].map(id => payableRequest(call, id));
  const asked = requests.map(request => ({ request, amount: payableAmountOfRequest(request), currencyCode: request.currencyCode }));
  const total = totalOf(asked);
  // Two requests may ask for the same last part of one order.
  if (total > totalRequested(requests)) refuse('These requests ask for more than is due. Please pay them one by one');
  verifyMoneyCode(call, service, total);
  for (const { request, amount } of asked) {
    Object.assign(request, { amount, user: call.caller.userId });
    settle(request);
  }
  return requests;
}

/** Records a payment made elsewhere. Its receiver has to confirm it, unless they have no account here. */
function recordOfflinePayment(call: Call<'offlineRecordPayment'>) {
  const { caller, body } = call;
  const { paymentId, orderId, amount, paymentModeId, paymentModeName, referenceNumber, transactionDate, media } = body;
  const request = paymentId ? openRequest(call, paymentId) : undefined;
  const currencyCode = request?.currencyCode ?? 'INR';
  const isOfOrder = optionalId(orderId) === request?.order;
  if (!isOfOrder || (body.currencyCode ?? currencyCode) !== currencyCode) refuse(UNREADABLE);
  const paid = readAmount(amount, currencyCode);
  if (request && paid > payableAmountOfRequest(request)) refuse('This is more than is asked for');
  const order = orders.get(request?.order);
  if (order) checkRecordedPayment(order, businessOf(caller), paid);
  const paymentDate = readPaymentDay(transactionDate);
  const payment = addPayment({
    kind: request?.kind ?? 'transfer',
    request: request?._id,
    order: request?.order,
    payer: businessOf(caller),
    receiver: request?.receiver ?? '',
    outsider: request?.outsider,
    channel: 'outside',
    amount: paid,
    currencyCode,
    paymentDate,
    paymentModeId: readText(paymentModeId),
    paymentModeName: readText(paymentModeName),
    referenceNumber: readText(referenceNumber),
    media: readPaymentProofs(call, media),
  });
  const page = paymentCheckPage(payment);
  if (order) notifyOtherSide(order, 'buyer', { title: 'Payment to check', says: '{name} says that it has paid for {order}.', page });
  else if (payment.receiver) {
    const values = { name: partyOf(payment, 'payer'), amount: moneyText(paid, currencyCode) };
    notify(payment.receiver, 'Payment to check', fillSentence('{name} says that it has paid you {amount}.', values), page);
  } else settle(payment); // Nobody here could confirm it.
  return { data: { id: Number(payment._id) } };
}

/** Sends money from the wallet to one of the business's own bank accounts. */
function withdraw(call: Call<'getWithdrawAmount'>) {
  const { caller, body } = call;
  const account = bankAccounts.get(body.toAccountId);
  if (account?.organization !== businessOf(caller)) return refuse('Choose one of your bank accounts');
  const { accountNumber, bankCode, organization } = account;
  requireValues(body, { accountNumber, bankCode, fromAccountId: walletOf(organization)?.accountId });
  const amount = readAmount(body.amount, 'INR');
  verifyMoneyCode(call, 'withdrawal', amount);
  const payment = addPayment({
    kind: 'withdrawal',
    payer: account.organization,
    outsider: { name: account.bankName },
    account: account._id,
    user: caller.userId,
    channel: 'wallet',
    amount,
    currencyCode: 'INR',
    paymentModeName: 'Bank',
  });
  world.later(20, () => settle(payment));
  return { data: { _SELF: { id: Number(payment._id) } } };
}

const area: Area = {
  'POST OMS/payment-requests/list': ({ caller, body }: Call<'singlePaymentList'>) => {
    const requests = requestsTo(businessOf(caller));
    return { ...pageOf(requests, body, r => viewMovement(r, businessOf(caller))), totalPayable: totalRequested(requests) };
  },
  'POST OMS/payment-requests/details': (call: Call<'getPaymentDetail'>) => ({
    data: [call.body.Ids ?? []].flat().map(id => viewMovement(ownRequest(call, id), businessOf(call.caller))),
  }),
  'PATCH OMS/payment-requests': (call: Call<'singlePaymentDeclineRequest'>) => {
    const { body } = call;
    const request = openRequest(call, body.id);
    // Only declines what is still open, without the part that was recorded as paid.
    const amount = payableAmountOfRequest(request);
    Object.assign(request, { amount, status: 'Declined', paymentDate: world.isoNow() });
    const values = { name: partyOf(request, 'payer'), amount: moneyText(amount, request.currencyCode) };
    notify(request.receiver, 'Request declined', fillSentence('{name} has declined your request for {amount}.', values));
    return { message: 'The request was declined' };
  },

  [workflowRoute('trigger-transfer-otp')]: sendMoneyCode('transfer'),
  [workflowRoute('transfer-otp-notification-service-config')]: sendMoneyCode('bulk transfer'),
  [workflowRoute('withdrawal-otp-notification-service-config')]: sendMoneyCode('withdrawal'),

  [workflowRoute('vemo-bank-transfer')]: payRequest,
  [workflowRoute('bulk-transfer', 'PAYWF')]: (call: Call<'bulkPayTransferMoney'>) => {
    // Despite its name, this is the user who pays.
    requireValues(call.body, { payeeUserId: call.caller.user.registry_user_id });
    const ids = [call.body.paymentIds ?? []].flat() as unknown[];
    return { data: { ids: payRequests(call, ids, 'bulk transfer').map(p => Number(p._id)) } };
  },
  [workflowRoute('wallet-withdrawal', 'PAYWF')]: withdraw,
  [workflowRoute('record-offline-payment', 'PAYWF')]: recordOfflinePayment,
};
export default area;

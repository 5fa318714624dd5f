import { type Area, type Call, page, run } from '../area';
import { businessOf } from '../callers';
import { proofsHere } from '../files';
import { moneyText } from '../lists/currencies';
import { say } from '../notices/notice-words';
import { notify } from '../notices/notices';
import { orders, tellOther } from '../orders/orders';
import { amountSent, dayPaid, text } from '../sent';
import { notFound, refuse, world } from '../world';
import { bankAccounts } from './bank-accounts';
import { addPayment, askedTogether, checkRecord, partyOf, settle, stillAsked } from './ledger';
import { sendMoneyCode, takeMoneyCode } from './money-codes';
import { requestsTo, viewMovement } from './movements';
import { type PaymentRow, payments, paymentToCheck, totalOf } from './payments';
import { walletOf } from './wallets';

function ownRequest({ caller }: Call, id: unknown): PaymentRow {
  const request = payments.get(id);
  if (!request || request.payer !== businessOf(caller)) notFound('This request does not exist');
  return request;
}
function openRequest(call: Call, id: unknown): PaymentRow {
  const request = ownRequest(call, id);
  if (request.status === 'Requested' && stillAsked(request) > 0) return request;
  return refuse(`This request was ${request.status === 'Declined' ? 'declined' : 'settled'} already`);
}

/** A wallet can only pay another wallet, or an outsider who has an account. */
function payableRequest(call: Call, id: unknown): PaymentRow {
  const request = openRequest(call, id);
  const { receiver, outsider } = request;
  if (receiver ? walletOf(receiver) : outsider?.systemUserId) return request;
  return refuse('This request cannot be paid from the wallet');
}

/** Pays requests from the wallet: all of them, or none. */
function pay(call: Call<{ otp: string }>, ids: unknown[], service: string): PaymentRow[] {
  const requests = [...new Set(ids.map(String))].map(id => payableRequest(call, id));
  const asked = requests.map(request => ({ request, amount: stillAsked(request), currencyCode: request.currencyCode }));
  const total = totalOf(asked);
  // Two requests may ask for the same last part of one order.
  if (total > askedTogether(requests)) refuse('These requests ask for more than is due. Please pay them one by one');
  takeMoneyCode(call, service, total);
  for (const { request, amount } of asked) {
    Object.assign(request, { amount, user: call.caller.userId });
    settle(request);
  }
  return requests;
}

/** A payment made elsewhere. Whoever got it says whether it arrived, unless they have no account here. */
function recordOutside(call: Call<'offlineRecordPayment'>) {
  const { caller, body } = call;
  const { paymentId, amount, paymentModeId, paymentModeName, referenceNumber, transactionDate, media } = body;
  const request = paymentId ? openRequest(call, paymentId) : undefined;
  const currencyCode = request?.currencyCode ?? 'INR';
  const paid = amountSent(amount, currencyCode);
  if (request && paid > stillAsked(request)) refuse('This is more than is asked for');
  const order = orders.get(request?.order);
  if (order) checkRecord(order, businessOf(caller), paid);
  const paymentDate = dayPaid(transactionDate);
  const payment = addPayment({
    kind: request?.kind ?? 'transfer',
    request: request?._id,
    order: request?.order,
    payer: businessOf(caller),
    receiver: request?.receiver ?? '',
    outsider: request?.outsider,
    way: 'outside',
    amount: paid,
    currencyCode,
    paymentDate,
    paymentModeId: text(paymentModeId),
    paymentModeName: text(paymentModeName),
    referenceNumber: text(referenceNumber),
    media: proofsHere(call, media),
  });
  const page = paymentToCheck(payment);
  if (order) tellOther(order, 'buyer', { title: 'Payment to check', says: '{name} says that it has paid for {order}.', page });
  else if (payment.receiver) {
    const values = { name: partyOf(payment, 'payer'), amount: moneyText(paid, currencyCode) };
    notify(payment.receiver, 'Payment to check', say('{name} says that it has paid you {amount}.', values), page);
  } else world.later(10, () => void (payment.status === 'Initiated' && settle(payment)));
  return { data: { id: Number(payment._id) } };
}

/** Money goes to one of the business's own bank accounts. */
function withdraw(call: Call<'getWithdrawAmount'>) {
  const { caller, body } = call;
  const account = bankAccounts.get(body.toAccountId);
  if (account?.organization !== businessOf(caller)) return refuse('Choose one of your bank accounts');
  const amount = amountSent(body.amount, 'INR');
  takeMoneyCode(call, 'withdrawal', amount);
  const payment = addPayment({
    kind: 'withdrawal',
    payer: account.organization,
    outsider: { name: account.bankName },
    account: account._id,
    user: caller.userId,
    way: 'wallet',
    amount,
    currencyCode: 'INR',
    paymentModeName: 'Bank',
  });
  world.later(20, () => settle(payment));
  return { data: { _SELF: { id: Number(payment._id) } } };
}

/** Money that leaves the wallet, and requests for it. */
const area: Area = {
  'POST OMS/payment-requests/list': ({ caller, body }: Call<'singlePaymentList'>) => {
    const requests = requestsTo(businessOf(caller));
    return { ...page(requests, body, r => viewMovement(r, businessOf(caller))), totalPayable: askedTogether(requests) };
  },
  'POST OMS/payment-requests/details': (call: Call<'getPaymentDetail'>) => ({
    data: [call.body.Ids ?? []].flat().map(id => viewMovement(ownRequest(call, id), businessOf(call.caller))),
  }),
  'PATCH OMS/payment-requests': (call: Call<'singlePaymentDeclineRequest'>) => {
    const { body } = call;
    const request = openRequest(call, body.id);
    // Without the part that was recorded as paid.
    const amount = stillAsked(request);
    Object.assign(request, { amount, status: 'Declined', paymentDate: world.isoNow() });
    const values = { name: partyOf(request, 'payer'), amount: moneyText(amount, request.currencyCode) };
    notify(request.receiver, 'Request declined', say('{name} has declined your request for {amount}.', values));
    return { message: 'The request was declined' };
  },

  [run('trigger-transfer-otp')]: sendMoneyCode('transfer'),
  [run('transfer-otp-notification-service-config')]: sendMoneyCode('bulk transfer'),
  [run('withdrawal-otp-notification-service-config')]: sendMoneyCode('withdrawal'),

  [run('vemo-bank-transfer')]: (call: Call<'singlePayTransferMoney'>) => {
    const [paid] = pay(call, [call.body.paymentId], 'transfer');
    return { data: { payment_made_response: { data: { id: Number(paid._id) } } } };
  },
  [run('bulk-transfer', 'PAYWF')]: (call: Call<'bulkPayTransferMoney'>) => {
    const ids = [call.body.paymentIds ?? []].flat() as unknown[];
    return { data: { ids: pay(call, ids, 'bulk transfer').map(p => Number(p._id)) } };
  },
  [run('wallet-withdrawal', 'PAYWF')]: withdraw,
  [run('record-offline-payment', 'PAYWF')]: recordOutside,
};
export default area;

import { named } from '@app/core/marks';
import { sumText } from '@app/core/money';
import { routingURL } from '@app/services/routing-navigation.modal';
import { type Area, type Call, once, page, run } from '../area';
import { businessOf } from '../callers';
import { checkPayee, dropOthers, isForOther, phoneIn, type Purpose, readSince, sendCode, SIX_DIGITS, takeCode } from '../codes';
import { checkAlike, checkLeast } from '../debts';
import { deed } from '../heard';
import { addPayment, askedBy, askedTogether, freeOf, nameOf, paymentToCheck, settle } from '../ledger';
import { requestsTo, viewMovement } from '../movements';
import { tellOther } from '../orders';
import { bankAccounts, isKnown } from '../seeds/bank-accounts';
import { notify } from '../seeds/notices';
import { isRunning, orders } from '../seeds/orders';
import { organizations } from '../seeds/organizations';
import { type PaymentRow, payments, paymentsOf, totalOf } from '../seeds/payments';
import { profileOf } from '../seeds/profiles';
import { hasPapers } from '../seeds/proofs';
import { walletOf } from '../seeds/wallets';
import { amountSent, dayPaid } from '../sent';
import { Refusal, refuse, type World } from '../world';
import { checkColleagues, checkRecord, wayPaid } from './payments';

/** The phone that confirms what leaves the wallet. */
function phoneOfWallet({ world, caller }: Call) {
  const phone = organizations(world).need(businessOf(caller)).organization_transaction_phone_number;
  return phone?.verification ? phone : refuse('Please confirm the phone of your wallet first');
}
/** Where its codes go: the same number in another country is somebody else's. */
function walletPhone(call: Call): string {
  const { ext, phone_number } = phoneOfWallet(call);
  return phoneIn(ext, phone_number);
}

/** What has changed since the code went out: the code itself is right. */
const changed = (said: string): never => {
  throw new Refusal(409, said);
};

/** Whether this much may leave the wallet now, and at this user's word. */
function checkMoney({ world, caller }: Call, amount: number): void {
  const own = businessOf(caller);
  if (!walletOf(world, own)) refuse('You have no wallet yet');
  if (caller.user.user_kyc_status !== 'Approved') refuse('Your identity has to be checked first');
  if (!hasPapers(world, profileOf(world, own))) refuse('Please add the documents of your business first');
  if (!(amount > 0)) refuse('Please enter an amount');
  if (amount > freeOf(world, own)) changed('There is not enough money in the wallet');
}

const amountOf = (sent: unknown): number => amountSent(sent, 'INR');
/** A code counts for one service and one amount. */
const purpose = (service: string, amount: number): Purpose => `money: ${service} ${amount}`;

export const sendMoneyCode = (service: string) => (call: Call) => {
  const amount = amountOf(call.body.input.amount);
  checkMoney(call, amount);
  const { phone_number } = phoneOfWallet(call);
  if (String(call.body.input.contactNumber).replace(/\D/g, '') !== phone_number) refuse('Codes go to the phone of your wallet only');
  sendCode(call.world, purpose(service, amount), walletPhone(call), SIX_DIGITS, String(call.body.input.receiver ?? ''));
  // A withdrawal or repayment that its user has given up for lost must not arrive beside the one of another sum that they confirm now.
  if (['withdrawal', 'repayment'].includes(service))
    dropOthers(call.world, purpose(service, amount), `money: ${service} `, walletPhone(call));
  return { success: true };
};
/** Since when its user has had before them that this much is about to leave. */
export const moneyReadSince = (call: Call, service: string, amount: number): number =>
  readSince(call.world, purpose(service, amount), walletPhone(call), call.body.input.readFor);
export function takeMoneyCode(call: Call, service: string, amount: number, payee?: string): void {
  checkMoney(call, amount);
  if (payee) checkPayee(call.world, purpose(service, amount), walletPhone(call), payee);
  takeCode(call.world, purpose(service, amount), walletPhone(call), String(call.body.input.otp));
}

function ownRequest({ world, caller }: Call, id: unknown): PaymentRow {
  const request = payments(world).get(id);
  if (!request || request.payer !== businessOf(caller)) throw new Refusal(404, 'This request does not exist');
  return request;
}
function openRequest(call: Call, id: unknown): PaymentRow {
  const request = ownRequest(call, id);
  if (request.status === 'Requested' && askedBy(call.world, request) > 0) return request;
  // Nobody may take for paid what a colleague has declined.
  if (request.status === 'Declined') return changed('This request was declined already');
  // Nor what a closed order still lacked.
  const order = request.status === 'Requested' ? orders(call.world).get(request.order) : undefined;
  return changed(order && !isRunning(order) ? 'The order has changed. Please look again' : 'This request was settled already');
}

/** A wallet pays only whoever has an account here, or the money would arrive nowhere. */
function payableRequest(call: Call, id: unknown): PaymentRow {
  const request = openRequest(call, id);
  const { receiver, outsider, currencyCode } = request;
  const order = orders(call.world).get(request.order);
  // The seller says to have got money that this user may be about to send once more.
  if (order && paymentsOf(call.world, order).some(p => p.status === 'Initiated' && p.way === 'outside' && p.by === p.receiver))
    changed('A payment that was recorded before waits for its answer first');
  // Its money is in rupees: a hundred dollars aren't a hundred of them.
  if (currencyCode === 'INR' && (receiver ? walletOf(call.world, receiver) : outsider?.systemUserId)) return request;
  return changed(`${nameOf(call.world, request, 'receiver')} cannot be paid from the wallet`);
}

/** Whom, how much and what for stands in the requests, whatever the body says. All are paid, or none. */
function pay(call: Call, ids: unknown[], service: string): PaymentRow[] {
  const { world } = call;
  const requests = [...new Set(ids.map(String))].map(id => payableRequest(call, id));
  const asked = requests.map(request => ({ request, amount: askedBy(world, request), currencyCode: request.currencyCode }));
  // Two requests may ask for the same last part of one order.
  const total = totalOf(asked);
  if (total > askedTogether(world, requests)) changed('These requests ask for more than is due. Please pay them one by one');
  // Somebody has paid a part meanwhile, and no code would ever be right for the sum that was read.
  if (isForOther(world, purpose(service, total), `money: ${service} `, walletPhone(call)))
    changed('The amount has changed. Please look again');
  const going = asked.map(({ request, amount }) => ({ ...request, amount }));
  checkAlike(world, going, moneyReadSince(call, service, total));
  const payee = service === 'transfer' ? nameOf(world, requests[0], 'receiver', businessOf(call.caller)) : `${requests.length} parties`;
  takeMoneyCode(call, service, total, payee);
  for (const { request, amount } of asked) {
    Object.assign(request, { amount, user: call.caller.userId });
    settle(world, request);
  }
  call.done = 'has paid a request for';
  return requests;
}

/** A payment made elsewhere. Whoever got it says whether it arrived, unless they have no account here. */
function recordOutside(call: Call) {
  const { world, caller, body } = call;
  const { paymentId, amount, transactionDate } = body.input;
  const request = openRequest(call, paymentId);
  const { currencyCode } = request;
  const paid = amountSent(amount, currencyCode);
  const asked = askedBy(world, request);
  if (paid > asked) refuse('This is more than is asked for');
  checkLeast(paid, [asked]);
  const order = orders(world).get(request.order);
  if (order) checkRecord(world, order, businessOf(caller), paid);
  const paymentDate = dayPaid(world, transactionDate);
  checkColleagues(call, { order: request.order, request: request._id, amount: paid, paymentDate });
  const payment = addPayment(world, {
    request: request._id,
    order: request.order,
    payer: businessOf(caller),
    receiver: request.receiver,
    outsider: request.outsider,
    by: businessOf(caller),
    user: caller.userId,
    way: 'outside',
    amount: paid,
    currencyCode,
    paymentDate,
    ...wayPaid(call, body.input, { payer: businessOf(caller), receiver: request.receiver }),
  });
  const doneHere = 'has recorded a payment for';
  call.done = doneHere;
  if (order) tellOther(call, order, 'buyer', { title: 'Payment to check', done: 'says that it has paid for', doneHere });
  else if (payment.receiver) {
    const text = `${named(nameOf(world, payment, 'payer'))} says that it has paid you ${sumText({ amount: paid, currency: currencyCode })}.`;
    notify(world, payment.receiver, 'Payment to check', text, paymentToCheck(payment));
  } else world.later(10, () => settle(world, payment));
  return { data: { id: Number(payment._id) } };
}

/** The bank has no such account, so that the money never left for good. */
function comeBack(world: World, payment: PaymentRow, accountNumber: string): void {
  payment.status = 'Failed';
  const sum = sumText({ amount: payment.amount, currency: payment.currencyCode });
  const text = `${named(nameOf(world, payment, 'receiver'))} does not know an account of yours ending ${accountNumber.slice(-4)}. ${sum} is back in your wallet.`;
  notify(world, payment.payer, 'Your withdrawal came back', text, `${routingURL.TransactionListPage}?refId=${payment._id}`);
}

/** Money goes to one of the business's own bank accounts. */
function withdraw(call: Call) {
  const { world, caller, body } = call;
  const account = bankAccounts(world).get(body.input.toAccountId);
  if (account?.organization !== businessOf(caller)) return refuse('Choose one of your bank accounts');
  if (account.isUnconfirmed) refuse('This bank account has to be confirmed first');
  // Whoever confirms it has read where it goes. A colleague may have changed that since.
  const isOther = (what: 'accountNumber' | 'bankCode') => !!body.input[what] && String(body.input[what]) !== account[what];
  const amount = amountOf(body.input.amount);
  // Who doesn't say what was read has read it before the code came.
  const readAt = moneyReadSince(call, 'withdrawal', amount);
  const isLater = !body.input.accountNumber && (account.changedAt ?? 0) >= readAt;
  if (isOther('accountNumber') || isOther('bankCode') || isLater) changed('This bank account was changed. Please choose it again');
  const going = { payer: account.organization, receiver: '', outsider: { name: account.bankName }, account: account._id, amount };
  checkAlike(world, [going], readAt);
  takeMoneyCode(call, 'withdrawal', amount);
  const payment = addPayment(world, {
    ...going,
    by: account.organization,
    user: caller.userId,
    way: 'wallet',
    currencyCode: 'INR',
    paymentModeName: 'Bank',
  });
  call.done = `has withdrawn ${sumText({ amount, currency: 'INR' })} from`;
  const { accountNumber, organization } = account;
  world.later(20, () =>
    isKnown(world, { accountNumber, organization }) ? settle(world, payment) : comeBack(world, payment, accountNumber),
  );
  return { data: { _SELF: { id: Number(payment._id) } } };
}

function decline(call: Call) {
  const { world, body } = call;
  if (body.status !== 'Declined') refuse('A request can be paid or declined');
  const request = openRequest(call, body.id);
  // What was recorded as paid of it isn't declined.
  const amount = askedBy(world, request);
  Object.assign(request, { amount, status: 'Declined', paymentDate: new Date(world.now()).toISOString() });
  const sum = sumText({ amount, currency: request.currencyCode });
  const said = `${named(nameOf(world, request, 'payer'))} has declined your request for ${sum}.`;
  notify(world, request.receiver, 'Request declined', said);
  call.done = 'has declined a request for';
  return { message: 'The request was declined' };
}

/** The requests that a call speaks of. */
const requestsSent = ({ world, body }: Call) =>
  [body.input.paymentId ?? body.input.paymentIds ?? []].flat().flatMap((id: unknown) => payments(world).get(id) ?? []);

/** Money that leaves the wallet. A code confirms each step, and everything is decided by what is stored here. */
const area: Area = {
  'POST OMS/payment-requests/list': ({ world, caller, body }) => {
    const requests = requestsTo(world, businessOf(caller));
    const { data, count } = page(requests, body);
    return { data: data.map(r => viewMovement(world, r, businessOf(caller))), count, totalPayable: askedTogether(world, requests) };
  },
  'POST OMS/payment-requests/details': call => ({
    data: [call.body.Ids ?? []].flat().map(id => viewMovement(call.world, ownRequest(call, id), businessOf(call.caller))),
  }),
  'PATCH OMS/payment-requests': once(deed(({ world, body }) => payments(world).get(body.id), decline)),

  [run('trigger-transfer-otp')]: sendMoneyCode('transfer'),
  [run('transfer-otp-notification-service-config')]: sendMoneyCode('bulk transfer'),
  [run('withdrawal-otp-notification-service-config')]: sendMoneyCode('withdrawal'),

  [run('vemo-bank-transfer')]: once(
    deed(requestsSent, call => {
      const [paid] = pay(call, [call.body.input.paymentId], 'transfer');
      return { data: { payment_made_response: { data: { id: Number(paid._id) } } } };
    }),
    'by a code',
  ),
  [run('bulk-transfer', 'PAYWF')]: once(
    deed(requestsSent, call => {
      const ids = [call.body.input.paymentIds ?? []].flat() as unknown[];
      if (!ids.length) refuse('Choose what you want to pay');
      return { data: { ids: pay(call, ids, 'bulk transfer').map(p => Number(p._id)) } };
    }),
    'by a code',
  ),
  [run('wallet-withdrawal', 'PAYWF')]: once(
    deed(() => ({ own: 'wallet' }), withdraw),
    'by a code',
  ),
  [run('record-offline-payment', 'PAYWF')]: once(deed(requestsSent, recordOutside)),
};
export default area;

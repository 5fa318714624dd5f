// The wallet: the account of a business at the settlement bank, and the payments through it.

import { INDIA } from '@app/core/ids';
import type { VirtualAccount } from '@app/records/wallet';
import { organizations } from '../businesses/organizations';
import { businessOf } from '../callers';
import { fullPhoneNumber, verifyCode } from '../codes';
import { type Area, type Call, allValues, firstValue, workflowRoute } from '../endpoint';
import { readAmount, readText, UNREADABLE } from '../read-input';
import { refuse, world } from '../world';
import { addPayment, freeBalanceOf, settle } from './ledger';
import { requestsTo, viewMovement } from './movements';
import { isOpenCheckout, type PaymentRow, payments } from './payments';
import { newWallet, walletOf, type WalletRow, wallets } from './wallets';

const ownWallet = ({ caller }: Pick<Call, 'caller'>): WalletRow => walletOf(businessOf(caller)) ?? refuse('You have no wallet yet');

const viewWallet = ({ vpa, accountNumber, accountHolderName, bankName, bankCode }: WalletRow): VirtualAccount => ({
  accountType: 'VIRTUAL',
  vpa,
  accountNumber,
  accountHolderName,
  bankName,
  bankCode,
});

/** The start of a day like "2024-2-7" as a timestamp. */
function startOfDay(text: string, days = 0): number {
  const [year, month, day] = text.split('-').map(Number);
  return text ? Date.UTC(year, month - 1, day + days) : NaN;
}

/** Whether a payment belongs in the wallet's history, which also has requests that were paid elsewhere. */
function isOfWallet({ channel, request, kind, status }: PaymentRow): boolean {
  // A top-up only shows once it is approved.
  if (channel === 'wallet') return kind !== 'top-up' || status !== 'Initiated';
  return channel === 'outside' && (!!request || kind === 'transfer');
}

/** A lender's payment that came into the wallet, or that belongs to no order. */
const isFromLender = ({ isIntoWallet, kind }: PaymentRow): boolean => !!isIntoWallet || kind === 'contract';

/** The history of the wallet, the repayments of one loan, or the requests that are still to pay, the latest first. */
function movements({ caller, query }: Call): PaymentRow[] {
  const own = businessOf(caller);
  const loan = firstValue(query['transactionRefIdIn']);
  const statuses = allValues(query['statusIn']);
  if (statuses.includes('REQUESTED')) return requestsTo(own).sort(latestFirst);
  const type = firstValue(query['transactionType']);
  // One more day on each side, because of time zones.
  const [from, to] = [startOfDay(firstValue(query['fromDate']), -1), startOfDay(firstValue(query['toDate']), 2)];
  return payments
    .filter(p => {
      if (![p.payer, p.receiver].includes(own)) return false;
      const isDebit = p.payer === own;
      if (type && (type === 'DEBIT') !== isDebit) return false;
      const at = Date.parse(p.paymentDate);
      if (at < from || at >= to) return false;
      if (loan) return p.repaidLoan === loan && !isOpenCheckout(p);
      return p.status !== 'Requested' && (isOfWallet(p) || (isFromLender(p) && p.receiver === own));
    })
    .sort(latestFirst);
}
const latestFirst = (a: PaymentRow, b: PaymentRow) => b.paymentDate.localeCompare(a.paymentDate) || Number(b._id) - Number(a._id);

/** The caller's top-ups for the business in use. */
const topUpsOf = ({ caller }: Pick<Call, 'caller'>): PaymentRow[] =>
  payments.filter(p => p.kind === 'top-up' && p.user === caller.userId && p.receiver === caller.organizationId);
/** Sends a payment request to the user's UPI app, where it is approved after a while. */
function requestUpiPayment(call: Call<'requestUpiPayment'>) {
  const { caller, body } = call;
  const { upi } = body;
  const wallet = ownWallet(call);
  const amount = readAmount(body.amount, 'INR');
  checkUpiAddress(upi);
  // A new request replaces the previous one in the payment app, so that only one can be approved.
  for (const { _id, status } of topUpsOf(call)) if (status === 'Initiated') payments.remove(_id);
  const payment = addPayment({
    kind: 'top-up',
    payer: '',
    receiver: wallet.organization,
    outsider: { name: upiHolder(upi) },
    recordedBy: wallet.organization,
    user: caller.userId,
    channel: 'wallet',
    amount,
    currencyCode: 'INR',
    paymentModeName: 'UPI',
  });
  if (!/^slow@/i.test(String(upi))) world.later(8, () => void (payments.get(payment._id) && settle(payment)));
  return { success: true };
}
function checkUpiAddress(upi: unknown): void {
  if (!/^[\w.-]+@\w+$/.test(String(upi)) || /^wrong@/i.test(String(upi))) refuse('No account belongs to this UPI ID');
}
const upiHolder = (upi: unknown): string =>
  String(upi)
    .split('@')[0]
    .split(/[._-]/)
    .map(part => part.charAt(0).toUpperCase() + part.slice(1))
    .join(' ');

/** The top-up that the app waits for, once it is approved. An older one of the same amount doesn't count. */
function approvedTopUp(call: Call<'fetchPaymentStatus'>): PaymentRow[] {
  const { amount, toUser } = call.body;
  const newest = topUpsOf(call).at(-1);
  const isAsked = newest?.amount === amount && toUser === call.caller.user.registry_user_id;
  return newest?.status === 'Accepted' && isAsked ? [newest] : [];
}

const area: Area = {
  'GET ACC/organization/transaction-phone': ({ caller }) => {
    const { organization_name, organization_transaction_phone_number, organization_phone_number } = organizations.need(businessOf(caller));
    return {
      organization: {
        organization_name,
        organization_transaction_phone_number: organization_transaction_phone_number ?? {
          ...organization_phone_number,
          verification: false,
        },
      },
    };
  },
  [workflowRoute('verify-transaction-phone', 'PAYWF')]: ({ caller, body }: Call<'updateUserPhoneNo'>) => {
    const { extension, delivered_to, input_otp, country } = body;
    const organization = organizations.need(businessOf(caller));
    if (organization.organization_transaction_phone_number?.verification) refuse('The phone of your wallet is confirmed already');
    const phone_number = String(delivered_to).slice(String(extension).length);
    verifyCode('phone: login', fullPhoneNumber('', delivered_to), input_otp);
    const phone = { phone_number, ext: String(extension), country: readText(country) || refuse(UNREADABLE) };
    organization.organization_transaction_phone_number = { ...phone, verification: true, by: caller.userId };
    return { data: {} };
  },
  'POST VAN/:realm/:user/accounts': ({ caller, body }: Call<'createVanAccount'>) => {
    const organization = organizations.need(businessOf(caller));
    if (walletOf(organization._id)) return {};
    if (organization.organization_country !== INDIA) refuse('Only businesses in India can have a wallet');
    if (!organization.organization_transaction_phone_number?.verification) refuse('Please confirm your phone number first');
    wallets.add(newWallet(world.nextNumber('wallet', 500), organization._id, readText(body.userName) || refuse(UNREADABLE)));
    return {};
  },
  'GET VAN/:realm/:user/accounts': call => ({ data: { _SELF: [viewWallet(ownWallet(call))] } }),
  'GET VAN/:realm/:user/balances': call => {
    const { organization, accountId, accountNumber, accountHolderName, total } = ownWallet(call);
    return {
      data: {
        account_balance_response: {
          data: {
            amount: freeBalanceOf(organization),
            balances: { totalAmount: total },
            account: { accountNumber, accountHolderName },
            accountId,
          },
        },
      },
    };
  },

  'POST PAY/:realm/:user/upi-addresses/checks': ({ body }: Call<'verifyUpiDetails'>) => {
    checkUpiAddress(body.vpa);
    return { data: { status: 'success', name_as_per_bank: upiHolder(body.vpa) } };
  },
  [workflowRoute('upi-collect-request', 'PAYWF')]: requestUpiPayment,
  [workflowRoute('upi-collect-status', 'PAYWF')]: (call: Call<'fetchPaymentStatus'>) => ({
    data: approvedTopUp(call).map(p => viewMovement(p, businessOf(call.caller))),
  }),

  'GET FIN/:realm/:user/cashTransactions': call => {
    const { caller, query } = call;
    const size = Number(firstValue(query['pageSize'])) || 10;
    const skip = Math.max(0, (Number(firstValue(query['pageNo'])) || 1) - 1) * size;
    return {
      data: movements(call)
        .slice(skip, skip + size)
        .map(p => viewMovement(p, businessOf(caller))),
    };
  },
};
export default area;

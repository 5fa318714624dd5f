import { INDIA } from '@app/core/ids';
import type { VirtualAccount } from '@app/records/wallet';
import { type Area, type Call, many, one, run } from '../area';
import { organizations } from '../businesses/organizations';
import { businessOf } from '../callers';
import { phoneIn, takeCode } from '../codes';
import { amountSent, text } from '../sent';
import { refuse, world } from '../world';
import { addPayment, freeOf, settle } from './ledger';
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

/** The moment at which a day like "2024-2-7" begins. */
function dayOf(text: string, days = 0): number {
  const [year, month, day] = text.split('-').map(Number);
  return text ? Date.UTC(year, month - 1, day + days) : NaN;
}

/** Whether a payment belongs to the wallet's history. That also has requests that were paid elsewhere. */
function isOfWallet({ way, request, kind, status }: PaymentRow): boolean {
  // A top-up shows once it is approved.
  if (way === 'wallet') return kind !== 'top-up' || status !== 'Initiated';
  return way === 'outside' && (!!request || kind === 'transfer');
}

/** Money from a lender that came into the wallet, or for no order: it shows nowhere else. */
const isFromLender = ({ isIntoWallet, kind }: PaymentRow): boolean => !!isIntoWallet || kind === 'contract';

/** Movements of a business, the latest first. Those of a loan are asked for by its number and may have gone any way. */
function movements({ caller, query }: Call): PaymentRow[] {
  const own = businessOf(caller);
  const loan = one(query['transactionRefIdIn']);
  const statuses = many(query['statusIn']);
  if (statuses.includes('REQUESTED')) return requestsTo(own).sort(latestFirst);
  const type = one(query['transactionType']);
  // A day more on each side, for other time zones.
  const [from, to] = [dayOf(one(query['fromDate']), -1), dayOf(one(query['toDate']), 2)];
  return payments
    .filter(p => {
      const at = Date.parse(p.paymentDate);
      const isRight = loan
        ? p.loan === loan && !isOpenCheckout(p)
        : (isOfWallet(p) || (isFromLender(p) && p.receiver === own)) && p.status !== 'Requested';
      const isDebit = p.payer === own;
      return [p.payer, p.receiver].includes(own) && isRight && !(at < from) && !(at >= to) && (!type || (type === 'DEBIT') === isDebit);
    })
    .sort(latestFirst);
}
const latestFirst = (a: PaymentRow, b: PaymentRow) => b.paymentDate.localeCompare(a.paymentDate) || Number(b._id) - Number(a._id);

/** The caller's top-ups for the business in use. */
const topUpsOf = ({ caller }: Pick<Call, 'caller'>): PaymentRow[] =>
  payments.filter(p => p.kind === 'top-up' && p.user === caller.userId && p.receiver === caller.organizationId);
/** A request in somebody's UPI app, which is approved after a while. */
function collect(call: Call<'requestUpiPayment'>) {
  const { caller, body } = call;
  const { upi } = body;
  const wallet = ownWallet(call);
  const amount = amountSent(body.amount, 'INR');
  checkAddress(upi);
  // Asking again replaces the request in the payment app, so that only one can be approved.
  for (const { _id, status } of topUpsOf(call)) if (status === 'Initiated') payments.remove(_id);
  const payment = addPayment({
    kind: 'top-up',
    payer: '',
    receiver: wallet.organization,
    outsider: { name: holderOf(upi) },
    by: wallet.organization,
    user: caller.userId,
    way: 'wallet',
    amount,
    currencyCode: 'INR',
    paymentModeName: 'UPI',
  });
  if (!/^slow@/i.test(String(upi))) world.later(8, () => void (payments.get(payment._id) && settle(payment)));
  return { success: true };
}
function checkAddress(upi: unknown): void {
  if (!/^[\w.-]+@\w+$/.test(String(upi)) || /^wrong@/i.test(String(upi))) refuse('No account belongs to this UPI ID');
}
const holderOf = (upi: unknown): string =>
  String(upi)
    .split('@')[0]
    .split(/[._-]/)
    .map(part => part.charAt(0).toUpperCase() + part.slice(1))
    .join(' ');

/** The top-up that the app waits for, once it is approved. An older one of the same amount doesn't count. */
function collected(call: Call, amount: number): PaymentRow[] {
  const newest = topUpsOf(call).at(-1);
  return newest?.status === 'Accepted' && newest.amount === amount ? [newest] : [];
}

/** The account of a business at the settlement bank, and what moves through it. */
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
  [run('verify-transaction-phone', 'PAYWF')]: ({ caller, body }: Call<'updateUserPhoneNo'>) => {
    const { extension, delivered_to, input_otp, country } = body;
    const organization = organizations.need(businessOf(caller));
    if (organization.organization_transaction_phone_number?.verification) refuse('The phone of your wallet is confirmed already');
    const phone_number = String(delivered_to).slice(String(extension).length);
    takeCode('phone: login', phoneIn('', delivered_to), input_otp);
    const phone = { phone_number, ext: String(extension), country: text(country) };
    organization.organization_transaction_phone_number = { ...phone, verification: true, by: caller.userId };
    return { data: {} };
  },
  'POST VAN/:realm/:user/accounts': ({ caller }) => {
    const organization = organizations.need(businessOf(caller));
    if (walletOf(organization._id)) return {};
    if (organization.organization_country !== INDIA) refuse('Only businesses in India can have a wallet');
    if (!organization.organization_transaction_phone_number?.verification) refuse('Please confirm your phone number first');
    wallets.add(newWallet(world.nextNumber('wallet', 500), organization._id, organization.organization_name));
    return {};
  },
  'GET VAN/:realm/:user/accounts': call => ({ data: { _SELF: [viewWallet(ownWallet(call))] } }),
  'GET VAN/:realm/:user/balances': call => {
    const { organization, accountId, accountNumber, accountHolderName, total } = ownWallet(call);
    return {
      data: {
        account_balance_response: {
          data: {
            amount: freeOf(organization),
            balances: { totalAmount: total },
            account: { accountNumber, accountHolderName },
            accountId,
          },
        },
      },
    };
  },

  'POST PAY/:realm/:user/upi-addresses/checks': ({ body }: Call<'verifyUpiDetails'>) => {
    checkAddress(body.vpa);
    return { data: { status: 'success', name_as_per_bank: holderOf(body.vpa) } };
  },
  [run('upi-collect-request', 'PAYWF')]: collect,
  [run('upi-collect-status', 'PAYWF')]: (call: Call<'fetchPaymentStatus'>) => ({
    data: collected(call, Number(call.body.amount)).map(p => viewMovement(p, businessOf(call.caller))),
  }),

  'GET FIN/:realm/:user/cashTransactions': call => {
    const { caller, query } = call;
    const size = Number(one(query['pageSize'])) || 10;
    const skip = Math.max(0, (Number(one(query['pageNo'])) || 1) - 1) * size;
    return {
      data: movements(call)
        .slice(skip, skip + size)
        .map(p => viewMovement(p, businessOf(caller))),
    };
  },
};
export default area;

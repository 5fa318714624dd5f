import { INDIA } from '@app/core/ids';
import { sumText } from '@app/core/money';
import { routingURL } from '@app/services/routing-navigation.modal';
import { type Area, type Call, many, once, one, run } from '../area';
import { businessOf } from '../callers';
import { phoneIn, takeCode } from '../codes';
import { checkAlike } from '../debts';
import { deed } from '../heard';
import { addPayment, freeOf, settle, viewWallet } from '../ledger';
import { requestsTo, viewMovement } from '../movements';
import { INR } from '../seeds/currencies';
import { notify } from '../seeds/notices';
import { type OrganizationRow, organizations } from '../seeds/organizations';
import { counts, type PaymentRow, payments } from '../seeds/payments';
import { colleagueName, staffOf } from '../seeds/people';
import { signerOf } from '../seeds/proofs';
import { isWalletAddress, newWallet, WALLET_ONLY, walletOf, type WalletRow, wallets } from '../seeds/wallets';
import { amountSent } from '../sent';
import { refuse } from '../world';

const ownWallet = ({ world, caller }: Pick<Call, 'world' | 'caller'>): WalletRow =>
  walletOf(world, businessOf(caller)) ?? refuse('You have no wallet yet');

/** The moment at which a day like "2024-2-7" begins. */
function dayOf(text: string, days = 0): number {
  const [year, month, day] = text.split('-').map(Number);
  return text ? Date.UTC(year, month - 1, day + days) : NaN;
}

/** What belongs into a wallet's history: what moved through it, and what was paid elsewhere of what was asked for there. */
function isOfWallet({ way, request, order, payer, status }: PaymentRow): boolean {
  // Nobody has sent anything before a collect is approved.
  if (way === 'wallet') return !!payer || status !== 'Initiated';
  return way === 'outside' && (!!request || !order);
}

/** What came from a lender or the gateway. Without an order its seller finds it here only. */
const isFromOutside = (p: PaymentRow): boolean => (!!p.isIntoWallet && counts(p)) || (!!p.drawing && !p.order);

/** A checkout that only opened has moved nothing. */
const isOfLoan = (p: PaymentRow, loan: string): boolean =>
  p.loan === loan && (p.way !== 'gateway' || p.status !== 'Initiated' || !!p.taken);

/** Movements of a business, the latest first. Those of a loan are asked for by its number and may have gone any way. */
function movements({ world, caller, query }: Call): PaymentRow[] {
  const own = businessOf(caller);
  const loan = one(query['transactionRefIdIn']);
  const statuses = many(query['statusIn']);
  if (statuses.includes('REQUESTED')) return requestsTo(world, own).sort(latestFirst);
  const type = one(query['transactionType']);
  // The day ends later for somebody further west.
  const [from, to] = [dayOf(one(query['fromDate']), -1), dayOf(one(query['toDate']), 2)];
  return payments(world)
    .filter(p => {
      const at = Date.parse(p.paymentDate);
      const isRight = loan ? isOfLoan(p, loan) : (isOfWallet(p) || (isFromOutside(p) && p.receiver === own)) && p.status !== 'Requested';
      const isDebit = p.payer === own;
      return [p.payer, p.receiver].includes(own) && isRight && !(at < from) && !(at >= to) && (!type || (type === 'DEBIT') === isDebit);
    })
    .sort(latestFirst);
}
const latestFirst = (a: PaymentRow, b: PaymentRow) => b.paymentDate.localeCompare(a.paymentDate) || Number(b._id) - Number(a._id);

/** Somebody's requests in payment apps, for the business in use: for another one they mean other money. */
const topUpsOf = ({ world, caller }: Pick<Call, 'world' | 'caller'>): PaymentRow[] =>
  payments(world).filter(p => !p.payer && p.paymentModeName === 'UPI' && p.user === caller.userId && p.receiver === caller.organizationId);
/** For so many milliseconds a request can be approved. */
const COLLECT_LIVES = 5 * 60_000;
/** A request in somebody's UPI app, which is approved after a while. */
function collect(call: Call) {
  const { world, caller, body } = call;
  const { upi } = body.input;
  const wallet = ownWallet(call);
  const amount = amountSent(body.input.amount, 'INR');
  checkAddress(upi);
  const going = { payer: '', receiver: wallet.organization, amount };
  checkAlike(world, [going], world.now() - 1000 * (Number(body.input.readFor) || 0));
  // Nobody reads of money that has yet to be approved.
  const isOpen = (p: PaymentRow) => p.status === 'Initiated' && (p.writtenAt ?? 0) > world.now() - COLLECT_LIVES;
  if (
    payments(world).find(
      p => !p.payer && p.receiver === wallet.organization && p.amount === amount && p.user !== caller.userId && isOpen(p),
    )
  )
    refuse('A colleague is adding as much right now. Please wait until it has arrived');
  // Whoever asks again means the same money: only one request lies in the payment app, or both could be approved.
  for (const { _id, status } of topUpsOf(call)) if (status === 'Initiated') payments(world).remove(_id);
  const payment = addPayment(world, {
    ...going,
    outsider: { name: holderOf(upi) },
    by: wallet.organization,
    user: caller.userId,
    way: 'wallet',
    currencyCode: 'INR',
    paymentModeName: 'UPI',
  });
  // The money of somebody who was removed meanwhile stays with them.
  const isThere = () => !!payments(world).get(payment._id) && staffOf(world, wallet.organization).includes(caller.userId);
  if (!/^slow@/i.test(upi)) world.later(8, () => void (isThere() ? settle(world, payment) : payments(world).remove(payment._id)));
  call.done = `is adding ${sumText({ amount, currency: 'INR' })} to`;
  return { success: true };
}
function checkAddress(upi: unknown): void {
  if (!/^[\w.-]+@\w+$/.test(String(upi)) || /^wrong@/i.test(String(upi))) refuse('No account belongs to this UPI ID');
  if (isWalletAddress(String(upi))) refuse(WALLET_ONLY);
}
const holderOf = (upi: unknown): string =>
  String(upi)
    .split('@')[0]
    .split(/[._-]/)
    .map(part => part.charAt(0).toUpperCase() + part.slice(1))
    .join(' ');

/** Only the newest collect counts, or an older one over the same amount would end the wait. */
function collected(call: Call, amount: number): PaymentRow[] {
  const newest = topUpsOf(call).at(-1);
  return newest?.status === 'Accepted' && newest.amount === amount ? [newest] : [];
}

/**
 * Once there is a wallet its codes only go on to whoever signs, on the phone that we have on record for them. Somebody who gets hold of
 * that phone could else choose another one that they keep, and take all the money.
 */
function checkSigners({ world, caller }: Call, organization: OrganizationRow, phone: string): void {
  if (signerOf(world, organization) !== caller.user) refuse('Only the person who signs for your business can do this');
  const { ext, phone_number } = caller.user.user_phone_number ?? refuse('Add your phone number first');
  if (phoneIn(ext, phone_number) !== phone) refuse('You sign for your business with your phone. Please write to us if it has changed');
}

/** A wallet opens with whatever phone a colleague has confirmed before, which then lets all of its money out. */
function tellPhone({ world, caller }: Call, { _id }: OrganizationRow, phone: string): void {
  const others = staffOf(world, _id).filter(id => id !== caller.userId);
  const name = colleagueName(caller.user);
  const text = `${name} has confirmed the phone ending ${phone.slice(-4)} for your wallet. Its codes let money out. Please write to us if this is not right.`;
  notify(world, others, 'The phone of your wallet', text, routingURL.MenuPage, _id);
}

/** The account of a business at the settlement bank, and what moves through it. */
const area: Area = {
  'GET ACC/organization/transaction-phone': ({ world, caller }) => {
    const organization = organizations(world).need(businessOf(caller));
    const { organization_name, organization_transaction_phone_number: confirmed, organization_phone_number } = organization;
    const signer = !confirmed && walletOf(world, organization._id) ? signerOf(world, organization) : undefined;
    const open = signer ? signer.user_phone_number : organization_phone_number;
    return {
      organization: {
        organization_name,
        organization_transaction_phone_number: confirmed ?? { ...open, verification: false },
        signer: signer?._id,
      },
    };
  },
  [run('verify-transaction-phone', 'PAYWF')]: once(call => {
    const { world, caller, body } = call;
    const { extension, delivered_to, input_otp, country } = body.input;
    const organization = organizations(world).need(businessOf(caller));
    if (organization.organization_transaction_phone_number?.verification) refuse('The phone of your wallet is confirmed already');
    const phone_number = String(delivered_to).slice(String(extension).length);
    const phone = phoneIn(extension, phone_number);
    if (walletOf(world, organization._id)) checkSigners(call, organization, phone);
    // What is kept is the number that the code went to, with its country.
    takeCode(world, 'phone: login', { to: phone, by: caller.userId }, input_otp);
    const confirmed = { verification: true, by: caller.userId };
    organization.organization_transaction_phone_number = { phone_number, ext: String(extension), country, ...confirmed };
    tellPhone(call, organization, phone);
    return { data: {} };
  }, 'by a code'),
  // Asking twice is no mistake: the first answer may have got lost.
  'POST VAN/:realm/:user/accounts': ({ world, caller }) => {
    const organization = organizations(world).need(businessOf(caller));
    if (walletOf(world, organization._id)) return {};
    if (organization.organization_country !== INDIA) refuse('Only businesses in India can have a wallet');
    if (!organization.organization_transaction_phone_number?.verification) refuse('Please confirm your phone number first');
    organization.organization_currency = INR;
    wallets(world).add(newWallet(world.nextNumber('wallet', 500), organization._id));
    return {};
  },
  'GET VAN/:realm/:user/accounts': call => {
    const wallet = ownWallet(call);
    return { data: { _SELF: [{ accountType: 'VIRTUAL', vpa: wallet.vpa, ...viewWallet(call.world, wallet) }] } };
  },
  'GET VAN/:realm/:user/balances': call => {
    const wallet = ownWallet(call);
    const { accountNumber, accountHolderName } = viewWallet(call.world, wallet);
    return {
      data: {
        account_balance_response: {
          data: {
            amount: freeOf(call.world, wallet.organization),
            balances: { totalAmount: wallet.total },
            account: { accountNumber, accountHolderName },
            accountId: wallet.accountId,
          },
        },
      },
    };
  },

  'POST PAY/:realm/:user/upi-addresses/checks': ({ body }) => {
    checkAddress(body.vpa);
    return { data: { status: 'success', name_as_per_bank: holderOf(body.vpa) } };
  },
  [run('upi-collect-request', 'PAYWF')]: once(deed(() => ({ own: 'topUp' }), collect)),
  [run('upi-collect-status', 'PAYWF')]: call => ({
    data: collected(call, Number(call.body.input.amount)).map(p => viewMovement(call.world, p, businessOf(call.caller))),
  }),

  'GET FIN/:realm/:user/cashTransactions': call => {
    const { world, caller, query } = call;
    const size = Number(one(query['pageSize'])) || 10;
    const skip = Math.max(0, (Number(one(query['pageNo'])) || 1) - 1) * size;
    return {
      data: movements(call)
        .slice(skip, skip + size)
        .map(p => viewMovement(world, p, businessOf(caller))),
    };
  },
};
export default area;

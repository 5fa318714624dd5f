import { routingURL } from '@app/services/routing-navigation.modal';
import { type Area, type Call, once, run } from '../area';
import { LONGEST_NAME, nameText, shortName, wrongIn } from '../business-forms';
import { businessOf } from '../callers';
import { ACCOUNT_PAGE } from '../guarantee';
import { deed } from '../heard';
import { viewWallet } from '../ledger';
import { isPartner } from '../partners';
import { type BankAccountRow, bankAccounts, isKnown, SETTLEMENT, viewBankAccount } from '../seeds/bank-accounts';
import { lenderPays } from '../seeds/drawings';
import { takeMedia } from '../seeds/files';
import { currencies } from '../seeds/currencies';
import { notify, settleNotices } from '../seeds/notices';
import { organizations } from '../seeds/organizations';
import { calledIn, staffOf, type UserRow } from '../seeds/people';
import { profiles } from '../seeds/profiles';
import { isOfWallet, WALLET_ONLY, walletOf } from '../seeds/wallets';
import { recordsSent } from '../sent';
import { Refusal, refuse, type World } from '../world';

const ownAccounts = ({ world, caller }: Pick<Call, 'world' | 'caller'>): BankAccountRow[] =>
  bankAccounts(world).filter(a => a.organization === businessOf(caller));
const notFound = (): never => {
  throw new Refusal(404, 'Not Found');
};
const ownAccount = (call: Call, id: unknown): BankAccountRow => ownAccounts(call).find(a => a._id === String(id)) ?? notFound();

/** What a form sends: a value that isn't there arrives as the word "null". */
const text = (sent: unknown): string => (sent === 'null' || sent === undefined || sent === null ? '' : String(sent).trim());

interface Sent {
  accountNumber: unknown;
  bankCode: unknown;
  bankName: unknown;
  accountHolderName: unknown;
  bankAccountType?: unknown;
  currency?: unknown;
  additionalInfo?: { lineItems?: unknown };
  documents?: unknown;
}
/** An IBAN has letters, too, but never more of them than digits. */
function isNumber(account: string): boolean {
  const [letters, digits] = [/\p{L}/gu, /\p{Nd}/gu].map(kind => account.match(kind)?.length ?? 0);
  return account.length <= 34 && letters <= digits;
}
const BANK_CODE = /^[\p{L}\p{Nd} -]{1,15}$/u;
function read({ world }: Call, sent: Sent) {
  const values = {
    accountNumber: text(sent.accountNumber).replace(/\s/g, ''),
    bankCode: text(sent.bankCode).toUpperCase(),
    bankName: nameText(text(sent.bankName)),
    accountHolderName: shortName(text(sent.accountHolderName)),
  };
  if (Object.values(values).some(value => !value)) refuse('Please fill in all fields of the account');
  // Whoever pays reads it as the name of the account: "Zoltra Escrow" would be a promise of ours.
  // "Credit Bank" and "Security Bank" are names of banks.
  const ownWords = values.bankName.replace(/\b(security )?bank\b/i, '');
  if (wrongIn(ownWords) || values.bankName.length > LONGEST_NAME) refuse('Please enter the name of the bank alone');
  // A buyer and their lender read it on the letter of the loan, where a sentence would be the lender's: "Held by Zoltra until the goods come".
  if (!isNumber(values.accountNumber) || !BANK_CODE.test(values.bankCode) || wrongIn(values.accountHolderName))
    refuse('Please enter the account as your bank writes it');
  if (isOfWallet(world, values.accountNumber)) refuse(WALLET_ONLY);
  return {
    ...values,
    bankAccountType: text(sent.bankAccountType) || 'Current',
    currency: currencies(world).find(c => c.currency_code === text(sent.currency))?.currency_code,
    additionalInfo: {
      lineItems: recordsSent<{ name: unknown; value: unknown }>(sent.additionalInfo?.lineItems).map(({ name, value }) => ({
        name: text(name),
        value: text(value),
      })),
    },
    documents: takeMedia(world, sent.documents),
  };
}

/** Whoever has looked when a colleague changed an account has seen that others still pay on the one before. */
function tellIfPaidThere(world: World, { organization, accountNumber, accountHolderName, changedAt }: BankAccountRow): void {
  if (!changedAt || lenderPays(world, organization)?.accountNumber !== accountNumber) return;
  const text = `Others pay you now on the account ending ${accountNumber.slice(-4)}, held by ${accountHolderName}. Please check that it is yours.`;
  notify(world, organization, 'Check your bank account', text, ACCOUNT_PAGE);
}
/** Nobody has asked the bank yet: it answers after a while. */
function checkAccount(world: World, account: BankAccountRow): void {
  const { accountNumber, bankCode } = account;
  account.status = 'Pending';
  settleNotices(world, staffOf(world, account.organization), ACCOUNT_PAGE);
  world.later(30, () => {
    const isSame = account.accountNumber === accountNumber && account.bankCode === bankCode;
    if (!isSame || bankAccounts(world).get(account._id) !== account) return;
    if (isKnown(world, account)) {
      account.status = 'Verified';
      tellIfPaidThere(world, account);
      return;
    }
    const text = `${account.bankName} does not know an account of yours ending ${accountNumber.slice(-4)}. Please check its number, or write to us if it is right.`;
    notify(world, account.organization, 'Check your bank account', text, ACCOUNT_PAGE);
  });
}

const saidOf = (world: World, user: UserRow, done: string, account: BankAccountRow): string =>
  `${calledIn(world, account.organization, user)} has ${done} the account ending ${account.accountNumber.slice(-4)}. Please check where others pay you now.`;
/** Whatever is paid to the business may arrive elsewhere from now on, so its other people hear who has seen to that. */
function tellColleagues(call: Call, account: BankAccountRow, done: string): void {
  const { world, caller } = call;
  call.done = 'has changed';
  const own = businessOf(caller);
  const others = staffOf(world, own).filter(id => id !== caller.userId);
  notify(world, others, 'Your bank accounts have changed', saidOf(world, caller.user, done, account), routingURL.MenuPage, own);
}
/** Others are also told to pay by what stands beside the number, be it an IBAN. */
function tellIfChanged(call: Call, before: BankAccountRow, account: BankAccountRow): void {
  const said = ({ accountHolderName, bankName, additionalInfo }: BankAccountRow) =>
    JSON.stringify([accountHolderName, bankName, additionalInfo]);
  if (said(before) === said(account)) return;
  account.by = call.caller.userId;
  tellColleagues(call, account, 'entered');
}
/** What others pay goes on to the accounts that somebody has entered who was removed since. Whoever stays looks whose they are. */
export function tellAccountsOf(world: World, organization: string, user: UserRow): void {
  for (const account of bankAccounts(world).filter(a => a.organization === organization && a.by === user._id))
    notify(world, organization, 'Check your bank account', saidOf(world, user, 'entered', account), routingURL.MenuPage);
}

/** The same number at the same bank is the same account. The newest stands last. */
function add(call: Call, sent: Sent): BankAccountRow {
  const { world, caller } = call;
  const values = read(call, sent);
  const known = ownAccounts(call).find(a => a.accountNumber === values.accountNumber && a.bankCode === values.bankCode);
  if (known) bankAccounts(world).remove(known._id);
  const id = known?.id ?? world.nextNumber('bank account', 7101);
  const account = bankAccounts(world).add({
    _id: String(id),
    id,
    organization: businessOf(caller),
    providerId: 1,
    status: known?.status ?? 'Pending',
    changedAt: known?.changedAt,
    by: known ? known.by : caller.userId,
    revision: known?.revision,
    countryId: organizations(world).need(businessOf(caller)).organization_country,
    ...values,
    // One of the two forms doesn't ask for them.
    ...(known && !sent.additionalInfo && { currency: known.currency, additionalInfo: known.additionalInfo, documents: known.documents }),
  });
  // One that its bank hasn't confirmed may be paid into only from now on.
  if (known?.status !== 'Verified') tellColleagues(call, account, 'added');
  else tellIfChanged(call, known, account);
  return account;
}
const UNKNOWN = 'The bank does not know this account as yours. Please check its number, or write to us if it is right';
const ADDED = { message: 'Your bank account was added' };

const ACCOUNTS = () => ({ own: 'accounts' }) as const;

const area: Area = {
  'POST PAY/:realm/:user/bank-accounts/checks': ({ world, caller, body }) => {
    const accountNumber = text(body.bankAccount);
    if (!/^\d+$/.test(accountNumber) || !isKnown(world, { accountNumber, organization: businessOf(caller) })) refuse(UNKNOWN);
    return { data: { name: body.name } };
  },
  // Its form has had the number checked just before.
  'POST PAY/:realm/:user/bank-accounts': once(
    deed(ACCOUNTS, call => {
      if (!isKnown(call.world, { accountNumber: text(call.body.accountNumber), organization: businessOf(call.caller) })) refuse(UNKNOWN);
      add(call, call.body as Sent).status = 'Verified';
      return ADDED;
    }),
  ),
  // Whose accounts they are stands in the question: the letter to a lender names the seller's. Who has only asked for goods
  // tells nobody their own.
  'POST PAY/:realm/:user/bank-accounts/history': call => {
    const { world, body, caller } = call;
    const reader = businessOf(caller);
    // Of somebody who stands for several businesses nobody can say which is meant: better no account than that of another one.
    const owners = profiles(world).filter(p => p.system_user_id === String(body.userId));
    const owner = owners.length === 1 ? owners[0].organization : undefined;
    const mayRead = !!owner && (owner === reader || isPartner(world, reader, owner, 'sells'));
    // The letter names the first of them, on which the lender pays.
    const known = bankAccounts(world)
      .filter(a => mayRead && a.organization === owner && a.status === 'Verified')
      .sort((a, b) => a.id - b.id);
    return {
      data: known.map(account => {
        // What the owner has uploaded to prove it is no part of the letter.
        const { documents, additionalInfo, ...named } = viewBankAccount(call, account);
        return owner === reader ? { ...named, documents, additionalInfo } : named;
      }),
    };
  },
  'GET VAN/:realm/:user/self-accounts': call => {
    const wallet = walletOf(call.world, businessOf(call.caller)) ?? refuse('You have no wallet yet');
    return {
      data: {
        fromList: [viewWallet(call.world, wallet)],
        toList: [SETTLEMENT, ...ownAccounts(call).map(account => viewBankAccount(call, account))],
      },
    };
  },
  [run('delete-bank-account', 'PAYWF')]: deed(ACCOUNTS, call => {
    const id = String(call.body.input.id);
    if (Number(id) === SETTLEMENT.id) refuse('This account cannot be deleted');
    const account = bankAccounts(call.world).get(id);
    if (account && account.organization !== businessOf(call.caller)) notFound();
    if (account) tellColleagues(call, account, 'removed');
    bankAccounts(call.world).remove(id);
    return { data: { response: 'Your bank account was deleted' } };
  }),

  // Whoever has changed banks keeps being paid on the old account until it is gone or changed, and has to see so.
  'GET ACC/bank-accounts': call => {
    const paid = lenderPays(call.world, businessOf(call.caller));
    const isPaidInto = ({ accountNumber, bankCode }: BankAccountRow) =>
      !paid?.isWallet && accountNumber === paid?.accountNumber && bankCode === paid.bankCode;
    return ownAccounts(call).map(account => ({ ...viewBankAccount(call, account), isPaidInto: isPaidInto(account) }));
  },
  'GET ACC/bank-accounts/:id': call => viewBankAccount(call, ownAccount(call, call.params['id'])),
  'POST ACC/bank-accounts': once(
    deed(ACCOUNTS, call => {
      const account = add(call, call.body as Sent);
      if (account.status === 'Pending') checkAccount(call.world, account);
      return ADDED;
    }),
  ),
  'PATCH ACC/bank-accounts': once(
    deed(ACCOUNTS, call => {
      const account = ownAccount(call, call.body.id);
      const { revision = 0 } = account;
      // One that was stuck on its way would bring an old number back, on which nobody is paid any more.
      if ((call.body.revision ?? revision) !== revision)
        throw new Refusal(409, 'This bank account was changed meanwhile. Please look at it again');
      const before = { ...account };
      const { accountNumber, bankCode } = before;
      Object.assign(account, read(call, call.body as Sent), { revision: revision + 1 });
      if (account.accountNumber !== accountNumber || account.bankCode !== bankCode) {
        Object.assign(account, { changedAt: call.world.now(), by: call.caller.userId });
        tellColleagues(call, account, 'entered');
        checkAccount(call.world, account);
      } else tellIfChanged(call, before, account);
      return { message: 'Your bank account was changed' };
    }),
  ),
  'GET NET/dynamic-forms/field-configs/bank-account-add': () => [{ _id: 'bank-account-add', field_config: FORM }],
};
export default area;

const typed = (name: string, required = true) => ({
  field: name,
  ui: { type: 'text', formcontrollerName: name, label: `bank-${name}`, required },
});
const FORM = [
  typed('accountHolderName'),
  typed('accountNumber'),
  typed('bankCode'),
  typed('bankName'),
  {
    field: 'currency',
    ui: {
      type: 'select',
      formcontrollerName: 'currency',
      label: 'bank-currency',
      required: false,
      dataSource: 'server',
      keyToSend: 'currency_code',
      api: { type: 'GET', baseurl: 'accounts_base_url', endpoint: '/accounts/currencies/all' },
    },
  },
  { field: 'lineItems', ui: { type: 'kv', formcontrollerName: 'lineItems', label: 'bank-lineItems' } },
];

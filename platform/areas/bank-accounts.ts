import { named } from '@app/core/marks';
import { routingURL } from '@app/services/routing-navigation.modal';
import { type Area, type Call, once, run } from '../area';
import { LONGEST_NAME, nameText, shortName, wrongIn } from '../business-forms';
import { businessOf } from '../callers';
import { ACCOUNT_PAGE } from '../guarantee';
import { deed } from '../heard';
import { directingStaff, isLedByOthers } from '../invitations';
import { viewWallet } from '../ledger';
import { isPartner } from '../partners';
import { type BankAccountRow, bankAccounts, confirmedAccounts, isKnown, SETTLEMENT, viewBankAccount } from '../seeds/bank-accounts';
import { lenderPays } from '../seeds/drawings';
import { takeMedia } from '../seeds/files';
import { currencies } from '../seeds/currencies';
import { notify, settleNotices } from '../seeds/notices';
import { organizations } from '../seeds/organizations';
import { colleagueName, staffOf, type UserRow, users } from '../seeds/people';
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
  // An account that comes back as it was read names it as a whole record.
  const currency = (sent.currency as { currency_code?: unknown } | undefined)?.currency_code ?? sent.currency;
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
  if (values.bankName.length > LONGEST_NAME || wrongIn(ownWords)) refuse('Please enter the name of the bank alone');
  // A buyer and their lender read it on the letter of the loan, where a sentence would be the lender's: "Held by Zoltra until the goods come".
  if (!isNumber(values.accountNumber) || !BANK_CODE.test(values.bankCode) || wrongIn(values.accountHolderName))
    refuse('Please enter the account as your bank writes it');
  if (isOfWallet(world, values.accountNumber)) refuse(WALLET_ONLY);
  return {
    ...values,
    bankAccountType: text(sent.bankAccountType) || 'Current',
    currency: currencies(world).find(c => c.currency_code === text(currency))?.currency_code,
    additionalInfo: {
      lineItems: recordsSent<{ name: unknown; value: unknown }>(sent.additionalInfo?.lineItems).map(({ name, value }) => ({
        name: text(name),
        value: text(value),
      })),
    },
    documents: takeMedia(world, sent.documents),
  };
}

const confirmPage = ({ _id }: BankAccountRow): string => `${routingURL.MenuPage}?account=${_id}&show=bank-accounts`;
const settleQuestion = (world: World, account: BankAccountRow): void =>
  settleNotices(world, staffOf(world, account.organization), confirmPage(account));

/** Who can confirm an account reads who has entered it, everybody else for whom it waits. */
function view(call: Call, account: BankAccountRow) {
  const { world, caller } = call;
  const { organization, by, isUnconfirmed, replaces } = account;
  const seen = viewBankAccount(call, account);
  if (!isUnconfirmed) return seen;
  const confirmers = directingStaff(world, organization);
  const called = (id: string | undefined) => colleagueName(users(world).need(id));
  if (!confirmers.includes(caller.userId)) return { ...seen, waitsFor: called(confirmers[0]) };
  return { ...seen, enteredBy: called(by), replaces: bankAccounts(world).get(replaces)?.accountNumber };
}

/** Nobody has asked the bank yet: it answers after a while. */
function checkAccount(world: World, account: BankAccountRow): void {
  const { accountNumber, bankCode, organization } = account;
  account.status = 'Pending';
  if (!account.isUnconfirmed) settleNotices(world, staffOf(world, organization), ACCOUNT_PAGE);
  world.later(30, () => {
    const isSame = account.accountNumber === accountNumber && account.bankCode === bankCode;
    if (!isSame || bankAccounts(world).get(account._id) !== account) return;
    if (isKnown(world, account)) {
      account.status = 'Verified';
      return;
    }
    const text = `${account.bankName} does not know an account of yours ending ${accountNumber.slice(-4)}. Please check its number, or write to us if it is right.`;
    const people = account.isUnconfirmed && account.by ? [account.by] : staffOf(world, organization);
    notify(world, people, 'Check your bank account', text, ACCOUNT_PAGE, organization);
  });
}

const CHANGED = 'Your bank accounts have changed';
const saidOf = (world: World, user: UserRow, done: string, account: BankAccountRow): string =>
  `${colleagueName(user)} has ${done} the account ending ${account.accountNumber.slice(-4)}. Please check where others pay you now.`;
/** Whatever is paid to the business may arrive elsewhere from now on, so its other people hear who has seen to that. */
function tellColleagues(call: Call, account: BankAccountRow, done: string): void {
  const { world, caller } = call;
  const own = businessOf(caller);
  const others = staffOf(world, own).filter(id => id !== caller.userId);
  notify(world, others, CHANGED, saidOf(world, caller.user, done, account), routingURL.MenuPage, own);
}
function askToConfirm({ world, caller }: Call, account: BankAccountRow): void {
  const { _id, organization, accountNumber, accountHolderName } = account;
  const text = `${colleagueName(caller.user)} has entered the account ending ${accountNumber.slice(-4)}, held by ${named(accountHolderName)}. Nobody pays you there before you confirm it.`;
  const topic = `account ${_id} to confirm`;
  notify(world, directingStaff(world, organization), 'Confirm a bank account', text, confirmPage(account), organization, { topic });
}
/** Others go on paying on the accounts that somebody has entered who was removed since. Whoever stays looks whose they are. */
export function endAccountsOf(world: World, organization: string, user: UserRow): void {
  for (const account of bankAccounts(world).filter(a => a.organization === organization && a.by === user._id)) {
    if (account.isUnconfirmed) {
      settleQuestion(world, account);
      bankAccounts(world).remove(account._id);
    } else notify(world, organization, 'Check your bank account', saidOf(world, user, 'entered', account), routingURL.MenuPage);
  }
}

type Values = Pick<BankAccountRow, keyof ReturnType<typeof read>>;
const isSameNumber = (one: Values, other: Values): boolean => one.accountNumber === other.accountNumber && one.bankCode === other.bankCode;
/** Others are also told to pay by what stands beside the number, be it an IBAN. */
const paidBy = ({ accountNumber, bankCode, accountHolderName, bankName, additionalInfo }: Values): string =>
  JSON.stringify([accountNumber, bankCode, accountHolderName, bankName, additionalInfo]);

/** What is to become of an account, on which others go on paying as it is. */
function besides({ world }: Call, account: BankAccountRow): BankAccountRow {
  const known = bankAccounts(world).find(a => a.replaces === account._id);
  if (known) return known;
  const id = world.nextNumber('bank account', 7101);
  return bankAccounts(world).add({ ...account, _id: String(id), id, isUnconfirmed: true, replaces: account._id });
}
/** From now on others pay here. It takes the place of the one that it changes. */
function confirm({ world }: Call, account: BankAccountRow): BankAccountRow {
  settleQuestion(world, account);
  const before = bankAccounts(world).get(account.replaces);
  Object.assign(account, { isUnconfirmed: undefined, replaces: undefined, changedAt: world.now() });
  if (!before) return account;
  bankAccounts(world).remove(account._id);
  const { _id, id, revision } = before;
  return Object.assign(before, account, { _id, id, revision });
}
function change(call: Call, known: BankAccountRow, values: Values): BankAccountRow {
  const { world, caller } = call;
  const isWaiting = isLedByOthers(call);
  const isConfirming = !!known.isUnconfirmed && !isWaiting;
  const isBesides = isWaiting && !known.isUnconfirmed && paidBy(known) !== paidBy(values);
  const account = isConfirming ? confirm(call, known) : isBesides ? besides(call, known) : known;
  const before = { ...account };
  Object.assign(account, values, { revision: (account.revision ?? 0) + 1 });
  const isOther = !isSameNumber(before, account);
  const isNews = paidBy(before) !== paidBy(account);
  if (isOther) account.changedAt = world.now();
  if (isNews || isConfirming) {
    account.by = caller.userId;
    call.done = 'has changed';
  }
  if (isNews && isWaiting) askToConfirm(call, account);
  else if (isNews) tellColleagues(call, account, 'entered');
  if (isOther || (isConfirming && account.status === 'Pending')) checkAccount(world, account);
  return account;
}

/** The same number at the same bank is the same account. The newest stands last. */
function add(call: Call, sent: Sent): BankAccountRow {
  const { world, caller } = call;
  const typed = read(call, sent);
  const same = ownAccounts(call).filter(a => isSameNumber(a, typed));
  const known = same.find(a => !a.isUnconfirmed) ?? same[0];
  // One of the two forms doesn't ask for them.
  const { currency, additionalInfo, documents } = known && !sent.additionalInfo ? known : typed;
  const values = { ...typed, currency, additionalInfo, documents };
  const isWaiting = isLedByOthers(call);
  if (known && isWaiting && (known.isUnconfirmed || paidBy(known) !== paidBy(values))) return change(call, known, values);
  // Whoever speaks for the business and types it themselves needn't confirm it.
  const before = known?.isUnconfirmed ? undefined : known;
  if (known?.isUnconfirmed) settleQuestion(world, known);
  if (known) bankAccounts(world).remove(known._id);
  const id = known?.id ?? world.nextNumber('bank account', 7101);
  const account = bankAccounts(world).add({
    _id: String(id),
    id,
    organization: businessOf(caller),
    providerId: 1,
    status: known?.status ?? 'Pending',
    changedAt: known?.changedAt,
    by: before ? before.by : caller.userId,
    revision: known?.revision ?? 0,
    countryId: organizations(world).need(businessOf(caller)).organization_country,
    isUnconfirmed: isWaiting && !known,
    ...values,
  });
  const isChanged = !!before && paidBy(before) !== paidBy(account);
  if (isChanged) account.by = caller.userId;
  // One that its bank hasn't confirmed may be paid into only from now on.
  const isNew = before?.status !== 'Verified';
  if (isNew || isChanged) call.done = 'has changed';
  if (account.isUnconfirmed) askToConfirm(call, account);
  else if (isNew || isChanged) tellColleagues(call, account, isNew ? 'added' : 'entered');
  return account;
}
function remove(call: Call, account: BankAccountRow): void {
  const { world, caller } = call;
  const { _id, organization, by, accountNumber, isUnconfirmed } = account;
  bankAccounts(world).remove(_id);
  call.done = 'has changed';
  if (!isUnconfirmed) return tellColleagues(call, account, 'removed');
  settleQuestion(world, account);
  if (!by || by === caller.userId) return;
  const text = `${colleagueName(caller.user)} has not confirmed the account ending ${accountNumber.slice(-4)}, and has removed it.`;
  notify(world, [by], CHANGED, text, ACCOUNT_PAGE, organization);
}
const UNKNOWN = 'The bank does not know this account as yours. Please check its number, or write to us if it is right';
/** Whoever has entered an account on which nobody is paid yet reads for whom it waits. */
const saved = (call: Call, account: BankAccountRow, message: string) => {
  const seen = view(call, account);
  return { message, ...('waitsFor' in seen && { waitsFor: seen.waitsFor }) };
};
const ADDED = 'Your bank account was added';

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
      const account = add(call, call.body as Sent);
      account.status = 'Verified';
      return saved(call, account, ADDED);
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
    // The letter names the first of them, on which the lender pays. Where else a partner keeps their money is nobody's business.
    const known = (mayRead ? confirmedAccounts(world, owner) : []).filter(a => a.status === 'Verified').sort((a, b) => a.id - b.id);
    return {
      data: (owner === reader ? known : known.slice(0, 1)).map(account => {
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
        toList: [SETTLEMENT, ...ownAccounts(call).map(account => view(call, account))],
      },
    };
  },
  [run('delete-bank-account', 'PAYWF')]: deed(ACCOUNTS, call => {
    const id = String(call.body.input.id);
    if (Number(id) === SETTLEMENT.id) refuse('This account cannot be deleted');
    const account = bankAccounts(call.world).get(id);
    if (account && account.organization !== businessOf(call.caller)) notFound();
    if (account) remove(call, account);
    return { data: { response: 'Your bank account was deleted' } };
  }),

  // Whoever has changed banks keeps being paid on the old account until it is gone or changed, and has to see so.
  'GET ACC/bank-accounts': call => {
    const paid = lenderPays(call.world, businessOf(call.caller));
    const isPaidInto = ({ accountNumber, bankCode, isUnconfirmed }: BankAccountRow) =>
      !isUnconfirmed && !paid?.isWallet && accountNumber === paid?.accountNumber && bankCode === paid.bankCode;
    return ownAccounts(call).map(account => ({ ...view(call, account), isPaidInto: isPaidInto(account) }));
  },
  'GET ACC/bank-accounts/:id': call => view(call, ownAccount(call, call.params['id'])),
  'POST ACC/bank-accounts': once(
    deed(ACCOUNTS, call => {
      const account = add(call, call.body as Sent);
      if (account.status === 'Pending') checkAccount(call.world, account);
      return saved(call, account, ADDED);
    }),
  ),
  'PATCH ACC/bank-accounts': once(
    deed(ACCOUNTS, call => {
      const account = ownAccount(call, call.body.id);
      const { revision = 0 } = account;
      // One that was stuck on its way would bring an old number back, on which nobody is paid any more.
      if ((call.body.revision ?? revision) !== revision)
        throw new Refusal(409, 'This bank account was changed meanwhile. Please look at it again');
      return saved(call, change(call, account, read(call, call.body as Sent)), 'Your bank account was changed');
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

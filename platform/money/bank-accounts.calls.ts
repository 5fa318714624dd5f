// The bank accounts on which businesses are paid.

import { nameOf } from '../businesses/organizations';
import { isPartner } from '../businesses/partners';
import { profiles } from '../businesses/profiles';
import { businessOf } from '../callers';
import { ACCOUNT_PAGE } from '../credit/guarantee';
import { type Area, type Call, workflowRoute } from '../endpoint';
import { readMedia } from '../files';
import { currencies } from '../lists/currencies';
import { settleNotices } from '../notices/notices';
import { requireValues, UNREADABLE } from '../read-input';
import { notFound, refuse, world } from '../world';
import { type BankAccountRow, bankAccounts, mainAccount, SETTLEMENT_ACCOUNT, viewBankAccount } from './bank-accounts';
import { walletOf } from './wallets';

const ownAccounts = ({ caller }: Pick<Call, 'caller'>): BankAccountRow[] => bankAccounts.filter(a => a.organization === businessOf(caller));
const ownAccount = (call: Call, id: unknown): BankAccountRow => ownAccounts(call).find(a => a._id === String(id)) ?? notFound('Not Found');

/** A missing value may arrive as the string "null". */
const readField = (sent: unknown): string => (sent === 'null' || sent === undefined || sent === null ? '' : String(sent).trim());

interface SentAccount {
  accountNumber?: unknown;
  bankCode?: unknown;
  bankName?: unknown;
  accountHolderName?: unknown;
  bankAccountType?: unknown;
  currency?: unknown;
  additionalInfo?: { lineItems?: { name: unknown; value: unknown }[] };
  documents?: unknown;
}
function readAccount(sent: SentAccount) {
  const values = {
    accountNumber: readField(sent.accountNumber).replace(/\s/g, ''),
    bankCode: readField(sent.bankCode).toUpperCase(),
    bankName: readField(sent.bankName),
    accountHolderName: readField(sent.accountHolderName),
  };
  if (Object.values(values).some(value => !value)) refuse('Please fill in all fields of the account');
  return {
    ...values,
    bankAccountType: readField(sent.bankAccountType) || 'Current',
    currency: currencies.find(c => c.currency_code === readField(sent.currency))?.currency_code,
    additionalInfo: {
      lineItems: (sent.additionalInfo?.lineItems ?? []).map(({ name, value }) => ({ name: readField(name), value: readField(value) })),
    },
    documents: readMedia(sent.documents),
  };
}

/** Adds a bank account. The same number at the same bank replaces the existing one. The newest account comes last. */
function add(call: Call, sent: SentAccount) {
  const { caller } = call;
  const values = readAccount(sent);
  const known = ownAccounts(call).find(a => a.accountNumber === values.accountNumber && a.bankCode === values.bankCode);
  if (known) bankAccounts.remove(known._id);
  settleNotices(businessOf(caller), ACCOUNT_PAGE);
  const id = known?.id ?? world.nextNumber('bank account', 7101);
  bankAccounts.add({
    _id: String(id),
    id,
    organization: businessOf(caller),
    providerId: 1,
    status: 'Verified',
    ...values,
  });
  return { message: 'Your bank account was added' };
}

const area: Area = {
  'POST PAY/:realm/:user/bank-accounts/checks': ({ body }: Call<'verifyBankDetail'>) => {
    const number = readField(body.bankAccount);
    if (!readField(body.ifsc) || !readField(body.name)) refuse(UNREADABLE);
    if (!/^\d{6,}$/.test(number) || number.endsWith('0000')) refuse('The bank does not know this account');
    return { data: { name: body.name } };
  },
  'POST PAY/:realm/:user/bank-accounts': (call: Call<'addBankDetail'>) => add(call, call.body as SentAccount),
  // Partners only see the account on which a business is paid.
  'POST PAY/:realm/:user/bank-accounts/history': (call: Call<'bankAccountHsitory'>) => {
    const { body, caller } = call;
    const reader = businessOf(caller);
    const owner = profiles.find(p => p.system_user_id === String(body.userId))?.organization;
    if (owner === reader)
      return {
        data: ownAccounts(call)
          .filter(a => a.status === 'Verified')
          .map(account => viewBankAccount(call, account)),
      };
    const account = owner && isPartner(reader, owner) ? mainAccount(owner) : undefined;
    return { data: account ? [viewBankAccount(call, { ...account, documents: [], additionalInfo: { lineItems: [] } })] : [] };
  },
  'GET VAN/:realm/:user/self-accounts': call => {
    const wallet = walletOf(businessOf(call.caller)) ?? refuse('You have no wallet yet');
    const { accountId: id, accountNumber, accountHolderName, bankName, bankCode } = wallet;
    return {
      data: {
        fromList: [{ id, accountNumber, accountHolderName, bankName, bankCode, providerId: 1 }],
        toList: [SETTLEMENT_ACCOUNT, ...ownAccounts(call).map(account => viewBankAccount(call, account))],
      },
    };
  },
  [workflowRoute('delete-bank-account', 'PAYWF')]: (call: Call<'deleteBankAccount'>) => {
    const id = String(call.body.id);
    if (Number(id) === SETTLEMENT_ACCOUNT.id) refuse('This account cannot be deleted');
    const account = bankAccounts.get(id);
    if (account && account.organization !== businessOf(call.caller)) notFound('Not Found');
    bankAccounts.remove(id);
    return { data: { response: 'Your bank account was deleted' } };
  },

  'GET ACC/bank-accounts': call => {
    const paid = mainAccount(businessOf(call.caller));
    return ownAccounts(call).map(account => ({ ...viewBankAccount(call, account), isPaidInto: account._id === paid?._id }));
  },
  'GET ACC/bank-accounts/:id': call => viewBankAccount(call, ownAccount(call, call.params['id'])),
  'POST ACC/bank-accounts': (call: Call<'dynamicAddBank'>) => {
    requireValues(call.body, { orgId: businessOf(call.caller) });
    return add(call, call.body as SentAccount);
  },
  // The form doesn't have the type of an account. Everything else is replaced.
  'PATCH ACC/bank-accounts': (call: Call<'updateBankAccount'>) => {
    const account = ownAccount(call, call.body.id);
    Object.assign(account, readAccount({ bankAccountType: account.bankAccountType, ...(call.body as SentAccount) }));
    return { message: 'Your bank account was changed' };
  },
  'GET NET/dynamic-forms/field-configs/bank-account-add': ({ caller }) => [
    { _id: 'bank-account-add', field_config: accountForm(nameOf(businessOf(caller))) },
  ],
};
export default area;

const textField = (name: string, defaultvalue?: string) => ({
  field: name,
  ui: { type: 'text', formcontrollerName: name, label: `bank-${name}`, required: true, defaultvalue },
});
const accountForm = (business: string) => [
  textField('accountHolderName', business),
  textField('accountNumber'),
  textField('bankCode'),
  textField('bankName'),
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

import { type Area, type Call, run } from '../area';
import { nameOf } from '../businesses/organizations';
import { isPartner } from '../businesses/partners';
import { profiles } from '../businesses/profiles';
import { businessOf } from '../callers';
import { ACCOUNT_PAGE } from '../credit/guarantee';
import { takeMedia } from '../files';
import { currencies } from '../lists/currencies';
import { settleNotices } from '../notices/notices';
import { notFound, refuse, world } from '../world';
import { type BankAccountRow, bankAccounts, mainAccount, SETTLEMENT, viewBankAccount } from './bank-accounts';
import { walletOf } from './wallets';

const ownAccounts = ({ caller }: Pick<Call, 'caller'>): BankAccountRow[] => bankAccounts.filter(a => a.organization === businessOf(caller));
const ownAccount = (call: Call, id: unknown): BankAccountRow => ownAccounts(call).find(a => a._id === String(id)) ?? notFound('Not Found');

/** Forms send a missing value as the word "null". */
const typedIn = (sent: unknown): string => (sent === 'null' || sent === undefined || sent === null ? '' : String(sent).trim());

interface Sent {
  accountNumber?: unknown;
  bankCode?: unknown;
  bankName?: unknown;
  accountHolderName?: unknown;
  bankAccountType?: unknown;
  currency?: unknown;
  additionalInfo?: { lineItems?: { name: unknown; value: unknown }[] };
  documents?: unknown;
}
function read(sent: Sent) {
  const values = {
    accountNumber: typedIn(sent.accountNumber).replace(/\s/g, ''),
    bankCode: typedIn(sent.bankCode).toUpperCase(),
    bankName: typedIn(sent.bankName),
    accountHolderName: typedIn(sent.accountHolderName),
  };
  if (Object.values(values).some(value => !value)) refuse('Please fill in all fields of the account');
  return {
    ...values,
    bankAccountType: typedIn(sent.bankAccountType) || 'Current',
    currency: currencies.find(c => c.currency_code === typedIn(sent.currency))?.currency_code,
    additionalInfo: {
      lineItems: (sent.additionalInfo?.lineItems ?? []).map(({ name, value }) => ({ name: typedIn(name), value: typedIn(value) })),
    },
    documents: takeMedia(sent.documents),
  };
}

/** The same number at the same bank is the same account. The newest stands last. */
function add(call: Call, sent: Sent) {
  const { caller } = call;
  const values = read(sent);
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
    const number = typedIn(body.bankAccount);
    if (!/^\d{6,}$/.test(number) || number.endsWith('0000')) refuse('The bank does not know this account');
    return { data: { name: body.name } };
  },
  'POST PAY/:realm/:user/bank-accounts': (call: Call<'addBankDetail'>) => add(call, call.body as Sent),
  // Partners read only the account on which a business is paid: a letter to a lender names it.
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
        toList: [SETTLEMENT, ...ownAccounts(call).map(account => viewBankAccount(call, account))],
      },
    };
  },
  [run('delete-bank-account', 'PAYWF')]: (call: Call<'deleteBankAccount'>) => {
    const id = String(call.body.id);
    if (Number(id) === SETTLEMENT.id) refuse('This account cannot be deleted');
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
  'POST ACC/bank-accounts': (call: Call<'dynamicAddBank'>) => add(call, call.body as Sent),
  'PATCH ACC/bank-accounts': (call: Call<'updateBankAccount'>) => {
    const account = ownAccount(call, call.body.id);
    Object.assign(account, read({ ...account, ...(call.body as Sent) }));
    return { message: 'Your bank account was changed' };
  },
  'GET NET/dynamic-forms/field-configs/bank-account-add': ({ caller }) => [
    { _id: 'bank-account-add', field_config: formOf(nameOf(businessOf(caller))) },
  ],
};
export default area;

const typed = (name: string, defaultvalue?: string) => ({
  field: name,
  ui: { type: 'text', formcontrollerName: name, label: `bank-${name}`, required: true, defaultvalue },
});
const formOf = (business: string) => [
  typed('accountHolderName', business),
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

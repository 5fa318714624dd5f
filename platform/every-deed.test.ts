import { readdirSync, readFileSync } from 'node:fs';
import { beforeAll, expect, it } from 'vitest';
import { type Area, run } from './area';
import { newToken } from './callers';
import { FOUR_DIGITS, SIX_DIGITS } from './codes';
import { offerLoan } from './guarantee';
import { LOOK, spread } from './heard';
import { addPayment, askedBy } from './ledger';
import { amendments } from './seeds/amendments';
import { answers } from './seeds/answers';
import { type BankAccountRow, bankAccounts } from './seeds/bank-accounts';
import { creditLineOf, creditLines } from './seeds/credit-lines';
import { drawings, drawingsFor, lenderPays } from './seeds/drawings';
import { financeRequests } from './seeds/finance-requests';
import { invitedUsers } from './seeds/invited-users';
import { inLanguage } from './seeds/notice-words';
import { type OrderRow, orders } from './seeds/orders';
import { organizations } from './seeds/organizations';
import { payments } from './seeds/payments';
import { accountOf, fullName, newUser, users } from './seeds/people';
import { profileOf } from './seeds/profiles';
import { quotes, serviceRequests } from './seeds/service-requests';
import { tradeLoans } from './seeds/trade-loans';
import { FREIGHT, services } from './seeds/trade-services';
import { booksOf, same, stateOf } from './test-books';
import { type Answer, platform } from './test-platform';
import { World } from './world';

const START = Date.parse('2026-11-20T06:00:00Z');

const own = (account: string) => organizations(platform.world).need(accountOf(platform.world, account).organizations[0]);
const order = (id = '5006') => orders(platform.world).need(id);

type Send = () => Promise<Answer>;
/** A page that somebody has open, in a window of its own. */
class Page {
  private static count = 0;
  private readonly headers: Record<string, string>;
  private readonly window = `w${++Page.count}`;
  private readonly openedAt = platform.world.now();

  constructor(readonly account: string) {
    const { world } = platform;
    this.headers = { authorization: `Bearer ${newToken(world, accountOf(world, account))}`, 'x-window-id': this.window };
  }

  /** The last request once more, as a browser sends it by itself when its answer got lost. */
  again: Send = () => Promise.reject(new Error('Nothing was sent'));
  ask(call: string, sent?: object, headers?: Record<string, string>): Promise<Answer> {
    const body = sent && (JSON.parse(JSON.stringify(sent)) as object);
    this.again = () => platform.dev.asPartner(this.account, call, body, { ...this.headers, ...headers });
    return this.again();
  }
  /** What goes out from now on has this name, and its user doesn't know what became of the others. */
  names(sent: string, ...lost: string[]): void {
    this.headers['x-window-id'] = [this.window, sent, ...lost].join(' ');
  }
  get readFor(): number {
    return (platform.world.now() - this.openedAt) / 1000;
  }
  get email(): string {
    return accountOf(platform.world, this.account).user_email.email;
  }
  side(of: OrderRow): 'purchase' | 'sales' {
    return of.buyer === own(this.account)._id ? 'purchase' : 'sales';
  }
  documentOf(of: OrderRow): string {
    return of._id + (this.side(of) === 'purchase' ? 1 : 2);
  }

  orderCode(actionType: string, orderId: string): Promise<Answer> {
    return this.ask('POST OMS/otp/create-otp', { deliveredTo: this.email, actionType, orderId });
  }
  async money(codeBy: string, amount: number, deed: string, input: object): Promise<Answer> {
    const contactNumber = own(this.account).organization_transaction_phone_number?.phone_number;
    await this.ask(run(codeBy), { input: { contactNumber, amount } });
    return () => this.ask(deed, { input: { ...input, amount, otp: SIX_DIGITS, readFor: this.readFor } });
  }
}

/** What people have open, who then do something there. */
const PAGES = {
  order: 'GET OMS/order/payments/5006',
  offer: 'GET OMS/order/payments/5005',
  loan: 'GET LOAN/loan-request/loan-applications',
  contract: 'GET LOAN/loan-request/loan-applications',
  wallet: 'GET VAN/:realm/:user/balances',
  line: 'GET LOAN/loan-products/pg-details',
  purchase: 'GET NET/finance-requests',
  market: 'GET OMS/coupons',
  people: 'GET OMS/coupons',
};
interface Deed {
  /** Its calls on the platform. */
  calls: string[];
  /** Where it happens: whatever else happens there may come in between. */
  about: keyof typeof PAGES;
  /** What of it alone it is about: nobody who does something to all the rest has to hear of it. */
  part?: string;
  /** Who does it, and who may do it at the same time: a colleague, or the same person in a second window. */
  by: readonly [string, string];
  /** What has to be there. */
  before?: () => void;
  /** Nobody else can do it, and doing it again does nothing. */
  isAlone?: true;
  /** What the page reads as it opens. It gives the last tap, after whatever the app asks for on the way there. */
  read: (page: Page) => () => Promise<Send>;
}

const BUYERS = ['divya', 'arun'] as const;
const SELLERS = ['venkat', 'clerk'] as const;
const SIGNER = ['divya', 'divya'] as const;
const PART = 500;

const requestsOn = (id: string) => payments(platform.world).filter(p => p.order === id && p.status === 'Requested');
/** Something paid elsewhere, which the other side has yet to confirm. */
const recorded =
  (by: 'buyer' | 'seller', status: 'Initiated' | 'Accepted' = 'Initiated') =>
  () => {
    const { _id, buyer, seller, currencyCode } = order();
    const how = { way: 'outside', amount: 1000, currencyCode, paymentModeName: 'Bank transfer' } as const;
    addPayment(platform.world, { order: _id, payer: buyer, receiver: seller, by: order()[by], status, ...how });
  };
const asksToClose = () => void Object.assign(order(), { state: 'closing', closureBy: 'seller' });
const change = () => {
  const { buyer, seller } = order();
  const proposedValue = { paymentDueDate: platform.world.day(60) };
  amendments(platform.world).add({ _id: '4201', order: '5006', proposedValue, answers: { [buyer]: 'Pending', [seller]: 'Approved' } });
};
const changesOrder =
  (status: string, code = '', id = '5006'): Deed['read'] =>
  page =>
  async () => {
    if (code) await page.orderCode(code, id);
    const update = run(`vemo-update-${page.side(order(id))}-document-status`);
    const input = { document_name: 'guarantee', approval_status: 'Approved' };
    return () => page.ask(update, { id: page.documentOf(order(id)), status, otp: FOUR_DIGITS, readFor: page.readFor, input });
  };
const checkout =
  (opened: (page: Page) => Promise<string>): Deed['read'] =>
  page =>
  async () => {
    const at = await opened(page);
    return () => page.ask(`POST PARTNER/checkout/${at}`, { outcome: 'paid' });
  };
const decides =
  (action: string): Deed['read'] =>
  page => {
    const { id: contractId } = drawingsFor(platform.world, order()).at(-1)!.contract;
    return async () => {
      const { data } = await page.ask(run('calculate-save-kfs-data'), { input: { contractId } });
      const contactNumber = accountOf(platform.world, 'divya').user_phone_number!.phone_number;
      await page.ask(run('contract-accept-kfs-otp-notification'), { input: { contactNumber, external_reference_id: contractId } });
      return () => page.ask(run('zoltra-one-contract-accept'), { input: { contractId, action, otp: SIX_DIGITS, kfsId: data.kfsId } });
    };
  };
const answersPayment =
  (status: string, before = 'Initiated'): Deed['read'] =>
  page => {
    const { _id: id } = payments(platform.world).find(p => p.order === '5006' && p.way === 'outside' && p.status === before)!;
    return async () => () => page.ask('PATCH OMS/payment-statuses', { id, status });
  };

const NEW_ACCOUNT = { accountNumber: '5507654321', bankCode: 'CCBK0000341', bankName: 'Canara Coastal Bank', accountHolderName: 'A' };
function changesAccount(page: Page, account: string): () => Promise<Send> {
  const known = bankAccounts(platform.world).find(a => a.organization === own(account)._id)!;
  const body = { ...known, documents: [], accountNumber: '5501234999' };
  return async () => () => page.ask('PATCH ACC/bank-accounts', body);
}
const asked = () => financeRequests(platform.world).find(r => r.status === 'Requested')!;

const DEEDS: Record<string, Deed> = {
  'pays an order at the checkout': {
    calls: ['POST OMS/payment-received', 'POST PARTNER/checkout/:order'],
    about: 'order',
    by: BUYERS,
    read: page => {
      const { _id: paidToOrgId, organization_name: paidToOrgName } = own('venkat');
      const body = { paymentModeName: 'Payment Gateway', orderId: '5006', amount: PART, paidToOrgId, paidToOrgName };
      const account = page.ask(`GET OMS/accounts?businessUnitId=${profileOf(platform.world, paidToOrgId)._id}`);
      return checkout(async () => {
        const unit = encodeURIComponent((await account).data[0].businessUnitId.name);
        return (await page.ask('POST OMS/payment-received', body, { 'x-business-unit': unit })).tqPaymentOrder.data.partnerOrderId;
      })(page);
    },
  },
  'records what they have paid': {
    calls: ['POST OMS/payment-made'],
    about: 'order',
    by: BUYERS,
    read: page => async () => () =>
      page.ask('POST OMS/payment-made', { orderId: '5006', amount: PART, paymentDate: new Date(platform.world.now()) }),
  },
  'records what they have got': {
    calls: ['POST OMS/payment-received'],
    about: 'order',
    by: SELLERS,
    read: page => async () => () =>
      page.ask('POST OMS/payment-received', { orderId: '5006', amount: PART, paymentDate: new Date(platform.world.now()) }),
  },
  'says that a payment has arrived': {
    calls: ['PATCH OMS/payment-statuses'],
    about: 'order',
    by: SELLERS,
    before: recorded('buyer'),
    read: answersPayment('Accepted'),
  },
  'says that a payment has not arrived': {
    calls: ['PATCH OMS/payment-statuses'],
    about: 'order',
    by: SELLERS,
    before: recorded('buyer'),
    read: answersPayment('Rejected'),
  },
  'takes back that a payment has arrived': {
    calls: ['PATCH OMS/payment-statuses'],
    about: 'order',
    by: SELLERS,
    before: recorded('buyer', 'Accepted'),
    read: answersPayment('Rejected', 'Accepted'),
  },
  'says that the seller is right to have got money': {
    calls: ['PATCH OMS/payment-statuses'],
    about: 'order',
    by: BUYERS,
    before: recorded('seller'),
    read: answersPayment('Accepted'),
  },
  'pays a request from the wallet': {
    calls: [run('trigger-transfer-otp'), run('vemo-bank-transfer')],
    about: 'order',
    by: BUYERS,
    read: page => {
      const [request] = requestsOn('5006');
      const amount = askedBy(platform.world, request);
      return () => page.money('trigger-transfer-otp', amount, run('vemo-bank-transfer'), { paymentId: request._id });
    },
  },
  'pays several requests at once': {
    calls: [run('transfer-otp-notification-service-config'), run('bulk-transfer', 'PAYWF')],
    about: 'order',
    by: BUYERS,
    read: page => {
      const requests = requestsOn('5006');
      const amount = requests.reduce((sum, r) => sum + askedBy(platform.world, r), 0);
      const paymentIds = requests.map(r => r._id);
      return () => page.money('transfer-otp-notification-service-config', amount, run('bulk-transfer', 'PAYWF'), { paymentIds });
    },
  },
  'declines a request': {
    calls: ['PATCH OMS/payment-requests'],
    about: 'order',
    by: BUYERS,
    read: page => {
      const [{ _id: id }] = requestsOn('5006');
      return async () => () => page.ask('PATCH OMS/payment-requests', { id, status: 'Declined' });
    },
  },
  'records a request as paid': {
    calls: [run('record-offline-payment', 'PAYWF')],
    about: 'order',
    by: BUYERS,
    read: page => {
      const [{ _id: paymentId }] = requestsOn('5006');
      const input = { paymentId, amount: PART, transactionDate: new Date(platform.world.now()), paymentModeName: 'Cash' };
      return async () => () => page.ask(run('record-offline-payment', 'PAYWF'), { input });
    },
  },
  'lets a lender pay an order': {
    calls: [run('calculate-save-kfs-data'), run('contract-accept-kfs-otp-notification'), run('zoltra-one-contract-accept')],
    about: 'order',
    by: BUYERS,
    read: decides('APPROVED'),
  },
  'lets no lender pay an order': {
    calls: [run('zoltra-one-contract-accept')],
    about: 'order',
    by: BUYERS,
    read: decides('REJECTED'),
  },
  'agrees to a debit note': {
    calls: ['POST PARTNER/transactions/document', 'POST PARTNER/transactions/consent'],
    about: 'order',
    by: BUYERS,
    before: () => void (order().debit = { reason: 'Fuel surcharge', amount: 960.5 }),
    read: page => {
      const asked = page.ask('POST PARTNER/transactions/document', { orderId: 50064 });
      return async () => {
        const { asked: read } = await asked;
        return () => page.ask('POST PARTNER/transactions/consent', { orderId: 50064, asked: read });
      };
    },
  },
  'agrees to a change': {
    calls: [run('vemo-update-amendment-status')],
    about: 'order',
    by: BUYERS,
    before: change,
    read: page => async () => () => page.ask(run('vemo-update-amendment-status'), { input: { id: 42011, amendmentStatus: 'Approved' } }),
  },
  'rejects a change': {
    calls: [run('vemo-update-amendment-status')],
    about: 'order',
    by: BUYERS,
    before: change,
    read: page => async () => () => page.ask(run('vemo-update-amendment-status'), { input: { id: 42011, amendmentStatus: 'Rejected' } }),
  },
  'asks to close an order': {
    calls: ['POST OMS/otp/create-otp', run('vemo-update-purchase-document-status')],
    about: 'order',
    by: BUYERS,
    read: changesOrder('Initialized', 'Closure Initiation'),
  },
  'asks to close a sale': {
    calls: [run('vemo-update-sales-document-status')],
    about: 'order',
    by: SELLERS,
    read: changesOrder('Initialized', 'Closure Initiation'),
  },
  'closes an order': {
    calls: [run('vemo-update-purchase-document-status')],
    about: 'order',
    by: BUYERS,
    before: asksToClose,
    read: changesOrder('Closed', 'Order Closure'),
  },
  'keeps an order open': {
    calls: [run('vemo-update-purchase-document-status')],
    about: 'order',
    by: BUYERS,
    before: asksToClose,
    read: changesOrder('Confirmed'),
  },
  'raises a dispute': {
    calls: [run('vemo-raise-dispute')],
    about: 'order',
    by: BUYERS,
    read: page => async () => () => page.ask(run('vemo-raise-dispute'), { input: { orderId: '5006' } }),
  },
  'confirms the delivery': {
    calls: ['POST OMS/delivery-notes'],
    about: 'order',
    part: 'goods',
    by: BUYERS,
    read: page => async () => {
      await page.orderCode('Delivery', '5006');
      return () => page.ask('POST OMS/delivery-notes', { id: '5006', deliveredTo: page.email, otp: FOUR_DIGITS });
    },
  },
  'books freight for an order': {
    calls: ['POST NET/dynamic-forms/quotation-bookings/:id', 'POST PARTNER/checkout/:order'],
    about: 'order',
    part: 'booking',
    by: BUYERS,
    before: () => {
      const [asked] = serviceRequests(platform.world).all();
      const request = serviceRequests(platform.world).add({ ...asked, _id: undefined, order: '5006', organization: order().buyer });
      const quote = quotes(platform.world).find(q => q.request === asked._id)!;
      quotes(platform.world).add({ ...quote, _id: undefined, request: request._id });
    },
    read: page => {
      const { _id, bid } = quotes(platform.world).all().at(-1)!;
      return checkout(
        async () =>
          (await page.ask(`POST NET/dynamic-forms/quotation-bookings/${_id}`, { bid_id: bid, coupon_id: null })).payment_meta.order_id,
      )(page);
    },
  },
  'asks for freight': {
    calls: ['POST NET/dynamic-forms/service-requests'],
    about: 'order',
    part: 'freight',
    by: BUYERS,
    read: page => {
      const { _id: source_id } = services(platform.world).named('navigation', FREIGHT);
      const body = { source_id, order_id: '5006', field_config: [{}] };
      return async () => () => page.ask('POST NET/dynamic-forms/service-requests', body);
    },
  },
  'changes a bank account': {
    calls: ['PATCH ACC/bank-accounts'],
    about: 'order',
    part: 'accounts',
    by: SELLERS,
    read: page => changesAccount(page, 'venkat'),
  },
  'confirms the bank account that a colleague has entered': {
    calls: ['PATCH ACC/bank-accounts'],
    about: 'order',
    part: 'accounts',
    by: ['venkat', 'venkat'],
    before: () => {
      const { _id: by } = accountOf(platform.world, 'clerk');
      const entered = {
        ...NEW_ACCOUNT,
        accountNumber: '5507654399',
        _id: '7098',
        id: 7098,
        organization: own('venkat')._id,
        by,
        isUnconfirmed: true,
      };
      bankAccounts(platform.world).add({ ...bankAccounts(platform.world).all()[0], ...entered });
    },
    read: page => async () => () => page.ask('PATCH ACC/bank-accounts', { ...bankAccounts(platform.world).need('7098'), documents: [] }),
  },
  'removes a bank account': {
    calls: [run('delete-bank-account', 'PAYWF')],
    about: 'order',
    part: 'accounts',
    by: SELLERS,
    read: page => {
      const { _id: id } = bankAccounts(platform.world).find(a => a.organization === own('venkat')._id)!;
      return async () => () => page.ask(run('delete-bank-account', 'PAYWF'), { input: { id } });
    },
  },
  'accepts an order': {
    calls: [run('vemo-update-purchase-document-status')],
    about: 'offer',
    by: BUYERS,
    read: changesOrder('Accepted', 'Order Approved', '5005'),
  },
  'rejects an order': {
    calls: [run('vemo-update-purchase-document-status')],
    about: 'offer',
    by: BUYERS,
    read: changesOrder('Rejected', '', '5005'),
  },
  'takes an order back': {
    calls: [run('vemo-update-sales-document-status')],
    about: 'offer',
    by: ['anila', 'anila'],
    read: changesOrder('Withdrawn', '', '5005'),
  },
  'accepts several orders at once': {
    calls: ['POST OMS/order/bulk-approvals'],
    about: 'offer',
    by: BUYERS,
    before: () => void (order('5005').requestPaymentGuarentee = false),
    read: page => async () => {
      await page.orderCode('Order Approved', '5005');
      const asked = [{ orderId: 5005, payload: { input: { id: 50051 } } }];
      return () =>
        page.ask('POST OMS/order/bulk-approvals', { action: 'Accepted', otp: FOUR_DIGITS, orders: asked, readFor: page.readFor });
    },
  },
  'accepts an order by its document': {
    calls: ['POST PARTNER/transactions/document', 'POST PARTNER/transactions/code', 'POST PARTNER/transactions/consent'],
    about: 'offer',
    by: BUYERS,
    read: page => {
      const asked = page.ask('POST PARTNER/transactions/document', { orderId: 5005 });
      return async () => {
        const { asked: read } = await asked;
        await page.ask('POST PARTNER/transactions/code', { orderId: 5005 });
        return () => page.ask('POST PARTNER/transactions/consent', { orderId: 5005, asked: read, otp: FOUR_DIGITS, isLoanAgreed: true });
      };
    },
  },
  'repays a loan from the wallet': {
    calls: [run('repayment-loan-otp-notification'), run('bank-transfer')],
    about: 'loan',
    by: SIGNER,
    read: page => () => page.money('repayment-loan-otp-notification', PART, run('bank-transfer'), { referenceTypeId: 3118 }),
  },
  'repays a loan at the checkout': {
    calls: ['POST REPAY/tqpay/api/v1/bnpl/realm/:realm/user/:user/repayments/action/initiate', 'POST PARTNER/checkout/:order'],
    about: 'loan',
    by: SIGNER,
    read: checkout(
      async page =>
        (
          await page.ask('POST REPAY/tqpay/api/v1/bnpl/realm/:realm/user/:user/repayments/action/initiate', {
            sourceTransactionId: 3118,
            amount: PART,
          })
        ).partnerOrderId,
    ),
  },
  'repays a contract': {
    calls: [run('tf-loan-repayment'), 'POST PARTNER/checkout/:order'],
    about: 'contract',
    by: BUYERS,
    read: checkout(
      async page => (await page.ask(run('tf-loan-repayment'), { input: { loanId: 9104, repaymentAmount: PART } })).data.partnerOrderId,
    ),
  },
  'withdraws money': {
    calls: [run('withdrawal-otp-notification-service-config'), run('wallet-withdrawal', 'PAYWF')],
    about: 'wallet',
    by: BUYERS,
    read: page => {
      const { _id: toAccountId, accountNumber, bankCode } = bankAccounts(platform.world).find(a => a.organization === own('divya')._id)!;
      const to = { toAccountId, accountNumber, bankCode };
      return () => page.money('withdrawal-otp-notification-service-config', PART, run('wallet-withdrawal', 'PAYWF'), to);
    },
  },
  'adds money': {
    calls: [run('upi-collect-request', 'PAYWF')],
    about: 'wallet',
    part: 'top-up',
    by: BUYERS,
    read: page => async () => () => page.ask(run('upi-collect-request', 'PAYWF'), { input: { upi: 'divya@upi', amount: PART } }),
  },
  'asks for a loan': {
    calls: [run('vemo-tf-create-loan-request')],
    about: 'line',
    part: 'loan',
    by: SIGNER,
    read: page => async () => () =>
      page.ask(run('vemo-tf-create-loan-request'), { loanData: { loanAmount: 10_000, tenureDays: 60, loanProductId: 401 } }),
  },
  'applies for more credit': {
    calls: [run('vemo-pg-program-approve')],
    about: 'line',
    by: SIGNER,
    before: () => void (creditLineOf(platform.world, own('divya')._id)!.pgStatus = 'REJECTED'),
    read: page => async () => () => page.ask(run('vemo-pg-program-approve'), { input: {} }),
  },
  'signs the agreement': {
    calls: ['POST PARTNER/signatures/:document'],
    about: 'line',
    part: 'agreement',
    by: SIGNER,
    before: () => void (creditLineOf(platform.world, own('divya')._id)!.agreement!.status = 'REQUESTED'),
    isAlone: true,
    read: page => {
      const { documentId, ...paper } = creditLineOf(platform.world, own('divya')._id)!.agreement!;
      Object.assign(paper, { expiry: platform.world.day(5) });
      return async () => () => page.ask(`POST PARTNER/signatures/${documentId}`, { outcome: 'success' });
    },
  },
  'adds a bank account': {
    calls: ['POST ACC/bank-accounts'],
    about: 'order',
    part: 'accounts',
    by: SELLERS,
    read: page => async () => () => page.ask('POST ACC/bank-accounts', NEW_ACCOUNT),
  },
  'adds a bank account to the wallet': {
    calls: ['POST PAY/:realm/:user/bank-accounts'],
    about: 'wallet',
    part: 'accounts',
    by: BUYERS,
    read: page => async () => () => page.ask('POST PAY/:realm/:user/bank-accounts', NEW_ACCOUNT),
  },
  'changes the account to which money is withdrawn': {
    calls: ['PATCH ACC/bank-accounts'],
    about: 'wallet',
    part: 'accounts',
    by: BUYERS,
    read: page => changesAccount(page, 'divya'),
  },
  'confirms the phone of the wallet': {
    calls: [run('verify-transaction-phone', 'PAYWF')],
    about: 'wallet',
    part: 'phone',
    by: SIGNER,
    before: () => void (own('divya').organization_transaction_phone_number = undefined),
    read: page => async () => {
      const { phone_number, ext: extension } = accountOf(platform.world, 'divya').user_phone_number!;
      await page.ask('POST ACC/otp/send-otp-through-sms?actionType=login', { phone_number, extension });
      const input = { extension, delivered_to: `${extension}${phone_number}`, input_otp: FOUR_DIGITS, country: 'IN' };
      return () => page.ask(run('verify-transaction-phone', 'PAYWF'), { input });
    },
    isAlone: true,
  },
  'removes a colleague': {
    calls: ['DELETE ACC/onboard-business-users/:id'],
    about: 'people',
    part: 'people',
    by: SELLERS,
    before: () => {
      const { _id: toUser, organizations: works, user_email } = accountOf(platform.world, 'anila');
      works.push(own('venkat')._id);
      const asked = { organization: own('venkat')._id, toUser, name: 'A', email: user_email.email, created_at: '' };
      invitedUsers(platform.world).add({ _id: 'invited', ...asked });
    },
    read: page => async () => () => page.ask('DELETE ACC/onboard-business-users/invited'),
  },
  'joins a business': {
    calls: ['POST ACC/user/invitations/:organization'],
    about: 'people',
    part: 'joining',
    by: ['suresh', 'suresh'],
    before: () => {
      const asked = { organization: own('venkat')._id, name: 'S', created_at: '' };
      invitedUsers(platform.world).add({ ...asked, email: accountOf(platform.world, 'suresh').user_email.email });
    },
    read: page => async () => () => page.ask(`POST ACC/user/invitations/${own('venkat')._id}`, { isAccepted: true }),
    isAlone: true,
  },
  'asks for money for a purchase': {
    calls: ['POST NET/finance-requests'],
    about: 'purchase',
    by: ['nurul', 'nurul'],
    read: page => async () => () => page.ask('POST NET/finance-requests', { ...asked(), requestedAmount: 4000 }),
  },
  'changes what they have asked for': {
    calls: ['PATCH NET/finance-requests/:id'],
    about: 'purchase',
    by: ['nurul', 'nurul'],
    read: page => async () => () => page.ask(`PATCH NET/finance-requests/${asked()._id}`, { ...asked(), requestedAmount: 5000 }),
  },
  'applies for credit abroad': {
    calls: ['POST PARTNER/funding'],
    about: 'purchase',
    part: 'line',
    by: ['nurul', 'nurul'],
    isAlone: true,
    read: page => async () => () => page.ask('POST PARTNER/funding', { isSent: true }),
  },
  'orders what was offered': {
    calls: ['POST OMS/order'],
    about: 'market',
    by: BUYERS,
    before: () => {
      const [offer] = answers(platform.world).filter(a => a.kind === 'proposal' && !!a.rate);
      answers(platform.world).add({ ...offer, _id: 'offer', organization: own('venkat')._id, to: own('divya')._id, status: 'Accepted' });
    },
    read: page => async () => {
      const items = [{ item_name: 'Basmati rice', quantity: 2, rate: 45_000, amount: 90_000 }];
      const deal = { ref_org_id: own('venkat')._id, currency_code: 'INR', grand_total: 90_000, items };
      return () => page.ask('POST OMS/order', { ...deal, quotation: { quotation_id: 'offer' } });
    },
  },
  'places an order': {
    calls: [run('vemo-create-order')],
    about: 'market',
    by: BUYERS,
    read: page => async () => {
      await page.orderCode('Order Initiation', '');
      const goods = [{ itemName: 'Basmati rice', quantity: 2, unitCode: 'MT', rate: 45_000, amount: 90_000 }];
      const deal = { tradeType: 'Buy', organization_id: own('venkat')._id, currencyCode: 'INR', grandTotal: 90_000, itemDocuments: goods };
      return () => page.ask(run('vemo-create-order'), { input: { ...deal, otp: FOUR_DIGITS, readFor: page.readFor } });
    },
  },
};

/** Whatever else is asked of an area that has to do with money. */
const TOUCHES_MONEY =
  /from '\.\.\/(ledger|gateway|debts|guarantee|heard|seeds\/(payments|bank-accounts|wallets|drawings|trade-loans|credit-lines|amendments))'/;
const OTHERS = `
  PATCH ACC/organization/:organization/:profile, PATCH ACC/user/:id, PATCH KYC/realm/:realm/user/:user/crif/credit-reports,
  PATCH NET/kyc-request/bank-statement-action, PATCH NET/legal-entity-type, PATCH NET/sn-org-profile/:id,
  PATCH NET/sn-org-profile/crif-status/:id, PATCH OMS/payment-received/:id, PATCH OMS/shipment/documents/:id,
  POST ACC/auth/generate-otp/:channel, POST ACC/auth/otp-login/:channel, POST ACC/client-logs, POST ACC/consents,
  POST ACC/consents/status, POST ACC/onboard-business-users/invite,
  POST ACC/onboard-business-users/make-user-primary/:organization/:user, POST ACC/organization,
  POST ACC/organization/copy-organization/:id, POST ACC/organization/existing-organizations, POST ACC/otp/send-otp-through-sms,
  POST ACC/user/fcm-token, POST ACC/user/find-by-email, POST ACC/user/save-user-device, POST ACC/user/sessions,
  POST KYC/realm/:realm/user/:user/crif/credit-report-answers, POST KYC/realm/:realm/user/:user/crif/credit-reports,
  POST KYC/realm/:realm/user/:user/karza/pan/validate-pan, POST KYC/realm/:realm/user/:user/kyc/statuses,
  POST LOAN/loan-request/loanStatusAndCount, POST NET/dynamic-forms/booking-payments/:id,
  POST NET/dynamic-forms/freight-call-backs/:id, POST NET/dynamic-forms/freight-enquiries, POST NET/sn-org-profile,
  POST OMS/businesses, POST OMS/coupons/checks, POST OMS/order/documents/:id, POST OMS/order/due-amount-acknowledgements,
  POST OMS/order/reminders, POST OMS/payment-requests/details, POST OMS/payment-requests/list, POST PARTNER/identity/:director,
  POST PARTNER/loan-sdk/:loan, POST PARTNER/trades, POST PARTNER/video-check/:paper, POST PAY/:realm/:user/bank-accounts/checks,
  POST PAY/:realm/:user/bank-accounts/history, POST PAY/:realm/:user/upi-addresses/checks,
  POST RZP/tqpay/api/v1/bnpl/razorpay/transaction/repayments/action/success, POST VAN/:realm/:user/accounts,
  child-loan-products-v2, contract-transaction-history, create-loan-additional-info, fetch-documents-to-recollect, get-all-loans,
  get-loan, get-loan-and-contract-details-by-contractId-v2, get-loan-details-by-id-v2, get-multi-loc-loan-details-v2,
  get-my-matrix-credentials, get-razorpay-payment-methods-and-limits, lender-document-recollection-tasks, loan-repayment-account,
  loan-scan-eligibility-ticket-creation, loan-send-event-to-state-machine, loan-summary, lsp-create-loan-agreement,
  lsp-get-loan-agreement-document-url, lsp-retrigger-loan-agreement, lsp-retrigger-user-lender-mandate,
  lsp-user-lender-mandate-get-v2, lsp-user-lender-mandate-save, lsp-user-lender-mandate-update, pg-products-fetch-apply,
  recollect-get-loan-details-by-id, recollect-get-video-kyc-url, recollect-tasks-submit, search-loan-actions, upi-collect-status,
  validate-and-reconcile-loan-due, vemo-claim-realm-data, vemo-download-kfs-document, verify-user-phone,
  zoltra-one-fetch-transaction-details-v2, zoltra-one-loan-repayment-details
`
  .trim()
  .split(/,\s+/);

/** The world in which each of them begins. */
let seeded: World;
let money: ReturnType<typeof stateOf>;
beforeAll(() => {
  platform.dev.reset(START);
  const { world } = platform;
  world.isStill = true;
  world.fill();
  newUser(world, 'clerk@demo.test', {
    organizations: [own('venkat')._id],
    default_realm_identifier: own('venkat').realm_identifier!,
    user_kyc_status: 'Approved',
    user_phone_number: { phone_number: '9000000999', country: 'IN', ext: '91' },
    first_name: [{ description: 'Chandra' }],
    last_name: [{ description: 'Babu' }],
  });
  creditLineOf(world, own('divya')._id)!.limit = 9_000_000;
  const { buyer, seller } = order();
  bankAccounts(world).add({
    ...bankAccounts(world).all()[0],
    _id: '7099',
    id: 7099,
    organization: seller,
    accountNumber: '5501234567',
  });
  for (const amount of [PART, 700])
    addPayment(world, {
      order: '5006',
      payer: buyer,
      receiver: seller,
      by: seller,
      way: 'wallet',
      amount,
      currencyCode: 'INR',
      paymentModeName: 'Wallet',
      status: 'Requested',
    });
  offerLoan(world, Object.assign(order(), { requestPaymentGuarentee: true }));
  seeded = world;
  money = stateOf(world);
});

/** Money goes nowhere but to the accounts that were read. */
function accountsOf(world: World): () => void {
  const { seller } = order();
  const written = ({ bankCode, accountNumber }: Pick<BankAccountRow, 'bankCode' | 'accountNumber'>) => `${bankCode} ${accountNumber}`;
  const read = new Map(bankAccounts(world).all().map(account => [account._id, written(account)])); // prettier-ignore
  const paidOn = written(lenderPays(world, seller)!);
  const known = new Set(payments(world).all());
  return () => {
    for (const payment of payments(world).filter(one => !known.has(one))) {
      known.add(payment);
      const { account, accountInFull, receiver } = payment;
      if (account) same(written(bankAccounts(world).need(account)), read.get(account), 'where money is withdrawn to');
      if (accountInFull && receiver === seller) same(accountInFull, paidOn, 'where the seller is paid');
    }
  };
}

/** A world in which all of these can be done. It gives what looks after its money. */
function begin(...deeds: Deed[]): () => void {
  const world = new World(START, seeded);
  world.isStill = true;
  platform.world = world;
  for (const before of new Set(deeds.map(deed => deed.before))) before?.();
  const checks = [booksOf(world, money), accountsOf(world)];
  return () => checks.forEach(check => check());
}
async function open({ about, by }: Deed, who: 0 | 1): Promise<Page> {
  const page = new Page(by[who]);
  await page.ask(PAGES[about]);
  return page;
}
const wait = (seconds: number) => platform.dev.clock({ by: seconds });
const refusalOf = (answer: Promise<Answer>): Promise<string> => answer.then(() => '', (refusal: Error) => refusal.message); // prettier-ignore
const MONEY_TABLES = [
  payments,
  orders,
  drawings,
  tradeLoans,
  serviceRequests,
  bankAccounts,
  amendments,
  creditLines,
  financeRequests,
  users,
];
const state = () => JSON.stringify(MONEY_TABLES.map(rows => rows(platform.world).all()));

it('knows each call that binds somebody or moves money', async () => {
  const calls = new Set(Object.values(DEEDS).flatMap(deed => deed.calls));
  const folder = new URL('./areas/', import.meta.url);
  const found: string[] = [];
  for (const file of readdirSync(folder)) {
    if (!TOUCHES_MONEY.test(readFileSync(new URL(file, folder), 'utf8'))) continue;
    const { default: area } = (await import(new URL(file, folder).href)) as { default: Area };
    found.push(...Object.keys(area).filter(route => !route.startsWith('GET ')));
  }
  const others = found.filter(route => !calls.has(route)).map(route => route.replace(/^.*\/run\//, ''));
  expect(others.sort(), 'A new one belongs into DEEDS').toEqual(OTHERS.sort());
  expect([...calls].filter(route => !found.includes(route))).toEqual([]);
});

it.each(Object.entries(DEEDS))('whoever %s does so once, and hears so, though the answer got lost', async (_, deed) => {
  const check = begin(deed);
  const page = await open(deed, 0);
  const send = await deed.read(page)();
  const first = await send();
  const before = state();
  const second = await page.again();
  expect([second, state() === before]).toEqual([first, true]);
  check();
});

/** Somebody has a page open, somebody else does something, and the first one goes on, twice. What is wrong with that, if anything. */
async function play(name: string, otherName: string): Promise<string | undefined> {
  const [one, other] = [DEEDS[name], DEEDS[otherName]];
  const check = begin(one, other);
  const page = await open(one, 0);
  const act = one.read(page);
  wait(60);
  const colleague = await open(other, 1);
  const story = [`${page.account} opens a page`];
  const tell = (who: Page, what: string, refusal: string) => void story.push(`${who.account} ${what}${refusal && ` (${refusal})`}`);
  try {
    const refusal = await refusalOf(
      other
        .read(colleague)()
        .then(send => send()),
    );
    tell(colleague, otherName, refusal);
    check();
    // One of them can't be done where the other one can.
    if (refusal) return undefined;
    wait(60);
    const isNews = one.part === other.part;
    const before = one.isAlone && isNews && state();
    const said = await refusalOf(act().then(send => send()));
    tell(page, name, said);
    if (!said) check();
    if (before) same(state(), before, 'what was done twice');
    else if (isNews) told(said, colleague, page);
    wait(60);
    tell(page, name, await refusalOf(act().then(send => send())));
    wait(60);
    check();
  } catch (failure) {
    return `${name} < ${otherName}: ${story.join(', ')}: ${String((failure as Error).message).slice(0, 300)}`;
  }
  return undefined;
}
/** Who has done what, and that nothing else was done: a colleague by their own name, the other side by that of its business. */
function told(refusal: string, { account }: Page, reader: Page): void {
  const isColleague = own(account) === own(reader.account);
  const name = isColleague ? fullName(accountOf(platform.world, account)) : own(account).organization_name;
  const [, said = ''] = new RegExp(`^409 (${name} .*\\.) ${LOOK}$`).exec(refusal) ?? [];
  if (!said) expect(refusal).toContain(`${name} …`);
  for (const text of [said, LOOK]) if (inLanguage(text, 'hi') === text) expect(text).toBe('in Hindi');
}

it('whoever goes on with a page hears first who has done what since, and no money gets lost', { timeout: 300_000 }, async () => {
  const names = Object.keys(DEEDS);
  const pairs = names.flatMap(one => names.filter(other => DEEDS[one].about === DEEDS[other].about).map(other => [one, other]));
  const chosen = process.env['PAIR'] ? [process.env['PAIR'].split(' < ')] : pairs;
  const faults: string[] = [];
  for (const [one, other] of chosen) faults.push(...[(await play(one, other)) ?? []].flat());
  expect(faults, 'each can be played alone: PAIR="… < …" npm test -- platform/every-deed.test.ts').toEqual([]);
  expect(platform.unserved).toEqual([]);
});

it('whoever has lost an answer hears what became of it whichever other way they go', { timeout: 300_000 }, async () => {
  const faults: string[] = [];
  for (const [name, deed] of Object.entries(DEEDS))
    for (const [otherName, other] of Object.entries(DEEDS)) {
      if (deed.about !== other.about || deed.part !== other.part || deed.by[0] !== other.by[0] || deed.isAlone) continue;
      begin(deed, other);
      const page = await open(deed, 0);
      const act = other.read(page);
      page.names('first');
      // One of them can't be done where the other one can.
      if (
        await refusalOf(
          deed
            .read(page)()
            .then(send => send()),
        )
      )
        continue;
      // At a checkout it is the payment of which its user knows.
      const lost = ['first', payments(platform.world).all().at(-1)!._id];
      // The app looks through its lists by itself.
      await page.ask(PAGES[deed.about]);
      wait(60);
      const go = (sent: string) => {
        page.names(sent, ...lost);
        return refusalOf(act().then(again => again()));
      };
      const said = await go('second');
      if (!said.endsWith(LOOK)) faults.push(`${name}, then ${otherName}: ${said}`);
      wait(60);
      if ((await go('third')).endsWith(LOOK)) faults.push(`${name}, then ${otherName}: said twice`);
    }
  expect(faults).toEqual([]);
});

it('whoever has lost an answer hears what became of it also after a colleague has used their phone', async () => {
  begin();
  const [page, colleague] = [new Page('divya'), new Page('arun')];
  const record = (by: Page, amount: number) =>
    refusalOf(by.ask('POST OMS/payment-made', { orderId: '5006', amount, paymentDate: new Date(platform.world.now()) }));
  page.names('first');
  expect(await record(page, 100)).toBe('');
  wait(60);
  await colleague.ask(PAGES.order);
  colleague.names('second', 'first');
  expect(await record(colleague, 200)).toBe('');
  wait(60);
  await page.ask(PAGES.order);
  page.names('third', 'first');
  expect(await record(page, 300)).toContain('Divya Raghunathan (divya@palardryfruit.test) has recorded a payment for ZG-5006.');
});

it('what somebody does again and again hides nothing of what others have done', async () => {
  begin();
  const page = new Page('divya');
  await page.ask(PAGES.order);
  wait(60);
  const tell = (account: string, done: string) =>
    spread(platform.world, { order: '5006' }, done, { user: accountOf(platform.world, account)._id, organization: own(account)._id });
  tell('arun', 'has paid INR 500.00 for');
  for (let times = 0; times < 5; times++) tell('venkat', 'has recorded a payment for');
  await expect(page.ask('POST OMS/payment-made', { orderId: '5006', amount: PART })).rejects.toThrow(
    'Arun Prakash (arun@palardryfruit.test) has paid INR 500.00 for',
  );
});

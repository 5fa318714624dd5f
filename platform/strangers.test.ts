import { readdirSync } from 'node:fs';
import { io } from 'socket.io-client';
import { describe, expect, it, vi } from 'vitest';
import { INDIA } from '@app/core/ids';
import { environment } from '@env';
import { type Area, type Call, type Handler, isOpen, run } from './area';
import { newToken } from './callers';
import { FOUR_DIGITS, KNOWN_IEC, SIX_DIGITS } from './codes';
import { gatewayIds } from './gateway';
import { spread } from './heard';
import { tellInvitedBy, viewInvitations } from './invitations';
import { calledFor, isHiddenFrom } from './partners';
import { addPayment, type NewPayment } from './ledger';
import { tellLeftOpen } from './left-open';
import { type AmendmentRow, amendments } from './seeds/amendments';
import { answers } from './seeds/answers';
import { bankAccounts } from './seeds/bank-accounts';
import { connections } from './seeds/connections';
import { creditLineOf } from './seeds/credit-lines';
import { directors } from './seeds/directors';
import { lenderPays } from './seeds/drawings';
import { SAMPLE_PDF } from './seeds/files';
import { financeRequests } from './seeds/finance-requests';
import { invitedUsers } from './seeds/invited-users';
import { items } from './seeds/items';
import { legalTypes } from './seeds/legal-types';
import { orders, partiesOf } from './seeds/orders';
import { inLanguage } from './seeds/notice-words';
import { messages } from './seeds/messages';
import { notices } from './seeds/notices';
import { type PaymentRow, payments } from './seeds/payments';
import { comments, posts } from './seeds/posts';
import { organizationOf, organizations } from './seeds/organizations';
import { newUser, users } from './seeds/people';
import { countryOf } from './seeds/places';
import { requirements } from './seeds/requirements';
import { rooms } from './seeds/rooms';
import { quotes, serviceRequests } from './seeds/service-requests';
import { FREIGHT, services, vendors } from './seeds/trade-services';
import type { Platform } from './server';
import { type Row, rowsOf, Table } from './world';
import { type Answer, as, platform } from './test-platform';

/** Meena's business, whose records Jonas has nothing to do with. */
const of = (account: string) => platform.dev.account(account);
/** What stands behind the name of an account's business for whoever knows another one of that name. */
const numberOf = (account: string) => `#${Number(of(account).organization!.reference_id.slice(2))}`;
const own = <T extends object>(rows: T[], test: (row: T) => boolean): T & { _id: string } => rows.find(test) as T & { _id: string };
const kaveri = () => of('meena').organization!._id;
const order = () => own(orders(platform.world).all(), o => o.seller === kaveri());
const requirement = () => own(requirements(platform.world).all(), r => r.organization === kaveri());
const room = () => own(rooms(platform.world).all(), r => r.organizations[0] === kaveri());

describe('a stranger may not', () => {
  it.each<[string, () => string, (() => object)?]>([
    ['read an order', () => `GET OMS/order/sale-orders/${order()._id}2`],
    ['read the documents of an order', () => `GET OMS/order/documents/${order()._id}`],
    ['print an order', () => `GET OMS/order/pdf-files/${order()._id}`],
    ['read a change of an order', () => `GET OMS/order/amendment-records/${amendmentOf(platform)._id}`],
    ['read the payments of an order', () => `GET OMS/payment-received?orderId=${order()._id}`],
    ['acknowledge a due', () => 'POST OMS/order/due-amount-acknowledgements', () => ({ orderId: order()._id })],
    ['read the desk of a requirement', () => `GET NET/sn-requirements/get-my-requirement/${requirement()._id}`],
    ['close a requirement', () => `PATCH NET/sn-requirements/close/${requirement()._id}`],
    ['invite to a requirement', () => 'POST NET/sn-requirements/invitations', () => ({ requirement_id: requirement()._id })],
    ['read a chat', () => `GET NET/message/get-messages/${room()._id}`],
    ['see who chats', () => `GET NET/room/room-detail/${room()._id}`],
    ['read a whole organisation', () => `GET ACC/organization/${kaveri()}/self`],
    ['change an organisation', () => `PATCH ACC/organization/${kaveri()}/${of('meena').profile!._id}`, () => ({})],
    ['change a business page', () => `PATCH NET/sn-org-profile/${of('meena').profile!._id}`, () => ({ about_us: 'Ours' })],
    ['read the check of a business', () => `GET NET/org-verifications/payment/${kaveri()}`],
    ['find the account manager', () => `GET ACC/account-managers/${kaveri()}`],
    ['remove a director', () => `DELETE ACC/onboard-business-users/${directorOf(kaveri())._id}`],
    ['become primary', () => `POST ACC/onboard-business-users/make-user-primary/${kaveri()}/${of('jonas').user._id}`],
    ['prove an identity', () => `POST PARTNER/identity/${directorOf(of('nurul').organization!._id)._id}`, () => ({ status: 'Approved' })],
    ['read a freight request', () => `GET NET/dynamic-forms/service-requests/${ownOf('service-request')}`],
    ['read an offer', () => `GET NET/sn-sales-documents/quotations/${offer()}`],
    ['decide on an offer', () => `PATCH NET/sn-sales-documents/status/${offer()}`, () => ({ status: 'Accepted' })],
    ['take a product off the market', () => `DELETE NET/sn-items/${ownOf('item')}`],
    ['read a bank account', () => `GET ACC/bank-accounts/${ownOf('bank-account')}`],
    ['read what a business owes', () => `GET OMS/order/organization/${kaveri()}/kpi`],
    ['read its credit line', () => `GET NET/sn-org-profile/get-pg-details/${of('meena').profile!._id}`],
    ['read a loan', () => 'GET LOAN/loan-request/:realm/:user/1?loanId=3107'],
    ['join a business that has not asked', () => `POST ACC/user/invitations/${kaveri()}`, () => ({ isAccepted: true })],
    ['hand in a bank statement', () => `POST PARTNER/statement/${kaveri()}`, () => ({ status: 'ACCEPTED' })],
  ])('%s', async (_, call, body) => {
    await expect(as('jonas', call(), body?.())).rejects.toThrow(/40[0-9]|not|Only|own/);
    expect(platform.unserved).toEqual([]);
  });
});
it('whoever has no business hears of no payment, though one side of it has none here either', async () => {
  const { _id: id, payer } = own(payments(platform.world).all(), p => p.status === 'Requested' && !p.receiver);
  const accessToken = newToken(platform.world, newUser(platform.world, 'nobody@demo.test'));
  const ask = (call: string, body?: object) =>
    platform.dev.asPartner('jonas', call, body, { authorization: `Bearer ${accessToken}`, 'x-window-id': 'w' });
  await ask('GET OMS/coupons');
  platform.dev.clock({ by: 60 });
  spread(platform.world, payments(platform.world).need(id), 'has paid a request for', { organization: payer });
  const refusal = await ask('PATCH OMS/payment-requests', { id, status: 'Declined' }).then(String, String);
  expect(refusal).not.toContain(organizations(platform.world).need(payer).organization_name);
});

/** The first record of a kind that is Meena's. */
const ownOf = (kind: string) =>
  own(rowsOf(platform.world, kind).all() as { organization?: string }[], r => r.organization === kaveri())._id;
const offer = () => own(answers(platform.world).all(), a => a.status === 'Open' && a.to === kaveri())._id;
const directorOf = (organization: string) => own(directors(platform.world).all(), d => d.organization === organization);
const amendmentOf = ({ world }: Platform): AmendmentRow =>
  amendments(world).find(
    a => ![orders(world).need(a.order).buyer, orders(world).need(a.order).seller].includes(of('jonas').organization!._id),
  )!;

/** Sends somebody an order over ten rupees. */
async function sendOrder(account: string, to: string, more: object): Promise<void> {
  const { user } = of(account);
  const code = { actionType: 'Order Initiation', orderId: '', deliveredTo: user.user_email.email };
  await as(account, 'POST OMS/otp/create-otp', code);
  const itemDocuments = [{ itemName: 'Pepper', quantity: 1, rate: 10, amount: 10, unitCode: 'KG' }];
  const input = { organization_id: to, tradeType: 'Buy', grandTotal: 10, currencyCode: 'INR', otp: FOUR_DIGITS, itemDocuments, ...more };
  await as(account, run('vemo-create-order'), { input });
}

it('an order for one business ends no offer to another', async () => {
  const offered = own(answers(platform.world).all(), a => a.status === 'Open' && a.to === kaveri());
  const writer = own(users(platform.world).all(), u => u.organizations.includes(offered.organization));
  const elsewhere = sendOrder(writer.user_email.email, of('my-new').organization!._id, { proposal_id: offered._id });
  await expect(elsewhere).rejects.toThrow('between two other businesses');
  expect(offered.status).toBe('Open');
});

it('how much credit a business has left is not found out by offering it guaranteed orders', async () => {
  const guaranteed = { tradeType: 'Sell', requestPaymentGuarentee: true, paymentDueDate: platform.world.day(20) };
  const goods = (rate: number) => ({ grandTotal: rate, itemDocuments: [{ itemName: 'Pepper', quantity: 1, rate, amount: rate }] });
  for (const sum of [1, 1e10]) await sendOrder('jonas', of('divya').organization!._id, { ...guaranteed, ...goods(sum) });
  const { _id } = orders(platform.world).all().at(-1)!;
  await as('divya', 'POST PARTNER/transactions/code', { orderId: _id });
  const yes = { orderId: _id, otp: FOUR_DIGITS, isLoanAgreed: true };
  await expect(as('divya', 'POST PARTNER/transactions/consent', yes)).rejects.toThrow('limit is too low');
});

it('nobody lets the lender of one business pay another one of theirs', async () => {
  const { user, organization } = of('arun');
  await as('arun', 'POST ACC/organization', {
    organization_name: 'Arun Prakash',
    organization_country: organization!.organization_country,
  });
  const use = (id: string) => (user.default_realm_identifier = organizations(platform.world).need(id).realm_identifier);
  const [palar, own] = user.organizations;
  const guaranteed = { requestPaymentGuarentee: true, paymentDueDate: platform.world.day(2), input: { approval_status: 'Approved' } };
  use(own);
  await sendOrder('arun', palar, { ...guaranteed, tradeType: 'Sell' });
  const { _id: orderId } = orders(platform.world).all().at(-1)!;
  use(palar);
  await as('arun', 'POST PARTNER/transactions/code', { orderId });
  const agree = (account: string) => as(account, 'POST PARTNER/transactions/consent', { orderId, otp: FOUR_DIGITS, isLoanAgreed: true });
  await expect(agree('arun')).rejects.toThrow('Somebody else has to agree');
  await expect(sendOrder('arun', own, guaranteed)).rejects.toThrow('Somebody else has to agree');
  // Nor do they by another account of theirs, whose codes come on the same phone.
  const seller = of('anila');
  seller.user.proven_phone = of('divya').user.proven_phone = '+919000000777';
  await expect(sendOrder('divya', seller.organization!._id, guaranteed)).rejects.toThrow('Somebody else has to agree');
  // Be it only those of its wallet.
  const phone = { phone_number: '9000000777', ext: '91', country: 'IN', verification: true };
  Object.assign(seller.organization!, { organization_transaction_phone_number: phone });
  seller.user.proven_phone = undefined;
  await expect(sendOrder('divya', seller.organization!._id, guaranteed)).rejects.toThrow('Somebody else has to agree');
  await as('divya', 'POST PARTNER/transactions/code', { orderId });
  await agree('divya');
});

it('nobody says yes for the one side of an order to what they want for the other', async () => {
  const { user, organization } = of('arun');
  const order = orders(platform.world).need('5006');
  const work = (id: string) => {
    user.organizations = [...new Set([...user.organizations, id])];
    user.default_realm_identifier = organizations(platform.world).need(id).realm_identifier;
  };
  const change = async (side: 'purchase' | 'sales', id: string, status: string, actionType: string) => {
    await as('arun', 'POST OMS/otp/create-otp', { actionType, orderId: id.slice(0, -1), deliveredTo: user.user_email.email });
    return as('arun', run(`vemo-update-${side}-document-status`), { id, status, otp: FOUR_DIGITS });
  };
  // He would end what the seller is still owed,
  work(order.seller);
  await expect(change('sales', '50062', 'Initialized', 'Closure Initiation')).rejects.toThrow('Somebody else has to decide');
  // be it that the buyer says to have paid it,
  await as('divya', 'POST OMS/payment-made', { orderId: 5006, amount: order.grandTotal, paymentDate: '2026-11-19' });
  await expect(change('sales', '50062', 'Initialized', 'Closure Initiation')).rejects.toThrow('Somebody else has to decide');
  // or let one of the two owe the other, whichever side of an order he takes.
  await expect(sendOrder('arun', organization!._id, { tradeType: 'Buy' })).rejects.toThrow('Somebody else in your business');
  const proposal = answers(platform.world).find(a => a.kind === 'proposal' && a.status === 'Open')!;
  Object.assign(proposal, { organization: organization!._id, to: order.seller });
  const accept = as('arun', `PATCH NET/sn-sales-documents/status/${proposal._id}`, { status: 'Accepted', reject_all: true });
  await expect(accept).rejects.toThrow('Somebody else in your business');
  // He reads so before he has written the whole order.
  proposal.status = 'Accepted';
  await expect(as('arun', `GET NET/sn-sales-documents/order-prefills/${proposal._id}`)).rejects.toThrow('Somebody else in your business');
  const { data: sellers } = await as('arun', 'GET OMS/businesses/vendors?pageSize=100');
  const { data: buyers } = await as('arun', 'GET OMS/businesses/customers?limit=-1');
  const ofBoth = [...sellers, ...buyers].filter(({ is_of_both }: Answer) => is_of_both);
  expect(ofBoth.map(({ business_name }: Answer) => business_name)).toEqual([organization!.organization_name]);
  await sendOrder('venkat', organization!._id, { tradeType: 'Sell' });
  const { _id } = orders(platform.world).all().at(-1)!;
  work(organization!._id);
  await expect(change('purchase', `${_id}1`, 'Accepted', 'Order Approved')).rejects.toThrow('Somebody else has to decide');
  await change('purchase', `${_id}1`, 'Rejected', '');
});

it.each<[string, string, object]>([
  ['a change', 'POST PARTNER/transactions/consent', { orderId: 5001 }],
  ['what is added to its price', 'POST PARTNER/transactions/consent', { orderId: 50014 }],
  ['that its goods have come', 'POST OMS/delivery-notes', { id: 5001, otp: FOUR_DIGITS }],
])('nobody of the seller says yes for the buyer of an order to %s', async (_, call, sent) => {
  const { user } = of('karthik');
  const { _id, realm_identifier } = of('omar').organization!;
  Object.assign(user, { organizations: [...user.organizations, _id], default_realm_identifier: realm_identifier });
  const deliveredTo = user.user_email.email;
  await as('karthik', 'POST OMS/otp/create-otp', { actionType: 'Delivery', orderId: 5001, deliveredTo });
  await expect(as('karthik', call, { ...sent, deliveredTo })).rejects.toThrow('Somebody else has to decide');
});

it('a stranger who takes the name of a partner that somebody has only entered has a number, and the partner has none', async () => {
  const phone = { phone_number: '9777777777', phone_ext: '91', phone_country: 'IN' };
  const data = { organization_name: 'Periyar Looms', organization_country: INDIA, email_id: 'a@looms.test', ...phone, trade_type: 'Buy' };
  const { org_data } = (await as('omar', 'POST OMS/businesses', { data })).data;
  const { organization, profile } = of('jonas');
  const change = { organization: { organization_name: 'Periyar Looms' } };
  await as('jonas', `PATCH ACC/organization/${organization!._id}/${profile!._id}`, change);
  const called = (id: string) => calledFor(platform.world, of('omar').organization!._id, id);
  expect(called(organization!._id)).toMatch(/^Periyar Looms #\d+$/);
  // Also once they have an order with the stranger.
  await sendOrder('omar', organization!._id, {});
  expect([called(org_data._id), called(organization!._id)]).toEqual(['Periyar Looms', expect.stringContaining('#')]);
});

it('nobody lets a lender pay a business that they have entered as a stranger’s and claim later', async () => {
  const phone = { phone_number: '9777777777', extension: '91' };
  const entered = { organization_name: 'Looms', organization_country: INDIA, email_id: 'a@looms.test', phone_ext: '91', trade_type: 'Buy' };
  const { data } = await as('arun', 'POST OMS/businesses', { data: { ...entered, phone_number: phone.phone_number } });
  const { _id, realm_identifier: id } = organizations(platform.world).need(data.org_data._id);
  const consent = { requestPaymentGuarentee: true, paymentDueDate: platform.world.day(2), input: { approval_status: 'Approved' } };
  await sendOrder('arun', _id, consent);
  const { _id: orderId } = orders(platform.world).all().at(-1)!;
  await as('arun', 'POST ACC/otp/send-otp-through-sms?actionType=sign-up', phone);
  await as('arun', run('verify-user-phone'), { input: { phoneNumber: phone.phone_number, countryId: INDIA, otp: FOUR_DIGITS } });
  await as('arun', run('vemo-claim-realm-data'), { input: { mergeOrg: true, existing: { Realm: { id } } } });
  await as('arun', 'POST PARTNER/transactions/code', { orderId });
  const accept = as('arun', 'POST PARTNER/transactions/consent', { orderId, otp: FOUR_DIGITS });
  await expect(accept).rejects.toThrow('Whoever placed this order');
});

it('nobody praises a business of their own in the name of another one', async () => {
  const praise = { source_id: of('groups').user.organizations[1], review_rating: 5, review_comments: 'The best' };
  await expect(as('groups', 'POST NET/sn-reviews', praise)).rejects.toThrow('your own business');
});

it('neither side ends an enquiry behind the quotation that the other one goes by', async () => {
  const quotation = own(answers(platform.world).all(), a => a.kind === 'quotation' && a.status === 'Open');
  const decide = (organization: string, status: string) => {
    const writer = own(users(platform.world).all(), u => u.organizations.includes(organization));
    return as(writer.user_email.email, `PATCH NET/sn-sales-documents/status/${quotation.enquiry}`, { status });
  };
  for (const status of ['Accepted', 'Rejected']) await expect(decide(quotation.organization, status)).rejects.toThrow('no longer open');
  await expect(decide(quotation.to, 'Cancelled')).rejects.toThrow('no longer open');
});

describe('contacts and accounts', () => {
  it('of a business are known to its partners only', async () => {
    const accounts = async (account: string) =>
      (await as(account, 'POST PAY/:realm/:user/bank-accounts/history', { userId: of('anila').user.registry_user_id })).data.length;
    // Divya buys from Anila.
    expect([await accounts('anila'), await accounts('divya'), await accounts('jonas')]).toEqual([1, 1, 0]);

    const partner = async (account: string, businessMode: string) => {
      const { data } = await as(account, `GET OMS/businesses?businessMode=${businessMode}&search=Malabar&limit=1`);
      return data[0].organization_id.organization_phone_number?.phone_number;
    };
    expect(await partner('divya', 'connection')).toBeTruthy();
    expect(await partner('jonas', 'others')).toBeUndefined();
    const known = {
      data: { organization_id: of('anila').organization!._id, email_id: 'typed@jonas.test', phone_number: '1', trade_type: 'Buy' },
    };
    const { org_data } = (await as('jonas', 'POST OMS/businesses', known)).data;
    expect([org_data.organization_email.email, org_data.organization_phone_number.phone_number]).toEqual(['typed@jonas.test', '1']);
    // Nor does whoever is only connected have anything to pay there.
    const { _id: asked } = await as('jonas', `POST NET/sn-connections/${of('anila').profile!._id}`);
    await as('anila', `PATCH NET/sn-connections/${asked}`, {});
    expect(await accounts('jonas')).toBe(0);
  });

  it('of a business that a partner has only entered are not opened by others', async () => {
    const phone = { phone_number: '9777777777', phone_ext: '91', phone_country: 'IN' };
    const data = { organization_name: 'Periyar Looms', organization_country: INDIA, email_id: 'a@looms.test', ...phone, trade_type: 'Buy' };
    const { org_data } = (await as('omar', 'POST OMS/businesses', { data })).data;
    await expect(as('jonas', 'POST NET/contact-views', { to_org_id: org_data._id })).rejects.toThrow('404');
    // Nor does anybody read whose customers there are by going through the numbers.
    const { _id: id } = org_data;
    const known = { data: { organization_id: id, email_id: 'typed@jonas.test', phone_number: '1', trade_type: 'Buy' } };
    const { _id: item_id } = await as('jonas', 'POST NET/sn-items', { item_name: 'Pepper' });
    const calls: [string, object?][] = [
      [`GET NET/sn-org-profile/${id}`],
      [`GET ACC/organization/${id}/name`],
      [`POST NET/room/create-room/${id}`, {}],
      [`POST NET/sn-connections/${id}`, {}],
      ['POST OMS/businesses', known],
      ['POST NET/sn-sales-documents/enquiries', { item_id, ref_org_id: id, quantity: 1 }],
    ];
    for (const [call, body] of calls) await expect(as('jonas', call, body), call).rejects.toThrow(/404|does not exist/);
    await expect(sendOrder('jonas', id, {})).rejects.toThrow('Choose the business');
    await sendOrder('omar', id, {});
    expect((await as('omar', `GET NET/sn-org-profile/${id}`)).data.business_name).toBe(data.organization_name);
  });

  it('are not told to a seller by asking for their goods', async () => {
    const { _id: item_id } = await as('jonas', 'POST NET/sn-items', { item_name: 'Pepper' });
    await as('anila', 'POST NET/sn-sales-documents/enquiries', { item_id, quantity: 1 });
    const { registry_user_id: userId } = of('anila').user;
    expect((await as('jonas', 'POST PAY/:realm/:user/bank-accounts/history', { userId })).data).toEqual([]);
  });

  it('are not had by sending an order that nobody has accepted', async () => {
    const malabar = of('anila').organization!;
    await sendOrder('jonas', malabar._id, { tradeType: 'Buy' });
    // Nor by making an order of one's own question.
    const { _id: item_id } = own(items(platform.world).all(), i => i.organization === malabar._id && i.status === 'Active');
    const { _id: proposal_id } = await as('jonas', 'POST NET/sn-sales-documents/enquiries', { item_id, quantity: 1 });
    await sendOrder('jonas', malabar._id, { proposal_id });
    const { data: accounts } = await as('jonas', 'POST PAY/:realm/:user/bank-accounts/history', {
      userId: of('anila').user.registry_user_id,
    });
    expect(accounts).toEqual([]);
    await sendOrder('jonas', malabar._id, { tradeType: 'Sell' });
    const contacts = async (account: string) => {
      const { data: sellers } = await as(account, 'GET OMS/businesses/vendors?pageSize=100');
      const seller = own<Answer>(sellers, ({ vendor_organization_id: o }) => o._id === malabar._id)['vendor_organization_id'];
      return seller.organization_phone_number?.phone_number;
    };
    // Divya buys from Anila.
    expect([await contacts('jonas'), await contacts('divya')]).toEqual([undefined, malabar.organization_phone_number.phone_number]);
    const { data } = await as('jonas', 'GET OMS/order/get-order-list?limit=-1');
    const sold = own<Answer>(data, d => d.customerDetails.customerOrganizationId === malabar._id);
    expect(sold['customerDetails'].customerEmail).toBe('');
    await expect(as('jonas', `GET OMS/delivery-notes/${sold['orderId']}`)).rejects.toThrow('404');
  });

  it('are had no longer once their owner has taken back what they offered', async () => {
    const { _id: sn_requirement_id } = await as('jonas', 'POST NET/sn-requirements', {
      title: 'Tea',
      requirement_type: 'Buy',
      quantity: 5,
    });
    const accounts = async () =>
      (await as('jonas', 'POST PAY/:realm/:user/bank-accounts/history', { userId: of('anila').user.registry_user_id })).data
        .length as number;
    const isKnown = await accounts();
    const offer = { sn_requirement_id, quantity: 5, estimated_price: 3 };
    const { _id } = await as('anila', 'POST NET/sn-sales-documents/proposals', offer);
    expect([isKnown, await accounts()]).toEqual([0, 1]);
    await as('anila', `PATCH NET/sn-sales-documents/status/${_id}`, { status: 'Cancelled' });
    expect(await accounts()).toBe(0);
  });

  it('in a requirement are for who has answered it, or opened the contact', async () => {
    const wanted = own(requirements(platform.world).all(), r => r.organization === of('omar').organization!._id && r.status === 'Open');
    const phone = async (account: string) =>
      (await as(account, `GET NET/sn-requirements/details/${wanted._id}`)).data.contact_number?.phone_number;
    expect(await phone('omar')).toBeTruthy();
    expect(await phone('jonas')).toBeUndefined();
    await as('jonas', 'POST NET/contact-views', { to_org_id: wanted.organization });
    expect(await phone('jonas')).toBe(await phone('omar'));
    const feed = await fetch(`${platform.origin}/network/sn-requirements/feed`, { method: 'POST' });
    expect(await feed.text()).not.toContain(wanted.contact_number!.phone_number);

    await as('omar', 'POST NET/sn-requirements/invitations', { requirement_id: wanted._id, invitee_org_id: kaveri() });
    const isInvited = async (account: string) =>
      (await as(account, `GET NET/sn-requirements/related-businesses/${wanted._id}?limit=-1`)).data.some((b: Answer) => b.invited);
    expect([await isInvited('omar'), await isInvited('jonas')]).toEqual([true, false]);
  });
});

/** Whatever name a call reads of this, there stands the same id, or the one for that name, or what a form would have there. */
function naming(id: string | ((name: string) => string | undefined), more: Record<string, unknown> = {}): object {
  const read = (_: object, name: string | symbol): unknown => {
    if (typeof name === 'symbol' || ['then', 'toJSON', 'length'].includes(name)) return undefined;
    if (name in more) return more[name];
    if (/^(input|data|payload|body|profile|organization|quotation|loanData)$/.test(name)) return said;
    if (/(ids|orders|documents?|items|entries|ownerData|media)$/i.test(name)) return [said];
    if (/amount|total|quantity|rate|price/i.test(name)) return 1;
    if (/date/i.test(name)) return platform.world.day(9);
    return typeof id === 'string' ? id : id(name);
  };
  const said: object = new Proxy({}, { get: read });
  return said;
}
const tables = () => [...platform.world['tables'].entries()] as unknown as [string, Table<Row>][];
async function everyCall(): Promise<[string, Handler][]> {
  const folder = new URL('./areas/', import.meta.url);
  const areas = await Promise.all(readdirSync(folder).map(file => import(new URL(file, folder).href) as Promise<{ default: Area }>));
  return areas.flatMap(({ default: area }) => Object.entries(area));
}

/** Every call that there is, also one that is new tomorrow, made with the id of each record that the business has. */
it.each<[string, string | undefined]>([
  ['has only written to it', 'jonas'],
  ['deals with it', 'divya'],
  ['has no business yet', 'start'],
  ['is a guest', undefined],
])(
  'nobody who %s reads what is private of a business, or changes anything there, whatever they call',
  async (_, account) => {
    const { world, origin } = platform;
    world.fill();
    const { organization, profile, user } = of('anila');
    const { _id: business, realm_identifier, organization_email, organization_phone_number } = organization!;
    profile!.email_visibility = false;
    // Whoever answers a requirement may know whom to call.
    for (const row of requirements(world).filter(r => r.organization === business))
      Object.assign(row, { contact_number: undefined, contact_email: '' });
    const ids = [business, profile!._id, user._id, user.registry_user_id, realm_identifier];
    if (account === 'jonas') {
      const { _id: item_id } = own(items(world).all(), i => i.organization === business && i.status === 'Active');
      const { _id: proposal_id } = await as(account, 'POST NET/sn-sales-documents/enquiries', { item_id, quantity: 1 });
      await sendOrder(account, business, { tradeType: 'Sell' });
      await sendOrder(account, business, { proposal_id });
      const { _id: connection } = await as(account, `POST NET/sn-connections/${profile!._id}`);
      const sent = orders(world).all().slice(-2);
      ids.push(proposal_id, connection, ...sent.flatMap(o => [o._id, `${o._id}1`, `${o._id}2`]));
    }
    const stranger = account ? of(account) : undefined;
    const realm = stranger?.user.default_realm_identifier;
    const caller = stranger && { user: stranger.user, userId: stranger.user._id, organizationId: stranger.organization?._id, realm };
    const names = (said: string, owners: (string | undefined)[]) => owners.some(id => !!id && said.includes(id));
    const theirs = tables().flatMap(([kind, rows]) =>
      rows.all().flatMap(({ _id }) => {
        const said = JSON.stringify(rows.get(_id));
        // News of what the caller has asked for ends with it.
        const callers = [caller?.organizationId, caller?.userId, stranger?.organization?.organization_name];
        return names(said, [business, user._id]) && !names(said, callers) ? [{ kind, _id, said }] : [];
      }),
    );
    for (const kind of new Set(theirs.map(t => t.kind))) ids.push(...theirs.filter(t => t.kind === kind).slice(0, 1).map(t => t._id)); // prettier-ignore
    const accounts = bankAccounts(world).filter(a => a.organization === business).map(a => a.accountNumber); // prettier-ignore
    const contacts = [
      organization_email.email,
      organization_phone_number.phone_number,
      ...accounts,
      ...accounts.map(a => `•••• ${a.slice(-4)}`),
    ];
    const secrets = [user.user_email.email, ...(account === 'divya' ? [] : contacts)];

    const found = new Set<string>();
    for (const [route, handler] of await everyCall()) {
      // This is how a business opens a contact, as often as it may.
      if (route === 'POST NET/contact-views' || (!caller && !isOpen(handler))) continue;
      for (const id of ids)
        for (const status of ['Accepted', 'Cancelled']) {
          const body = naming(id, { status, action: status, otp: FOUR_DIGITS, limit: -1, skip: 0, search: '', since: undefined });
          const params = new Proxy({}, { get: () => id });
          const call = {
            platform,
            world,
            origin,
            params,
            query: body,
            body,
            files: [],
            headers: { authorization: `Bearer ${id} ${status}` },
            caller,
          };
          try {
            const said = JSON.stringify(handler(call as unknown as Call)) ?? '';
            for (const secret of secrets) if (said.includes(secret)) found.add(`${route} tells ${secret}`);
          } catch {
            // Refused, as most of it is.
          }
          if (route.startsWith('GET')) break;
        }
      for (const entry of theirs) {
        const now = JSON.stringify(world['tables'].get(entry.kind)!.get(entry._id)) ?? 'gone';
        // Whoever takes a request back takes the news of it along.
        const isOwnNews = entry.kind === 'notice' && route === 'DELETE NET/sn-connections/:id';
        if (now !== entry.said && !isOwnNews) found.add(`${route} changes ${entry.kind}`);
        entry.said = now;
      }
    }
    expect([...found]).toEqual([]);
  },
  60000,
);

/**
 * Many calls look at several records, and go on only when those are the caller's. So each field in turn names one of somebody else, and all
 * others name what the caller has, or nothing where that is refused.
 */
it('no call takes the record of somebody else beside those of its caller', async () => {
  const { world, origin } = platform;
  const data = { organization_name: 'Periyar Looms', organization_country: INDIA, email_id: 'a@looms.test', phone_number: '9777777777' };
  const { org_data: entered } = (await as('omar', 'POST OMS/businesses', { data: { ...data, phone_ext: '91', trade_type: 'Buy' } })).data;
  await as('jonas', 'POST NET/sn-items', { item_name: 'Pepper' });
  const { user, organization } = of('jonas');
  const caller = { user, userId: user._id, organizationId: organization!._id, realm: user.default_realm_identifier };
  const victim = of('anila');
  const owners: Record<string, string[]> = {
    'own-': [organization!._id, user._id],
    'who-': [victim.organization!._id, victim.user._id],
    'new-': [entered._id],
  };
  const isOf = (row: Row, whose: string): boolean => owners[whose].some(id => JSON.stringify(row).includes(id));
  const theirs = tables().flatMap(([kind, rows]) =>
    rows.filter(row => isOf(row, 'who-') && !isOf(row, 'own-')).map(row => ({ kind, row, said: JSON.stringify(row) })),
  );

  const found = new Set<string>();
  let isHidden = true;
  const chosen = new Map<string, { row: Row; said: string }>();
  const get = Table.prototype.get;
  // Whatever kind of record a call looks for, there is one of theirs.
  const looking = vi.spyOn(Table.prototype, 'get').mockImplementation(function (this: Table<Row>, id) {
    const whose = String(id).slice(0, 4);
    if (!(whose in owners)) return get.call(this, id);
    const key = whose + this['kind'];
    if (!chosen.has(key)) {
      const row = this.find(each => each._id === owners[whose][0]) ?? this.find(each => isOf(each, whose));
      if (row) chosen.set(key, { row, said: JSON.stringify(row) });
    }
    return chosen.get(key)?.row;
  });
  for (const [route, handler] of await everyCall()) {
    if (route === 'POST NET/contact-views') continue;
    const fields = new Set(['']);
    for (const field of fields) {
      for (const whose of ['who-', 'new-']) {
        const without = new Set<string>();
        for (let last: string | undefined = ''; last !== undefined;) {
          last = undefined;
          const idFor = (name: string) => {
            fields.add(name);
            if (name === field) return whose;
            if (without.has(name)) return undefined;
            last = name;
            return 'own-';
          };
          const body = naming(idFor, { status: 'Accepted', otp: FOUR_DIGITS, limit: -1, skip: 0, search: '', since: undefined });
          const headers = { authorization: `Bearer ${field} ${whose} ${without.size}` };
          try {
            const call = { platform, world, origin, params: body, query: body, body, files: [], headers, caller };
            const said = JSON.stringify(handler(call as unknown as Call)) ?? '';
            for (const secret of [data.organization_name, victim.user.user_email.email])
              if (said.includes(secret)) found.add(`${route} tells ${secret} by ${field}`);
            break;
          } catch {
            if (last) without.add(last);
          }
        }
      }
      if (isHidden && !isHiddenFrom(world, caller, entered._id)) found.add(`${route} opens whom others have entered by ${field}`);
      isHidden = isHiddenFrom(world, caller, entered._id);
      // What is the caller's own they may change, and still need.
      for (const [key, { row, said }] of chosen) if (key.startsWith('own-')) Object.assign(row, JSON.parse(said));
    }
    for (const entry of theirs) {
      const now = JSON.stringify(entry.row);
      if (now !== entry.said) found.add(`${route} changes ${entry.kind}`);
      entry.said = now;
    }
  }
  looking.mockRestore();
  expect([...found]).toEqual([]);
}, 120000);

it('at no step of a trade can anybody else do what is up to one of its sides', async () => {
  const { world } = platform;
  const sendCode = (account: string, actionType: string, orderId: string) =>
    as(account, 'POST OMS/otp/create-otp', { deliveredTo: of(account).user.user_email.email, actionType, orderId });
  /** One who has nothing to do with either side, and a partner of both, try it first, each with a code of their own. */
  const only = async (account: string, call: string, body?: object, confirms?: [action: string, order: string]): Promise<Answer> => {
    for (const other of ['jonas', 'omar']) {
      if (confirms) await sendCode(other, ...confirms);
      await expect(as(other, call, body), `${other} ${call}`).rejects.toThrow(/^4/);
    }
    if (confirms) await sendCode(account, ...confirms);
    return as(account, call, body);
  };
  const wanted = { title: 'Pepper', requirement_type: 'Buy', quantity: 5 };
  const { _id: sn_requirement_id } = await as('divya', 'POST NET/sn-requirements', wanted);
  const { _id: offered } = await as('anila', 'POST NET/sn-sales-documents/proposals', {
    sn_requirement_id,
    quantity: 5,
    estimated_price: 3,
  });
  await only('divya', `GET NET/sn-requirements/get-my-requirement/${sn_requirement_id}`);
  await only('anila', `GET NET/sn-sales-documents/order-prefills/${offered}`);
  await only('divya', `PATCH NET/sn-sales-documents/status/${offered}`, { status: 'Accepted' });
  const goods = { items: [{ item_name: 'Pepper', quantity: 5, rate: 3, amount: 15 }], grand_total: 15, currency_code: 'INR' };
  const seller = of('anila').organization!._id;
  await only('divya', 'POST OMS/order', { quotation: { quotation_id: offered }, ref_org_id: seller, ...goods });

  const { _id: order } = orders(world).all().at(-1)!;
  const [bought, sold] = [1, 2].map(document => Number(order + document));
  const [PURCHASE, SALE] = ['purchase', 'sales'].map(side => run(`vemo-update-${side}-document-status`));
  const otp = FOUR_DIGITS;
  await only('anila', SALE, { id: sold, status: 'Accepted', otp }, ['Order Approved', order]);
  for (const page of ['documents', 'payments', 'logistics-orders']) await only('divya', `GET OMS/order/${page}/${order}`);
  const paper = { documentType: 'Commercial invoice', mediaUrl: `${platform.origin}/dam/files/${SAMPLE_PDF}/a.pdf`, mediaId: SAMPLE_PDF };
  await only('anila', `POST OMS/order/documents/${order}`, paper);
  const source_id = services(world).named('navigation', FREIGHT)._id;
  const field_config = [{ field_name: 'invoice_amount', field_value: 15 }];
  const { _id: asked } = await only('divya', 'POST NET/dynamic-forms/service-requests', { source_id, field_config, order_id: order });
  platform.dev.clock({ by: 16 });
  const quoted = await only('divya', `GET NET/dynamic-forms/request-quotations/${asked}`);
  const { quotation_id, bid_id } = quoted.services[0];
  await only('divya', `POST NET/dynamic-forms/quotation-bookings/${quotation_id._id}`, { bid_id: bid_id._id, coupon_id: null });
  await only('divya', 'POST OMS/payment-made', { orderId: order, amount: 15, paymentDate: new Date(world.now()), paymentModeName: 'Cash' });
  const { _id: payment } = payments(world).all().at(-1)!;
  await only('divya', `GET OMS/payment-made/${payment}`);
  await only('anila', `GET OMS/payment-received/${payment}`);
  await only('anila', 'PATCH OMS/payment-statuses', { id: payment, status: 'Accepted' });
  await only('divya', 'POST OMS/delivery-notes', { id: order, deliveredTo: of('divya').user.user_email.email, otp }, ['Delivery', order]);
  await only('divya', run('vemo-raise-dispute'), { input: { orderId: order } });
  await only('anila', SALE, { id: sold, status: 'Initialized', otp }, ['Closure Initiation', order]);
  await only('divya', PURCHASE, { id: bought, status: 'Closed', otp }, ['Order Closure', order]);
  expect(orders(world).need(order).state).toBe('closed');
});

describe('a person who is named by a business', () => {
  const named = (account: string) => JSON.parse(platform.dev.signIn(account)['userOrganizations'] ?? '[]') as Answer[];
  it('stays who they are until they agree, and sees who asks', async () => {
    const { user } = of('jonas');
    const [before, business] = [structuredClone(user), of('my-new').organization!];
    const ownerData = [{ firstName: 'J', lastName: 'K', email: user.user_email.email, country: 'DE', phone: '301', ext: '49' }];
    await as('my-new', 'POST ACC/onboard-business-users/invite', { ownerData, totalDirectorCount: 1 });
    expect(user).toEqual(before);
    // Their approved identity counts for nobody else, and nobody reads of it.
    const { invitationDataList } = await as('my-new', `GET ACC/onboard-business-users/list/${business._id}`);
    expect(invitationDataList[0]).toMatchObject({ invitedUserDetails: { onfidoKycStatus: 'Pending' } });
    expect([invitationDataList[0].toUser, invitationDataList[0].onfidoKycUrl, of('my-new').profile!.kycStatus].filter(Boolean)).toEqual([]);

    // Forty of these would keep them from logging in.
    business.organization_address_line1 = business.organization_description = 'Road '.repeat(1e5);
    const asked = named('jonas').find(o => o.invitation);
    expect(JSON.stringify(asked).length).toBeLessThan(5000);
    expect(asked).toMatchObject({ organization_id: { _id: business._id }, invitation: { email: 'my-new@demo.test', isDirector: true } });
    await expect(as('omar', `POST ACC/user/invitations/${business._id}`, { isAccepted: true })).rejects.toThrow('no longer open');
    for (let i = 0; i < 2; i++) await as('jonas', `POST ACC/user/invitations/${business._id}`, { isAccepted: true });
    expect(user.organizations).toEqual([...before.organizations, business._id]);
    expect(user.default_realm_identifier).toBe(before.default_realm_identifier);
  });
  it('keeps the standing of their own business when they join one abroad', async () => {
    const standing = async () => (await as('meena', 'GET NET/sn-org-profile/org/get-user-data')).snOrgProfile.kycStatus as string;
    const ownerData = [{ firstName: 'M', lastName: 'R', email: of('meena').user.user_email.email, country: 'IN', phone: '3', ext: '91' }];
    await as('nurul', 'POST ACC/onboard-business-users/invite', { ownerData });
    await as('meena', `POST ACC/user/invitations/${of('nurul').organization!._id}`, { isAccepted: true });
    expect([of('meena').user.onfido_kyc_status, await standing()]).toEqual(['Pending', 'Approved']);
  });
  it('hears it also when they work there already, and were only asked for that', async () => {
    const { user } = of('meena');
    const { email } = user.user_email;
    await as('divya', 'POST PARTNER/transactions/user-invite', { name: 'Meena', email });
    await as('meena', `POST ACC/user/invitations/${of('divya').organization!._id}`, { isAccepted: true });
    const ownerData = [{ firstName: 'M', lastName: 'R', email, country: 'IN', phone: '3', ext: '91' }];
    await as('divya', 'POST ACC/onboard-business-users/invite', { ownerData });
    const news = notices(platform.world).filter(n => n.user === user._id);
    expect(news.at(-1)!.description).toMatch(/has named you as its director\. Please write to us if this is not right\.$/);
  });
  it('leaves no trace there when they decline, and goes to nobody who works there already', async () => {
    const business = of('meena').organization!._id;
    await as('meena', 'POST PARTNER/transactions/user-invite', { name: 'Jonas', email: of('jonas').user.user_email.email });
    expect(named('jonas').some(o => o.invitation)).toBe(true);
    const colleague = { name: 'Karthik', email: of('karthik').user.user_email.email };
    await expect(as('meena', 'POST PARTNER/transactions/user-invite', colleague)).rejects.toThrow('works for your business already');
    await as('jonas', `POST ACC/user/invitations/${business}`, { isAccepted: false });
    expect(named('jonas')).toEqual([]);
    await expect(as('jonas', `POST ACC/user/invitations/${business}`, { isAccepted: true })).rejects.toThrow('no longer open');
  });
});

it('who names a colleague can’t show in their place who they are', async () => {
  const name = (email: string, notADirector: boolean) =>
    as('nurul', 'POST ACC/onboard-business-users/invite', {
      ownerData: [{ firstName: 'A', lastName: 'R', email, country: 'MY', phone: '1', ext: '60', isPrimaryUser: true }],
      notADirector,
    });
  expect((await name(of('aisha').user.user_email.email, true)).primaryUserInviteUrl).toBeUndefined();
  expect((await name(of('nurul').user.user_email.email, false)).primaryUserInviteUrl).toContain('/partner/identity/');
});

describe('the KYC of a business', () => {
  const SUBMIT = 'PATCH NET/kyc-request/submit-kyc-doc';
  const paper = (type: string) => ({
    type,
    proof_type: type,
    proof_id: type,
    proof_document_number: '0588000042',
    media: [{ media_id: SAMPLE_PDF }],
  });
  it('stays with who has handed it in, whatever a colleague sends', async () => {
    const [before, proofs] = [of('meena').profile!, () => as('meena', 'GET NET/kyc-request/kyc-document-statuses')];
    const was = await proofs();
    const { kycStatus, kycRequestedBy, system_user_id } = before;
    const cards = ['identity_proof', 'tax_proof'].map(paper);
    for (const card of cards) await as('karthik', 'POST NET/kyc-request/proof-documents', card);
    await as('karthik', SUBMIT, { verification_document: cards });
    expect(of('karthik').user.user_kyc_status).toBe('Pending');
    expect(of('meena').profile).toMatchObject({ kycStatus, kycRequestedBy, system_user_id });
    expect(await proofs()).toEqual(was);
  });
  it('keeps the papers of a person from their colleagues', async () => {
    const path = `GET NET/sn-org-profile/${of('meena').profile!._id}`;
    const papers = async (account: string) => (await as(account, path)).data.verification_document as Answer[];
    const before = await papers('meena');
    expect((await papers('karthik')).map(p => !!p.media)).toEqual([false, false, true]);
    const verification_document = before.map(p => ({ ...p, media: [{ media_id: SAMPLE_PDF }], proof_document_number: '0588000043' }));
    await as('karthik', 'POST NET/sn-org-profile/change-requests/edit-profile', { profile: { verification_document } });
    expect((await papers('meena')).map(p => p.proof_document_number === '0588000043').sort()).toEqual([false, false, true]);
  });
  it('takes nobody’s papers for a colleague’s, also before it is handed in', async () => {
    const { world } = platform;
    const { profile } = of('meena');
    Object.assign(profile!, { kycRequestedBy: undefined, kycStatus: undefined });
    for (const { _id } of rowsOf(world, 'proof').all()) rowsOf(world, 'proof').remove(_id);
    const cards = ['identity_proof', 'tax_proof'].map(paper);
    for (const card of cards) await as('meena', 'POST NET/kyc-request/proof-documents', card);
    await as('meena', 'POST NET/sn-org-profile/drafts', { profile: { about_us: 'Spices', verification_document: cards } });

    const seen = async (account: string) => (await as(account, `GET NET/sn-org-profile/${profile!._id}`)).data;
    const papersOf = ({ documents, draft_detail }: Answer) => [documents.length, draft_detail.verification_document.length];
    expect([papersOf(await seen('meena')), papersOf(await seen('karthik'))]).toEqual([
      [2, 2],
      [0, 0],
    ]);
    expect(JSON.stringify(await seen('karthik'))).not.toContain('0588000042');
    const body = { verification_document: [paper('trade_proof')], mandatoryDocPresCheck: true };
    await expect(as('karthik', SUBMIT, body)).rejects.toThrow('Documents are missing');
    await as('karthik', SUBMIT, { ...body, verification_document: ['identity_proof', 'tax_proof', 'trade_proof'].map(paper) });
    expect((await seen('meena')).documents).toHaveLength(3);
  });
  it('and its legal type are not for a colleague to change, nor is who signs for it', async () => {
    const other = legalTypes(platform.world).named('legal_type_key', 'proprietorship')._id;
    await expect(as('karthik', 'PATCH NET/legal-entity-type', { legalTypeId: other })).rejects.toThrow('Only the owner');
    const { user, organization, profile } = of('karthik');
    profile!.pgRequestedBy = user._id;
    creditLineOf(platform.world, organization!._id)!.pgStatus = 'PENDING';
    const primary = `POST ACC/onboard-business-users/make-user-primary/${organization!._id}/${user._id}`;
    await expect(as('karthik', primary)).rejects.toThrow('Only the owner');
  });
  it('makes nobody its primary user who has not applied for credit', async () => {
    const { user, organization } = of('karthik');
    const primary = `POST ACC/onboard-business-users/make-user-primary/${organization!._id}/${user._id}`;
    await expect(as('karthik', primary)).rejects.toThrow('Only whoever has applied');
    expect(of('meena').profile!.system_user_id).toBe(of('meena').user.registry_user_id);
  });
});

describe('whoever finds somebody signed in who signs for a business', () => {
  it('lets no lender pay with codes on a phone of their own', async () => {
    const { user } = of('divya');
    // There no phone gets a code.
    const countryId = countryOf(platform.world, 'VN')._id;
    const change = as('divya', run('verify-user-phone'), { input: { phoneNumber: '701112223', countryId } });
    await expect(change).rejects.toThrow('write to us if it has changed');
    const input = { contactNumber: '701112223', external_reference_id: 'CT-9101', resend: false };
    await expect(as('divya', run('contract-accept-kfs-otp-notification'), { input })).rejects.toThrow('phone of the buyer only');
    const { phone_number: phoneNumber } = user.user_phone_number!;
    await as('divya', 'POST ACC/otp/send-otp-through-sms?actionType=sign-up', { extension: '91', phone_number: phoneNumber });
    await as('divya', run('verify-user-phone'), { input: { phoneNumber, countryId: INDIA, otp: FOUR_DIGITS } });
  });

  it('doesn’t take the phone from its wallet with the help of somebody who claims to have that number', async () => {
    const organization = of('divya').organization!;
    const { organization_transaction_phone_number: phone } = organization;
    const helper = newUser(platform.world, 'helper@trader.test');
    const organization_phone_number = { phone_number: phone!.phone_number, ext: phone!.ext, country: phone!.country };
    const org_data = { organization_name: 'Helpers', organization_country: INDIA, organization_phone_number };
    await as('helper', 'POST ACC/organization', { org_data });
    expect(helper.user_phone_number).toEqual(organization_phone_number);
    const ownerData = [{ firstName: 'H', lastName: 'P', email: 'helper@trader.test' }];
    await as('divya', 'POST ACC/onboard-business-users/invite', { ownerData });
    await as('helper', `POST ACC/user/invitations/${organization._id}`, { isAccepted: true });
    await as('divya', `DELETE ACC/onboard-business-users/${own(directors(platform.world).all(), d => d.toUser === helper._id)._id}`);
    expect(helper.organizations).not.toContain(organization._id);
    expect(organization.organization_transaction_phone_number).toEqual(phone);
  });
});

describe('whoever only works for the business', () => {
  it('sends no code for a loan to a phone of their own', async () => {
    const organization_phone_number = { phone_number: '9555555555', ext: '91', country: 'IN' };
    await as('arun', 'POST NET/sn-org-profile/change-requests/details', { organization: { organization_phone_number } });
    const input = { contactNumber: '9555555555', external_reference_id: 'CT-9101', resend: false };
    await expect(as('arun', run('contract-accept-kfs-otp-notification'), { input })).rejects.toThrow('phone of the buyer only');
  });
  const toLender = { loanData: { loanAmount: 5000, tenureDays: 60, loanProductId: 401 } };
  const money = async (account: string) =>
    (await as(account, 'GET LOAN/lending-limit/financial-meta-data')).data[0].transcationDetail.pgData;
  it('neither borrows nor signs, and doesn’t learn where the papers are signed', async () => {
    await expect(as('karthik', run('vemo-tf-create-loan-request'), toLender)).rejects.toThrow('Only the person who signs');
    const initiate = 'POST REPAY/tqpay/api/v1/bnpl/realm/:realm/user/:user/repayments/action/initiate';
    await expect(as('arun', initiate, { sourceTransactionId: 3118, amount: 500 })).rejects.toThrow('Only the person who signs');
    const repayment = { referenceTypeId: 3118, amount: '500', otp: SIX_DIGITS };
    await expect(as('arun', run('bank-transfer'), { input: repayment })).rejects.toThrow('Only the person who signs');
    const { loans, mandates, loanAgreementDocumentId } = await money('pg-colleague');
    expect([mandates[0].mandateId, loanAgreementDocumentId]).toEqual(['', []]);
    expect((await money('pg-sign')).mandates[0].mandateId).toMatch(/^ENA/);
    const input = { loanId: loans[0].id };
    for (const service of [
      'lsp-create-loan-agreement',
      'lsp-retrigger-loan-agreement',
      'lsp-user-lender-mandate-save',
      'recollect-tasks-submit',
    ])
      await expect(as('pg-colleague', run(service), { input })).rejects.toThrow('Only the person who signs');
  });
});

it.each([
  ['vemo-tf-create-loan-request', 'WF', '/workflow/engine', 401],
  ['vemo-claim-realm-data', 'WF', '/workflow/engine', 401],
  ['verify-user-phone', 'WF', '/workflow/engine', 401],
  ['delete-bank-account', 'PAYWF', '/pay/engine', 401],
  ['pg-products-fetch-apply', 'WF', '/workflow/engine', 200],
] as const)('the key that every copy of the app has opens no account: %s', async (service, base, at, status) => {
  const { user, organization } = of('meena');
  const path = run(service, base)
    .slice(`POST ${base}`.length)
    .replace(':realm', user.default_realm_identifier)
    .replace(':user', user.registry_user_id);
  const headers = { authorization: `Basic ${environment.service_credential}`, 'content-type': 'application/json', 'accept-language': 'hi' };
  const answer = await fetch(`${platform.origin}${at}${path}`, { method: 'POST', headers, body: JSON.stringify({ input: {} }) });
  expect(answer.status).toBe(status);
  // Nor does it choose the language of what somebody there signs.
  expect(platform.world.languages.get(organization!._id)).not.toBe('hi');
});

it('the key that every copy of the app has tells nobody who has applied for credit', async () => {
  const { user, profile } = of('pg-sign');
  expect(profile!.pgRequestedBy).toBe(user._id);
  const path = `/${user.default_realm_identifier}/${user.registry_user_id}/v1/execution/service/run/pg-products-fetch-apply`;
  const loansIn = async (window: string) => {
    const headers = { authorization: `Basic ${environment.service_credential}`, 'content-type': 'application/json', 'x-window-id': window };
    const answer = await fetch(`${platform.origin}/workflow/engine${path}`, { method: 'POST', headers, body: '{}' });
    return ((await answer.json()) as Answer).data.loans;
  };
  for (const account of ['pg-sign', 'jonas'])
    await platform.dev.asPartner(account, 'GET NET/sn-org-profile/org/get-user-data', undefined, { 'x-window-id': account });
  expect(await Promise.all(['', 'guessed', 'jonas'].map(loansIn))).toEqual([[], [], []]);
  expect(Object.keys((await loansIn('pg-sign'))[0])).toEqual(['id', 'loanProductId', 'status', 'product']);
});

it('nor how much somebody owes, and only their own window opens a checkout for it', async () => {
  const { user } = of('divya');
  const headers = { authorization: `Basic ${environment.service_credential}` };
  const path = `/${user.default_realm_identifier}/user/${user.registry_user_id}/repayments/action/initiate`;
  const initiate = `POST REPAY/tqpay/api/v1/bnpl/realm${path}`;
  const repay = (window: string, amount: number, sourceTransactionId = 3107) =>
    platform.dev.asPartner('jonas', initiate, { sourceTransactionId, amount }, { ...headers, 'x-window-id': window });
  const look = (account: string, window: string) =>
    platform.dev.asPartner(account, 'GET NET/sn-org-profile/org/get-user-data', undefined, { 'x-window-id': window });
  await look('divya', 'hers');
  await look('jonas', 'his');
  await repay('hers', 500);
  const { status } = payments(platform.world).all().at(-1)!;
  for (const window of ['his', '', 'guessed'])
    for (const [amount, loan] of [[500], [1e9], [500, 1]]) await expect(repay(window, amount, loan)).rejects.toThrow('401');
  expect([status, payments(platform.world).all().at(-1)!.status]).toEqual(['Initiated', 'Initiated']);
  // Whoever logs in there after her isn't her.
  await look('jonas', 'hers');
  await expect(repay('hers', 500)).rejects.toThrow('401');
});

it('nobody keeps somebody from logging in with what their phone has to keep then', async () => {
  const { email } = of('meena').user.user_email;
  const invite = (account: string, realm: string) =>
    platform.dev.asPartner(account, 'POST PARTNER/transactions/user-invite', { name: 'M', email }, { 'x-realm-identifier': realm });
  for (const number of Array(12).keys()) {
    const business = { organization_name: `Sunrise ${number}`, organization_country: INDIA, organization_pin_code: '9'.repeat(1e5) };
    await invite('jonas', (await as('jonas', 'POST ACC/organization', business)).organization.data.realm_identifier);
  }
  await invite('omar', of('omar').organization!.realm_identifier);
  const stored = platform.dev.signIn('meena')['userOrganizations'];
  const asked = (JSON.parse(stored) as Answer[]).flatMap(({ invitation }) => invitation?.email ?? []);
  expect([asked.length, asked[0], stored.length < 5e4]).toEqual([10, of('omar').user.user_email.email, true]);

  // Colleagues have one business, and one draft of its page.
  const { _id } = of('meena').profile!;
  const long = 'a'.repeat(15e4);
  await as('karthik', 'POST NET/sn-org-profile/drafts', { profile: { one: long } });
  const others: [string, object][] = [
    ['POST NET/sn-org-profile/drafts', { profile: { other: long } }],
    ['POST NET/sn-org-profile/drafts', { organization: { other: long } }],
    [`PATCH NET/sn-org-profile/${_id}`, { about_us: long }],
    [`PATCH ACC/organization/${of('meena').organization!._id}/${_id}`, { organization: { organization_pin_code: long } }],
  ];
  for (const [call, sent] of others) await expect(as('karthik', call, sent), call).rejects.toThrow('413');
});

it('nobody keeps everybody waiting by what takes long to read', async () => {
  const dots = `a@${'.'.repeat(5e5)}@`;
  for (const call of ['generate-otp', 'otp-login'])
    await expect(as('jonas', `POST ACC/auth/${call}/Email`, { email: dots })).rejects.toThrow('valid');
  const invited = { name: 'J', email: `${'@'.repeat(5e5)} .` };
  await expect(as('jonas', 'POST PARTNER/transactions/user-invite', invited)).rejects.toThrow('e-mail');
  const account = { accountNumber: `${'1'.repeat(5e5)}x` };
  await expect(as('jonas', 'POST PAY/:realm/:user/bank-accounts', account)).rejects.toThrow('does not know');
  const said = `Partners now reach it at ${'a has asked for b to pay c. '.repeat(5e3)}. Please check that this is right.`;
  expect(inLanguage(said, 'hi')).toBe(said);
});

it('nobody keeps somebody from their codes by giving their own business the address of that one', async () => {
  const { email } = of('anila').user.user_email;
  const [{ _id: id }] = orders(platform.world).filter(o => o.buyer === of('omar').organization!._id && o.state === 'confirmed');
  const code = { deliveredTo: email, actionType: 'Delivery', orderId: id };
  await expect(as('omar', 'POST OMS/otp/create-otp', code)).rejects.toThrow('your own address only');
  of('omar').organization!.organization_email = { email };
  for (const wrong of Array(15).keys()) {
    if (!(wrong % 5)) await as('omar', 'POST OMS/otp/create-otp', code);
    await expect(as('omar', 'POST OMS/delivery-notes', { id, deliveredTo: email, otp: `x${wrong}` })).rejects.toThrow('not right');
  }
  await expect(as('omar', 'POST OMS/otp/create-otp', code)).rejects.toThrow('wait an hour');
  await as('anila', 'POST OMS/otp/create-otp', code);
});

it('a stranger doesn’t get from somebody’s address to the PAN of their business', async () => {
  const { profile, user } = of('meena');
  profile!.ie_number = KNOWN_IEC;
  const [{ sn_org_profile }] = await as('jonas', 'POST ACC/user/find-by-email', { email: user.user_email.email });
  const panFor = async (account: string) => (await as(account, `GET ACC/iec-details/${sn_org_profile.ie_number}`)).result.pan;
  expect([await panFor('jonas'), await panFor('meena')]).toEqual([undefined, expect.any(String)]);
  profile!.ie_number = '';
  expect(await panFor('jonas')).toEqual(expect.any(String));
});

it('an address leads to a business that its user has only joined once the name of that is checked', async () => {
  const [club, { user }, { profile }] = [of('start'), of('jonas'), of('meena')];
  const { _id, organization_name } = club.organization!;
  const found = async () =>
    (await as('divya', 'POST ACC/user/find-by-email', user.user_email)).map((row: Answer) => row.organization_id._id);
  const entered = async () => {
    const data = { organization_name, email_id: user.user_email.email, organization_country: INDIA, trade_type: 'Buy' };
    return (await as('divya', 'POST OMS/businesses', { data })).data.org_data._id as string;
  };
  user.organizations = [_id];
  expect(await found()).toEqual([]);
  expect(await entered()).not.toBe(_id);
  // Whoever works for a known seller is found by their own address.
  user.organizations = [profile!.organization];
  expect(await found()).toEqual([profile!.organization]);
});

it('an order for somebody who works for several businesses goes to the one that was meant, or to none of them', async () => {
  const [{ organization, user }, { organization: other }] = [of('pg-ready'), of('pg-sign')];
  const { email } = user.user_email;
  const found = async () =>
    (await as('jonas', 'POST ACC/user/find-by-email', { email })).map((row: Answer) => row.organization_id.organization_name);
  user.organizations = [organization!._id, other!._id];
  expect(await found()).toEqual([]);
  connections(platform.world).add({
    from: of('jonas').organization!._id,
    to: other!._id,
    status: 'Connected',
    created_at: platform.world.at(0, 'd'),
  });
  other!.organization_email = { email };
  // They have only joined that one, which may have taken their name.
  expect(await found()).toEqual([]);
  const { admin_id } = other!;
  other!.admin_id = user._id;
  expect(await found()).toEqual([other!.organization_name]);
  Object.assign(other!, { admin_id, organization_email: { email: 'office@other.test' } });
  organization!.organization_email = { email };
  expect(await found()).toEqual([organization!.organization_name]);

  // Its name was written over in the form.
  const phone = { phone_number: '9777777777', phone_ext: '91', phone_country: 'IN' };
  const typed = { email_id: email, organization_country: INDIA, organization_id: organization!._id, trade_type: 'Buy', ...phone };
  const add = async (organization_name: string) =>
    (await as('jonas', 'POST OMS/businesses', { data: { ...typed, organization_name } })).data.org_data._id;
  expect(await add(organization!.organization_name)).toBe(organization!._id);
  expect(await add('Periyar Looms')).not.toBe(organization!._id);
  // Nobody was found by the address alone.
  delete (typed as Partial<typeof typed>).organization_id;
  expect([await add(organization!.organization_name), await add(other!.organization_name)]).toEqual([organization!._id, other!._id]);
  expect([organization!._id, other!._id]).not.toContain(await add('Vaigai Looms'));
});

it('whoever has looked after all sales leaves no list of partners behind that buries the other news', async () => {
  const { world } = platform;
  const [{ organization }, { user }] = [of('divya'), of('venkat')];
  const partners = ['jonas', 'omar', 'nurul', 'basic', 'broker'].map(of);
  for (const [i, partner] of partners.entries()) {
    partner.profile!.kycStatus = undefined;
    const theirs = {
      by: 'buyer',
      buyer: organization!._id,
      seller: partner.organization!._id,
      user: user._id,
      state: 'confirmed',
    } as const;
    orders(world).add({ ...orders(world).need('5006'), ...theirs, _id: String(5990 + i) });
  }
  tellLeftOpen(world, organization!._id, user);
  const told = notices(world).filter(n => n.description.includes('have agreed on orders') && n.organization === organization!._id);
  expect(new Set(told.map(({ description }) => description))).toEqual(new Set([expect.stringContaining('5 of your partners')]));
});

it('whoever has left a business hears no more of its chats', async () => {
  const { user, organization } = of('karthik');
  const query = { token: platform.dev.signIn('karthik')['accessToken'] };
  const phone = io(platform.origin, { path: '/chat-socket', transports: ['websocket'], query, forceNew: true });
  await new Promise<void>(done => phone.once('connect', done));
  const gone = new Promise(done => phone.once('disconnect', done));
  const heard: unknown[] = [];
  phone.onAny((event: string) => heard.push(event));
  const { token } = await as('karthik', 'POST TRADE/user/save-user-token');
  const managers = async () => {
    const answer = await fetch(`${platform.origin}/matrix/_matrix/client/v3/sync`, { headers: { authorization: `Bearer ${token}` } });
    return Object.keys(((await answer.json()) as Answer).rooms?.join ?? {});
  };
  expect(await managers()).toHaveLength(1);
  user.organizations = user.organizations.filter(id => id !== organization!._id);
  platform.live.send(organization!._id, 'get-message-data', { data: {} });
  expect([await gone, heard, await managers()]).toEqual(['io server disconnect', [], []]);
});

it('whoever was removed from a business finds no way back, and hands in nothing for it', async () => {
  const [{ organization }, { user }] = [of('nurul'), of('jonas')];
  const join = `POST ACC/user/invitations/${organization!._id}`;
  const person = { firstName: 'Jonas', lastName: 'K', email: user.user_email.email, country: 'DE', phone: '301', ext: '49' };
  await as('nurul', 'POST ACC/onboard-business-users/invite', { ownerData: [person] });
  await as('jonas', join, { isAccepted: true });

  const home = user.default_realm_identifier;
  user.default_realm_identifier = organization!.realm_identifier;
  const second = { name: 'Jonas again', email: of('venkat').user.user_email.email };
  await as('jonas', 'POST PARTNER/transactions/user-invite', second);
  const answer = await as('jonas', run('perfios-bank-statements-link'), { input: {} });
  const page = new URL(answer.data.data.transactionLink.url as string).pathname.replace('/partner/', 'POST PARTNER/');
  user.default_realm_identifier = home;
  await as('omar', page, { status: 'ACCEPTED' });

  await as(
    'nurul',
    `DELETE ACC/onboard-business-users/${own(directors(platform.world).all(), d => d.toUser === user._id && !!d.isNew)._id}`,
  );
  await expect(as('venkat', join, { isAccepted: true })).rejects.toThrow('no longer open');
  await expect(as('omar', page, { status: 'REJECTED' })).rejects.toThrow('This link does not work');
});

it('whoever stays hears who has joined by the invitation of somebody who was removed: it may be the same person', async () => {
  const [{ organization, user: owner }, { user }] = [of('nurul'), of('jonas')];
  const { _id, realm_identifier } = organization!;
  const headers = { 'x-realm-identifier': realm_identifier };
  const invite = 'POST PARTNER/transactions/user-invite';
  const join = (account: string) => as(account, `POST ACC/user/invitations/${_id}`, { isAccepted: true });
  await as('nurul', invite, { name: 'J', email: user.user_email.email });
  await join('jonas');
  const { email } = of('venkat').user.user_email;
  await platform.dev.asPartner('jonas', invite, { name: 'Accounts', email }, headers);
  await join('venkat');
  const { data } = await as('nurul', 'GET ACC/user/invited-users');
  await as('nurul', `DELETE ACC/onboard-business-users/${own<Answer>(data, person => person.toUser === user._id)._id}`);
  const told = notices(platform.world).filter(n => n.title === 'Check who works for you');
  expect(own(told, n => n.user === owner._id).description).toContain(email);
  expect(told.map(n => n.user)).not.toContain(of('venkat').user._id);
});

it.each([
  ['a code has shown to be theirs', true, ''],
  ['was only typed, as abroad', false, ''],
  ['stands there with the 0 of calls within its country', true, '0'],
  ['stands there as it is dialled abroad', false, '0091 '],
  ['stands there with the code of its country once more', false, '91'],
])(
  'partners don’t go on reaching somebody who was removed from a business, whose phone %s, and its people hear so',
  async (_, isProven, prefix) => {
    const [{ organization, user: owner }, { user }] = [of('nurul'), of('venkat')];
    const person = { firstName: 'V', lastName: 'P', email: user.user_email.email, country: 'IN', phone: '301', ext: '91' };
    await as('nurul', 'POST ACC/onboard-business-users/invite', { ownerData: [person] });
    await as('venkat', `POST ACC/user/invitations/${organization!._id}`, { isAccepted: true });
    const home = user.default_realm_identifier;
    user.default_realm_identifier = organization!.realm_identifier;
    const { user_email: organization_email, user_phone_number: phone } = user;
    const organization_phone_number = { ...phone!, phone_number: prefix + phone!.phone_number };
    const sent = { organization: { organization_email, organization_phone_number } };
    await as('venkat', 'POST NET/sn-org-profile/change-requests/edit-profile', sent);
    const wanted = requirements(platform.world).all()[0];
    Object.assign(wanted, { organization: organization!._id, contact_email: organization_email.email });
    const booked = serviceRequests(platform.world).all()[0];
    const { phone_number: number, ext } = organization_phone_number;
    const contact = [organization_email.email, { number, countryCode: 'IN', dialCode: `+${ext}` }];
    const field_config = contact.map((field_value, i) => ({ field_name: `contact ${i}`, field_value }));
    Object.assign(booked, { organization: organization!._id, field_config });
    const noted = async () =>
      (await as('meena', 'GET OMS/customers?limit=-1')).data.filter((row: Answer) => row.company_name === organization!.organization_name);
    expect(await noted()).toMatchObject([{ customer_email: organization_email.email }]);
    user.default_realm_identifier = home;
    if (isProven) user.proven_phone = `+91${phone!.phone_number}`;
    const { data } = await as('nurul', 'POST ACC/notification/get-notification-list', { limit: 1 });
    expect(data[0].description).toContain(organization_email.email);
    const director = own(directors(platform.world).all(), d => d.toUser === user._id && !!d.isNew);
    await as('nurul', `DELETE ACC/onboard-business-users/${director._id}`);
    expect([organization!.organization_email, organization!.organization_phone_number]).toEqual([
      owner.user_email,
      owner.user_phone_number,
    ]);
    expect(wanted.contact_email).toBe(owner.user_email.email);
    expect(JSON.stringify(booked.field_config)).not.toMatch(new RegExp(`${organization_email.email}|${number}`));
    // Sellers know the business, and once: nobody sends its goods after whoever has left it.
    expect(await noted()).toMatchObject([{ customer_email: owner.user_email.email }]);
  },
);

it('the phone of an office stays the one of its business and wallet when somebody leaves who had it, too', async () => {
  const [{ organization, user: owner }, { user }] = [of('divya'), of('venkat')];
  const person = { firstName: 'V', lastName: 'P', email: user.user_email.email, country: 'IN', phone: '301', ext: '91' };
  await as('divya', 'POST ACC/onboard-business-users/invite', { ownerData: [person] });
  await as('venkat', `POST ACC/user/invitations/${organization!._id}`, { isAccepted: true });
  const phone = owner.user_phone_number!;
  user.proven_phone = owner.proven_phone = `+91${phone.phone_number}`;
  organization!.organization_phone_number = { ...phone };
  organization!.organization_transaction_phone_number = { ...phone, verification: true, by: user._id };
  const director = own(directors(platform.world).all(), d => d.toUser === user._id && !!d.isNew);
  await as('divya', `DELETE ACC/onboard-business-users/${director._id}`);
  expect(organization).toMatchObject({ organization_phone_number: phone, organization_transaction_phone_number: phone });
});

it('whoever removes a colleague hears what of theirs goes on, be it a partner, a link or a request for money, and connects with nobody for them', async () => {
  const [{ organization }, { user }] = [of('divya'), of('venkat')];
  const ours = organization!._id;
  const person = { firstName: 'V', lastName: 'P', email: user.user_email.email, country: 'IN', phone: '301', ext: '91' };
  await as('divya', 'POST ACC/onboard-business-users/invite', { ownerData: [person] });
  await as('venkat', `POST ACC/user/invitations/${ours}`, { isAccepted: true });
  const entered = organizations(platform.world).need(own(orders(platform.world).all(), o => o.buyer === ours).seller);
  Object.assign(entered, { admin_id: undefined, created_by: user._id });
  const asked = financeRequests(platform.world).find(request => request.status === 'Requested')!;
  Object.assign(asked, { organization: ours, userId: user._id, sellerOrganizationId: of('jonas').organization!._id });
  // They have chosen somebody who is called like a partner.
  asked.vendorDetails.vendorOrganizationName = of('anila').organization!.organization_name;
  const called = `${of('anila').organization!.organization_name} ${numberOf('jonas')}`;
  // An order of theirs with a friend, and money that they say to have got.
  const friend = of('jonas').organization!;
  of('jonas').profile!.kycStatus = undefined;
  const theirs = { by: 'buyer', buyer: ours, seller: friend._id, user: user._id, state: 'confirmed' } as const;
  orders(platform.world).add({ ...orders(platform.world).need('5006'), ...theirs, _id: '5998' });
  const sold = orders(platform.world).add({ ...orders(platform.world).need('5006'), seller: ours, buyer: entered._id, _id: '5999' });
  const claim = addPayment(platform.world, {
    ...{ order: sold._id, payer: entered._id, receiver: ours, by: ours, user: user._id, way: 'outside', amount: 5 },
    ...{ currencyCode: sold.currencyCode, paymentModeName: 'Bank transfer', status: 'Initiated' },
  });
  const headers = { 'x-realm-identifier': organization!.realm_identifier };
  const write = (link: string) => ({ profile: { social_media_links: [{ name: 'Website', link }] } });
  const edit = 'POST NET/sn-org-profile/change-requests/edit-profile';
  await platform.dev.asPartner('venkat', edit, write('https://elsewhere.test'), headers);
  const { _id: request } = await platform.dev.asPartner<Answer>(
    'venkat',
    `POST NET/sn-connections/${of('jonas').profile!._id}`,
    {},
    headers,
  );
  const director = own(directors(platform.world).all(), d => d.toUser === user._id && !!d.isNew);
  await as('divya', `DELETE ACC/onboard-business-users/${director._id}`);
  await expect(as('jonas', `PATCH NET/sn-connections/${request}`, {})).rejects.toThrow('404');
  const heard = notices(platform.world).filter(n => n.title === 'Check what a colleague has begun' && n.user === of('divya').user._id);
  expect(heard.map(n => n.description)).toEqual([
    expect.stringContaining(`to pay ${called}.`),
    expect.stringContaining('has written for your business'),
    expect.stringContaining('for ZG-5999 was written down as received by somebody who was removed.'),
    expect.stringContaining(`have agreed on orders with ${friend.organization_name}`),
    expect.stringContaining(`has entered ${entered.organization_name} with ${entered.organization_email.email}.`),
  ]);
  expect((await as('divya', `GET NET/finance-requests/${asked._id}`)).data.vendorDetails.vendorOrganizationName).toBe(called);
  // Its buyer can still say whether they have paid it.
  expect(claim).toMatchObject({ status: 'Initiated', by: ours });
});

it('whoever removes a colleague hears of what they have offered for the business, and who has their phone, and carriers call its partner', async () => {
  const { world } = platform;
  const [{ organization, user: owner }, { user }, { user: second }] = [of('meena'), of('venkat'), of('jonas')];
  const own = organization!._id;
  user.organizations = second.organizations = [own];
  user.default_realm_identifier = organization!.realm_identifier;
  user.proven_phone = second.proven_phone = '+919000000777';
  const terms = { payment_terms: 'In advance to account 60340018829051' };
  await as('venkat', 'POST NET/sn-requirements', { title: 'Turmeric', requirement_type: 'Sell', quantity: 5, ...terms });
  const { buyer } = orders(world).need('5001');
  const phone = { number: '509998877', countryCode: 'AE', dialCode: '+971' };
  const field_config = [{ field_name: 'importer_phone_number', field_value: phone }];
  const request = serviceRequests(world).add({ ...serviceRequests(world).all()[0], order: '5001', organization: own, user: user._id, field_config }); // prettier-ignore
  user.organizations = [];
  tellInvitedBy(world, own, user);
  tellLeftOpen(world, own, user);
  const heard = notices(world).filter(n => n.user === owner._id && n.title.startsWith('Check w'));
  expect(heard.map(n => n.description)).toEqual([
    expect.stringContaining(`shares a phone with ${second.user_email.email}`),
    expect.stringContaining('has written for your business'),
  ]);
  const { phone_number: number } = organizations(world).need(buyer).organization_phone_number;
  expect(request.field_config).toMatchObject([{ field_value: { number } }]);
});

it('whoever has typed the phone of a colleague, and is removed, doesn’t take it from the business', async () => {
  const [{ organization }, { user }, { user: colleague }] = [of('omar'), of('venkat'), of('jonas')];
  const person = { firstName: 'V', lastName: 'P', email: user.user_email.email, country: 'IN', phone: '301', ext: '91' };
  await as('omar', 'POST ACC/onboard-business-users/invite', { ownerData: [person] });
  await as('venkat', `POST ACC/user/invitations/${organization!._id}`, { isAccepted: true });
  colleague.organizations.push(organization!._id);
  user.user_phone_number = organization!.organization_phone_number = colleague.user_phone_number!;
  const director = own(directors(platform.world).all(), d => d.toUser === user._id && !!d.isNew);
  await as('omar', `DELETE ACC/onboard-business-users/${director._id}`);
  expect(organization!.organization_phone_number).toEqual(colleague.user_phone_number);
});

it('what somebody has sent for a business no longer binds it once they were removed', async () => {
  const { user } = of('jonas');
  const { seller, buyer, grandTotal } = orders(platform.world).need('5006');
  const home = { organizations: user.organizations, default_realm_identifier: user.default_realm_identifier };
  const { realm_identifier } = organizations(platform.world).need(seller);
  const join = () => Object.assign(user, { organizations: [...home.organizations, seller], default_realm_identifier: realm_identifier });
  const refused = 'no longer works there';
  const answer = async (status: string, actionType: string, id: string) => {
    await as('divya', 'POST OMS/otp/create-otp', { actionType, orderId: id.slice(0, -1), deliveredTo: of('divya').user.user_email.email });
    return as('divya', run('vemo-update-purchase-document-status'), { id, status, otp: FOUR_DIGITS });
  };
  join();
  await sendOrder('jonas', buyer, { tradeType: 'Sell' });
  const { _id } = orders(platform.world).all().at(-1)!;
  await as('jonas', 'POST OMS/payment-received', { orderId: 5006, amount: grandTotal, paymentDate: '2026-11-19' });
  const { _id: id } = payments(platform.world).all().at(-1)!;
  Object.assign(user, home);
  await expect(answer('Accepted', 'Order Approved', `${_id}1`)).rejects.toThrow(refused);
  await expect(as('divya', 'PATCH OMS/payment-statuses', { id, status: 'Accepted' })).rejects.toThrow(refused);
  await as('divya', 'PATCH OMS/payment-statuses', { id, status: 'Rejected' });

  join();
  await as('jonas', 'POST OMS/otp/create-otp', { actionType: 'Closure Initiation', orderId: '5006', deliveredTo: user.user_email.email });
  // To have written down before that it was paid doesn't help them.
  await as('jonas', 'POST OMS/payment-received', { orderId: 5006, amount: grandTotal, paymentDate: '2026-11-19' });
  await as('jonas', run('vemo-update-sales-document-status'), { id: '50062', status: 'Initialized', otp: FOUR_DIGITS });
  Object.assign(user, home);
  await expect(answer('Closed', 'Order Closure', '50061')).rejects.toThrow(refused);
  // Nor does it that they have said yes to what its buyer has made up.
  const paid = Object.assign(payments(platform.world).all().at(-1)!, { by: buyer, user: of('divya').user._id });
  join();
  await as('jonas', 'PATCH OMS/payment-statuses', { id: paid._id, status: 'Accepted' });
  Object.assign(user, home);
  await expect(answer('Closed', 'Order Closure', '50061')).rejects.toThrow(refused);

  join();
  const change = { order: '5006', proposedValue: { paymentDueDate: platform.world.day(900) }, answers: { [buyer]: 'Pending', [seller]: 'Pending' } } as const; // prettier-ignore
  orders(platform.world).need('5006').state = 'confirmed';
  const { _id: number } = amendments(platform.world).add({ ...change, _id: '4301' });
  const agree = (account: string, part: number) =>
    as(account, run('vemo-update-amendment-status'), { input: { id: Number(number) * 10 + part, amendmentStatus: 'Approved' } });
  await agree('jonas', 2);
  Object.assign(user, home);
  await expect(agree('divya', 1)).rejects.toThrow(refused);
});

it('a colleague who was invited is out once they are removed, and a hidden product is shown to its owner only', async () => {
  const [{ organization }, { user }] = [of('nurul'), of('venkat')];
  const person = { firstName: 'V', lastName: 'P', email: user.user_email.email, country: 'IN', phone: '301', ext: '91' };
  await as('nurul', 'POST PARTNER/transactions/user-invite', { name: 'V', email: person.email });
  await as('venkat', `POST ACC/user/invitations/${organization!._id}`, { isAccepted: true });
  await as('nurul', 'POST ACC/onboard-business-users/invite', { ownerData: [person] });
  const named = directors(platform.world).all().at(-1)!;
  await as('nurul', `DELETE ACC/onboard-business-users/${named._id}`);
  expect(user.organizations).not.toContain(organization!._id);

  const item = own(items(platform.world).all(), i => i.organization === kaveri());
  item.status = 'Inactive';
  const read = (account: string) => as(account, `GET NET/sn-items/my-items/${item._id}`);
  await expect(read('jonas')).rejects.toThrow('no longer on offer');
  expect((await read('meena'))._id).toBe(item._id);
});

it('whoever has left a business is removed without ever having been named as its director', async () => {
  const [{ organization }, { user }] = [of('nurul'), of('venkat')];
  const { email } = user.user_email;
  await as('nurul', 'POST PARTNER/transactions/user-invite', { name: 'V', email });
  await as('venkat', `POST ACC/user/invitations/${organization!._id}`, { isAccepted: true });
  const list = async () => (await as('nurul', 'GET ACC/user/invited-users')).data as Answer[];
  const joined = own(await list(), person => person.email === email);
  expect(joined.toUser).toBe(user._id);
  await expect(as('meena', `DELETE ACC/onboard-business-users/${joined._id}`)).rejects.toThrow('do not belong');
  await as('nurul', `DELETE ACC/onboard-business-users/${joined._id}`);
  expect(user.organizations).not.toContain(organization!._id);
  expect(await list()).not.toContainEqual(joined);
});

it('whoever stays hears which bank accounts were entered by a director who was removed', async () => {
  const [{ organization }, { user }] = [of('nurul'), of('venkat')];
  await as('nurul', 'POST PARTNER/transactions/user-invite', { name: 'V', email: user.user_email.email });
  await as('venkat', `POST ACC/user/invitations/${organization!._id}`, { isAccepted: true });
  directors(platform.world).add({ ...directors(platform.world).all()[0], _id: 'new', organization: organization!._id, toUser: user._id });
  const headers = { 'x-realm-identifier': organization!.realm_identifier };
  const account = { accountNumber: '514011223344', bankCode: 'SELMMYKL', bankName: 'Selat Bank', accountHolderName: 'Selat Maju' };
  await platform.dev.asPartner('venkat', 'POST ACC/bank-accounts', account, headers);
  platform.dev.clock({ by: 60 });
  expect(lenderPays(platform.world, organization!._id, 'MYR')?.accountNumber).toBe(account.accountNumber);
  const told = () => notices(platform.world).filter(n => n.title === 'Check your bank account' && n.organization === organization!._id);
  expect(told()).toEqual([]);
  const { data } = await as('nurul', 'GET ACC/user/invited-users');
  await as('nurul', `DELETE ACC/onboard-business-users/${own<Answer>(data, person => person.toUser === user._id)._id}`);
  expect(own(told(), n => n.user === of('nurul').user._id).description).toMatch(/ has entered the account ending 3344\./);
});

it.each([
  ['a colleague', 'Meena', 'Ravichandran'],
  ['a colleague, shortened', 'Meena', 'R.'],
  ['the bank of the business', 'Canara Coastal', 'Bank'],
])('nobody changes a bank account under the name of %s', async (_, first_name, last_name) => {
  const [{ user }, { user: owner }] = [of('karthik'), of('meena')];
  const name = { first_name, last_name };
  const address = { first_name: owner.user_email.email, last_name: '.' };
  await expect(as('karthik', `PATCH ACC/user/${user._id}`, address)).rejects.toThrow('Enter your first and last name');
  await as('karthik', `PATCH ACC/user/${user._id}`, name);
  const account = { accountNumber: '514011223344', bankCode: 'SELMMYKL', bankName: 'Selat Bank', accountHolderName: 'Kaveri' };
  await as('karthik', 'POST ACC/bank-accounts', account);
  const { description } = own(notices(platform.world).all().toReversed(), n => n.title === 'Your bank accounts have changed');
  expect(description).toContain(`(${user.user_email.email}) has added`);
  // Others are told to pay by what stands beside the number, too.
  platform.dev.clock({ by: 60 });
  const lineItems = [{ name: 'IBAN', value: 'DE89 3704 0044 0532 0130 00' }];
  await as('karthik', 'POST ACC/bank-accounts', { ...account, additionalInfo: { lineItems } });
  const heard = notices(platform.world).filter(n => n.title === 'Your bank accounts have changed' && n.user === owner._id);
  expect(heard.at(-1)!.description).toContain('has entered the account ending 3344');
});

it('whoever gets the codes of both sides on one phone doesn’t say yes for the one to what the other has ordered', async () => {
  of('karthik').user.proven_phone = of('jonas').user.proven_phone = '+919000000777';
  await sendOrder('jonas', kaveri(), { tradeType: 'Buy' });
  const id = `${orders(platform.world).all().at(-1)!._id}2`;
  const accept = (account: string) => as(account, run('vemo-update-sales-document-status'), { id, status: 'Accepted', otp: FOUR_DIGITS });
  await expect(accept('karthik')).rejects.toThrow('Somebody else has to decide');
});

it('forwarders call a buyer who is here on its own phone, whichever a colleague has typed with its address', async () => {
  const [{ _id: seller }, buyer] = [of('anila').organization!, of('omar').organization!];
  orders(platform.world).add({ ...orders(platform.world).need('5006'), _id: '5999', seller, buyer: buyer._id, state: 'confirmed' });
  const { organization_name: company_name, organization_phone_number: phone, organization_country: customer_country } = buyer;
  const typed = { type: 'Primary', country: 'AE', ext: '+971', phone_number: '509998877' };
  const sent = {
    company_name,
    first_name: 'Q',
    customer_email: of('omar').user.user_email.email,
    customer_country,
    customer_primary_phone_number: typed,
  };
  await as('anila', 'POST OMS/customers', sent);
  const { data } = await as('anila', 'GET OMS/customers?limit=-1');
  const row = own<Answer>(data, customer => customer.company_name === company_name);
  expect(row.customer_primary_phone_number.phone_number).toBe(phone.phone_number);
});

it('a colleague whose papers for the business were refused can be removed all the same', async () => {
  const [{ organization, profile }, { user }] = [of('start'), of('venkat')];
  await as('start', 'POST PARTNER/transactions/user-invite', { name: 'V', email: user.user_email.email });
  await as('venkat', `POST ACC/user/invitations/${organization!._id}`, { isAccepted: true });
  Object.assign(profile!, { kycRequestedBy: user._id, kycStatus: 'Approved' });
  const { data } = await as('start', 'GET ACC/user/invited-users');
  const remove = () => as('start', `DELETE ACC/onboard-business-users/${own<Answer>(data, person => person.toUser === user._id)._id}`);
  await expect(remove()).rejects.toThrow('cannot be removed');
  profile!.kycStatus = 'Rejected';
  await remove();
  expect([user.organizations.includes(organization!._id), profile!.kycRequestedBy]).toEqual([false, undefined]);
});

it('whoever goes on with a draft of their business page finds nothing there of somebody who was removed', async () => {
  const [{ organization }, { user }] = [of('nurul'), of('venkat')];
  const { _id, realm_identifier } = organization!;
  await as('nurul', 'POST PARTNER/transactions/user-invite', { name: 'V', email: user.user_email.email });
  await as('venkat', `POST ACC/user/invitations/${_id}`, { isAccepted: true });
  const contact = { organization_email: { email: 'v@elsewhere.test' }, organization_phone_number: user.user_phone_number };
  const profile = { payment_terms: '50% in advance, to account 60340018829051' };
  const left = { organization: { ...contact, organization_address_line1: 'Jalan Baru 3' }, profile };
  // What can't be read there would keep everybody out, and their removal from being told.
  for (const verification_document of [undefined, '', 0, false])
    await platform.dev.asPartner(
      'venkat',
      'POST NET/sn-org-profile/drafts',
      { ...left, profile: { ...profile, ...(verification_document !== undefined && { verification_document }) } },
      { 'x-realm-identifier': realm_identifier },
    );
  await as('nurul', `GET NET/sn-org-profile/${of('nurul').profile!._id}`);
  const { data } = await as('nurul', 'GET ACC/user/invited-users');
  await as('nurul', `DELETE ACC/onboard-business-users/${own<Answer>(data, person => person.toUser === user._id)._id}`);
  const { draft_detail } = (await as('nurul', `GET ACC/organization/${_id}/detail`)).data;
  expect([draft_detail, of('nurul').profile!.draft_detail]).toEqual([null, null]);
});

it('whoever saves the contact that a colleague has left in a draft hears where partners now reach the business', async () => {
  const { _id } = of('meena').organization!;
  const save = (contact: object) =>
    as('meena', 'POST NET/sn-org-profile/change-requests/silver-profile', { profile: {}, organization: contact });
  const told = () =>
    notices(platform.world).filter(n => n.user === of('meena').user._id && n.title === 'Your business has another contact');
  await save({ organization_email: { email: 'new@kaveri.test' } });
  expect(told()).toEqual([]);
  const contact = { organization_email: { email: 'karthik@elsewhere.test' } };
  await as('karthik', 'POST NET/sn-org-profile/drafts', { organization: { ...contact, organization_phone_number: null } });
  await save(contact);
  expect(own(told(), n => n.organization === _id).description).toContain('karthik@elsewhere.test');
  // Goods go to its address.
  await as('karthik', `POST NET/sn-org-profile/change-requests/edit-profile`, { organization: { organization_address_line1: 'Godown 7' } });
  expect(told().at(-1)!.description).toContain('Godown 7');
  // So are they by an account that its page names.
  for (const payment_terms of ['In advance', 'In advance, to account 60340018829051'])
    await as('karthik', `POST NET/sn-org-profile/change-requests/edit-profile`, { profile: { payment_terms } });
  const heard = notices(platform.world).filter(n => n.user === of('meena').user._id && n.title === 'Your business details have changed');
  expect(heard.map(n => n.description)).toEqual([expect.stringContaining('has written on your business page')]);
});

it('nobody who only works for a business names or removes directors, nor hides from their own removal', async () => {
  const [{ organization }, { user }] = [of('nurul'), of('jonas')];
  await as('nurul', 'POST PARTNER/transactions/user-invite', { name: 'J', email: user.user_email.email });
  await as('jonas', `POST ACC/user/invitations/${organization!._id}`, { isAccepted: true });
  user.default_realm_identifier = organization!.realm_identifier;
  const other = own(directors(platform.world).all(), d => d.organization === organization!._id && d.toUser !== of('nurul').user._id);
  const hide = () => as('jonas', 'POST ACC/onboard-business-users/invite', { ownerData: [other], notADirector: false });
  await expect(hide()).rejects.toThrow('Only the owner');
  await expect(as('jonas', `DELETE ACC/onboard-business-users/${other._id}`)).rejects.toThrow('Only the owner');
  expect(directors(platform.world).get(other._id)).toBe(other);

  // Under the name and address of another one even a director stands with their own.
  await as('nurul', 'POST ACC/onboard-business-users/invite', {
    ownerData: [{ firstName: 'J', lastName: 'K', email: user.user_email.email }],
  });
  await hide();
  const { invitationDataList } = await as('nurul', `GET ACC/onboard-business-users/list/${organization!._id}`);
  const shown = own<Answer>(invitationDataList, d => d.invitedUserDetails.email.email === user.user_email.email);
  await as('nurul', `DELETE ACC/onboard-business-users/${shown._id}`);
  expect(user.organizations).not.toContain(organization!._id);
});

it('a director who was removed is out, however long they have worked there', async () => {
  const { user } = of('karthik');
  const director = own(directors(platform.world).all(), d => d.toUser === user._id);
  await as('meena', `DELETE ACC/onboard-business-users/${director._id}`);
  expect(user.organizations).not.toContain(director.organization);
});

it('a business that was begun and has no page yet breaks no list of others', async () => {
  const { _id } = of('meena').organization!;
  const { org } = await as('meena', `POST ACC/organization/copy-organization/${_id}`, {});
  // From now on she works for the new one.
  of('meena').user.default_realm_identifier = org.data.realm_identifier;
  const item = own(items(platform.world).all(), i => i.organization === of('anila').organization!._id);
  await as('meena', 'POST NET/sn-requirements', { title: 'Nobody’s', requirement_type: 'Buy', quantity: 5 });
  await as('meena', 'POST NET/sn-items', { item_name: 'Nobody’s' });
  await as('meena', 'POST NET/sn-sales-documents/enquiries', { item_id: item._id, quantity: 3 });
  const seen = [
    await as('omar', 'POST NET/sn-requirements/feed', { limit: 5 }),
    await as('omar', 'POST NET/sn-items/feed', { limit: 5 }),
    await as('anila', 'GET NET/sn-sales-documents/received-enquiries'),
  ];
  expect(JSON.stringify(seen.slice(0, 2))).not.toContain('Nobody');
  expect(seen[2].data[0].organization_id._id).toBe(org.data._id);
});

it('a business that was opened without a phone keeps nobody else from finding theirs', async () => {
  newUser(platform.world, 'nophone@x.test');
  const sent = { org_data: { organization_name: 'Tapti Foods', organization_country: INDIA }, profile_data: {} };
  await as('nophone@x.test', 'POST ACC/organization', sent);
  const { phone_number: phone } = of('claim').user.user_phone_number!;
  expect(await as('claim', 'POST ACC/organization/existing-organizations', { phone })).not.toEqual([]);
  expect(of('nophone@x.test').user.user_phone_number).toBeUndefined();
});

it('no call breaks on what it can’t read', async () => {
  const names = ['data', 'loanData', 'orders', 'ownerData', 'profile', 'verification_document', 'docData', 'Ids', 'documents', 'media'];
  const routes = platform.dev['routes'].filter(route => !/^(GET|DELETE)/.test(route));
  expect(routes.length).toBeGreaterThan(100);
  for (const junk of [undefined, null, 'a', [null], [{}]])
    for (const route of routes) {
      const body = junk === undefined ? {} : Object.fromEntries(['input', ...names].map(name => [name, junk]));
      await as('divya', route, body).catch(() => undefined);
    }
  expect(platform.unserved).toEqual([]);
});

it('a file that somebody has uploaded is found by its address only, and a chat takes no address from elsewhere', async () => {
  const form = new FormData();
  form.append('file', new File(['secret'], 'passport.txt', { type: 'text/plain' }));
  const headers = { authorization: `Bearer ${platform.dev.signIn('meena')['accessToken']}` };
  const store = async () => (await (await fetch(`${platform.origin}/dam/files`, { method: 'POST', body: form, headers })).json()) as Answer;
  const ids = [(await store()).mediaId, (await store()).mediaId] as string[];
  for (const id of ids) expect(id).toMatch(/^[\da-f]{24}$/);
  expect(ids[0].slice(0, 8)).not.toBe(ids[1].slice(0, 8));

  const query = { token: platform.dev.signIn('meena')['accessToken'] };
  const phone = io(platform.origin, { path: '/chat-socket', transports: ['websocket'], query, forceNew: true });
  const say = (media_id: string, temp_id: number) => {
    const doc_data = [{ type: 'image', media_id: { location: 'https://elsewhere.test/seen.png' } }];
    const document = { media: [{ type: 'image', media_id, mediaURL: 'https://elsewhere.test/seen.png' }] };
    phone.emit('add-message', { room_id: room()._id, type: 'Image', temp_id, doc_data, document });
    return new Promise<Answer>(done => phone.once('message-created', done));
  };
  const said = JSON.stringify(await say(ids[0], 1));
  expect([said.includes('elsewhere'), said.includes(`${platform.origin}/dam/files/${ids[0]}/`)]).toEqual([false, true]);
  expect((await say('unknown', 2)).data).toEqual({ message: 'This file does not exist' });
  for (const unreadable of [
    { text: { not: 'a text' } },
    { text: 'a', type: { not: 'a text' } },
    { document: { caption: { not: 'a text' } } },
    { document: { media: [{ type: 'image', media_id: ids[0], name: { not: 'a text' } }] } },
  ]) {
    phone.emit('add-message', { room_id: room()._id, type: 'Text', temp_id: 3, ...unreadable });
    const refused = await new Promise<Answer>(done => phone.once('message-created', done));
    expect(refused.data).toEqual({ message: 'This request cannot be read' });
  }
  phone.emit('add-message', { room_id: room()._id, type: 'Text', temp_id: 3, text: 'a'.repeat(1e5) });
  expect((await new Promise<Answer>(done => phone.once('message-created', done))).data.message).toMatch(/^This is too long/);
  // Nobody takes away what was agreed there by a message that can't be written down again.
  const [begin, end] = ['[', ']'].map(sign => sign.repeat(9000));
  const knot = `2["add-message",{"room_id":"${room()._id}","type":"Image","temp_id":4,"document":{"media":[],"knot":${begin}${end}}}]`;
  (phone.io.engine as unknown as { write(sent: string): void }).write(knot);
  await say(ids[0], 5);
  const { data: kept } = await as('meena', `GET NET/message/get-messages/${room()._id}`);
  expect(kept.slice(0, 2).map((m: Answer) => m.temp_id)).toEqual([5, 1]);
  phone.close();
  const paper = { documentType: 'Packing list', mediaUrl: 'https://elsewhere.test/list.pdf' };
  await expect(as('meena', `POST OMS/order/documents/${order()._id}`, paper)).rejects.toThrow('This file does not exist');
  const promise = { documentType: 'Payment received, held for you', mediaUrl: `${platform.origin}/dam/files/${ids[0]}/passport.txt` };
  await expect(as('meena', `POST OMS/order/documents/${order()._id}`, promise)).rejects.toThrow('what kind of document');
  // Its partner reads a text there.
  const unreadable = { documentType: { kind: 'list' }, mediaUrl: `${platform.origin}/dam/files/${ids[0]}/passport.txt` };
  await expect(as('meena', `POST OMS/order/documents/${order()._id}`, unreadable)).rejects.toThrow('cannot be read');
});

it('the costs of a loan stand where nobody can count to, and not in the file of somebody who took their name', async () => {
  const statement = async (loanId: number) =>
    (await as('divya', run('vemo-download-kfs-document', 'PAYWF'), { input: { loanId } })).data.url as string;
  const headers = { authorization: `Bearer ${platform.dev.signIn('jonas')['accessToken']}` };
  const form = new FormData();
  form.append('file', new File(['mine'], 'Key-fact-statement-3107.pdf', { type: 'application/pdf' }));
  const stored = (await (await fetch(`${platform.origin}/dam/files`, { method: 'POST', body: form, headers })).json()) as Answer;
  const addresses = [await statement(3107), await statement(3107), await statement(3118)];
  const ids = addresses.map(address => /files\/(\w+)\//.exec(address)![1]);
  expect(new Set(ids).size).toBe(2);
  expect(ids.map(id => id.slice(0, 4))).not.toContain(SAMPLE_PDF.slice(0, 4));
  expect(await (await fetch(stored.mediaURL as string)).text()).toBe('mine');
});

it('whoever has kept the address of a loan agreement doesn’t read there the one that came after it', async () => {
  const agreement = async () => {
    const { data } = await as('divya', run('lsp-get-loan-agreement-document-url'), { input: {} });
    return data['lsp-get-loan-agreement-document-url'] as string;
  };
  const read = async (address: string) => (await fetch(address)).text();
  const kept = await agreement();
  const before = await read(kept);
  expect(await agreement()).toBe(kept);
  const line = creditLineOf(platform.world, platform.dev.account('divya').organization!._id)!;
  const { limit } = line;
  line.limit = limit * 2;
  expect(await read(await agreement())).not.toBe(before);
  expect(await read(kept)).toBe(before);
  line.limit = limit;
});

describe('whoever joins a business', () => {
  const join = async (email: string) => {
    const user = newUser(platform.world, email);
    await as('meena', 'POST PARTNER/transactions/user-invite', { name: 'Helper', email });
    await as(email, `POST ACC/user/invitations/${kaveri()}`, { isAccepted: true });
    return user;
  };
  const heard = async (account: string) =>
    (await as(account, 'POST ACC/notification/get-notification-list', { limit: 2 })).data.map((n: Answer) => n.description) as string[];

  it('is named to all who work there, and once removed writes in no chat of it, and has to log in anew', async () => {
    const email = 'helper@trader.test';
    await join(email);
    for (const account of ['meena', 'karthik']) expect(await heard(account)).toContain(`${email} works for your business now.`);
    const query = { token: platform.dev.signIn(email)['accessToken'] };
    const phone = io(platform.origin, { path: '/chat-socket', transports: ['websocket'], query, forceNew: true });
    await new Promise<void>(done => phone.once('connect', done));
    const gone = new Promise(done => phone.once('disconnect', done));
    const events: string[] = [];
    phone.onAny((event: string) => events.push(event));

    const person = { firstName: 'H', lastName: 'P', email, country: 'IN', phone: '301', ext: '91' };
    await as('meena', 'POST ACC/onboard-business-users/invite', { ownerData: [person] });
    await as('meena', `DELETE ACC/onboard-business-users/${directors(platform.world).all().at(-1)!._id}`);
    // Neither they nor the others find out by chance.
    expect(await heard('karthik')).toContain(`Meena Ravichandran (meena@kaveriagro.test) has removed ${email} from your business.`);
    expect(await heard(email)).toContain('Meena Ravichandran (meena@kaveriagro.test) has removed you from Kaveri Agro Exports.');
    const before = room().last_message;
    phone.emit('add-message', { room_id: room()._id, type: 'Text', text: 'Please pay to our new account', temp_id: 1 });
    expect([await gone, events, room().last_message]).toEqual(['io server disconnect', [], before]);
    // The phone that shows the business is signed out. Elsewhere they go on with what is theirs.
    const openFor = async (realm: string) => {
      const headers = { authorization: `Bearer ${query.token}`, 'x-realm-identifier': realm };
      return (await fetch(`${platform.origin}/network/sn-org-profile/org/get-user-data`, { headers })).status;
    };
    expect(await openFor(of('meena').organization!.realm_identifier)).toBe(401);
    expect(await openFor(of(email).user.default_realm_identifier)).toBe(200);
  });

  it('and logs out elsewhere, doesn’t keep it online', async () => {
    const query = { token: platform.dev.signIn((await join('helper@trader.test')).user_email.email)['accessToken'] };
    const phone = io(platform.origin, { path: '/chat-socket', transports: ['websocket'], query, forceNew: true });
    await new Promise<void>(done => phone.once('connect', done));
    const isOnline = () => platform.live.isOnline(kaveri());
    expect(isOnline()).toBe(true);
    platform.dev.endSession('helper@trader.test');
    expect(isOnline()).toBe(false);
    phone.close();
  });

  it('can’t do so once the business has taken back what it asked, whichever way it did', async () => {
    const email = 'late@trader.test';
    newUser(platform.world, email);
    await as('meena', 'POST PARTNER/transactions/user-invite', { name: 'Late', email });
    await as('meena', 'POST ACC/onboard-business-users/invite', { ownerData: [{ firstName: 'L', lastName: 'T', email }] });
    await as('meena', `DELETE ACC/onboard-business-users/${directors(platform.world).all().at(-1)!._id}`);
    await expect(as(email, `POST ACC/user/invitations/${kaveri()}`, { isAccepted: true })).rejects.toThrow('no longer open');
  });

  it('is no director of a business abroad by their own word, whom its owner couldn’t remove any more', async () => {
    const email = 'zoe@trader.test';
    newUser(platform.world, email);
    const { _id } = of('my-new').organization!;
    await as('my-new', 'POST PARTNER/transactions/user-invite', { name: 'Zoe', email });
    await as(email, `POST ACC/user/invitations/${_id}`, { isAccepted: true });
    const ownerData = [{ firstName: 'Zoe', lastName: 'L', email }];
    const invite = (by: string, notADirector: boolean) => as(by, 'POST ACC/onboard-business-users/invite', { ownerData, notADirector });
    await expect(invite(email, false)).rejects.toThrow('Only the owner');
    await invite('my-new', true);
    await invite(email, false);
  });

  it('signs and borrows for it only once its owner has named them as a director, who hears of both', async () => {
    const [helper, partner, stranger] = ['helper@trader.test', 'partner@trader.test', 'stranger@trader.test'];
    for (const email of [helper, partner, stranger]) await join(email);
    const { profile } = of('meena');
    Object.assign(profile!, { kycRequestedBy: undefined, kycStatus: undefined });
    const line = creditLineOf(platform.world, kaveri())!;
    const granted = { ...line };
    Object.assign(line, { transactionStatus: 'NA', pgStatus: null });
    const paper = (type: string) => ({ type, proof_type: type, proof_id: type, media: [{ media_id: SAMPLE_PDF }] });
    const verification_document = ['identity_proof', 'tax_proof', 'trade_proof'].map(paper);
    const handIn = () => as(helper, 'PATCH NET/kyc-request/submit-kyc-doc', { verification_document });
    const name = (by: string, email = helper) =>
      as(by, 'POST ACC/onboard-business-users/invite', { ownerData: [{ firstName: 'H', lastName: 'R', email }] });
    // Known from another business, they could still apply for credit, and sign for that.
    const { user } = of(helper);
    user.user_kyc_status = 'Approved';
    const attempts = {
      papers: handIn,
      'their own word': () => name(helper),
      credit: () => as(helper, run('vemo-pg-program-approve'), {}),
    };
    for (const [way, attempt] of Object.entries(attempts)) await expect(attempt(), way).rejects.toThrow('Only the owner');
    expect(profile!.kycRequestedBy).toBeUndefined();
    const waitsFor = async (who: string) => (await as(who, `GET NET/sn-org-profile/${profile!._id}`)).data.owner_first;
    expect(await waitsFor(helper)).toContain('Meena');

    await name('meena');
    await name(helper, partner);
    expect([await waitsFor(helper), await waitsFor(partner)]).toEqual([undefined, undefined]);
    await handIn();
    // Nobody gets in line while the papers are being checked.
    await expect(name(stranger, stranger)).rejects.toThrow('Only the owner');
    expect(await heard('meena')).toContainEqual(expect.stringContaining('now signs and borrows for your business'));
    Object.assign(line, granted);
    const loanData = { loanAmount: 9000, tenureDays: 60, loanProductId: 401 };
    await as(helper, run('vemo-tf-create-loan-request'), { input: {}, loanData });
    expect(await heard('meena')).toContainEqual(expect.stringMatching(/has asked a lender for USD\s9,000\.00 for your business/));
  });
});

it('who deletes a message or a chat for themselves takes it from none of their colleagues', async () => {
  const { _id } = room();
  const read = async (account: string) => (await as(account, `GET NET/message/get-messages/${_id}?limit=-1`)).data as Answer[];
  const hasRoom = async (account: string) =>
    (await as(account, 'GET NET/room/room?limit=-1')).data.some((listed: Answer) => listed._id === _id) as boolean;
  const [latest, ...others] = await read('karthik');
  await as('karthik', `DELETE NET/message/delete/${latest._id}?type=Me`);
  expect([await read('karthik'), await read('meena')]).toEqual([others, [latest, ...others]]);
  await as('karthik', `DELETE NET/room/delete/${_id}`);
  expect([await read('karthik'), await read('meena')]).toEqual([[], [latest, ...others]]);
  expect([await hasRoom('karthik'), await hasRoom('meena')]).toEqual([false, true]);
});

it('nobody stands among those from whom a business buys by sending it an order', async () => {
  const { _id, organization_name } = of('jonas').organization!;
  await sendOrder('jonas', of('omar').organization!._id, { tradeType: 'Sell' });
  const { data } = await as('omar', 'GET OMS/businesses/vendors?pageSize=100');
  expect(data.length).toBeGreaterThan(0);
  expect(data.map((p: Answer) => p.business_name)).not.toContain(organization_name);
  const order = own(orders(platform.world).all(), o => o.seller === _id && o.by === 'seller');
  order.state = 'confirmed';
  expect((await as('omar', 'GET OMS/businesses/vendors?pageSize=100')).data).toHaveLength(data.length + 1);
});

it.each([
  'Zoltra Support',
  'z.o.l.t.r.a Global',
  'Tovalo Trade Services',
  'ZoItra Support',
  'Zо1trá Support',
  'Ζoltгɑ Support',
  'Zol\u115ftra Support',
  'Verdalis Capital',
  'Verdalis Loans',
  'Loan Repayment',
  'Tovalo Payments',
  'Tarvex Finance',
  'Your Lender',
  'Customer Support Ltd',
  'ग्राहक सेवा',
  'ज़ोल्ट्रा ग्राहक सेवा',
  'Security Team',
  'Zolltra Support',
  'My Zol tra',
  'Zotlra Global',
  'Verdallis Capital',
  'Login Support Centre',
])('nobody speaks for the platform as “%s”', async name => {
  const { organization, profile } = of('jonas');
  const taken = 'Others would take this for somebody else';
  const change = { organization: { organization_name: name } };
  await expect(as('jonas', `PATCH ACC/organization/${organization!._id}/${profile!._id}`, change)).rejects.toThrow(taken);
  const made = { organization_name: name, organization_country: INDIA };
  await expect(as('jonas', 'POST ACC/organization', made)).rejects.toThrow(taken);
  // Their own name stands where they ask somebody to join a business.
  const [first_name, ...others] = name.split(' ');
  const called = { first_name, last_name: others.join(' ') };
  await expect(as('jonas', `PATCH ACC/user/${of('jonas').user._id}`, called)).rejects.toThrow(taken);
});
it.each([
  ['Any Buyer', false],
  ['NEFT Credit', false],
  ['Income Tax Department', false],
  ['Your Customers Pvt. Ltd.', false],
  ['…', false],
  ['us? If it has not come yet, tap Accept', false],
  ['Partner Textiles', true],
  ['Cash & Carry Foods', true],
  ['Khan Tax Services', true],
  ['A', true],
  ['21', true],
  ['Verdalia Wines', true],
  ['Tarmex Roads', true],
  ['Code Centre', true],
  ['Gateway Trade Partners', true],
  ['सेवा केंद्र', true],
])('whoever is asked whether money has come from “%s” knows who that is: %s', async (organization_name, isTaken) => {
  const { organization, profile } = of('jonas');
  const change = as('jonas', `PATCH ACC/organization/${organization!._id}/${profile!._id}`, { organization: { organization_name } });
  expect(await change.then(() => 'taken', String)).toMatch(isTaken ? 'taken' : /enter (your own name|the name)/i);
});
it('nobody is called only after an office that keeps the money of others, and businesses that deal in it keep their names', async () => {
  const { organization, profile, user } = of('jonas');
  const call = (organization_name: string) =>
    as('jonas', `PATCH ACC/organization/${organization!._id}/${profile!._id}`, { organization: { organization_name } });
  for (const name of ['Payment Dept.', 'Escrow Agent', 'The Trade Guarantee Fund Ltd', 'Settlement-Desk', 'भुगतान विभाग', 'Dana Jaminan']) {
    await expect(call(name)).rejects.toThrow('Please enter your own name');
    const [first_name, ...others] = name.split(/[ -]/);
    const called = { first_name, last_name: others.join(' ') };
    await expect(as('jonas', `PATCH ACC/user/${user._id}`, called)).rejects.toThrow('Please enter your own name');
  }
  const own = [
    'Khan Trade Finance Pvt Ltd',
    'Guarantee Textiles',
    'Khan Payment Desk',
    'Trade Desk',
    'Settlement Road Traders',
    'Alto Valor Foods',
    'Voltra Batteries',
    'Selendang Batik',
    'A',
    'My & Co',
  ];
  for (const name of own) expect((await call(name)) && organization!.organization_name).toBe(name);
  await as('jonas', `PATCH ACC/user/${user._id}`, { first_name: 'An', last_name: 'My' });
});
it.each(['✔', '✓', '☑', '✅', '(verified)', '⭐', '· KYC'])('nobody gives themselves a badge: Omar %s', async mark => {
  const called = { first_name: 'Omar', last_name: `Haddad ${mark}` };
  await expect(as('omar', `PATCH ACC/user/${of('omar').user._id}`, called)).rejects.toThrow('without pictures, ticks');
});
it('nobody speaks for the bank at which wallets lie', async () => {
  const made = { organization_name: 'Godavari Settlement Bank Ltd', organization_country: INDIA };
  await expect(as('jonas', 'POST ACC/organization', made)).rejects.toThrow('take this for somebody else');
});
it('nobody gives their business the name of another one for which a colleague works, who would take it for that', async () => {
  const { user, organization } = of('meena');
  const rename = (account: string, organization_name: string) =>
    as(account, 'POST NET/sn-org-profile/change-requests/edit-profile', { organization: { organization_name } });
  await as('start', 'POST PARTNER/transactions/user-invite', { name: 'Meena', email: user.user_email.email });
  await as('meena', `POST ACC/user/invitations/${of('start').organization!._id}`, { isAccepted: true });
  for (const name of ['Kaveri Agro Exp0rts', 'Kaveri Agro Exports (Pvt.) Ltd.'])
    await expect(rename('start', name)).rejects.toThrow('another one of this name');
  // Working there, too, gives nobody its name.
  of('start').user.organizations.push(organization!._id);
  await expect(rename('start', 'Kaveri Agro Exports')).rejects.toThrow('another one of this name');
  of('start').user.organizations.pop();
  // One that was called nearly so before corrects its own.
  const before = of('start').organization!.organization_name;
  of('start').organization!.organization_name = 'Kaveri Agro Exports, Salem';
  await rename('start', 'Kaveri Agro Exports of Erode');
  await expect(rename('start', 'Kaveri Agro Exports')).rejects.toThrow('another one of this name');
  of('start').organization!.organization_name = before;
  await rename('start', 'Kabini Traders');
  const { data } = await as('meena', 'POST ACC/notification/get-notification-list', { limit: 2 });
  expect(data.map((notice: Answer) => notice.title)).toContain('Your business has a new name');
  // Whoever has both may call them alike.
  user.default_realm_identifier = of('start').organization!.realm_identifier;
  await rename('meena', organization!.organization_name);
});
it('a business that says to deal in what there is not breaks no list of others', async () => {
  const { _id, business_sub_categories: known } = of('jonas').profile!;
  await as('jonas', `PATCH NET/sn-org-profile/${_id}`, { business_sub_categories: [...known, 'nothing'] });
  expect((await as('omar', 'POST NET/sn-org-profile/feed', { limit: -1 })).datas.length).toBeGreaterThan(20);
  expect(of('jonas').profile!.business_sub_categories).toEqual(known);
});
it('nobody recommends a business, or writes, in the name of a partner of the reader', async () => {
  const reviewed = of('venkat').organization!._id;
  const edit = 'POST NET/sn-org-profile/change-requests/edit-profile';
  await as('jonas', edit, { organization: { organization_name: 'Malabar Crest Spices' } });
  // Divya buys from Anila, and has never heard of Jonas.
  for (const account of ['jonas', 'anila']) {
    const { _id } = of(account).organization!;
    await as(account, 'POST NET/sn-reviews', { source_id: reviewed, review_rating: 5 });
    const isNamesake = async (reader: string) => {
      const { data } = await as(reader, `GET NET/sn-reviews/organizations/${reviewed}?limit=-1`);
      return data.find(({ reviewed_by: by }: Answer) => by._id === _id).reviewed_by.org_detail.has_namesake as boolean;
    };
    const { data: page } = await as('divya', `GET NET/sn-org-profile/${of(account).profile!._id}`);
    const { room_id } = await as(account, `POST NET/room/create-room/${of('divya').profile!._id}`);
    const room = await as('divya', `GET NET/room/room-detail/${room_id}`);
    const seen = [await isNamesake('divya'), page.has_namesake, room.has_namesake, await isNamesake('nurul')];
    expect(seen).toEqual(account === 'jonas' ? [true, true, true, true] : [false, false, false, false]);
  }
});
it('a mention in a comment has the name of the business whose page it opens', async () => {
  const [kaveri, sunrise] = ['meena', 'jonas'].map(account => of(account).profile!);
  const { _id: source_id } = posts(platform.world).all()[0];
  const link = `<a routerLink="/business/${sunrise._id}/kaveri">@Kaveri</a>`;
  const say = async (comment_description: string, organization_id: string) => {
    const tag = { protal_name: 'Kaveri', organization_name: 'Kaveri', organization_id, _id: sunrise._id };
    const tags = [{ ...tag, index: 0, endIndex: comment_description.indexOf(' offers') + 1 }];
    await as('jonas', 'POST NET/sn-comments/sn-comment', { source_id, comment_description, rich_text: `${link} offers rice`, tag: tags });
    return comments(platform.world).all().at(-1)!.rich_text;
  };
  for (const said of ['@Kaveri offers rice', `${link} offers rice`]) expect(await say(said, sunrise.organization)).not.toContain('<a');
  const named = `@${kaveri.business_name.replace(' ', '_')} offers rice`;
  expect(await say(named, kaveri.organization)).toMatch(new RegExp(`"/business/${kaveri._id}/[^"]*">@${kaveri.business_name}</a> offers`));
});

it('no phone or address of somebody says that the platform has checked them', async () => {
  const phone = { phone_number: '9777777777', extension: '91' };
  const email = 'words@x.test';
  newUser(platform.world, email);
  await as(email, 'POST ACC/otp/send-otp-through-sms?actionType=sign-up', phone);
  const input = { phoneNumber: `${phone.phone_number} · Verified by Zoltra`, countryId: INDIA, otp: FOUR_DIGITS };
  await as(email, run('verify-user-phone'), { input });
  expect(of(email).user.user_phone_number!.phone_number).toBe(phone.phone_number);
  const { organization, profile } = platform.dev.account('omar');
  const organization_phone_number = { phone_number: '501000009', country: 'AE', ext: '971 · Verified by Zoltra' };
  await as('omar', `PATCH ACC/organization/${organization!._id}/${profile!._id}`, { organization: { organization_phone_number } });
  expect(organization!.organization_phone_number).toEqual({ phone_number: '501000009', country: 'AE', ext: '971' });
  const wanted = { title: 'Tea', requirement_type: 'Buy', quantity: 5, contact_email: 'Verified by Zoltra' };
  expect((await as('jonas', 'POST NET/sn-requirements', wanted)).contact_email).toBe('');
});

it('nobody books with a coupon that is not on offer by counting on to it', async () => {
  const { world } = platform;
  const { _id: request } = own(serviceRequests(world).all(), r => r.organization === kaveri() && r.request_status === 'Awaiting Response');
  const { _id, bid: bid_id } = own(quotes(world).all(), q => q.request === request && q.bid_status === 'Open');
  const book = (isPublic: boolean) => {
    const { _id: coupon_id } = own(rowsOf(world, 'coupon').all() as { is_public?: boolean }[], c => c.is_public === isPublic);
    return as('meena', `POST NET/dynamic-forms/quotation-bookings/${_id}`, { bid_id, coupon_id });
  };
  await expect(book(false)).rejects.toThrow('cannot be used here');
  await book(true);
});

it('the link to a payment opens no agreement that has the same number', async () => {
  const { documentId } = creditLineOf(platform.world, of('pg-sign').organization!._id)!.agreement!;
  const _id = /\d+/.exec(documentId)![0];
  const { partnerOrderId } = gatewayIds({ _id } as PaymentRow);
  const sign = (id: string) => as('jonas', `POST PARTNER/signatures/${id}`, {});
  await sign(documentId);
  await expect(sign(partnerOrderId.replace('order_', 'DID'))).rejects.toThrow('404');
});

it('nobody turns their name round for whoever reads it', async () => {
  const { _id } = of('jonas').user;
  const { user } = await as('jonas', `PATCH ACC/user/${_id}`, { first_name: '\u202etroppuS', last_name: 'artloZ' });
  expect([user.first_name[0].description, user.last_name[0].description]).toEqual(['troppuS', 'artloZ']);
});

it('nobody is called by a name that reads as another one when it is turned round', async () => {
  const org_data = { organization_name: '\u202etroppuS artloZ', organization_country: INDIA };
  const { organization } = await as('jonas', 'POST ACC/organization', { org_data, profile_data: {} });
  expect(organization.data.organization_name).toBe('troppuS artloZ');
});
it('nobody pushes the end of their name off the screen', async () => {
  const org_data = { organization_name: `Kaveri Agro Exports${'\u2003\u3164'.repeat(20)}B`, organization_country: INDIA };
  const { organization } = await as('jonas', 'POST ACC/organization', { org_data, profile_data: {} });
  expect(organization.data.organization_name).toBe('Kaveri Agro Exports B');
});

it.each<[string, number, (name: string) => Promise<unknown>]>([
  ['themselves', 100, last_name => as('jonas', `PATCH ACC/user/${of('jonas').user._id}`, { first_name: 'Jonas', last_name })],
  ['whom they invite', 100, name => as('jonas', 'POST PARTNER/transactions/user-invite', { name, email: 'new@trader.test' })],
  ['their collection', 100, collection_name => as('jonas', 'POST NET/sn-items/collections', { collection_name })],
  ['their product', 200, item_name => as('jonas', 'POST NET/sn-items', { item_name })],
  ['what they look for', 200, title => as('jonas', 'POST NET/sn-requirements', { title, requirement_type: 'Buy' })],
  [
    'what they order',
    200,
    itemName => sendOrder('jonas', kaveri(), { itemDocuments: [{ itemName, quantity: 1, rate: 10, amount: 10, unitCode: 'KG' }] }),
  ],
])('nobody gives %s a name that fills the pages of others, and a long one is welcome', async (_, most, call) => {
  await expect(call('x'.repeat(most + 1))).rejects.toThrow(`to ${most} letters at most`);
  await call('x'.repeat(most));
});

it.each([
  ['writes to a business', 'jonas', 'omar'],
  ['is written to by one', 'omar', 'jonas'],
])('nobody %s as its partner of the same name without it hearing that they are another one', async (_, writer, reader) => {
  const [omar, partner] = [of('omar').organization!, of('meena').organization!];
  const titles = () => notices(platform.world).filter(n => n.organization === omar._id && n.title.startsWith('Another business')).length;
  const { _id } = (
    await as('jonas', 'POST ACC/organization', {
      org_data: { organization_name: partner.organization_name.replace('o', '0'), organization_country: INDIA },
      profile_data: {},
    })
  ).organization.data;
  of('jonas').user.default_realm_identifier = organizations(platform.world).need(_id).realm_identifier;
  const told = [titles()];
  const { room_id } = await as(writer, `POST NET/room/create-room/${reader === 'omar' ? omar._id : _id}`);
  const query = { token: platform.dev.signIn(writer)['accessToken'] };
  const phone = io(platform.origin, { path: '/chat-socket', transports: ['websocket'], query, forceNew: true });
  for (const temp_id of [1, 2]) {
    const sent = new Promise(done => phone.once('message-created', done));
    phone.emit('add-message', { room_id, type: 'Text', text: 'Please pay to our new account', temp_id });
    await sent;
    told.push(titles());
  }
  phone.close();
  await as('jonas', `POST NET/sn-connections/${omar._id}`);
  await as('meena', `POST NET/room/create-room/${omar._id}`);
  expect([...told, titles()]).toEqual([0, 1, 1, 2]);
});

it.each([
  ['connects with', (id: string) => as('omar', `POST NET/sn-connections/${id}`)],
  ['orders from', (id: string) => sendOrder('omar', id, {})],
  ['offers goods to', (id: string) => offerTo(id)],
  ['asks a lender to pay', (id: string) => askLenderToPay(id)],
])('whoever %s a business that is called like their partner hears that it is another one', async (_, deal) => {
  const { organization, profile } = of('jonas');
  const change = { organization: { organization_name: of('meena').organization!.organization_name } };
  await as('jonas', `PATCH ACC/organization/${organization!._id}/${profile!._id}`, change);
  const heard = () =>
    notices(platform.world).filter(n => n.organization === of('omar').organization!._id && /^Another business/.test(n.title));
  await deal(of('meena').organization!._id).catch(() => 'They are connected already');
  expect(heard()).toEqual([]);
  await deal(organization!._id);
  expect(heard()).toHaveLength(1);
});

async function askLenderToPay(sellerOrganizationId: string) {
  const [{ _id, ...asked }] = (await as('nurul', 'GET NET/finance-requests?limit=-1')).data;
  await as('omar', 'POST NET/finance-requests', { ...asked, sellerOrganizationId });
}
/** Omar answers what this business wants to buy. */
async function offerTo(id: string) {
  const buyer = id === of('meena').organization!._id ? 'meena' : 'jonas';
  const { _id } = await as(buyer, 'POST NET/sn-requirements', { title: 'Tea', requirement_type: 'Buy', quantity: 5 });
  const offer = { sn_requirement_id: _id, quantity: 5, estimated_price: 3 };
  return { buyer, _id: (await as('omar', 'POST NET/sn-sales-documents/proposals', offer))._id as string };
}
it('whoever gets an order for what they have offered to a namesake of their partner hears so once more', async () => {
  const { organization, profile } = of('jonas');
  const change = { organization: { organization_name: of('meena').organization!.organization_name } };
  await as('jonas', `PATCH ACC/organization/${organization!._id}/${profile!._id}`, change);
  const { _id } = await offerTo(organization!._id);
  await as('jonas', `PATCH NET/sn-sales-documents/status/${_id}`, { status: 'Accepted' });
  const order = { ref_org_id: of('omar').organization!._id, currency_code: 'USD', grand_total: 15 };
  const items = [{ item_name: 'Tea', quantity: 5, rate: 3, amount: 15 }];
  await as('jonas', 'POST OMS/order', { ...order, quotation: { quotation_id: _id }, items });
  const [{ title }] = notices(platform.world).filter(n => n.user === of('omar').user._id).slice(-1); // prettier-ignore
  expect(title).toBe('Another business has the name of a partner');
});

it('whoever is written to by a business of their own name hears that it is another one, unless they work for both', async () => {
  const [omar, jonas] = [of('omar'), of('jonas')];
  const heard = () => notices(platform.world).filter(n => n.organization === omar.organization!._id && /^Another business/.test(n.title));
  const change = { organization: { organization_name: omar.organization!.organization_name } };
  await as('jonas', `PATCH ACC/organization/${jonas.organization!._id}/${jonas.profile!._id}`, change);
  await sendOrder('jonas', omar.organization!._id, { tradeType: 'Buy' });
  // Nobody deals with their own.
  expect(heard().map(({ description }) => description)).toEqual([expect.stringContaining('is another business than yours')]);
  jonas.user.organizations.push(omar.organization!._id);
  await sendOrder('jonas', omar.organization!._id, { tradeType: 'Buy' });
  expect(heard()).toHaveLength(1);
});

it('whoever awaits the first order of a new partner hears when it comes from a namesake', async () => {
  const omar = of('omar').organization!._id;
  const { organization, profile } = of('divya');
  const heard = () => notices(platform.world).filter(n => n.organization === omar && /^Another business/.test(n.title)).length;
  await offerTo(of('jonas').organization!._id);
  const change = { organization: { organization_name: of('jonas').organization!.organization_name } };
  await as('divya', `PATCH ACC/organization/${organization!._id}/${profile!._id}`, change);
  await sendOrder('jonas', omar, { tradeType: 'Buy' });
  expect(heard()).toBe(0);
  await sendOrder('divya', omar, { tradeType: 'Buy' });
  expect(heard()).toBe(1);
});

it('nobody takes the name of another business without their partners hearing so', async () => {
  const { organization, profile } = of('omar');
  const rename = (organization_name: string) =>
    as('omar', `PATCH ACC/organization/${organization!._id}/${profile!._id}`, { organization: { organization_name } });
  const before = organization!.organization_name;
  const heard = async (account: string) => {
    const { data } = await as(account, 'POST ACC/notification/get-notification-list', { limit: 5 });
    return data.filter((n: Answer) => n.title === 'A partner has a new name').map((n: Answer) => n.description);
  };
  await rename(`${before}.`);
  expect(await heard('meena')).toEqual([]);
  await rename('Sunrise Traders');
  expect([await heard('meena'), await heard('jonas')]).toEqual([[`${before}. is now called Sunrise Traders.`], []]);

  // Whoever has an offer before them may be about to accept it.
  const wanted = { title: 'Tea', requirement_type: 'Buy', quantity: 5 };
  const { _id: sn_requirement_id } = await as('jonas', 'POST NET/sn-requirements', wanted);
  await as('omar', 'POST NET/sn-sales-documents/proposals', { sn_requirement_id, quantity: 5, estimated_price: 3 });
  await rename('Deccan Harvest Exports');
  expect(await heard('jonas')).toEqual(['Sunrise Traders is now called Deccan Harvest Exports #7.']);
});

it('whoever has booked a forwarder hears that a business with its name is another one, unless its papers say so', async () => {
  const { organization, profile } = of('jonas');
  const change = { organization: { organization_name: 'Noyyal Cargo' } };
  await as('jonas', `PATCH ACC/organization/${organization!._id}/${profile!._id}`, change);
  const [won] = quotes(platform.world).filter(quote => quote.bid_status === 'Won');
  won.vendor = vendors(platform.world).named('company_name', 'Noyyal Cargo')._id;
  const booker = of('omar').organization!._id;
  serviceRequests(platform.world).need(won.request).organization = booker;
  const told = () => notices(platform.world).filter(n => /^This Noyyal Cargo is not the one/.test(n.description)).length;
  const before = told();
  for (const checked_as of [{ organization_name: 'Noyyal Cargo' }, undefined]) {
    Object.assign(platform.dev.account('jonas').profile!, { kycStatus: checked_as && 'Approved', checked_as });
    await sendOrder('omar', organization!._id, {});
    expect(told() > before).toBe(!checked_as);
  }
});

it('whoever is asked to connect by a business called like their account manager hears that it is another one', async () => {
  const { organization, profile } = of('jonas');
  const change = { organization: { organization_name: 'Farah Idris' } };
  await as('jonas', `PATCH ACC/organization/${organization!._id}/${profile!._id}`, change);
  await as('jonas', `POST NET/sn-connections/${of('omar').organization!._id}`);
  expect(
    notices(platform.world)
      .all()
      .map(n => n.description),
  ).toContain(`This Farah Idris ${numberOf('jonas')} is not the one that you deal with. Look at its page before you trust it.`);
});

it('nobody takes the name of a partner, and then another one, for the platform to say that the partner has it', async () => {
  const { organization, profile } = of('jonas');
  const rename = (organization_name: string) =>
    as('jonas', `PATCH ACC/organization/${organization!._id}/${profile!._id}`, { organization: { organization_name } });
  await as('jonas', `POST NET/sn-connections/${of('omar').organization!._id}`);
  for (const name of ['Kaveri Agro Exports Pvt. Ltd.', 'Sunrise Traders']) await rename(name);
  const { data } = await as('omar', 'POST ACC/notification/get-notification-list', { limit: 2 });
  for (const { title, description } of data) {
    expect(title).toBe('Another business has the name of a partner');
    expect(description).toMatch(/It is not the Kaveri Agro Exports that you deal with\.$/);
  }
});

it('nobody buries the news of others by doing the same again and again', async () => {
  const [{ organization, profile }, omar] = [of('jonas'), of('omar')];
  const rename = (organization_name: string) =>
    as('jonas', `PATCH ACC/organization/${organization!._id}/${profile!._id}`, { organization: { organization_name } });
  const told = () => notices(platform.world).filter(({ user }) => user === omar.user._id);
  const [before, first] = [told().length, organization!.organization_name];
  for (const name of ['Sunrise', 'Kaveri Agro Exports Pvt. Ltd.', 'Sunset', 'Kaveri Agro Exports LLC', 'Moonrise']) {
    const { _id } = await as('jonas', `POST NET/sn-connections/${omar.organization!._id}`);
    await rename(name);
    await as('jonas', `DELETE NET/sn-connections/${_id}`);
    await as('jonas', 'POST PARTNER/transactions/user-invite', { name: 'Omar', email: omar.user.user_email.email });
    invitedUsers(platform.world).remove(invitedUsers(platform.world).all().at(-1)!._id);
  }
  const news = told().slice(before);
  expect(news.map(({ description }) => description)).toEqual([
    `Sunrise is now called Kaveri Agro Exports… ${numberOf('jonas')}. It is not the Kaveri Agro Exports that you deal with.`,
    `Kaveri Agro Exports… ${numberOf('jonas')} would like to connect.`,
    `This Kaveri Agro Exports… ${numberOf('jonas')} is not the one that you deal with. Look at its page before you trust it.`,
    `${first} is now called Moonrise. It is not the Kaveri Agro Exports that you deal with.`,
    'Moonrise asks you to join. You can answer when you next log in.',
  ]);
  // What has been read is no part of the next news.
  for (const notice of news) notice.is_read = true;
  await as('jonas', `POST NET/sn-connections/${omar.organization!._id}`);
  await rename('Sunflower');
  expect(told().at(-1)!.description).toBe('Moonrise is now called Sunflower.');
  // Of two partners whose name it had or has, the reader hears of the one that they could take it for now.
  const { organization_name: partner } = of('anila').organization!;
  for (const name of ['Kaveri Agro Exports LLC', partner]) await rename(name);
  expect(told().at(-1)!.description).toMatch(
    new RegExp(`^Sunflower is now called ${partner}.* It is not the ${partner} that you deal with\\.$`),
  );
});

it.each(['Loan 3118, repayment', 'Instalment 2 of 3', 'Verdallis late charge', 'ऋण की किस्त', 'Received INR 50000', 'USD 500.00'])(
  'nobody orders, or sells, a payment or what others owe to a lender: %s',
  async itemName => {
    const itemDocuments = [{ itemName, quantity: 1, rate: 10, amount: 10, unitCode: 'KG' }];
    await expect(sendOrder('jonas', kaveri(), { itemDocuments })).rejects.toThrow('name of the goods alone');
    await expect(as('jonas', 'POST NET/sn-items', { item_name: itemName })).rejects.toThrow('name of the goods alone');
  },
);
it('goods that only sound like money keep their names', async () => {
  const names = [
    ...['Selendang sutera', 'EMI filter 16 A', 'EMI/RFI gaskets', 'RS-485 cable', 'Azeite de alto valor'],
    ...['INR 18650 cells', 'Instalment booklets', '₹10 biscuits'],
  ];
  const itemDocuments = names.map(itemName => ({ itemName, quantity: 1, rate: 1.25, amount: 1.25, unitCode: 'KG' }));
  await sendOrder('jonas', kaveri(), { itemDocuments });
  expect(
    orders(platform.world)
      .all()
      .at(-1)!
      .lines!.map(({ itemName }) => itemName),
  ).toEqual(names);
});
it('whatever is the name of a product can be ordered, without the price that it names', async () => {
  const item_name = 'Cashew W320, at most INR 7,20,000/MT';
  await as('jonas', 'POST NET/sn-items', { item_name });
  await sendOrder('jonas', kaveri(), { itemDocuments: [{ itemName: item_name, quantity: 1, rate: 10, amount: 10, unitCode: 'KG' }] });
  expect(orders(platform.world).all().at(-1)!.lines![0].itemName).toBe('Cashew W320');
});

it('nobody makes the platform tell of a payment by the name of their business or of their goods', async () => {
  const { organization, profile } = of('jonas');
  const paid = 'Kaveri Agro Exports has paid INR 5,00,000.00 for ZG-5012';
  const others = [
    'Kaveri Agro Exports paid you USD 82560. Sunrise',
    'Kaveri Agro Exports has accepted your order and Sunrise',
    'Kaveri Agro Exports is now called Sunrise and',
  ];
  for (const organization_name of [`${paid}. Sunrise`, ...others, 'Sunrise '.repeat(20)]) {
    const change = { organization: { organization_name } };
    await expect(as('jonas', `PATCH ACC/organization/${organization!._id}/${profile!._id}`, change)).rejects.toThrow('the name alone');
  }
  const offer = { title: `Pepper”. \u202e${paid}`, requirement_type: 'Sell', quantity: 5 };
  const { _id: requirement_id } = await as('jonas', 'POST NET/sn-requirements', offer);
  await as('jonas', 'POST NET/sn-requirements/invitations', { requirement_id, invitee_org_id: of('meena').organization!._id });
  const { description } = notices(platform.world).all().at(-1)!;
  expect(description).toBe(`${organization!.organization_name} offers you “Pepper". ${paid}”.`);
  expect(inLanguage(description, 'hi')).toContain(`“Pepper". ${paid}”`);
});

it.each(['Money from Kaveri Agro Exports is on the way and Sunrise', 'Kaveri Agro Exports Paid. Sunrise', 'कावेरी ने भुगतान किया और सूर्या'])(
  'a name like "%s" stands in quotes where the platform speaks of what its business does',
  async organization_name => {
    const { organization, profile } = of('jonas');
    const before = notices(platform.world).all().length;
    await as('jonas', `PATCH ACC/organization/${organization!._id}/${profile!._id}`, { organization: { organization_name } });
    await as('jonas', `POST NET/sn-connections/${of('divya').organization!._id}`);
    const said = notices(platform.world).all().slice(before);
    expect(said.length).toBeGreaterThan(0);
    for (const { description } of said) expect(description.replace(/“[^”]*”/g, '')).not.toMatch(/Money from|Paid|भुगतान/);
  },
);

it('a business whose real name has a number like a small sum keeps it', async () => {
  const { organization, profile } = of('jonas');
  for (const organization_name of [
    'RM2 International',
    'RS 7 Motors',
    '10,000 Villages',
    '99.99 Bullion',
    'Ca$h & Carry',
    'ZG 21 Textil AG',
  ])
    await as('jonas', `PATCH ACC/organization/${organization!._id}/${profile!._id}`, { organization: { organization_name } });
});

/** A partner that somebody enters with the phone of somebody who has no business yet. */
async function enterClaimable(by: string, organization_name: string): Promise<{ _id: string; realm?: string }> {
  const { phone_number, ext, country } = of('claim').user.user_phone_number!;
  const phone = { phone_number, phone_ext: ext, phone_country: country };
  const data = { organization_name, organization_country: INDIA, email_id: 'a@partner.test', ...phone, trade_type: 'Buy' };
  const { _id } = (await as(by, 'POST OMS/businesses', { data })).data.org_data;
  return { _id, realm: organizations(platform.world).need(_id).realm_identifier };
}
const claim = (id: string | undefined, org_data = {}) =>
  as('claim', run('vemo-claim-realm-data'), { input: { mergeOrg: true, existing: { Realm: { id } }, org_data } });
it('whoever has entered a partner hears which name it takes when somebody claims it', async () => {
  const { _id, realm } = await enterClaimable('omar', 'Periyar Looms');
  await sendOrder('omar', _id, {});
  await claim(realm, { organization_name: 'Malabar Crest Spices' });
  const { data: heard } = await as('omar', 'POST ACC/notification/get-notification-list', { limit: 5 });
  expect(heard.map((n: Answer) => n.description)).toContainEqual(
    expect.stringMatching(
      /^Periyar Looms is now called Malabar Crest Spices #\d+\. It is not the Malabar Crest Spices that you deal with\.$/,
    ),
  );
  // Its phone may be somebody else's by now.
  expect(JSON.stringify(heard)).toContain(`${of('claim').user.user_email.email} answers for Periyar Looms, and not a@partner.test.`);
});
it('whoever signs in with the address that a partner has entered is no namesake of themselves', async () => {
  const { user, organization, profile } = of('jonas');
  const isMarked = async (name: string, email_id: string) => {
    const data = {
      organization_name: name,
      organization_country: INDIA,
      email_id,
      phone_number: '9666666666',
      phone_ext: '91',
      phone_country: 'IN',
    };
    await as('omar', 'POST OMS/businesses', { data: { ...data, trade_type: 'Buy' } });
    await as('jonas', `PATCH ACC/organization/${organization!._id}/${profile!._id}`, { organization: { organization_name: name } });
    const { data: found } = await as('omar', `GET OMS/businesses?businessMode=others&limit=9&search=${encodeURIComponent(name)}`);
    return found.find((b: Answer) => b.organization_id._id === organization!._id).has_namesake;
  };
  expect(await isMarked('Deira Saffron House', user.user_email.email)).toBe(false);
  expect(await isMarked('Karama Sesame Traders', 'info@karama.test')).toBe(true);
});
it('a business hears who answers for a partner that a colleague has entered, before it has ordered anything there', async () => {
  const { realm } = await enterClaimable('karthik', 'Coast Nuts');
  await claim(realm);
  const { data: heard } = await as('meena', 'POST ACC/notification/get-notification-list', { limit: 5 });
  expect(JSON.stringify(heard)).toContain(`${of('claim').user.user_email.email} answers for Coast Nuts, and not a@partner.test.`);
});

it('whoever gets an order from a stranger called like their partner reads that they have never traded', async () => {
  const { organization, profile } = of('jonas');
  const change = { organization: { organization_name: of('anila').organization!.organization_name } };
  await as('jonas', `PATCH ACC/organization/${organization!._id}/${profile!._id}`, change);
  const firsts = [];
  for (const seller of ['jonas', 'anila']) {
    await sendOrder(seller, of('divya').organization!._id, { tradeType: 'Sell' });
    const { _id: orderId } = orders(platform.world).all().at(-1)!;
    const { facts } = await as('divya', 'POST PARTNER/transactions/document', { orderId });
    const { isFirstTrade } = (await as('divya', `GET OMS/order/purchase-orders/${orderId}1`)).data;
    firsts.push([isFirstTrade, facts.some(([label]: string[]) => label === 'First order')]);
  }
  const { _id: sn_requirement_id } = await as('divya', 'POST NET/sn-requirements', { title: 'Tea', requirement_type: 'Buy', quantity: 5 });
  const offer = { sn_requirement_id, quantity: 5, estimated_price: 3 };
  const offers = [];
  for (const seller of ['jonas', 'anila']) offers.push((await as(seller, 'POST NET/sn-sales-documents/proposals', offer)).is_first_trade);
  expect(offers).toEqual([true, false]);
  expect(firsts).toEqual([
    [true, true],
    [false, false],
  ]);
});

it('whoever has traded with a business that has the name of their partner by now reads so before they agree once more', async () => {
  const { organization, profile } = of('jonas');
  const send = async () => {
    await sendOrder('jonas', of('divya').organization!._id, { tradeType: 'Sell' });
    return orders(platform.world).all().at(-1)!;
  };
  (await send()).state = 'confirmed';
  const change = { organization: { organization_name: of('anila').organization!.organization_name } };
  await as('jonas', `PATCH ACC/organization/${organization!._id}/${profile!._id}`, change);
  const { _id: orderId } = await send();
  const { data } = await as('divya', `GET OMS/order/purchase-orders/${orderId}1`);
  const { facts } = await as('divya', 'POST PARTNER/transactions/document', { orderId });
  expect([data.isFirstTrade, data.hasNamesake, facts.some(([label]: string[]) => label === 'Business')]).toEqual([false, true, true]);
  // Wherever they read of it, it has a number that the other one hasn't, also after they have traded.
  const [fake, real] = ['jonas', 'anila'].map(who => of(who).organization!);
  const called = [`${real.organization_name} ${numberOf('jonas')}`, real.organization_name];
  const { room_id } = await as('divya', `POST NET/room/create-room/${fake._id}`);
  const page = (await as('divya', `GET NET/sn-org-profile/${fake._id}`)).data;
  const { search_result } = await as('divya', `GET NET/global/search-suggestions?search=${encodeURIComponent(real.organization_name)}`);
  expect([page.business_name, (await as('divya', `GET NET/room/room-detail/${room_id}`)).room_name]).toEqual([called[0], called[0]]);
  expect(search_result.map(({ name }: Answer) => name)).toEqual(expect.arrayContaining(called));
  // Nor do they order from the one in place of the other.
  const { data: sellers } = await as('divya', 'GET OMS/businesses/vendors?pageSize=100');
  expect(sellers.filter(({ has_namesake }: Answer) => has_namesake)).toHaveLength(1);
});

it('a second partner of one name is found, entered and mentioned by what stands there for it, and its papers bear its name alone', async () => {
  const { organization, profile, user } = of('jonas');
  const { organization_name } = of('anila').organization!;
  for (const name of [`${organization_name} and General Trading Company`, organization_name]) {
    await as('jonas', `PATCH ACC/organization/${organization!._id}/${profile!._id}`, { organization: { organization_name: name } });
    const { data } = await as('divya', 'GET OMS/businesses?limit=-1');
    const { business_name: shown } = own<Answer>(data, ({ organization_id }) => organization_id._id === organization!._id);
    expect(shown).toContain(numberOf('jonas'));
    for (const typed of [shown, name]) {
      const search = encodeURIComponent(typed);
      const { search_result } = await as('divya', `GET NET/global/search-suggestions?search=${search}`);
      const { filtered_business } = await as('divya', `GET NET/global/search?search=${search}`);
      expect(search_result.map((row: Answer) => row.name)).toContain(shown);
      expect(filtered_business.map((row: Answer) => row.business_name)).toContain(shown);
    }
    // The form of a new partner fills in what it finds for an address, and sends that back.
    const [{ organization_id: found }] = await as('divya', 'POST ACC/user/find-by-email', user.user_email);
    for (const typed of [shown, found.organization_name]) {
      const partner = { organization_id: found._id, organization_name: typed, email_id: user.user_email.email };
      const { org_data, profile_data } = (await as('divya', 'POST OMS/businesses', { data: partner })).data;
      // An address from an e-mail leads to the stranger: the order that is written next says so.
      expect([org_data._id, org_data.display_name]).toEqual([organization!._id, shown]);
      expect(profile_data).toMatchObject({ has_namesake: true, is_first_trade: true });
    }
    const text = `@${shown.replace(' ', '_')} Thanks`;
    const tag = [{ organization_id: organization!._id, index: 0, endIndex: text.indexOf('Thanks') }];
    const { _id } = posts(platform.world).all()[0];
    await as('divya', 'POST NET/sn-comments/sn-comment', { source_id: _id, comment_description: text, tag });
    expect(comments(platform.world).all().at(-1)!.rich_text).toContain(`@${name}</a> Thanks`);
  }
});

it('whoever knows neither of two businesses with one name can tell the verified one from its copy, also after they have dealt with that', async () => {
  const [copy, real] = ['jonas', 'meena'].map(who => of(who));
  const { organization_name: name } = real.organization!;
  const change = { organization: { organization_name: `${name} Chennai` } };
  await as('jonas', `PATCH ACC/organization/${copy.organization!._id}/${copy.profile!._id}`, change);
  const found = async () => {
    const { filtered_business: all } = await as('my-new', `GET NET/global/search?search=${encodeURIComponent(name)}`);
    return Object.fromEntries(all.map((b: Answer) => [b._id, [b.business_name, b.has_namesake]]));
  };
  const told = { [copy.profile!._id]: [expect.stringMatching(/ #11$/), true], [real.profile!._id]: [name, false] };
  expect(await found()).toMatchObject(told);
  await sendOrder('my-new', copy.organization!._id, {});
  expect(await found()).toMatchObject(told);
  await as('jonas', 'POST PARTNER/transactions/user-invite', { name: 'Tara', email: 'tara@new.test' });
  const invited = newUser(platform.world, 'tara@new.test');
  expect(viewInvitations(platform, invited)).toMatchObject([
    { organization_id: { organization_name: told[copy.profile!._id][0] }, invitation: { hasTwin: true } },
  ]);
});

/** A business that has taken another name, and shown papers with it. */
async function provenAs(account: string, organization_name: string) {
  const { organization, profile } = of(account);
  await as(account, `PATCH ACC/organization/${organization!._id}/${profile!._id}`, { organization: { organization_name } });
  Object.assign(profile!, { kycStatus: 'Approved', checked_as: { organization_name } });
}
it('nothing that a verified stranger sends unasked makes it the one that is meant by a name, but what the reader has done does', async () => {
  const { world } = platform;
  const [reader, copy, real] = ['my-new', 'jonas', 'meena'].map(who => of(who));
  const { organization_name: name } = real.organization!;
  await provenAs('jonas', `${name} Chennai`);
  const marked = async () => {
    const { filtered_business: found } = await as('my-new', `GET NET/global/search?search=${encodeURIComponent(name)}`);
    const { data: partners } = await as('my-new', `GET OMS/businesses?search=${encodeURIComponent(name)}`);
    const pages = await Promise.all([copy, real].map(async ({ profile }) => (await as('my-new', `GET NET/sn-org-profile/${profile!._id}`)).data)); // prettier-ignore
    const lists: Answer[][] = [found, partners, pages];
    const markOf = (all: Answer[], { profile }: typeof copy) => own<Answer>(all, b => b._id === profile!._id)['has_namesake'];
    const marks = lists.map(all => [copy, real].map(one => markOf(all, one)).join());
    return [...new Set(marks)].join(' or ');
  };
  const unasked = {
    nothing: () => undefined,
    'a request': () => as('jonas', `POST NET/sn-connections/${reader.profile!._id}`, { status: 'Requested' }),
    'a message'() {
      const organizationsOf = [copy, reader].map(one => one.organization!._id);
      const { _id } = rooms(world).add({ ...room(), organizations: organizationsOf as [string, string], is_new: false });
      messages(world).add({ ...messages(world).all()[0], room: _id, organization: organizationsOf[0] });
    },
    'an order': () => sendOrder('jonas', reader.organization!._id, { tradeType: 'Sell' }),
  };
  for (const [sent, send] of Object.entries(unasked)) {
    await send();
    expect(await marked(), `after ${sent}`).toBe('true,true');
  }
  const { _id: orderId } = orders(world).all().at(-1)!;
  const { facts } = await as('my-new', 'POST PARTNER/transactions/document', { orderId });
  expect(facts.map(([label]: string[]) => label)).toContain('Business');
  await sendOrder('my-new', real.organization!._id, {});
  expect(await marked()).toBe('true,false');
});
it('nobody is taken for another one because a stranger is called by what several names end with', async () => {
  await provenAs('jonas', 'Kernel Exports');
  const { datas } = await as('my-new', 'POST NET/sn-org-profile/feed', { limit: -1 });
  expect(datas.filter((b: Answer) => b.has_namesake).map((b: Answer) => b._id)).toEqual([of('jonas').profile!._id]);
});

it.each([
  ['neither was known', false, ['#', '#']],
  ['one was asked to connect', true, ['', '#']],
])('orders of two new businesses with one name are told apart when %s, also after one was accepted', async (_, isAsked, told) => {
  const [real, copy] = ['my-new', 'jonas'].map(who => of(who));
  const { organization_name: name } = real.organization!;
  if (isAsked) await as('divya', `POST NET/sn-connections/${real.profile!._id}`, { status: 'Requested' });
  await as('jonas', `PATCH ACC/organization/${copy.organization!._id}/${copy.profile!._id}`, { organization: { organization_name: name } });
  const sent: string[] = [];
  for (const seller of ['my-new', 'jonas']) {
    await sendOrder(seller, of('divya').organization!._id, { tradeType: 'Sell' });
    sent.push(orders(platform.world).all().at(-1)!._id);
  }
  const expected = told.map((mark, i) => (mark ? expect.stringMatching(new RegExp(`${numberOf(['my-new', 'jonas'][i])}$`)) : name));
  const names = () =>
    Promise.all(sent.map(async id => (await as('divya', `GET OMS/order/purchase-orders/${id}1`)).data.vendorOrganizationName as string));
  expect(await names()).toEqual(expected);
  orders(platform.world).need(sent[1]).state = 'confirmed';
  expect(await names()).toEqual(expected);
});

it('whoever proves a phone gets no code for two numbers in one field', async () => {
  const send = (phone_number: string) =>
    as('my-new', 'POST ACC/otp/send-otp-through-sms?actionType=sign-up', { extension: '91', phone_number });
  await expect(send('9876500999,9000000001')).rejects.toThrow('Enter your phone number');
  await send('98765 00999');
});

it('a new business that is called like a haulier whom the reader pays from the wallet has a number', async () => {
  const { organization, profile } = of('jonas');
  const change = { organization: { organization_name: 'Sahyadri Roadlines' } };
  await as('jonas', `PATCH ACC/organization/${organization!._id}/${profile!._id}`, change);
  await sendOrder('jonas', of('meena').organization!._id, { tradeType: 'Sell' });
  const { data } = await as('meena', `GET OMS/order/purchase-orders/${orders(platform.world).all().at(-1)!._id}1`);
  expect([data.vendorOrganizationName, data.hasNamesake]).toEqual([`Sahyadri Roadlines ${numberOf('jonas')}`, true]);
});

it('whoever has taken the name of a partner since they agreed goes on under the old one where goods and money are theirs', async () => {
  const { world } = platform;
  const { organization, profile } = of('jonas');
  const before = organization!.organization_name;
  const { organization_name } = of('anila').organization!;
  await sendOrder('jonas', of('divya').organization!._id, { tradeType: 'Sell' });
  const order = orders(world).all().at(-1)!;
  Object.assign(order, { state: 'confirmed', parties: partiesOf(world, order), deliveryPending: true, currencyCode: 'INR' });
  order.debit = { reason: 'Storage', amount: 5 };
  const [payer, receiver] = [order.buyer, order.seller];
  const paid = { order: order._id, payer, receiver, by: receiver, way: 'outside', amount: 5, currencyCode: 'INR', paymentModeName: 'Cash' };
  const { _id: payment } = addPayment(world, paid as NewPayment);
  const rename = (name: string) =>
    as('jonas', `PATCH ACC/organization/${organization!._id}/${profile!._id}`, { organization: { organization_name: name } });
  const namesOf = async () => {
    const { data: read } = await as('divya', `GET OMS/order/purchase-orders/${order._id}1`);
    const { data: dues } = await as('divya', 'GET OMS/payment-mile-stone/unpaid?pageSize=100');
    const due = own<Answer>(dues, row => row.odrId === Number(order._id));
    const { organization_name: paidTo } = await as('divya', `GET OMS/payment-made/${payment}`);
    const { facts } = await as('divya', 'POST PARTNER/transactions/document', { orderId: `${order._id}4` });
    return new Set([
      facts.find(([label]: string[]) => label === 'You buy from')[1],
      read.vendorOrganizationName,
      read.vendor_data.organization_id.organization_name,
      due.odrVendorOrganizationName,
      paidTo,
    ]);
  };
  await rename(organization_name);
  expect([...(await namesOf())]).toEqual([before]);
  // They don't learn whom their partner knows.
  const { data } = await as('jonas', `GET OMS/order/sale-orders/${order._id}2`);
  expect(data.vendorOrganizationName).toBe(organization_name);
  await rename('Morgentau Kontor');
  expect([...(await namesOf())]).toEqual(['Morgentau Kontor']);
});

it('nobody says yes to their own offer in place of whoever got it', async () => {
  const offered = own(
    answers(platform.world).all(),
    a => a.status === 'Open' && a.kind === 'proposal' && a.to === of('omar').organization!._id,
  );
  const writer = own(users(platform.world).all(), u => u.organizations.includes(offered.organization));
  await sendOrder(writer.user_email.email, offered.to, { tradeType: 'Sell', proposal_id: offered._id });
  expect(offered.status).toBe('Open');
  await as('omar', `PATCH NET/sn-sales-documents/status/${offered._id}`, { status: 'Accepted' });
  const { _id } = orders(platform.world).all().at(-1)!;
  await as('omar', run('vemo-update-purchase-document-status'), { id: `${_id}1`, status: 'Rejected' });
  expect(offered.status).toBe('Accepted');
});

it('an offer without a currency is one in that of the requirement, and so is its order', async () => {
  const { _id: sn_requirement_id, currency } = own(
    requirements(platform.world).all(),
    r => r.organization === of('divya').organization!._id && r.type === 'Buy' && r.status === 'Open',
  );
  const offer = { sn_requirement_id, quantity: 5, estimated_price: 3, currency: 'none' };
  const { _id, currency: shown } = await as('jonas', 'POST NET/sn-sales-documents/proposals', offer);
  expect(shown._id).toBe(currency);
  await as('divya', `PATCH NET/sn-sales-documents/status/${_id}`, { status: 'Accepted' });
  const items = [{ item_name: 'Tea', quantity: 5, rate: 3, amount: 15 }];
  const order = { quotation: { quotation_id: _id }, ref_org_id: of('jonas').organization!._id, items, grand_total: 15 };
  expect((await as('divya', 'POST OMS/order', order)).order.currency_code).toBe(shown.currency_code);
});

it('no part of an order turns round the price that is read behind it', async () => {
  const line = { itemName: 'Pepper\u202e', quantity: 1, rate: 10, amount: 10, unitCode: 'KG\u202e' };
  const way = { port_of_destination: [{ name: 'Kochi\u202e' }] };
  await sendOrder('jonas', of('divya').organization!._id, { tradeType: 'Sell', itemDocuments: [line], shipping_details: way });
  const read = await as('divya', 'POST PARTNER/transactions/document', { orderId: orders(platform.world).all().at(-1)!._id });
  // Nor is what its sender calls the goods a label, which would be the app's own word.
  expect(read.facts).toContainEqual(['Goods', expect.stringContaining('Pepper · 1 KG × ')]);
  expect(JSON.stringify(read.facts)).not.toContain('\u202e');
});

it('an order names one country to whoever reads it by its name, and by its code', async () => {
  const from = { _id: INDIA, country_code: 'IN', country_name: 'Vietnam' };
  await sendOrder('jonas', kaveri(), { shipping_details: { destination_of_country: [from] } });
  const { form } = orders(platform.world).all().at(-1)!;
  expect(form!.shipping_details!.destination_of_country).toMatchObject([{ country_code: 'VN', country_name: 'Vietnam' }]);
});

it('a partner reads where to pay a business, and not the papers that prove its account', async () => {
  const account = own(bankAccounts(platform.world).all(), a => a.organization === of('anila').organization!._id);
  account.documents = [{ file: SAMPLE_PDF, type: 'image' }];
  const read = async (reader: string) =>
    (await as(reader, 'POST PAY/:realm/:user/bank-accounts/history', { userId: of('anila').user.registry_user_id })).data[0];
  const { accountNumber } = account;
  expect([await read('anila'), await read('divya')]).toMatchObject([{ accountNumber, documents: [{}] }, { accountNumber }]);
  expect(await read('divya')).not.toHaveProperty('documents');
  // An order from her second business would be paid into the account of the first.
  await as('anila', 'POST ACC/organization', { org_data: { organization_name: 'Malabar Crest Teas', organization_country: INDIA } });
  expect(await read('divya')).toBeUndefined();
});

it('a business that was entered without a phone is not given to whoever has none', async () => {
  const data = {
    organization_name: 'Periyar Looms',
    organization_country: INDIA,
    email_id: 'a@looms.test',
    phone_number: '',
    phone_ext: '91',
  };
  await as('meena', 'POST OMS/businesses', { data });
  const email = 'stranger@trader.test';
  newUser(platform.world, email);
  await as(email, 'POST ACC/otp/send-otp-through-sms?actionType=sign-up', { phone_number: '-', extension: '91' });
  const input = { phoneNumber: '-', countryId: INDIA, otp: FOUR_DIGITS };
  await expect(as(email, run('verify-user-phone'), { input })).rejects.toThrow('Enter your phone number');
  expect(await as(email, 'POST ACC/organization/existing-organizations', { phone: '-' })).toEqual([]);
});

it('whoever gets the link on which somebody else signs, pays or shows who they are reads for whom that counts', async () => {
  const { dev, world, origin } = platform;
  const page = async (address: string) => (await fetch(address)).text();
  const [borrower, director] = ['docs', 'nurul'].map(account => dev.account(account));
  const { data } = await as('docs', 'GET LMS/lending-limit/financial-meta-data');
  const { loanAgreementDocumentId } = data[0].transcationDetail.pgData;
  const { whose } = await as('omar', `POST PARTNER/signatures/${loanAgreementDocumentId[0].refId}`, {});
  const { business, email } = whose;
  expect([business, email]).toEqual([borrower.organization!.organization_name, borrower.user.user_email.email]);

  expect((await as('docs', `GET PARTNER/loan-sdk/${loanAgreementDocumentId[0].loanId}`)).whose).toEqual(whose);

  const statement = await as('docs', run('perfios-bank-statements-link'), { input: { returnUrl: origin } });
  const [paper] = rowsOf(world, 'lender-paper').all();
  const input = { loanId: loanAgreementDocumentId[0].loanId, digitalAssetId: paper._id };
  const call = await as('docs', run('recollect-get-video-kyc-url'), { input });
  for (const url of [statement.data.data.transactionLink.url, call.data.url])
    expect(await page(url.replace('127.0.0.1', 'localhost'))).toContain(`meant(${JSON.stringify(whose)})`);
  const { invitationDataList } = await as('nurul', `GET ACC/onboard-business-users/list/${director.organization!._id}`);
  const { onfidoKycUrl } = invitationDataList.find((d: Answer) => d.onfidoKycUrl);
  expect(await page(onfidoKycUrl.replace('127.0.0.1', 'localhost'))).toContain(director.user.user_email.email);
  const { _id: paidToOrgId, organization_name: paidToOrgName } = organizationOf(world, 'Deccan Harvest Exports');
  const due = { paymentModeName: 'Payment Gateway', orderId: 5006, amount: 1, paidToOrgId, paidToOrgName };
  const { tqPaymentOrder } = await as('divya', 'POST OMS/payment-received', due);
  expect(await page(`${origin}/partner/checkout/${tqPaymentOrder.data.partnerOrderId}`)).toContain(of('divya').user.user_email.email);
});

it('nobody writes on the button of their post', async () => {
  const { _id } = platform.dev.account('anila').organization!;
  const { my_items } = await as('anila', `GET NET/sn-items/get-my-items?organization_id=${_id}`);
  const about = { source_type: 'item', source_id: my_items[0]._id, button_name: 'INR 82,560 has arrived for you. Collect it' };
  const post = await as('anila', 'POST NET/sn-post/sn-post', { post_description: 'New harvest', ...about });
  expect(post.button_name).toBe('View Product');
});

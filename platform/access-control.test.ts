import { io } from 'socket.io-client';
import { describe, expect, it } from 'vitest';
import { environment } from '@env';
import { reviews } from './businesses/reviews';
import { rooms } from './chat/rooms';
import { FOUR_DIGITS, SIX_DIGITS } from './codes';
import { creditLineOf } from './credit/credit-lines';
import { workflowRoute } from './endpoint';
import { SAMPLE_PDF } from './files';
import { KYC_FORM } from './hosted/proofs';
import { legalTypes } from './lists/legal-types';
import { live } from './live';
import { answers } from './market/answers';
import { items } from './market/items';
import { requirements } from './market/requirements';
import { payments } from './money/payments';
import { amendments } from './orders/amendments';
import { orders } from './orders/orders';
import { statusUpdate } from './orders/repeated-values';
import { users, newUser } from './people/people';
import { FREIGHT, services } from './services/trade-services';
import { type ResponseData, sendAs, platform } from './test-platform';
import { directors } from './verification/directors';
import { rowsOf, world } from './world';

// These tests use records of Meena's business, Kaveri. Jonas is the stranger: he has nothing to do with it.
const recordsOf = (account: string) => platform.dev.account(account);
const findRow = <T extends object>(rows: T[], test: (row: T) => boolean): T & { _id: string } => rows.find(test) as T & { _id: string };
const kaveri = () => recordsOf('meena').organization!._id;
const order = () => findRow(orders.all(), o => o.seller === kaveri());
const requirement = () => findRow(requirements.all(), r => r.organization === kaveri());
const room = () => findRow(rooms.all(), r => r.organizations[0] === kaveri());
/** The id of the first record of a kind that belongs to Meena's business. */
const firstIdOf = (kind: string) => findRow(rowsOf(kind).all() as { organization?: string }[], r => r.organization === kaveri())._id;
const unansweredReview = () => findRow(reviews.all(), r => r.organization === kaveri() && !r.review_reply)._id;
const requestedPayment = () => findRow(payments.all(), p => p.status === 'Requested' && p.payer === kaveri());
const openOffer = () => findRow(answers.all(), a => a.status === 'Open' && a.to === kaveri())._id;
const directorOf = (organization: string) => findRow(directors.all(), d => d.organization === organization);
/** A change of an order in which Jonas's business takes no part. */
const amendment = () => {
  const jonas = recordsOf('jonas').organization!._id;
  return findRow(amendments.all(), ({ order }) => ![orders.need(order).buyer, orders.need(order).seller].includes(jonas));
};

describe('a stranger may not', () => {
  it.each<[string, () => string, (() => object)?]>([
    ['read an order', () => `GET OMS/order/sale-orders/${order()._id}2`],
    ['read the documents of an order', () => `GET OMS/order/documents/${order()._id}`],
    ['print an order', () => `GET OMS/order/pdf-files/${order()._id}`],
    ['read a change of an order', () => `GET OMS/order/amendment-records/${amendment()._id}`],
    ['read the payments of an order', () => `GET OMS/payment-received?orderId=${order()._id}`],
    ['decline a request for a payment', () => 'PATCH OMS/payment-requests', () => ({ id: requestedPayment()._id, status: 'Declined' })],
    ['acknowledge a due', () => 'POST OMS/order/due-amount-acknowledgements', () => ({ orderId: order()._id })],
    ['read the answers to a requirement', () => `GET NET/sn-requirements/get-my-requirement/${requirement()._id}`],
    ['close a requirement', () => `PATCH NET/sn-requirements/close/${requirement()._id}`],
    ['invite to a requirement', () => 'POST NET/sn-requirements/invitations', () => ({ requirement_id: requirement()._id })],
    ['read a chat', () => `GET NET/message/get-messages/${room()._id}`],
    ['write into a chat', () => 'POST PARTNER/chat', () => ({ roomId: room()._id, text: 'Hello' })],
    ['see who chats', () => `GET NET/room/room-detail/${room()._id}`],
    ['read a whole organisation', () => `GET ACC/organization/${kaveri()}/self`],
    ['change an organisation', () => `PATCH ACC/organization/${kaveri()}/${recordsOf('meena').profile!._id}`, () => ({})],
    ['change a business page', () => `PATCH NET/sn-org-profile/${recordsOf('meena').profile!._id}`, () => ({ about_us: 'Ours' })],
    ['read the check of a business', () => `GET NET/org-verifications/payment/${kaveri()}`],
    ['find the account manager', () => `GET ACC/account-managers/${kaveri()}`],
    ['remove a director', () => `DELETE ACC/onboard-business-users/${directorOf(kaveri())._id}`],
    ['become the primary user', () => `POST ACC/onboard-business-users/make-user-primary/${kaveri()}/${recordsOf('jonas').user._id}`],
    [
      'prove an identity',
      () => `POST PARTNER/identity/${directorOf(recordsOf('nurul').organization!._id)._id}`,
      () => ({ status: 'Approved' }),
    ],
    ['read a freight request', () => `GET NET/dynamic-forms/service-requests/${firstIdOf('service-request')}`],
    ['read an offer', () => `GET NET/sn-sales-documents/quotations/${openOffer()}`],
    ['decide on an offer', () => `PATCH NET/sn-sales-documents/status/${openOffer()}`, () => ({ status: 'Accepted' })],
    ['take a product off the market', () => `DELETE NET/sn-items/${firstIdOf('item')}`],
    ['read a bank account', () => `GET ACC/bank-accounts/${firstIdOf('bank-account')}`],
    ['read what a business owes', () => `GET OMS/order/organization/${kaveri()}/kpi`],
    ['read its credit line', () => `GET NET/sn-org-profile/get-pg-details/${recordsOf('meena').profile!._id}`],
    ['read a loan', () => 'GET LOAN/loan-request/:realm/:user/1?loanId=3107'],
    ['answer a review', () => `POST NET/sn-reviews/replies/${unansweredReview()}`, () => ({ review_reply: 'Thank you' })],
    ['change a review', () => `PATCH NET/sn-reviews/${unansweredReview()}`, () => ({ review_rating: 1 })],
    ['join a business that has not asked', () => `POST ACC/user/invitations/${kaveri()}`, () => ({ isAccepted: true })],
    ['hand in a bank statement', () => `POST PARTNER/statement/${kaveri()}`, () => ({ status: 'ACCEPTED' })],
  ])('%s', async (_, call, body) => {
    await expect(sendAs('jonas', call(), body?.())).rejects.toThrow(/40[0-9]|not|Only|own/);
    expect(platform.unhandledRequests).toEqual([]);
  });
});

it('an enquiry that was answered with a quotation can no longer be accepted, rejected or cancelled', async () => {
  const quotation = findRow(answers.all(), a => a.kind === 'quotation' && a.status === 'Open');
  const decide = (organization: string, status: string) => {
    const writer = findRow(users.all(), u => u.organizations.includes(organization));
    return sendAs(writer.user_email.email, `PATCH NET/sn-sales-documents/status/${quotation.enquiry}`, { status });
  };
  for (const status of ['Accepted', 'Rejected']) await expect(decide(quotation.organization, status)).rejects.toThrow('no longer open');
  await expect(decide(quotation.to, 'Cancelled')).rejects.toThrow('no longer open');
});

describe('contacts and accounts', () => {
  it('of a business are shown to its partners only', async () => {
    const accounts = async (account: string) =>
      (await sendAs(account, 'POST PAY/:realm/:user/bank-accounts/history', { userId: recordsOf('anila').user.registry_user_id })).data
        .length;
    // Divya buys from Anila, so she may see Anila's bank account.
    expect([await accounts('anila'), await accounts('divya'), await accounts('jonas')]).toEqual([1, 1, 0]);

    const partner = async (account: string, businessMode: string) => {
      const { data } = await sendAs(account, `GET OMS/businesses?businessMode=${businessMode}&search=Malabar&limit=1`);
      return data[0].organization_id.organization_phone_number?.phone_number;
    };
    expect(await partner('divya', 'connection')).toBeTruthy();
    expect(await partner('jonas', 'others')).toBeUndefined();
    const known = {
      data: { organization_id: recordsOf('anila').organization!._id, email_id: 'typed@jonas.test', phone_number: '1', trade_type: 'Buy' },
    };
    const { org_data } = (await sendAs('jonas', 'POST OMS/businesses', known)).data;
    expect([org_data.organization_email.email, org_data.organization_phone_number.phone_number]).toEqual(['typed@jonas.test', '1']);
  });

  it('of a requirement are shown only to businesses that have answered it or opened the contact', async () => {
    const wanted = findRow(requirements.all(), r => r.organization === recordsOf('omar').organization!._id && r.status === 'Open');
    const phone = async (account: string) =>
      (await sendAs(account, `GET NET/sn-requirements/details/${wanted._id}`)).data.contact_number?.phone_number;
    expect(await phone('omar')).toBeTruthy();
    expect(await phone('jonas')).toBeUndefined();
    await sendAs('jonas', 'POST NET/contact-views', { to_org_id: wanted.organization });
    expect(await phone('jonas')).toBe(await phone('omar'));
    const feed = await fetch(`${platform.origin}/network/sn-requirements/feed`, { method: 'POST' });
    expect(await feed.text()).not.toContain(wanted.contact_number!.phone_number);

    await sendAs('omar', 'POST NET/sn-requirements/invitations', { requirement_id: wanted._id, invitee_org_id: kaveri() });
    const isInvited = async (account: string) =>
      (await sendAs(account, `GET NET/sn-requirements/related-businesses/${wanted._id}?limit=-1`)).data.some(
        (b: ResponseData) => b.invited,
      );
    expect([await isInvited('omar'), await isInvited('jonas')]).toEqual([true, false]);
  });
});

it('each step of a trade can be taken only by the side whose turn it is', async () => {
  const sendCode = (account: string, actionType: string, orderId: string) =>
    sendAs(account, 'POST OMS/otp/create-otp', { deliveredTo: recordsOf(account).user.user_email.email, actionType, orderId });
  /** Sends a request as the side whose turn it is. Before that, two others must fail with it, even with a valid code of their own. */
  const only = async (account: string, call: string, body?: object, confirms?: [action: string, order: string]): Promise<ResponseData> => {
    for (const other of ['jonas', 'omar']) {
      if (confirms) await sendCode(other, ...confirms);
      await expect(sendAs(other, call, body), `${other} ${call}`).rejects.toThrow(/^4/);
    }
    if (confirms) await sendCode(account, ...confirms);
    return sendAs(account, call, body);
  };
  const wanted = { title: 'Pepper', requirement_type: 'Buy', quantity: 5 };
  const { _id: sn_requirement_id } = await sendAs('divya', 'POST NET/sn-requirements', wanted);
  const { _id: proposal } = await sendAs('anila', 'POST NET/sn-sales-documents/proposals', {
    sn_requirement_id,
    quantity: 5,
    estimated_price: 3,
    rate_unit_id: null,
    currency: null,
  });
  await only('divya', `GET NET/sn-requirements/get-my-requirement/${sn_requirement_id}`);
  await only('anila', `GET NET/sn-sales-documents/order-prefills/${proposal}?type=sn-buy-requirement`);
  await only('divya', `PATCH NET/sn-sales-documents/status/${proposal}`, { status: 'Accepted' });
  const goods = { items: [{ item_name: 'Pepper', quantity: 5, rate: 3, amount: 15 }], grand_total: 15, currency_code: 'INR' };
  const parties = { ref_org_id: recordsOf('anila').organization!._id, profile_id: recordsOf('divya').profile!._id };
  const { currency } = answers.need(proposal);
  await only('divya', 'POST OMS/order', { quotation: { quotation_id: proposal }, ...parties, currency, ...goods });

  const { _id: order } = orders.all().at(-1)!;
  const update = (side: 'buyer' | 'seller', status: string) => ({ ...statusUpdate(orders.need(order), side, status), otp });
  const updatePurchase = workflowRoute('vemo-update-purchase-document-status');
  const updateSale = workflowRoute('vemo-update-sales-document-status');
  const otp = FOUR_DIGITS;
  await only('anila', updateSale, update('seller', 'Accepted'), ['Order Approved', order]);
  for (const page of ['documents', 'payments', 'logistics-orders']) await only('divya', `GET OMS/order/${page}/${order}`);
  const paper = { documentType: 'Invoice', mediaUrl: `${platform.origin}/dam/files/${SAMPLE_PDF}/a.pdf`, mediaId: SAMPLE_PDF };
  await only('anila', `POST OMS/order/documents/${order}`, paper);
  const source_id = services.named('navigation', FREIGHT)._id;
  const field_config = [{ field_name: 'invoice_amount', field_value: 15 }];
  const { _id: freightRequest } = await only('divya', 'POST NET/dynamic-forms/service-requests', {
    source_id,
    field_config,
    order_id: order,
  });
  platform.dev.clock({ by: 16 });
  const quoted = await only('divya', `GET NET/dynamic-forms/request-quotations/${freightRequest}`);
  const { quotation_id, bid_id } = quoted.services[0];
  await only('divya', `POST NET/dynamic-forms/quotation-bookings/${quotation_id._id}`, { bid_id: bid_id._id, coupon_id: null });
  await only('divya', 'POST OMS/payment-made', { orderId: order, amount: 15, paymentDate: new Date(world.now()), paymentModeName: 'Cash' });
  const { _id: payment } = payments.all().at(-1)!;
  await only('divya', `GET OMS/payment-made/${payment}`);
  await only('anila', `GET OMS/payment-received/${payment}`);
  await only('anila', 'PATCH OMS/payment-statuses', { id: payment, status: 'Accepted' });
  await only('divya', 'POST OMS/delivery-notes', { id: Number(`${order}6`), otp }, ['Delivery', order]);
  await only('divya', workflowRoute('vemo-raise-dispute'), { input: { orderId: Number(order) } });
  await only('anila', updateSale, update('seller', 'Initialized'), ['Closure Initiation', order]);
  await only('divya', updatePurchase, update('buyer', 'Closed'), ['Order Closure', order]);
  expect(orders.need(order).state).toBe('closed');
});

describe('a person who is invited by a business', () => {
  /** The businesses that a user can choose from after signing in, with those that invite them. */
  const listedFor = (account: string) => JSON.parse(platform.dev.signIn(account)['userOrganizations'] ?? '[]') as ResponseData[];
  it('keeps their account unchanged until they accept, and sees who invites them', async () => {
    const { user } = recordsOf('jonas');
    const before = structuredClone(user);
    const business = recordsOf('my-new').organization!;
    const ownerData = [{ firstName: 'J', lastName: 'K', email: user.user_email.email, country: 'DE', phone: '301', ext: '49' }];
    await sendAs('my-new', 'POST ACC/onboard-business-users/invite', { ownerData, totalDirectorCount: 1 });
    expect(user).toEqual(before);
    // Jonas's approved identity check doesn't count for that business, which can't see it either.
    const { invitationDataList } = await sendAs('my-new', `GET ACC/onboard-business-users/list/${business._id}`);
    expect(invitationDataList[0]).toMatchObject({ invitedUserDetails: { onfidoKycStatus: 'Pending' } });
    expect(
      [invitationDataList[0].toUser, invitationDataList[0].onfidoKycUrl, recordsOf('my-new').profile!.kycStatus].filter(Boolean),
    ).toEqual([]);

    const inviting = listedFor('jonas').find(o => o.invitation);
    expect(inviting).toMatchObject({ organization_id: { _id: business._id }, invitation: { email: 'my-new@demo.test', isDirector: true } });
    await expect(sendAs('omar', `POST ACC/user/invitations/${business._id}`, { isAccepted: true })).rejects.toThrow('no longer open');
    // The app may send its answer twice, when the first response was lost.
    for (let i = 0; i < 2; i++) await sendAs('jonas', `POST ACC/user/invitations/${business._id}`, { isAccepted: true });
    expect(user.organizations).toEqual([...before.organizations, business._id]);
    expect(user.default_realm_identifier).toBe(before.default_realm_identifier);
  });
  it('keeps the verification status of their own business when they join one abroad', async () => {
    const kycStatus = async () => (await sendAs('meena', 'GET NET/sn-org-profile/org/get-user-data')).snOrgProfile.kycStatus as string;
    const ownerData = [
      { firstName: 'M', lastName: 'R', email: recordsOf('meena').user.user_email.email, country: 'IN', phone: '3', ext: '91' },
    ];
    await sendAs('nurul', 'POST ACC/onboard-business-users/invite', { ownerData });
    await sendAs('meena', `POST ACC/user/invitations/${recordsOf('nurul').organization!._id}`, { isAccepted: true });
    expect([recordsOf('meena').user.onfido_kyc_status, await kycStatus()]).toEqual(['Pending', 'Approved']);
  });
  it('has no open invitation after declining, and none from a business that they work for already', async () => {
    const business = recordsOf('meena').organization!._id;
    await sendAs('meena', 'POST PARTNER/transactions/user-invite', { name: 'Jonas', email: recordsOf('jonas').user.user_email.email });
    expect(listedFor('jonas').some(o => o.invitation)).toBe(true);
    const colleague = { name: 'Karthik', email: recordsOf('karthik').user.user_email.email };
    await expect(sendAs('meena', 'POST PARTNER/transactions/user-invite', colleague)).rejects.toThrow('works for your business already');
    await sendAs('jonas', `POST ACC/user/invitations/${business}`, { isAccepted: false });
    expect(listedFor('jonas')).toEqual([]);
    await expect(sendAs('jonas', `POST ACC/user/invitations/${business}`, { isAccepted: true })).rejects.toThrow('no longer open');
  });
});

it('whoever names a colleague as the director cannot do the identity check in their place', async () => {
  const name = (email: string, notADirector: boolean) =>
    sendAs('nurul', 'POST ACC/onboard-business-users/invite', {
      ownerData: [{ firstName: 'A', lastName: 'R', email, country: 'MY', phone: '1', ext: '60', isPrimaryUser: true }],
      notADirector,
    });
  expect((await name(recordsOf('aisha').user.user_email.email, true)).primaryUserInviteUrl).toBeUndefined();
  expect((await name(recordsOf('nurul').user.user_email.email, false)).primaryUserInviteUrl).toContain('/partner/identity/');
});

describe('the KYC of a business', () => {
  const SUBMIT = 'PATCH NET/kyc-request/submit-kyc-doc';
  it('stays with the user who has submitted it, whatever a colleague sends', async () => {
    const documentStatuses = () => sendAs('meena', 'GET NET/kyc-request/kyc-document-statuses');
    const before = await documentStatuses();
    const { kycStatus, kycRequestedBy, system_user_id } = recordsOf('meena').profile!;
    const pan = { type: 'tax_proof', proof_type: 'Pan Card', proof_id: 'pan', proof_document_number: 'ABCPN4821K', media: [] };
    await sendAs('karthik', 'POST NET/kyc-request/proof-documents', pan);
    await sendAs('karthik', SUBMIT, { ...KYC_FORM, verification_document: [pan] });
    expect(recordsOf('karthik').user.user_kyc_status).toBe('Pending');
    expect(recordsOf('meena').profile).toMatchObject({ kycStatus, kycRequestedBy, system_user_id });
    expect(await documentStatuses()).toEqual(before);
  });
  it('hides a person’s documents from their colleagues', async () => {
    const path = `GET NET/sn-org-profile/${recordsOf('meena').profile!._id}`;
    const papers = async (account: string) => (await sendAs(account, path)).data.verification_document as ResponseData[];
    const before = await papers('meena');
    expect((await papers('karthik')).map(p => !!p.media)).toEqual([false, false, true]);
    const verification_document = before.map(p => ({ ...p, media: [], proof_document_number: 'mine' }));
    await sendAs('karthik', 'POST NET/sn-org-profile/change-requests/edit-profile', { profile: { verification_document } });
    expect((await papers('meena')).map(p => p.proof_document_number === 'mine').sort()).toEqual([false, false, true]);
  });
  it('keeps the documents of two colleagues apart, even before it is submitted', async () => {
    const { profile } = recordsOf('meena');
    Object.assign(profile!, { kycRequestedBy: undefined, kycStatus: undefined });
    for (const { _id } of rowsOf('proof').all()) rowsOf('proof').remove(_id);
    const paper = (type: string) => ({ type, proof_type: type, proof_id: type, proof_document_number: '42', media: [] });
    const cards = ['identity_proof', 'tax_proof'].map(paper);
    for (const card of cards) await sendAs('meena', 'POST NET/kyc-request/proof-documents', card);
    await sendAs('meena', 'POST NET/sn-org-profile/drafts', { profile: { about_us: 'Spices', verification_document: cards } });

    const seen = async (account: string) => (await sendAs(account, `GET NET/sn-org-profile/${profile!._id}`)).data;
    const papersOf = ({ documents, draft_detail }: ResponseData) => [documents.length, draft_detail.verification_document.length];
    expect([papersOf(await seen('meena')), papersOf(await seen('karthik'))]).toEqual([
      [2, 2],
      [0, 0],
    ]);
    expect(JSON.stringify(await seen('karthik'))).not.toContain('"42"');
    const body = { ...KYC_FORM, verification_document: [paper('trade_proof')], mandatoryDocPresCheck: true };
    await expect(sendAs('karthik', SUBMIT, body)).rejects.toThrow('Documents are missing');
    await sendAs('karthik', SUBMIT, { ...body, verification_document: ['identity_proof', 'tax_proof', 'trade_proof'].map(paper) });
    expect((await seen('meena')).documents).toHaveLength(3);
  });
  it('lets no colleague change the legal type or who signs for the business', async () => {
    const other = legalTypes.named('legal_type_key', 'proprietorship')._id;
    await expect(sendAs('karthik', 'PATCH NET/legal-entity-type', { legalTypeId: other })).rejects.toThrow('Only the owner');
    const { user, organization, profile } = recordsOf('karthik');
    profile!.pgRequestedBy = user._id;
    creditLineOf(organization!._id)!.pgStatus = 'PENDING';
    const primary = `POST ACC/onboard-business-users/make-user-primary/${organization!._id}/${user._id}`;
    await expect(sendAs('karthik', primary)).rejects.toThrow('Only the owner');
  });
  it('lets only the person who has applied for credit become the primary user', async () => {
    const { user, organization } = recordsOf('karthik');
    const primary = `POST ACC/onboard-business-users/make-user-primary/${organization!._id}/${user._id}`;
    await expect(sendAs('karthik', primary)).rejects.toThrow('Only the person who applied');
    expect(recordsOf('meena').profile!.system_user_id).toBe(recordsOf('meena').user.registry_user_id);
  });
});

describe('a colleague who does not sign for the business', () => {
  const loanRequest = { loanData: { loanAmount: 5000, tenureDays: 60, loanProductId: 401 } };
  const creditOf = async (account: string) =>
    (await sendAs(account, 'GET LOAN/lending-limit/financial-meta-data')).data[0].transcationDetail.pgData;
  it('can neither borrow nor sign', async () => {
    await expect(sendAs('karthik', workflowRoute('vemo-tf-create-loan-request'), loanRequest)).rejects.toThrow('Only the person who signs');
    const initiate = 'POST REPAY/tqpay/api/v1/bnpl/realm/:realm/user/:user/repayments/action/initiate';
    await expect(sendAs('arun', initiate, { sourceTransactionId: 3118, amount: 500 })).rejects.toThrow('Only the person who signs');
    const repayment = { referenceTypeId: 3118, amount: '500', otp: SIX_DIGITS };
    await expect(sendAs('arun', workflowRoute('bank-transfer'), { input: repayment })).rejects.toThrow('Only the person who signs');
    const { loans } = await creditOf('pg-colleague');
    const input = { loanId: loans[0].id };
    for (const service of [
      'lsp-create-loan-agreement',
      'lsp-retrigger-loan-agreement',
      'lsp-user-lender-mandate-save',
      'recollect-tasks-submit',
    ])
      await expect(sendAs('pg-colleague', workflowRoute(service), { input })).rejects.toThrow('Only the person who signs');
  });
});

it.each([
  ['vemo-tf-create-loan-request', 'WF', '/workflow/engine', 401],
  ['vemo-claim-realm-data', 'WF', '/workflow/engine', 401],
  ['verify-user-phone', 'WF', '/workflow/engine', 401],
  ['delete-bank-account', 'PAYWF', '/pay/engine', 401],
  ['pg-products-fetch-apply', 'WF', '/workflow/engine', 200],
] as const)('the app’s own credential is accepted only by routes that allow it: %s', async (service, base, at, status) => {
  const { user } = recordsOf('meena');
  const path = workflowRoute(service, base)
    .slice(`POST ${base}`.length)
    .replace(':realm', user.default_realm_identifier)
    .replace(':user', user.registry_user_id);
  const headers = { authorization: `Basic ${environment.service_credential}`, 'content-type': 'application/json' };
  const answer = await fetch(`${platform.origin}${at}${path}`, { method: 'POST', headers, body: JSON.stringify({ input: {} }) });
  expect(answer.status).toBe(status);
});

it('the app’s own credential does not reveal who has applied for credit', async () => {
  const { user, profile } = recordsOf('pg-sign');
  expect(profile!.pgRequestedBy).toBe(user._id);
  const path = `/${user.default_realm_identifier}/${user.registry_user_id}/v1/execution/service/run/pg-products-fetch-apply`;
  const headers = { authorization: `Basic ${environment.service_credential}`, 'content-type': 'application/json' };
  const answer = await fetch(`${platform.origin}/workflow/engine${path}`, { method: 'POST', headers, body: '{}' });
  const { data } = (await answer.json()) as ResponseData;
  expect(Object.keys(data.loans[0])).toEqual(['id', 'loanProductId', 'status', 'product']);
});

it.each([
  ['gets no more messages of its chats', (id: string) => live.send(id, 'get-message-data', { data: {} })],
  ['no longer makes it appear online', (id: string) => expect(live.isOnline(id)).toBe(false)],
])('the phone of a user who has left a business %s', async (_, reachPhones) => {
  const { user, organization } = recordsOf('karthik');
  const query = { token: platform.dev.signIn('karthik')['accessToken'] };
  const phone = io(platform.origin, { path: '/chat-socket', transports: ['websocket'], query, forceNew: true });
  await new Promise<void>(done => phone.once('connect', done));
  const disconnected = new Promise(done => phone.once('disconnect', done));
  const received: unknown[] = [];
  phone.onAny((event: string) => received.push(event));
  user.organizations = user.organizations.filter(id => id !== organization!._id);
  reachPhones(organization!._id);
  expect([await disconnected, received]).toEqual(['io server disconnect', []]);
});

it('an invited colleague loses access once they are removed, and only its owner sees a hidden product', async () => {
  const { organization } = recordsOf('nurul');
  const { user } = recordsOf('venkat');
  const person = { firstName: 'V', lastName: 'P', email: user.user_email.email, country: 'IN', phone: '301', ext: '91' };
  await sendAs('nurul', 'POST PARTNER/transactions/user-invite', { name: 'V', email: person.email });
  await sendAs('venkat', `POST ACC/user/invitations/${organization!._id}`, { isAccepted: true });
  await sendAs('nurul', 'POST ACC/onboard-business-users/invite', { ownerData: [person] });
  const director = directors.all().at(-1)!;
  await sendAs('nurul', `DELETE ACC/onboard-business-users/${director._id}`);
  expect(user.organizations).not.toContain(organization!._id);

  const item = findRow(items.all(), i => i.organization === kaveri());
  item.status = 'Inactive';
  const read = (account: string) => sendAs(account, `GET NET/sn-items/my-items/${item._id}`);
  await expect(read('jonas')).rejects.toThrow('no longer available');
  expect((await read('meena'))._id).toBe(item._id);
});

it('an uploaded file has an id that nobody can guess, and chats and orders accept no files from other sites', async () => {
  const form = new FormData();
  form.append('file', new File(['secret'], 'passport.txt', { type: 'text/plain' }));
  const headers = { authorization: `Bearer ${platform.dev.signIn('meena')['accessToken']}` };
  const store = async () =>
    (await (await fetch(`${platform.origin}/dam/files`, { method: 'POST', body: form, headers })).json()) as ResponseData;
  const ids = [(await store()).mediaId, (await store()).mediaId] as string[];
  for (const id of ids) expect(id).toMatch(/^[\da-f]{24}$/);
  expect(ids[0].slice(0, 8)).not.toBe(ids[1].slice(0, 8));

  const query = { token: platform.dev.signIn('meena')['accessToken'] };
  const phone = io(platform.origin, { path: '/chat-socket', transports: ['websocket'], query, forceNew: true });
  const send = (media_id: string, temp_id: number) => {
    const doc_data = [{ type: 'image', media_id: { location: 'https://elsewhere.test/seen.png' } }];
    const document = { media: [{ type: 'image', media_id, mediaURL: 'https://elsewhere.test/seen.png' }] };
    phone.emit('add-message', { room_id: room()._id, type: 'Image', temp_id, doc_data, document });
    return new Promise<ResponseData>(done => phone.once('message-created', done));
  };
  const message = JSON.stringify(await send(ids[0], 1));
  expect([message.includes('elsewhere'), message.includes(`${platform.origin}/dam/files/${ids[0]}/`)]).toEqual([false, true]);
  expect((await send('unknown', 2)).data).toEqual({ message: 'This file does not exist' });
  phone.close();
  const paper = { documentType: 'Packing list', mediaUrl: 'https://elsewhere.test/list.pdf' };
  await expect(sendAs('meena', `POST OMS/order/documents/${order()._id}`, paper)).rejects.toThrow('This file does not exist');
});

it('each loan has its own key fact statement, which no upload of the same name replaces', async () => {
  const statement = async (loanId: number) =>
    (await sendAs('divya', workflowRoute('vemo-download-kfs-document', 'PAYWF'), { input: { loanId } })).data.url as string;
  const headers = { authorization: `Bearer ${platform.dev.signIn('jonas')['accessToken']}` };
  const form = new FormData();
  form.append('file', new File(['mine'], 'Key-fact-statement-3107.pdf', { type: 'application/pdf' }));
  const stored = (await (await fetch(`${platform.origin}/dam/files`, { method: 'POST', body: form, headers })).json()) as ResponseData;
  const addresses = [await statement(3107), await statement(3107), await statement(3118)];
  const ids = addresses.map(address => /files\/(\w+)\//.exec(address)![1]);
  expect(new Set(ids).size).toBe(2);
  expect(ids.map(id => id.slice(0, 4))).not.toContain(SAMPLE_PDF.slice(0, 4));
  expect(await (await fetch(stored.mediaURL as string)).text()).toBe('mine');
});

it('a message or a chat that a user deletes for themselves stays there for their colleagues', async () => {
  const { _id } = room();
  const read = async (account: string) => (await sendAs(account, `GET NET/message/get-messages/${_id}?limit=-1`)).data as ResponseData[];
  const hasRoom = async (account: string) =>
    (await sendAs(account, 'GET NET/room/room?limit=-1')).data.some((listed: ResponseData) => listed._id === _id) as boolean;
  const [latest, ...others] = await read('karthik');
  await sendAs('karthik', `DELETE NET/message/delete/${latest._id}?type=Me`);
  expect([await read('karthik'), await read('meena')]).toEqual([others, [latest, ...others]]);
  await sendAs('karthik', `DELETE NET/room/delete/${_id}`);
  expect([await read('karthik'), await read('meena')]).toEqual([[], [latest, ...others]]);
  expect([await hasRoom('karthik'), await hasRoom('meena')]).toEqual([false, true]);
});

it('a new business that has no page yet breaks no list of other businesses', async () => {
  const { _id } = recordsOf('meena').organization!;
  const { org } = await sendAs('meena', `POST ACC/organization/copy-organization/${_id}`, {});
  // From here on, Meena uses the new business.
  recordsOf('meena').user.default_realm_identifier = org.data.realm_identifier;
  const item = findRow(items.all(), i => i.organization === recordsOf('anila').organization!._id);
  await sendAs('meena', 'POST NET/sn-requirements', { title: 'Nobody’s', requirement_type: 'Buy', quantity: 5 });
  await sendAs('meena', 'POST NET/sn-items', { item_name: 'Nobody’s' });
  await sendAs('meena', 'POST NET/sn-sales-documents/enquiries', { item_id: item._id, quantity: 3 });
  const feeds = [
    await sendAs('omar', 'POST NET/sn-requirements/feed', { limit: 5 }),
    await sendAs('omar', 'POST NET/sn-items/feed', { limit: 5 }),
  ];
  expect(JSON.stringify(feeds)).not.toContain('Nobody');
  const received = await sendAs('anila', 'GET NET/sn-sales-documents/received-enquiries');
  expect(received.data[0].organization_id._id).toBe(org.data._id);
});

it('an offer without a currency gets that of the requirement, and so does its order', async () => {
  const { _id: sn_requirement_id, currency } = findRow(
    requirements.all(),
    r => r.organization === recordsOf('divya').organization!._id && r.type === 'Buy' && r.status === 'Open',
  );
  const offer = { sn_requirement_id, quantity: 5, estimated_price: 3, rate_unit_id: null, currency: 'none' };
  const { _id, currency: shown } = await sendAs('jonas', 'POST NET/sn-sales-documents/proposals', offer);
  expect(shown._id).toBe(currency);
  await sendAs('divya', `PATCH NET/sn-sales-documents/status/${_id}`, { status: 'Accepted' });
  const items = [{ item_name: 'Tea', quantity: 5, rate: 3, amount: 15 }];
  const parties = { ref_org_id: recordsOf('jonas').organization!._id, profile_id: recordsOf('divya').profile!._id };
  const order = { quotation: { quotation_id: _id }, ...parties, currency, items, grand_total: 15 };
  expect((await sendAs('divya', 'POST OMS/order', order)).order.currency_code).toBe(shown.currency_code);
});

it('an invited colleague who is no director can be removed, but only by their own business', async () => {
  const { organization } = recordsOf('nurul');
  const { user } = recordsOf('venkat');
  const { email } = user.user_email;
  await sendAs('nurul', 'POST PARTNER/transactions/user-invite', { name: 'V', email });
  await sendAs('venkat', `POST ACC/user/invitations/${organization!._id}`, { isAccepted: true });
  const list = async () => (await sendAs('nurul', 'GET ACC/user/invited-users')).data as ResponseData[];
  const joined = findRow(await list(), person => person.email === email);
  expect(joined.toUser).toBe(user._id);
  await expect(sendAs('meena', `DELETE ACC/onboard-business-users/${joined._id}`)).rejects.toThrow('do not belong');
  await sendAs('nurul', `DELETE ACC/onboard-business-users/${joined._id}`);
  expect(user.organizations).not.toContain(organization!._id);
  expect(await list()).not.toContainEqual(joined);
});

it('a user who is found by e-mail address is listed with the business that has this address', async () => {
  const { organization, user } = recordsOf('pg-ready');
  const { organization: other } = recordsOf('pg-sign');
  const { email } = user.user_email;
  const found = async () =>
    (await sendAs('jonas', 'POST ACC/user/find-by-email', { email })).map((row: ResponseData) => row.organization_id.organization_name);
  user.organizations = [organization!._id, other!._id];
  expect(await found()).toEqual([organization!.organization_name]);
  other!.organization_email = { email };
  expect(await found()).toEqual([other!.organization_name]);
});

it('a removed director loses access, however long they have worked there', async () => {
  const { user } = recordsOf('karthik');
  const director = findRow(directors.all(), d => d.toUser === user._id);
  await sendAs('meena', `DELETE ACC/onboard-business-users/${director._id}`);
  expect(user.organizations).not.toContain(director.organization);
});

it('an invitation can no longer be accepted once the business has withdrawn it', async () => {
  const email = 'late@trader.test';
  newUser(email);
  await sendAs('meena', 'POST PARTNER/transactions/user-invite', { name: 'Late', email });
  await sendAs('meena', 'POST ACC/onboard-business-users/invite', { ownerData: [{ firstName: 'L', lastName: 'T', email }] });
  await sendAs('meena', `DELETE ACC/onboard-business-users/${directors.all().at(-1)!._id}`);
  await expect(sendAs(email, `POST ACC/user/invitations/${kaveri()}`, { isAccepted: true })).rejects.toThrow('no longer open');
});

import { describe, expect, it } from 'vitest';
import { INDIA, MALAYSIA } from '@app/core/ids';
import { run } from './area';
import { SIX_DIGITS, WRONG_CODE } from './codes';
import { legalTypeProofs } from './hosted/proofs';
import { creditLineOf } from './seeds/credit-lines';
import { PACKING_LIST_PDF, SAMPLE_PDF } from './seeds/files';
import { legalTypes } from './seeds/legal-types';
import { organizations } from './seeds/organizations';
import { newUser } from './seeds/people';
import { profileOf } from './seeds/profiles';
import { walletOf } from './seeds/wallets';
import { type Answer, as, platform, sender } from './test-platform';
import { rowsOf } from './world';

const states = async (account: string) =>
  (await as(account, 'GET NET/kyc-request/kyc-document-statuses')).map((s: Answer) => [s.proof_name, s.acceptanceStatus]);

async function upload(account: string, path: string, fields: Record<string, string>, ...names: string[]): Promise<Answer> {
  const form = new FormData();
  for (const [name, value] of Object.entries(fields)) form.append(name, value);
  for (const name of names) form.append('files', new File(['x'], name, { type: 'image/png' }));
  const authorization = `Bearer ${platform.dev.signIn(account)['accessToken']}`;
  return (await fetch(platform.origin + path, { method: 'POST', body: form, headers: { authorization } })).json();
}
const card = (type: string, proof_type: string) => ({ docData: JSON.stringify({ consent: 'Y', type, proof_type, proof_id: type }) });

/** A picture of a card, as forms send it. */
const PICTURE = [{ media_id: PACKING_LIST_PDF }];

const SUBMIT = 'PATCH NET/kyc-request/submit-kyc-doc';
async function handIn(panFile: string) {
  const number = { aadhaarNo: '412345678901', consent: 'Y' };
  const { data } = await as('start', 'POST KYC/realm/:realm/user/:user/karza/aadhaar/trigger-aadhaar-otp', number);
  const proof = { ...number, accessKey: data.requestId, type: 'identity_proof', proof_type: 'Aadhar', proof_id: 'aadhar' };
  const check = (otp: string) => as('start', 'POST NET/kyc-request/submit-aadhar-detail-by-otp', { ...proof, otp });
  await expect(check('111111')).rejects.toThrow(WRONG_CODE);
  const asPan = { ...proof, type: 'tax_proof', otp: SIX_DIGITS };
  await expect(as('start', 'POST NET/kyc-request/submit-aadhar-detail-by-otp', asPan)).rejects.toThrow('does not exist');
  const aadhaar = (await check(SIX_DIGITS)).documentData;
  const pan = (await upload('start', '/network/kyc-request/pan-documents', card('tax_proof', 'Pan Card'), panFile)).documentData;
  const iec = {
    type: 'trade_proof',
    proof_type: 'IEC Certificate',
    proof_id: 'iec_certificate',
    proof_document_number: '0588001122',
    media: PICTURE,
  };
  const legalType = legalTypes(platform.world).named('legal_type_key', 'proprietorship')._id;
  const send = (...verification_document: object[]) =>
    as('start', SUBMIT, { verification_document, legalType, mandatoryDocPresCheck: true });
  // Anybody can read the number of a business on its page.
  for (const less of [[], [{ ...iec, media: [] }]]) await expect(send(aadhaar, pan, ...less)).rejects.toThrow('Documents are missing');
  await send(aadhaar, pan, iec);
}

it('takes the KYC of a business, checks each document and says which one it refuses, and why', async () => {
  await handIn('blurred.png');
  expect(await states('start')).toEqual([
    ['Aadhar', 'Pending'],
    ['Pan Card', 'Pending'],
    ['IEC Certificate', 'Pending'],
  ]);
  const { user, profile } = platform.dev.account('start');
  expect([user.user_kyc_status, profile!.kycRequestedBy]).toEqual(['Pending', user._id]);
  platform.dev.clock({ by: 20 });
  const [, pan] = await as('start', 'GET NET/kyc-request/kyc-document-statuses');
  expect(pan).toMatchObject({ proof_name: 'Pan Card', acceptanceStatus: 'Rejected', reason: expect.stringContaining('blurred') });
  expect(user.user_kyc_status).toBe('Rejected');
  // The page of the business is where they are told to replace it.
  const verification_document = [{ type: 'tax_proof', proof_type: 'Pan Card', proof_id: 'pan_card', media: PICTURE }];
  await as('start', 'POST NET/sn-org-profile/change-requests/edit-profile', { profile: { verification_document } });
  for (const by of [20, 10]) platform.dev.clock({ by });
  expect([user.user_kyc_status, profile!.kycStatus]).toEqual(['Approved', 'Approved']);
});

it('leaves the KYC to the lender when all documents are good', async () => {
  await handIn('pan.png');
  platform.dev.clock({ by: 20 });
  expect((await states('start')).map(([, state]: string[]) => state)).toEqual(['Accepted', 'Accepted', 'Accepted']);
  const { user } = platform.dev.account('start');
  expect(user.user_kyc_status).toBe('Pending');
  platform.dev.clock({ by: 10 });
  expect(user.user_kyc_status).toBe('Approved');
});

it('asks a colleague for their own papers only, decides them, and lets them pay then', async () => {
  const names = ['identity_proof', 'tax_proof', 'trade_proof'];
  const form = async () => (await as('karthik', `GET NET/sn-org-profile/${platform.dev.account('karthik').profile!._id}`)).data.documents;
  const files = async () => (await form()).map((d: Answer) => d.type);
  const owner = await as('meena', 'GET NET/kyc-request/kyc-document-statuses');
  expect([await files(), await states('karthik')]).toEqual([['trade_proof'], [['IEC Certificate', 'Accepted']]]);
  const [iec] = await form();
  const send = (...cards: object[]) => as('karthik', SUBMIT, { verification_document: [...cards, iec], mandatoryDocPresCheck: true });
  const number = { type: names[0], proof_type: 'Aadhar', proof_id: 'aadhar', media: PICTURE };
  await expect(send(number)).rejects.toThrow('Documents are missing');
  const pan = (await upload('karthik', '/network/kyc-request/pan-documents', card(names[1], 'Pan Card'), 'blurred.png')).documentData;
  await send(number, pan);
  platform.dev.clock({ by: 20 });
  const { user } = platform.dev.account('karthik');
  expect([user.user_kyc_status, await states('karthik')]).toEqual([
    'Rejected',
    [
      ['Aadhar', 'Accepted'],
      ['Pan Card', 'Rejected'],
      ['IEC Certificate', 'Accepted'],
    ],
  ]);
  await send((await upload('karthik', '/network/kyc-request/pan-documents', card(names[1], 'Pan Card'), 'pan.png')).documentData);
  platform.dev.clock({ by: 20 });
  platform.dev.clock({ by: 10 });
  expect([user.user_kyc_status, await files()]).toEqual(['Approved', names]);
  expect(await as('meena', 'GET NET/kyc-request/kyc-document-statuses')).toEqual(owner);
});

it('lets a colleague stand for the business after a refusal while nothing is signed, but not with papers of whoever was refused', async () => {
  const { profile, user } = platform.dev.account('karthik');
  profile!.kycStatus = 'Rejected';
  const shown = async (account: string) => (await as(account, `GET NET/sn-org-profile/${profile!._id}`)).data;
  const [iec, ...others] = (await shown('karthik')).documents;
  expect([iec.type, others]).toEqual(['trade_proof', []]);
  expect((await shown('karthik')).verification_document.map((d: Answer) => !!d.media)).toEqual([false, false, true]);
  const send = (...cards: object[]) => as('karthik', SUBMIT, { verification_document: [...cards, iec], mandatoryDocPresCheck: true });
  await expect(send()).rejects.toThrow('Documents are missing');
  const pan = (await upload('karthik', '/network/kyc-request/pan-documents', card('tax_proof', 'Pan Card'), 'pan.png')).documentData;
  expect((await shown('meena')).documents).toHaveLength(3);
  const cards = [{ type: 'identity_proof', proof_type: 'Aadhar', proof_id: 'aadhar', proof_document_number: '9', media: PICTURE }, pan];
  const signer = profile!.kycRequestedBy;
  const told = async () => (await as('meena', 'POST ACC/notification/get-notification-list', { limit: 1 })).data[0].title;
  await send(...cards);
  expect([profile!.kycRequestedBy, profile!.kycStatus, await told()]).toEqual([signer, 'Rejected', expect.not.stringContaining('signs')]);
  creditLineOf(platform.world, profile!.organization)!.transactionStatus = 'NA';
  await send(...cards);
  expect([profile!.kycRequestedBy, await told()]).toEqual([user._id, 'Somebody else signs now']);
  const personal = ({ type }: Answer) => type !== 'trade_proof';
  const files = async (account: string) =>
    (await shown(account)).documents.filter(personal).map((d: Answer) => d.documentURL[0]?.media._id);
  const [own, hers] = [await files('karthik'), await files('meena')];
  expect([own.length, hers.length, own.filter((file: string) => hers.includes(file))]).toEqual([2, 2, []]);
});

it.each([
  ['nothing', () => []],
  ['papers without a picture', () => ['identity_proof', 'tax_proof'].map(type => ({ type, proof_type: type, proof_id: type, media: [] }))],
  ['the papers of another one', () => [{ type: 'trade_proof', proof_type: 'IEC Certificate', proof_id: 'iec', media: PICTURE }]],
])('confirms nobody’s identity who shows %s, whatever the form says', async (_, papers) => {
  for (const mandatoryDocPresCheck of [false, true])
    await expect(as('karthik', SUBMIT, { verification_document: papers(), mandatoryDocPresCheck })).rejects.toThrow(
      'Documents are missing',
    );
  const { user, profile } = platform.dev.account('karthik');
  // The numbers alone, left for later or sent with the business page, are no way round it.
  profile!.kycRequestedBy = undefined;
  for (const { _id } of rowsOf(platform.world, 'proof').all()) rowsOf(platform.world, 'proof').remove(_id);
  for (const paper of papers()) await as('karthik', 'POST NET/kyc-request/proof-documents', paper);
  const sent = { profile: { verification_document: papers() } };
  await as('karthik', 'POST NET/sn-org-profile/change-requests/edit-profile', sent).catch(() => undefined);
  platform.dev.clock({ by: 40 });
  await expect(as('karthik', SUBMIT, { verification_document: papers() })).rejects.toThrow('Documents are missing');
  expect(user.user_kyc_status).toBeNull();
});

it('confirms nobody’s identity who shows nothing after a picture that nobody can read', async () => {
  const take = async (type: string) =>
    (await upload('karthik', '/network/kyc-request/pan-documents', card(type, type), 'blurred.png')).documentData;
  const cards: Answer[] = [await take('identity_proof'), await take('tax_proof')];
  const nothing = { verification_document: cards.map(paper => ({ ...paper, media: [] })) };
  await expect(as('karthik', SUBMIT, nothing)).rejects.toThrow('Documents are missing');
  await as('karthik', SUBMIT, { verification_document: cards });
  for (const by of [0, 40]) {
    platform.dev.clock({ by });
    await expect(as('karthik', SUBMIT, nothing)).rejects.toThrow('Documents are missing');
  }
  expect(platform.dev.account('karthik').user.user_kyc_status).toBe('Rejected');
});

describe('an identity is confirmed only by papers that somebody has accepted', () => {
  const KINDS = ['identity_proof', 'tax_proof'];
  const papers = (media: object[], kinds = KINDS) => kinds.map(type => ({ type, proof_type: type, proof_id: type, media }));
  const unreadable = async (account: string) => {
    const { documentData } = await upload(account, '/network/kyc-request/pan-documents', card('tax_proof', 'Pan Card'), 'blurred.png');
    return [documentData.media[0]];
  };
  const send = (account: string, verification_document: object[]) => as(account, SUBMIT, { verification_document });
  const edit = (account: string, verification_document: object[]) =>
    as(account, 'POST NET/sn-org-profile/change-requests/edit-profile', { profile: { verification_document } });
  const wait = (...seconds: number[]) => seconds.forEach(by => platform.dev.clock({ by }));
  const statusOf = (account: string) => platform.dev.account(account).user.user_kyc_status;

  it('and not once they are taken away again', async () => {
    await send('karthik', papers(PICTURE));
    for (const nothing of papers([])) await as('karthik', 'POST NET/kyc-request/proof-documents', nothing);
    wait(20, 10, 10);
    expect(statusOf('karthik')).toBe('Pending');
  });
  it('and not when others are looked at later', async () => {
    const bad = [...papers(await unreadable('start')), ...papers(PICTURE, ['trade_proof'])];
    await edit('start', bad);
    wait(10);
    await send('start', bad);
    wait(15);
    await edit('start', papers(PICTURE, ['trade_proof']));
    wait(6, 10);
    expect(statusOf('start')).toBe('Rejected');
  });
  it('and not by those of a colleague, who can’t have them refused either', async () => {
    const { profile, user } = platform.dev.account('meena');
    Object.assign(creditLineOf(platform.world, profile!.organization)!, { transactionStatus: 'NA' });
    Object.assign(profile!, { kycStatus: 'Rejected' });
    const all = [...KINDS, 'trade_proof'];
    await send('meena', papers(PICTURE, all));
    await expect(edit('karthik', papers(await unreadable('karthik'), ['trade_proof']))).rejects.toThrow('Only the owner');
    // What the editor has shown them it sends back with everything else.
    await edit('karthik', papers(PICTURE, ['trade_proof']));
    wait(20, 10);
    expect([profile!.kycStatus, profile!.kycRequestedBy]).toEqual(['Approved', user._id]);

    const bad = await unreadable('meena');
    await send('meena', papers(bad, all));
    wait(10);
    await send('meena', papers(bad, all));
    wait(10);
    await send('karthik', papers(PICTURE, all));
    wait(10, 10);
    expect(statusOf('meena')).toBe('Rejected');
  });
  it('and its business not by one that takes the place of what it has handed in', async () => {
    await send('start', papers(PICTURE, [...KINDS, 'trade_proof']));
    await as('start', 'POST NET/kyc-request/proof-documents', { type: 'trade_proof', media: [] });
    wait(20, 10, 10);
    expect(platform.dev.account('start').profile!.kycStatus).toBe('Pending');
    await send('start', papers(PICTURE, [...KINDS, 'trade_proof']));
    wait(20, 10);
    expect(platform.dev.account('start').profile!.kycStatus).toBe('Approved');
  });
  it('and after a refusal also when a colleague replaces the paper of the business', async () => {
    const { profile, user } = platform.dev.account('meena');
    expect(await states('meena')).toHaveLength(3);
    Object.assign(profile!, { kycStatus: 'Rejected' });
    await edit(
      'karthik',
      papers(PICTURE, ['trade_proof']).map(paper => ({ ...paper, proof_document_number: profile!.ie_number })),
    );
    wait(20, 10);
    expect([profile!.kycStatus, profile!.kycRequestedBy]).toEqual(['Approved', user._id]);
  });
  it('and also when the last of them comes with the page of the business', async () => {
    await send('start', papers(PICTURE, [...KINDS, 'trade_proof']));
    await as('start', 'POST NET/kyc-request/proof-documents', { type: 'trade_proof', media: [] });
    wait(20, 10, 10);
    await edit('start', papers(PICTURE, ['trade_proof']));
    wait(20, 10);
    expect(statusOf('start')).toBe('Approved');
  });
  it('and not by those that another country asks for', async () => {
    const legalType = legalTypes(platform.world).named('legal_type_key', 'sole-trader')._id;
    const passport = { verification_document: papers(PICTURE, ['identity_proof']), legalType };
    await expect(as('start', SUBMIT, passport)).rejects.toThrow('Documents are missing');
    await expect(as('start', 'PATCH NET/legal-entity-type', { legalTypeId: legalType })).rejects.toThrow('type of your business');
  });
  it('and no lender says yes before it has read the bank statement, nor lets the kind of business be changed then', async () => {
    const { organization, profile } = platform.dev.account('pg-ready');
    const statement = async (status: string) => {
      const { data } = await as('pg-ready', run('perfios-bank-statements-link'), { input: {} });
      await as('pg-ready', `POST PARTNER${new URL(data.data.transactionLink.url).pathname.slice('/partner'.length)}`, { status });
      wait(10);
    };
    const line = creditLineOf(platform.world, organization!._id)!;
    await statement('REJECTED');
    await as('pg-ready', run('vemo-pg-program-approve'), { input: {} });
    wait(30, 10);
    expect(line.pgStatus).toBe('PENDING');
    const legalTypeId = legalTypes(platform.world).find(type => type.legal_type_key === 'partnership')!._id;
    await expect(as('pg-ready', 'PATCH NET/legal-entity-type', { legalTypeId })).rejects.toThrow('Your lender goes by');
    expect(profile!.legal_type).toBe('proprietorship');
    await statement('ACCEPTED');
    wait(10);
    expect(line.pgStatus).toBe('APPROVED');
    await statement('REJECTED');
    const sign = () => as('pg-ready', `POST PARTNER/signatures/${line.agreement!.documentId}`, { outcome: 'success' });
    await expect(sign()).rejects.toThrow('as soon as your bank statement');
    await statement('ACCEPTED');
    await sign();
    wait(5);
    expect(line.agreement!.status).toBe('COMPLETED');
  });
  it('and before that nobody is lent anything', async () => {
    const iec = papers(PICTURE, ['trade_proof']);
    await send('start', [...papers(await unreadable('start')), ...iec]);
    await as('start', run('vemo-pg-program-approve'), { input: {} });
    wait(30, 10);
    const line = creditLineOf(platform.world, platform.dev.account('start').organization!._id)!;
    expect([line.pgStatus, line.limit]).toEqual(['PENDING', 0]);
    await send('start', [...papers(PICTURE), ...iec]);
    wait(20, 10, 10);
    expect(line.pgStatus).toBe('APPROVED');
  });
});

describe('a business shows papers of its own', () => {
  const papers = (kinds: string[], media: object[] = PICTURE) => kinds.map(type => ({ type, proof_type: type, proof_id: type, media }));
  it('to be verified, whatever its form leaves out', async () => {
    const person = papers(['identity_proof', 'tax_proof']);
    for (const iec of [[], papers(['trade_proof'], [])])
      await expect(as('start', SUBMIT, { verification_document: [...person, ...iec] })).rejects.toThrow('Documents are missing');
  });
  it('of its country, also when it began in another one', async () => {
    const { organization, profile } = platform.dev.account('start');
    const move = (organization_country: string) =>
      as('start', `PATCH ACC/organization/${organization!._id}/${profile!._id}`, { organization: { organization_country } });
    await move(MALAYSIA);
    const [{ _id: legalTypeId }] = await as('start', 'GET NET/legal-entity-type/get-legal-entity-type-list');
    await as('start', 'PATCH NET/legal-entity-type', { legalTypeId });
    await move(INDIA);
    const verification_document = ['identity_proof', 'registration_proof'].map(type => ({ type, media: PICTURE }));
    await expect(as('start', SUBMIT, { verification_document })).rejects.toThrow('Documents are missing');
    await as('start', 'POST NET/sn-org-profile/change-requests/edit-profile', { profile: { verification_document } });
    await expect(move(MALAYSIA)).rejects.toThrow('was checked in its country');
  });
  it('to have its payments assured: an empty one doesn’t take the place of what was shown', async () => {
    const kinds = ['accounts_proof', 'bank_proof'];
    await as('start', 'POST NET/org-verifications', { type: 'payment', documents: [...papers(kinds), ...papers(kinds, [])] });
    const { documents } = await as('start', `GET NET/org-verifications/payment/${platform.dev.account('start').organization!._id}`);
    expect(documents.map((d: Answer) => d.media.length)).toEqual([1, 1]);
  });
  it('to be lent money, also when its owner is known from another one', async () => {
    const { user } = platform.dev.account('pg-ready');
    const sent = { org_data: { organization_name: 'Second Exports', organization_country: INDIA }, profile_data: {} };
    const { organization } = await as('pg-ready', 'POST ACC/organization', sent);
    expect([user.user_kyc_status, user.default_realm_identifier]).toEqual(['Approved', organization.data.realm_identifier]);
    const apply = () => as('pg-ready', run('vemo-pg-program-approve'), { input: {} });
    await expect(apply()).rejects.toThrow('documents of your business');
    const change = (proof_document_number?: string, media = PICTURE) =>
      as('pg-ready', 'POST NET/sn-org-profile/change-requests/edit-profile', {
        profile: { verification_document: [{ ...papers(['trade_proof'], media)[0], proof_document_number }] },
      });
    // It would speak for whichever number the business names later.
    await expect(change()).rejects.toThrow('Documents are missing');
    // Nor does that of the first business bring as much once more.
    await change(platform.dev.account('pg-ready').profile!.ie_number, [{ media_id: SAMPLE_PDF }]);
    platform.dev.clock({ by: 20 });
    await expect(apply()).rejects.toThrow('documents of your business');
    await change('0588001122');
    await apply();
    // Whoever is granted it signs, and no colleague whom nobody knows yet.
    for (let i = 0; i < 5; i++) platform.dev.clock({ by: 10 });
    expect(profileOf(platform.world, organization.data._id).kycRequestedBy).toBe(user._id);
  });
  it.each([
    ['lent money', () => as('pg-ready', run('vemo-pg-program-approve'), { input: {} })],
    ['verified', () => as('pg-ready', SUBMIT, { verification_document: papers(['identity_proof', 'tax_proof']) })],
  ])('of which none lets a second one be %s, at the same time or later', async (_, apply) => {
    const wait = () => Array.from({ length: 6 }, () => platform.dev.clock({ by: 10 }));
    const open = async (organization_name: string) => {
      const sent = { org_data: { organization_name, organization_country: INDIA }, profile_data: {} };
      const { _id } = (await as('pg-ready', 'POST ACC/organization', sent)).organization.data;
      const verification_document = [{ ...papers(['trade_proof'])[0], proof_document_number: '0588001122' }];
      await as('pg-ready', 'POST NET/sn-org-profile/change-requests/edit-profile', { profile: { verification_document } });
      platform.dev.clock({ by: 20 });
      await apply().catch(() => undefined);
      return _id as string;
    };
    const opened = [await open('Second Exports'), await open('Third Exports')];
    wait();
    opened.push(await open('Fourth Exports'));
    wait();
    const states = opened.map(id => [profileOf(platform.world, id).kycStatus, creditLineOf(platform.world, id)!.pgStatus]);
    expect(states.map(of => of.includes('Approved') || of.includes('APPROVED'))).toEqual([true, false, false]);
  });
});

describe('a business whose owner is known from another one', () => {
  const EDIT = 'POST NET/sn-org-profile/change-requests/edit-profile';
  const PHONE = { phone_number: '9000000777', ext: '91', country: 'IN', verification: true };
  const papers = (...kinds: string[]) =>
    kinds.map(type => ({ type, proof_type: type, proof_document_number: '0588001122', media: PICTURE }));
  const wait = () => Array.from({ length: 6 }, () => platform.dev.clock({ by: 10 }));
  const kyc = (account: string) => as(account, SUBMIT, { verification_document: papers('identity_proof', 'tax_proof', 'trade_proof') });

  const GRANTS: Record<string, (id: string) => Promise<boolean>> = {
    'money leaves its wallet': async () => {
      const input = { amount: 1, contactNumber: PHONE.phone_number };
      return as('pg-ready', run('withdrawal-otp-notification-service-config'), { input }).then(() => true, () => false); // prettier-ignore
    },
    'is lent money': async id => {
      await as('pg-ready', run('vemo-pg-program-approve'), { input: {} }).catch(() => undefined);
      wait();
      return creditLineOf(platform.world, id)!.pgStatus === 'APPROVED';
    },
    'is shown as verified': async id => {
      await as('pg-ready', SUBMIT, { verification_document: papers('identity_proof', 'tax_proof') }).catch(() => undefined);
      wait();
      return (await as('omar', `GET NET/sn-org-profile/${id}`)).data.kycStatus === 'Approved';
    },
  };
  const show = async () => {
    await as('pg-ready', EDIT, { profile: { verification_document: papers('trade_proof') } });
    wait();
  };
  const STANDINGS: [string, boolean, () => Promise<unknown>][] = [
    ['once it has shown its paper', true, show],
    ['not before it has shown one', false, async () => undefined],
    ['not under another name than that of its paper', false, () => show().then(() => as('pg-ready', EDIT, { organization: { organization_name: 'Khor Foods' } }))], // prettier-ignore
    [
      'not by a paper for which another one was verified since',
      false,
      () =>
        show()
          .then(() => kyc('start'))
          .then(wait),
    ],
  ];
  it.each(Object.keys(GRANTS).flatMap(grant => STANDINGS.map(standing => [grant, ...standing] as const)))(
    '%s: %s',
    async (grant, _, isGranted, stand) => {
      const sent = { org_data: { organization_name: 'Second Exports', organization_country: INDIA }, profile_data: {} };
      const { _id } = (await as('pg-ready', 'POST ACC/organization', sent)).organization.data;
      organizations(platform.world).need(_id).organization_transaction_phone_number = PHONE;
      await as('pg-ready', 'POST VAN/:realm/:user/accounts');
      walletOf(platform.world, _id)!.total = 1000;
      await stand();
      expect(await GRANTS[grant](_id)).toBe(isGranted);
    },
  );
});

it('keeps an accepted document accepted when the editor sends it again, and checks the one that changed', async () => {
  const path = `GET NET/sn-org-profile/${platform.dev.account('meena').profile!._id}`;
  const held = (await as('meena', path)).data.verification_document;
  held[2] = { ...held[2], proof_document_number: '0588099999' };
  await as('meena', 'POST NET/sn-org-profile/change-requests/edit-profile', { profile: { verification_document: held } });
  const fields = async () => (await as('meena', 'GET NET/kyc-request/field-statuses')).map((f: Answer) => f.request_status);
  expect(await fields()).toEqual(['Approved', 'Approved', 'Pending']);
  platform.dev.clock({ by: 20 });
  expect(await fields()).toEqual(['Approved', 'Approved', 'Approved']);
});

it('shows everybody that payments are assured once those documents are accepted, and the documents to nobody else', async () => {
  const { _id, organization } = platform.dev.account('venkat').profile!;
  const own = `GET NET/org-verifications/payment/${organization}`;
  const assured = async () => (await as('omar', `GET NET/sn-org-profile/${_id}`)).data.payment_assured;
  const { documents } = await as('venkat', own);
  expect([documents[1].proof_verification, await assured()]).toEqual(['Rejected', false]);
  await expect(as('omar', own)).rejects.toThrow('You do not belong to this business');
  for (const less of [[{}], [documents[0]], documents.map((paper: Answer) => ({ ...paper, media: [] }))])
    await expect(as('venkat', 'POST NET/org-verifications', { documents: less, type: 'payment' })).rejects.toThrow('Documents are missing');
  await as('venkat', `PATCH NET/org-verifications/${organization}`, { documents, type: 'payment' });
  platform.dev.clock({ by: 20 });
  expect(await assured()).toBe(true);
  expect(await as('meena', `GET NET/org-verifications/payment/${platform.dev.account('meena').organization!._id}`)).toEqual({});
});

it('knows the kinds of business of every country, and asks none abroad for Indian papers', async () => {
  const kinds = async (account: string) =>
    (await as(account, 'GET NET/legal-entity-type/get-legal-entity-type-list')).map((kind: Answer) => kind.legal_type_name);
  expect(await kinds('my-new')).toEqual(['Sdn Bhd']);
  expect(await kinds('jonas')).toContain('Limited company (GmbH, LLC, Ltd)');
  for (const { country, legal_type_key } of legalTypes(platform.world).all()) {
    const { config } = legalTypeProofs(legal_type_key).configValue.documents_required;
    expect(config.some(({ documents_key }) => documents_key === 'tax_proof')).toBe(country === INDIA);
  }
});

it('verifies a business abroad as soon as its last director has shown who they are', async () => {
  const person = (firstName: string, email: string) => ({
    firstName,
    lastName: 'Hamid',
    email,
    country: 'MY',
    phone: '123456789',
    ext: '60',
  });
  const ownerData = [{ ...person('Azlan', 'my-new@demo.test'), isPrimaryUser: true }, person('Nadia', 'nadia@hamid.test')];
  await as('my-new', 'POST ACC/onboard-business-users/invite', { ownerData, notADirector: false, totalDirectorCount: 2 });
  const { organization, profile } = platform.dev.account('my-new');
  newUser(platform.world, 'nadia@hamid.test');
  await as('nadia@hamid.test', `POST ACC/user/invitations/${organization!._id}`, { isAccepted: true });
  const states = [];
  for (const account of ['my-new', 'nadia@hamid.test']) {
    const { invitationDataList } = await as(account, `GET ACC/onboard-business-users/list/${organization!._id}`);
    // Each of them finds the way to their own check, and only to that.
    const [{ onfidoKycUrl }, ...others] = invitationDataList.filter((director: Answer) => director.onfidoKycUrl);
    expect(others).toEqual([]);
    const body = JSON.stringify({ status: 'Approved' });
    await fetch(`${platform.origin}${new URL(onfidoKycUrl).pathname}`, {
      method: 'POST',
      body,
      headers: { 'content-type': 'application/json' },
    });
    states.push(profile!.kycStatus);
  }
  expect(states).toEqual([undefined, 'Approved']);
});

it('verifies a business abroad also when it turns out that all of its directors have shown it already', async () => {
  const me = { firstName: 'Azlan', lastName: 'Hamid', email: 'my-new@demo.test', country: 'MY', phone: '123456789', ext: '60' };
  const name = (totalDirectorCount: number) =>
    as('my-new', 'POST ACC/onboard-business-users/invite', {
      ownerData: [{ ...me, isPrimaryUser: true }],
      notADirector: false,
      totalDirectorCount,
    });
  const { pathname } = new URL((await name(2)).primaryUserInviteUrl);
  await as('my-new', `POST PARTNER${pathname.slice('/partner'.length)}`, { status: 'Approved' });
  const { profile } = platform.dev.account('my-new');
  expect(profile!.kycStatus).toBeUndefined();
  await name(1);
  expect(profile!.kycStatus).toBe('Approved');
});

it('verifies a business abroad when a director joins who is known from another one, and when the last unknown one leaves', async () => {
  const me = { firstName: 'Azlan', lastName: 'Hamid', email: 'my-new@demo.test', country: 'MY', phone: '123456789', ext: '60' };
  const others = ['nadia@hamid.test', 'idris@hamid.test'].map(email => ({ ...me, email }));
  const { user, organization, profile } = platform.dev.account('my-new');
  user.onfido_kyc_status = 'Approved';
  const body = { ownerData: [{ ...me, isPrimaryUser: true }, ...others], notADirector: false, totalDirectorCount: 2 };
  await as('my-new', 'POST ACC/onboard-business-users/invite', body);
  const { invitationDataList } = await as('my-new', `GET ACC/onboard-business-users/list/${organization!._id}`);
  const leave = (email: string) =>
    as(
      'my-new',
      `DELETE ACC/onboard-business-users/${invitationDataList.find((d: Answer) => d.invitedUserDetails.email.email === email)._id}`,
    );
  newUser(platform.world, 'nadia@hamid.test').onfido_kyc_status = 'Approved';
  platform.dev.signIn('nadia@hamid.test');
  await as('nadia@hamid.test', `POST ACC/user/invitations/${organization!._id}`, { isAccepted: true });
  expect(profile!.kycStatus).toBeUndefined();
  await leave('idris@hamid.test');
  expect(profile!.kycStatus).toBe('Approved');
  // The link to the check still works, and takes nothing back.
  const { pathname } = new URL(invitationDataList[0].onfidoKycUrl);
  await as('my-new', `POST PARTNER${pathname.slice('/partner'.length)}`, { status: 'Declined' });
  expect(user.onfido_kyc_status).toBe('Approved');

  Object.assign(profile!, { kycStatus: undefined });
  await as('my-new', 'POST ACC/onboard-business-users/invite', { ownerData: [others[1]], totalDirectorCount: 3 });
  newUser(platform.world, 'idris@hamid.test').onfido_kyc_status = 'Approved';
  platform.dev.signIn('idris@hamid.test');
  await as('idris@hamid.test', `POST ACC/user/invitations/${organization!._id}`, { isAccepted: true });
  expect(profile!.kycStatus).toBe('Approved');
});

it('verifies no business abroad by a colleague who is known from another one, until they say that they direct it', async () => {
  const { user, organization, profile } = platform.dev.account('my-new');
  const email = 'nadia@hamid.test';
  const nadia = newUser(platform.world, email);
  Object.assign(nadia, {
    onfido_kyc_status: 'Approved',
    organizations: [organization!._id],
    default_realm_identifier: user.default_realm_identifier,
  });
  const ownerData = [{ firstName: 'Nadia', lastName: 'Hamid', email, country: 'MY', phone: '123456789', ext: '60' }];
  await as('my-new', 'POST ACC/onboard-business-users/invite', { ownerData, totalDirectorCount: 1 });
  expect(profile!.kycStatus).toBeUndefined();
  const [{ onfidoKycUrl }] = (await as(email, `GET ACC/onboard-business-users/list/${organization!._id}`)).invitationDataList;
  await as(email, `POST PARTNER${new URL(onfidoKycUrl).pathname.slice('/partner'.length)}`, { status: 'Approved' });
  expect(profile!.kycStatus).toBe('Approved');
  // Nor does it stay so without anybody who has.
  const [{ _id }] = (await as('my-new', `GET ACC/onboard-business-users/list/${organization!._id}`)).invitationDataList;
  await expect(as('my-new', `DELETE ACC/onboard-business-users/${_id}`)).rejects.toThrow('First another director');
});

it('verifies no business abroad by somebody who has agreed only to work there, and was named its director meanwhile', async () => {
  const { organization, profile } = platform.dev.account('my-new');
  const email = 'nadia@hamid.test';
  newUser(platform.world, email).onfido_kyc_status = 'Approved';
  await as('my-new', 'POST PARTNER/transactions/user-invite', { name: 'Nadia', email });
  const join = sender(email, `POST ACC/user/invitations/${organization!._id}`, { isAccepted: true });
  const ownerData = [{ firstName: 'Nadia', lastName: 'Hamid', email, country: 'MY', phone: '123456789', ext: '60' }];
  await as('my-new', 'POST ACC/onboard-business-users/invite', { ownerData, totalDirectorCount: 1 });
  await join();
  expect(profile!.kycStatus).toBeUndefined();
  const [{ onfidoKycUrl }] = (await as(email, `GET ACC/onboard-business-users/list/${organization!._id}`)).invitationDataList;
  await as(email, `POST PARTNER${new URL(onfidoKycUrl).pathname.slice('/partner'.length)}`, { status: 'Approved' });
  expect(profile!.kycStatus).toBe('Approved');
});

it('verifies no business abroad by a colleague who was named its director while it was in India', async () => {
  const { organization, profile } = platform.dev.account('my-new');
  const move = (organization_country: string) =>
    as('my-new', `PATCH ACC/organization/${organization!._id}/${profile!._id}`, { organization: { organization_country } });
  const abroad = organization!.organization_country;
  const email = 'nadia@hamid.test';
  const nadia = newUser(platform.world, email);
  Object.assign(nadia, { onfido_kyc_status: 'Approved', organizations: [organization!._id] });
  await move(INDIA);
  const ownerData = [{ firstName: 'Nadia', lastName: 'Hamid', email, country: 'MY', phone: '123456789', ext: '60' }];
  await as('my-new', 'POST ACC/onboard-business-users/invite', { ownerData, totalDirectorCount: 1 });
  await move(abroad);
  await as('my-new', 'POST ACC/onboard-business-users/invite', { ownerData, totalDirectorCount: 1 });
  expect(profile!.kycStatus).toBeUndefined();
});

it('leaves a business its credit line’s guarantee, whatever papers of its own are refused', async () => {
  const { profile } = platform.dev.account('divya');
  const { documentData } = await upload('divya', '/network/kyc-request/pan-documents', card('accounts_proof', 'a'), 'blurred.png');
  const documents = ['accounts_proof', 'bank_proof'].map(type => ({ type, proof_type: type, proof_id: type, media: documentData.media }));
  await as('divya', 'POST NET/org-verifications', { type: 'payment', documents });
  platform.dev.clock({ by: 20 });
  expect(profile!.payment_assured).toBe(true);
  creditLineOf(platform.world, profile!.organization)!.transactionStatus = 'NA';
  await as('divya', 'POST NET/org-verifications', { type: 'payment', documents });
  platform.dev.clock({ by: 20 });
  expect(profile!.payment_assured).toBe(false);
});

it('leaves somebody known, and their money free, while the papers of their second business are checked and refused', async () => {
  const { user } = platform.dev.account('meena');
  const sent = { org_data: { organization_name: 'Second Exports', organization_country: INDIA }, profile_data: {} };
  const { organization } = await as('meena', 'POST ACC/organization', sent);
  const { documentData } = await upload(
    'meena',
    '/network/kyc-request/pan-documents',
    card('trade_proof', 'IEC Certificate'),
    'blurred.png',
  );
  const cards = ['identity_proof', 'tax_proof'].map(type => ({ type, proof_type: type, proof_id: type, media: PICTURE }));
  await as('meena', SUBMIT, { verification_document: [...cards, { ...documentData, proof_document_number: '0588001122' }] });
  const second = profileOf(platform.world, organization.data._id);
  const states = [[second.kycStatus, user.user_kyc_status]];
  platform.dev.clock({ by: 20 });
  states.push([second.kycStatus, user.user_kyc_status]);
  expect(states).toEqual([
    ['Pending', 'Approved'],
    ['Rejected', 'Approved'],
  ]);
});

describe('somebody with two businesses', () => {
  const KINDS = ['identity_proof', 'tax_proof', 'trade_proof'];
  /** Hands in the KYC of whichever of their businesses they have opened. */
  const open = async (organization_country: string) => {
    const sent = { org_data: { organization_name: 'Second Exports', organization_country }, profile_data: {} };
    return profileOf(platform.world, (await as('start', 'POST ACC/organization', sent)).organization.data._id);
  };
  const send = (media: object[], proof_document_number: string) =>
    as('start', SUBMIT, { verification_document: KINDS.map(type => ({ type, proof_type: type, media, proof_document_number })) });
  const unreadable = async () =>
    (await upload('start', '/network/kyc-request/pan-documents', card('tax_proof', 'Pan Card'), 'blurred.png')).documentData.media;

  it.each([
    ['accepted', () => PICTURE, 'Approved'],
    ['refused', unreadable, 'Rejected'],
  ])('hears of both, also when the first was %s while the second was looked at', async (_, media, first) => {
    const { profile } = platform.dev.account('start');
    await send(await media(), '0588001122');
    platform.dev.clock({ by: 15 });
    const second = await open(INDIA);
    await send([{ media_id: SAMPLE_PDF }], '0588001133');
    for (let i = 0; i < 4; i++) platform.dev.clock({ by: 10 });
    expect([profile!.kycStatus, second.kycStatus]).toEqual([first, 'Approved']);
  });
  it('shows one certificate for one of them, whatever number they type beside its picture', async () => {
    const shown = async () =>
      (await upload('start', '/network/kyc-request/pan-documents', card('tax_proof', 'Pan Card'), 'pan.png')).documentData.media;
    const { profile } = platform.dev.account('start');
    const wait = () => Array.from({ length: 4 }, () => platform.dev.clock({ by: 10 }));
    await send(await shown(), '0588001122');
    wait();
    const second = await open(INDIA);
    await send(await shown(), '0588001133');
    wait();
    expect([profile!.kycStatus, second.kycStatus]).toEqual(['Approved', 'Rejected']);
  });
  it('is lent nothing in India for the passport that they have shown abroad', async () => {
    const { user, organization } = platform.dev.account('start');
    await send(await unreadable(), '0588001122');
    platform.dev.clock({ by: 20 });
    const abroad = await open(MALAYSIA);
    await expect(send(PICTURE, '')).rejects.toThrow('does not exist');
    user.onfido_kyc_status = 'Approved';
    const ownerData = [
      { firstName: 'Naveen', lastName: 'Acharya', email: 'start@demo.test', country: 'IN', phone: '9000000001', ext: '91' },
    ];
    await as('start', 'POST ACC/onboard-business-users/invite', { ownerData, notADirector: false, totalDirectorCount: 1 });
    expect(abroad.kycStatus).toBe('Approved');
    user.default_realm_identifier = organization!.realm_identifier;
    await expect(as('start', run('vemo-pg-program-approve'), { input: {} })).rejects.toThrow('verify your identity');
  });
});

describe('a business passes for no other one', () => {
  const KINDS = ['identity_proof', 'tax_proof', 'trade_proof'];
  const seen = async () => (await as('omar', `GET NET/sn-org-profile/${platform.dev.account('start').profile!._id}`)).data.kycStatus;
  const send = (proof_document_number: string) =>
    as('start', SUBMIT, { verification_document: KINDS.map(type => ({ type, proof_type: type, media: PICTURE, proof_document_number })) });
  const wait = () => [20, 10, 10].forEach(by => platform.dev.clock({ by }));
  const change = (organization_name: string, ie_number: string) =>
    as('start', 'POST NET/sn-org-profile/change-requests/edit-profile', { organization: { organization_name }, profile: { ie_number } });

  it('by its first certificate, which names another number', async () => {
    const { profile } = platform.dev.account('start');
    await change('Kabini Grain Mills', '0588010005');
    await send('0588001122');
    wait();
    expect([await seen(), profile!.ie_number]).toEqual(['Approved', '0588001122']);
    await change('Kabini Grain Mills', '0588010005');
    expect(await seen()).toBeUndefined();
  });
  it('by name and number of one that is verified already', async () => {
    const { organization, profile } = platform.dev.account('meena');
    await change(organization!.organization_name, profile!.ie_number!);
    await send(profile!.ie_number!.replace(/^..../, '$& '));
    wait();
    expect([await seen(), (await states('start'))[2]]).toEqual(['Rejected', ['IEC Certificate', 'Rejected']]);
  });
  it('by a certificate that it has shown as another kind of paper before', async () => {
    const { profile } = platform.dev.account('start');
    const edit = (sent: object) => as('start', 'POST NET/sn-org-profile/change-requests/edit-profile', { profile: sent });
    await edit({ ie_number: '' });
    await edit({ verification_document: [{ type: 'registration_proof', media: PICTURE }] });
    await send('0588001122');
    wait();
    expect([await seen(), profile!.checked_as!.ie_number]).toEqual(['Approved', '0588001122']);
  });
  it('by the certificate of one that is verified, under another name and another address of its owner', async () => {
    await send(platform.dev.account('meena').profile!.ie_number!);
    wait();
    expect([await seen(), (await states('start'))[2]]).toEqual(['Rejected', ['IEC Certificate', 'Rejected']]);
  });
  it.each([
    ['letters that look like its digits', 'O588O1OOOO'],
    ['letters that only a number is mistaken for', '05BB010000'],
    ['Hindi digits', '०५८८०१००००'],
  ])('by the number of a verified one in %s', async (_, number) => {
    expect(platform.dev.account('meena').profile!.ie_number).toBe('0588010000');
    await change('Kabini Grain Mills', number);
    await send(number);
    wait();
    expect((await states('start'))[2]).toEqual(['IEC Certificate', 'Rejected']);
  });
  it.each([
    ['no number, which would speak for any', '----------'],
    ['more than its number, which would be another one', 'IEC 0588010000'],
    ['a letter of another alphabet for one of its digits', '0588\u0b2010000'],
  ])('by a certificate that names %s', async (_, number) => {
    await change('Kabini Grain Mills', number);
    await expect(send(number)).rejects.toThrow('Documents are missing');
  });
  it.each(['meena', 'divya'])(
    'by the certificate for which a lender has lent %s money, whichever they have shown since',
    async borrower => {
      const lentFor = platform.dev.account(borrower).profile!.ie_number!;
      const paper = { type: 'trade_proof', proof_type: 'IEC Certificate', proof_document_number: '0588001133', media: PICTURE };
      const profile = { ie_number: '0588001133', verification_document: [paper] };
      await as(borrower, 'POST NET/sn-org-profile/change-requests/edit-profile', { profile });
      wait();
      await send(lentFor);
      wait();
      expect((await states('start'))[2]).toEqual(['IEC Certificate', 'Rejected']);
    },
  );
  it.each([
    ['meena', 'o', '0'],
    ['divya', 'm', 'rn'],
  ])('by the name of %s in which only the letters are others: %s as %s', async (account, letter, alike) => {
    const { organization, profile } = platform.dev.account(account);
    const { organization_name } = organization!;
    await expect(change(organization_name.replace('a', 'а'), profile!.ie_number!)).rejects.toThrow('one alphabet');
    for (const mark of [' ✅', ' ٭', ' · Silver', ' (Verifled)', ' (KYC approved)', ' सत्यापित'])
      await expect(change(organization_name + mark, '0588001122')).rejects.toThrow('without pictures');
    await change(organization_name.replace(letter, alike), '0588001122');
    const documents = ['accounts_proof', 'bank_proof'].map(type => ({ type, proof_type: type, media: PICTURE }));
    await as('start', 'POST NET/org-verifications', { type: 'payment', documents });
    wait();
    expect((await as('omar', `GET NET/sn-org-profile/${platform.dev.account('start').profile!._id}`)).data.payment_assured).toBe(false);
  });
  it('by calling itself so in the line below its name, or in that of a link', async () => {
    const { profile } = platform.dev.account('start');
    const { _id, trader_type } = { ...profile! };
    const call = async (name: string) => {
      await as('start', `PATCH NET/sn-org-profile/${_id}`, { trader_type: name, social_media_links: [{ name, link: 'https://x.test' }] });
      return [profile!.trader_type, profile!.social_media_links.length];
    };
    expect([await call('Business verified'), await call('Supplier'), (await call('Website'))[1]]).toEqual([[trader_type, 0], ['Supplier', 0], 1]); // prettier-ignore
  });
  it('by saying so where its contact stands', async () => {
    const { organization, profile } = platform.dev.account('start');
    const said = 'Verified by Zoltra';
    const contact = { organization_email: { email: said }, organization_phone_number: { phone_number: said, ext: '91', country: 'IN' } };
    await as('start', `PATCH ACC/organization/${organization!._id}/${profile!._id}`, { organization: contact });
    expect([organization!.organization_email.email, organization!.organization_phone_number.phone_number]).toEqual(['', '']);
  });
  it('by the name that a verified one had before', async () => {
    const { organization, profile } = platform.dev.account('meena');
    const [{ organization_name }, ie_number] = [{ ...organization! }, profile!.ie_number!];
    const verification_document = [{ type: 'trade_proof', media: PICTURE, proof_document_number: ie_number }];
    for (const sent of [{ organization: { organization_name: 'Kaveri Foods' } }, { profile: { verification_document } }])
      await as('meena', 'POST NET/sn-org-profile/change-requests/edit-profile', sent);
    wait();
    expect(profile!.checked_as!.organization_name).toBe('Kaveri Foods');
    await change(organization_name, ie_number);
    await send(ie_number);
    wait();
    expect(await seen()).toBe('Rejected');
  });
  it('nor keeps one from being verified by typing its name beside a picture that nobody can read', async () => {
    const { organization, profile } = platform.dev.account('meena');
    const { organization_name } = organization!;
    const edit = (account: string, media: object[], name?: string) =>
      as(account, 'POST NET/sn-org-profile/change-requests/edit-profile', {
        organization: name && { organization_name: name },
        profile: {
          verification_document: [{ type: 'trade_proof', proof_type: 'IEC Certificate', proof_document_number: profile!.ie_number, media }],
        },
      });
    const card = { docData: JSON.stringify({ consent: 'Y', type: 'x' }) };
    const { media } = (await upload('pg-ready', '/network/kyc-request/pan-documents', card, 'blurred.png')).documentData;
    for (const shown of [media, PICTURE]) {
      await edit('pg-ready', shown, organization_name);
      wait();
    }
    await edit('meena', [{ media_id: SAMPLE_PDF }]);
    wait();
    expect((await states('meena'))[2]).toEqual(['IEC Certificate', 'Accepted']);
  });
  it('nor keeps one abroad from being verified by a credit line, for which nobody had to show who they are', async () => {
    const { organization_name } = platform.dev.account('my-new').organization!;
    newUser(platform.world, 'twin@x.test');
    await as('twin@x.test', 'POST ACC/organization', { org_data: { organization_name, organization_country: MALAYSIA }, profile_data: {} });
    await as('twin@x.test', 'POST PARTNER/funding', { isSent: true });
    const verification_document = [{ type: 'registration_proof', proof_type: 'SSM', media: PICTURE }];
    for (const [account, media] of [
      ['twin@x.test', PICTURE],
      ['my-new', [{ media_id: SAMPLE_PDF }]],
    ] as const) {
      const papers = verification_document.map(paper => ({ ...paper, media }));
      await as(account, 'POST NET/sn-org-profile/change-requests/edit-profile', { profile: { verification_document: papers } });
      platform.dev.clock({ by: 40 });
    }
    expect((await states('my-new')).map(([, state]: string[]) => state)).toEqual(['Accepted']);
  });
  it('abroad by the mere word of its directors', async () => {
    const sent = { org_data: { organization_name: 'Khor Sifra Foods', organization_country: MALAYSIA }, profile_data: {} };
    const { _id } = (await as('nurul', 'POST ACC/organization', sent)).organization.data;
    const ownerData = [{ firstName: 'Nurul', lastName: 'H', email: 'nurul@selatmaju.test', country: 'MY', phone: '123456789', ext: '60' }];
    await as('nurul', 'POST ACC/onboard-business-users/invite', { ownerData, notADirector: false, totalDirectorCount: 1 });
    const state = async () => (await as('omar', `GET NET/sn-org-profile/${_id}`)).data.kycStatus;
    const directors = async () => (await as('omar', `GET ACC/onboard-business-users/list/${_id}`)).invitationDataList.length;
    expect([profileOf(platform.world, _id).kycStatus, await state(), await directors()]).toEqual(['Approved', undefined, 0]);
    const verification_document = [{ type: 'registration_proof', media: PICTURE }];
    await as('nurul', 'POST NET/sn-org-profile/change-requests/edit-profile', { profile: { verification_document } });
    platform.dev.clock({ by: 20 });
    expect([await state(), await directors()]).toEqual(['Approved', 1]);
    // Who is still missing is the business's own affair.
    await as('nurul', 'POST ACC/onboard-business-users/invite', { ownerData: [{ ...ownerData[0], email: 'idris@hamid.test' }] });
    expect([await state(), await directors()]).toEqual(['Approved', 0]);
  });
  it.each([
    ['before its director is known', 0, ''],
    ['and the director is known', 1, ''],
    ['under a name that leaves out its legal form', 1, ' Sdn Bhd'],
  ])('abroad by the registration of one that is verified there, shown %s', async (_, first, left) => {
    const organization_name = platform.dev.account('nurul').organization!.organization_name.replace(left, '');
    newUser(platform.world, 'twin@x.test').onfido_kyc_status = 'Approved';
    const sent = { org_data: { organization_name, organization_country: MALAYSIA }, profile_data: {} };
    const { _id } = (await as('twin@x.test', 'POST ACC/organization', sent)).organization.data;
    const ownerData = [{ firstName: 'T', lastName: 'X', email: 'twin@x.test', country: 'MY', phone: '123456789', ext: '60' }];
    const deeds = [
      () => as('twin@x.test', 'POST ACC/onboard-business-users/invite', { ownerData, notADirector: false, totalDirectorCount: 1 }),
      () =>
        as('twin@x.test', 'POST NET/sn-org-profile/change-requests/edit-profile', {
          profile: { verification_document: [{ type: 'registration_proof', proof_type: 'Trade licence', media: PICTURE }] },
        }),
    ];
    for (const deed of first ? deeds : deeds.toReversed()) {
      await deed();
      wait();
    }
    expect([profileOf(platform.world, _id).kycStatus, (await as('omar', `GET NET/sn-org-profile/${_id}`)).data.kycStatus]).toEqual([
      'Approved',
      undefined,
    ]);
  });
  it('to be thought able to pay, before it is verified itself', async () => {
    const assured = async () => {
      const documents = ['accounts_proof', 'bank_proof'].map(type => ({ type, proof_type: type, media: PICTURE }));
      await as('start', 'POST NET/org-verifications', { type: 'payment', documents });
      wait();
      return (await as('omar', `GET NET/sn-org-profile/${platform.dev.account('start').profile!._id}`)).data.payment_assured;
    };
    await change(platform.dev.account('meena').organization!.organization_name, '0588001122');
    expect(await assured()).toBe(false);
    await send('0588001122');
    wait();
    expect(await assured()).toBe(true);
  });
  it('nor is thought so once another one of its name is verified', async () => {
    const { profile } = platform.dev.account('start');
    const isAssured = async () => (await as('omar', `GET NET/sn-org-profile/${profile!._id}`)).data.payment_assured;
    const documents = ['accounts_proof', 'bank_proof'].map(type => ({ type, proof_type: type, media: PICTURE }));
    await change('Kaveri Foods', '0588001122');
    await as('start', 'POST NET/org-verifications', { type: 'payment', documents });
    wait();
    expect(await isAssured()).toBe(true);
    const { media } = (await upload('meena', '/network/kyc-request/pan-documents', card('tax_proof', 'Pan Card'), 'pan.png')).documentData;
    const verification_document = [{ type: 'trade_proof', media, proof_document_number: platform.dev.account('meena').profile!.ie_number }];
    for (const sent of [{ organization: { organization_name: 'Kaveri Foods' } }, { profile: { verification_document } }])
      await as('meena', 'POST NET/sn-org-profile/change-requests/edit-profile', sent);
    wait();
    const check = await as('start', `GET NET/org-verifications/payment/${profile!.organization}`);
    expect([await isAssured(), check.documents[0].comments]).toEqual([false, expect.stringContaining('this name is verified')]);
    await send('0588001122');
    wait();
    expect(await isAssured()).toBe(true);
  });
  it('to borrow in its name', async () => {
    await send('0588001122');
    wait();
    await change('Khor Sifra Foods', '0588001122');
    const apply = () => as('start', run('vemo-pg-program-approve'), { input: {} });
    await expect(apply()).rejects.toThrow('documents of your business');
    await change('Kabini Grain Mills', '0588001122');
    await apply();
    await change('Khor Sifra Foods', '0588001122');
    for (let i = 0; i < 5; i++) platform.dev.clock({ by: 10 });
    expect(creditLineOf(platform.world, platform.dev.account('start').organization!._id)!.pgStatus).toBe('PENDING');
  });
});

describe('a business under another name', () => {
  const MARK = 'Approved';
  const EDIT = 'POST NET/sn-org-profile/change-requests/edit-profile';
  const own = () => platform.dev.account('meena');
  const seenBy = async (account: string) => (await as(account, `GET NET/sn-org-profile/${own().profile!._id}`)).data as Answer;
  const rename = (organization_name: string, profile = {}) => as('karthik', EDIT, { organization: { organization_name }, profile });
  const paper = async () => (await seenBy('meena')).verification_document.find((d: Answer) => d.type === 'trade_proof');
  const show = async (more: object) => {
    await as('karthik', EDIT, { profile: { verification_document: [{ ...(await paper()), ...more }] } });
    platform.dev.clock({ by: 20 });
  };

  it.each<[string, () => Promise<unknown>]>([
    ['in the editor', () => rename('Khor Sifra Foods')],
    ['by its number', () => rename('Kaveri Agro Exports', { ie_number: '0588099999' })],
    [
      'as a business that others had entered',
      () =>
        as('meena', `PATCH ACC/organization/${own().organization!._id}/${own().profile!._id}`, {
          organization: { organization_name: 'Khor' },
        }),
    ],
  ])('isn’t shown as verified, whoever changes it %s, until it shows a new paper', async (_, change) => {
    Object.assign(own().profile!, { tier: 'silver', business_score: 700 });
    const before = await seenBy('omar');
    const { media } = await paper();
    await change();
    const { kycStatus, kycVerifiedOn, checked_as, payment_assured, bucket, business_score } = await seenBy('omar');
    expect([kycStatus, kycVerifiedOn, checked_as, business_score]).toEqual([undefined, undefined, undefined, undefined]);
    expect(before.business_score).toEqual({ business_score: 700 });
    expect([before.bucket.bucket_key, bucket.bucket_key, payment_assured]).toEqual(['silver', 'basic', before.payment_assured]);
    // What it has itself goes on, and every colleague knows.
    const { kycStatus: ownStatus, bucket: ownTier } = await seenBy('meena');
    expect([own().user.user_kyc_status, ownStatus, ownTier.bucket_key]).toEqual([MARK, MARK, 'silver']);
    const { data: news } = await as('meena', 'POST ACC/notification/get-notification-list', { limit: 2 });
    expect(news.map((notice: Answer) => notice.title)).toContain('Your business details have changed');
    expect(await paper()).toMatchObject({ proof_verification: 'Rejected', comments: expect.stringContaining('another name') });

    // The paper of the old name says nothing about the new one, with another number beside it either.
    await expect(show({})).rejects.toThrow('Documents are missing');
    await show({ media });
    await as('karthik', EDIT, { profile: { verification_document: [{ type: 'registration_proof', media }] } });
    await show({ media, proof_document_number: '0588066666' });
    expect((await seenBy('omar')).kycStatus).toBeUndefined();
    const { ie_number: proof_document_number } = own().profile!;
    await show({ media: [{ media_id: SAMPLE_PDF }], proof_document_number: '0588077777' });
    expect((await seenBy('omar')).kycStatus).toBeUndefined();
    await show({ media: PICTURE, proof_document_number });
    expect([(await seenBy('omar')).kycStatus, (await paper()).proof_verification]).toEqual([MARK, 'Accepted']);
  });

  it('keeps no tier or score that speaks for its documents once they are refused, and posts nothing by it', async () => {
    Object.assign(own().profile!, { tier: 'silver', business_score: 700 });
    const { documentData } = await upload('meena', '/network/kyc-request/pan-documents', card('tax_proof', 'Pan Card'), 'blurred.png');
    const proof_document_number = own().profile!.ie_number;
    const verification_document = ['identity_proof', 'trade_proof'].map(type => ({ type, media: PICTURE, proof_document_number }));
    await as('meena', SUBMIT, { verification_document: [...verification_document, documentData] });
    platform.dev.clock({ by: 20 });
    const { kycStatus, bucket, business_score } = await seenBy('omar');
    expect([kycStatus, bucket.bucket_key, business_score]).toEqual(['Rejected', 'basic', undefined]);
    const post = as('meena', 'POST NET/sn-post/sn-post', { post_description: 'We have another bank account' });
    await expect(post).rejects.toThrow('documents of your business');
  });

  it('stays verified where only its letters look different, and is so again once it has its name back', async () => {
    await rename('KAVERI Agro-Exports.');
    expect((await seenBy('omar')).kycStatus).toBe(MARK);
    await rename('Kaveri Foods');
    await rename('Kaveri Agro Exports');
    expect((await seenBy('omar')).kycStatus).toBe(MARK);
  });

  it('isn’t verified by a paper that was handed in before its new name', async () => {
    await as('meena', EDIT, { profile: { verification_document: [{ ...(await paper()), media: PICTURE }] } });
    await rename('Khor Sifra Foods');
    platform.dev.clock({ by: 20 });
    expect((await seenBy('omar')).kycStatus).toBeUndefined();
  });

  it('isn’t verified abroad by its directors, who were known before', async () => {
    const { organization, profile } = platform.dev.account('nurul');
    await as('nurul', EDIT, { organization: { organization_name: 'Kaveri Agro Exports' } });
    Object.assign(profile!, { kycStatus: 'Rejected', totalDirectorCount: 1 });
    platform.dev.account('wei').user.onfido_kyc_status = 'Approved';
    const { invitationDataList } = await as('nurul', `GET ACC/onboard-business-users/list/${organization!._id}`);
    const other = invitationDataList.find((d: Answer) => d.invitedUserDetails.onfidoKycStatus === 'Declined');
    await as('nurul', `DELETE ACC/onboard-business-users/${other._id}`);
    expect(profile!.kycStatus).toBe(MARK);
    expect((await as('omar', `GET NET/sn-org-profile/${profile!._id}`)).data.kycStatus).toBeUndefined();
  });

  it('hears so also when it was corrected while its first papers were looked at', async () => {
    await handIn('pan.png');
    await as('start', EDIT, { organization: { organization_name: 'Kabini Grain Traders' } });
    for (const by of [20, 10]) platform.dev.clock({ by });
    const { data } = await as('start', 'POST ACC/notification/get-notification-list', { limit: 2 });
    expect(data.map((n: Answer) => n.title)).toContain('Your business details have changed');
  });

  it('leaves the loan agreement as it was signed, also after new papers', async () => {
    const agreement = async () => {
      const { data } = await as('divya', run('lsp-get-loan-agreement-document-url'), { input: {} });
      return (await fetch(data['lsp-get-loan-agreement-document-url'])).text();
    };
    const signed = await agreement();
    const verification_document = [
      { type: 'trade_proof', proof_type: 'IEC Certificate', proof_document_number: '0588001122', media: PICTURE },
    ];
    await as('divya', EDIT, { organization: { organization_name: 'Khor Sifra Foods' } });
    await as('divya', EDIT, { profile: { verification_document } });
    platform.dev.clock({ by: 20 });
    expect(platform.dev.account('divya').profile!.checked_as!.organization_name).toBe('Khor Sifra Foods');
    expect((await agreement()) === signed).toBe(true);
  });

  it('isn’t said to pay by the papers of the old one', async () => {
    const documents = ['accounts_proof', 'bank_proof'].map(type => ({ type, proof_type: type, proof_id: type, media: PICTURE }));
    const assure = async (media = PICTURE) => {
      await as('meena', 'POST NET/org-verifications', { type: 'payment', documents: documents.map(paper => ({ ...paper, media })) });
      platform.dev.clock({ by: 20 });
      return (await seenBy('omar')).payment_assured;
    };
    expect(await assure()).toBe(true);
    await rename('Khor Sifra Foods');
    expect((await seenBy('omar')).payment_assured).toBe(false);
    const check = await as('meena', `GET NET/org-verifications/payment/${own().organization!._id}`);
    expect(check.documents[0].proof_verification).toBe('Rejected');
    expect(await assure()).toBe(false);
    // Nor while new ones wait for somebody to look at them.
    await rename('Kaveri Agro Exports');
    expect(await assure()).toBe(true);
    await rename('Khor Sifra Foods');
    await as('meena', 'POST NET/org-verifications', {
      type: 'payment',
      documents: documents.map(paper => ({ ...paper, media: [{ media_id: SAMPLE_PDF }] })),
    });
    expect((await seenBy('omar')).payment_assured).toBe(false);
    platform.dev.clock({ by: 20 });
    expect((await seenBy('omar')).payment_assured).toBe(true);
  });

  it('isn’t verified under the number of another one after a paper that shows none', async () => {
    await rename('Kaveri Agro Exports', { ie_number: '' });
    await show({ media: PICTURE, proof_document_number: null });
    expect((await seenBy('omar')).kycStatus).toBe(MARK);
    await rename('Kaveri Agro Exports', { ie_number: '0588010005' });
    expect((await seenBy('omar')).kycStatus).toBeUndefined();
  });

  it('or one that names its number only later, is verified with that of its paper', async () => {
    const { profile, user } = platform.dev.account('start');
    profile!.ie_number = undefined;
    await handIn('pan.png');
    for (let i = 0; i < 3; i++) {
      platform.dev.clock({ by: 20 });
      await as('start', 'GET ACC/user/invited-users');
    }
    const name = async (ie_number: string) => {
      await as('start', `PATCH NET/sn-org-profile/${profile!._id}`, { ie_number });
      return (await as('omar', `GET NET/sn-org-profile/${profile!._id}`)).data.kycStatus;
    };
    expect([profile!.kycStatus, user.user_kyc_status]).toEqual([MARK, MARK]);
    expect([await name('0588010000'), await name('0588001122')]).toEqual([undefined, MARK]);
  });

  it('is verified again by the paper of its country, also where it never had to say of what kind it is', async () => {
    const { _id, legal_type } = platform.dev.account('omar').profile!;
    const state = async () => (await as('meena', `GET NET/sn-org-profile/${_id}`)).data.kycStatus;
    await as('omar', EDIT, { organization: { organization_name: 'Khor Sifra Foods' } });
    expect([legal_type, await state()]).toEqual([undefined, undefined]);
    const { configValue } = await as('omar', 'GET ACC/displayConfig/kyc-doc?legalType=');
    expect(configValue.documents_required.config.map((p: Answer) => p.documents_key)).toEqual(['registration_proof']);
    await as('omar', EDIT, { profile: { verification_document: [{ type: 'registration_proof', media: PICTURE }] } });
    platform.dev.clock({ by: 20 });
    expect(await state()).toBe(MARK);
  });

  it('has one name everywhere', async () => {
    await as('meena', `PATCH NET/sn-org-profile/${own().profile!._id}`, { business_name: 'Khor Sifra Foods' });
    expect((await seenBy('omar')).business_name).toBe('Kaveri Agro Exports');
  });
});

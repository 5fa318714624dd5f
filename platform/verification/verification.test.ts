import { describe, expect, it } from 'vitest';
import { INDIA } from '@app/core/ids';
import { profileOf } from '../businesses/profiles';
import { SIX_DIGITS, WRONG_CODE } from '../codes';
import { creditLineOf } from '../credit/credit-lines';
import { SAMPLE_PDF } from '../files';
import { consentId, KYC_FORM, legalTypeProofs } from '../hosted/proofs';
import { currencyOf } from '../lists/currencies';
import { legalTypes } from '../lists/legal-types';
import { newUser } from '../people/people';
import { type ResponseData, sendAs, platform } from '../test-platform';
import { APPROVAL_SECONDS, REVIEW_SECONDS } from './proofs';

/** The name and the review of each document in a user's KYC form. */
const states = async (account: string) =>
  (await sendAs(account, 'GET NET/kyc-request/kyc-document-statuses')).map((s: ResponseData) => [s.proof_name, s.acceptanceStatus]);

/** Uploads the picture of a document and returns the entry that the form submits for it. */
async function upload(account: string, file: string, type = 'tax_proof', proof_type = 'Pan Card'): Promise<ResponseData> {
  const form = new FormData();
  form.append('docData', JSON.stringify({ ...KYC_FORM, consent: 'Y', consentId: consentId('pan'), type, proof_type, proof_id: type }));
  form.append('files', new File(['x'], file, { type: 'image/png' }));
  const headers = { authorization: `Bearer ${platform.dev.signIn(account)['accessToken']}` };
  const answer = await fetch(`${platform.origin}/network/kyc-request/pan-documents`, { method: 'POST', body: form, headers });
  return ((await answer.json()) as ResponseData).documentData;
}

const DOCUMENT_TYPES = ['identity_proof', 'tax_proof', 'trade_proof'];
const SUBMIT = 'PATCH NET/kyc-request/submit-kyc-doc';
/** Submits all documents that a new business needs, with this file as the picture of its PAN card. */
async function submitKyc(panFile: string) {
  const number = { ...KYC_FORM, aadhaarNo: '412345678901', consent: 'Y', consentId: consentId('aadhaar') };
  const { data } = await sendAs('start', 'POST KYC/realm/:realm/user/:user/karza/aadhaar/trigger-aadhaar-otp', number);
  const proof = { ...number, accessKey: data.requestId, type: 'identity_proof', proof_type: 'Aadhar', proof_id: 'aadhar' };
  const check = (otp: string) => sendAs('start', 'POST NET/kyc-request/submit-aadhar-detail-by-otp', { ...proof, otp });
  await expect(check('111111')).rejects.toThrow(WRONG_CODE);
  const aadhaar = (await check(SIX_DIGITS)).documentData;
  const pan = await upload('start', panFile);
  const iec = {
    type: 'trade_proof',
    proof_type: 'IEC Certificate',
    proof_id: 'iec_certificate',
    proof_document_number: '0588001122',
    media: [],
  };
  const legalType = legalTypes.named('legal_type_key', 'proprietorship')._id;
  const send = (...verification_document: object[]) =>
    sendAs('start', SUBMIT, { ...KYC_FORM, verification_document, legalType, mandatoryDocPresCheck: true });
  await expect(send(aadhaar, pan)).rejects.toThrow('Documents are missing');
  await send(aadhaar, pan, iec);
}
const PICTURE = [{ media_id: SAMPLE_PDF }];

it('checks each document of a KYC, and names the rejected one with the reason', async () => {
  await submitKyc('blurred.png');
  expect(await states('start')).toEqual([
    ['Aadhar', 'Pending'],
    ['Pan Card', 'Pending'],
    ['IEC Certificate', 'Pending'],
  ]);
  const { user, profile } = platform.dev.account('start');
  expect([user.user_kyc_status, profile!.kycRequestedBy]).toEqual(['Pending', user._id]);
  platform.dev.clock({ by: REVIEW_SECONDS });
  const [, pan] = await sendAs('start', 'GET NET/kyc-request/kyc-document-statuses');
  expect(pan).toMatchObject({ proof_name: 'Pan Card', acceptanceStatus: 'Rejected', reason: expect.stringContaining('blurred') });
  expect(user.user_kyc_status).toBe('Rejected');
  // The notification asks them to replace the document on the page of the business.
  const verification_document = [{ type: 'tax_proof', proof_type: 'Pan Card', proof_id: 'pan_card', media: PICTURE }];
  await sendAs('start', 'POST NET/sn-org-profile/change-requests/edit-profile', { profile: { verification_document } });
  for (const by of [REVIEW_SECONDS, APPROVAL_SECONDS]) platform.dev.clock({ by });
  expect([user.user_kyc_status, profile!.kycStatus]).toEqual(['Approved', 'Approved']);
});

it('approves the KYC some time after all documents are accepted', async () => {
  await submitKyc('pan.png');
  platform.dev.clock({ by: REVIEW_SECONDS });
  expect((await states('start')).map(([, state]: string[]) => state)).toEqual(['Accepted', 'Accepted', 'Accepted']);
  const { user } = platform.dev.account('start');
  expect(user.user_kyc_status).toBe('Pending');
  platform.dev.clock({ by: APPROVAL_SECONDS });
  expect(user.user_kyc_status).toBe('Approved');
});

it('asks a colleague only for their own documents, and approves them without touching those of the business', async () => {
  const form = async () =>
    (await sendAs('karthik', `GET NET/sn-org-profile/${platform.dev.account('karthik').profile!._id}`)).data.documents;
  const documentTypes = async () => (await form()).map((d: ResponseData) => d.type);
  const ownersStates = await sendAs('meena', 'GET NET/kyc-request/kyc-document-statuses');
  expect([await documentTypes(), await states('karthik')]).toEqual([['trade_proof'], [['IEC Certificate', 'Accepted']]]);
  const [iec] = await form();
  const send = (...cards: object[]) =>
    sendAs('karthik', SUBMIT, { ...KYC_FORM, verification_document: [...cards, iec], mandatoryDocPresCheck: true });
  const aadhaar = { type: 'identity_proof', proof_type: 'Aadhar', proof_id: 'aadhar', media: [] };
  await expect(send(aadhaar)).rejects.toThrow('Documents are missing');
  const pan = await upload('karthik', 'blurred.png');
  await send(aadhaar, pan);
  platform.dev.clock({ by: REVIEW_SECONDS });
  const { user } = platform.dev.account('karthik');
  expect([user.user_kyc_status, await states('karthik')]).toEqual([
    'Rejected',
    [
      ['Aadhar', 'Accepted'],
      ['Pan Card', 'Rejected'],
      ['IEC Certificate', 'Accepted'],
    ],
  ]);
  await send(await upload('karthik', 'pan.png'));
  platform.dev.clock({ by: REVIEW_SECONDS });
  platform.dev.clock({ by: APPROVAL_SECONDS });
  expect([user.user_kyc_status, await documentTypes()]).toEqual(['Approved', DOCUMENT_TYPES]);
  expect(await sendAs('meena', 'GET NET/kyc-request/kyc-document-statuses')).toEqual(ownersStates);
});

describe('after a rejection, a colleague', () => {
  const shown = async (account: string) =>
    (await sendAs(account, `GET NET/sn-org-profile/${platform.dev.account('karthik').profile!._id}`)).data;
  /** Submits these documents, with the one of the business that the form shows. */
  const send = async (...own: object[]) => {
    const tradeProof = (await shown('karthik')).documents.at(-1);
    return sendAs('karthik', SUBMIT, { ...KYC_FORM, verification_document: [...own, tradeProof], mandatoryDocPresCheck: true });
  };
  const ownDocuments = async () => [
    { type: 'identity_proof', proof_type: 'Aadhar', proof_id: 'aadhar', proof_document_number: '9', media: [] },
    await upload('karthik', 'pan.png'),
  ];
  const lastNoticeTitle = async () => (await sendAs('meena', 'POST ACC/notification/get-notification-list', { limit: 1 })).data[0].title;
  const reject = () => {
    const { profile, user } = platform.dev.account('karthik');
    profile!.kycStatus = 'Rejected';
    return { profile: profile!, user };
  };

  it('sees only the document of the business, and has to add their own', async () => {
    reject();
    const { documents, verification_document } = await shown('karthik');
    expect(documents.map((d: ResponseData) => d.type)).toEqual(['trade_proof']);
    expect(verification_document.map((d: ResponseData) => !!d.media)).toEqual([false, false, true]);
    await expect(send()).rejects.toThrow('Documents are missing');
    await upload('karthik', 'pan.png');
    expect((await shown('meena')).documents).toHaveLength(3);
  });

  it('does not become the signatory while credit is under way', async () => {
    const { profile } = reject();
    const signer = profile.kycRequestedBy;
    await send(...(await ownDocuments()));
    expect([profile.kycRequestedBy, profile.kycStatus]).toEqual([signer, 'Rejected']);
    expect(await lastNoticeTitle()).not.toBe('New authorised signatory');
  });

  it('becomes the signatory with their own documents once no credit is under way', async () => {
    const { profile, user } = reject();
    const documents = await ownDocuments();
    await send(...documents);
    creditLineOf(profile.organization)!.transactionStatus = 'NA';
    await send(...documents);
    expect([profile.kycRequestedBy, await lastNoticeTitle()]).toEqual([user._id, 'New authorised signatory']);
    const files = async (account: string) => (await shown(account)).documents.map((d: ResponseData) => d.documentURL[0]?.media._id);
    const karthiks = await files('karthik');
    const meenas = await files('meena');
    // The third document is that of the business, which both see.
    const common = karthiks.filter((file: string) => meenas.slice(0, 2).includes(file));
    expect([karthiks.length, meenas.length, common]).toEqual([3, 3, []]);
  });
});

it('keeps a document accepted when the form sends it back unchanged, and checks the changed one', async () => {
  const path = `GET NET/sn-org-profile/${platform.dev.account('meena').profile!._id}`;
  const held = (await sendAs('meena', path)).data.verification_document;
  held[2] = { ...held[2], proof_document_number: '0588099999' };
  await sendAs('meena', 'POST NET/sn-org-profile/change-requests/edit-profile', { profile: { verification_document: held } });
  const fields = async () => (await sendAs('meena', 'GET NET/kyc-request/field-statuses')).map((f: ResponseData) => f.request_status);
  expect(await fields()).toEqual(['Approved', 'Approved', 'Pending']);
  platform.dev.clock({ by: REVIEW_SECONDS });
  expect(await fields()).toEqual(['Approved', 'Approved', 'Approved']);
});

it('shows everybody that payments are assured once the documents are accepted, but the documents only to the business', async () => {
  const { _id, organization } = platform.dev.account('venkat').profile!;
  const own = `GET NET/org-verifications/payment/${organization}`;
  const assured = async () => (await sendAs('omar', `GET NET/sn-org-profile/${_id}`)).data.payment_assured;
  const { documents } = await sendAs('venkat', own);
  expect([documents[1].proof_verification, await assured()]).toEqual(['Rejected', false]);
  await expect(sendAs('omar', own)).rejects.toThrow('You do not belong to this business');
  await sendAs('venkat', `PATCH NET/org-verifications/${organization}`, { documents, type: 'payment' });
  platform.dev.clock({ by: REVIEW_SECONDS });
  expect(await assured()).toBe(true);
  expect(await sendAs('meena', `GET NET/org-verifications/payment/${platform.dev.account('meena').organization!._id}`)).toEqual({});
});

it('lists the legal types of each country, and requires Indian documents only in India', async () => {
  const kinds = async (account: string) =>
    (await sendAs(account, 'GET NET/legal-entity-type/get-legal-entity-type-list')).map((kind: ResponseData) => kind.legal_type_name);
  expect(await kinds('my-new')).toEqual(['Sdn Bhd', 'Partnership', 'Proprietorship']);
  expect(await kinds('jonas')).toContain('Limited company (GmbH, LLC, Ltd)');
  for (const { country, legal_type_key } of legalTypes.all()) {
    const { config } = legalTypeProofs(legal_type_key).configValue.documents_required;
    expect(config.some(({ documents_key }) => documents_key === 'tax_proof')).toBe(country === INDIA);
  }
});

it('verifies a business outside India once all its directors have passed the identity check', async () => {
  const person = (firstName: string, email: string) => ({
    firstName,
    lastName: 'Hamid',
    email,
    country: 'MY',
    phone: '123456789',
    ext: '60',
  });
  const ownerData = [{ ...person('Azlan', 'my-new@demo.test'), isPrimaryUser: true }, person('Nadia', 'nadia@hamid.test')];
  await sendAs('my-new', 'POST ACC/onboard-business-users/invite', { ownerData, notADirector: false, totalDirectorCount: 2 });
  const { organization, profile } = platform.dev.account('my-new');
  newUser('nadia@hamid.test');
  await sendAs('nadia@hamid.test', `POST ACC/user/invitations/${organization!._id}`, { isAccepted: true });
  const states = [];
  for (const account of ['my-new', 'nadia@hamid.test']) {
    const { invitationDataList } = await sendAs(account, `GET ACC/onboard-business-users/list/${organization!._id}`);
    // Each director finds the link to their own check, and to no other.
    const [{ onfidoKycUrl }, ...others] = invitationDataList.filter((director: ResponseData) => director.onfidoKycUrl);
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

it('keeps a user approved while the documents of their second business are checked and rejected', async () => {
  const { user } = platform.dev.account('meena');
  const sent = {
    org_data: { organization_name: 'Second Exports', organization_country: INDIA, organization_currency: currencyOf('INR')._id },
    profile_data: {},
  };
  const { organization } = await sendAs('meena', 'POST ACC/organization', sent);
  const tradeProof = await upload('meena', 'blurred.png', 'trade_proof', 'IEC Certificate');
  const cards = ['identity_proof', 'tax_proof'].map(type => ({ type, proof_type: type, proof_id: type, media: PICTURE }));
  await sendAs('meena', SUBMIT, { ...KYC_FORM, verification_document: [...cards, { ...tradeProof, proof_document_number: '0588001122' }] });
  const second = profileOf(organization.data._id);
  const states = [[second.kycStatus, user.user_kyc_status]];
  platform.dev.clock({ by: REVIEW_SECONDS });
  states.push([second.kycStatus, user.user_kyc_status]);
  expect(states).toEqual([
    ['Pending', 'Approved'],
    ['Rejected', 'Approved'],
  ]);
});

describe('a user with two businesses', () => {
  /** Creates another business for the user and returns its profile. */
  const createBusiness = async (organization_country: string) => {
    const sent = {
      org_data: { organization_name: 'Second Exports', organization_country, organization_currency: currencyOf('INR')._id },
      profile_data: {},
    };
    return profileOf((await sendAs('start', 'POST ACC/organization', sent)).organization.data._id);
  };
  const send = (media: object[], proof_document_number: string) =>
    sendAs('start', SUBMIT, {
      ...KYC_FORM,
      verification_document: DOCUMENT_TYPES.map(type => ({ type, proof_type: type, media, proof_document_number })),
    });
  const blurredPicture = async () => (await upload('start', 'blurred.png')).media;

  it.each([
    ['accepted', () => PICTURE, 'Approved'],
    ['rejected', blurredPicture, 'Rejected'],
  ])('gets a decision on both, also when the first is %s while the second is being checked', async (_, media, first) => {
    const { profile } = platform.dev.account('start');
    await send(await media(), '0588001122');
    platform.dev.clock({ by: 15 });
    const second = await createBusiness(INDIA);
    await send([{ media_id: SAMPLE_PDF }], '0588001133');
    for (let i = 0; i < 4; i++) platform.dev.clock({ by: 10 });
    expect([profile!.kycStatus, second.kycStatus]).toEqual([first, 'Approved']);
  });
});

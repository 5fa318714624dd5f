import type { Area, Call } from '../area';
import { ownOrganization } from '../businesses/business-forms';
import { profileOf, type ProfileRow } from '../businesses/profiles';
import { businessOf } from '../callers';
import { sendCode, SIX_DIGITS, takeCode } from '../codes';
import { storeFile } from '../files';
import { isPersonal } from '../hosted/proofs';
import { legalTypes } from '../lists/legal-types';
import { jsonSent, recordsSent, text, UNREADABLE } from '../sent';
import { refuse, world } from '../world';
import { businessChecks } from './credit-checks';
import {
  checkKyc,
  checkProofs,
  ofForm,
  proofsAsked,
  proofStates,
  saveProofs,
  type Scope,
  scopeFor,
  standFor,
  viewProof,
  viewProofs,
} from './proofs';

const callersProfile = ({ caller }: Call): ProfileRow => profileOf(businessOf(caller));
const scopeOf = (call: Call, type?: string): Scope => scopeFor(callersProfile(call), call.caller.userId, type);
const agreed = (consent: unknown) => consent === 'Y' || refuse(UNREADABLE);

/** A card that was checked with the office that issued it. It still has to be handed in with the others. */
const takeCard = (call: Call, card: Record<string, unknown>) => {
  const { caller } = call;
  const [proof] = saveProofs(businessOf(caller), card, 'NA', caller.userId, scopeOf(call, text(card['type'])));
  return { documentData: viewProof(call, proof) };
};

/** Pictures of a card, with what they prove as one JSON text beside them. */
function uploadCard(call: Call<{ docData: string }>) {
  const card = jsonSent(call.body.docData);
  agreed(card['consent']);
  if (!card['type'] || !call.files.length) refuse('Please add all pictures');
  const media = call.files.map(file => ({ media_id: storeFile(call, file).mediaId, type: 'image', visibility: 'Public' }));
  return takeCard(call, { ...card, media });
}

/** Whether a business can pay is shown by documents of their own; once all are accepted, everybody sees it. */
function handInPayment(call: Call<'createOrgVerification'>) {
  const { body, caller } = call;
  const profile = profileOf(businessOf(caller));
  const documents = recordsSent(body.documents);
  if (!documents.length) refuse('Documents are missing');
  saveProofs(profile.organization, documents, 'Pending', caller.userId, 'payment');
  checkProofs(profile.organization, 'payment', refused => (profile.payment_assured = !refused));
  return { _id: profile.organization };
}

const verification: Area = {
  'POST KYC/realm/:realm/user/:user/karza/aadhaar/trigger-aadhaar-otp': ({ body }: Call<'triggerAadharOtp'>) => {
    const number = text(body.aadhaarNo);
    agreed(body.consent);
    if (!/^\d{12}$/.test(number)) refuse('Enter the 12 digits of your Aadhaar number');
    if (number.endsWith('0000')) refuse('This Aadhaar number does not exist');
    const requestId = `AR${world.nextNumber('aadhaar request')}`;
    sendCode(`identity: ${requestId}`, number, SIX_DIGITS);
    return { data: { requestId } };
  },
  'POST NET/kyc-request/submit-aadhar-detail-by-otp': (call: Call<'verifyAadharOtp'>) => {
    const { aadhaarNo, accessKey, consent, otp, type, proof_type, proof_id } = call.body;
    agreed(consent);
    takeCode(`identity: ${text(accessKey)}`, text(aadhaarNo), otp);
    return takeCard(call, { type, proof_type, proof_id });
  },
  'POST NET/kyc-request/aadhaar-documents': uploadCard,
  'POST NET/kyc-request/pan-documents': (call: Call<{ docData: string }>) => {
    if (text(call.body.docData).includes('ZZZZZ9999Z')) refuse('This PAN does not exist');
    return uploadCard(call);
  },
  // Kept until the form is sent. What proves that a business can pay belongs to another form, which sends it itself.
  'POST NET/kyc-request/proof-documents': (call: Call<'uploadDocs'>) => {
    const profile = callersProfile(call);
    if (proofsAsked(profile).some(asked => asked.documents_key === call.body.type))
      saveProofs(profile.organization, call.body, null, call.caller.userId, scopeOf(call, text(call.body.type)));
    return {};
  },

  'PATCH NET/kyc-request/submit-kyc-doc': (call: Call<'submitPGDocs'>) => {
    const { body, caller } = call;
    const profile = callersProfile(call);
    const scope = scopeOf(call);
    const isForAll = scope === 'business';
    const legalType = legalTypes.get(body.legalType);
    if (legalType && isForAll) profile.legal_type = legalType.legal_type_key;
    // A colleague hands in only what shows who they are.
    const isAsked = (key: string) => isForAll || isPersonal(key);
    const sent = recordsSent<{ type: string }>(body.verification_document).filter(d => isAsked(d.type));
    // Whatever was accepted before isn't sent again.
    const accepted = ofForm(profile, caller.userId).filter(p => p.review === 'Accepted');
    const there = [...sent, ...accepted].map(d => d.type);
    const missing = proofsAsked(profile).filter(({ documents_key: key }) => isAsked(key) && !there.includes(key));
    if (body.mandatoryDocPresCheck && missing.length) refuse('Documents are missing');
    const { user } = caller;
    if (isForAll) standFor(profile, user);
    saveProofs(profile.organization, sent, 'Pending', user._id, scope);
    checkKyc(profile, user, scope);
    return { message: 'Your documents are being checked' };
  },
  'GET NET/kyc-request/kyc-document-statuses': call =>
    proofStates(callersProfile(call), call.caller.userId).map(({ name, review, comments }) => ({
      documentType: name,
      proof_name: name,
      acceptanceStatus: review,
      field_type: 'verification_document',
      reason: comments,
    })),
  'GET NET/kyc-request/field-statuses': call =>
    proofStates(callersProfile(call)).map(({ name, review }) => ({
      proof_name: name,
      request_status: review === 'Accepted' ? 'Approved' : review,
    })),
  'POST KYC/realm/:realm/user/:user/kyb/statuses': ({ caller }) =>
    businessChecks.filter(k => k.organization === caller.organizationId).map(({ status, createdAt }) => ({ status, createdAt })),

  // Each business has one such check, so it goes by the business's own id.
  'GET NET/org-verifications/:type/:organization': call => {
    const { _id } = ownOrganization(call, call.params['organization']);
    const documents = call.params['type'] === 'payment' ? viewProofs(call, _id, 'payment') : [];
    return documents.length ? { _id, documents } : {};
  },
  'POST NET/org-verifications': handInPayment,
  'PATCH NET/org-verifications/:id': call => {
    ownOrganization(call, call.params['id']);
    return handInPayment(call);
  },
};
export default verification;

// The documents with which users prove who they are, and businesses that they exist and can pay.

import { ownOrganization } from '../businesses/business-forms';
import { profileOf, type ProfileRow } from '../businesses/profiles';
import { businessOf } from '../callers';
import { sendCode, SIX_DIGITS, UNKNOWN_PAN, verifyCode } from '../codes';
import type { Area, Call } from '../endpoint';
import { storeFile } from '../files';
import { consentId, isPersonal, KYC_FORM } from '../hosted/proofs';
import { legalTypes } from '../lists/legal-types';
import { readJson, readObjects, readText, requireValues, UNREADABLE } from '../read-input';
import { refuse, world } from '../world';
import { businessChecks } from './credit-checks';
import {
  checkKyc,
  checkProofs,
  proofsInForm,
  requiredProofs,
  proofStates,
  saveProofs,
  type Scope,
  scopeFor,
  makeSigner,
  viewProof,
  viewProofs,
} from './proofs';

const callersProfile = ({ caller }: Call): ProfileRow => profileOf(businessOf(caller));
const scopeOf = (call: Call, type?: string): Scope => scopeFor(callersProfile(call), call.caller.userId, type);
/** Refuses a card unless its owner has agreed to the text about this type of card. */
function requireConsent(card: Record<string, unknown>, consentType: string): void {
  requireValues(card, { consent: 'Y', consentId: consentId(consentType), userTypeActionId: KYC_FORM.userTypeActionId });
}

/** Stores a card that was checked with the authority that issued it. It still has to be submitted with the other documents. */
const storeCard = (call: Call, card: Record<string, unknown>) => {
  const { caller } = call;
  const [proof] = saveProofs(businessOf(caller), card, 'NA', caller.userId, scopeOf(call, readText(card['type'])));
  return { documentData: viewProof(call, proof) };
};

/** Stores the pictures of a card. A JSON text beside them says what they prove. */
function uploadCard(call: Call<{ docData: string }>, consentType: string) {
  const card = readJson(call.body.docData);
  requireConsent(card, consentType);
  if (!card['type'] || !call.files.length) refuse('Please add all pictures');
  const media = call.files.map(file => ({ media_id: storeFile(call, file).mediaId, type: 'image', visibility: 'Public' }));
  return storeCard(call, { ...card, media });
}

/** Submits the documents that show that a business can pay. Once all are accepted, everybody sees this. */
function submitPaymentProofs(call: Call<'createOrgVerification'>) {
  const { body, caller } = call;
  const profile = profileOf(businessOf(caller));
  requireValues(body, { type: 'payment' });
  const documents = readObjects(body.documents);
  if (!documents.length) refuse('Documents are missing');
  saveProofs(profile.organization, documents, 'Pending', caller.userId, 'payment');
  checkProofs(profile.organization, 'payment', refused => (profile.payment_assured = !refused));
  return { _id: profile.organization };
}

const verification: Area = {
  'POST KYC/realm/:realm/user/:user/karza/aadhaar/trigger-aadhaar-otp': ({ body }: Call<'triggerAadharOtp'>) => {
    const number = readText(body.aadhaarNo);
    requireConsent(body, 'aadhaar');
    if (!/^\d{12}$/.test(number)) refuse('Enter the 12 digits of your Aadhaar number');
    if (number.endsWith('0000')) refuse('This Aadhaar number does not exist');
    const requestId = `AR${world.nextNumber('aadhaar request')}`;
    sendCode(`identity: ${requestId}`, number, SIX_DIGITS);
    return { data: { requestId } };
  },
  'POST NET/kyc-request/submit-aadhar-detail-by-otp': (call: Call<'verifyAadharOtp'>) => {
    const { aadhaarNo, accessKey, otp, type, proof_type, proof_id } = call.body;
    requireConsent(call.body, 'aadhaar');
    verifyCode(`identity: ${readText(accessKey)}`, readText(aadhaarNo), typeof otp === 'string' ? otp : refuse(UNREADABLE));
    return storeCard(call, { type, proof_type, proof_id });
  },
  'POST NET/kyc-request/aadhaar-documents': (call: Call<{ docData: string }>) => uploadCard(call, 'aadhaar'),
  'POST NET/kyc-request/pan-documents': (call: Call<{ docData: string }>) => {
    if (readText(call.body.docData).includes(UNKNOWN_PAN)) refuse('This PAN does not exist');
    return uploadCard(call, 'pan');
  },
  // Keeps a document until the form is submitted. Those about the ability to pay belong to another form, which submits them itself.
  'POST NET/kyc-request/proof-documents': (call: Call<'uploadDocs'>) => {
    const profile = callersProfile(call);
    if (requiredProofs(profile).some(asked => asked.documents_key === call.body.type))
      saveProofs(profile.organization, call.body, null, call.caller.userId, scopeOf(call, readText(call.body.type)));
    return {};
  },

  'PATCH NET/kyc-request/submit-kyc-doc': (call: Call<'submitPGDocs'>) => {
    const { body, caller } = call;
    const profile = callersProfile(call);
    requireValues(body, KYC_FORM);
    const scope = scopeOf(call);
    const isForBusiness = scope === 'business';
    const legalType = legalTypes.get(body.legalType);
    if (legalType && isForBusiness) profile.legal_type = legalType.legal_type_key;
    // A colleague only submits documents that prove their own identity.
    const isRequired = (key: string) => isForBusiness || isPersonal(key);
    const sent = readObjects<{ type: string }>(body.verification_document).filter(d => isRequired(d.type));
    // Documents that were accepted before aren't sent again.
    const accepted = proofsInForm(profile, caller.userId).filter(p => p.review === 'Accepted');
    const presentTypes = [...sent, ...accepted].map(d => d.type);
    const missing = requiredProofs(profile).filter(({ documents_key: key }) => isRequired(key) && !presentTypes.includes(key));
    if (body.mandatoryDocPresCheck && missing.length) refuse('Documents are missing');
    const { user } = caller;
    if (isForBusiness) makeSigner(profile, user);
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

  // Each business has one such check, so the check's id is that of the business.
  'GET NET/org-verifications/:type/:organization': call => {
    const { _id } = ownOrganization(call, call.params['organization']);
    const documents = call.params['type'] === 'payment' ? viewProofs(call, _id, 'payment') : [];
    return documents.length ? { _id, documents } : {};
  },
  'POST NET/org-verifications': submitPaymentProofs,
  'PATCH NET/org-verifications/:id': call => {
    ownOrganization(call, call.params['id']);
    return submitPaymentProofs(call);
  },
};
export default verification;

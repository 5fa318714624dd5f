import { routingURL } from '@app/services/routing-navigation.modal';
import { INDIA } from '@app/core/ids';
import type { Proof } from '@app/records/verification';
import type { Area, Call } from '../area';
import { ownOrganization, tellUnchecked, text } from '../business-forms';
import { businessOf } from '../callers';
import { sendCode, SIX_DIGITS, takeCode } from '../codes';
import { countryProofs, isPersonal } from '../hosted/proofs';
import { legalTypesIn } from '../seeds/legal-types';
import { businessChecks } from '../seeds/credit-checks';
import { takeMedia } from '../seeds/files';
import { notify } from '../seeds/notices';
import { organizations } from '../seeds/organizations';
import { type UserRow, users } from '../seeds/people';
import { knownAs, type ProfileRow, profileOf } from '../seeds/profiles';
import {
  checkOwnerFirst,
  checkProofs,
  hasLender,
  isAssured,
  isKnownElsewhere,
  isOvertaken,
  isProven,
  ofForm,
  proofsAsked,
  proofStates,
  saveProofs,
  type Scope,
  scopeFor,
  setLegalType,
  standFor,
  viewProof,
  viewProofs,
} from '../seeds/proofs';
import { jsonSent, recordsSent } from '../sent';
import { refuse, type World } from '../world';
import { storeFile } from './files';

const own = ({ world, caller }: Call): ProfileRow => profileOf(world, businessOf(caller));
const scopeOf = (call: Call, type?: string): Scope => scopeFor(call.world, own(call), call.caller.userId, type);
const agreed = (consent: unknown) => consent === 'Y' || refuse('Please agree first');

/** A card that was checked with the office that gave it out: it waits for nobody, but still has to be handed in. */
const takeCard = (call: Call, card: Record<string, unknown>) => {
  const { world, caller } = call;
  const [proof] = saveProofs(world, businessOf(caller), card, 'NA', caller.userId, scopeOf(call, text(card['type'])));
  return { documentData: viewProof(call, proof) };
};

/** Pictures of a card, with what they prove as one JSON text beside them. */
function uploadCard(call: Call) {
  const card = jsonSent(call.body.docData);
  agreed(card['consent']);
  if (!card['type'] || !call.files.length) refuse('Please add all pictures');
  const media = call.files.map(file => ({ media_id: storeFile(call, file).mediaId, type: 'image', visibility: 'Public' }));
  return takeCard(call, { ...card, media });
}

/** Whether a business can pay is shown by documents of their own; once all are accepted, everybody sees it. */
function handInPayment(call: Call) {
  const { world, body, caller } = call;
  if (body.type !== 'payment') refuse('This kind of check does not exist');
  const profile = profileOf(world, businessOf(caller));
  // One without a picture proves nothing, and would take the place of the one that has it.
  const shown = recordsSent(body.documents).filter(({ media }) => takeMedia(world, media).length > 0);
  const isShown = ({ documents_key }: Proof) => shown.some(({ type }) => type === documents_key);
  if (!countryProofs('payment', '').config.every(isShown)) refuse('Documents are missing');
  // Until somebody has looked at them they assure nothing that wasn't assured before, least of all another name.
  profile.payment_assured = isAssured(world, profile);
  saveProofs(world, profile.organization, shown, 'Pending', caller.userId, 'payment');
  checkProofs(world, profile.organization, 'payment', refused => {
    // Whoever has a credit line is assured by their lender, whatever these papers show.
    profile.payment_assured = !refused || hasLender(world, profile);
  });
  return { _id: profile.organization };
}

/** Somebody has handed in the papers that show who they are, and for the business those of the business. They are looked at, and decided. */
function checkKyc(world: World, profile: ProfileRow, user: UserRow, scope: Scope): void {
  const isForAll = scope === 'business';
  const isAsked = (key: string) => isForAll || isPersonal(key);
  // Who they are was confirmed for another business of theirs, whose money must not wait for this one.
  const isKnown = () => user.user_kyc_status === 'Approved' && isKnownElsewhere(world, user, profile);
  const decide = (status: 'Pending' | 'Approved' | 'Rejected') => {
    if (!isKnown()) user.user_kyc_status = status;
    if (isForAll) profile.kycStatus = status;
  };
  const approve = () => {
    decide('Approved');
    if (isForAll) {
      profile.kycVerifiedOn = new Date(world.now()).toISOString();
      profile.checked_as ??= knownAs(world, profile);
    }
    const text = 'Money can now leave your wallet.';
    notify(world, [user._id], 'Your identity is confirmed', text, routingURL.HomePage, profile.organization);
    // It may have been corrected since its papers were handed in.
    if (isForAll) tellUnchecked(world, profile);
  };
  decide('Pending');
  const asked = proofsAsked(world, profile).flatMap(({ documents_key: key }) => (isAsked(key) ? key : []));
  /** Goes by how the papers of this person stand by now: a colleague may have put others in their place, or taken over. */
  const look = (isByLender: boolean): void => {
    // What becomes of another business of theirs meanwhile decides nothing here.
    const isWaiting = isForAll
      ? profile.kycRequestedBy === user._id && profile.kycStatus === 'Pending'
      : user.user_kyc_status === 'Pending' || isKnown();
    if (!isWaiting) return;
    const shown = ofForm(world, profile, user._id).filter(
      ({ type, by = user._id }) => asked.includes(type) && (by === user._id || !isPersonal(type)),
    );
    const isAccepted = (type: string) => shown.some(paper => paper.type === type && paper.review === 'Accepted');
    // A refused document refuses the KYC. Good documents don't approve it yet: that is up to the lender, who looks at them next, and
    // waits for what somebody has taken away since, or put in its place.
    if (shown.some(({ review }) => review === 'Rejected') || (isForAll && isOvertaken(world, profile))) decide('Rejected');
    else if (isByLender && asked.every(isAccepted)) approve();
    else world.later(10, () => look(true));
  };
  checkProofs(world, profile.organization, scope, () => look(false));
}
/**
 * Looks at what somebody has sent with the page of their business. After a refusal all who work there are told to replace a paper: once
 * none is missing, the KYC goes on without being handed in again.
 */
export function checkPapers(world: World, profile: ProfileRow): void {
  const signer = users(world).get(profile.kycRequestedBy);
  const isThere = ({ documents_key }: Proof) =>
    ofForm(world, profile, signer!._id).some(p => p.type === documents_key && ['Pending', 'Accepted'].includes(p.review ?? ''));
  const isInIndia = organizations(world).need(profile.organization).organization_country === INDIA;
  const isRefused = profile.kycStatus === 'Rejected' && isInIndia;
  if (signer && isRefused && proofsAsked(world, profile).every(isThere)) checkKyc(world, profile, signer, 'business');
  else checkProofs(world, profile.organization, 'business');
}

const verification: Area = {
  'POST KYC/realm/:realm/user/:user/karza/aadhaar/trigger-aadhaar-otp': ({ world, body, caller }) => {
    const number = text(body.aadhaarNo);
    agreed(body.consent);
    if (!/^\d{12}$/.test(number)) refuse('Enter the 12 digits of your Aadhaar number');
    if (number.endsWith('0000')) refuse('This Aadhaar number does not exist');
    const requestId = `AR${world.nextNumber('aadhaar request')}`;
    sendCode(world, `identity: ${requestId}`, { to: number, by: caller.userId }, SIX_DIGITS);
    return { data: { requestId } };
  },
  'POST NET/kyc-request/submit-aadhar-detail-by-otp': call => {
    const { aadhaarNo, accessKey, consent, otp, type, proof_type, proof_id } = call.body;
    agreed(consent);
    // The code shows who somebody is. It is no tax number, and no paper of the business.
    const isIts = ({ documents_key, documents_sub_type: kinds }: Proof) =>
      documents_key === type && kinds.some(({ consentType }) => consentType === 'aadhaar');
    if (!proofsAsked(call.world, own(call)).some(isIts)) refuse('This kind of check does not exist');
    takeCode(call.world, `identity: ${text(accessKey)}`, { to: text(aadhaarNo), by: call.caller.userId }, otp);
    return takeCard(call, { type, proof_type, proof_id });
  },
  'POST NET/kyc-request/aadhaar-documents': uploadCard,
  'POST NET/kyc-request/pan-documents': call => {
    if (text(call.body.docData).includes('ZZZZZ9999Z')) refuse('This PAN does not exist');
    return uploadCard(call);
  },
  // Kept until the form is sent. What proves that a business can pay belongs to another form, which sends it itself.
  'POST NET/kyc-request/proof-documents': call => {
    const profile = own(call);
    if (proofsAsked(call.world, profile).some(asked => asked.documents_key === call.body.type))
      saveProofs(call.world, profile.organization, call.body, null, call.caller.userId, scopeOf(call, call.body.type));
    return {};
  },

  'PATCH NET/kyc-request/submit-kyc-doc': call => {
    const { world, body, caller } = call;
    const { user } = caller;
    const profile = own(call);
    const scope = scopeOf(call);
    const isForAll = scope === 'business';
    const { organization_country } = organizations(world).need(profile.organization);
    // Abroad all directors show who they are, and whoever was declined there has no other way. Nor does a passport stand for the
    // papers that lenders and wallets in India ask for.
    if (organization_country !== INDIA) refuse('This kind of check does not exist');
    checkOwnerFirst(world, profile, user._id);
    // A phone may still know the kind that the business had in another country.
    if (isForAll && legalTypesIn(world, organization_country).some(type => type._id === body.legalType))
      setLegalType(world, profile, user._id, body.legalType);
    // The papers of the business are no colleague's to change.
    const isAsked = (key: string) => isForAll || isPersonal(key);
    const sent = recordsSent<{ type: string }>(body.verification_document).filter(
      paper => isAsked(paper.type) && isProven(world, profile, caller.userId, paper),
    );
    // Whatever was accepted before isn't sent again.
    const accepted = ofForm(world, profile, caller.userId).filter(p => p.review === 'Accepted');
    const there = [...sent, ...accepted].map(d => d.type);
    // Others read that the business is verified, so what its kind asks for is no sender's to leave out.
    if (proofsAsked(world, profile).some(({ documents_key: key }) => isAsked(key) && !there.includes(key))) refuse('Documents are missing');
    if (isForAll) standFor(world, profile, user);
    saveProofs(world, profile.organization, sent, 'Pending', user._id, scope);
    checkKyc(world, profile, user, scope);
    return { message: 'Your documents are being checked' };
  },
  'GET NET/kyc-request/kyc-document-statuses': call =>
    proofStates(call.world, own(call), call.caller.userId).map(({ name, review, comments }) => ({
      documentType: name,
      proof_name: name,
      acceptanceStatus: review,
      field_type: 'verification_document',
      reason: comments,
    })),
  'GET NET/kyc-request/field-statuses': call =>
    proofStates(call.world, own(call)).map(({ name, review }) => ({
      proof_name: name,
      request_status: review === 'Accepted' ? 'Approved' : review,
    })),
  'POST KYC/realm/:realm/user/:user/kyb/statuses': ({ world, caller }) =>
    businessChecks(world)
      .filter(k => k.organization === caller.organizationId)
      .map(({ status, createdAt }) => ({ status, createdAt })),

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

import type { KycDocument, Proof, ProofFile, VerificationDocument } from '@app/records/verification';
import { routingURL } from '@app/services/routing-navigation.modal';
import { type Draft, type DraftProof, profileOf, type ProfileRow } from '../businesses/profiles';
import { creditLineOf, hasAppliedForCredit } from '../credit/credit-lines';
import type { PlatformOrigin } from '../endpoint';
import { fileUrl, files, type StoredMedia, readMedia } from '../files';
import { isPersonal, legalTypeProofs } from '../hosted/proofs';
import { walletOf } from '../money/wallets';
import { translationsOf, fillSentence } from '../notices/notice-words';
import { notify } from '../notices/notices';
import { fullName, type UserRow } from '../people/people';
import { type Row, table, world } from '../world';

/** Whether a document is about the business, its ability to pay, or a colleague whose documents change nothing about the business. */
export type Scope = 'business' | 'payment' | `colleague ${string}`;

/**
 * Whether a user submits documents for the business or only for themselves. They are only for themselves while a colleague's KYC counts for
 * the business, or credit runs in the colleague's name.
 */
export function scopeFor(profile: ProfileRow, userId: string, type = ''): Scope {
  const isSignerFixed =
    ['Pending', 'Approved'].includes(profile.kycStatus ?? '') || hasAppliedForCredit(creditLineOf(profile.organization));
  const isForColleague = !!profile.kycRequestedBy && profile.kycRequestedBy !== userId && (isSignerFixed || isPersonal(type));
  return isForColleague ? `colleague ${userId}` : 'business';
}
/** Whether a user may see a document. Personal ones are for their owner only, all others for everybody in the business. */
export const canSeeProof = (
  { kycRequestedBy }: Pick<ProfileRow, 'kycRequestedBy'>,
  userId: string,
  { type, by }: Pick<ProofRow, 'type' | 'by'>,
): boolean => !isPersonal(type) || (kycRequestedBy ?? by ?? userId) === userId;
const canSeeDraft = (userId: string, document: DraftProof): boolean => canSeeProof({}, userId, document);
/** The documents of a draft after a user has saved theirs. Those of others stay. */
export const mergeDraftProofs = (before: DraftProof[] = [], sent: DraftProof[], by: string): DraftProof[] => [
  ...before.filter(document => !canSeeDraft(by, document)),
  ...sent.map(document => ({ ...document, by })),
];
/** A draft of the business page as the form sent it, without the personal documents of colleagues. */
export function viewDraft(draft: Draft | null, userId: string): Draft | null {
  const documents = draft?.verification_document?.filter(document => canSeeDraft(userId, document)).map(({ by, ...document }) => document);
  return documents ? { ...draft, verification_document: documents } : draft;
}

/** Makes this user the one who signs for the business, and notifies the previous one. */
export function makeSigner(profile: ProfileRow, user: UserRow): void {
  const { organization, kycRequestedBy: before } = profile;
  const { _id, registry_user_id } = user;
  if (before !== _id) {
    // The business is checked with the personal documents of its signer, so theirs replace those of the previous one.
    const personalProofs = (scope: Scope) => proofsIn(organization, scope).filter(p => isPersonal(p.type));
    const own = personalProofs(`colleague ${_id}`);
    for (const proof of personalProofs('business')) {
      const owner = before ?? proof.by ?? _id;
      if (owner !== _id) proof.scope = `colleague ${owner}`;
    }
    for (const proof of own) proof.scope = 'business';
    const text = fillSentence('{name} has submitted the KYC and now signs for your business.', { name: fullName(user) });
    if (before) notify([before], 'New authorised signatory', text, routingURL.HomePage);
  }
  Object.assign(profile, { kycRequestedBy: _id, system_user_id: registry_user_id });
}

/** A document with which a business proves who it is, or that it can pay. */
export interface ProofRow extends Row {
  organization: string;
  /** The key of the required proof, such as "tax_proof". */
  type: string;
  proof_type: string;
  proof_id: string;
  proof_document_number: string | null;
  media: StoredMedia[];
  /** "NA": checked with the authority that issued it. Null: uploaded, but not submitted yet. */
  review: 'NA' | 'Pending' | 'Accepted' | 'Rejected' | null;
  comments?: string;
  scope: Scope;
  /** The user who uploaded it. */
  by?: string;
}

/** How long the review of submitted documents takes, and the lender's approval after it. */
export const REVIEW_SECONDS = 20;
export const APPROVAL_SECONDS = 10;
export const BLURRED = 'The picture is blurred. Please take it again in daylight';

/** The documents that the legal type of a business requires. */
export const requiredProofs = (profile: ProfileRow): Proof[] =>
  legalTypeProofs(profile.legal_type ?? '').configValue.documents_required.config;

export const proofs = table<ProofRow>('proof', 70);

const proofsIn = (organization: string, scope: Scope) => proofs.filter(p => p.organization === organization && p.scope === scope);

/** The documents in a user's KYC form: their own, and those of the business. */
export const proofsInForm = (profile: ProfileRow, userId: string): ProofRow[] => [
  ...proofsIn(profile.organization, `colleague ${userId}`).filter(p => isPersonal(p.type)),
  ...proofsIn(profile.organization, 'business').filter(p => canSeeProof(profile, userId, p)),
];

const hasSameFiles = (a: StoredMedia[], b: StoredMedia[]) => a.map(m => m.file).join() === b.map(m => m.file).join();

/**
 * Stores the documents from a form. Each replaces an older one of the same kind. Forms also send back the documents that they have shown:
 * an accepted one stays accepted as long as nothing in it has changed.
 */
export function saveProofs(
  organization: string,
  sent: unknown,
  review: ProofRow['review'],
  by: string,
  scope: Scope = 'business',
): ProofRow[] {
  return ([sent ?? []].flat() as Partial<ProofRow>[]).map(entry => {
    const { type = '', proof_type = '', proof_id = '', proof_document_number = null } = entry;
    const media = readMedia(entry.media);
    const old = proofsIn(organization, scope).filter(p => p.type === type && (!isPersonal(type) || (p.by ?? by) === by));
    const accepted = old.find(
      p =>
        p.review === 'Accepted' &&
        p.proof_type === proof_type &&
        p.proof_document_number === proof_document_number &&
        hasSameFiles(p.media, media),
    );
    if (accepted) return accepted;
    for (const { _id } of old) proofs.remove(_id);
    return proofs.add({ organization, type, proof_type, proof_id, proof_document_number, media, review, scope, by });
  });
}

/**
 * Reviews the submitted documents after a while. A file with "blurred" in its name is rejected, everything else accepted. The business is
 * notified, and `then` learns whether anything was rejected.
 */
export function checkProofs(organization: string, scope: Scope, then?: (hasRejected: boolean) => void): void {
  const colleague = scope.startsWith('colleague ') && scope.slice('colleague '.length);
  let path = `${routingURL.EditProfilePage}/${profileOf(organization)._id}/${organization}`;
  if (scope === 'payment') path = routingURL.PaymentAssuredPage;
  if (colleague) path = routingURL.YourWalletPage;
  world.later(REVIEW_SECONDS, () => {
    const waiting = proofsIn(organization, scope).filter(p => p.review === 'Pending');
    for (const proof of waiting) {
      const blurred = proof.media.some(m => files.get(m.file)?.file_name.includes('blurred'));
      Object.assign(proof, blurred ? { review: 'Rejected', comments: BLURRED } : { review: 'Accepted', comments: undefined });
    }
    const rejected = waiting.find(p => p.review === 'Rejected');
    const readers = colleague ? [colleague] : organization;
    if (rejected) {
      const text = fillSentence('{proof}: {reason}', {
        proof: translationsOf(rejected.proof_type),
        reason: translationsOf(rejected.comments ?? ''),
      });
      notify(readers, 'A document was rejected', text, path);
    } else if (waiting.length) notify(readers, 'Your documents are accepted', 'We have checked them all.', path);
    then?.(proofsIn(organization, scope).some(p => p.review === 'Rejected'));
  });
}

export const viewProof = (here: PlatformOrigin, { media, review, organization, scope, by, ...proof }: ProofRow): VerificationDocument => ({
  ...proof,
  proof_verification: review,
  media: media.map(({ file, type, visibility }): ProofFile => ({
    type,
    visibility,
    media_id: { _id: file, media_url: fileUrl(here, file) },
  })),
});

/** The documents as lists of proofs show them. For those that the reader may not see, the lists only say that they exist. */
export const viewProofs = (here: PlatformOrigin, organization: string, scope: Scope, canSee: (proof: ProofRow) => boolean = () => true) =>
  proofsIn(organization, scope).map((proof): VerificationDocument => {
    const shown = viewProof(here, proof);
    const { type, proof_type, proof_verification } = shown;
    return canSee(proof) ? shown : { type, proof_type, proof_verification };
  });

/** The review of each document of the business, or of a user's KYC form. Pages find it by the name of the document's first kind. */
export const proofStates = (profile: ProfileRow, userId?: string) =>
  (userId ? proofsInForm(profile, userId) : proofsIn(profile.organization, 'business')).map(({ type, proof_type, review, comments }) => ({
    name: requiredProofs(profile).find(asked => asked.documents_key === type)?.documents_sub_type[0].text ?? proof_type,
    review,
    comments,
  }));

/** The documents that prefill a user's KYC form. */
export const viewKycDocuments = (here: PlatformOrigin, profile: ProfileRow, userId: string) =>
  proofsInForm(profile, userId).map((proof): KycDocument => ({
    _id: proof._id,
    type: proof.type,
    documentType: proof.proof_type,
    documentSubType: proof.type,
    documentTypeId: proof.proof_id,
    proof_document_number: proof.proof_document_number,
    documentURL: proof.media.map(({ file, type, visibility }): KycDocument['documentURL'][number] => ({
      media: { _id: file, type, visibility, media_url: fileUrl(here, file) },
    })),
  }));

/** Checks a user's own documents, and with the scope "business" also those of the business. */
export function checkKyc(profile: ProfileRow, user: UserRow, scope: Scope): void {
  const isForBusiness = scope === 'business';
  // A user who was approved with another business stays approved.
  const wasApproved = user.user_kyc_status === 'Approved';
  const setStatus = (status: 'Pending' | 'Approved' | 'Rejected') => {
    if (!wasApproved) user.user_kyc_status = status;
    if (isForBusiness) profile.kycStatus = status;
  };
  const isWaiting = () => (isForBusiness ? profile.kycStatus : user.user_kyc_status) === 'Pending';
  const approve = () => {
    setStatus('Approved');
    if (isForBusiness) profile.kycVerifiedOn = world.isoNow();
    const text = walletOf(profile.organization) ? 'You can now send money from your wallet.' : 'Your documents were accepted.';
    notify([user._id], 'Your identity is confirmed', text, routingURL.HomePage);
  };
  setStatus('Pending');
  // One rejected document rejects the KYC. If all are accepted, the lender reviews them next.
  checkProofs(profile.organization, scope, refused => {
    if (refused && isWaiting()) setStatus('Rejected');
    if (!refused) world.later(APPROVAL_SECONDS, () => isWaiting() && approve());
  });
}

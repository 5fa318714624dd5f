import type { KycDocument, Proof, ProofFile, VerificationDocument } from '@app/records/verification';
import { routingURL } from '@app/services/routing-navigation.modal';
import type { Here } from '../area';
import { type Draft, type DraftPaper, profileOf, type ProfileRow } from '../businesses/profiles';
import { creditLineOf, isCreditUnderWay } from '../credit/credit-lines';
import { addressOf, files, type StoredMedia, takeMedia } from '../files';
import { isPersonal, legalTypeProofs } from '../hosted/proofs';
import { walletOf } from '../money/wallets';
import { known, say } from '../notices/notice-words';
import { notify } from '../notices/notices';
import { fullName, type UserRow } from '../people/people';
import { type Row, table, world } from '../world';

/** Of the business, of its ability to pay, or of a colleague whose papers change nothing about the business. */
export type Scope = 'business' | 'payment' | `colleague ${string}`;

/**
 * Whether somebody hands in papers for the business or for themselves. It is for themselves while a colleague's KYC stands for the
 * business, or credit runs in the colleague's name.
 */
export function scopeFor(profile: ProfileRow, userId: string, type = ''): Scope {
  const isBound = ['Pending', 'Approved'].includes(profile.kycStatus ?? '') || isCreditUnderWay(creditLineOf(profile.organization));
  const isOthers = !!profile.kycRequestedBy && profile.kycRequestedBy !== userId && (isBound || isPersonal(type));
  return isOthers ? `colleague ${userId}` : 'business';
}
/** Personal papers are open to their owner only, all others to everybody in the business. */
export const isOpenTo = (
  { kycRequestedBy }: Pick<ProfileRow, 'kycRequestedBy'>,
  userId: string,
  { type, by }: Pick<ProofRow, 'type' | 'by'>,
): boolean => !isPersonal(type) || (kycRequestedBy ?? by ?? userId) === userId;
const isOwnDraft = (userId: string) => (paper: DraftPaper) => isOpenTo({}, userId, paper);
/** The papers of a draft once this person has saved theirs. Those of others stay. */
export const draftPapers = (before: DraftPaper[] = [], sent: DraftPaper[], by: string): DraftPaper[] => [
  ...before.filter(paper => !isOwnDraft(by)(paper)),
  ...sent.map(paper => ({ ...paper, by })),
];
/** A draft of the business page as the form sent it, without personal papers of colleagues. */
export function viewDraft(draft: Draft | null, userId: string): Draft | null {
  const papers = draft?.verification_document?.filter(isOwnDraft(userId)).map(({ by, ...paper }) => paper);
  return papers ? { ...draft, verification_document: papers } : draft;
}

/** Makes this person the one who signs for the business, and tells whoever did so before. */
export function standFor(profile: ProfileRow, user: UserRow): void {
  const { organization, kycRequestedBy: before } = profile;
  const { _id, registry_user_id } = user;
  if (before !== _id) {
    const ofPerson = (scope: Scope) => of(organization, scope).filter(p => isPersonal(p.type));
    const own = ofPerson(`colleague ${_id}`);
    for (const proof of ofPerson('business')) {
      const owner = before ?? proof.by ?? _id;
      if (owner !== _id) proof.scope = `colleague ${owner}`;
    }
    for (const proof of own) proof.scope = 'business';
    const text = say('{name} has handed in the KYC, and now signs for your business.', { name: fullName(user) });
    if (before) notify([before], 'Somebody else signs now', text, routingURL.HomePage);
  }
  Object.assign(profile, { kycRequestedBy: _id, system_user_id: registry_user_id });
}

/** A document with which a business proves who it is, or that it can pay. */
export interface ProofRow extends Row {
  organization: string;
  /** The key of what is to be proven, such as "tax_proof". */
  type: string;
  proof_type: string;
  proof_id: string;
  proof_document_number: string | null;
  media: StoredMedia[];
  /** "NA": checked with the office that gave it out. Null: uploaded, but not handed in yet. */
  review: 'NA' | 'Pending' | 'Accepted' | 'Rejected' | null;
  comments?: string;
  scope: Scope;
  /** Who has uploaded it. */
  by?: string;
}

export const BLURRED = 'The picture is blurred. Please take it again in daylight';

/** What the legal type of a business asks for. */
export const proofsAsked = (profile: ProfileRow): Proof[] =>
  legalTypeProofs(profile.legal_type ?? '').configValue.documents_required.config;

export const proofs = table<ProofRow>('proof', 70);

const of = (organization: string, scope: Scope) => proofs.filter(p => p.organization === organization && p.scope === scope);

/** What the KYC form shows somebody: their own papers, and those of the business. */
export const ofForm = (profile: ProfileRow, userId: string): ProofRow[] => [
  ...of(profile.organization, `colleague ${userId}`).filter(p => isPersonal(p.type)),
  ...of(profile.organization, 'business').filter(p => isOpenTo(profile, userId, p)),
];

const sameFiles = (a: StoredMedia[], b: StoredMedia[]) => a.map(m => m.file).join() === b.map(m => m.file).join();

/**
 * Stores the documents that a form sent; one of the same kind takes the place of the older one. Forms send again what they
 * were shown: a document that was accepted stays so as long as nothing about it has changed.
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
    const media = takeMedia(entry.media);
    const old = of(organization, scope).filter(p => p.type === type && (!isPersonal(type) || (p.by ?? by) === by));
    const accepted = old.find(
      p =>
        p.review === 'Accepted' &&
        p.proof_type === proof_type &&
        p.proof_document_number === proof_document_number &&
        sameFiles(p.media, media),
    );
    if (accepted) return accepted;
    for (const { _id } of old) proofs.remove(_id);
    return proofs.add({ organization, type, proof_type, proof_id, proof_document_number, media, review, scope, by });
  });
}

/**
 * After a while somebody looks at what was handed in. A file with "blurred" in its name is refused, everything else accepted;
 * the business hears of it, and `then` learns whether anything was refused.
 */
export function checkProofs(organization: string, scope: Scope, then?: (refused: boolean) => void): void {
  const colleague = scope.startsWith('colleague ') && scope.slice('colleague '.length);
  const path =
    scope === 'payment'
      ? routingURL.PaymentAssuredPage
      : colleague
        ? routingURL.YourWalletPage
        : `${routingURL.EditProfilePage}/${profileOf(organization)._id}/${organization}`;
  world.later(20, () => {
    const waiting = of(organization, scope).filter(p => p.review === 'Pending');
    for (const proof of waiting) {
      const blurred = proof.media.some(m => files.get(m.file)?.file_name.includes('blurred'));
      Object.assign(proof, blurred ? { review: 'Rejected', comments: BLURRED } : { review: 'Accepted', comments: undefined });
    }
    const refused = waiting.find(p => p.review === 'Rejected');
    const readers = colleague ? [colleague] : organization;
    if (refused) {
      const text = say('{proof}: {reason}', { proof: known(refused.proof_type), reason: known(refused.comments ?? '') });
      notify(readers, 'A document was rejected', text, path);
    } else if (waiting.length) notify(readers, 'Your documents are accepted', 'We have checked them all.', path);
    then?.(of(organization, scope).some(p => p.review === 'Rejected'));
  });
}

export const viewProof = (here: Here, { media, review, organization, scope, by, ...proof }: ProofRow): VerificationDocument => ({
  ...proof,
  proof_verification: review,
  media: media.map(({ file, type, visibility }): ProofFile => ({
    type,
    visibility,
    media_id: { _id: file, media_url: addressOf(here, file) },
  })),
});

/** The documents as lists of proofs show them. Of those that a reader may not see they say only that they are there. */
export const viewProofs = (here: Here, organization: string, scope: Scope, isOpen: (proof: ProofRow) => boolean = () => true) =>
  of(organization, scope).map((proof): VerificationDocument => {
    const shown = viewProof(here, proof);
    const { type, proof_type, proof_verification } = shown;
    return isOpen(proof) ? shown : { type, proof_type, proof_verification };
  });

/** How far the check of each document is: of the business, or of what a user's KYC form shows. Pages look for the name of its first kind. */
export const proofStates = (profile: ProfileRow, userId?: string) =>
  (userId ? ofForm(profile, userId) : of(profile.organization, 'business')).map(({ type, proof_type, review, comments }) => ({
    name: proofsAsked(profile).find(asked => asked.documents_key === type)?.documents_sub_type[0].text ?? proof_type,
    review,
    comments,
  }));

/** The documents from which the KYC form of that user fills itself. */
export const viewKycDocuments = (here: Here, profile: ProfileRow, userId: string) =>
  ofForm(profile, userId).map((proof): KycDocument => ({
    _id: proof._id,
    type: proof.type,
    documentType: proof.proof_type,
    documentSubType: proof.type,
    documentTypeId: proof.proof_id,
    proof_document_number: proof.proof_document_number,
    documentURL: proof.media.map(({ file, type, visibility }): KycDocument['documentURL'][number] => ({
      media: { _id: file, type, visibility, media_url: addressOf(here, file) },
    })),
  }));

/** Checks a person's own papers, and with the scope "business" also those of the business. */
export function checkKyc(profile: ProfileRow, user: UserRow, scope: Scope): void {
  const isForAll = scope === 'business';
  // Somebody who was approved with another business stays so.
  const isKnown = user.user_kyc_status === 'Approved';
  const decide = (status: 'Pending' | 'Approved' | 'Rejected') => {
    if (!isKnown) user.user_kyc_status = status;
    if (isForAll) profile.kycStatus = status;
  };
  const isWaiting = () => (isForAll ? profile.kycStatus : user.user_kyc_status) === 'Pending';
  const approve = () => {
    decide('Approved');
    if (isForAll) profile.kycVerifiedOn = world.isoNow();
    const use = walletOf(profile.organization) ? 'Money can now leave your wallet.' : 'Your documents were accepted.';
    notify([user._id], 'Your identity is confirmed', use, routingURL.HomePage);
  };
  decide('Pending');
  // One refused document refuses the KYC. If all are good, the lender looks at them next.
  checkProofs(profile.organization, scope, refused => {
    if (refused && isWaiting()) decide('Rejected');
    if (!refused) world.later(10, () => isWaiting() && approve());
  });
}

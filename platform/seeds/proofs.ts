import { routingURL } from '@app/services/routing-navigation.modal';
import { isAlike, isSameBusiness, isSameNumber, type KnownAs, plain, withoutLegalForm } from '@app/core/checked-name';
import type { Proof } from '@app/records/verification';
import { countryProofs, iec, isPersonal, legalTypeProofs } from '../hosted/proofs';
import { codeSent } from '../sent';
import { refuse, type Row, table, type World } from '../world';
import { creditLineOf, isSigned, isUnderWay } from './credit-lines';
import { directors } from './directors';
import { addressOf, files, type Here, SAMPLE_PDF, type StoredMedia, takeMedia } from './files';
import { legalTypesIn } from './legal-types';
import { isSameSigner, paysSellers } from './lender-papers';
import { notify } from './notices';
import { type OrganizationRow, organizations } from './organizations';
import { accountOf, colleagueName, type UserRow, users } from './people';
import { isNameChecked, isVerified, knownAs, profileOf, type ProfileRow, profiles } from './profiles';

/** Of the business, of its ability to pay, or of a colleague whose papers change nothing about the business. */
export type Scope = 'business' | 'payment' | `colleague ${string}`;

/** Something was shown, is signed or lent in the name of whoever has handed in the KYC. */
export const isBound = (world: World, { kycStatus, organization }: ProfileRow): boolean =>
  ['Pending', 'Approved'].includes(kycStatus ?? '') || isUnderWay(creditLineOf(world, organization));
/**
 * While somebody's KYC stands for the business, a colleague who hands in their own leaves it and its documents alone, and so they
 * do as long as anything is signed, lent or asked for in the name of the first. Else a refusal lets another one do it for the
 * business, but never with papers of the first.
 */
export function scopeFor(world: World, profile: ProfileRow, userId: string, type = ''): Scope {
  const isOthers = !!profile.kycRequestedBy && profile.kycRequestedBy !== userId && (isBound(world, profile) || isPersonal(type));
  return isOthers ? `colleague ${userId}` : 'business';
}
/**
 * Whether somebody of the business may see and change a paper of it. Who another person is, is theirs alone, also before anybody
 * has handed in the KYC.
 */
export const isOpenTo = (
  { kycRequestedBy }: Pick<ProfileRow, 'kycRequestedBy'>,
  userId: string,
  { type, by }: Pick<ProofRow, 'type' | 'by'>,
): boolean => !isPersonal(type) || (kycRequestedBy ?? by ?? userId) === userId;

type DraftPaper = Pick<ProofRow, 'type' | 'by'>;
const isOwnDraft = (userId: string) => (paper: DraftPaper) => isOpenTo({}, userId, paper);
/** The papers of a draft after this person has left these there: others keep theirs. */
export const draftPapers = (before: DraftPaper[] = [], sent: DraftPaper[], by: string): DraftPaper[] => [
  ...before.filter(paper => !isOwnDraft(by)(paper)),
  ...sent.map(paper => ({ ...paper, by })),
];
/** A draft of the business page as the form sent it, without what proves who a colleague is. */
export function viewDraft(draft: Draft | null, userId: string): Draft | null {
  const papers = draft?.verification_document?.filter(isOwnDraft(userId)).map(({ by, ...paper }) => paper);
  return papers ? { ...draft, verification_document: papers } : draft;
}
export interface Draft extends Record<string, unknown> {
  verification_document?: DraftPaper[];
}

/** Who signs for a business: until somebody stands for it towards its lenders, that is its owner. */
export const signerOf = (world: World, { _id, admin_id }: OrganizationRow): UserRow | undefined =>
  users(world).get(profileOf(world, _id).kycRequestedBy ?? admin_id);

/** Whether somebody owns a business, or was named by its owner as a director, or by a director of whom that is true. */
const isNamedIn = (world: World, business: OrganizationRow, userId: string, asked: string[] = []): boolean =>
  userId === business.admin_id ||
  !!directors(world).find(
    ({ organization, toUser, by = business.admin_id }) =>
      organization === business._id &&
      toUser === userId &&
      !!by &&
      !asked.includes(by) &&
      isNamedIn(world, business, by, [...asked, userId]),
  );
/**
 * Whoever hands in the KYC also signs and borrows, and abroad a business is known by its directors. So before the owner has gone first only
 * those do either whom the owner has named as a director. Everybody else waits for this owner.
 */
export function ownerBefore(world: World, profile: ProfileRow, userId: string): UserRow | undefined {
  const business = organizations(world).need(profile.organization);
  if (scopeFor(world, profile, userId) !== 'business') return undefined;
  const mayGoFirst = profile.kycRequestedBy === userId || isNamedIn(world, business, userId);
  return mayGoFirst ? undefined : users(world).get(business.admin_id);
}
/** Nobody commits a business whose owner hasn't agreed to that. */
export function checkOwnerFirst(world: World, profile: ProfileRow, userId: string): void {
  if (ownerBefore(world, profile, userId)) refuse('Only the owner can do this');
}

/** From now on this person stands for the business, and whoever did so before learns of it. Everybody keeps their own papers. */
export function standFor(world: World, profile: ProfileRow, user: UserRow): void {
  const { organization, kycRequestedBy: before } = profile;
  const { _id, registry_user_id } = user;
  if (before !== _id) {
    const ofPerson = (scope: Scope) => of(world, organization, scope).filter(p => isPersonal(p.type));
    const own = ofPerson(`colleague ${_id}`);
    for (const proof of ofPerson('business')) {
      const owner = before ?? proof.by ?? _id;
      if (owner !== _id) proof.scope = `colleague ${owner}`;
    }
    for (const proof of own) proof.scope = 'business';
    const text = `${colleagueName(user)} has handed in the KYC, and now signs and borrows for your business. Please write to us if this is not right.`;
    // Before anybody did, its owner expects to.
    const replaced = before ?? organizations(world).need(organization).admin_id;
    if (replaced && replaced !== _id) notify(world, [replaced], 'Somebody else signs now', text, routingURL.HomePage, organization);
  }
  Object.assign(profile, { kycRequestedBy: _id, system_user_id: registry_user_id });
}

/** A document with which a business proves who it is, or that it can pay. */
interface ProofRow extends Row {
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
  /** What the business was called when this paper was first handed in: the name that it shows. */
  shows?: KnownAs;
}

const OTHER_NAME = 'This document was checked for another name or number. Please add the current one';
const TAKEN =
  'Another business is verified with this document. Add the one of this business, ask your colleagues there to invite you, or write to us if it is yours';
const NAMESAKE = 'Another business with this name is verified. Please have yours verified first';
const BLURRED = 'The picture is blurred. Please take it again in daylight';

/** What the legal type of a business asks for. Whoever hasn't chosen one yet shows what is asked for in their country. */
export const proofsAsked = (world: World, { organization, legal_type }: ProfileRow): Proof[] =>
  legalTypeProofs(legal_type ?? usualType(world, organization)).configValue.documents_required.config;
export const usualType = (world: World, organization: string): string =>
  legalTypesIn(world, organizations(world).need(organization).organization_country)[0]?.legal_type_key ?? '';

/**
 * What kind of business it is decides which papers it shows, so a colleague can't change it under whoever has handed them in, and nobody
 * under a lender who goes by it.
 */
export function setLegalType(world: World, profile: ProfileRow, userId: string, id: unknown): void {
  const { organization_country } = organizations(world).need(profile.organization);
  const { legal_type_key } =
    legalTypesIn(world, organization_country).find(type => type._id === id) ?? refuse('Please choose the type of your business');
  if (legal_type_key === profile.legal_type) return;
  if (scopeFor(world, profile, userId) !== 'business') refuse('Only the owner can do this');
  if (profile.legal_type && isUnderWay(creditLineOf(world, profile.organization)))
    refuse('Your lender goes by the kind of business that you have named. Please write to us if it has changed');
  profile.legal_type = legal_type_key;
}

/** Whether it is one of the papers that say which business this is. */
const isOfBusiness = (world: World, profile: ProfileRow, { scope, type }: ProofRow): boolean =>
  scope === 'business' && !isPersonal(type) && proofsAsked(world, profile).some(({ documents_key }) => documents_key === type);
/** Whether a paper shows the name that the business has now. */
const isNow = (world: World, profile: ProfileRow, { shows = profile.checked_as }: Pick<ProofRow, 'shows'>): boolean =>
  !shows || isSameBusiness(shows, knownAs(world, profile));
/**
 * Whether others have read that it is verified, or a lender has lent it money. A partner abroad grants credit before anybody has shown
 * who they are: whoever took the name of another business would else keep that from being verified.
 */
const isTrusted = (world: World, { kycVerifiedOn, kycRequestedBy, organization }: ProfileRow): boolean =>
  !!kycVerifiedOn || (!!kycRequestedBy && creditLineOf(world, organization)?.transactionStatus === 'APPROVED');
/** Under which names partners know a business, the former ones too. */
const namesOf = ({ checked_as = {}, checked_before = [] }: ProfileRow): KnownAs[] => [checked_as, ...checked_before];
/** Whoever looks at a paper doesn't see that a letter of the name is another one. */
const isCalled = (name = '', { organization_name = '' }: KnownAs): boolean =>
  isAlike(withoutLegalForm(organization_name), withoutLegalForm(name));
const otherThat = (world: World, profile: ProfileRow, test: (other: ProfileRow) => boolean): boolean =>
  !!profiles(world).find(other => other._id !== profile._id && test(other) && isTrusted(world, other));

/** What says that a business can pay names none: of several with one name only those show it who are verified themselves. */
function hasNamesake(world: World, profile: ProfileRow): boolean {
  const { organization_name } = knownAs(world, profile);
  const isSo = (other: ProfileRow) => namesOf(other).some(known => isCalled(organization_name, known));
  return !isVerified(world, profile) && otherThat(world, profile, isSo);
}

/** Whether a business was accepted with this very picture, also where that was uploaded once more. */
function showsAlike(world: World, { organization }: ProfileRow, { type, media }: ProofRow): boolean {
  const bytesOf = ({ file }: StoredMedia) => files(world).get(file)?.bytes;
  const isSame = (one: StoredMedia, other: StoredMedia) => one.file === other.file || !!bytesOf(one)?.equals(bytesOf(other) ?? Buffer.of());
  const accepted = of(world, organization, 'business').filter(paper => paper.type === type && paper.review === 'Accepted');
  return accepted.some(paper => paper.media.some(one => media.some(other => isSame(one, other))));
}
/**
 * Whether the name on a paper is that of another business, which was verified or lent money under it. Its partners have copies of its
 * papers, and would pass for it. Where a registration names no number, no two of a country have one name.
 */
function isTaken(world: World, profile: ProfileRow, proof: ProofRow): string | undefined {
  const { type, shows, scope } = proof;
  if (!shows) return undefined;
  const { organization_name: name } = shows;
  if (scope === 'payment') return hasNamesake(world, profile) ? NAMESAKE : undefined;
  if (!isOfBusiness(world, profile, proof)) return undefined;
  const countryOf = (id: string) => organizations(world).need(id).organization_country;
  const isSame = (other: ProfileRow): boolean => {
    // What a business abroad has typed as its number, no paper has shown.
    if (countryOf(other.organization) !== countryOf(profile.organization)) return false;
    if (type !== iec.documents_key) return namesOf(other).some(known => isCalled(name, known));
    // A certificate names one number, whatever somebody types beside its picture for a second business of theirs. Copies of it others have, too.
    if (isSameSigner(world, other.organization, profile.organization) && showsAlike(world, other, proof)) return true;
    // No two have one number. Whoever showed their certificate for several businesses, be it under other addresses of theirs, would be
    // lent as much for each.
    const lentFor = { ie_number: creditLineOf(world, other.organization)?.certificate };
    if (isSameNumber(other.checked_as ?? {}, shows) || isSameNumber(lentFor, shows)) return true;
    return namesOf(other).some(known => isSameNumber(known, shows) && isCalled(name, known));
  };
  return otherThat(world, profile, isSame) ? TAKEN : undefined;
}
/**
 * Whether a paper of the business speaks for another one by now: asked before anything is granted for it, since papers of several
 * businesses may be accepted at the same time. It is refused then after all.
 */
export function isOvertaken(world: World, profile: ProfileRow): boolean {
  const papers = of(world, profile.organization, 'business');
  for (const paper of papers.filter(p => p.review === 'Accepted' && isTaken(world, profile, p))) {
    Object.assign(paper, { review: 'Rejected', comments: TAKEN });
    tellRefused(world, profile, 'business', paper);
  }
  return papers.some(({ comments }) => comments === TAKEN);
}
/** How a paper stands. One that was accepted for another name makes room for a new one, and nobody sends its picture again. */
function standing(world: World, profile: ProfileRow, proof: ProofRow): Pick<ProofRow, 'review' | 'comments' | 'media'> {
  if (proof.review !== 'Accepted') return proof;
  const isForPayment = proof.scope === 'payment';
  const speaksForOther = isForPayment
    ? !isNow(world, profile, proof)
    : isOfBusiness(world, profile, proof) && !isNameChecked(world, profile);
  if (speaksForOther) return { review: 'Rejected', comments: OTHER_NAME, media: [] };
  const isOvershadowed = isForPayment && hasNamesake(world, profile);
  return isOvershadowed ? { ...proof, review: 'Rejected', comments: NAMESAKE } : proof;
}

/** Whoever has applied for the KYC has handed in everything, and a refusal names one document. */
export const proofs = table<ProofRow>('proof', 70, world => {
  const proof = (organization: string, { documents_key, documents_sub_type: [kind] }: Proof, scope: Scope) => ({
    organization,
    type: documents_key,
    proof_type: kind.text,
    proof_id: kind.proof_id,
    proof_document_number: null as string | null,
    media: kind.photo.map(() => ({ file: SAMPLE_PDF, type: 'image', visibility: 'Public' })),
    review: 'Accepted' as ProofRow['review'],
    scope,
  });
  const ofKyc = profiles(world)
    .filter(p => !!p.kycRequestedBy && !!p.kycStatus && !!p.legal_type && (p.legal_type === 'sdn-bhd' || !!p.ie_number))
    .flatMap(profile =>
      proofsAsked(world, profile).map((asked, i) => ({
        ...proof(profile.organization, asked, 'business'),
        ...(asked.documents_key === 'trade_proof' && { proof_document_number: profile.ie_number ?? null }),
        ...(profile.kycStatus === 'Pending' && { review: 'Pending' as const }),
        ...(profile.kycStatus === 'Rejected' && i === 1 && { review: 'Rejected' as const, comments: BLURRED }),
      })),
    );
  const [deccan] = accountOf(world, 'venkat').organizations;
  const [accounts, bank] = countryProofs('payment', '').config.map(asked => proof(deccan, asked, 'payment'));
  return [...ofKyc, accounts, { ...bank, review: 'Rejected' as const, comments: BLURRED }];
});

const of = (world: World, organization: string, scope: Scope) =>
  proofs(world).filter(p => p.organization === organization && p.scope === scope);

/** What the KYC form shows somebody: their own papers, and those of the business, which are there already for a colleague. */
export const ofForm = (world: World, profile: ProfileRow, userId: string): ProofRow[] => [
  ...of(world, profile.organization, `colleague ${userId}`).filter(p => isPersonal(p.type)),
  ...of(world, profile.organization, 'business').filter(p => isOpenTo(profile, userId, p)),
];

/** Whether another business of somebody has had their identity confirmed. */
export const isKnownElsewhere = (world: World, { _id, organizations: own }: UserRow, here: ProfileRow): boolean =>
  !!profiles(world).find(
    profile =>
      profile !== here &&
      own.includes(profile.organization) &&
      ((profile.kycRequestedBy === _id && profile.kycStatus === 'Approved') ||
        ofForm(world, profile, _id).some(({ type, review }) => isPersonal(type) && review === 'Accepted')),
  );

/** Whether the business itself has shown all that its kind asks for, and nothing of it was refused. */
export const hasShownPapers = (world: World, profile: ProfileRow, reviews: readonly ProofRow['review'][]): boolean =>
  proofsAsked(world, profile)
    .filter(({ documents_key }) => !isPersonal(documents_key))
    .every(({ documents_key }) =>
      of(world, profile.organization, 'business').some(p => p.type === documents_key && reviews.includes(p.review)),
    );

/**
 * Whether its papers are accepted, show the name that it has now, and speak for no other business. Whatever is granted for them asks so
 * here, also when it is used.
 */
export const hasOwnPapers = (world: World, profile: ProfileRow): boolean =>
  hasShownPapers(world, profile, ['Accepted']) && isNameChecked(world, profile) && !isOvertaken(world, profile);
/** Whether it is known whose money a business moves. That its user is known from another business says nothing about this one. */
export const hasPapers = (world: World, profile: ProfileRow): boolean => !!profile.kycVerifiedOn || hasOwnPapers(world, profile);

/** Whether a lender stands for what the business buys, whatever it is called and whatever papers it shows. */
export const hasLender = (world: World, { organization }: ProfileRow): boolean => paysSellers(world, creditLineOf(world, organization));
/**
 * Whether others read that a business can pay: its lender says so, or papers that show the name which it has now. Another one of that
 * name may have been verified since.
 */
export function isAssured(world: World, profile: ProfileRow): boolean {
  const papers: Pick<ProofRow, 'shows'>[] = of(world, profile.organization, 'payment');
  const speakForIt = () => (papers.length ? papers : [{}]).every(paper => isNow(world, profile, paper)) && !hasNamesake(world, profile);
  // What only its lender has said ends with that.
  const line = papers.length ? undefined : creditLineOf(world, profile.organization);
  return profile.payment_assured && (hasLender(world, profile) || (!(line && isSigned(line)) && speakForIt()));
}

const isWholeNumber = (number: string | null | undefined): boolean =>
  new RegExp(`^[a-z\\d]{${iec.documents_sub_type[0].max}}$`).test(plain(number));

/**
 * Whether a paper proves anything: by its pictures, or as the number of a person that its office has confirmed. A form that sends
 * neither, be it after a picture that nobody could read, proves nothing: money would leave a wallet at the word of somebody whom nobody
 * knows, and the number of a business anybody can read on its page. A certificate that names no number would speak for any that the
 * business names later.
 */
export function isProven(
  world: World,
  profile: ProfileRow,
  userId: string,
  paper: Partial<Omit<ProofRow, 'media'>> & { media?: unknown },
): boolean {
  const { type = '', media, proof_document_number: number } = paper;
  // With a letter more or less, or one of another alphabet, it would be another one, for the same certificate.
  if (type === iec.documents_key && !isWholeNumber(codeSent(number) || profile.ie_number)) return false;
  if (takeMedia(world, media).length) return true;
  const isConfirmed = ({ review, media: shown }: ProofRow) => review === 'Accepted' || (!!review && !shown.length);
  return isPersonal(type) && ofForm(world, profile, userId).some(known => known.type === type && isConfirmed(known));
}

/** The name on a picture is the one under which it was first handed in, and a number alone shows no new one. */
function nameOn(profile: ProfileRow, media: StoredMedia[], now: KnownAs): KnownAs {
  const names = (profile.names_shown ??= {});
  const [known] = media.flatMap(({ file }) => names[file] ?? []);
  // What was shown before as another kind of paper may have been asked for no number.
  const shown = known ? { ...known, ie_number: known.ie_number || now.ie_number } : media.length ? now : (profile.checked_as ?? now);
  for (const { file } of media) if (!names[file]?.ie_number) names[file] = { ...shown, ...names[file], ie_number: shown.ie_number };
  return shown;
}

const sameFiles = (a: StoredMedia[], b: StoredMedia[]) => a.map(m => m.file).join() === b.map(m => m.file).join();

/**
 * While a colleague's KYC stands for the business and is being checked, its papers are theirs: others send back what they were
 * shown, and change nothing.
 */
export function isBeingCheckedFor(
  world: World,
  profile: ProfileRow,
  userId: string,
  paper: Partial<Omit<ProofRow, 'media'>> & { media?: unknown },
): boolean {
  const { type, proof_document_number: number, media } = paper;
  if (profile.kycStatus !== 'Pending' || scopeFor(world, profile, userId) === 'business') return false;
  if (!proofsAsked(world, profile).some(({ documents_key }) => documents_key === type)) return false;
  const held = of(world, profile.organization, 'business').find(p => p.type === type);
  if (!held || held.proof_document_number !== (codeSent(number) || null) || !sameFiles(held.media, takeMedia(world, media)))
    refuse('Only the owner can do this');
  return true;
}

/**
 * Stores the documents that a form sent; one of the same kind takes the place of the older one. Forms send again what they
 * were shown: a document that was accepted stays so as long as nothing about it has changed.
 */
export function saveProofs(
  world: World,
  organization: string,
  sent: unknown,
  review: ProofRow['review'],
  by: string,
  scope: Scope = 'business',
): ProofRow[] {
  const profile = profileOf(world, organization);
  // What was accepted goes on showing its name, also after others have taken its place, or as a paper of another kind.
  const accepted = of(world, organization, scope).filter(p => p.review === 'Accepted' && !isPersonal(p.type));
  for (const { media } of accepted) if (profile.checked_as) nameOn(profile, media, profile.checked_as);
  return ([sent ?? []].flat() as Partial<ProofRow>[]).map(entry => {
    const { type = '', proof_type = '', proof_id = '' } = entry;
    const proof_document_number = codeSent(entry.proof_document_number) || null;
    const media = takeMedia(world, entry.media);
    const old = of(world, organization, scope).filter(p => p.type === type && (!isPersonal(type) || (p.by ?? by) === by));
    const unchanged = old.find(
      p =>
        p.review === 'Accepted' &&
        p.proof_type === proof_type &&
        p.proof_document_number === proof_document_number &&
        sameFiles(p.media, media),
    );
    if (unchanged) return unchanged;
    for (const { _id } of old) proofs(world).remove(_id);
    const now = knownAs(world, profile);
    // A certificate speaks for the number that it names, whatever the business says of itself.
    if (type === iec.documents_key) now.ie_number = proof_document_number || now.ie_number || profile.checked_as?.ie_number;
    const shows = review === 'Pending' && !isPersonal(type) ? nameOn(profile, media, now) : undefined;
    return proofs(world).add({ organization, type, proof_type, proof_id, proof_document_number, media, review, scope, by, shows });
  });
}

/** Whoever has handed in papers hears what became of them, and where to send others. */
function tell(world: World, { _id, organization }: ProfileRow, scope: Scope, title: string, text: string): void {
  const colleague = scope.startsWith('colleague ') && scope.slice('colleague '.length);
  const path =
    scope === 'payment'
      ? routingURL.PaymentAssuredPage
      : colleague
        ? routingURL.YourWalletPage
        : `${routingURL.EditProfilePage}/${_id}/${organization}`;
  notify(world, colleague ? [colleague] : organization, title, text, path, organization);
}
const tellRefused = (world: World, profile: ProfileRow, scope: Scope, { proof_type, comments }: ProofRow): void =>
  tell(world, profile, scope, 'A document was rejected', `${proof_type}: ${comments}.`);

/**
 * After a while somebody looks at what was handed in. A file with "blurred" in its name is refused, everything else accepted;
 * the business hears of it, and `then` learns whether any of its papers is refused by now, whenever that was.
 */
export function checkProofs(world: World, organization: string, scope: Scope, then?: (refused: boolean) => void): void {
  const profile = profileOf(world, organization);
  world.later(20, () => {
    const waiting = of(world, organization, scope).filter(p => p.review === 'Pending');
    for (const proof of waiting) {
      const blurred = proof.media.some(m => files(world).get(m.file)?.file_name.includes('blurred'));
      const comments = blurred ? BLURRED : isTaken(world, profile, proof);
      Object.assign(proof, { review: comments ? 'Rejected' : 'Accepted', comments });
      if (comments || !isOfBusiness(world, profile, proof)) continue;
      // Whatever number the business has typed before its first check, this is its own.
      if (!profile.checked_as) profile.ie_number = proof.shows?.ie_number ?? profile.ie_number;
      // Only what was accepted counts: whoever merely typed the name of another business would keep that from being verified.
      else if (isTrusted(world, profile)) (profile.checked_before ??= []).push(profile.checked_as);
      profile.checked_as = proof.shows ?? profile.checked_as;
    }
    const refused = waiting.find(p => p.review === 'Rejected');
    if (refused) tellRefused(world, profile, scope, refused);
    else if (waiting.length) tell(world, profile, scope, 'Your documents are accepted', 'We have checked them all.');
    // Also whoever has nothing new to show gets an answer.
    then?.(of(world, organization, scope).some(p => p.review === 'Rejected'));
  });
}

export const viewProof = (here: Here, { media, review, organization, scope, by, shows, ...proof }: ProofRow) => ({
  ...proof,
  proof_verification: review,
  media: media.map(m => ({ type: m.type, visibility: m.visibility, media_id: { _id: m.file, media_url: addressOf(here, m.file) } })),
});

/** The documents as lists of proofs show them. Of those that a reader may not see they say only that they are there. */
export const viewProofs = (here: Here, organization: string, scope: Scope, isOpen: (proof: ProofRow) => boolean = () => true) =>
  of(here.world, organization, scope).map(proof => {
    const shown = viewProof(here, { ...proof, ...standing(here.world, profileOf(here.world, organization), proof) });
    const { type, proof_type, proof_verification } = shown;
    return isOpen(proof) ? shown : { type, proof_type, proof_verification };
  });

/**
 * How far the check of each document is, of the business or as the KYC form of that user has it, under the name that the pages look
 * for: that of the first kind which proves the same. Who somebody is doesn't change with the name of their business.
 */
export const proofStates = (world: World, profile: ProfileRow, userId?: string) =>
  (userId ? ofForm(world, profile, userId) : of(world, profile.organization, 'business')).map(proof => {
    const { review, comments } = userId ? proof : standing(world, profile, proof);
    const asked = proofsAsked(world, profile).find(({ documents_key }) => documents_key === proof.type);
    return { name: asked?.documents_sub_type[0].text ?? proof.proof_type, review, comments };
  });

/** The documents from which the KYC form of that user fills itself. */
export const viewKycDocuments = (here: Here, profile: ProfileRow, userId: string) =>
  ofForm(here.world, profile, userId).map(proof => ({
    _id: proof._id,
    type: proof.type,
    documentType: proof.proof_type,
    documentSubType: proof.type,
    documentTypeId: proof.proof_id,
    proof_document_number: proof.proof_document_number,
    documentURL: proof.media.map(m => ({
      media: {
        _id: m.file,
        type: m.type,
        visibility: m.visibility,
        media_url: addressOf(here, m.file),
        file_name: files(here.world).get(m.file)?.file_name,
      },
    })),
  }));

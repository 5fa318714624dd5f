import { signal, type WritableSignal } from '@angular/core';
import type { LocLoan } from '@app/records/credit';
import type { ItemRecord } from '@app/records/market';
import type { BucketDetails, ExistingOrgRecord, Organization, OrganizationDraft, Profile, User } from '@app/records/people';
import type { Country, Currency, Word } from '@app/records/lists';
import type { SignInAnswer, UserOrganization } from '@app/records/sign-in';
import type { MoneyRow } from '@app/vemo/home-v1/money/money-rows';

/** Everything the app keeps on the phone. Records are kept as JSON, all else as plain text. */
export interface StoredRecords {
  user_cred: User;
  organization: Organization;
  'sn-org-profile': Profile;
  BucketDetails: BucketDetails;
  guestConfiguration: { country: Country };
  userOrganizations: UserOrganization[];
  country_selected: Country;
  migrationOrgData: ExistingOrgRecord;
  organizationDraft: OrganizationDraft;
  /** Has signed in for the first time and not told their name yet, with what they have typed of it. */
  newcomer: { answer: Omit<SignInAnswer, 'access_token'>; name: { firstName: string; lastName: string } };
  /** The phone of a new user, while they have yet to type the code that went there. */
  phoneWithCode: { country: string; phone_number: string };
  /** Forms that were begun and not sent, by business and form, and whose they are. */
  drafts: { user: string; forms: Record<string, unknown> };
  /** Money that was sent without an answer: `core/sent-once` alone knows whose, and what it was for. */
  unanswered: Record<string, { at: number }>;
  applicable_products: unknown[];
  /** The product whose buyers and sellers the user looks through. */
  itemDetailForReltedBusiness: ItemRecord;
  defaultCurrency: Currency;
  /** Codes sent to each recipient, and when the last one went. */
  otp_details: Record<string, { counter: number; last_triggered_at: string }>;
  languageJSON: Word[];
  /** The line of credit from which the business can pay sellers, if it has one. */
  bnplLoans: LocLoan[];
  /** New chats that were refused because the allowance was used up. */
  refusedRooms: string[];
  /** The first words with which chats were opened, once something was said there. */
  greetings: string[];
  role: unknown;
  /** The parts of the home that had something to do when they last loaded. */
  waitingLists: string[];
  /** Ids of the countries that were chosen last. */
  countriesChosen: string[];
  /** How the money stood when the home last heard of it, if it showed, and whether new credit lines were closed then. */
  homeMoney: { rows: MoneyRow[]; isShown: boolean; isClosed: boolean };
}

export type StoredText =
  | 'accessToken'
  | 'systemUserId'
  | 'realmIdentifier'
  | 'userRealmIdentifier'
  | 'ownerUserId'
  | 'userMode'
  | 'trader_type'
  | 'sign_up'
  | 'userSelectedOrganization'
  | 'organizationInUse'
  | 'OrgUpdateUserData'
  | 'isOnboarded'
  | 'isLoggingOut'
  | 'isTradesSessionOpen'
  | 'emailTyped'
  /** Where somebody wanted to go who has to sign in first. */
  | 'pageWanted'
  /**
   * The business for which a user worked when their session ended, and where. The address may say what they were doing, which is
   * nobody else's business.
   */
  | 'pageLeft'
  | 'joyRideSteps'
  | 'doForceLogout'
  | 'appVersion'
  | 'deviceName'
  | 'platform'
  | 'deviceId'
  | 'languageCode'
  | 'tncUrl'
  | 'ref_business_name'
  | 'last_loaded_post_created_at'
  | 'homeInitial'
  | 'homeTasks'
  | 'isTour'
  | 'locationStatus'
  | 'india_kyc_banner_nav'
  | 'app_update_is_mandatory'
  | 'bankStatementMandatoryFlag'
  | 'expiredModalShownDate'
  | 'kamUnreadCount'
  | 'kyc-reject-popup'
  | 'bank_statement_reject_popup'
  | 'credit-questions-popup'
  | 'fetchPgErrorMessage'
  | 'IframeUrl'
  | 'EditProfileBusinessType'
  | 'matrixToken'
  | 'matrixuserId'
  | 'updateCrifPullStatus'
  | 'userKycInfoPage'
  | 'isPayKycSkipped'
  | 'ZPAY_REF_NUM'
  | 'eSignDigioDocInfo'
  | 'eNachDigioDocInfo'
  | 'loanProgramId'
  | 'loanParentId'
  | 'isLoanTour'
  | 'isOnfidoBrowserActive';

type StoredKey = keyof StoredRecords | StoredText;

/**
 * When something stored has to go. A new kind of value needs one more entry in `OF` and nothing else:
 * - phone: never, it is the same for whoever uses it;
 * - owners: never, since only its owner can find it;
 * - address: whom the code goes to, so it is there before the sign-in;
 * - begun: what somebody began or wanted to open, as a guest or before their session ended;
 * - visit: outlives the logout, but not the next sign-in;
 * - entry: a step on the way in, which begins anew with each sign-in;
 * - session: who is signed in, and what was learned of them;
 * - user: waits for its owner when their session has ended, and is nobody else's;
 * - business: goes also when the user works on in another business.
 */
type Of = 'phone' | 'owners' | 'address' | 'begun' | 'visit' | 'entry' | 'session' | 'user' | 'business';

/** Whose each stored value is. */
const OF: Record<StoredKey, Of> = {
  languageJSON: 'phone',
  trader_type: 'phone',
  doForceLogout: 'phone',
  appVersion: 'phone',
  deviceName: 'phone',
  platform: 'phone',
  deviceId: 'phone',
  languageCode: 'phone',
  tncUrl: 'phone',
  ref_business_name: 'phone',
  app_update_is_mandatory: 'phone',
  unanswered: 'owners',
  sign_up: 'address',
  drafts: 'begun',
  pageWanted: 'begun',
  country_selected: 'visit',
  isTradesSessionOpen: 'visit',
  userOrganizations: 'entry',
  migrationOrgData: 'entry',
  phoneWithCode: 'entry',
  userSelectedOrganization: 'entry',
  emailTyped: 'entry',
  user_cred: 'session',
  newcomer: 'session',
  organization: 'session',
  'sn-org-profile': 'session',
  guestConfiguration: 'session',
  defaultCurrency: 'session',
  otp_details: 'session',
  accessToken: 'session',
  systemUserId: 'session',
  realmIdentifier: 'session',
  userMode: 'session',
  organizationInUse: 'session',
  homeInitial: 'session',
  isTour: 'session',
  locationStatus: 'session',
  fetchPgErrorMessage: 'session',
  updateCrifPullStatus: 'session',
  isLoanTour: 'session',
  pageLeft: 'user',
  organizationDraft: 'user',
  BucketDetails: 'user',
  applicable_products: 'user',
  itemDetailForReltedBusiness: 'user',
  refusedRooms: 'user',
  greetings: 'user',
  role: 'user',
  userRealmIdentifier: 'user',
  ownerUserId: 'user',
  OrgUpdateUserData: 'user',
  isOnboarded: 'user',
  isLoggingOut: 'user',
  joyRideSteps: 'user',
  last_loaded_post_created_at: 'user',
  india_kyc_banner_nav: 'user',
  bankStatementMandatoryFlag: 'user',
  expiredModalShownDate: 'user',
  kamUnreadCount: 'user',
  'kyc-reject-popup': 'user',
  bank_statement_reject_popup: 'user',
  'credit-questions-popup': 'user',
  IframeUrl: 'user',
  EditProfileBusinessType: 'user',
  userKycInfoPage: 'user',
  isPayKycSkipped: 'user',
  eSignDigioDocInfo: 'user',
  eNachDigioDocInfo: 'user',
  isOnfidoBrowserActive: 'user',
  bnplLoans: 'business',
  waitingLists: 'business',
  countriesChosen: 'business',
  homeMoney: 'business',
  homeTasks: 'business',
  matrixToken: 'business',
  matrixuserId: 'business',
  ZPAY_REF_NUM: 'business',
  loanProgramId: 'business',
  loanParentId: 'business',
};
const keysOf = (...kinds: Of[]): readonly StoredKey[] => (Object.keys(OF) as StoredKey[]).filter(key => kinds.includes(OF[key]));

/** What goes when the user works on in another business. */
export const BUSINESS_WIPE = keysOf('business');
/** What logging out removes. */
export const LOGOUT_WIPE = keysOf('business', 'user', 'session', 'entry', 'begun', 'address');
/** What remains of a session that the server has ended is less than a logout removes: its owner is expected back. */
export const SESSION_END_WIPE = keysOf('business', 'session', 'address');
/** What a new sign-in may not inherit, even of the same user. */
export const SIGN_IN_WIPE = keysOf('business', 'session', 'entry', 'visit');
/** What it may not inherit of somebody else. */
export const OTHERS_WIPE = keysOf('user');

/** Papers that prove an identity, and their numbers, come with these records but never stay on the phone. */
const WITH_PROOFS: readonly StoredKey[] = ['sn-org-profile', 'userOrganizations', 'newcomer'];
const withoutProofs = (name: string, value: unknown): unknown =>
  name === 'verification_document' || name === 'documents' ? undefined : value;

/** For whom somebody works. */
export interface WorkingFor {
  user: string;
  business?: string;
  name?: string;
}
const WORKING_FOR: readonly StoredKey[] = ['systemUserId', 'organization'];
const readWorkingFor = (): WorkingFor => {
  const { _id: business, organization_name: name } = storage.record('organization') ?? {};
  return { user: storage.text('systemUserId'), business, name };
};
/** Whatever shows a stored value reads its signal, so that a change of it shows. */
const editions = new Map<StoredKey, WritableSignal<number>>();
function read(key: StoredKey): string | null {
  const edition = editions.get(key) ?? signal(0);
  editions.set(key, edition);
  edition();
  return localStorage.getItem(key);
}

/** All windows of a browser share what is stored; this is what this one has made of it, or has begun with. */
let workingHere: WorkingFor | undefined;
const written = (...keys: readonly StoredKey[]): void => {
  for (const key of keys) editions.get(key)?.update(n => n + 1);
  if (keys.some(key => WORKING_FOR.includes(key))) workingHere = readWorkingFor();
};

/** Another window has gone on to work for another business. What this one shows is still for the one before. */
export function workedElsewhere(): { here: WorkingFor; now: WorkingFor } | undefined {
  const now = readWorkingFor();
  const here = (workingHere ??= now);
  const isOther = here.business !== now.business || here.user !== now.user;
  return here.business && now.business && isOther ? { here, now } : undefined;
}

/** The user of this window has logged out in another one. Whose session has only ended keeps more, and is expected back. */
export const loggedOutElsewhere = (): boolean => !!workingHere?.user && !storage.has('accessToken') && !storage.has('userRealmIdentifier');

/**
 * Reads and writes the phone's storage. A value that is absent is never written as a text like "undefined":
 * writing nothing removes the entry.
 */
export const storage = {
  text(key: StoredText): string {
    return read(key) ?? '';
  },
  setText(key: StoredText, value: string | number | null | undefined): void {
    if (value === undefined || value === null || value === '') localStorage.removeItem(key);
    else localStorage.setItem(key, String(value));
    written(key);
  },
  record<K extends keyof StoredRecords>(key: K): StoredRecords[K] | undefined {
    const text = read(key);
    if (!text) return undefined;
    try {
      return (JSON.parse(text) as StoredRecords[K] | null) ?? undefined;
    } catch {
      return undefined;
    }
  },
  setRecord<K extends keyof StoredRecords>(key: K, value: StoredRecords[K] | null | undefined): void {
    if (value === undefined || value === null) localStorage.removeItem(key);
    else localStorage.setItem(key, JSON.stringify(value, WITH_PROOFS.includes(key) ? withoutProofs : undefined));
    written(key);
  },
  has(key: StoredKey): boolean {
    return !!read(key);
  },
  remove(...keys: readonly StoredKey[]): void {
    for (const key of keys) localStorage.removeItem(key);
    written(...keys);
  },
};

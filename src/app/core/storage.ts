import { signal, type WritableSignal } from '@angular/core';
import type { LocLoan } from '@app/records/credit';
import type { ItemRecord } from '@app/records/market';
import type { BucketDetails, ExistingOrgRecord, Organization, OrganizationDraft, Profile, User } from '@app/records/people';
import type { Country, Currency, Word } from '@app/records/lists';
import type { SignInResponse, UserOrganization } from '@app/records/sign-in';
import type { MoneyRow } from '@app/vemo/home-v1/money/money-rows';

/** The records in `localStorage`, kept as JSON. */
interface StoredRecords {
  user_cred: User;
  organization: Organization;
  'sn-org-profile': Profile;
  BucketDetails: BucketDetails;
  guestConfiguration: { country: Country };
  userOrganizations: UserOrganization[];
  country_selected: Country;
  migrationOrgData: ExistingOrgRecord;
  organizationDraft: OrganizationDraft;
  /** A new user who hasn't saved a name yet: the response to the sign-in, and the name as far as it is typed. */
  newcomer: { answer: Omit<SignInResponse, 'access_token'>; name: { firstName: string; lastName: string } };
  /** The phone number of a new user who has yet to enter the code sent to it. */
  phoneWithCode: { country: string; phone_number: string };
  /** Unsent forms by business and form, and the user to whom they belong. */
  drafts: { user: string; forms: Record<string, unknown> };
  /** Payments without a response. Only `core/sent-once` knows whose they are and what they were for. */
  unanswered: Record<string, { at: number }>;
  applicable_products: unknown[];
  /** The product whose buyers and sellers the user looks through. */
  itemDetailForReltedBusiness: ItemRecord;
  defaultCurrency: Currency;
  /** How many codes each recipient was sent, and when the last one was. */
  otp_details: Record<string, { counter: number; last_triggered_at: string }>;
  languageJSON: Word[];
  /** The line of credit from which the business can pay sellers, if it has one. */
  bnplLoans: LocLoan[];
  /** The ids of new chats that didn't open because the allowance was used up. */
  refusedRooms: string[];
  /** Chats with their suggested first message, which is no longer suggested because the user has written there. */
  greetings: string[];
  role: unknown;
  /** The lists on the home that had tasks for the user when they last loaded. */
  waitingLists: string[];
  /** Ids of the countries that were chosen last. */
  countriesChosen: string[];
  /** The rows of the home's money card when it last loaded, whether the card showed, and whether new credit lines were closed. */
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
  /** The e-mail address to which the code for the sign-in was sent. */
  | 'sign_up'
  | 'userSelectedOrganization'
  | 'organizationInUse'
  /** An invited business has just completed its details. The home opens once its records are reloaded. */
  | 'OrgUpdateUserData'
  | 'isOnboarded'
  | 'isLoggingOut'
  /** The user has logged out, but the partner's module for trades doesn't know it yet. */
  | 'isTradesSessionOpen'
  | 'emailTyped'
  /** The page that a user wanted to open before they had to sign in. */
  | 'pageWanted'
  /**
   * The business and the page that were open when the session ended. Nobody else may see this, because the URL may say what
   * the user was doing.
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
  /** The user has been welcomed on the first visit. */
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
  /** The wallet's phone number, which may not be confirmed yet. Only for analytics. */
  | 'ZPAY_REF_NUM'
  | 'eSignDigioDocInfo'
  | 'eNachDigioDocInfo'
  | 'loanAgreementOpened'
  | 'loanMandateOpened'
  | 'loanProgramId'
  | 'loanParentId'
  | 'isLoanTour'
  | 'isOnfidoBrowserActive';

type StoredKey = keyof StoredRecords | StoredText;

/**
 * When a stored value is deleted:
 * - phone: never, because it is the same for all users of the phone;
 * - owners: at none of these moments, because only its owner can find it;
 * - address: at logout and when the session ends. It is the recipient of the code, so it must survive the sign-in;
 * - begun: at logout. It is what a user began or wanted to open, as a guest or before their session ended;
 * - visit: at the next sign-in, but not at logout;
 * - entry: at logout and at each sign-in, of which it is a step;
 * - session: at logout, at each sign-in and when the session ends. It is who is signed in, and their data;
 * - user: at logout, or when somebody else signs in. It stays for its owner when their session ends;
 * - business: like `session`, and when the user switches to another business.
 */
type Lifetime = 'phone' | 'owners' | 'address' | 'begun' | 'visit' | 'entry' | 'session' | 'user' | 'business';

const LIFETIMES: Record<StoredKey, Lifetime> = {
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
  loanAgreementOpened: 'user',
  loanMandateOpened: 'user',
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
const keysOf = (...kinds: Lifetime[]): readonly StoredKey[] =>
  (Object.keys(LIFETIMES) as StoredKey[]).filter(key => kinds.includes(LIFETIMES[key]));

/** Deleted when the user switches to another business. */
export const BUSINESS_WIPE = keysOf('business');
export const LOGOUT_WIPE = keysOf('business', 'user', 'session', 'entry', 'begun', 'address');
/** Deleted when the server ends a session. This is less than at logout, because the user is expected back. */
export const SESSION_END_WIPE = keysOf('business', 'session', 'address');
/** Deleted at each sign-in, even of the same user. */
export const SIGN_IN_WIPE = keysOf('business', 'session', 'entry', 'visit');
/** Also deleted at the sign-in of a different user. */
export const OTHERS_WIPE = keysOf('user');

/** Records that arrive with identity documents and their numbers, which are removed before the record is stored. */
const WITH_PROOFS: readonly StoredKey[] = ['sn-org-profile', 'userOrganizations', 'newcomer'];
const withoutProofs = (name: string, value: unknown): unknown =>
  name === 'verification_document' || name === 'documents' ? undefined : value;

/** The signed-in user and the business for which they work. */
interface SessionOwner {
  user: string;
  business?: string;
  name?: string;
}
const SESSION_OWNER_KEYS: readonly StoredKey[] = ['systemUserId', 'organization'];
const readSessionOwner = (): SessionOwner => {
  const { _id: business, organization_name: name } = storage.record('organization') ?? {};
  return { user: storage.text('systemUserId'), business, name };
};
/** A signal for each stored value, so that the pages that show the value update when it changes. */
const editions = new Map<StoredKey, WritableSignal<number>>();
function read(key: StoredKey): string | null {
  const edition = editions.get(key) ?? signal(0);
  editions.set(key, edition);
  edition();
  return localStorage.getItem(key);
}

/** The user and business of this window. The storage is shared by all windows, so another one may have changed them there. */
let ownerHere: SessionOwner | undefined;
const notifyChange = (...keys: readonly StoredKey[]): void => {
  for (const key of keys) editions.get(key)?.update(n => n + 1);
  if (keys.some(key => SESSION_OWNER_KEYS.includes(key))) ownerHere = readSessionOwner();
};

/** The user and business of this window and those now stored, if another window has switched to a different one. */
export function switchedElsewhere(): { here: SessionOwner; now: SessionOwner } | undefined {
  const now = readSessionOwner();
  const here = (ownerHere ??= now);
  const isOther = here.business !== now.business || here.user !== now.user;
  return here.business && now.business && isOther ? { here, now } : undefined;
}

/** Whether the user has logged out in another window. An expired session doesn't count: it leaves `userRealmIdentifier` in the storage. */
export const loggedOutElsewhere = (): boolean => !!ownerHere?.user && !storage.has('accessToken') && !storage.has('userRealmIdentifier');

/** Reads and writes the phone's storage. Writing an absent value removes the entry, so that it never becomes a text like "undefined". */
export const storage = {
  text(key: StoredText): string {
    return read(key) ?? '';
  },
  setText(key: StoredText, value: string | number | null | undefined): void {
    if (value === undefined || value === null || value === '') localStorage.removeItem(key);
    else localStorage.setItem(key, String(value));
    notifyChange(key);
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
    notifyChange(key);
  },
  has(key: StoredKey): boolean {
    return !!read(key);
  },
  remove(...keys: readonly StoredKey[]): void {
    for (const key of keys) localStorage.removeItem(key);
    notifyChange(...keys);
  },
};

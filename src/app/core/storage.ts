import type { LocLoan } from '@app/records/credit';
import type { ItemRecord } from '@app/records/market';
import type { BucketDetails, ExistingOrgRecord, Organization, OrganizationDraft, Profile, User } from '@app/records/people';
import type { Country, Currency, Word } from '@app/records/lists';
import type { UserOrganization } from '@app/records/sign-in';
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
  /** The phone of a new user, while they have yet to type the code that went there. */
  phoneWithCode: { country: string; phone_number: string };
  /** Forms that were begun and not sent, by business and form, and whose they are. */
  drafts: { user: string; forms: Record<string, unknown> };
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
  /** Where somebody was, or wanted to go, who has to sign in first. */
  | 'pageWanted'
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

/** What belongs to one business alone, and goes when the user works on in another. */
export const BUSINESS_WIPE: readonly StoredKey[] = [
  'matrixToken', 'matrixuserId', 'ZPAY_REF_NUM', 'bnplLoans', 'waitingLists', 'countriesChosen', 'homeMoney', 'homeTasks',
  'loanProgramId', 'loanParentId',
]; // prettier-ignore

/** What logging out removes. */
export const LOGOUT_WIPE: readonly StoredKey[] = [
  ...BUSINESS_WIPE,
  'accessToken', 'user_cred', 'organization', 'applicable_products', 'sn-org-profile', 'userMode', 'sign_up',
  'guestConfiguration', 'homeInitial', 'otp_details', 'defaultCurrency', 'BucketDetails', 'isTour', 'joyRideSteps',
  'realmIdentifier', 'systemUserId', 'isPayKycSkipped', 'updateCrifPullStatus', 'ownerUserId', 'isOnboarded',
  'userOrganizations', 'userSelectedOrganization', 'userKycInfoPage', 'india_kyc_banner_nav', 'fetchPgErrorMessage',
  'isLoanTour', 'organizationInUse', 'isLoggingOut', 'organizationDraft', 'migrationOrgData', 'phoneWithCode', 'drafts',
  'emailTyped', 'refusedRooms', 'pageWanted', 'greetings', 'userRealmIdentifier',
]; // prettier-ignore

/** What remains of a session that the server has ended is less than a logout removes: its owner is expected back. */
export const SESSION_END_WIPE: readonly StoredKey[] = [
  'accessToken', 'user_cred', 'organization', 'sn-org-profile', 'userMode', 'sign_up', 'guestConfiguration', 'homeInitial',
  'otp_details', 'defaultCurrency', 'isTour', 'systemUserId', 'realmIdentifier', 'updateCrifPullStatus',
  'fetchPgErrorMessage', 'locationStatus', 'isLoanTour', 'matrixToken', 'matrixuserId', 'organizationInUse', 'bnplLoans',
  'homeMoney', 'homeTasks',
]; // prettier-ignore

/** What a new sign-in may not inherit from the user before. */
export const SIGN_IN_WIPE: readonly StoredKey[] = [
  ...BUSINESS_WIPE,
  'organization', 'sn-org-profile', 'defaultCurrency', 'userOrganizations', 'userSelectedOrganization', 'organizationInUse',
  'country_selected', 'migrationOrgData', 'organizationDraft', 'phoneWithCode', 'guestConfiguration',
  'emailTyped', 'isTradesSessionOpen',
]; // prettier-ignore

/** Papers that prove an identity, and their numbers, come with these records but never stay on the phone. */
const WITH_PROOFS: readonly StoredKey[] = ['sn-org-profile', 'userOrganizations'];
const withoutProofs = (name: string, value: unknown): unknown =>
  name === 'verification_document' || name === 'documents' ? undefined : value;

/**
 * Reads and writes the phone's storage. A value that is absent is never written as a text like "undefined":
 * writing nothing removes the entry.
 */
export const storage = {
  text(key: StoredText): string {
    return localStorage.getItem(key) ?? '';
  },
  setText(key: StoredText, value: string | number | null | undefined): void {
    if (value === undefined || value === null || value === '') localStorage.removeItem(key);
    else localStorage.setItem(key, String(value));
  },
  record<K extends keyof StoredRecords>(key: K): StoredRecords[K] | undefined {
    const text = localStorage.getItem(key);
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
  },
  has(key: StoredKey): boolean {
    return !!localStorage.getItem(key);
  },
  remove(...keys: readonly StoredKey[]): void {
    for (const key of keys) localStorage.removeItem(key);
  },
};

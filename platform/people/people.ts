import type { User } from '@app/records/people';
import { table, world } from '../world';

export interface UserRow extends User {
  /** The number under which credit, loans and payments know the user. */
  registry_user_id: string;
  /** The realm of the business that opens when they sign in. Users without a business have a realm of their own. */
  default_realm_identifier: string;
  user_email: { email: string };
  organizations: string[];
  languages_spoken?: { language_name: string; order: number }[];
  recent_searches: string[];
  /** The phone number that the user has confirmed with a code. */
  proven_phone?: string;
  /** The version of the terms that this user has accepted. */
  terms_version?: string;
  /** Codes are only sent to this address after a captcha. */
  captcha?: boolean;
  /** `userData` leaves out `last_login_at`, so the app asks for the name, as it does for new users. */
  unnamed?: boolean;
  /** Tokens up to this number are no longer valid. */
  ended_token?: number;
}

export const TERMS_VERSION = '2026.2';

export const nameFields = (first: string, last: string) => ({ first_name: [{ description: first }], last_name: [{ description: last }] });

/** The realm of a user who has no business. */
export const personalRealmOf = (registryId: string): string => String(Number(registryId) + 200000);

export const users = table<UserRow>('user', 1);

/** Creates a user who is new to the platform, with a realm of their own, but without a name, phone number or business. */
export function newUser(address: string): UserRow {
  const registry_user_id = String(world.nextNumber('new user', 710000));
  return users.add({
    registry_user_id,
    default_realm_identifier: personalRealmOf(registry_user_id),
    user_email: { email: address },
    first_name: [],
    last_name: [],
    user_kyc_status: null,
    onfido_kyc_status: null,
    organizations: [],
    recent_searches: [],
    terms_version: TERMS_VERSION,
  });
}

/** The user with that address, or with that name before the "@": "meena", "omar", "pg-sign". */
export function accountOf(account: string): UserRow {
  const name = account.toLowerCase();
  const user = users.find(u => u.user_email.email === name || u.user_email.email.split('@')[0] === name);
  if (!user) throw new Error(`No account "${account}"`);
  return user;
}

/** The ids of all users who work for a business. */
export const staffOf = (organization: string): string[] => users.filter(u => u.organizations.includes(organization)).map(u => u._id);

/** A user without the fields that only the platform itself needs. */
export function viewUser(user: UserRow): User {
  const { organizations, recent_searches, proven_phone, terms_version, captcha, unnamed, ended_token, ...shown } = user;
  return shown;
}

export const fullName = (user: User): string =>
  [user.first_name?.[0]?.description, user.last_name?.[0]?.description].filter(Boolean).join(' ');

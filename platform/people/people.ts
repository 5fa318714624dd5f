import type { User } from '@app/records/people';
import { COMPANIES } from '../businesses/companies';
import type { Person } from '../businesses/situations';
import { idOf, table, world } from '../world';

export interface UserRow extends User {
  registry_user_id: string;
  default_realm_identifier: string;
  user_email: { email: string };
  organizations: string[];
  languages_spoken?: { language_name: string; order: number }[];
  recent_searches: string[];
  /** The phone that they have confirmed with a code. */
  proven_phone?: string;
  /** The version of the terms that this user has accepted. */
  terms_version?: string;
  /** A code is sent to this address only after the captcha. */
  captcha?: boolean;
  /** `userData` leaves out when they last signed in, as for an account without a name. */
  unnamed?: boolean;
  /** Tokens up to this number have ended. */
  ended_token?: number;
}

export const TERMS_VERSION = '2026.2';

const PHONES: Record<string, { ext: string; start: number }> = {
  IN: { ext: '91', start: 9000000000 },
  AE: { ext: '971', start: 501000000 },
  MY: { ext: '60', start: 122000000 },
  VN: { ext: '84', start: 901000000 },
  DE: { ext: '49', start: 15123000000 },
  SA: { ext: '966', start: 510000000 },
};
/** Numbers follow the patterns of their country, since forms check them. */
export const phoneOf = (country: string, n: number) => ({
  phone_number: String(PHONES[country].start + n),
  country,
  ext: PHONES[country].ext,
});

export const names = (first: string, last: string) => ({ first_name: [{ description: first }], last_name: [{ description: last }] });

const cast = COMPANIES.flatMap((company, i) => company.people.map(person => ({ person, company, organization: i + 1 })));

/** The nth business of the seeded world has organisation n, profile n and the realm 800000 + n. */
export const realmOf = (organization: number): string => String(800000 + organization);

/** The realm that a user has without any business. */
export const ownRealmOf = (registryId: string): string => String(Number(registryId) + 200000);

export function userIdOf(person: Person): string {
  return idOf('user', cast.findIndex(c => c.person === person) + 1);
}

export const users = table<UserRow>('user', 1, () => {
  const user = (name: string, n: number, country: string, email: string, more: Partial<UserRow> = {}) => {
    const [first, ...last] = name.split(' ');
    return {
      ...names(first, last.join(' ')),
      registry_user_id: String(700000 + n),
      default_realm_identifier: ownRealmOf(String(700000 + n)),
      user_email: { email },
      user_phone_number: phoneOf(country, n),
      user_kyc_status: 'Approved',
      onfido_kyc_status: country === 'IN' ? null : 'Approved',
      isEnabledFS: false,
      last_login_at: world.at(-20, 'h'),
      organizations: [],
      recent_searches: [] as string[],
      terms_version: TERMS_VERSION,
      ...more,
    };
  };
  const ofBusinesses = cast.map(({ person, company, organization }, i) => {
    const account = person.account ? `${person.account}@demo.test` : `${person.name.split(' ')[0].toLowerCase()}@${company.domain}`;
    const also = COMPANIES.findIndex(c => c.name === person.also) + 1;
    return user(person.name, i + 1, company.country, account, {
      default_realm_identifier: realmOf(organization),
      organizations: [organization, also].filter(n => n > 0).map(n => idOf('organization', n)),
      ...person.user,
    });
  });
  const next = ofBusinesses.length + 1;
  return [
    ...ofBusinesses,
    user('Farah Idris', next, 'MY', 'farah@tovalo.test', {
      languages_spoken: ['English', 'हिन्दी', 'Melayu'].map((language_name, i) => ({ language_name, order: i + 1 })),
    }),
    user('Aisha Rahim', next + 1, 'MY', 'aisha@selatmaju.test', { onfido_kyc_status: 'Declined' }),
    user('Sharath Hebbar', next + 2, 'IN', 'claim@demo.test', {
      user_phone_number: phoneOf('IN', 102),
      proven_phone: '+919000000102',
      user_kyc_status: null,
    }),
  ];
});

/** Somebody whom the platform meets for the first time: a realm of their own, but no name, phone or business yet. */
export function newUser(address: string, more: Partial<UserRow> = {}): UserRow {
  const registry_user_id = String(world.nextNumber('new user', 710000));
  return users.add({
    registry_user_id,
    default_realm_identifier: ownRealmOf(registry_user_id),
    user_email: { email: address },
    first_name: [],
    last_name: [],
    user_kyc_status: null,
    onfido_kyc_status: null,
    organizations: [],
    recent_searches: [],
    terms_version: TERMS_VERSION,
    ...more,
  });
}

/** The user with that address, or with that name before the "@": "meena", "omar", "pg-sign". */
export function accountOf(account: string): UserRow {
  const name = account.toLowerCase();
  const user = users.find(u => u.user_email.email === name || u.user_email.email.split('@')[0] === name);
  if (!user) throw new Error(`No account "${account}"`);
  return user;
}

/** Everybody who works for a business. */
export const staffOf = (organization: string): string[] => users.filter(u => u.organizations.includes(organization)).map(u => u._id);

/** A user as its own answers show it. */
export function viewUser(user: UserRow): User {
  const { organizations, recent_searches, proven_phone, terms_version, captcha, unnamed, ended_token, ...shown } = user;
  return shown;
}

export const fullName = (user: User): string =>
  [user.first_name?.[0]?.description, user.last_name?.[0]?.description].filter(Boolean).join(' ');

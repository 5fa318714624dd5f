import { COMPANIES } from '../businesses/companies';
import type { Person } from '../businesses/situations';
import { idOf, world } from '../world';
import { nameFields, personalRealmOf, TERMS_VERSION, type UserRow, users } from './people';

const PHONES: Record<string, { ext: string; start: number }> = {
  IN: { ext: '91', start: 9000000000 },
  AE: { ext: '971', start: 501000000 },
  MY: { ext: '60', start: 122000000 },
  VN: { ext: '84', start: 901000000 },
  DE: { ext: '49', start: 15123000000 },
  SA: { ext: '966', start: 510000000 },
};
/** A phone number that follows the pattern of its country, since forms check it. */
export const phoneOf = (country: string, n: number) => ({
  phone_number: String(PHONES[country].start + n),
  country,
  ext: PHONES[country].ext,
});

/** The phone number of claim@demo.test, under which the unclaimed businesses are registered. */
export const CLAIMANT_PHONE = phoneOf('IN', 102);

const employees = COMPANIES.flatMap((company, i) => company.people.map(person => ({ person, company, organization: i + 1 })));

/** The nth business of the seeded world has organisation n, profile n and the realm 800000 + n. */
export const realmOf = (organization: number): string => String(800000 + organization);

export function userIdOf(person: Person): string {
  return idOf('user', employees.findIndex(c => c.person === person) + 1);
}

users.seed(() => {
  const newRow = (name: string, n: number, country: string, email: string, more: Partial<UserRow> = {}) => {
    const [first, ...last] = name.split(' ');
    return {
      ...nameFields(first, last.join(' ')),
      registry_user_id: String(700000 + n),
      default_realm_identifier: personalRealmOf(String(700000 + n)),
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
  const ofBusinesses = employees.map(({ person, company, organization }, i) => {
    const account = person.account ? `${person.account}@demo.test` : `${person.name.split(' ')[0].toLowerCase()}@${company.domain}`;
    const secondBusiness = COMPANIES.findIndex(c => c.name === person.secondBusiness) + 1;
    return newRow(person.name, i + 1, company.country, account, {
      default_realm_identifier: realmOf(organization),
      organizations: [organization, secondBusiness].filter(n => n > 0).map(n => idOf('organization', n)),
      ...person.user,
    });
  });
  const next = ofBusinesses.length + 1;
  return [
    ...ofBusinesses,
    newRow('Farah Idris', next, 'MY', 'farah@tovalo.test', {
      languages_spoken: ['English', 'हिन्दी', 'Melayu'].map((language_name, i) => ({ language_name, order: i + 1 })),
    }),
    newRow('Aisha Rahim', next + 1, 'MY', 'aisha@selatmaju.test', { onfido_kyc_status: 'Declined' }),
    newRow('Sharath Hebbar', next + 2, 'IN', 'claim@demo.test', {
      user_phone_number: CLAIMANT_PHONE,
      proven_phone: '+919000000102',
      user_kyc_status: null,
    }),
  ];
});

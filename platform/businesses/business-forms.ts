import type { Call } from '../area';
import { type StoredMedia, takeMedia } from '../files';
import { countries } from '../lists/countries';
import { idOr, listOf, recordSent, text } from '../sent';
import { refuse } from '../world';
import { type OrganizationRow, organizations } from './organizations';
import { profileOf, type ProfileRow } from './profiles';

export type Sent = Record<string, unknown>;

/** The fields that were sent, each read in the same way. Those that weren't stay what they are. */
const take = (sent: Sent, names: string[], read: (value: unknown) => unknown = value => value): Sent =>
  Object.fromEntries(names.filter(name => sent[name] !== undefined).map(name => [name, read(sent[name])]));

function phoneSent(value: unknown) {
  const { phone_number, country, ext } = recordSent(value);
  return { phone_number: text(phone_number), country: text(country), ext: text(ext) };
}

/** What forms send of an organisation, as it is stored. */
export function organizationFields(sent: Sent): Partial<OrganizationRow> {
  if (sent['organization_name'] !== undefined && !text(sent['organization_name'])) refuse('Enter the name of your business');
  const country = countries.get(idOr(sent['organization_country']));
  return {
    ...take(sent, ['organization_name', 'organization_description', 'organization_address_line1', 'organization_address_line2'], text),
    // Who moves to another country counts in its money from then on.
    ...(country && { organization_currency: country.currency![0] }),
    ...take(sent, ['organization_country', 'organization_state', 'organization_city', 'organization_currency'], idOr),
    ...take(sent, ['organization_pin_code'], value => text(value) || null),
    ...take(sent, ['organization_phone_number'], phoneSent),
    ...take(sent, ['organization_email'], value => ({ email: text(recordSent(value)['email']) })),
    ...take(sent, ['organization_media'], value => takeMedia(value)),
    // The forms of a new business send its phone in three parts and its address by another name.
    ...(sent['phone_number']
      ? {
          organization_phone_number: phoneSent({
            phone_number: sent['phone_number'],
            country: sent['phone_country'],
            ext: sent['phone_ext'],
          }),
        }
      : {}),
    ...(sent['email'] ? { organization_email: { email: text(sent['email']) } } : {}),
  };
}

/** What forms send of a business page, as it is stored; its pictures apart. */
export function profileFields(sent: Sent): Partial<ProfileRow> {
  return {
    ...take(sent, ['business_name', 'business_type', 'trader_type', 'about_us', 'ie_number', 'payment_terms'], text),
    ...take(sent, ['business_started_year'], value => Number(value) || null),
    ...take(sent, ['email_visibility', 'phone_visibility', 'is_warehouse_available', 'social_media_links']),
    ...take(sent, ['business_categories', 'business_sub_categories', 'languages_spoken', 'payment_modes'], listOf),
    ...take(sent, ['annual_sales_revenue'], idOr),
    ...take(sent, ['shop_office', 'warehouse'], value => takeMedia(value)),
  };
}

/** Pictures with those of some types replaced, and all others kept. */
export const replaceMedia = (old: StoredMedia[], types: string[], sent: StoredMedia[]): StoredMedia[] => [
  ...old.filter(m => !types.includes(m.type)),
  ...sent.filter(m => types.includes(m.type)),
];

/** The organisation of that id, if the caller works for it. */
export function ownOrganization({ caller }: Call, id: string): OrganizationRow {
  const organization = organizations.need(id);
  if (!caller.user.organizations.includes(id)) refuse('You do not belong to this business');
  return organization;
}
export function ownProfile(call: Call, id: string): ProfileRow {
  const profile = profileOf(id);
  ownOrganization(call, profile.organization);
  return profile;
}

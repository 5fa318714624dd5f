import type { Call } from '../endpoint';
import { type StoredMedia, readMedia } from '../files';
import { countries } from '../lists/countries';
import { optionalId, readIds, readObject, readText } from '../read-input';
import { refuse } from '../world';
import { type OrganizationRow, organizations } from './organizations';
import { profileOf, type ProfileRow } from './profiles';

export type FormFields = Record<string, unknown>;

/** Returns those of the named fields that the form sent, each converted by `read`. All others stay unchanged. */
const readFields = (sent: FormFields, names: string[], read: (value: unknown) => unknown = value => value): FormFields =>
  Object.fromEntries(names.filter(name => sent[name] !== undefined).map(name => [name, read(sent[name])]));

function readPhone(value: unknown) {
  const { phone_number, country, ext } = readObject(value);
  return { phone_number: readText(phone_number), country: readText(country), ext: readText(ext).replace('+', '') };
}

/** The organisation's fields in a form, converted for storage. */
export function organizationFields(sent: FormFields): Partial<OrganizationRow> {
  if (sent['organization_name'] !== undefined && !readText(sent['organization_name'])) refuse('Enter the name of your business');
  const country = countries.get(optionalId(sent['organization_country']));
  return {
    ...readFields(
      sent,
      ['organization_name', 'organization_description', 'organization_address_line1', 'organization_address_line2'],
      readText,
    ),
    // A business that moves to another country gets that country's currency.
    ...(country && { organization_currency: country.currency![0] }),
    ...readFields(sent, ['organization_country', 'organization_state', 'organization_city', 'organization_currency'], optionalId),
    ...readFields(sent, ['organization_pin_code'], value => readText(value) || null),
    ...readFields(sent, ['organization_phone_number'], readPhone),
    ...readFields(sent, ['organization_email'], value => ({ email: readText(readObject(value)['email']) })),
    ...readFields(sent, ['organization_media'], value => readMedia(value)),
    // The forms of a new business send the phone in three fields, and the e-mail address under another name.
    ...(sent['phone_number']
      ? {
          organization_phone_number: readPhone({
            phone_number: sent['phone_number'],
            country: sent['phone_country'],
            ext: sent['phone_ext'],
          }),
        }
      : {}),
    ...(sent['email'] ? { organization_email: { email: readText(sent['email']) } } : {}),
  };
}

/** The profile's fields in a form, converted for storage, without `media`. */
export function profileFields(sent: FormFields): Partial<ProfileRow> {
  return {
    ...readFields(sent, ['business_name', 'business_type', 'trader_type', 'about_us', 'ie_number', 'payment_terms'], readText),
    ...readFields(sent, ['business_started_year'], value => Number(value) || null),
    ...readFields(sent, ['email_visibility', 'phone_visibility', 'is_warehouse_available', 'social_media_links']),
    ...readFields(sent, ['business_categories', 'business_sub_categories', 'languages_spoken', 'payment_modes'], readIds),
    ...readFields(sent, ['annual_sales_revenue'], optionalId),
    ...readFields(sent, ['shop_office', 'warehouse'], value => readMedia(value)),
  };
}

/** Replaces the pictures of some types and keeps all others. */
export const replaceMedia = (old: StoredMedia[], types: string[], sent: StoredMedia[]): StoredMedia[] => [
  ...old.filter(m => !types.includes(m.type)),
  ...sent.filter(m => types.includes(m.type)),
];

/** The organisation with that id; refuses callers who don't work for it. */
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

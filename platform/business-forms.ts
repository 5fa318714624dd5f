import { atFirstSight, imitatesLetters, isMisread, isNamesake, isSameBusiness, plain, withoutLegalForm } from '@app/core/checked-name';
import { named } from '@app/core/marks';
import { routingURL } from '@app/services/routing-navigation.modal';
import { LINKS } from '@app/vemo/business-editor/links';
import { environment } from '@env';
import type { Call } from './area';
import { businessOf } from './callers';
import { phoneIn } from './codes';
import { tellPartners } from './partners';
import { SETTLEMENT } from './seeds/bank-accounts';
import { categories } from './seeds/categories';
import { countries } from './seeds/countries';
import { creditLineOf, isUnderWay } from './seeds/credit-lines';
import { currencies } from './seeds/currencies';
import { type StoredMedia, takeMedia } from './seeds/files';
import { LENDER, LENDERS_ABROAD } from './seeds/lender';
import { choices } from './seeds/master-lists';
import { notices, notify } from './seeds/notices';
import { type OrganizationRow, organizations } from './seeds/organizations';
import { colleagueName, staffOf, type UserRow, users } from './seeds/people';
import { isNameChecked, isVerified, type ProfileRow, profileOf, profiles } from './seeds/profiles';
import { proofs, signerOf } from './seeds/proofs';
import { requirements } from './seeds/requirements';
import { serviceRequests } from './seeds/service-requests';
import { walletOf } from './seeds/wallets';
import { codeSent, idOr, listOf, notTurned, recordSent, recordsSent, TOO_LONG } from './sent';
import { Refusal, refuse, type World } from './world';

export type Sent = Record<string, unknown>;
/** What somebody has typed. */
export const text = (value: unknown): string => notTurned(String(value ?? '')).trim();

/** The same for a name. Wide gaps, and signs that show as one, would push what makes it another name off the screen. */
export const nameText = (value: unknown): string => text(String(value ?? '').replace(/[\s\u115f\u1160\u2800\u3164\uffa0]+/g, ' '));

export const LONGEST_NAME = 100;
/** Traders say much of their goods by the name alone. */
const LONGEST_GOODS = 200;
/** A name that others read in their lists, and in questions about money, where one of many pages would leave room for nothing else. */
export function shortName(value: unknown): string {
  const name = nameText(value);
  return name.length > LONGEST_NAME ? refuse('Please shorten the name to 100 letters at most') : name;
}
/** The same for what is sold. */
export function goodsText(value: unknown): string {
  const name = text(value);
  return name.length > LONGEST_GOODS ? refuse('Please shorten the name of the goods to 200 letters at most') : name;
}

/** The fields that were sent, each read in the same way. Those that weren't stay what they are. */
const take = (sent: Sent, names: string[], read: (value: unknown) => unknown = value => value): Sent =>
  Object.fromEntries(names.filter(name => sent[name] !== undefined).map(name => [name, read(sent[name])]));

/** Phone and address stand on the page of a business, where "Verified by Zoltra" would be the page's own word. */
export function phoneSent(value: unknown) {
  const { phone_number, country, ext } = recordSent(value);
  const [number, code] = [phone_number, ext].map(part => text(text(part).replace(/[^\p{Nd}+()\s./-]/gu, '')));
  return { phone_number: number, country: text(country), ext: code };
}
/**
 * An address as everybody's mail writes it, or none: "pаlar.test" with a Cyrillic "а" reads as its neighbour, whose bills others would pay, and
 * so does one that is turned round or has spaces in it that are none.
 */
export function plainAddress(address: string): string {
  // No mail knows a longer one, and everybody else would wait while it is read.
  if (address.length > 254) return '';
  const [box, domain = ''] = address.split('@');
  if (!/^[\p{L}\p{M}\p{N}!-~]+$/u.test(box)) return '';
  if (!/[^ -~]/.test(domain)) return address;
  return URL.canParse(`http://${domain}`) ? `${box}@${new URL(`http://${domain}`).hostname}` : '';
}
export function emailSent(value: unknown) {
  const email = plainAddress(text(value));
  return { email: /^\S+@\S+$/.test(email) ? email : '' };
}

/** The app, its terms and its checkouts call the operator and the lender by the first word alone. */
const OURS = ['Zoltra', ...[environment.default_payee_organization_name, LENDER].map(name => name.split(' ')[0]), ...LENDERS_ABROAD];
export const wordsAtFirstSight = (name: string): string[] => (name.match(/[\p{L}\p{M}]+/gu) ?? []).map(atFirstSight);
/** Who speaks for a platform, a bank or a lender, keeps the money of others, or may be anybody, in the languages of the app. */
const ANYBODY = [
  'account accounts admin administrator alert bank billing client compliance customer customers escrow fraud guarantee help helpdesk',
  'helpline kyc lender loan loans login manager notice notification office officer official otp payment payments platform recovery refund',
  'relationship repayment risk security settlement support team verification wallet',
  'any every some no other unknown anybody anyone everybody everyone somebody someone nobody buyer buyers seller sellers payer you your our',
  'yourself neft rtgs imps upi paid received approved accepted court customs government govt gst income ministry police revenue tax',
  'ग्राहक सहायता टीम बैंक ऋणदाता आप आपका आपकी हमारी खाता प्रबंधक भुगतान वॉलेट सुरक्षा एस्क्रो गारंटी निपटान कोई भी हर खरीदार विक्रेता',
  'akaun bantuan bayaran pembayaran dompet keselamatan pelanggan pengurus pinjaman sokongan eskrow jaminan penyelesaian',
  'sesiapa semua pembeli penjual',
].flatMap(wordsAtFirstSight);
/** What stands with them, and may well be all that an honest name says: "Trade Desk", "A", or somebody called An My. */
const BESIDE = [
  'a an the my and for of in agent app care cash center centre charge charges cheque colleague credit debit department dept desk fee fees',
  'finance fund gateway partner partners service system technical trade transfer wire',
  'सेवा केंद्र विभाग एजेंट कोष डेस्क व्यापार नकद की का के anda khidmat pasukan pemberi jabatan ejen dana tabung meja perdagangan pindahan tunai',
].flatMap(wordsAtFirstSight);
/** Whether a text has no word of its own besides those of one kind: "Instalment 2 of 3", but no "Instalment booklets". */
export function saysOnly(text: string, kind: readonly string[]): boolean {
  const words = wordsAtFirstSight(withoutLegalForm(text));
  return words.some(word => kind.includes(word)) && words.every(word => kind.includes(word) || BESIDE.includes(word));
}
/** Whoever reads Hindi reads the operator and its lender in these letters, too, however exactly they are written. */
const IN_HINDI = /ज़?ोल्?ट्रा|व[ेै]?र्?डालिस/;
/** In whatever words: "Zol tra", but no "Alto Valor", whose end and beginning nobody reads as "Tovalo". */
const NAMING = OURS.map(own => {
  const [begin, end] = [atFirstSight(own).slice(0, 3), [...atFirstSight(own).slice(3)].map(letter => ` ?${letter}`).join('')];
  return new RegExp(`(^| )${[...begin].join(' ?')}${end}|${begin}${end}`);
});
const lettersOf = (word: string): string => [...new Set(word)].sort().join('');
/**
 * Nobody counts the letters of "Zolltra", or sees that two have changed places. With another letter it is another name, such as Verdalia. A
 * selendang is a shawl, and no lender as long as it has no capital.
 */
const isNearly = (text: string, own: string): boolean =>
  own
    .split(' ')
    .map(atFirstSight)
    .every(part => wordsAtFirstSight(text).some(word => lettersOf(word) === lettersOf(part) && isMisread(word, part, 5)));
export function namesUs(text: string): boolean {
  const said = text.split(/\s+/).map(atFirstSight).filter(Boolean).join(' ');
  return NAMING.some(name => name.test(said)) || OURS.some(own => isNearly(text, own)) || IN_HINDI.test(plain(text));
}

/** What the app says of a business that was checked. */
const MARKS = ['Verified', 'KYC', 'Disahkan', 'सत्यापित'].map(atFirstSight);
/**
 * A tick beside a name, or a star, would pass for a mark that the platform gives. So would "Kabini Exports · Verified": a point stands
 * between what the app says of a business.
 */
const hasMarks = (name: string): boolean =>
  /[\u066d\u2190-\u2bff\u{1f000}-\u{1faff}]|\s[·•∙⋅・|]/u.test(name) ||
  name.split(/[^\p{L}\p{M}\p{N}]+/u).some(word => MARKS.includes(atFirstSight(word)));

const CURRENCIES = 'USD|INR|EUR|AED|SAR|MYR|Rs|RM';
/** A sum as people write it. A shop may well be called "RM2", a cable RS-232, a battery "INR 18650" and a pack of biscuits "₹10". */
export const SUM = `(?:\\b(?:${CURRENCIES})[\\s.:]{0,2}(?:\\p{Nd}+(?:[.,]\\p{Nd}+)+|\\p{Nd}+(?=\\s?/\\s?\\p{L}))|\\p{Sc}\\s?(?:\\p{Nd}[.,]?){3,})`;
/** What somebody has done, in the words in which notices say so. */
const DONE = 'accepted|paid|received|confirmed|sent|delivered|membayar|dibayar|menerima';
/**
 * News of a payment, and how it stands with one: "Turmeric · Payment received" would pass for the state of its order. The platform tells others what a
 * business does, beginning with its name: "Kaveri Exports has paid for ZG-5012. Sunrise would like to connect" would be its own word.
 */
const NEWS = [
  `paid (you|in full)|(now|kini) (called|bernama|dikenali)|(has|have|was|were|been|telah|sudah) (${DONE})`,
  `(${DONE}|credited|transferred)\\W+(${CURRENCIES})`,
  `(payments?|money|funds|bayaran|wang)\\W+(${DONE}|secured|guaranteed|held|diterima|disahkan|dijamin)|(fully|already)\\W+paid`,
].map(said => `\\b(${said})\\b`);
const TOLD = new RegExp([...NEWS, 'भुगतान\\s+(प्राप्त|मिल)'].join('|'), 'i');
/** Whether a text tells of a payment, where a name should stand. */
export const tellsOfMoney = (name: string): boolean => TOLD.test(name.normalize('NFKC'));
/** In a name also coins, and the number of an order. A trader in gold may be called "99.99". */
const SUMS = new RegExp(`${SUM}|\\p{Nd}{3}(\\s?\\p{Sc}|[.,]\\p{Nd}{2}(?!\\p{Nd}))|\\bZG\\W*\\p{Nd}{4}`, 'iu');

const NOT_YOURS = 'Others would take this for somebody else. Please enter your own name';
const NAME_ALONE = 'Please enter the name alone, in at most 100 letters, without amounts and order numbers';
/**
 * Why nobody may be called so, if that is so: one rule for all names that others read, of businesses, people and banks. "Your Lender",
 * "Payment Dept." and "Any Buyer" name nobody: others would tell them codes, pay them in place of their seller, or say yes when asked whether money
 * has come from them. "Khan Payment Desk" and "Guarantee Textiles" say who they are.
 */
export function wrongIn(name: string): string | undefined {
  if (saysOnly(name, ANYBODY) || namesUs(name)) return NOT_YOURS;
  if (hasMarks(name)) return 'Please write the name without pictures, ticks and the word “verified”';
  if (imitatesLetters(name)) return 'Please write each word of the name in one alphabet';
  return tellsOfMoney(name) || SUMS.test(name.normalize('NFKC')) ? NAME_ALONE : undefined;
}
/** What forms send of an organisation, as it is stored. */
export function organizationFields({ world }: Call, sent: Sent): Partial<OrganizationRow> {
  const chosen = (name: string, find: (id: string) => { _id: string } | undefined, says: string): Sent => {
    const id = idOr(sent[name]);
    return id ? { [name]: find(id)?._id ?? refuse(says) } : {};
  };
  const name = nameText(sent['organization_name']);
  if (name.length > LONGEST_NAME) refuse(NAME_ALONE);
  if (sent['organization_name'] !== undefined && !/[\p{L}\p{N}]/u.test(name)) refuse('Enter the name of your business');
  // Wallets lie at this bank. Others may have accounts there.
  // Others read it in questions about money: "us? If it has not come yet, tap Accept".
  const wrong = isNamesake(name, SETTLEMENT.bankName) ? NOT_YOURS : /[?？؟]/.test(name) ? NAME_ALONE : wrongIn(name);
  if (wrong) refuse(wrong);
  return {
    ...take(sent, ['organization_name'], nameText),
    ...take(sent, ['organization_description', 'organization_address_line1', 'organization_address_line2'], text),
    ...take(sent, ['organization_state', 'organization_city'], idOr),
    // Without them no partner could open their orders with this business.
    ...chosen('organization_country', id => countries(world).get(id), 'Choose the country of your business'),
    ...chosen('organization_currency', id => currencies(world).get(id), 'Please choose a currency'),
    ...take(sent, ['organization_pin_code'], value => text(value) || null),
    // Whoever trades with the business reads these, so that what makes no sense would break their lists.
    ...take(sent, ['organization_phone_number'], phoneSent),
    ...take(sent, ['organization_email'], value => emailSent(recordSent(value)['email'])),
    ...take(sent, ['businessIds', 'orgAdditionalDetails']),
    ...take(sent, ['organization_media'], value => takeMedia(world, value)),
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
    ...(sent['email'] ? { organization_email: emailSent(sent['email']) } : {}),
  };
}

const SITES: string[] = Object.values(LINKS);
/** What forms send of a business page, as it is stored; its pictures apart. Its name is that of the organisation. */
export function profileFields({ world }: Call, sent: Sent): Partial<ProfileRow> {
  const isTrader = choices(world).find(c => c.list === 'trader_type' && c.category_name === sent['trader_type']);
  return {
    ...take(sent, ['business_type', 'owner_name', 'about_us', 'payment_terms'], text),
    // It stands below the name, where the app says what it knows. "Business verified" would be its own word.
    ...(isTrader && take(sent, ['trader_type'])),
    ...take(sent, ['ie_number'], value => codeSent(text(value))),
    ...take(sent, ['business_started_year'], value => Number(value) || null),
    ...take(sent, ['email_visibility', 'phone_visibility', 'is_warehouse_available']),
    // Whoever opens the page reads each of them, and no other name: "Registration, checked" would be the page's own word, too.
    ...take(sent, ['social_media_links'], value =>
      recordsSent(value).flatMap(({ name, link }) => (SITES.includes(text(name)) ? { name: text(name), link: text(link) || null } : [])),
    ),
    // No list opens for anybody that has a business in it which deals in what there is not.
    ...take(sent, ['business_categories', 'business_sub_categories'], value => listOf(value).filter(id => !!categories(world).get(id))),
    ...take(sent, ['languages_spoken', 'payment_modes'], listOf),
    ...take(sent, ['annual_sales_revenue'], idOr),
    ...take(sent, ['shop_office', 'warehouse'], value => takeMedia(world, value)),
  };
}

/**
 * Each country asks for papers of its own. Whoever could move on after the check, or with a wallet or credit, would be verified,
 * and have money, where nobody has seen any.
 */
const isBoundToCountry = (world: World, { organization, kycStatus }: ProfileRow): boolean =>
  !!kycStatus ||
  !!walletOf(world, organization) ||
  isUnderWay(creditLineOf(world, organization)) ||
  !!proofs(world).find(paper => paper.organization === organization && ['Pending', 'Accepted'].includes(paper.review ?? ''));

/**
 * The app shows for whom somebody works by its name alone: their money would go to whoever gives theirs the name of the other one. The businesses of a
 * family have been called alike before, and correct their names.
 */
const isCalledLikeAnother = (world: World, { _id, organization_name: before }: OrganizationRow, name: string, by: UserRow): boolean =>
  users(world)
    .filter(user => user.organizations.includes(_id))
    .flatMap(user => user.organizations)
    .map(id => organizations(world).need(id))
    .filter(other => other._id !== _id && other.created_by !== by._id)
    .some(({ organization_name: other }) => isNamesake(other, name) && !(isNamesake(other, before) && wordCount(name) > wordCount(other)));
/** What tells two businesses of a family apart is a word that only one of them has. */
const wordCount = (name: string): number => withoutLegalForm(name).split(/\s+/).length;

/**
 * So many letters a business has for what it says of itself, and for its drafts. All who work there keep that on their phones: with more than they
 * hold, nobody could log in any more, and put it right.
 */
const LONGEST_BUSINESS = 200_000;
export function checkRoom(organization: Partial<OrganizationRow>, { names_shown, ...profile }: Partial<ProfileRow> = {}): void {
  if (JSON.stringify([organization, profile]).length > LONGEST_BUSINESS) throw new Refusal(413, TOO_LONG);
}
/**
 * Changes what a business says of itself, at once. Papers that were checked speak for the name that they show: under another one
 * it isn't shown as verified until somebody has checked its papers again, and all who work for it hear so.
 */
export function changeBusiness(
  { world, caller }: Pick<Call, 'world' | 'caller'>,
  profile: ProfileRow,
  sent: Partial<ProfileRow>,
  organization: Partial<OrganizationRow> = {},
): void {
  const stored = organizations(world).need(profile.organization);
  checkRoom({ ...stored, ...organization }, { ...profile, ...sent });
  const country = organization.organization_country;
  if (country && country !== stored.organization_country && isBoundToCountry(world, profile))
    refuse('Your business was checked in its country. Please write to us if it has moved');
  const { organization_currency: currency = stored.organization_currency } = organization;
  // Its people would read of as many dollars as there are rupees.
  if (currency !== stored.organization_currency && walletOf(world, profile.organization))
    refuse('Your wallet holds rupees, so your business counts in them');
  const name = organization.organization_name;
  if (name && atFirstSight(name) !== atFirstSight(stored.organization_name) && isCalledLikeAnother(world, stored, name, caller.user))
    refuse('Somebody who works for your business has another one of this name, and would take yours for it');
  const wasVerified = isVerified(world, profile);
  if (country && country !== stored.organization_country) {
    // What kind of business it is says which papers it shows, and those of one country prove nothing in another.
    profile.legal_type = undefined;
    // The forms that move it name no currency, and its wallet would call rupees by the money of the country before.
    stored.organization_currency = countries(world).need(country).currency![0];
  }
  const before = { organization_name: stored.organization_name };
  const said = saidOn(stored, profile);
  const drafted = contactLeftIn(stored);
  Object.assign(stored, organization);
  if (atFirstSight(stored.organization_name) !== atFirstSight(before.organization_name))
    stored.named_at = new Date(world.now()).toISOString();
  // Colleagues share a draft: whoever sends it may never have looked at the contact that another one has left there.
  if (contactOf(stored) !== said['contact']) tellContact(world, stored, contactOf(stored) === drafted ? undefined : caller.userId);
  Object.assign(profile, sent, { business_name: stored.organization_name });
  const changed = Object.entries(saidOn(stored, profile)).filter(([what, now]) => now !== said[what]);
  profile.written_by = { ...profile.written_by, ...Object.fromEntries(changed.map(([what, now]) => [what, now && caller.userId])) };
  if (changed.some(([what, now]) => what !== 'contact' && !!now)) tellWritten(world, profile, caller.user);
  if (!isSameBusiness(before, { organization_name: stored.organization_name }))
    tellNewName(
      world,
      profile,
      before.organization_name,
      staffOf(world, profile.organization).filter(id => id !== caller.userId),
    );
  if (wasVerified) tellUnchecked(world, profile);
}
/** Partners pay by what they read on the page. However often somebody saves it in parts, their colleagues hear so once. */
function tellWritten(world: World, { _id, organization }: ProfileRow, by: UserRow): void {
  const page = `${routingURL.ProfileDetailPage}/${_id}`;
  const text = `${colleagueName(by)} has written on your business page. Please check its texts, pictures, links and contacts.`;
  for (const { _id: notice } of notices(world).filter(n => n.description === text && n.notification_url === `/${page}`))
    notices(world).remove(notice);
  const colleagues = staffOf(world, organization).filter(id => id !== by._id);
  notify(world, colleagues, 'Your business details have changed', text, page, organization);
}
/** Partners also go by what a business says elsewhere: whoever stays looks at it once its writer was removed. */
export function keepWriter({ world, caller }: Pick<Call, 'world' | 'caller'>): void {
  const own = businessOf(caller);
  const profile = profiles(world).find(p => p.organization === own);
  // Nobody finds what a business says that has no page yet.
  if (profile) profile.written_by = { ...profile.written_by, [`elsewhere, by ${caller.userId}`]: caller.userId };
}
/** All who work for a business hear when its papers speak for another name or number than it has now. */
export function tellUnchecked(world: World, profile: ProfileRow): void {
  if (isNameChecked(world, profile)) return;
  const text = 'Partners do not see it as verified until you show a paper with its new name or number.';
  notify(world, profile.organization, 'Your business details have changed', text, `${routingURL.ProfileDetailPage}/${profile._id}`);
}

/** Nobody who works for several businesses believes that it is another one of theirs which has that name. */
function tellNewName(world: World, { _id, organization, business_name }: ProfileRow, before: string, colleagues: string[]): void {
  const text = `${named(before)} is now called ${named(business_name)}.`;
  notify(world, colleagues, 'Your business has a new name', text, `${routingURL.ProfileDetailPage}/${_id}`, organization);
  tellPartners(world, organization, before);
}

const ADDRESS = ['organization_address_line1', 'organization_address_line2', 'organization_pin_code'] as const;
/** Where partners write and call, who would pay into whatever account they are told there, and where they send the goods. */
type Contact = Pick<OrganizationRow, 'organization_email' | 'organization_phone_number' | (typeof ADDRESS)[number]>;
const contactOf = ({ organization_email: { email }, organization_phone_number: { ext, phone_number }, ...address }: Contact): string =>
  [email, phone_number && phoneIn(ext, phone_number), ...ADDRESS.map(line => address[line])].filter(Boolean).join(', ');
/** What its page says that could lead partners, and their money, to somebody else. */
const saidOn = (
  organization: Contact & Pick<OrganizationRow, 'organization_city' | 'organization_state'>,
  { social_media_links, owner_name, about_us, payment_terms, media, shop_office, warehouse }: ProfileRow,
): Record<string, string> => ({
  contact: contactOf(organization),
  place: [organization.organization_city, organization.organization_state].filter(Boolean).join(' '),
  links: social_media_links
    .map(({ link }) => link ?? '')
    .join(' ')
    .trim(),
  owner_name,
  about_us,
  payment_terms,
  // A code to pay with is one, too.
  pictures: [...media, ...shop_office, ...warehouse].map(({ file }) => file).join(' '),
});
/** The one that a form shows which begins with the draft. */
function contactLeftIn(organization: OrganizationRow): string {
  const { organization_email: email, organization_phone_number: phone, ...draft }: Sent = { ...organization.draft_detail };
  return contactOf({
    ...organization,
    ...take(draft, [...ADDRESS], text),
    organization_email: text(Object(email).email) ? emailSent(Object(email).email) : organization.organization_email,
    organization_phone_number: text(Object(phone).phone_number) ? phoneSent(phone) : organization.organization_phone_number,
  });
}
function tellContact(world: World, organization: OrganizationRow, by?: string): void {
  const { _id } = organization;
  const text = `Partners now reach it at ${contactOf(organization)}. Please check that this is right.`;
  const colleagues = staffOf(world, _id).filter(id => id !== by);
  notify(world, colleagues, 'Your business has another contact', text, `${routingURL.ProfileDetailPage}/${profileOf(world, _id)._id}`, _id);
}
/**
 * The phone of the office stays with whoever has shown that it is theirs, too. Many countries get no codes, and a phone there is only typed: who has
 * typed that of somebody who stays takes nothing from them.
 */
function phoneLeft(world: World, organization: string, { proven_phone, user_phone_number: typed }: UserRow): string | undefined {
  const phone = proven_phone ?? (typed?.phone_number && phoneIn(typed.ext, typed.phone_number));
  const isShared = ({ proven_phone: proven, user_phone_number: other }: UserRow) =>
    proven_phone ? proven === phone : !!other?.phone_number && phoneIn(other.ext, other.phone_number) === phone;
  return staffOf(world, organization).some(id => isShared(users(world).need(id))) ? undefined : phone;
}
/**
 * Whoever goes on with a draft of the page would publish in their own name what somebody has left there who was removed, be it an account to pay
 * into behind the end of a line. The papers of others stay.
 */
function dropDraft(organization: OrganizationRow, profile: ProfileRow, { _id: left }: UserRow): void {
  if (!profile.drafted_by?.includes(left)) return;
  const papers = profile.draft_detail?.verification_document?.filter(({ by }) => by !== left) ?? [];
  profile.draft_detail = papers.length ? { verification_document: papers } : null;
  organization.draft_detail = null;
  profile.drafted_by = undefined;
}
/** Partners no longer reach somebody who has left the business, but whoever signs for it. So it is with what it still looks for. */
export function replaceContact(world: World, organization: OrganizationRow, left: UserRow): void {
  const { _id, organization_email, organization_phone_number } = organization;
  const { user_email } = left;
  const profile = profileOf(world, _id);
  dropDraft(organization, profile, left);
  const signer = signerOf(world, organization);
  if (!signer) return;
  const isEmail = (email: string) => email.toLowerCase() === user_email.email;
  const gone = phoneLeft(world, _id, left);
  const isPhone = (phone?: UserRow['user_phone_number']) => !!gone && !!phone && phoneIn(phone.ext, phone.phone_number) === gone;
  const phone = signer.user_phone_number ?? phoneSent({});
  for (const row of requirements(world).filter(r => r.organization === _id)) {
    if (isEmail(row.contact_email)) row.contact_email = signer.user_email.email;
    if (isPhone(row.contact_number)) row.contact_number = phone;
  }
  // Carriers call whoever has asked for them.
  for (const field of serviceRequests(world)
    .filter(r => r.organization === _id)
    .flatMap(r => r.field_config)) {
    const { number, dialCode } = Object(field.field_value) as { number?: unknown; dialCode?: unknown };
    if (typeof field.field_value === 'string' && isEmail(field.field_value)) field.field_value = signer.user_email.email;
    if (number && isPhone({ phone_number: String(number), ext: String(dialCode), country: '' }))
      field.field_value = { number: phone.phone_number, countryCode: phone.country, dialCode: `+${phone.ext}` };
  }
  const reachedAt = contactOf(organization);
  if (isEmail(organization_email.email)) organization.organization_email = { ...signer.user_email };
  if (isPhone(organization_phone_number)) organization.organization_phone_number = phone;
  if (contactOf(organization) === reachedAt) return;
  tellContact(world, organization);
  if (profile.written_by) profile.written_by['contact'] = signer._id;
}

/** Pictures with those of some types replaced, and all others kept. */
export const replaceMedia = (old: StoredMedia[], types: string[], sent: StoredMedia[]): StoredMedia[] => [
  ...old.filter(m => !types.includes(m.type)),
  ...sent.filter(m => types.includes(m.type)),
];

/** The organisation of that id, if the caller works for it. */
export function ownOrganization({ world, caller }: Call, id: string): OrganizationRow {
  const organization = organizations(world).need(id);
  if (!caller.user.organizations.includes(id)) refuse('You do not belong to this business');
  return organization;
}
export function ownProfile(call: Call, id: string): ProfileRow {
  const profile = profileOf(call.world, id);
  ownOrganization(call, profile.organization);
  return profile;
}

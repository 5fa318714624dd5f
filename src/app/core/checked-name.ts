import type { Profile } from '@app/records/people';

/** Under which name and number a business is known, or was when its papers were checked. */
export interface KnownAs {
  organization_name?: string;
  /** Its registration as an importer or exporter. */
  ie_number?: string | null;
}

/** Capitals, spaces and punctuation make no other name. */
export const plain = (text: string | null | undefined): string =>
  (text ?? '')
    .normalize('NFKC')
    .toLowerCase()
    .replace(/[\p{P}\p{Z}\p{C}]/gu, '');

/** Each letter before those of other alphabets, and the digits, that look like it. */
const LOOKS = ['aаαɑ', 'cс', 'dԁđ', 'eеε', 'il1|ıłіӏι', 'oо0øο', 'pрρ', 'rгʀ', 'sѕ5', 'tтτ', 'vѵν', 'zζƶᴢꮓꓜ'];
const SHAPES = new Map(LOOKS.flatMap(([letter, ...others]) => others.map(other => [other, letter] as const)));
/** A name as it looks at first sight: "ZoItra", with a capital I, is "Zoltra". */
export const atFirstSight = (name: string): string =>
  [...plain(name).normalize('NFD').replace(/\p{M}/gu, '')].map(letter => SHAPES.get(letter) ?? letter).join('');

/** Whether both name the same registration, however it is written. */
export const isSameNumber = (a: KnownAs, b: KnownAs): boolean => !!plain(a.ie_number) && plain(a.ie_number) === plain(b.ie_number);

/** Whether papers that were checked for one name speak for another one, too. A number says nothing where there is only one. */
export function isSameBusiness(checked: KnownAs, now: KnownAs): boolean {
  // Nobody has seen a paper with its name yet.
  if (!checked.organization_name) return false;
  const [before, number] = [plain(checked.ie_number), plain(now.ie_number)];
  return plain(checked.organization_name) === plain(now.organization_name) && (!before || !number || before === number);
}

/** Whether others see that a business is verified, as it is or would be under another name. */
export function isVerified(profile: Profile, now: KnownAs = { ...profile.organization_id, ie_number: profile.ie_number }): boolean {
  return profile.kycStatus === 'Approved' && (!profile.checked_as || isSameBusiness(profile.checked_as, now));
}

interface Entry {
  type?: string;
  location?: string;
  media_url?: string;
  mediaURL?: string;
  mediaUrl?: string;
  media_id?: unknown;
  mediaId?: unknown;
  media?: unknown;
  mediaDetail?: unknown;
}

/** The URL in a picture's record, whichever form the service has given it. */
export function pictureAddress(entry: unknown): string | undefined {
  if (!entry || typeof entry !== 'object') return undefined;
  const e = entry as Entry;
  const own = e.location || e.media_url || e.mediaURL || e.mediaUrl;
  if (own) return own;
  for (const inner of [e.media_id, e.mediaId, e.mediaDetail, e.media]) {
    const found = pictureAddress(Array.isArray(inner) ? inner[0] : inner);
    if (found) return found;
  }
  return undefined;
}

/** The URL of the first picture of a type ("display_picture", "gallery" …), or of the first one if no type is given. */
export function firstPicture(list: readonly unknown[] | null | undefined, type?: string): string | undefined {
  return pictureAddress(list?.find(e => !type || (e as Entry | null)?.type === type));
}

interface Owned {
  org_detail?: { media?: readonly unknown[] };
  organization_id?: { org_detail?: { media?: readonly unknown[] } };
}
/** The logo of the business that a record belongs to. */
export const logoOf = ({ org_detail, organization_id }: Owned): string | undefined =>
  firstPicture((org_detail ?? organization_id?.org_detail)?.media, 'display_picture');

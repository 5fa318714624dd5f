import type { Media, Profile } from '@app/records/people';

/** The photos of a business, by what they show. The names are words too. */
export type PhotoKind = 'gallery' | 'shop-and-office' | 'warehouse';
export const PHOTO_KINDS: readonly PhotoKind[] = ['gallery', 'shop-and-office', 'warehouse'];

export function photosOf(profile: Profile, kind: PhotoKind): Media[] {
  if (kind === 'gallery') return (profile.media ?? []).filter(entry => entry.type === 'gallery');
  return (kind === 'warehouse' ? profile.warehouse : profile.shop_office) ?? [];
}

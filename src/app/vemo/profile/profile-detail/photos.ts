import type { Media, Profile } from '@app/records/people';

/** The photos of a business, by what they show. The names are words too. */
export type PhotoKind = 'cover-pictures' | 'gallery' | 'shop-and-office' | 'warehouse';
export const PHOTO_KINDS: readonly PhotoKind[] = ['cover-pictures', 'gallery', 'shop-and-office', 'warehouse'];

/** Both lists of covers lie among the pictures of the business: those of its forms, and those chosen for the page alone. */
const COVERS: Partial<Record<PhotoKind, string>> = { 'cover-pictures': 'business_card', gallery: 'gallery' };

export function photosOf(profile: Profile, kind: PhotoKind): Media[] {
  const covers = COVERS[kind];
  if (covers) return (profile.media ?? []).filter(entry => entry.type === covers);
  if (kind === 'shop-and-office') return profile.shop_office ?? [];
  // Its photos stay on record when a business no longer has one.
  return (profile.is_warehouse_available && profile.warehouse) || [];
}

import type { Media, Profile } from '@app/records/people';

/** The kinds of photos of a business. The names are also translation keys. */
export type PhotoKind = 'cover-pictures' | 'gallery' | 'shop-and-office' | 'warehouse';
export const PHOTO_KINDS: readonly PhotoKind[] = ['cover-pictures', 'gallery', 'shop-and-office', 'warehouse'];

/** The media types of covers: "business_card" for those from the forms, "gallery" for those added on the business page itself. */
const COVERS: Partial<Record<PhotoKind, string>> = { 'cover-pictures': 'business_card', gallery: 'gallery' };

export function photosOf(profile: Profile, kind: PhotoKind): Media[] {
  const covers = COVERS[kind];
  if (covers) return (profile.media ?? []).filter(entry => entry.type === covers);
  if (kind === 'shop-and-office') return profile.shop_office ?? [];
  // The photos of a warehouse stay stored when the business no longer has one.
  return (profile.is_warehouse_available && profile.warehouse) || [];
}

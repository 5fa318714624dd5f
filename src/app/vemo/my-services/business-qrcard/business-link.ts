import { environment } from '@env';
import { slug } from '@app/core/address';
import type { Profile } from '@app/records/people';

/**
 * The URL of a business's public page, for people without the app. Its name stays readable: only characters that a URL forbids are encoded.
 */
export function businessLink(profile: Profile | undefined): string {
  if (!profile?._id) return '';
  const name = encodeURI(slug(profile.organization_id?.organization_name)).replace(/[/?#]/g, encodeURIComponent);
  return `${environment.public_site_base_url}/business/${profile._id}/${name}`;
}

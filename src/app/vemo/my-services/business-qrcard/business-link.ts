import { environment } from '@env';
import { slug } from '@app/core/address';
import type { Profile } from '@app/records/people';

/** The public page of a business, for people without the app. Its name stays as it is as far as an address allows. */
export function businessLink(profile: Profile | undefined): string {
  if (!profile?._id) return '';
  const name = encodeURI(slug(profile.organization_id?.organization_name)).replace(/[/?#]/g, encodeURIComponent);
  return `${environment.public_site_base_url}/business/${profile._id}/${name}`;
}

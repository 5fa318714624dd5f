import { storage } from '@app/core/storage';

/** How most reports name the signed-in business. */
export function ownBusiness(): { businessProfileName: string | null; email: string | null } {
  const profile = storage.record('sn-org-profile');
  return {
    businessProfileName: profile?.business_name ?? null,
    email: profile?.organization_id?.organization_email?.email ?? null,
  };
}

import type { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';

/** Asks a new user for their name, which payments and the KYC need. Resolves to true if the user has one. */
export async function ensureUserName(overlays: Overlays): Promise<boolean> {
  // New users have no `last_login_at` until they have entered their name.
  if (storage.record('user_cred')?.last_login_at) return true;
  return (await overlays.dialog('LastNameDialogComponent', undefined, { disableClose: true })) === true;
}

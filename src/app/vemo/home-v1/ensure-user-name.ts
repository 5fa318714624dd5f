import type { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';

/** Asks a new user for their name, which payments and the KYC need. Resolves to true if the user has one. */
export const ensureUserName = async (overlays: Overlays): Promise<boolean> =>
  !!storage.record('user_cred')?.last_login_at ||
  (await overlays.dialog('LastNameDialogComponent', undefined, { disableClose: true })) === true;

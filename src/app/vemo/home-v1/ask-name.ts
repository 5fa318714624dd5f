import type { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';

/** Money and KYC need a name, which a new user may not have given yet. True once there is one. */
export const hasName = async (overlays: Overlays): Promise<boolean> =>
  !!storage.record('user_cred')?.last_login_at ||
  (await overlays.dialog('LastNameDialogComponent', undefined, { disableClose: true })) === true;

import { serverMessage } from '@app/core/server-message';
import { translate } from '@app/core/words';

/** Why a change of the business was refused: perhaps only because another one still waits to be approved. */
export function refusedChange(failure: unknown): string {
  const { message } = (failure as { error?: { message?: { has_pending_approval?: boolean } } } | undefined)?.error ?? {};
  if (message?.has_pending_approval) return translate('Please wait until your previous change request is approved');
  return serverMessage(failure);
}

import { serverMessage } from '@app/core/server-message';
import { translate } from '@app/core/words';

/** The error message for a rejected edit of the business, e.g. because an earlier one still awaits approval. */
export function editErrorMessage(failure: unknown): string {
  const { message } = (failure as { error?: { message?: { has_pending_approval?: boolean } } } | undefined)?.error ?? {};
  if (message?.has_pending_approval) return translate('Please wait until your previous change request is approved');
  return serverMessage(failure);
}

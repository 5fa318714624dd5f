import { translate } from '@app/core/words';
import type { ProofKind } from '@app/records/verification';

/** The label of a picture of a document. "back" needs another translation key, because its own is that of the Back button. */
export function sideName({ photo }: ProofKind, place: number): string {
  const name = photo[place] === 'back' ? 'back-of-card' : photo[place];
  return translate(name) || translate('page-number', { page: place + 1 });
}

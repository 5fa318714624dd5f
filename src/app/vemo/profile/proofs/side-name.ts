import { translate } from '@app/core/words';
import type { ProofKind } from '@app/records/verification';

/** What stands over the place for a picture of a document. The word for the back of a card isn't that of the button. */
export function sideName({ photo }: ProofKind, place: number): string {
  const name = photo[place] === 'back' ? 'back-of-card' : photo[place];
  return translate(name) || translate('page-number', { page: place + 1 });
}

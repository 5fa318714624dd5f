import type { DirectorInvitation } from '@app/records/people';
import type { Tone } from '@app/ui/status.component';
import { toneOf } from '@app/ui/tone';

/** Who looks at the list of directors. */
export interface Reader {
  /** Directors outside India prove their identity on a hosted page, those in India in the app's own form. */
  isAbroad: boolean;
  userId?: string;
  /** Who can't be removed: the founder, and whoever stands for the business's own check. */
  kept: readonly (string | undefined)[];
}

export interface Standing {
  status: string;
  /** A key of the words. Abroad a check that is "Pending" still has to be done, in India the papers are there. */
  text: string;
  tone: Tone;
  isOwn: boolean;
  canBeReminded: boolean;
  canBeRemoved: boolean;
  /** What the reader has to do themselves. */
  ownStep?: 'start' | 'again';
}

/** How far a director is, and what the reader may do about it. */
export function standingOf({ toUser, invitedUserDetails: person }: DirectorInvitation, reader: Reader): Standing {
  const status = (reader.isAbroad ? person?.onfidoKycStatus : person?.user_kyc_status) ?? '';
  const isOwn = !!toUser && toUser === reader.userId;
  const waits = reader.isAbroad ? status === 'Pending' : !status;
  const ownStep = status === 'Pending' ? 'start' : status === 'Declined' ? 'again' : undefined;
  return {
    status,
    text: reader.isAbroad && status === 'Pending' ? 'identity-pending' : waits ? 'identity-check-missing' : status,
    tone: waits ? 'wait' : toneOf(status),
    isOwn,
    canBeReminded: waits && !isOwn,
    canBeRemoved: mayRemove(toUser, reader),
    ...(isOwn && reader.isAbroad && { ownStep }),
  };
}

/** Whether the reader may part with somebody: with those who have yet to join, and with every colleague who isn't kept. */
export const mayRemove = (toUser: string | undefined, { userId, kept }: Pick<Reader, 'userId' | 'kept'>): boolean =>
  !toUser || (toUser !== userId && !kept.includes(toUser));

/** Whether another director may be named: in India as many as the legal type allows, abroad as many as were declared. */
export function mayAdd(named: number, isAbroad: boolean, declared: number | undefined): boolean {
  return (!isAbroad && !named) || named < (declared ?? 0);
}

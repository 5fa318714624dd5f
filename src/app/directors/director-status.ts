import type { DirectorInvitation } from '@app/records/people';
import type { Tone } from '@app/ui/status.component';
import { toneOf } from '@app/ui/tone';

/** The user who views the list of directors. */
export interface Viewer {
  /** Directors outside India prove their identity on a hosted page, those in India in the app's own form. */
  isAbroad: boolean;
  userId?: string;
  /** The IDs of users who can't be removed: the founder, and the colleague who requested the business's own KYC. */
  irremovableIds: readonly (string | undefined)[];
}

export interface DirectorStatus {
  kycStatus: string;
  /** A translation key. "Pending" means abroad that the check has yet to be done, in India that the documents were submitted. */
  text: string;
  tone: Tone;
  isOwn: boolean;
  canBeReminded: boolean;
  canBeRemoved: boolean;
  /** What the user has to do about their own check. */
  ownStep?: 'start' | 'again';
}

/** The state of a director's identity check, and what the user can do about it. */
export function directorStatus({ toUser, invitedUserDetails: person }: DirectorInvitation, viewer: Viewer): DirectorStatus {
  const kycStatus = (viewer.isAbroad ? person?.onfidoKycStatus : person?.user_kyc_status) ?? '';
  const isOwn = !!toUser && toUser === viewer.userId;
  const waits = viewer.isAbroad ? kycStatus === 'Pending' : !kycStatus;
  let text = kycStatus;
  if (waits) text = viewer.isAbroad ? 'identity-pending' : 'identity-check-missing';
  const ownStep = kycStatus === 'Pending' ? 'start' : kycStatus === 'Declined' ? 'again' : undefined;
  return {
    kycStatus,
    text,
    tone: waits ? 'wait' : toneOf(kycStatus),
    isOwn,
    canBeReminded: waits && !isOwn,
    canBeRemoved: canRemove(toUser, viewer),
    ...(isOwn && viewer.isAbroad && { ownStep }),
  };
}

/** Whether the user may remove a director or an invited colleague. `toUser` is undefined until that person has joined. */
export const canRemove = (toUser: string | undefined, { userId, irremovableIds }: Pick<Viewer, 'userId' | 'irremovableIds'>): boolean =>
  !toUser || (toUser !== userId && !irremovableIds.includes(toUser));

/** Whether another director can be added: up to the declared number. In India the first one can always be added. */
export function canAdd(named: number, isAbroad: boolean, declared: number | undefined): boolean {
  return (!isAbroad && !named) || named < (declared ?? 0);
}

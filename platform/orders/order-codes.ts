import type { Call } from '../area';
import { type Purpose, sendCode, takeCode } from '../codes';
import { refuse } from '../world';

/** A code counts for one action on one order. It goes to the phone of whoever asks for it. */
const codeFor = (action: string, order: unknown): Purpose => `order: ${action} ${String(order ?? '')}`;
export function sendOrderCode({ caller }: Call, action: string, order?: unknown): void {
  // Whoever has joined by an invitation may not have named a phone yet.
  if (!caller.user.user_phone_number?.phone_number) refuse('We have no phone number of yours yet. Add it to get a code');
  sendCode(codeFor(action, order), caller.userId);
}
export const takeOrderCode = ({ caller }: Call, action: string, order: unknown, typed: unknown): void =>
  takeCode(codeFor(action, order), caller.userId, typed);

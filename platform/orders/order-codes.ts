import { type Purpose, sendCode, verifyCode } from '../codes';
import type { Call } from '../endpoint';
import { UNREADABLE } from '../read-input';
import { refuse } from '../world';

/** Sends a code to the user's phone, for this action on this order. */
const codePurpose = (action: string, order: unknown): Purpose => `order: ${action} ${String(order ?? '')}`;
export function sendOrderCode({ caller }: Call, action: string, order?: unknown): void {
  if (!caller.user.user_phone_number?.phone_number) refuse('We don’t have your phone number yet. Add it to get a code');
  sendCode(codePurpose(action, order), caller.userId);
}
export const verifyOrderCode = ({ caller }: Call, action: string, order: unknown, typed: unknown): void =>
  verifyCode(codePurpose(action, order), caller.userId, typeof typed === 'string' ? typed : refuse(UNREADABLE));

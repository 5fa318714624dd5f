import { storage } from './storage';

const session = (): string => `${storage.text('accessToken')} ${storage.record('organization')?._id ?? ''}`;

/**
 * Remembers who is signed in and for which business. What it returns tells later whether that still holds: the answer
 * to a question of an ended session, or of the business before, must change nothing.
 */
export function rememberSession(): () => boolean {
  const then = session();
  return () => session() === then;
}

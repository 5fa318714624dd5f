import { translate } from './words';

/** What servers write by themselves when nobody has given a reason. */
const NO_REASON =
  /^(internal server error|something went wrong|bad request|bad gateway|service unavailable|gateway time-?out|endpoint request timed out)$/i;
const text = (value: unknown): string => (typeof value === 'string' && !NO_REASON.test(value.trim()) ? value.trim() : '');
const record = (value: unknown): Record<string, unknown> => (value && typeof value === 'object' ? (value as Record<string, unknown>) : {});

/** What the app takes for a failure itself, by the status with which a server would tell it: 0 is a lost connection. */
export class Failure extends Error {
  constructor(
    readonly status: number,
    /** The answer that says why. */
    readonly error?: unknown,
  ) {
    super(`Failed with ${status}`);
  }
}

/** A connection that is gone, and what proxies answer once they no longer wait for the service behind them, which goes on. */
const NO_ANSWER: unknown[] = [0, 502, 504];
/** Nobody answered: what was asked for may have been done all the same. */
export const isDropped = (failure: unknown): boolean =>
  NO_ANSWER.includes(record(failure)['status']) || record(failure)['name'] === 'TimeoutError';

/** What was asked for will be refused again, unless it is changed. */
export const isRefused = (failure: unknown): boolean => Math.floor(Number(record(failure)['status']) / 100) === 4;

/** A code was refused for itself: nothing else was named as the reason. */
export const isCodeWrong = (failure: unknown): boolean =>
  isRefused(failure) && record(failure)['status'] !== 409 && /^$|\b(code|otp|pin|password)\b/i.test(reasonOf(failure));

/** What was asked for isn't there any more, so there is no use in asking again. */
export const isMissing = (failure: unknown): boolean => record(failure)['status'] === 404;

/** It isn't there for who asks; a session that ended or a line that is too busy would be another matter. */
export const isForbidden = (failure: unknown): boolean =>
  isRefused(failure) && ![401, 408, 429].includes(Number(record(failure)['status']));

/** What the server itself has said. Services put it into different members. */
function reasonOf(failure: unknown): string {
  const body = record(record(failure)['error']);
  const data = record(body['data']);
  return text(data['message']) || text(data['errorMessage']) || text(body['message']) || text(body['errorMessage']) || text(body['error']);
}

/**
 * What the server said of a failure, or that it could not be reached. The HTTP
 * client's own words ("Http failure response for …") are never shown. Sentences that are known come in the user's language.
 */
export function serverMessage(
  failure: unknown,
  fallback = isDropped(failure) ? 'The connection dropped. Nothing you have written is lost.' : 'Something went wrong',
): string {
  return translate(reasonOf(failure) || fallback);
}

/** The same for a tap in which nobody has written anything that could be lost. */
export const tapMessage = (failure: unknown): string =>
  serverMessage(failure, isDropped(failure) ? 'The connection dropped. If nothing has changed, try again.' : undefined);

/** The same where money was to move, and surely hasn't. */
export const moneyMessage = (failure: unknown): string => serverMessage(failure, 'no-money-moved');

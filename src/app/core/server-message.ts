import { translate } from './words';

/** The default messages of servers, which give no reason. */
const NO_REASON =
  /^(internal server error|something went wrong|bad request|bad gateway|service unavailable|gateway time-?out|endpoint request timed out)$/i;
const text = (value: unknown): string => (typeof value === 'string' && !NO_REASON.test(value.trim()) ? value.trim() : '');
const record = (value: unknown): Record<string, unknown> => (value && typeof value === 'object' ? (value as Record<string, unknown>) : {});

/** A failure that the app itself has found, with the HTTP status that a server would send for it. 0 is a lost connection. */
export class Failure extends Error {
  constructor(
    readonly status: number,
    /** The response body that contains the reason. */
    readonly error?: unknown,
  ) {
    super(`Failed with ${status}`);
  }
}

/** A lost connection, and the statuses that proxies send when they stop waiting for a service, which may still finish its work. */
const NO_ANSWER: unknown[] = [0, 502, 504];
/** Whether there was no response. The server may have carried out the request all the same. */
export const isDropped = (failure: unknown): boolean =>
  NO_ANSWER.includes(record(failure)['status']) || record(failure)['name'] === 'TimeoutError';

/** Whether the server refused the request (4xx). It will do so again unless the request changes. */
export const isRefused = (failure: unknown): boolean => Math.floor(Number(record(failure)['status']) / 100) === 4;

/** Whether a one-time code was refused because it is wrong, and not for another reason. */
export const isCodeWrong = (failure: unknown): boolean =>
  isRefused(failure) &&
  ![408, 409, 429].includes(Number(record(failure)['status'])) &&
  /^$|\b(code|otp|pin|password)\b/i.test(reasonOf(failure));

/** Whether the record doesn't exist any more, so that a retry is useless. */
export const isMissing = (failure: unknown): boolean => record(failure)['status'] === 404;

/** Whether the user may not see or do this. An expired session, a timeout and too many requests don't count, though they are 4xx, too. */
export const isRefusedForGood = (failure: unknown): boolean =>
  isRefused(failure) && ![401, 408, 429].includes(Number(record(failure)['status']));

/** The server's own message. Services put it into different members. */
function reasonOf(failure: unknown): string {
  const body = record(record(failure)['error']);
  const data = record(body['data']);
  return text(data['message']) || text(data['errorMessage']) || text(body['message']) || text(body['errorMessage']) || text(body['error']);
}

/**
 * The message for a failed request: the server's own, translated if the app knows it, or that the connection dropped. The
 * HTTP client's message ("Http failure response for …") is never shown.
 */
export function serverMessage(
  failure: unknown,
  fallback = isDropped(failure) ? 'The connection dropped. Nothing you have written is lost.' : 'Something went wrong',
): string {
  return translate(reasonOf(failure) || fallback);
}

/** Like `serverMessage`, for actions without typed text, where nothing written could be lost. */
export const tapMessage = (failure: unknown): string =>
  serverMessage(failure, isDropped(failure) ? 'The connection dropped. If nothing has changed, try again.' : undefined);

/** Like `serverMessage`, for a payment that has certainly not been made. */
export const notPaidMessage = (failure: unknown): string => serverMessage(failure, 'no-money-moved');

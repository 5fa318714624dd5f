import { afterAll, beforeAll, beforeEach } from 'vitest';
import { fullPath } from './area';
import { type Platform, startPlatform } from './server';

/** The platform of the tests, which begins anew before each of them. */
export let platform: Platform;
beforeAll(async () => (platform = await startPlatform({ quiet: true })));
beforeEach(() => platform.dev.reset());
afterAll(() => platform.close());

// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type Answer = any;
/** What the platform answers a call of this account. */
export const as = (account: string, call: string, body?: object): Promise<Answer> => platform.dev.asPartner(account, call, body);
/** The same request as often as it is called, as the app sends it again when its answer was lost. */
export function sender(account: string, call: string, sent: object) {
  const { accessToken, userRealmIdentifier: realm, systemUserId: user } = platform.dev.signIn(account);
  const { method, url } = fullPath(call);
  const address = platform.origin + url.replace(':realm', String(realm)).replace(':user', String(user));
  const headers = { authorization: `Bearer ${accessToken}`, 'idempotency-key': crypto.randomUUID(), 'content-type': 'application/json' };
  return () => fetch(address, { method: String(method), headers, body: JSON.stringify(sent) }).then(answer => answer.text());
}

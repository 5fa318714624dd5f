import { afterAll, beforeAll, beforeEach } from 'vitest';
import { type Platform, startPlatform } from './server';

/** The platform of a file of tests, which begins anew before each of them. */
export let platform: Platform;
beforeAll(async () => (platform = await startPlatform({ quiet: true })));
beforeEach(() => platform.dev.reset());
afterAll(() => platform.close());

// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type Answer = any;
/** What the platform answers a call of this account. */
export const as = (account: string, call: string, body?: object): Promise<Answer> => platform.dev.asPartner(account, call, body);

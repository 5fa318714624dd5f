import { connect } from 'node:net';
import { io } from 'socket.io-client';
import { describe, expect, it } from 'vitest';
import { startPlatform } from './server';
import { platform } from './test-platform';

const BELL = 'GET ACC/notification/get-notification-count';
const ask = (path: string, token?: string, headers = {}) =>
  fetch(platform.origin + path, { headers: { ...(token ? { authorization: `Bearer ${token}` } : {}), ...headers } });
const bell = () => platform.dev.sendAs<{ new_count: number }>('meena', BELL);

describe('sessions', () => {
  it('are required: without one, or after it has ended, the response is 401', async () => {
    const token = platform.dev.signIn('meena')['accessToken'];
    const path = '/accounts/notification/get-notification-count';
    expect((await ask(path, token)).status).toBe(200);
    expect((await ask(path)).status).toBe(401);
    // Partners can read each other's user numbers, so a token with another user's number must fail.
    expect((await ask(path, token.replace(/^\d+/, platform.dev.account('omar').user.registry_user_id))).status).toBe(401);
    platform.dev.endSession('meena');
    expect((await ask(path, token)).status).toBe(401);
    expect((await ask(path, platform.dev.signIn('meena')['accessToken'])).status).toBe(200);
    // Routes that are open to guests still work with an ended session.
    expect((await ask('/network/global/search?search=rice', token)).status).toBe(200);
  });

  it('apply to the business in use, if the user works for it', async () => {
    const { accessToken, userOrganizations } = platform.dev.signIn('groups');
    const [, second] = JSON.parse(userOrganizations) as { organization_id: { realm_identifier: string; organization_name: string } }[];
    const organizationFor = async (realm?: string) => {
      const answer = await ask('/network/sn-org-profile/org/get-user-data', accessToken, realm ? { 'x-realm-identifier': realm } : {});
      return answer.ok
        ? ((await answer.json()) as { organization: { organization_name: string } }).organization.organization_name
        : answer.status;
    };
    const { realm_identifier, organization_name } = second.organization_id;
    expect(await organizationFor(realm_identifier)).toBe(organization_name);
    expect(await organizationFor()).not.toBe(organization_name);
    expect(await organizationFor(platform.dev.account('meena').organization!.realm_identifier)).toBe(401);
  });

  it('are required for the live connection too', async () => {
    const connect = (token: string) =>
      new Promise<string>(done => {
        const socket = io(platform.origin, {
          path: '/chat-socket',
          transports: ['websocket'],
          query: { token },
          reconnection: false,
          forceNew: true,
        });
        const end = (how: string) => () => {
          socket.close();
          done(how);
        };
        socket.on('connect', end('open')).on('connect_error', end('refused'));
      });
    expect(await connect(platform.dev.signIn('omar')['accessToken'])).toBe('open');
    expect(await connect('nobody')).toBe('refused');
  });
});

describe('controls', () => {
  it('manipulate the next response, and only that', async () => {
    platform.dev.failNext(BELL, 'Out of order');
    await expect(bell()).rejects.toThrow('500 Out of order');
    expect((await bell()).new_count).toBe(4);
    platform.dev.next('GET ACC/countries', { empty: true, delay: 50 });
    const began = Date.now();
    expect(await (await ask('/accounts/countries')).json()).toEqual({ data: [], count: 0 });
    expect(Date.now() - began).toBeGreaterThanOrEqual(50);
  });

  it('can name one value of a route’s parameter, and refuse routes that do not exist', async () => {
    platform.dev.failNext('GET ACC/global/master-lists/incoterm');
    expect((await ask('/accounts/global/master-lists/unit')).status).toBe(200);
    expect((await ask('/accounts/global/master-lists/incoterm')).status).toBe(500);
    expect(() => platform.dev.failNext('GET ACC/nothing')).toThrow('No such call');
  });

  it('list requests without a route', async () => {
    expect((await ask('/accounts/nothing')).status).toBe(404);
    expect(platform.unhandledRequests).toEqual(['GET /accounts/nothing']);
  });
});

it('closes at once, even while a browser holds a spare connection', async () => {
  const other = await startPlatform({ quiet: true });
  const ahead = connect(Number(new URL(other.origin).port), 'localhost');
  await new Promise(done => ahead.once('connect', done));
  const ended = new Promise(done => ahead.once('close', done));
  ahead.on('error', () => undefined).resume();
  await other.close();
  await ended;
});

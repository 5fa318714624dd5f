import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { bases } from '@app/core/back-end';
import { storage } from '@app/core/storage';
import { MatrixService } from './matrix.service';

const tokenAddress = `${bases.tradeBaseUrl}/user/save-user-token`;
let asked: string[];

beforeEach(() => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  storage.setText('accessToken', 'one');
  storage.setText('realmIdentifier', '77');
  storage.setText('systemUserId', '501');
  asked = [];
  vi.stubGlobal('fetch', (url: URL, options: RequestInit) => {
    asked.push(new Headers(options.headers).get('Authorization') ?? '');
    const isNews = /sync\?.*since=/.test(String(url));
    const room = { timeline: { events: [] }, unread_notifications: { notification_count: 3 } };
    const rooms = { join: { '!manager:local': room } };
    const answer = { next_batch: 's1', rooms };
    // The second request stays pending, like a long poll without news.
    return isNews ? new Promise(() => undefined) : Promise.resolve(Response.json(answer));
  });
});
afterEach(() => TestBed.inject(MatrixService).client?.stop());

it('fetches one token for simultaneous calls and starts the client with it', async () => {
  const matrix = TestBed.inject(MatrixService);
  const setups = [matrix.getInitialSetup(), matrix.getInitialSetup()];
  const exchange = TestBed.inject(HttpTestingController).expectOne(tokenAddress);
  expect(exchange.request.body).toMatchObject({ organizationId: '77', systemUserId: '501' });
  exchange.flush({ token: 'secret', mUserId: '@asha:zoltra' });
  expect(await Promise.all(setups)).toEqual([true, true]);
  const { client } = matrix;
  await vi.waitFor(() => expect(matrix.unreadCount('!manager:local')).toBe(3));
  expect(new Set(asked)).toEqual(new Set(['Bearer secret']));
  expect([matrix.unreadCount('!manager:local'), matrix.unreadCount('!other:local')]).toEqual([3, undefined]);

  expect(await matrix.getInitialSetup()).toBe(true);
  expect(matrix.client).toBe(client);
  storage.setText('matrixToken', 'another user');
  expect(await matrix.getInitialSetup()).toBe(true);
  expect(matrix.client).not.toBe(client);
  client?.stop();
});

it('returns false if the token request is refused or the user logs out meanwhile', async () => {
  const matrix = TestBed.inject(MatrixService);
  const refused = matrix.getInitialSetup();
  TestBed.inject(HttpTestingController).expectOne(tokenAddress).flush({}, { status: 400, statusText: 'No' });
  expect(await refused).toBe(false);

  const late = matrix.getInitialSetup();
  storage.remove('accessToken');
  TestBed.inject(HttpTestingController).expectOne(tokenAddress).flush({ token: 'secret', mUserId: '@asha:zoltra' });
  expect(await late).toBe(false);
  expect(storage.has('matrixToken')).toBe(false);
});

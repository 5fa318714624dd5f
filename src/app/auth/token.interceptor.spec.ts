import { HttpClient, provideHttpClient, withInterceptorsFromDi } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { environment } from '@env';
import { bases } from '@app/core/back-end';
import { storage } from '@app/core/storage';
import { tokenInterceptorProvider } from './token.interceptor';

const navigateForward = vi.fn();
const profile = `${bases.social_network_base_url}/sn-org-profile/p1`;

beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(withInterceptorsFromDi()),
      provideHttpClientTesting(),
      tokenInterceptorProvider,
      { provide: NavController, useValue: { navigateForward } },
    ],
  });
  storage.setText('accessToken', 'one');
});

function send(url: string, headers?: Record<string, string>) {
  TestBed.inject(HttpClient)
    .get(url, { headers })
    .subscribe({ error: () => undefined });
  return TestBed.inject(HttpTestingController).expectOne(url);
}
const refuse = (call: ReturnType<typeof send>, status = 401) => call.flush({ message: 'No' }, { status, statusText: 'No' });

describe('The session is sent', () => {
  it.each([
    ['to the platform', profile, 'Bearer one'],
    ['to the wallet', `${bases.payment_van_base_url}/77/501/balances`, 'Bearer one'],
    ['not to an address that only begins alike', `${bases.social_network_base_url}-mirror/p1`, null],
    ['not to hosted texts', `${environment.voriz_base_url}/zoltra-language-xtnwq/endpoint/wordslist`, null],
    ['not to the event stream', environment.eventSdkBaseUrl, null],
    ['not to the payment gateway', `${environment.razorpay_success_base_url}/tqpay/api/v1/bnpl`, null],
    ['not to stored files', 'https://files.example/a.pdf', null],
  ])('%s', (_, url, expected) => {
    storage.setText('organizationInUse', '78');
    const { headers } = send(url).request;
    expect(headers.get('Authorization')).toBe(expected);
    expect(headers.get('x-realm-identifier')).toBe(expected && '78');
  });

  it.each([
    ['without a business while the user has none', {}, null],
    [
      'for the business that the pages show, whatever its user has opened on another phone',
      { organization: '{"realm_identifier":"78"}' },
      '78',
    ],
    ['for none before the user has chosen one', { organization: '{"realm_identifier":"78"}', userSelectedOrganization: 'false' }, null],
  ])('%s', (_, stored, expected) => {
    for (const [key, value] of Object.entries(stored)) localStorage.setItem(key, value);
    expect(send(profile).request.headers.get('x-realm-identifier')).toBe(expected);
  });

  it('never in place of credentials that the request already has', () => {
    const call = send(profile, { Authorization: 'Basic abc' });
    expect(call.request.headers.get('Authorization')).toBe('Basic abc');
    refuse(call);
    expect(storage.text('accessToken')).toBe('one');
  });
});

describe('The session ends', () => {
  it('once, however many requests are refused', () => {
    storage.setText('locationStatus', 'asked');
    storage.setText('languageCode', 'hi');
    const calls = [send(profile), send(`${bases.omsBaseUrl}/order`)];
    calls.forEach(call => refuse(call));
    expect(storage.has('accessToken') || storage.has('locationStatus')).toBe(false);
    expect(storage.text('languageCode')).toBe('hi');
    expect(navigateForward.mock.calls).toEqual([['/landing']]);
  });

  it.each([
    ['not after an error other than 401', () => refuse(send(profile), 403)],
    ['not when a service outside the platform returns 401', () => refuse(send('https://files.example/a.pdf'))],
    [
      'not when the refused session was an older one',
      () => {
        const call = send(profile);
        storage.setText('accessToken', 'two');
        refuse(call);
      },
    ],
  ])('%s', (_, refusal) => {
    refusal();
    expect(storage.has('accessToken')).toBe(true);
    expect(navigateForward).not.toHaveBeenCalled();
  });

  it('never for a guest', () => {
    storage.remove('accessToken');
    storage.setText('userMode', 'Guest');
    refuse(send(profile));
    expect(storage.text('userMode')).toBe('Guest');
  });
});

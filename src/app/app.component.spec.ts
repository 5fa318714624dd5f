import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { Capacitor } from '@capacitor/core';
import { NavController } from '@ionic/angular/nav-controller';
import { defer, NEVER, of, Subject, throwError } from 'rxjs';
import { AuthService } from '@app/auth/auth.service';
import { INDIA } from '@app/core/ids';
import { Overlays } from '@app/core/overlays';
import { QuietPreloading } from '@app/core/quiet-preloading';
import { AppLife } from '@app/device/app-life';
import { DeepLinks } from '@app/device/deep-links';
import { Network } from '@app/device/network';
import { PhoneInfo } from '@app/device/phone';
import { StatusBar } from '@app/device/status-bar';
import { UsageStatistics } from '@app/device/usage-statistics';
import type { AppVersion } from '@app/records/app';
import type { Word } from '@app/records/lists';
import { ChatService } from '@app/services/chat.service';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { UtilService } from '@app/services/util.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { WebService } from '@app/services/web.service';
import { AppComponent } from './app.component';

const words: Word[] = [{ word: 'home', variants: [{ language: 'en', value: 'Home' }] }];
const records = { organization: `{"_id":"o1","organization_country":{"_id":"${INDIA}"}}`, 'sn-org-profile': '{"_id":"p1"}' };

describe('the start of the app', () => {
  /** Everything that happened, in order. */
  let done: string[];
  let wordsList: Subject<Word[]>;
  let version: Partial<AppVersion>;
  const lost = new Subject<void>();
  const resumed = new Subject<void>();
  const note = (what: string) => () => void done.push(what);

  const start = () => {
    const router = {
      events: NEVER,
      navigated: true,
      setUpLocationChangeListener: () => undefined,
      navigateByUrl: (url: string) => (done.push(`opens ${url}`), Promise.resolve(true)),
    };
    TestBed.configureTestingModule({
      imports: [AppComponent],
      providers: [
        { provide: AuthService, useValue: { hasToken: () => !!localStorage.getItem('accessToken') } },
        { provide: ChatService, useValue: { enableSocketConnection: note('chat'), closeSocketConnection: note('chat closed') } },
        { provide: StatusBar, useValue: { setColour: note('bar') } },
        { provide: UtilService, useValue: { getUserData: note('refresh') } },
        {
          provide: VorizApiService,
          useValue: { getTranslate: () => wordsList, vorizZoltraService: () => of({ value: { url: 'terms' } }) },
        },
        { provide: WebService, useValue: { getAppVersion: (body: object) => (done.push(JSON.stringify(body)), of(version)) } },
        {
          provide: PhoneInfo,
          useValue: { version: async () => '1.2.0', describe: async () => ({ name: 'P', platform: 'Android', id: 'd' }) },
        },
        { provide: AwsEventService, useValue: { triggerTraderEvent: note('report') } },
        {
          provide: Overlays,
          useValue: {
            notLoaded: NEVER,
            dialog: (key: string, data: string) => done.push(`${key} ${data}`),
            modal: (key: string) => done.push(`modal ${key}`),
          },
        },
        { provide: NavController, useValue: { navigateRoot: (url: string) => done.push(`root ${url}`) } },
        { provide: Router, useValue: router },
        { provide: Network, useValue: { lost } },
        { provide: AppLife, useValue: { resumed, hideSplash: note('splash hidden'), onBack: () => () => undefined } },
        { provide: DeepLinks, useValue: { opened: () => (done.push('links'), NEVER) } },
        { provide: UsageStatistics, useValue: { count: () => undefined, record: async () => 'started' } },
        { provide: QuietPreloading, useValue: { start: note('preloading') } },
      ],
    }).overrideTemplate(AppComponent, '');
    const app = TestBed.createComponent(AppComponent);
    app.detectChanges();
    return app;
  };

  beforeEach(() => {
    vi.useFakeTimers();
    vi.spyOn(console, 'log').mockImplementation(() => undefined);
    done = [];
    wordsList = new Subject();
    version = { available_version_no: '1.2.0', is_mandatory: true, update_location: 'https://store.example' };
  });

  it('shows the first page at once, and the hosted words when they come', async () => {
    const app = start();
    await vi.advanceTimersByTimeAsync(0);
    expect(done).toEqual(['bar', 'opens /landing', 'links']);
    expect(localStorage.getItem('userMode')).toBe('Direct');

    expect(app.componentInstance.isStarting()).toBe(true);
    app.componentInstance.pageShown();
    await vi.advanceTimersByTimeAsync(0);
    expect(app.componentInstance.isStarting()).toBe(false);
    expect(done.at(-1)).toBe('splash hidden');

    wordsList.next(words);
    expect(localStorage.getItem('languageJSON')).toBe(JSON.stringify(words));
    expect(localStorage.getItem('tncUrl')).toBe('terms');
  });

  it('hides the start screen after a while even without a page, and requests the words again after a failure', async () => {
    let asked = 0;
    wordsList = defer(() => (++asked < 3 ? throwError(() => new Error()) : of(words))) as never;
    const app = start();
    await vi.advanceTimersByTimeAsync(2500);
    expect(app.componentInstance.isStarting()).toBe(false);
    expect(localStorage.getItem('languageJSON')).toBeNull();
    await vi.advanceTimersByTimeAsync(60_000);
    expect(localStorage.getItem('languageJSON')).toBe(JSON.stringify(words));
  });

  it('connects the chat of a signed-in user first, and refreshes the user once the page shows and on each return', async () => {
    for (const [key, value] of Object.entries({ ...records, accessToken: 't', languageJSON: '[]', userMode: 'Guest' }))
      localStorage.setItem(key, value);
    const app = start();
    await vi.advanceTimersByTimeAsync(0);
    expect(done.slice(0, 3)).toEqual(['chat', 'bar', 'opens /tabs/home']);
    expect(done).not.toContain('refresh');
    expect(localStorage.getItem('userMode')).toBe('Guest');
    expect(app.componentInstance.isIndiaOrg()).toBe(true);
    app.componentInstance.pageShown();
    await vi.advanceTimersByTimeAsync(0);
    expect(done).toContain('refresh');

    done = [];
    resumed.next();
    await vi.advanceTimersByTimeAsync(0);
    localStorage.removeItem('sn-org-profile');
    resumed.next();
    await vi.advanceTimersByTimeAsync(0);
    lost.next();
    expect(done).toEqual(['refresh', 'modal NoInternetPage']);
    app.destroy();
    expect(done.at(-1)).toBe('chat closed');
    resumed.next();
    expect(done.at(-1)).toBe('chat closed');
  });

  it.each([
    ['must be replaced', { available_version_no: '1.1.0' }, true],
    ['may be replaced', { available_version_no: '1.3.0', is_mandatory: false }, false],
    ['is the newest', {}, false],
  ])('requires an update only if it is mandatory: the installed build %s', async (_, offered, asks) => {
    vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true);
    localStorage.setItem('languageJSON', '[]');
    Object.assign(version, offered);
    start();
    await vi.advanceTimersByTimeAsync(0);
    expect(done).toContain('{"device":"mobile","os":"Android","version":"1.2.0"}');
    expect(['appVersion', 'deviceName', 'platform', 'deviceId'].map(key => localStorage.getItem(key))).toEqual([
      '1.2.0',
      'P',
      'Android',
      'd',
    ]);
    expect(done.includes('AppVersionUpdatePopupComponent https://store.example')).toBe(asks);
    expect(done.includes('report')).toBe(asks);
  });
});

import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { Network } from '@app/device/network';
import { NoInternetPage } from './no-internet.page';

describe('the lost network', () => {
  let ways: string[];
  let network: Network;
  let isOnline = true;
  const goes = (online: boolean, type?: string) => {
    isOnline = online;
    vi.stubGlobal('navigator', { onLine: online, connection: type && { type } });
    window.dispatchEvent(new Event(online ? 'online' : 'offline'));
  };

  beforeEach(() => {
    vi.useFakeTimers();
    ways = [];
    TestBed.configureTestingModule({
      imports: [NoInternetPage],
      providers: [{ provide: NavController, useValue: { navigateRoot: (url: string) => ways.push(url) } }],
    }).overrideTemplate(NoInternetPage, '');
    network = TestBed.inject(Network);
  });
  afterEach(() => {
    if (!isOnline) goes(true);
    vi.useRealTimers();
    vi.unstubAllGlobals();
  });

  it('counts only when it stays away', () => {
    let losses = 0;
    const watch = network.lost.subscribe(() => losses++);
    goes(false);
    vi.advanceTimersByTime(2900);
    goes(true);
    vi.advanceTimersByTime(5000);
    expect(losses).toBe(0);
    goes(false);
    vi.advanceTimersByTime(2000);
    goes(false); // Phones tell the same state again.
    vi.advanceTimersByTime(1000);
    expect(losses).toBe(1);
    watch.unsubscribe();
  });

  it('leads home when it returns, on Wi-Fi once more a moment later', () => {
    const { componentInstance: page } = TestBed.createComponent(NoInternetPage);
    goes(false);
    page.ionViewWillEnter();
    goes(true, 'cellular');
    vi.advanceTimersByTime(1000);
    expect(ways).toEqual(['/tabs/home']);
    goes(true, 'wifi');
    vi.advanceTimersByTime(300);
    expect(ways).toHaveLength(3);

    page.ionViewWillLeave();
    goes(true, 'wifi');
    vi.advanceTimersByTime(1000);
    expect(ways).toHaveLength(3);
  });

  it('leads home at once when it is there already', async () => {
    TestBed.createComponent(NoInternetPage).componentInstance.ionViewWillEnter();
    await vi.advanceTimersByTimeAsync(0);
    expect(ways).toEqual(['/tabs/home']);
  });

  it('can be asked for, and says so when it is still away', async () => {
    const { componentInstance: page } = TestBed.createComponent(NoInternetPage);
    goes(false);
    page.ionViewWillEnter();
    await page.tryAgain();
    expect([page.isStillOffline, ways]).toEqual([true, []]);
    vi.stubGlobal('navigator', { onLine: true }); // It came back without a word.
    await page.tryAgain();
    expect([page.isStillOffline, ways]).toEqual([false, ['/tabs/home']]);
  });
});

import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { Network } from '@app/device/network';
import { NoInternetPage } from './no-internet.page';

describe('the lost network', () => {
  let closeCount: number;
  let network: Network;
  const setOnline = (online: boolean) => {
    vi.stubGlobal('navigator', { onLine: online });
    window.dispatchEvent(new Event(online ? 'online' : 'offline'));
  };

  beforeEach(() => {
    vi.useFakeTimers();
    closeCount = 0;
    TestBed.configureTestingModule({
      imports: [NoInternetPage],
      providers: [{ provide: NavController, useValue: { pop: async () => !!++closeCount } }],
    }).overrideTemplate(NoInternetPage, '');
    network = TestBed.inject(Network);
  });

  it('is reported only if it lasts', () => {
    let losses = 0;
    const watch = network.lost.subscribe(() => losses++);
    setOnline(false);
    vi.advanceTimersByTime(2900);
    setOnline(true);
    vi.advanceTimersByTime(5000);
    expect(losses).toBe(0);
    setOnline(false);
    vi.advanceTimersByTime(2000);
    setOnline(false); // Phones may report the same state again.
    vi.advanceTimersByTime(1000);
    expect(losses).toBe(1);
    watch.unsubscribe();
  });

  it('closes the page when it ends, even if that was before the page opened', async () => {
    setOnline(false);
    const { componentInstance: page } = TestBed.createComponent(NoInternetPage);
    page.ionViewWillEnter();
    await vi.advanceTimersByTimeAsync(0);
    expect(closeCount).toBe(0);
    setOnline(true);
    expect(closeCount).toBe(1);
    TestBed.createComponent(NoInternetPage).componentInstance.ionViewWillEnter();
    await vi.advanceTimersByTimeAsync(0);
    expect(closeCount).toBe(2);
  });

  it('can be checked with a button, which says if there is still no connection', async () => {
    const { componentInstance: page } = TestBed.createComponent(NoInternetPage);
    setOnline(false);
    await page.tryAgain();
    expect([page.isStillOffline(), closeCount]).toEqual([true, 0]);
    vi.stubGlobal('navigator', { onLine: true }); // The network came back without an event.
    await page.tryAgain();
    expect([page.isStillOffline(), closeCount]).toEqual([false, 1]);
  });
});

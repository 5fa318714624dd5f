import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { Network } from '@app/device/network';
import { NoInternetPage } from './no-internet.page';

describe('the lost network', () => {
  let ways: number;
  let network: Network;
  const goes = (online: boolean) => {
    vi.stubGlobal('navigator', { onLine: online });
    window.dispatchEvent(new Event(online ? 'online' : 'offline'));
  };

  beforeEach(() => {
    vi.useFakeTimers();
    ways = 0;
    TestBed.configureTestingModule({
      imports: [NoInternetPage],
      providers: [{ provide: NavController, useValue: { pop: async () => !!++ways } }],
    }).overrideTemplate(NoInternetPage, '');
    network = TestBed.inject(Network);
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

  it('ends this page when it returns, also before the page was there to hear of it', async () => {
    goes(false);
    const { componentInstance: page } = TestBed.createComponent(NoInternetPage);
    page.ionViewWillEnter();
    await vi.advanceTimersByTimeAsync(0);
    expect(ways).toBe(0);
    goes(true);
    expect(ways).toBe(1);
    TestBed.createComponent(NoInternetPage).componentInstance.ionViewWillEnter();
    await vi.advanceTimersByTimeAsync(0);
    expect(ways).toBe(2);
  });

  it('can be asked for, and says so when it is still away', async () => {
    const { componentInstance: page } = TestBed.createComponent(NoInternetPage);
    goes(false);
    await page.tryAgain();
    expect([page.isStillOffline(), ways]).toEqual([true, 0]);
    vi.stubGlobal('navigator', { onLine: true }); // It came back without a word.
    await page.tryAgain();
    expect([page.isStillOffline(), ways]).toEqual([false, 1]);
  });
});

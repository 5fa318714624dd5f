import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting, type TestRequest } from '@angular/common/http/testing';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { Overlays } from '@app/core/overlays';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { UtilService } from '@app/services/util.service';
import { CountryListPage } from './country-list.page';

const country = (_id: string, country_name: string, country_code: string) => ({ _id, country_name, country_code });
const INDIA = country('1', 'India', 'IN');
const BRAZIL = country('2', 'Brazil', 'BR');
const REUNION = country('3', 'Réunion', 'RE');

describe('country picker', () => {
  const overlays = { close: vi.fn() };
  const events = { triggerTraderEvent: vi.fn() };
  let fixture: ComponentFixture<CountryListPage>;
  let page: HTMLElement;
  let http: HttpTestingController;

  beforeEach(() => {
    vi.useFakeTimers();
    vi.stubGlobal('IntersectionObserver', class { observe() {} unobserve() {} disconnect() {} }); // prettier-ignore
    TestBed.configureTestingModule({
      imports: [CountryListPage],
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: Overlays, useValue: overlays },
        { provide: AwsEventService, useValue: events },
        { provide: UtilService, useValue: {} },
      ],
    });
    http = TestBed.inject(HttpTestingController);
    fixture = TestBed.createComponent(CountryListPage);
    page = fixture.nativeElement as HTMLElement;
    fixture.detectChanges();
  });

  const asked = (search: string): TestRequest =>
    http.expectOne(r => r.url.includes('/countries?') && new URL(r.url).searchParams.get('search') === search);
  const draw = () => fixture.detectChanges();
  const rows = () => [...page.querySelectorAll('[role=option]')].map(row => row.textContent.trim());
  const answer = (request: TestRequest, ...data: unknown[]) => {
    request.flush({ data, count: data.length });
    draw();
  };
  const type = (text: string) => {
    const input = page.querySelector('input')!;
    input.value = text;
    input.dispatchEvent(new Event('input'));
    draw();
  };

  it('returns the tapped country, or nothing if it is closed', () => {
    answer(asked(''), INDIA, BRAZIL);
    page.querySelectorAll<HTMLElement>('[role=option]')[1].click();
    expect(overlays.close).toHaveBeenLastCalledWith(BRAZIL);
    page.querySelector<HTMLElement>('header button')!.click();
    expect(overlays.close).toHaveBeenLastCalledWith();
    expect(events.triggerTraderEvent.mock.calls.map(([type, details]) => [type, details.buttonName ?? details.userAction])).toEqual([
      ['Seller_prices_action', 'Brazil'],
      ['Pop_up_action', 'Tap on Close'],
    ]);
  });

  it('searches once, a second after the last key, and keeps the rows until then', () => {
    answer(asked(''), INDIA, BRAZIL);
    for (const text of ['r', 're', 'REU ']) {
      type(text);
      vi.advanceTimersByTime(900);
    }
    expect(rows()).toEqual(['India', 'Brazil']);
    vi.advanceTimersByTime(100);
    draw();
    expect(page.querySelector('.sk')).not.toBeNull();
    answer(asked('REU '), REUNION);
    expect(page.querySelector('mark')!.textContent).toBe('Réu');
  });

  it('cancels the request of an outdated search', () => {
    const first = asked('');
    type('br');
    vi.advanceTimersByTime(1000);
    expect(first.cancelled).toBe(true);
    answer(asked('br'), BRAZIL);
    expect(rows()).toEqual(['Brazil']);
  });

  it('cancels the request for the next page when a search begins', () => {
    asked('').flush({ data: [INDIA], count: 700 });
    fixture.componentInstance.countryList.loadMore();
    const late = asked('');
    type('br');
    expect(late.cancelled).toBe(true);
    vi.advanceTimersByTime(1000);
    answer(asked('br'), BRAZIL);
    expect(rows()).toEqual(['Brazil']);
  });

  it('says when nothing was found, and offers all countries again', () => {
    answer(asked(''), INDIA);
    type('xx');
    vi.advanceTimersByTime(1000);
    answer(asked('xx'));
    expect(page.querySelector('h2')!.textContent).toBe('Nothing found');
    page.querySelector<HTMLElement>('.none button')!.click();
    vi.advanceTimersByTime(1000);
    answer(asked(''), INDIA, BRAZIL);
    expect(rows()).toEqual(['India', 'Brazil']);
  });

  it('says when the list did not load, and tries again', () => {
    asked('').flush({ message: 'Closed for repairs' }, { status: 503, statusText: 'Unavailable' });
    draw();
    expect(page.querySelector('app-error p')!.textContent).toBe('Closed for repairs');
    page.querySelector<HTMLElement>('app-error button')!.click();
    answer(asked(''), INDIA);
    expect(rows()).toEqual(['India']);
  });
});

import { HttpTestingController, type TestRequest } from '@angular/common/http/testing';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { UtilService } from '@app/services/util.service';
import { sessionProviders, storeMember } from '../../../../test-session';
import { CurrencyConvertListPage } from './currency-convert-list.page';

describe('currency converter', () => {
  let fixture: ComponentFixture<CurrencyConvertListPage>;
  let http: HttpTestingController;
  const page = () => fixture.nativeElement as HTMLElement;

  beforeEach(() => {
    storeMember();
    TestBed.configureTestingModule({
      imports: [CurrencyConvertListPage],
      providers: [...sessionProviders(), { provide: UtilService, useValue: { presentToast: vi.fn() } }],
    });
    http = TestBed.inject(HttpTestingController);
    fixture = TestBed.createComponent(CurrencyConvertListPage);
    fixture.detectChanges();
    http.expectOne(r => r.url.endsWith('/currency-conversions')).flush({ data: [] });
  });

  const conversions = () => http.match(r => /\/currency-conversions\/[^?]+\?search=/.test(r.url));
  const queriesOf = (requests: TestRequest[]) => requests.map(r => /conversions\/(.*)/.exec(r.request.url)![1]);
  const answer = (request: TestRequest, converted_amount: number) => {
    const usd = { _id: 'usd', currency_code: 'USD', currency_name: 'US Dollar', converted_amount };
    request.flush({ counter_currency_list: [usd], pinned_currency: [] });
    fixture.detectChanges();
  };
  const type = (field: 'amount' | 'search', ...values: string[]) => {
    const input = page().querySelector<HTMLInputElement>(`app-${field}-field input`)!;
    for (const value of values) {
      input.value = value;
      input.dispatchEvent(new Event('input'));
    }
    fixture.detectChanges();
  };

  it('shows the result for the last amount, whichever response arrives last', () => {
    answer(conversions()[0], 0.01);
    type('amount', '2', '2,5', '1.234,50');
    const [first, second, last] = conversions();
    expect(queriesOf([first, second, last])).toEqual(['2?search=', '2.5?search=', '1234.5?search=']);
    expect([first.cancelled, second.cancelled]).toEqual([true, true]);
    answer(last, 2.86);
    expect(page().querySelector('.worth')!.textContent).toContain('2.86');
  });

  it('requests nothing for an invalid amount, and searches with the last valid one', () => {
    answer(conversions()[0], 0.01);
    type('amount', '40');
    answer(conversions()[0], 0.46);
    type('amount', '0', ',', '');
    expect(conversions()).toEqual([]);
    // A value of the previous amount would look like the result for this one.
    expect(page().querySelector('.worth')!.textContent).not.toContain('0.46');
    type('search', 'do');
    expect(page().querySelector('.worth')).toBeNull();
    expect(queriesOf(conversions())).toEqual(['40?search=do']);
  });
});

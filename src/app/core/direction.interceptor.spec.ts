import { HttpClient, provideHttpClient, withInterceptors } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { directionInterceptor } from './direction.interceptor';

it('removes only direction overrides from a response', () => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(withInterceptors([directionInterceptor])), provideHttpClientTesting()] });
  let got: unknown;
  TestBed.inject(HttpClient)
    .get('/orders')
    .subscribe(answer => (got = answer));
  const arabic = '\u202Bشركة\u202C\u200F';
  const answer = { orders: [{ seller: 'Kaveri\u202E', city: arabic, total: 5, note: null }] };
  TestBed.inject(HttpTestingController).expectOne('/orders').flush(answer);
  expect(got).toEqual({ orders: [{ seller: 'Kaveri', city: arabic, total: 5, note: null }] });
});

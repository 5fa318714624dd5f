import { HttpClient, provideHttpClient, withInterceptors } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { paceInterceptor, silent } from './pace.interceptor';

it('waits for the first answer, and is as patient as the slowest of the latest ones asks for', () => {
  vi.useFakeTimers();
  TestBed.configureTestingModule({ providers: [provideHttpClient(withInterceptors([paceInterceptor])), provideHttpClientTesting()] });
  const answerAfter = (ms: number) => {
    TestBed.inject(HttpClient).get('/list').subscribe();
    vi.advanceTimersByTime(ms);
    TestBed.inject(HttpTestingController).expectOne('/list').flush([]);
  };
  const late = vi.fn();
  silent(1000).subscribe(late);
  answerAfter(3000);
  answerAfter(100);
  vi.advanceTimersByTime(7000);
  expect(late).not.toHaveBeenCalled();
  vi.advanceTimersByTime(2000);
  expect(late).toHaveBeenCalledOnce();
});

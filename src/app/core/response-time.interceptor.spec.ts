import { HttpClient, provideHttpClient, withInterceptors } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { responseTimeInterceptor, whenOverdue } from './response-time.interceptor';

it('counts a response as overdue only after a first one, and later if a recent one was slow', () => {
  vi.useFakeTimers();
  TestBed.configureTestingModule({
    providers: [provideHttpClient(withInterceptors([responseTimeInterceptor])), provideHttpClientTesting()],
  });
  const answerAfter = (ms: number) => {
    TestBed.inject(HttpClient).get('/list').subscribe();
    vi.advanceTimersByTime(ms);
    TestBed.inject(HttpTestingController).expectOne('/list').flush([]);
  };
  const late = vi.fn();
  whenOverdue(1000).subscribe(late);
  answerAfter(3000);
  answerAfter(100);
  // Due after 4 × 95 % of 3000 ms, which is 11.4 s after the start.
  vi.advanceTimersByTime(7000);
  expect(late).not.toHaveBeenCalled();
  vi.advanceTimersByTime(2000);
  expect(late).toHaveBeenCalledOnce();
});

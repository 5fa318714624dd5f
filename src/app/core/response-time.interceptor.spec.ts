import { HttpClient, provideHttpClient, withInterceptors } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { responseTimeInterceptor, whenOverdue } from './response-time.interceptor';

it('waits for a first response, and longer if a recent response was slow', () => {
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
  vi.advanceTimersByTime(7000);
  expect(late).not.toHaveBeenCalled();
  vi.advanceTimersByTime(2000);
  expect(late).toHaveBeenCalledOnce();
});

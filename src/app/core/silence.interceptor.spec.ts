import { HttpClient, provideHttpClient, withInterceptors } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { silenceInterceptor } from './silence.interceptor';

it('gives up a read that is never answered, but nothing that was sent', () => {
  vi.useFakeTimers();
  TestBed.configureTestingModule({
    providers: [provideHttpClient(withInterceptors([silenceInterceptor])), provideHttpClientTesting()],
  });
  const http = TestBed.inject(HttpClient);
  const failed: unknown[] = [];
  const error = ({ status, url }: { status: number; url: string }) => failed.push([status, url]);
  http.get('/list').subscribe({ error });
  http.get('/file', { responseType: 'blob' }).subscribe({ error });
  http.post('/order', {}).subscribe({ error });
  vi.advanceTimersByTime(29_000);
  expect(failed).toEqual([]);
  vi.advanceTimersByTime(60_000);
  expect(failed).toEqual([[0, '/list']]);
  vi.useRealTimers();
});

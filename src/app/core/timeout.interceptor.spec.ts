import { HttpClient, provideHttpClient, withInterceptors } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { timeoutInterceptor } from './timeout.interceptor';

it('fails without a response after a timeout that grows with the size of the request, but never for a download', () => {
  vi.useFakeTimers();
  TestBed.configureTestingModule({
    providers: [provideHttpClient(withInterceptors([timeoutInterceptor])), provideHttpClientTesting()],
  });
  const http = TestBed.inject(HttpClient);
  const failed: unknown[] = [];
  const error = ({ status, url }: { status: number; url: string }) => failed.push([status, url]);
  http.get('/list').subscribe({ error });
  http.get('/file', { responseType: 'blob' }).subscribe({ error });
  http.delete('/order').subscribe({ error });
  const picture = new FormData();
  picture.set('file', new Blob([new Uint8Array(1_000_000)]));
  http.post('/picture', picture).subscribe({ error });
  vi.advanceTimersByTime(29_000);
  expect(failed).toEqual([]);
  vi.advanceTimersByTime(2_000);
  expect(failed).toEqual([
    [0, '/list'],
    [0, '/order'],
  ]);
  vi.advanceTimersByTime(60_000);
  expect(failed.slice(2)).toEqual([[0, '/picture']]);
});

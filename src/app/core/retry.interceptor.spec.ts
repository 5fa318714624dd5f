import { HttpClient, provideHttpClient, withInterceptors } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { bases } from './back-end';
import { retryInterceptor } from './retry.interceptor';

const wish = `${bases.baseurl}/feature-requests`;
let heard: unknown[];

beforeEach(() => {
  vi.useFakeTimers();
  heard = [];
  TestBed.configureTestingModule({ providers: [provideHttpClient(withInterceptors([retryInterceptor])), provideHttpClientTesting()] });
});

const post = (url: string, body: object = {}) =>
  TestBed.inject(HttpClient)
    .post(url, body)
    .subscribe({ next: answer => heard.push(answer), error: ({ status }: { status: number }) => heard.push(status) });
const sent = (url: string) => {
  const [call] = TestBed.inject(HttpTestingController).match(url);
  return (
    call && { id: call.request.headers.get('idempotency-key'), answer: (status: number) => call.flush({}, { status, statusText: '-' }) }
  );
};

it.each([
  ['retries a request when the connection drops', wish, 0, true],
  ['retries a request after a gateway timeout', wish, 504, true],
  ['doesn’t retry a refused request', wish, 400, false],
  ['doesn’t retry a new order', `${bases.omsBaseUrl}/order`, 0, false],
  ['doesn’t retry a withdrawal', `${bases.payment_url}/1/2/v1/execution/service/run/wallet-withdrawal`, 0, false],
])('%s', (_, url, status, isRepeated) => {
  post(url);
  const first = sent(url);
  first.answer(status);
  vi.advanceTimersByTime(1000);
  const second = sent(url);
  expect(second?.id).toBe(isRepeated ? first.id : undefined);
  second?.answer(200);
  expect(heard).toEqual([isRepeated ? {} : status]);
});

it('sends a request that only reads data without an idempotency key', () => {
  const question = `${bases.workflowBaseUrl}/1/2/v1/execution/service/run/loan-summary`;
  post(question);
  expect(sent(question).id).toBeNull();
});

function fileOf(title: string): FormData {
  const form = new FormData();
  form.append('file', new File(['pepper'], title, { lastModified: 1 }));
  return form;
}
it.each<[string, (title: string) => object]>([
  ['text', title => ({ title })],
  ['a file', fileOf],
])('fails after one retry, and reuses the idempotency key if the user sends the same again: %s', (_, bodyOf) => {
  const send = (title: string, ...answers: number[]) => {
    post(wish, bodyOf(title));
    return answers.map(status => {
      const { id, answer } = sent(wish);
      answer(status);
      vi.advanceTimersByTime(1000);
      return id;
    });
  };
  const [first, again] = send('a', 0, 0);
  const [tapped] = send('a', 200);
  const [another] = send('a', 200);
  const [other] = send('b', 200);
  expect(heard).toEqual([0, {}, {}, {}]);
  expect([again, tapped]).toEqual([first, first]);
  expect(new Set([first, another, other]).size).toBe(3);
});

import { HttpErrorResponse } from '@angular/common/http';
import { serverMessage } from './server-message';

it.each([
  ['the words of a service', { status: 400, error: { data: { message: 'No credit left' }, message: 'Bad request' } }, 'No credit left'],
  ['a refusal without words', { status: 500, error: null }, 'Something went wrong'],
  ['a refusal that only names its status', { status: 500, error: { message: 'Internal server error' } }, 'Something went wrong'],
  ['a network that is gone', { status: 0, error: new ProgressEvent('error') }, 'The connection dropped. Nothing you have written is lost.'],
])('tells %s, and nothing of the HTTP client', (_, answer, said) => {
  expect(serverMessage(new HttpErrorResponse({ ...answer, statusText: 'Unknown Error', url: '/x' }))).toBe(said);
});

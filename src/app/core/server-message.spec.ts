import { HttpErrorResponse } from '@angular/common/http';
import { isCodeWrong, serverMessage } from './server-message';

it.each([
  ['the words of a service', { status: 400, error: { data: { message: 'No credit left' }, message: 'Bad request' } }, 'No credit left'],
  ['a refusal without words', { status: 500, error: null }, 'Something went wrong'],
  ['a refusal that only names its status', { status: 500, error: { message: 'Internal server error' } }, 'Something went wrong'],
  ['a network that is gone', { status: 0, error: new ProgressEvent('error') }, 'The connection dropped. Nothing you have written is lost.'],
  ['a proxy that has given up', { status: 504, error: '<h1>504</h1>' }, 'The connection dropped. Nothing you have written is lost.'],
])('tells %s, and nothing of the HTTP client', (_, answer, said) => {
  expect(serverMessage(new HttpErrorResponse({ ...answer, statusText: 'Unknown Error', url: '/x' }))).toBe(said);
});

it.each([
  [400, 'This code is not right. Please check it', true],
  [400, undefined, true],
  [400, 'The guarantee limit is too low', false],
  [409, 'The code was used up', false],
  [500, 'Invalid OTP', false],
])('a %s with "%s" blames the code: %s', (status, message, isBlamed) => {
  expect(isCodeWrong(new HttpErrorResponse({ status, error: { message } }))).toBe(isBlamed);
});

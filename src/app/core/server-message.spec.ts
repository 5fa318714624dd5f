import { HttpErrorResponse } from '@angular/common/http';
import { isCodeWrong, serverMessage } from './server-message';

it.each([
  ['the message of a service', { status: 400, error: { data: { message: 'No credit left' }, message: 'Bad request' } }, 'No credit left'],
  ['a default message for a failure without one', { status: 500, error: null }, 'Something went wrong'],
  [
    'a default message for one that only names the status',
    { status: 500, error: { message: 'Internal server error' } },
    'Something went wrong',
  ],
  [
    'that the connection dropped',
    { status: 0, error: new ProgressEvent('error') },
    'The connection dropped. Nothing you have written is lost.',
  ],
  [
    'that the connection dropped after a gateway timeout',
    { status: 504, error: '<h1>504</h1>' },
    'The connection dropped. Nothing you have written is lost.',
  ],
])('shows %s, never the message of the HTTP client', (_, answer, said) => {
  expect(serverMessage(new HttpErrorResponse({ ...answer, statusText: 'Unknown Error', url: '/x' }))).toBe(said);
});

it.each([
  [400, 'This code is not right. Please check it', true],
  [400, undefined, true],
  [400, 'The guarantee limit is too low', false],
  [409, 'The code was used up', false],
  [500, 'Invalid OTP', false],
])('a %s with the message "%s" means that the code is wrong: %s', (status, message, isBlamed) => {
  expect(isCodeWrong(new HttpErrorResponse({ status, error: { message } }))).toBe(isBlamed);
});

import { TestBed } from '@angular/core/testing';
import { sessionProviders } from '../../../test-session';
import { LoginPage } from './login.page';

it.each([
  ['', 'required'],
  ['meena', 'email'],
  ['meena@kaveri', 'pattern'],
  ['meena@kaveri.global', undefined],
  ['meena+sales@mail.kaveri-agro.co.in', undefined],
])('validates the address "%s" with the error %s', (address, problem) => {
  TestBed.configureTestingModule({ imports: [LoginPage], providers: sessionProviders() });
  const { email } = TestBed.createComponent(LoginPage).componentInstance.login_form.controls;
  email.setValue(address);
  expect(Object.keys(email.errors ?? {})[0]).toBe(problem);
});

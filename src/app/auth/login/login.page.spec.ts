import { TestBed } from '@angular/core/testing';
import { sessionProviders } from '../../../test-session';
import { LoginPage } from './login.page';

it.each([
  ['', 'required'],
  ['meena', 'email'],
  ['meena@kaveri', 'pattern'],
  ['meena@kaveri.agros', 'pattern'],
  ['meena+sales@mail.kaveri-agro.co.in', undefined],
])('takes "%s" for an address or says %s', (address, problem) => {
  TestBed.configureTestingModule({ imports: [LoginPage], providers: sessionProviders() });
  const { email } = TestBed.createComponent(LoginPage).componentInstance.login_form.controls;
  email.setValue(address);
  expect(Object.keys(email.errors ?? {})[0]).toBe(problem);
});

import { Draft } from './draft';
import { LOGOUT_WIPE, storage } from './storage';

const signIn = (user: string, organization: string) => {
  storage.setText('accessToken', 'token');
  storage.setText('systemUserId', user);
  storage.setRecord('organization', { _id: organization } as never);
};
const draft = (about?: string) => new Draft<string>('Form', about);

it('forgets the oldest of many forms', () => {
  signIn('meena', 'kaveri');
  for (let i = 0; i < 20; i++) draft(`r${i}`).keep('typed');
  expect([draft('r0').read(), draft('r19').read()]).toEqual([undefined, 'typed']);
});

it('belongs to one user in one business and goes when they sign out', () => {
  signIn('meena', 'kaveri');
  draft().keep('for all');
  draft('r1').keep('for one');
  const open = draft();
  expect([draft().read(), draft('r1').read()]).toEqual(['for all', 'for one']);
  signIn('meena', 'other');
  expect(draft().read()).toBeUndefined();
  signIn('arjun', 'kaveri');
  expect(draft().read()).toBeUndefined();
  open.keep('typed by a page that outlived its session');
  signIn('meena', 'kaveri');
  expect(draft().read()).toBe('for all');
  storage.remove(...LOGOUT_WIPE);
  open.keep('too late');
  expect(localStorage.getItem('drafts')).toBeNull();
});

it('goes along with a guest who signs in, and with nobody after them', () => {
  storage.setText('userMode', 'Guest');
  draft().keep('as a guest');
  signIn('meena', 'kaveri');
  expect(draft().read()).toBe('as a guest');
  draft().keep('signed in');
  expect(draft().read()).toBe('signed in');
  draft().drop();
  expect(draft().read()).toBeUndefined();
  signIn('arjun', 'kaveri');
  expect(draft().read()).toBeUndefined();
});

import { Draft } from './draft';
import { LOGOUT_WIPE, storage } from './storage';

const signIn = (user: string, organization: string) => {
  storage.setText('accessToken', 'token');
  storage.setText('systemUserId', user);
  storage.setRecord('organization', { _id: organization } as never);
};
const draft = (about?: string) => new Draft<string>('Form', about);

it('deletes the oldest draft when there are too many', () => {
  signIn('meena', 'kaveri');
  for (let i = 0; i < 20; i++) draft(`r${i}`).save('typed');
  expect([draft('r0').read(), draft('r19').read()]).toEqual([undefined, 'typed']);
});

it('belongs to one user in one business and is deleted when they sign out', () => {
  signIn('meena', 'kaveri');
  draft().save('for all');
  draft('r1').save('for one');
  const open = draft();
  expect([draft().read(), draft('r1').read()]).toEqual(['for all', 'for one']);
  signIn('meena', 'other');
  expect(draft().read()).toBeUndefined();
  signIn('arjun', 'kaveri');
  expect(draft().read()).toBeUndefined();
  open.save('typed by a page that outlived its session');
  signIn('meena', 'kaveri');
  expect(draft().read()).toBe('for all');
  storage.remove(...LOGOUT_WIPE);
  open.save('too late');
  expect(localStorage.getItem('drafts')).toBeNull();
});

it('stays for a guest who signs in, but not for the next user', () => {
  storage.setText('userMode', 'Guest');
  draft().save('as a guest');
  signIn('meena', 'kaveri');
  expect(draft().read()).toBe('as a guest');
  draft().save('signed in');
  expect(draft().read()).toBe('signed in');
  draft().remove();
  expect(draft().read()).toBeUndefined();
  signIn('arjun', 'kaveri');
  expect(draft().read()).toBeUndefined();
});

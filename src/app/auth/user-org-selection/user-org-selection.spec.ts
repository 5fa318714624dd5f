import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { Subject } from 'rxjs';
import { storage } from '@app/core/storage';
import type { Organization } from '@app/records/people';
import type { UserOrganization } from '@app/records/sign-in';
import { member, sessionProviders, settle, storeMember, waysTaken } from '../../../test-session';
import { AuthService } from '../auth.service';
import { UserOrgSelectionPage } from './user-org-selection.page';

it('takes nobody into a business they were late to join, once they work in their own or have logged out', async () => {
  const business = (_id: string) => ({ organization_id: { ...member.organization, _id } as Organization }) as UserOrganization;
  const [own, other] = [business('own'), business('other')];
  for (const goOn of [(page: UserOrgSelectionPage) => page.selectOrg(own), () => localStorage.clear()]) {
    TestBed.resetTestingModule().configureTestingModule({ providers: [sessionProviders(), provideRouter([])] });
    storeMember();
    storage.setRecord('userOrganizations', [own, other]);
    const joined = new Subject<object>();
    vi.spyOn(TestBed.inject(AuthService), 'answerInvitation').mockReturnValue(joined);
    const ways = waysTaken();
    const page = TestBed.runInInjectionContext(() => new UserOrgSelectionPage());
    const answer = page.answer(other, true);
    goOn(page);
    const before = [storage.record('organization')?._id, ...ways];
    joined.next({});
    await answer;
    await settle();
    expect([storage.record('organization')?._id, ...ways]).toEqual(before);
  }
});

it('says so when a business that asks somebody to join it is called like the one for which they work', () => {
  TestBed.configureTestingModule({ providers: [sessionProviders(), provideRouter([])] });
  const invitation = { by: 'A', email: 'a@trader.test', isDirector: false };
  const business = (organization_name: string, more = {}) =>
    ({ organization_id: { ...member.organization, organization_name } as Organization, ...more }) as UserOrganization;
  const asking = ['KAVERl Agro Exports', 'Kaveri Traders'].map(name => business(name, { invitation }));
  storage.setRecord('userOrganizations', [business('Kaveri Agro Exports'), ...asking]);
  const page = TestBed.runInInjectionContext(() => new UserOrgSelectionPage());
  expect(page.invitations.map(entry => page.isNamesake(entry))).toEqual([true, false]);
});

it('tells one’s own business from one of its name that others have opened', () => {
  TestBed.configureTestingModule({ providers: [sessionProviders(), provideRouter([])] });
  storeMember();
  const me = storage.record('user_cred')!._id;
  const business = (organization_name: string, admin_id: string) =>
    ({ organization_id: { ...member.organization, organization_name, admin_id } as Organization }) as UserOrganization;
  storage.setRecord('userOrganizations', [business('Kaveri', me), business('KAVERl', 'other'), business('Tapti', 'other')]);
  const page = TestBed.runInInjectionContext(() => new UserOrgSelectionPage());
  expect(page.own.map(entry => page.isOfOthers(entry))).toEqual([false, true, false]);
});

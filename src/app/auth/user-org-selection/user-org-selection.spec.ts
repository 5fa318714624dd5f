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

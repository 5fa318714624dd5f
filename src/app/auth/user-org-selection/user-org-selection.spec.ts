import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { Subject } from 'rxjs';
import { storage } from '@app/core/storage';
import type { Organization } from '@app/records/people';
import type { UserOrganization } from '@app/records/sign-in';
import { member, sessionProviders, settle, storeMember, recordedNavigation } from '../../../test-session';
import { AuthService } from '../auth.service';
import { UserOrgSelectionPage } from './user-org-selection.page';

it('ignores the late response to an accepted invitation after the user chose another business or logged out', async () => {
  const business = (_id: string) => ({ organization_id: { ...member.organization, _id } as Organization }) as UserOrganization;
  const [own, other] = [business('own'), business('other')];
  for (const goOn of [(page: UserOrgSelectionPage) => page.selectOrg(own), () => localStorage.clear()]) {
    TestBed.resetTestingModule().configureTestingModule({ providers: [sessionProviders(), provideRouter([])] });
    storeMember();
    storage.setRecord('userOrganizations', [own, other]);
    const joined = new Subject<object>();
    vi.spyOn(TestBed.inject(AuthService), 'answerInvitation').mockReturnValue(joined);
    const navigation = recordedNavigation();
    const page = TestBed.runInInjectionContext(() => new UserOrgSelectionPage());
    const answer = page.answer(other, true);
    goOn(page);
    const before = [storage.record('organization')?._id, ...navigation];
    joined.next({});
    await answer;
    await settle();
    expect([storage.record('organization')?._id, ...navigation]).toEqual(before);
  }
});

import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter, type UrlTree } from '@angular/router';
import { LOGOUT_WIPE, storage } from '@app/core/storage';
import type { Organization, Profile } from '@app/records/people';
import { ChatService } from '@app/services/chat.service';
import { member, sessionProviders, settle, storeMember, recordedNavigation } from '../../test-session';
import { AuthService } from './auth.service';

describe('AuthService', () => {
  let auth: AuthService;
  let http: HttpTestingController;
  let navigation: string[];
  const openChat = vi.fn();
  const answer = (path: string, body: object | null, failure?: { status: number; statusText: string }) =>
    http.expectOne(r => r.url.endsWith(path)).flush(body, failure);

  beforeEach(() => {
    storeMember();
    TestBed.configureTestingModule({ providers: [sessionProviders(), provideRouter([])] });
    TestBed.inject(ChatService).enableSocketConnection = openChat;
    auth = TestBed.inject(AuthService);
    http = TestBed.inject(HttpTestingController);
    navigation = recordedNavigation();
  });

  it.each<[string, string, string[]]>([
    ['another user: only the sign-up and the requested page', 'user-2', ['pageWanted', 'sign_up']],
    ['the same user: also their drafts and other data of their own', 'user-1', ['greetings', 'isPayKycSkipped', 'pageWanted', 'sign_up']],
  ])('keeps stored data of the previous session for %s', (_, owner_user_id, left) => {
    const before = JSON.stringify({ user: 'user-1', forms: {} });
    for (const key of [...LOGOUT_WIPE, 'country_selected']) localStorage.setItem(key, before);
    storage.setText('ownerUserId', 'user-1');
    storage.setText('languageCode', 'hi');
    const user = { _id: 'u2', registry_user_id: owner_user_id };
    auth.storeSignIn({ access_token: 'token-2', user, realm_identifier: 'new', owner_user_id });
    const stored = Object.keys(localStorage).filter(key => localStorage.getItem(key) === before);
    if (owner_user_id === 'user-1') expect(stored).toEqual(expect.arrayContaining([...left, 'drafts']));
    else expect(stored.sort()).toEqual(left);
    for (const key of ['organization', 'userOrganizations', 'migrationOrgData', 'country_selected', 'bnplLoans', 'otp_details'])
      expect(stored).not.toContain(key);
    expect([storage.text('accessToken'), storage.text('systemUserId'), storage.text('languageCode')]).toEqual([
      'token-2',
      owner_user_id,
      'hi',
    ]);
    expect(storage.record('BucketDetails')?.current_bucket?.bucket_name).toBe('Gold');
  });

  it.each<[string, Partial<Profile> | undefined, string]>([
    ['without a profile', undefined, 'forward /onboarding'],
    ['of a type that the app does not serve', { trader_type: 'Both' }, 'root /web-app'],
    ['whose type is in lower case', { trader_type: 'local transporter' }, 'root /web-app'],
    ['whose type is left out', { trader_type: undefined }, 'root /tabs/home'],
    ['without categories', { business_categories: [] }, 'forward /product-lines/p1'],
    ['complete', {}, 'root /tabs/home'],
  ])('opens the next page after the sign-in for a business %s', async (_, profile, way) => {
    const done = auth.checkProfileExistance();
    answer('/get-user-data', { ...member, snOrgProfile: profile && { ...member.snOrgProfile, ...profile } });
    await done;
    expect(navigation).toEqual([way]);
  });

  it('ignores a late response after a logout or a switch to another business', async () => {
    for (const change of [() => localStorage.clear(), () => storage.setRecord('organization', { ...member.organization, _id: 'o2' })]) {
      storeMember();
      const done = auth.checkProfileExistance();
      change();
      const stored = JSON.stringify(localStorage);
      answer('/get-user-data', member);
      await done;
      expect(JSON.stringify(localStorage)).toBe(stored);
    }
    expect(navigation).toEqual([]);
  });

  it('switches the requests, the currency and the chat to the chosen business', async () => {
    storage.setRecord('userOrganizations', []);
    storage.setText('matrixToken', 'of the business before');
    storage.setText('homeTasks', 3);
    const organization_id = { ...member.organization, _id: 'o2', realm_identifier: 'gulf' } as Organization;
    auth.chooseOrganization({ organization_id, snOrgProfileData: { ...member.snOrgProfile, _id: 'p2' } });

    expect([storage.text('organizationInUse'), storage.text('realmIdentifier')]).toEqual(['gulf', 'gulf']);
    expect(storage.record('sn-org-profile')).toMatchObject({ _id: 'p2', organization_id: { _id: 'o2', id: 'o2' } });
    for (const key of ['userOrganizations', 'matrixToken', 'homeTasks', 'defaultCurrency'] as const)
      expect(storage.has(key), key).toBe(false);
    expect(openChat).toHaveBeenCalledOnce();
    answer('/currencies/base', { _id: 'aed', currency_code: 'AED' });
    expect(storage.record('defaultCurrency')?.currency_code).toBe('AED');

    // The same business again changes nothing.
    auth.storeOrganization(organization_id);
    http.verify();
    // A business that moves to another country changes its currency.
    auth.storeOrganization({ ...organization_id, organization_currency: { currency_code: 'INR' } } as Organization);
    answer('/currencies/base', { _id: 'inr', currency_code: 'INR' });
    expect(storage.record('defaultCurrency')?.currency_code).toBe('INR');
    expect(openChat).toHaveBeenCalledOnce();
  });

  it.each([
    ['opens again', member.organization._id, ['forward /zoltra-pay/add-account?from=menu']],
    ['does not open for another business', 'o2', []],
  ])('the page on which a session ended %s', (_, business, expected) => {
    storage.setText('pageLeft', `${business}/zoltra-pay/add-account?from=menu`);
    auth.openRememberedPage();
    expect([navigation, storage.has('pageLeft')]).toEqual([expected, false]);
  });

  it('looks up businesses by the phone number of a user who has none', async () => {
    storage.remove('organization', 'sn-org-profile');
    const cases: [object[], { status: number; statusText: string } | undefined, string][] = [
      [[{ realmName: 'Malabar Spices' }], undefined, '/onboarding-organizations'],
      [[], undefined, '/organization-create'],
      [[], { status: 500, statusText: 'Broken' }, '/onboarding'],
    ];
    for (const [found, failure, page] of cases) {
      const next = auth.nextOnboardingStep() as Promise<UrlTree>;
      answer('/existing-organizations', found, failure);
      expect(String(await next)).toBe(page);
    }
    void auth.isOnBoarded();
    answer('/existing-organizations', []);
    await settle();
    expect(navigation).toEqual(['forward /organization-create']);
  });
});

import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { ToastController } from '@ionic/angular/toast-controller';
import { AuthService } from '@app/auth/auth.service';
import { INDIA, MALAYSIA } from '@app/core/ids';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import { isUsedUp } from '@app/core/usage-limit';
import { PhoneInfo } from '@app/device/phone';
import type { User } from '@app/records/people';
import { member, sessionProviders, settle, storeMember, recordedNavigation } from '../../test-session';
import { UtilService } from './util.service';

describe('UtilService', () => {
  let http: HttpTestingController;
  let navigations: string[];
  let toasts: string[];
  let modals: string[];
  let closeModal: (result?: unknown) => void;
  const answer = async (path: string, body: object | null, failure?: { status: number; statusText: string }) => {
    http.expectOne(r => r.urlWithParams.endsWith(path)).flush(body, failure);
    await settle();
  };
  const broken = { status: 500, statusText: 'Broken' };

  beforeEach(() => {
    storeMember();
    toasts = [];
    modals = [];
    const toast = { create: ({ message }: { message: string }) => (toasts.push(message), { present: () => undefined }) };
    const overlays = {
      modal: (key: string) => (modals.push(key), new Promise(done => (closeModal = done))),
      close: () => (modals.push('closed'), Promise.resolve()),
    };
    TestBed.configureTestingModule({
      providers: [
        sessionProviders(),
        provideRouter([]),
        { provide: ToastController, useValue: toast },
        { provide: Overlays, useValue: overlays },
      ],
    });
    http = TestBed.inject(HttpTestingController);
    navigations = recordedNavigation();
  });

  it('shows the same error of several requests once', async () => {
    const util = TestBed.inject(UtilService);
    await Promise.all(['Try later', 'Try later', 'Not found'].map(text => util.presentToast(text)));
    expect(toasts).toEqual(['Try later', 'Not found']);
  });

  describe('refreshes the session', () => {
    it('with the records of the response', async () => {
      TestBed.inject(UtilService).getUserData();
      await answer('/get-user-data', { user: { _id: 'u1', registry_user_id: 'user-9' }, organization: member.organization });
      expect(storage.text('systemUserId')).toBe('user-9');
      // The response merely left the profile out. When the business changes, however, the old profile must go.
      expect(storage.record('sn-org-profile')).toEqual(member.snOrgProfile);
      TestBed.inject(UtilService).getUserData();
      await answer('/get-user-data', {});
      expect(storage.record('organization')?._id).toBe('o1');
      TestBed.inject(UtilService).getUserData();
      await answer('/get-user-data', { organization: { ...member.organization, _id: 'o2' } });
      expect(storage.has('sn-org-profile')).toBe(false);
      expect(localStorage.getItem('userRealmIdentifier')).toBeNull();
      expect(navigations).toEqual([]);
    });
    it('but not when the user has logged out meanwhile, or the server fails', async () => {
      const util = TestBed.inject(UtilService);
      util.getUserData();
      await answer('/get-user-data', {}, broken);
      expect(storage.record('organization')?._id).toBe('o1');
      util.getUserData();
      util.clearCookie();
      await answer('/get-user-data', member);
      expect([storage.has('organization'), toasts, navigations]).toEqual([false, [], ['root /landing']]);
    });
    it('and goes home when an invited business has completed its details', async () => {
      storage.setText('OrgUpdateUserData', 'true');
      const util = TestBed.inject(UtilService);
      util.getUserData();
      await answer('/get-user-data', { message: 'Try later' }, broken);
      expect([toasts, navigations]).toEqual([['Try later'], []]);
      util.getUserData(member.user);
      await answer('/get-user-data', member);
      expect([storage.has('OrgUpdateUserData'), navigations, modals]).toEqual([false, ['back /tabs/home'], []]);
    });

    it.each<[string, Partial<User>, string[], string | undefined, string, country?: string]>([
      ['rejected, with its statement', { user_kyc_status: 'Rejected' }, ['REJECTED'], undefined, 'FinancialProofPage'],
      ['rejected', { user_kyc_status: 'Rejected' }, [], undefined, 'forward /pg/processing'],
      ['asked for by this user', {}, ['REJECTED'], 'u1', 'FinancialProofPage'],
      ['asked for by another', {}, [], 'u2', 'forward /directors-kyc'],
      ['abroad, where no lender reads a statement', {}, ['REJECTED'], 'u1', 'forward /directors-kyc', MALAYSIA],
    ])('and opens the next step of the KYC: %s', async (_, asked, statements, requester, next, country = INDIA) => {
      const bankStatements = statements.map(status => ({ status }));
      TestBed.inject(UtilService).getUserData({ ...member.user, ...asked }, bankStatements);
      const organization = { ...member.organization, organization_country: { _id: country } };
      await answer('/get-user-data', {
        ...member,
        organization,
        snOrgProfile: { ...member.snOrgProfile, kycRequestedBy: { _id: requester } },
      });
      expect([...modals, ...navigations]).toEqual(['closed', next]);
    });
  });

  it('stores the tier with its allowances, and loads no allowances after a logout', async () => {
    const util = TestBed.inject(UtilService);
    const journey = { value: { credibility_journey: [{ bucket_name: 'Basic', bucket_key: 'basic' }] } };
    util.getBucketDetails();
    await answer('?key=user-bucket', journey);
    await answer('/addon-detail', {
      current_bucket: { bucket_name: 'Basic' },
      response: { init_chat: { total_count: 5, remaining_count: 0 }, create_rfq: { total_count: 0, remaining_count: 0 } },
    });
    const stored = storage.record('BucketDetails');
    expect(stored).toMatchObject({ current_bucket: { bucket_key: 'basic' }, addon_details: { init_chat: { remaining_count: 0 } } });

    expect([isUsedUp('init_chat'), isUsedUp('create_rfq'), isUsedUp('profile_connect')]).toEqual([true, false, false]);

    util.getBucketDetails();
    await answer('?key=user-bucket', journey);
    await answer('/addon-detail', {});
    expect(storage.record('BucketDetails')).toEqual(stored);

    storage.remove('accessToken');
    util.getBucketDetails();
    await answer('?key=user-bucket', journey);
    http.verify();
  });

  it('keeps only the phone’s own settings after the logout', () => {
    const phone = { languageCode: 'hi', deviceId: 'd1', doForceLogout: '0' };
    const own = ['BucketDetails', 'bnplLoans', 'matrixToken', 'organizationInUse', 'otp_details', 'userOrganizations'];
    for (const [key, value] of [...Object.entries(phone), ...own.map(key => [key, '{}'])]) localStorage.setItem(key, value);
    TestBed.inject(UtilService).clearCookie();
    expect({ ...localStorage }).toEqual(phone);
    expect(navigations).toEqual(['root /landing']);
  });

  it('logs the two old builds out once', async () => {
    vi.spyOn(TestBed.inject(PhoneInfo), 'describe').mockResolvedValue({ name: '', platform: '', id: '' });
    for (const [flag, isOut] of [['', true], ['0', false], ['1', true]] as const) {
      storeMember();
      storage.setText('doForceLogout', flag);
      TestBed.runInInjectionContext(() => new UtilService());
      await settle();
      expect([storage.text('doForceLogout'), storage.has('accessToken')], flag).toEqual(['0', !isOut]);
    }
  }); // prettier-ignore

  it('uploads a picture, and shows two alerts if that fails', async () => {
    const util = TestBed.inject(UtilService);
    const alerts = vi.spyOn(window, 'alert').mockImplementation(() => undefined);
    const upload = util.uploadBase64File('data:image/png;base64,iVBORw==');
    const sent = http.expectOne(r => r.url.endsWith('/files'));
    const [[name, file], ...more] = [...(sent.request.body as FormData).entries()];
    expect([name, (file as File).name, (file as File).type, more]).toEqual(['file', 'Test.jpeg', 'image/png', []]);
    sent.flush({ message: 'Too large' }, broken);
    await expect(upload).rejects.toBeDefined();
    expect(alerts.mock.calls).toEqual([['fileUpload Err Too large'], ['Too large']]);

    await expect(util.uploadBase64File('')).rejects.toBeDefined();
    expect(alerts).toHaveBeenCalledTimes(2);
  });

  describe('opens a chat', () => {
    it('once for two taps, with the text and its subject', async () => {
      const util = TestBed.inject(UtilService);
      const report = vi.fn();
      void util.chatDetail('o2', report, { message: 'I have rice', req_id: 'r1', req_type: 'sn-requirement' });
      void util.chatDetail('o2', report);
      expect(report).toHaveBeenCalledOnce();
      await answer('/room/create-room/o2', { room_id: 'room/1', is_new: true });
      expect(navigations).toEqual(['forward /chat/room/1/{"message":"I have rice","req_id":"r1","req_type":"sn-requirement"}']);
    });
    it('unless the user has opened another page meanwhile', async () => {
      const from = location.href;
      void TestBed.inject(UtilService).chatDetail('o2');
      history.pushState(null, '', '/elsewhere');
      await answer('/room/create-room/o2', { room_id: 'r1' });
      history.replaceState(null, '', from);
      expect(navigations).toEqual([]);
    });
    it('only for signed-in users, and shows an error if that fails', async () => {
      const util = TestBed.inject(UtilService);
      void util.chatDetail('o2');
      await answer('/room/create-room/o2', { message: 'This business is blocked' }, broken);
      expect([toasts, navigations]).toEqual([['This business is blocked'], []]);
      storage.remove('accessToken');
      const report = vi.fn();
      void util.chatDetail('o2', report);
      await settle();
      http.verify();
      expect(report).not.toHaveBeenCalled();
      expect(navigations).toEqual(['forward /login']);
    });
  });

  it('continues the upgrade after its KYC form was submitted, whatever the reloaded user data contains', async () => {
    const util = TestBed.inject(UtilService);
    vi.spyOn(TestBed.inject(AuthService), 'storeOrganization').mockImplementation(() => undefined);
    storage.setRecord('user_cred', { ...member.user, user_kyc_status: 'Rejected' });
    void util.upgradeToSilver('silver', { legalTypeId: { _id: 'l1', legal_type_key: 'llp' } });
    await answer('/onboard-business-users/list/o1', { invitationDataList: [{ _id: 'i1' }] });
    expect(modals).toEqual(['PaymentGuaranteeFormPage']);
    util.getUserData(member.user, []);
    closeModal({ isKycSubmitted: true });
    await settle();
    await answer('/get-user-data', member);
    expect([modals, navigations]).toEqual([['PaymentGuaranteeFormPage'], ['forward /upgrade-silver-benefits/silver']]);
  });
});

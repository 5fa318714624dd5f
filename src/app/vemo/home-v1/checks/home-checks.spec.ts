import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { MALAYSIA } from '@app/core/ids';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import type { Organization, Profile, User } from '@app/records/people';
import type { CreditReport } from '@app/records/verification';
import { UtilService } from '@app/services/util.service';
import { member, sessionProviders, settle, storeMember, recordedNavigation } from '../../../../test-session';
import { HomePrompts } from '../home-prompts';
import { HomeRetries } from '../home-retries';
import { HomeRecords } from '../home-records';
import { HomeChecks } from './home-checks';

const banner = {
  slide_tittle: 'Complete your KYC',
  slide_text: '',
  slide1: 'begun',
  slide2: 'new',
  slide_url_1: '/go-on',
  slide_url_2: '/begin',
};
const report = (status: string): CreditReport => ({ crifResponse: { 'crif-metadata': { status, orderId: 'o', reportId: 'r' } } });

describe('the checks behind the credit line', () => {
  const overlays = { dialog: vi.fn(), modal: vi.fn(), whenAllClosed: () => Promise.resolve() };
  const util = { presentToast: vi.fn() };
  let http: HttpTestingController;
  let checks: HomeChecks;

  function start({ user = {}, profile = {}, country }: { user?: Partial<User>; profile?: Partial<Profile>; country?: string } = {}) {
    storeMember();
    storage.setRecord('user_cred', { ...member.user, last_login_at: 'now', ...user });
    storage.setRecord('sn-org-profile', { ...member.snOrgProfile, system_user_id: 'primary', kycRequestedBy: { _id: 'u1' }, ...profile });
    if (country) storage.setRecord('organization', { ...member.organization, organization_country: { _id: country } } as Organization);
    TestBed.configureTestingModule({
      providers: [
        ...sessionProviders(),
        HomeChecks,
        HomeRetries,
        HomePrompts,
        HomeRecords,
        { provide: Overlays, useValue: overlays },
        { provide: UtilService, useValue: util },
      ],
    });
    TestBed.inject(HomeRecords).read();
    http = TestBed.inject(HttpTestingController);
    checks = TestBed.inject(HomeChecks);
  }

  const requestsTo = (part: string, method?: string) => http.match(r => r.urlWithParams.includes(part) && (!method || r.method === method));
  const answer = async (part: string, body: object, method?: string) => {
    const [call, ...others] = requestsTo(part, method).filter(c => !c.cancelled);
    expect(others).toEqual([]);
    call.flush(body);
    await settle();
  };
  const loadProfile = async (profile: Partial<Profile> = {}, statements: object[] = []) => {
    checks.getUserProfile();
    await answer('/sn-org-profile/p1', { data: { ...member.snOrgProfile, crif_status: 'S01', about_us: 'Since 1980', ...profile } });
    await answer('/fetch-documents', statements);
  };
  const loadBanner = async () => {
    checks.getKycBanner();
    await answer('home_kyc_banner', { value: { home_banner: [banner] } });
  };
  const loadDirectors = async (...invitationDataList: object[]) => {
    checks.getPartnersListData();
    await answer('/onboard-business-users/list/o1', { invitationDataList });
  };

  it('opens the page of a business that has no description yet', async () => {
    start();
    await loadProfile({ about_us: '' });
    checks.nextCheck!.open();
    expect(recordedNavigation()).toEqual([expect.stringMatching(/^forward \/business\/p1/)]);
  });

  it('loads the bank statements of the primary user, and again after an upload', async () => {
    start();
    overlays.dialog.mockResolvedValue(true);
    overlays.modal.mockImplementation(() => {
      storage.setRecord('sn-org-profile', { ...member.snOrgProfile, bank_statement_action: 'Submitted' });
      return Promise.resolve(true);
    });
    checks.getUserProfile();
    await answer('/sn-org-profile/p1', { data: { ...member.snOrgProfile, about_us: 'Since 1980' } });
    const [call] = requestsTo('/fetch-documents');
    expect(call.request.urlWithParams).toContain('userId=primary');
    call.flush([{ status: 'REJECTED' }]);
    await settle();
    expect(overlays.dialog).toHaveBeenCalledWith('BankStatementStatusDialogComponent', { sourcePage: 'HomePage' });
    expect(overlays.modal).toHaveBeenCalledWith('FinancialProofPage', { sourcePage: 'HomePage' });
    expect(checks.nextCheck?.kind).toBe('statement');
    await answer('/fetch-documents', [{ status: 'PENDING' }]);
    expect(overlays.dialog).toHaveBeenCalledTimes(1);
    expect(checks.missing()).toEqual([]);
  });

  it('opens no prompt if the stored KYC is no longer rejected', async () => {
    start({ user: { user_kyc_status: 'Rejected' } });
    storage.setRecord('user_cred', { ...member.user, user_kyc_status: 'Pending' });
    await loadProfile();
    expect(overlays.dialog).not.toHaveBeenCalled();
  });

  it('ignores an outdated response and one for another business', async () => {
    start();
    checks.getUserProfile();
    const [older] = requestsTo('/sn-org-profile/p1');
    await loadProfile({ kycStatus: 'Approved' });
    expect(older.cancelled).toBe(true);
    checks.getUserProfile();
    storage.setRecord('organization', { ...member.organization, _id: 'o2' });
    await answer('/sn-org-profile/p1', { data: { kycStatus: 'Rejected' } });
    expect(checks.profileDetail()?.kycStatus).toBe('Approved');
  });

  describe('the credit report', () => {
    const loadReport = async (first: CreditReport) => {
      await loadProfile({ crif_status: null });
      await answer('show-crif', { value: { is_applicable: true } });
      await answer('/crif/credit-reports', { data: first });
    };

    it('is confirmed once the bureau has no question left', async () => {
      start();
      overlays.modal.mockResolvedValueOnce(report('S11')).mockResolvedValueOnce(report('S01'));
      await loadReport(report('S11'));
      expect(overlays.modal.mock.calls).toEqual([1, 2].map(() => ['ChooseBankNamePage', { crifPullValue: report('S11') }]));
      await answer('/crif/credit-reports', {}, 'PATCH');
      expect(util.presentToast).toHaveBeenCalledWith('Updated Successfully');
    });

    it('is not confirmed if the user closes the question', async () => {
      start();
      await loadReport(report('S11'));
      expect(overlays.modal).toHaveBeenCalledOnce();
      expect(requestsTo('/crif/credit-reports', 'PATCH')).toEqual([]);
    });

    it('without a question is stored in the profile, so that the next visit requests nothing', async () => {
      start();
      await loadReport(report('S01'));
      const [kept] = requestsTo('/crif-status/p1');
      expect(kept.request.body).toEqual({ crif_status: 'S01' });
      kept.flush({});
      await answer('/crif/credit-reports', {}, 'PATCH');
      expect(overlays.modal).not.toHaveBeenCalled();
    });

    it.each<[string, Parameters<typeof start>[0], Partial<Profile>]>([
      ['outside India', { country: MALAYSIA }, { crif_status: null }],
      ['if nobody has requested a KYC', { profile: { kycRequestedBy: undefined } }, { crif_status: 'S11' }],
      ['with a settled status', {}, { crif_status: 'S01' }],
      ['without any status', {}, { crif_status: undefined }],
    ])('is not requested %s', async (_, who, profile) => {
      start(who);
      await loadProfile(profile);
      expect(requestsTo('show-crif')).toEqual([]);
    });
  });

  it.each<[string, Partial<Profile>, object[], Partial<User>, string]>([
    ['skipped', { bank_statement_action: 'Skipped' }, [], {}, 'Add statement'],
    ['skipped, seen by a colleague', { bank_statement_action: 'Skipped' }, [], { user_kyc_status: 'Not Required' }, ''],
    ['rejected', {}, [{ status: 'REJECTED' }], { user_kyc_status: 'Rejected' }, 'Send KYC again,Try uploading again'],
    ['skipped and sent after all', { bank_statement_action: 'Skipped' }, [{ status: 'PENDING' }], {}, ''],
  ])('shows the right button for a bank statement that was %s', async (_, profile, statements, user, button) => {
    start({ profile, user });
    await loadProfile({}, statements);
    expect(
      checks
        .missing()
        .map(check => check.button)
        .join(),
    ).toBe(button);
  });

  it.each<[string, Partial<Profile>, object[], boolean]>([
    ['nobody has applied for credit', {}, [], false],
    ['a lender is about to decide', { pgRequestedBy: { _id: 'u1' } }, [], true],
    ['the lender has set a limit without it', { pgRequestedBy: { _id: 'u1' }, payment_assured: true }, [], false],
    ['the last one was rejected', {}, [{ status: 'REJECTED' }], true],
  ])('suggests a missing bank statement as the next check or not: %s', async (_, profile, statements, isNext) => {
    start({ profile: { bank_statement_action: 'Skipped' } });
    await loadProfile(profile, statements);
    expect([checks.missing().length, !!checks.nextCheck]).toEqual([1, isNext]);
  });

  it('shows the KYC outside India until it is approved, begun or not', async () => {
    start({ country: MALAYSIA });
    await loadProfile({ kycStatus: undefined });
    expect(checks.missing()).toEqual([]);
    await loadBanner();
    expect(checks.nextCheck).toMatchObject({ title: 'Complete your KYC', picture: 'new' });
    await loadDirectors({ _id: 'd1' });
    expect(checks.nextCheck?.picture).toBe('begun');
    checks.kycLoader = true;
    await loadProfile({ kycStatus: 'Approved' });
    expect(checks.missing()).toEqual([]);
  });

  const legalTypeId = { _id: 'l1', legal_type_key: 'partnership' } as Profile['legalTypeId'];
  it.each<[string, string | undefined, string | null | undefined, boolean, string, hasBanner?: boolean]>([
    ['abroad, not begun', MALAYSIA, undefined, false, 'forward /begin'],
    ['abroad, begun', MALAYSIA, undefined, true, 'forward /go-on'],
    ['in India, never asked', undefined, null, false, 'forward /begin'],
    ['in India, never asked, without the banner', undefined, null, false, 'forward /kyc-information', false],
    ['in India, rejected, with directors', undefined, 'Rejected', true, 'KYC form'],
    ['in India, approved', undefined, 'Approved', true, 'forward /go-on'],
    ['in India, without a status', undefined, undefined, false, 'forward /go-on'],
  ])('opens the right page for the KYC: %s', async (_, country, user_kyc_status, hasDirectors, way, hasBanner = true) => {
    start({ country, user: { user_kyc_status } });
    storage.setText('kyc-reject-popup', String(new Date(Date.now() + 1e7)));
    await loadProfile({ legalTypeId });
    if (hasBanner) await loadBanner();
    await loadDirectors(...(hasDirectors ? [{ _id: 'd1' }] : []));
    checks.navigateKYC();
    expect([...recordedNavigation(), ...overlays.modal.mock.calls.map(() => 'KYC form')].join()).toBe(way);
    if (way === 'KYC form')
      expect(overlays.modal).toHaveBeenCalledWith('PaymentGuaranteeFormPage', {
        task_key: 'partnership',
        businessTypeId: 'l1',
        fromPage: 'home_kyc_banner',
      });
  });
});

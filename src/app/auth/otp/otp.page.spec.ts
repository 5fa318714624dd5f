import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute } from '@angular/router';
import { SESSION_END_WIPE, storage } from '@app/core/storage';
import { ChatService } from '@app/services/chat.service';
import { member, sessionProviders, recordedNavigation } from '../../../test-session';
import { OtpPage } from './otp.page';

const EMAIL = 'asha@malabar.test';
const answer = {
  access_token: 'token-2',
  user: { ...member.user, last_login_at: '2026-12-01' },
  realm_identifier: 'malabar',
  organization: member.organization,
  userOrganizations: [{ organization_id: member.organization, snOrgProfileData: member.snOrgProfile }],
};

describe('the sign-in with a code', () => {
  let http: HttpTestingController;
  const chat = vi.fn();

  beforeEach(() => {
    storage.setRecord('userOrganizations', []); // Left over from an earlier user.
    storage.setRecord('otp_details', { [EMAIL]: { counter: 7, last_triggered_at: new Date().toISOString() } });
    TestBed.configureTestingModule({
      imports: [OtpPage],
      providers: [
        ...sessionProviders(),
        { provide: ActivatedRoute, useValue: { snapshot: { params: { mode: 'Email', email: EMAIL } } } },
        { provide: ChatService, useValue: { enableSocketConnection: chat } },
      ],
    });
    http = TestBed.inject(HttpTestingController);
  });

  it('sends the code as a number and stores the response', async () => {
    const navigation = recordedNavigation();
    const page = TestBed.createComponent(OtpPage).componentInstance;
    void page.validateOTP(true, { email: EMAIL, otp: '012345' });
    void page.validateOTP(true, { email: EMAIL, otp: '012345' }); // A second tap sends nothing.
    const request = http.expectOne(r => r.url.endsWith('/auth/otp-login/Email'));
    expect(request.request.body).toEqual({ email: EMAIL, otp: 12345 });
    request.flush(answer);
    await vi.waitFor(() => expect(chat).toHaveBeenCalledOnce());

    expect(storage.text('accessToken')).toBe('token-2');
    expect(storage.record('organization')).toMatchObject({ _id: 'o1' });
    // Only stored if the user has several businesses, or an invitation.
    expect(storage.has('userOrganizations')).toBe(false);
    expect(storage.record('otp_details')).toEqual({});
    http.expectOne(r => r.url.endsWith('/org/get-user-data')).flush(member);
    await vi.waitFor(() => expect(navigation).toEqual(['root /tabs/home']));
  });

  it('does not mark a code as wrong that was only tried too often', async () => {
    const page = TestBed.createComponent(OtpPage).componentInstance;
    const isOver = page.validateOTP(true, { email: EMAIL, otp: '012345' });
    const refusal = { status: 429, statusText: 'Too Many Requests' };
    http.expectOne(r => r.url.endsWith('/auth/otp-login/Email')).flush({ message: 'This code was tried too often' }, refusal);
    await isOver;
    expect([page.codeError(), page.failure()]).toEqual(['', 'This code was tried too often']);
  });

  it('asks for a code instead of the name after the session of a new user has ended', () => {
    storage.setRecord('newcomer', { answer, name: { firstName: 'Asha', lastName: '' } });
    storage.remove(...SESSION_END_WIPE);
    const page = TestBed.createComponent(OtpPage).componentInstance;
    page.ngOnInit();
    expect(page.activePage()).toBe('otpDetail');
    page.ngOnDestroy();
  });
});

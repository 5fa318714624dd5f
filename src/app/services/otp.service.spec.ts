import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { storage } from '@app/core/storage';
import { OtpService } from './otp.service';

describe('OtpService', () => {
  let otp: OtpService;
  beforeEach(() => {
    vi.useFakeTimers();
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    otp = TestBed.inject(OtpService);
  });

  it.each([
    [1, 30],
    [5, 30],
    [6, 60],
    [10, 60],
    [11, 300],
    [500, 300],
  ])('after %s codes the next one has to wait %s seconds', (sent, seconds) => {
    for (let i = 0; i < sent; i++) otp.incCounter('asha@example.test');
    const open = Date.now() + seconds * 1000;
    vi.advanceTimersByTime(seconds * 1000 - 1);
    expect(otp.validateOTPTriggerAction('asha@example.test')).toEqual({ can_create_otp: false, can_trigger_at: open });
    expect(otp.getMyNextOTPTriggerOpenTime('asha@example.test')).toEqual({ has_limitation: true, next_trigger_time: open });
    vi.advanceTimersByTime(1); // the countdown has ended, the check still refuses
    expect(otp.validateOTPTriggerAction('asha@example.test').can_create_otp).toBe(false);
    expect(otp.getMyNextOTPTriggerOpenTime('asha@example.test')).toEqual({ has_limitation: false, next_trigger_time: open });
    vi.advanceTimersByTime(1);
    expect(otp.validateOTPTriggerAction('asha@example.test')).toEqual({ can_create_otp: true, can_trigger_at: 0 });
  });

  it('keeps recipients apart and forgets one at a time', () => {
    expect(otp.validateOTPTriggerAction('9876543210').can_create_otp).toBe(true);
    otp.incCounter('9876543210');
    otp.incCounter('asha@example.test');
    otp.clearCounter('9876543210');
    expect(otp.validateOTPTriggerAction('9876543210').can_create_otp).toBe(true);
    expect(otp.validateOTPTriggerAction('asha@example.test').can_create_otp).toBe(false);
  });

  it('doesn’t lock out a user whose clock was wrong', () => {
    otp.incCounter('9876543210');
    vi.setSystemTime(Date.now() - 864e5);
    expect(otp.validateOTPTriggerAction('9876543210').can_create_otp).toBe(true);
    expect(otp.getMyNextOTPTriggerOpenTime('9876543210').has_limitation).toBe(false);
  });

  it('sends wallet codes for the business that is stored at that moment', () => {
    storage.setText('systemUserId', 'user-7');
    storage.setText('realmIdentifier', 'first');
    const body = { input: { accountId: 'a1', amount: 10, receiver: 'Gulf Foods', contactNumber: '9876543210' } };
    storage.setText('realmIdentifier', 'second');
    otp.singlePayOTPTrigger(body).subscribe();
    const sent = TestBed.inject(HttpTestingController).expectOne(r => r.url.endsWith('/trigger-transfer-otp')).request;
    expect(sent.url).toMatch(/\/second\/user-7\/v1\/execution\/service\/run\/trigger-transfer-otp$/);
    expect(sent.body).toEqual(body);
    expect(sent.headers.get('x-tq-app-name')).toBe('ZoltraGlobal');
  });
});

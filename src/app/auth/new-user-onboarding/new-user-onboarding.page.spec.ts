import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import type { Country } from '@app/records/lists';
import { UtilService } from '@app/services/util.service';
import { sessionProviders, settle, recordedNavigation } from '../../../test-session';
import { NewUserOnboardingPage } from './new-user-onboarding.page';

const india: Country = { _id: 'in', country_code: 'IN', country_name: 'India', phonecode: '91' };
const germany: Country = { _id: 'de', country_code: 'DE', country_name: 'Germany', phonecode: '49' };

describe('NewUserOnboardingPage', () => {
  let http: HttpTestingController;
  let page: NewUserOnboardingPage;
  const requests = (path: string) => http.match(r => r.url.includes(path));

  function open(): void {
    TestBed.configureTestingModule({ providers: [sessionProviders(), provideRouter([]), { provide: Overlays, useValue: {} }] });
    http = TestBed.inject(HttpTestingController);
    TestBed.inject(UtilService).presentToast = () => Promise.resolve();
    TestBed.inject(Router).navigated = true;
    page = TestBed.runInInjectionContext(() => new NewUserOnboardingPage());
    page.ngOnInit();
  }
  beforeEach(() => {
    storage.setText('accessToken', 'token');
    storage.setRecord('user_cred', { _id: 'u1' });
  });
  afterEach(() => page.ngOnDestroy());

  it('waits for the code rule of the country that was chosen last, and follows it', async () => {
    open();
    page.country.onSelectionChange(germany);
    page.tabswitch('second_tab');
    page.prev('first_tab');
    page.country.onSelectionChange(india);
    page.tabswitch('second_tab');
    page.selectedPhoneNumber.setValue({ number: '90000 00777', countryCode: 'IN', dialCode: '+91' });
    page.tabswitch('third_tab');
    const [forGermany, forIndia] = requests('/get-system-config/');
    expect(forGermany.cancelled).toBe(true);
    await settle();
    expect([page.activeTab(), requests('verify-user-phone').length]).toEqual(['second_tab', 0]);
    forIndia.flush({ value: ['in'] });
    await settle();
    expect(page.activeTab()).toBe('third_tab');
    const [sms] = requests('/otp/send-otp-through-sms');
    expect(sms.request.body).toEqual({ country: 'IN', extension: '91', phone_number: '9000000777' });

    page.onOtpChange('4072');
    page.tabswitch('fourth_tab');
    const [save] = requests('verify-user-phone');
    const sent = { phoneNumber: '9000000777', deliveredTo: '919000000777', otp: '4072', countryId: 'in', user_id: 'u1' };
    expect(save.request.body).toMatchObject({ input: sent });
  });

  it('cancels a search when the user chooses a country meanwhile', () => {
    vi.useFakeTimers();
    open();
    page.country.typeCountry('ind');
    page.country.onSelectionChange(india);
    vi.advanceTimersByTime(600);
    expect([page.country.countryInfo(), requests('/countries').length]).toEqual([india, 1]);
  });

  it.each([
    ['a business, but no profile', 'forward /onboarding-organizations', '{"_id":"o1"}'],
    ['only a phone number', 'forward /organization-create', ''],
  ])('opens the next page by itself for a user with %s', async (_, way, organization) => {
    storage.setRecord('user_cred', { _id: 'u1', user_phone_number: { phone_number: '9000000777' } });
    if (organization) localStorage.setItem('organization', organization);
    open();
    requests('/get-user-data').forEach(refresh => refresh.flush({}));
    await settle();
    requests('/existing-organizations').forEach(lookup => lookup.flush([]));
    await settle();
    expect(recordedNavigation()).toEqual([way]);
  });
});

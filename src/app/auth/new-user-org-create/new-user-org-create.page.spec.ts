import { ElementRef } from '@angular/core';
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, provideRouter } from '@angular/router';
import { INDIA } from '@app/core/ids';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import type { Country } from '@app/records/lists';
import type { User } from '@app/records/people';
import { ChatService } from '@app/services/chat.service';
import { UtilService } from '@app/services/util.service';
import { member, sessionProviders, settle } from '../../../test-session';
import { NewUserOrgCreatePage } from './new-user-org-create.page';

const germany: Country = { _id: 'de', country_code: 'DE', country_name: 'Germany', phonecode: '49', currency: ['eur'] };
const india: Country = { _id: INDIA, country_code: 'IN', country_name: 'India', phonecode: '91', currency: ['inr'] };
const emirates: Country = { _id: 'ae', country_code: 'AE', country_name: 'United Arab Emirates', phonecode: '971', currency: ['aed'] };
const user: User = {
  _id: 'u1',
  user_email: { email: 'asha@noyyal.test' },
  user_phone_number: { phone_number: '9000000777', country: 'IN', ext: '91' },
};
const place = { state: { _id: 's1', state_name: 'Hamburg' }, city: { _id: 'c1', city_name: 'Hamburg' }, pincode: '20457' };

describe('NewUserOrgCreatePage', () => {
  let http: HttpTestingController;
  let page: NewUserOrgCreatePage;
  const toast = vi.fn(async () => undefined);
  const answer = (path: string, body: object | null, failure?: { status: number; statusText: string }) =>
    http.expectOne(r => r.url.includes(path)).flush(body, failure);

  async function open(country: Country, queryParams: object = {}): Promise<void> {
    storage.setRecord('country_selected', country);
    storage.setText('ownerUserId', 'owner');
    storage.setText('realmIdentifier', 'realm');
    TestBed.resetTestingModule().configureTestingModule({
      providers: [
        sessionProviders(),
        provideRouter([]),
        { provide: ActivatedRoute, useValue: { snapshot: { queryParams } } },
        { provide: ElementRef, useValue: new ElementRef(document.body) },
        { provide: Overlays, useValue: {} },
        { provide: ChatService, useValue: { enableSocketConnection: vi.fn() } },
      ],
    });
    http = TestBed.inject(HttpTestingController);
    TestBed.inject(UtilService).presentToast = toast;
    page = TestBed.runInInjectionContext(() => new NewUserOrgCreatePage());
    page.ngOnInit();
    answer('/default-values', { default_time_zone: { _id: 'zone' } });
    if (page.isCompletion) {
      answer('/countries', { data: [india, germany], count: 2 });
      await settle();
    }
    const fields = page.isIndia ? [{ field: 'iec-number', isRequired: false }, { field: 'pan', isRequired: true }] : []; // prettier-ignore
    answer('/country-fields/', fields);
    await settle();
  }
  const type = (values: object) => page.createOrgForm.patchValue(values as Record<string, string>);

  beforeEach(() => {
    storage.setText('accessToken', 'token');
    storage.setRecord('user_cred', user);
  });

  it('creates a new business, and claims an existing one under its stored name', async () => {
    await open(germany);
    type({ 'business-name': 'A&B Traders (P) Ltd.', ...place });
    page.submit();
    const { body } = http.expectOne(r => r.url.endsWith('vemo-claim-realm-data')).request as { body: { input: Record<string, object> } };
    expect(body.input).toMatchObject({
      mergeUser: false,
      mergeOrg: false,
      existing: { User: null },
      incoming: { User: { id: 'owner', primaryEmail: 'asha@noyyal.test' }, Realm: { id: 'realm', primaryEmail: 'asha@noyyal.test' } },
      profile_data: { owner_name: ' ', business_started_year: null, business_name: 'AB Traders P Ltd', trader_type: 'Importer' },
      org_data: {
        organization_name: 'A&B Traders (P) Ltd.',
        organization_state: place.state,
        organization_country: 'de',
        organization_currency: 'eur',
        organization_time_zone: 'zone',
        phone_number: '9000000777',
        phone_ext: '91',
      },
    });
    expect(Object.keys(JSON.parse(JSON.stringify(body.input['org_data'])) as object)).not.toContain('orgAdditionalDetails');

    storage.setRecord('migrationOrgData', { realmName: 'Sharavi Mills', contactNumber: '102', helmorUserId: '7', realmIdentifier: 'r7' });
    await open(germany, { realmIdentifier: 'r7' });
    type(place);
    page.submit();
    expect(http.expectOne(r => r.url.endsWith('vemo-claim-realm-data')).request.body).toMatchObject({
      input: {
        mergeUser: false,
        mergeOrg: true,
        existing: { User: null, Realm: { id: 'r7' } },
        org_data: { organization_name: 'Sharavi Mills', phone_number: '102' },
      },
    });
  });

  it('requires a postal code only in countries that have postal codes', async () => {
    for (const [country, isValid] of [
      [emirates, true],
      [germany, false],
    ] as const) {
      await open(country);
      type({ 'business-name': 'Rimal Spices', ...place, pincode: '' });
      expect(page.createOrgForm.valid, country.country_name).toBe(isValid);
    }
  });

  it('counts a PAN as verified only until the field changes', async () => {
    await open(india);
    const approve = () => answer('/validate-pan', { data: { data: { status: 'APPROVED', rejectionDetails: [] } } });
    type({ 'business-name': 'Noyyal', ...place, pan: 'ABCPN4821K' });
    void page.codes.validatePAN();
    type({ pan: 'ABCPN4821' });
    approve();
    await settle();
    expect(page.codes.validPanData()).toBe(false);
    type({ pan: 'ABCPN4821K' });
    void page.codes.validatePAN();
    approve();
    await settle();
    expect(page.codes.validPanData()).toBe(true);
    type({ pan: 'ABCPN4821L' });
    expect(page.codes.validPanData()).toBe(false);

    // A submit during the check waits for it instead of failing.
    page.submit();
    http.expectNone(r => r.url.endsWith('vemo-claim-realm-data'));
    approve();
    await settle();
    http.expectOne(r => r.url.endsWith('vemo-claim-realm-data'));
    expect(toast).not.toHaveBeenCalled();
  });

  it('rejects an unknown code, but lets the user continue if the trade register does not respond', async () => {
    await open(india);
    type({ 'iec-number': '1111111111' });
    void page.codes.getIecDetails('1111111111');
    answer('/iec-details/', { 'status-code': '103' });
    await settle();
    expect([page.btn_disabled, page.createOrgForm.controls['iec-number'].valid]).toEqual([true, false]);
    type({ 'iec-number': '2222222222' });
    void page.codes.getIecDetails('2222222222');
    answer('/iec-details/', null, { status: 503, statusText: 'Down' });
    await settle();
    expect([page.btn_disabled, page.createOrgForm.controls['iec-number'].valid]).toEqual([false, true]);
  });

  it('fills in the business of a code, but not over what the user types meanwhile', async () => {
    await open(india);
    type({ 'iec-number': '0588001122' });
    void page.codes.getIecDetails('0588001122');
    type({ 'business-name': 'Noy' });
    answer('/iec-details/', { 'status-code': '101', result: { name: 'Noyyal Leaf Traders', address: 'Mill Road', pan: 'ABCPN4821K' } });
    await settle();
    expect(page.createOrgForm.value).toMatchObject({ 'business-name': 'Noy', 'address-line-1': 'Mill Road' });
  });

  it('completes a business that somebody else has entered, in its own country', async () => {
    const known = { organization_country: germany, organization_city: place.city, organization_state: place.state };
    storage.setRecord('organization', { ...member.organization, ...known });
    storage.setRecord('sn-org-profile', { ...member.snOrgProfile, data_create_mode: 'invited' });
    await open(india);
    type({ pincode: '20457' });
    page.submit();
    const { method, body } = http.expectOne(r => r.url.endsWith('/organization/o1/p1')).request;
    expect(method).toBe('PATCH');
    expect(body).toMatchObject({
      organization: {
        organization_name: 'Malabar Spices',
        organization_country: 'de',
        organization_state: 's1',
        organization_city: 'c1',
        organization_pin_code: '20457',
      },
      profile: { trader_type: 'Exporter', business_categories: [{ _id: 'g1' }] },
    });
    expect(body).not.toHaveProperty('organization.businessIds');
  });
});

import { type HttpRequest, provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import type { Observable } from 'rxjs';
import { environment } from '@env';
import { storage } from '@app/core/storage';
import type { OmsStatusUpdateRequest } from '@app/records/orders';
import type { Country } from '@app/records/lists';
import type { Profile } from '@app/records/people';
import { LoansService } from './loans.service';
import { OrdersService } from './orders.service';
import { PgService } from './pg.service';
import { PostService } from './post.service';
import { RequirementsService } from './requirements.service';
import { TpaService } from './tpa.service';
import { VorizApiService } from './voriz-api.service';
import { WebService } from './web.service';
import { ZoltraPayService } from './zoltra-pay.service';

/** The request that a call sends. */
function sent(call: () => Observable<unknown>): HttpRequest<unknown> {
  const subscription = TestBed.runInInjectionContext(call).subscribe({ error: () => undefined });
  const { request } = TestBed.inject(HttpTestingController).expectOne(() => true);
  subscription.unsubscribe();
  return request;
}
const address = (request: HttpRequest<unknown>) => request.urlWithParams.replace(location.origin, '');
const service = <T>(type: new () => T): T => TestBed.inject(type);
const web = () => service(WebService);

const requester = (kycRequestedBy?: Profile['kycRequestedBy'], system_user_id?: string): Profile => ({
  _id: 'p1',
  business_name: 'Malabar Spices',
  kycRequestedBy,
  system_user_id,
});

beforeEach(() => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  storage.setText('realmIdentifier', '77');
  storage.setText('systemUserId', '501');
});

describe('Addresses', () => {
  const none = { search: '', category: undefined, sub_category: [] };
  it.each<[string, () => Observable<unknown>, string]>([
    ['a search without filters', () => web().getSearchList({ ...none, skip: 0, limit: 10 }), '/network/global/search?skip=0&limit=10'],
    [
      'a search with all filters, whatever their order',
      () =>
        web().getSearchList({
          business_type: 'LLP', state: 's', city: 'c', sub_category: ['1', '2', '3'], category: 'k', search: 'rice & oil', limit: 10, skip: 20,
        }), // prettier-ignore
      '/network/global/search?skip=20&limit=10&search=rice%20%26%20oil&category=k&sub_category=1&sub_category=2&sub_category=3&city=c&state=s&business_type=LLP',
    ],
    [
      'a list that is searched for nothing',
      () => web().getCountry({ search: '', skip: 0, limit: 5 }),
      '/accounts/countries?search=&skip=0&limit=5',
    ],
    ['an id from a link', () => web().getProfileDetail('../user?x=1'), '/network/sn-org-profile/..%2Fuser%3Fx%3D1'],
    [
      'own requirements',
      () => service(RequirementsService).getRequirement('mine', { ...none, category: [], skip: 0, limit: 30 }),
      '/network/sn-requirements/get-requirements/mine?skip=0&limit=30',
    ],
    [
      'own requirements of some categories',
      () => service(RequirementsService).getRequirement('mine', { skip: 0, limit: 30, search: 'tea', category: ['a', 'b'] }),
      '/network/sn-requirements/get-requirements/mine?skip=0&limit=30&search=tea&category=a%2Cb',
    ],
    [
      'a requirement for its owner',
      () => service(RequirementsService).getMyRequirementDetail('r1'),
      '/network/sn-requirements/get-my-requirement/r1?skip=0&limit=10',
    ],
    [
      'the same, sorted',
      () => service(RequirementsService).getMyRequirementDetail('r1', 'price'),
      '/network/sn-requirements/get-my-requirement/r1?sort=price&skip=0&limit=10',
    ],
    [
      'orders without a status',
      () =>
        service(OrdersService).omsMyOrderList({
          skip: 0,
          limit: 10,
          order_status: '',
          payment_status: '',
          request_payment_guarentee: false,
        }),
      '/oms/order/get-order-list?skip=0&limit=10&order_status=&payment_status=&request_payment_guarentee=false',
    ],
    [
      'ports of three countries',
      () => service(OrdersService).getPort({ search: '', skip: 0, limit: 100, country: ['1', '2', '3'] }),
      '/network/port/get-list?skip=0&limit=100&country=1&country=2&country=3',
    ],
    ['documents, as the platform has configured them', () => service(TpaService).getOrderList(null), '/oms/order/get-order-list'],
    [
      'documents of two types',
      () => service(TpaService).getOrderList({ search: '', documentType: ['SO', 'PO'], documentStatus: 'Initialized', createdOn: [] }),
      '/oms/order/get-order-list?search=&documentType=SO&documentType=PO&documentStatus=Initialized',
    ],
    [
      'an international loan',
      () =>
        service(LoansService).getLoanDetail({
          realmIdentifier: '77',
          systemUserId: '501',
          loanProgramId: 3,
          isDomestic: false,
          key: 'loanRequestId',
          loanId: '9&isDomestic=true',
        }),
      '/loans/loan-request/77/501/3?isDomestic=false&loanRequestId=9%26isDomestic%3Dtrue',
    ],
    [
      'a comment to delete',
      () => service(PostService).deleteComment({ source_id: 'post', id: 'comment' }),
      '/network/sn-comments/sn-comment?source_id=post&id=comment',
    ],
    [
      'a hosted text',
      () => service(VorizApiService).getSlideDetail('a b'),
      '/hosted/zoltra-language-xtnwq/endpoint/zoltra_slide_detail?slide_detail_type=a%20b',
    ],
    [
      'the safety guidelines',
      () => service(VorizApiService).getSafetyGuidelines(),
      '/hosted/qindral-help-djiwd/endpoint/qindral_social_safety',
    ],
  ])('%s', (_, call, expected) => expect(address(sent(call))).toBe(expected));
});

describe('The user in the URL of a request', () => {
  const pg = () => service(PgService);
  const loans = () => service(LoansService);
  const pay = () => service(ZoltraPayService);
  const history = {
    fromDate: 'a',
    toDate: 'b',
    ignoreOwnerTypesIn: 'QR',
    pageNo: 1,
    pageSize: 9,
    includePartyDetails: true,
    latestFirst: true,
    sendExtraDetails: true,
  };
  const loan = { input: { loanId: 1 } };
  const consent = { input: { contractId: 'c' } };

  // The ID in the path: the signed-in user is 501, the business's primary user 900.
  it.each<[string, Profile['kycRequestedBy'], string | undefined, () => Observable<unknown>, string]>([
    ['credit line, requester known to the registry', { registry_user_id: '900' }, '900', () => pg().fetchPgProductList(), '900'],
    ['credit line, requester known by record only', { _id: 'u9' }, '900', () => pg().fetchPgProductList(), '501'],
    ['credit line, nobody asked for the KYC', undefined, '900', () => pg().getAllLoans(), '501'],
    ['loan, requester known by record', { _id: 'u9' }, '900', () => loans().getLoanSummary(loan), '900'],
    ['loan, requester without a primary user', { _id: 'u9' }, undefined, () => loans().getLoanSummary(loan), '501'],
    ['transactions', { _id: 'u9' }, '900', () => pay().getTransactionHistory(history), '900'],
    ['wallet balance', { _id: 'u9', registry_user_id: '900' }, '900', () => pay().getVANAccBalance(), '501'],
    ['consent to buy now and pay later', { _id: 'u9', registry_user_id: '900' }, '900', () => web().loanConsentDetail(consent), '501'],
  ])('%s', (_, requestedBy, primary, call, user) => {
    storage.setRecord('sn-org-profile', requester(requestedBy, primary));
    expect(address(sent(call))).toContain(`/77/${user}/`);
  });

  it('names the applicant as a number and the signed-in user in the header', () => {
    storage.setRecord('sn-org-profile', requester({ registry_user_id: '900' }, '900'));
    const { body, headers } = sent(() => pg().fetchPgProductList());
    expect(body).toMatchObject({ input: { userRealmId: 900, default_tag: [] } });
    expect(headers.get('x-tq-system-user-id')).toBe('501');
    expect(headers.get('x-tq-tool-id')).toBe('zoltra-global');
  });

  it('uses a newly chosen organisation from the next request on', () => {
    expect(address(sent(() => loans().getLoanSummary(loan)))).toBe('/workflow/engine/77/501/v1/execution/service/run/loan-summary');
    storage.setText('realmIdentifier', '78');
    expect(address(sent(() => loans().getLoanSummary(loan)))).toContain('/78/501/');
  });
});

describe('The service credential', () => {
  it.each<[string, () => Observable<unknown>, boolean]>([
    ['call back request', () => web().createBotMessage({ roomId: 'r', systemUserId: '9' }), true],
    ['credit line', () => service(PgService).fetchPgDetail(), true],
    [
      'repayment',
      () =>
        service(LoansService).initiateLoanRepayment({
          sourceTransactionId: 1,
          amount: 5,
          provider: '',
          flow: '',
          repaymentType: 'FULL',
          lenderId: 3,
        }),
      true,
    ],
    ['bank statement', () => service(PgService).uploadBankStatement({ input: {} as never }, undefined, '900'), false],
    ['profile', () => web().getProfileDetail('p'), false],
  ])('%s', (_, call, expected) => {
    expect(sent(call).headers.get('Authorization')).toBe(expected ? `Basic ${environment.service_credential}` : null);
  });
});

describe('A record by its id', () => {
  it.each([
    ['is passed on', { data: { _id: 'p' } }, undefined],
    ['is missing if the response is empty', {}, 404],
    ['is missing if the response contains none', { data: null }, 404],
    ['is missing if there is no response body', null, 404],
  ])('%s', (_, answer, status) => {
    let failure: { status?: number } | undefined;
    web()
      .getProfileDetail('p')
      .subscribe({ error: (error: object) => (failure = error) });
    TestBed.inject(HttpTestingController)
      .expectOne(() => true)
      .flush(answer);
    expect(failure?.status).toBe(status);
  });
});

describe('An empty answer', () => {
  it.each([
    ['fails a request that reads data', () => web().getTermsStatus(), 500],
    ['means that a change has succeeded', () => web().connectionCreate('b'), undefined],
    ['means that no identity was checked yet', () => service(ZoltraPayService).getKycVerificationStatus({ userTypeId: 8 }), undefined],
  ])('%s', (_, call: () => Observable<unknown>, status) => {
    let failure: { status?: number } | undefined;
    call().subscribe({ error: (error: object) => (failure = error) });
    TestBed.inject(HttpTestingController)
      .expectOne(() => true)
      .flush(null);
    expect(failure?.status).toBe(status);
  });
});

describe('Display configuration', () => {
  const india = { country: { _id: 'in' } as Country };
  it.each([
    ['nothing for a signed-in user', '', undefined, null, null],
    ['trade and country of a guest', 'Importer', india, 'Importer', 'in'],
    // The trade stays in storage after a logout, the country doesn't.
    ['nothing for a trade without a country', 'Importer', undefined, null, null],
  ])('%s', (_, trade, guest, tradertype, country) => {
    storage.setText('trader_type', trade);
    storage.setRecord('guestConfiguration', guest);
    const { headers } = sent(() => web().dynamicContent('footer-menu'));
    expect([headers.get('tradertype'), headers.get('country')]).toEqual([tradertype, country]);
  });
});

describe('A status update of an order', () => {
  const update: OmsStatusUpdateRequest = {
    id: '1',
    status: 'Rejected',
    status_key: 'rejected',
    status_code: 3,
    orderId: 'R-1',
    isPgEnabled: false,
  };
  it.each([
    ['no action', undefined, undefined, {}],
    ['order turned down', 'Order Reject', undefined, { isConsentUpdate: false }],
    ['closure taken back, with a consent', 'Closure Withdraw', { user_id: 'o1' }, { user_id: 'o1', isConsentUpdate: true }],
  ])('%s', (_, actionType, input, expected) => {
    const given = { ...update, actionType, input };
    const { body } = sent(() => service(OrdersService).omsUpdateSaleOrderStatus(given));
    expect(JSON.parse(JSON.stringify(body))).toEqual(JSON.parse(JSON.stringify({ ...update, actionType, input: expected })));
    expect(given.input).toEqual(input);
  });
});

describe('The options of a configured field', () => {
  const options =
    (baseurl: string, endpoint = '/countries') =>
    () =>
      service(ZoltraPayService).getFieldOptions({ type: 'GET', baseurl, endpoint });
  it('come from the address in the named setting', () => {
    expect(address(sent(options('lms_base_url')))).toBe('/lms/countries');
  });
  it.each([
    ['service_credential', '/countries'],
    ['product_key', '/countries'],
    ['accounts_base_url', '.elsewhere.example/'],
    ['accounts_base_url', '//elsewhere.example/'],
  ])('are never asked for with %s%s', (baseurl, endpoint) => expect(options(baseurl, endpoint)).toThrow());
});

it('reports a checkout as form data and returns the response with its headers', () => {
  let location: string | null | undefined;
  const order = { partnerOrderId: 'order_1', repaymentTransactionId: 't1', appId: 33 };
  service(LoansService)
    .razorpayCallBackUrlApi(order, 'razorpay_payment_id=pay_1')
    .subscribe(answer => (location = answer.headers.get('Location')));
  const call = TestBed.inject(HttpTestingController).expectOne(r => r.url.startsWith(environment.razorpay_success_base_url));
  expect(call.request.headers.get('Content-Type')).toBe('application/x-www-form-urlencoded');
  call.flush('not JSON', { headers: { Location: 'zg-loan/detail' } });
  expect(location).toBe('zg-loan/detail');
});

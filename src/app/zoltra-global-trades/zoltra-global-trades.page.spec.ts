import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute } from '@angular/router';
import { BehaviorSubject } from 'rxjs';
import { storage } from '@app/core/storage';
import { ZoltraGlobalTradesPage } from './zoltra-global-trades.page';

const userId = { first_name: [{ description: 'Farah' }] };
const kamDetails = [{ roomId: '!m', systemUserId: '9', kam: { userId } }];

function open(queryParams: BehaviorSubject<object>, data = {}) {
  storage.setText('accessToken', 'a&b=c');
  storage.setText('platform', 'Android');
  storage.setRecord('organization', { _id: 'o1', organization_name: 'Sons & Daughters #1', organization_portal_name: 'sons' });
  storage.setRecord('user_cred', { _id: 'u1', registry_user_id: '700001' });
  TestBed.configureTestingModule({ providers: [provideHttpClient(), { provide: ActivatedRoute, useValue: { queryParams } }] });
  const { componentInstance: page, componentRef } = TestBed.createComponent(ZoltraGlobalTradesPage);
  componentRef.setInput('data', data);
  page.ngOnInit();
  return page;
}
const parametersOf = (page: ZoltraGlobalTradesPage) => new URL(page.address()).searchParams;
const member = {
  organizationId: 'o1',
  systemUserId: '700001',
  organizationName: 'Sons & Daughters #1',
  isWithLoanList: true,
  user_id: 'u1',
};

it.each([
  ['the tab', {}, {}, { type: 'trade', chatRedirection: {} }],
  ['a loan', { type: 'loan', roomId: '!l' }, {}, { type: 'loan', chatRedirection: { roomId: '!l' } }],
  [
    'an order to approve',
    { type: 'loan', isLoanOrderApproval: 'true' },
    {},
    { type: 'loan', chatRedirection: {}, isLoanOrderApproval: true },
  ],
  ['a link with an id', { id: '7' }, {}, { chatRedirection: {} }],
  [
    'the manager, whatever the page below shows',
    { activeTab: 'home' },
    { type: 'kam', roomId: '!m', kamDetails },
    { type: 'kam', chatRedirection: { roomId: '!m', kamDetails: userId } },
  ],
])('passes the user and the target to the module: %s', (_, query, data, wanted) => {
  const parameters = parametersOf(open(new BehaviorSubject<object>(query), data));
  expect([...parameters.keys()]).toEqual(['localStorageData', 'accessToken', 'parentUrl', 'platformData', 'random']);
  expect(JSON.parse(parameters.get('localStorageData')!)).toEqual({ ...member, ...wanted });
  expect(parameters.get('accessToken')).toBe('a&b=c');
  expect(JSON.parse(parameters.get('platformData')!)).toEqual({ appType: 'Zoltra-Global', type: 'Android', device: 'mobile' });
});

it('shows a loan when it is opened for one again', () => {
  const query = new BehaviorSubject<object>({});
  const page = open(query);
  query.next({ type: 'loan', roomId: '!l' });
  expect(JSON.parse(parametersOf(page).get('localStorageData')!)).toMatchObject({ type: 'loan', chatRedirection: { roomId: '!l' } });
});

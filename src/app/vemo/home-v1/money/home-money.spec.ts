import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { INDIA, MALAYSIA } from '@app/core/ids';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import type { FinancialProductEntry } from '@app/records/credit';
import type { Organization } from '@app/records/people';
import { member, sessionProviders, storeMember } from '../../../../test-session';
import { HomeRetries } from '../home-retries';
import { HomeRecords } from '../home-records';
import { HomeMoney } from './home-money';

const credit = (transactionStatus?: string | null, more: Partial<FinancialProductEntry> = {}) =>
  ({ name: 'Zoltra Credit', show: true, transactionStatus, ...more }) as FinancialProductEntry;

/** The money of a business, with all responses loaded. */
function moneyOf(data: FinancialProductEntry[], { country = INDIA, trader_type = 'Exporter', closed = false } = {}): HomeMoney {
  TestBed.resetTestingModule();
  storeMember();
  storage.setRecord('sn-org-profile', { ...member.snOrgProfile, trader_type });
  storage.setRecord('organization', { ...member.organization, organization_country: { _id: country } } as Organization);
  TestBed.configureTestingModule({
    providers: [...sessionProviders(), HomeMoney, HomeRetries, HomeRecords, { provide: Overlays, useValue: {} }],
  });
  TestBed.inject(HomeRecords).read();
  const http = TestBed.inject(HttpTestingController);
  const money = TestBed.inject(HomeMoney);
  money.getDisablePGOnboardingStatus();
  http.expectOne(({ url }) => url.includes('home_settings')).flush({ value: { disablePgOnboarding: closed } });
  money.yourMoney();
  for (const request of http.match(({ url }) => url.includes('financial-meta-data')))
    request.flush({ data, organizationCurrency: { _id: 'c', currency_code: 'INR' } });
  return money;
}

it('shows the card to importers and exporters if a product is on offer, in India always', () => {
  const hidden = [credit('NA', { show: false })];
  expect(moneyOf(hidden).showCard()).toBe(true);
  expect(moneyOf(hidden, { country: 'de' }).showCard()).toBe(false);
  expect(moneyOf([credit('NA')], { country: 'de' }).showCard()).toBe(true);
  expect(moneyOf([credit('NA')], { trader_type: 'FF' }).showCard()).toBe(false);
  expect(moneyOf([]).rows()).toEqual([]);
});

it('hides the credit line while applications are closed, unless the business has applied for it', () => {
  const closed = (status?: string | null) => moneyOf([credit(status)], { closed: true });
  expect([null, 'NA', 'PENDING', 'REJECTED', 'APPROVED', undefined].map(status => closed(status).isDisablePGOnboarding)).toEqual(
    // Without a status in the response, nothing counts as closed.
    [true, true, true, true, false, false],
  );
  expect(closed('NA').rows()).toEqual([]);
  expect(closed('PENDING').rows()).toMatchObject([{ status: 'lender-is-checking' }]);
  expect(moneyOf([credit('NA')], { closed: true, country: 'de' }).rows()).toHaveLength(1);
});

it('shows the wallet first, and adds up the limits of several loan programmes', () => {
  const limit = [80, 60].map(amount => ({ loanProductId: { name: 'One' }, amount, overAllAmount: 100 }));
  const wallet = { name: 'Zoltra Pay', show: true, transactionStatus: 'APPROVED', transcationDetail: { limit: 0 } };
  // Malaysian limits come without a name and a status.
  const { rows } = moneyOf([{ show: true, limit, currency_code: 'MYR' } as FinancialProductEntry, wallet], { country: MALAYSIA });
  expect(rows()).toMatchObject([
    { title: 'wallet', amount: 0, currency: 'INR', path: '/zoltra-pay/phone' },
    { title: 'trade-credit', amount: 140, currency: 'MYR', path: '/zg-loan/dashboard' },
  ]);
});

it('leads to the loans once everything is signed', () => {
  const pathWith = (pgStatus: string) => moneyOf([credit('APPROVED', { transcationDetail: { pgData: { pgStatus } } })]).rows()[0].path;
  expect([pathWith('APPROVED'), pathWith('REJECTED')]).toEqual(['/pg/landing', '/zg-loan/dashboard']);
});

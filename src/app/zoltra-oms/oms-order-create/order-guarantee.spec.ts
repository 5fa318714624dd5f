import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { sumText } from '@app/core/money';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import type { Organization, Profile } from '@app/records/people';
import { PgService } from '@app/services/pg.service';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { OrderGuarantee } from './order-guarantee';

const pgData = {
  availableLimit: 1_000_000,
  pgStatus: 'APPROVED',
  loans: [{ id: 9, status: 'APPROVED', lender: { id: 3 } }],
  loanAgreementStatus: [{ loanId: 9, refId: 'COMPLETED' }],
  mandates: [{ id: 1, active: true, lenderId: 3, loanId: 9, amount: 1, mandateType: 'emandate', mandateStatus: 'REGISTER_SUCCESS' }],
};

/** A credit line of one million rupees, for a business whose own currency is now `currency_code`. */
function guaranteeFor(currency_code: string, loanProductId?: number): OrderGuarantee {
  storage.setRecord('organization', { organization_currency: { currency_code } } as Organization);
  storage.setRecord('sn-org-profile', { _id: 'own' } as Profile);
  const entry = { name: 'Zoltra Credit', show: true, currency_code: 'INR', transcationDetail: { pgData } };
  const web = {
    getFinancialMetaDataRes: () => of({ data: [entry] }),
    getAnnexureType: () => of({ value: { commerce: 'goods' } }),
    getProfileDetail: () => of({ data: { payment_assured: true } }),
  };
  const providers = [
    { provide: WebService, useValue: web },
    { provide: PgService, useValue: { fetchPgProductList: () => of({ data: { pgEnabledLoanProducts: [{ id: loanProductId }] } }) } },
    { provide: UtilService, useValue: {} },
    { provide: Overlays, useValue: {} },
  ];
  TestBed.configureTestingModule({ providers });
  const guarantee = TestBed.runInInjectionContext(() => new OrderGuarantee(() => 'buy'));
  guarantee.load();
  return guarantee;
}

it.each([
  ['INR', false],
  // The amount is in the business's own currency, so it can't be compared with a limit in rupees.
  ['VND', true],
])('the limit of a credit line stays in rupees for a business whose own currency is %s', (currency, covers) => {
  const guarantee = guaranteeFor(currency);
  expect(guarantee.limitText).toContain(sumText({ amount: 1_000_000, currency: 'INR' }));
  expect(guarantee.covers(2_000_000)).toBe(covers);
});

it('a guarantee is offered only if the loan behind it is known', () => {
  expect(guaranteeFor('INR').showPgUiEnable()).toBe(false);
  TestBed.resetTestingModule();
  expect(guaranteeFor('INR', 301).showPgUiEnable()).toBe(true);
});

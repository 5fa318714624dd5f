import { TestBed } from '@angular/core/testing';
import type { LocLoan } from '@app/records/credit';
import { LoanHelperService } from './loan-helper.service';

const line = (id: number, more: Partial<LocLoan> = {}): LocLoan => ({
  loan: { id },
  loanProductDetails: { id: 301, lenderId: 3 },
  ...more,
});
const share = (loanSubType: string, maxDrawingPowerPercentage?: number) => ({ loanSubType, maxDrawingPowerPercentage });
const helper = () => TestBed.inject(LoanHelperService);

it('keeps the lines that can pay sellers, with the loans that did', () => {
  const drawn = (id: number, loanSubType: string) => ({ id, parentId: 1, loanSubType, loanStatus: 'ACTIVE' });
  const childLoans = [drawn(11, 'TRADE_FINANCE'), drawn(12, 'PAYMENT_ASSURANCE_BNPL'), drawn(13, 'payment_assurance_bnpl')];
  const lines = helper().appendLimitToLoans(
    [line(1, { childLoans }), line(2), line(3), line(4), line(5)],
    [
      { identifier: 5, limitAtSubTypeLevel: [share('TRADE_FINANCE', 40)] },
      { identifier: '1', limitAtSubTypeLevel: [share('TRADE_FINANCE'), share('payment_assurance_bnpl', 20)] },
      { identifier: 2, limitAtSubTypeLevel: [share('PAYMENT_ASSURANCE_BNPL', 0)] },
      { identifier: 3, limitAtSubTypeLevel: [] },
    ],
  );
  const eligible = helper().getEligibleBnplLoans(lines);
  expect(eligible.map(entry => [entry.loan.id, entry.childLoans?.map(loan => loan.id)])).toEqual([[1, [12]]]);
  expect(helper().appendLimitToLoans()).toEqual([]);
});

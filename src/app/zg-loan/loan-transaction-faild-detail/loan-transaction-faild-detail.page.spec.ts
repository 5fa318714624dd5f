import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { of } from 'rxjs';
import type { CashTransaction } from '@app/records/wallet';
import { sessionProviders } from '../../../test-session';
import { LoanReader } from '../loans/loan-reader';
import { LoanTransactionFaildDetailPage } from './loan-transaction-faild-detail.page';

describe('the page of a repayment', () => {
  it('shows that the lender has confirmed it, even while another repayment is pending', async () => {
    vi.useFakeTimers();
    const payment = (cashTransactionId: number, cashTransactionStatusType: string) =>
      ({ cashTransactionId, currentStatus: { cashTransactionStatusType } }) as CashTransaction;
    let payments = [payment(1, 'INITIATED'), payment(2, 'INITIATED')];
    vi.spyOn(LoanReader.prototype, 'read').mockImplementation(() => of({ loan: {}, payments }));
    vi.spyOn(LoanReader.prototype, 'payments').mockImplementation(() => of(payments));
    const snapshot = { queryParamMap: convertToParamMap({ stxnid: 3107, txnid: 1 }) };
    TestBed.configureTestingModule({
      imports: [LoanTransactionFaildDetailPage],
      providers: [...sessionProviders(), { provide: ActivatedRoute, useValue: { snapshot } }],
    }).overrideTemplate(LoanTransactionFaildDetailPage, '');
    const page = TestBed.createComponent(LoanTransactionFaildDetailPage).componentInstance;
    TestBed.tick();
    expect(page.explanation()).toBe('payment-under-way-text');
    payments = [payment(1, 'COMPLETED'), payment(2, 'INITIATED')];
    await vi.advanceTimersByTimeAsync(6000);
    expect(page.explanation()).toBe('payment-received-text');
  });
});

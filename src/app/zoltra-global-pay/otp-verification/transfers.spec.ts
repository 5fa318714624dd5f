import { TestBed } from '@angular/core/testing';
import { catchError, firstValueFrom, NEVER, type Observable, of, throwError } from 'rxjs';
import { PagePendingRequest } from '@app/core/pending-request';
import { OtpService } from '@app/services/otp.service';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import { sessionProviders } from '../../../test-session';
import { Transfers, type WalletOtpRequest } from './transfers';

const request = {
  sourcePage: 'payPaymentDetail',
  singlePayOtpBody: { input: { receiver: 'Palar', amount: 7 } },
  singlePayData: { input: { paymentId: 5, amount: 7 } },
} as unknown as WalletOtpRequest;
const together = {
  sourcePage: 'bulkPaymentDetail',
  bulkOtpTrigger: { input: { amount: 9 } },
  bulkPayBody: { input: { paymentIds: [5, 6] } },
} as unknown as WalletOtpRequest;
/** The bank is still transferring the money. */
const paid = { id: 5, currentStatus: { cashTransactionStatusType: 'PENDING' } };
const open = { id: 6, currentStatus: { cashTransactionStatusType: 'REQUESTED' } };

it.each<[string, WalletOtpRequest, Observable<never>, number | string | undefined, object[]?]>([
  ['without a response is the user’s own', request, NEVER, 5],
  ['with a lost connection is the user’s own', request, throwError(() => ({ status: 0 })), 5],
  ['of several without a response is the user’s own', together, NEVER, ''],
  ['that was refused was paid by somebody else', request, throwError(() => ({ status: 409 })), undefined],
  ['without a response may be unpaid if the service names no status', request, NEVER, 'unknown', [{ id: 5 }]],
])('a request that is paid after a payment %s', async (_, data, answer, found, details = [paid, open]) => {
  TestBed.configureTestingModule({
    providers: [
      sessionProviders(),
      { provide: OtpService, useValue: { singlePayTransferMoney: () => answer } },
      { provide: ZoltraPayService, useValue: { bulkPayTransferMoney: () => answer, getPaymentDetail: () => of({ data: details }) } },
    ],
  });
  const transfer = TestBed.inject(Transfers).of(data);
  const waiting = TestBed.runInInjectionContext(() => new PagePendingRequest());
  await expect(waiting.send(transfer.confirm('123456'), 1)).rejects.toBeDefined();
  expect(await firstValueFrom(transfer.find().pipe(catchError(() => of('unknown'))))).toBe(found);
});

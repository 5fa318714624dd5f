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
/** The bank is still transferring the money. */
const paid = { id: 5, currentStatus: { cashTransactionStatusType: 'PENDING' } };

it.each<[string, Observable<never>, number | string | undefined, object?]>([
  ['without a response is the user’s own', NEVER, 5],
  ['with a lost connection is the user’s own', throwError(() => ({ status: 0 })), 5],
  ['that was refused was paid by somebody else', throwError(() => ({ status: 409 })), undefined],
  ['without a response may be unpaid if the service names no status', NEVER, 'unknown', { id: 5 }],
])('a request that is paid after a payment %s', async (_, answer, found, detail = paid) => {
  TestBed.configureTestingModule({
    providers: [
      sessionProviders(),
      { provide: OtpService, useValue: { singlePayTransferMoney: () => answer } },
      { provide: ZoltraPayService, useValue: { getPaymentDetail: () => of({ data: [detail] }) } },
    ],
  });
  const transfer = TestBed.inject(Transfers).of(request);
  const waiting = TestBed.runInInjectionContext(() => new PagePendingRequest());
  await expect(waiting.send(transfer.confirm('123456'), 1)).rejects.toBeDefined();
  expect(await firstValueFrom(transfer.find().pipe(catchError(() => of('unknown'))))).toBe(found);
});

import { TestBed } from '@angular/core/testing';
import { firstValueFrom, NEVER, type Observable, of, throwError } from 'rxjs';
import { PagePatience } from '@app/core/patience';
import { OtpService } from '@app/services/otp.service';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import { sessionProviders } from '../../../test-session';
import { Transfers, type WalletOtpRequest } from './transfers';

const request = {
  sourcePage: 'payPaymentDetail',
  singlePayOtpBody: { input: { receiver: 'Palar', amount: 7 } },
  singlePayData: { input: { paymentId: 5, amount: 7 } },
} as unknown as WalletOtpRequest;
const paid = {
  id: 5,
  currentStatus: { cashTransactionStatusType: 'COMPLETED' },
  additionalDetails: [{ name: 'BANK_REFERENCE_NUMBER', value: 'UTR1' }],
};

it.each<[string, Observable<never>, number | undefined]>([
  ['was never answered, as the user’s own', NEVER, 5],
  ['got lost, as the user’s own', throwError(() => ({ status: 0 })), 5],
  ['was refused, as somebody else’s', throwError(() => ({ status: 409 })), undefined],
])('takes a request that is paid after its payment %s', async (_, answer, found) => {
  TestBed.configureTestingModule({
    providers: [
      sessionProviders(),
      { provide: OtpService, useValue: { singlePayTransferMoney: () => answer } },
      { provide: ZoltraPayService, useValue: { getPaymentDetail: () => of({ data: [paid] }) } },
    ],
  });
  const transfer = TestBed.inject(Transfers).of(request);
  const waiting = TestBed.runInInjectionContext(() => new PagePatience());
  await expect(waiting.answer(transfer.confirm('123456'), 1)).rejects.toBeDefined();
  expect(await firstValueFrom(transfer.find())).toBe(found);
});

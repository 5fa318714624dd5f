import { TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { PendingRequest } from '@app/core/pending-request';
import { Checkout, type CheckoutOutcome } from '@app/device/checkout';
import { type GatewayResult, GatewayService } from './gateway.service';
import { LoansService } from './loans.service';
import { VorizApiService } from './voriz-api.service';

const order = { partnerOrderId: 'order_1', partnerKeyId: 'key', partnerKeyName: 'Partner', cashTransactionId: '1' };
const sum = { amount: 100, currency: 'INR' };
const begin = vi.fn(() => of({ id: 1, order, options: { amount: 100, description: '' } }));
const ask = vi.fn(() => Promise.resolve(true));
const dialog = vi.fn(() => Promise.resolve<boolean | undefined>(undefined));
const open = vi.fn((): Promise<CheckoutOutcome> => Promise.resolve({ closed: true }));
/** Sets the service up as after a fresh start of the app. */
function start(): (isPaid: boolean | null) => Promise<GatewayResult | undefined> {
  TestBed.resetTestingModule();
  const others = [LoansService, VorizApiService].map(provide => ({ provide, useValue: {} }));
  TestBed.configureTestingModule({
    providers: [
      { provide: Checkout, useValue: { load: () => Promise.resolve(), open } },
      { provide: Overlays, useValue: { ask, dialog } },
      ...others,
    ],
  });
  const gateway = TestBed.inject(GatewayService);
  return isPaid => gateway.pay({ about: 'loan 1', sum, begin, wasPaid: () => of(isPaid) }, new PendingRequest());
}

it('finds a payment that the bank confirms late, after its checkout was closed and a second attempt was refused', async () => {
  const pay = start();
  expect(await pay(false)).toMatchObject({ id: '1', checkout: { outcome: { closed: true } } });
  begin.mockReturnValueOnce(throwError(() => ({ status: 400 })));
  await expect(pay(false)).rejects.toMatchObject({ status: 400 });
  expect(ask).not.toHaveBeenCalled();
  expect(await pay(true)).toEqual({ id: '1' });
  expect(open).toHaveBeenCalledOnce();
  // The user is told that this is the earlier payment, not the new one.
  expect(ask).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ sums: [sum] }));
});

it('finds the newer payment when an older checkout ends in another window', async () => {
  let end!: (outcome: CheckoutOutcome) => void;
  open.mockReturnValueOnce(new Promise(done => (end = done))).mockReturnValueOnce(new Promise(() => undefined));
  const other = start()(false);
  await vi.waitFor(() => expect(open).toHaveBeenCalledTimes(1));
  begin.mockReturnValueOnce(of({ id: 2, order, options: { amount: 100, description: '' } }));
  void start()(false);
  await vi.waitFor(() => expect(open).toHaveBeenCalledTimes(2));
  end({ paid: {} } as CheckoutOutcome);
  await other;
  expect(await start()(true)).toEqual({ id: '2' });
});

it('finds a payment once if the phone closed the app during the checkout', async () => {
  open.mockReturnValueOnce(new Promise(() => undefined));
  void start()(false);
  await vi.waitFor(() => expect(open).toHaveBeenCalledOnce());
  // It does so again before the user has read about the payment.
  ask.mockReturnValueOnce(new Promise(() => undefined));
  void start()(true);
  await vi.waitFor(() => expect(ask).toHaveBeenCalledOnce());
  expect(await start()(true)).toEqual({ id: '1' });
  expect(await start()(true)).toMatchObject({ checkout: {} });
});

it('asks whether the user has paid if the phone closed the app during the checkout, but not if they closed the checkout', async () => {
  open.mockReturnValueOnce(new Promise(() => undefined));
  void start()(null);
  await vi.waitFor(() => expect(open).toHaveBeenCalledOnce());
  expect(await start()(null)).toBeUndefined();
  dialog.mockResolvedValueOnce(false);
  expect(await start()(null)).toEqual({ id: '1' });
  dialog.mockResolvedValueOnce(true);
  expect([await start()(null), await start()(null)]).toMatchObject([{ checkout: {} }, { checkout: {} }]);
  expect(dialog).toHaveBeenCalledTimes(3);
});

import { TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { Patience } from '@app/core/patience';
import { Checkout, type CheckoutOutcome } from '@app/device/checkout';
import { type GatewayEnd, GatewayService } from './gateway.service';
import { LoansService } from './loans.service';
import { VorizApiService } from './voriz-api.service';

const order = { partnerOrderId: 'order_1', partnerKeyId: 'key', partnerKeyName: 'Partner', cashTransactionId: '1' };
const begin = vi.fn(() => of({ id: 1, order, look: { amount: 100, description: '' } }));
const ask = vi.fn(() => Promise.resolve(true));
const open = vi.fn((): Promise<CheckoutOutcome> => Promise.resolve({ closed: true }));
/** The app as it has just started. */
function start(): (isPaid: boolean) => Promise<GatewayEnd | undefined> {
  TestBed.resetTestingModule();
  const others = [LoansService, VorizApiService].map(provide => ({ provide, useValue: {} }));
  TestBed.configureTestingModule({
    providers: [
      { provide: Checkout, useValue: { load: () => Promise.resolve(), open } },
      { provide: Overlays, useValue: { ask } },
      ...others,
    ],
  });
  const gateway = TestBed.inject(GatewayService);
  return isPaid => gateway.pay({ about: 'loan 1', begin, wasPaid: () => of(isPaid) }, new Patience());
}

it('still finds a payment whose checkout was closed, after a bank has taken its time and a second try was refused', async () => {
  const pay = start();
  expect(await pay(false)).toMatchObject({ id: '1', now: { outcome: { closed: true } } });
  begin.mockReturnValueOnce(throwError(() => ({ status: 400 })));
  await expect(pay(false)).rejects.toMatchObject({ status: 400 });
  expect(ask).not.toHaveBeenCalled();
  expect(await pay(true)).toEqual({ id: '1' });
  expect(open).toHaveBeenCalledOnce();
  // Whoever means the next payment mustn't take it for this one.
  expect(ask).toHaveBeenCalledOnce();
});

it('still finds it when a checkout in another window has ended since', async () => {
  let end!: (outcome: CheckoutOutcome) => void;
  open.mockReturnValueOnce(new Promise(done => (end = done))).mockReturnValueOnce(new Promise(() => undefined));
  const other = start()(false);
  await vi.waitFor(() => expect(open).toHaveBeenCalledTimes(1));
  begin.mockReturnValueOnce(of({ id: 2, order, look: { amount: 100, description: '' } }));
  void start()(false);
  await vi.waitFor(() => expect(open).toHaveBeenCalledTimes(2));
  end({ failed: {} } as CheckoutOutcome);
  await other;
  expect(await start()(true)).toEqual({ id: '2' });
});

it('finds a payment during which the phone has closed the app, and doesn’t take a later one for it', async () => {
  open.mockReturnValueOnce(new Promise(() => undefined));
  void start()(false);
  await vi.waitFor(() => expect(open).toHaveBeenCalledOnce());
  expect(await start()(true)).toEqual({ id: '1' });
  expect(await start()(true)).toMatchObject({ now: {} });
});

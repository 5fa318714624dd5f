import { TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';
import { Patience } from '@app/core/patience';
import { Checkout } from '@app/device/checkout';
import { GatewayService } from './gateway.service';
import { LoansService } from './loans.service';
import { VorizApiService } from './voriz-api.service';

it('still finds a payment whose checkout was closed, after a bank has taken its time and a second try was refused', async () => {
  const open = vi.fn().mockResolvedValue({ closed: true });
  const others = [LoansService, VorizApiService].map(provide => ({ provide, useValue: {} }));
  TestBed.configureTestingModule({ providers: [{ provide: Checkout, useValue: { open } }, ...others] });
  const gateway = TestBed.inject(GatewayService);
  const order = { partnerOrderId: 'order_1', partnerKeyId: 'key', partnerKeyName: 'Partner', cashTransactionId: '1' };
  const begin = vi.fn(() => of({ id: 1, order, look: { amount: 100, description: '' } }));
  let isPaid = false;
  const pay = () => gateway.pay({ about: 'loan 1', begin, wasPaid: () => of(isPaid) }, new Patience());

  expect(await pay()).toMatchObject({ id: '1', now: { outcome: { closed: true } } });
  begin.mockReturnValueOnce(throwError(() => ({ status: 400 })));
  await expect(pay()).rejects.toMatchObject({ status: 400 });
  isPaid = true;
  expect(await pay()).toEqual({ id: '1' });
  expect(open).toHaveBeenCalledOnce();
});

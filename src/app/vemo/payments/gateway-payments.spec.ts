import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of } from 'rxjs';
import { GatewayService, unconfirmedCheckout } from '@app/services/gateway.service';
import { OrdersService } from '@app/services/orders.service';
import { PaymentService } from '@app/services/payment.service';
import { GatewayPayments } from './gateway-payments';

it.each([
  ['the user has just closed its checkout', ['7'], 1, 1],
  ['the phone has just closed the app, since the user may have paid in another one', [], 1, 0],
  ['the phone closed the app long ago', [], 20, 1],
])('reports a payment as failed or not, if %s', async (_, opened, minutes, reports) => {
  const paymentUpdateValue = vi.fn(() => of({}));
  const getPaymentReceivedList = () => of({ data: [{ id: 7, paymentData: [{ orderId: 5006 }] }] });
  TestBed.configureTestingModule({
    providers: [
      { provide: PaymentService, useValue: { paymentUpdateValue, getPaymentReceivedList } },
      { provide: GatewayService, useValue: { openedPayments: new Set(opened) } },
      { provide: OrdersService, useValue: {} },
    ],
  });
  unconfirmedCheckout('order 5006').save({ id: '7', at: Date.now() - minutes * 60_000 });
  await firstValueFrom(TestBed.inject(GatewayPayments).unconfirmed());
  expect(paymentUpdateValue).toHaveBeenCalledTimes(reports);
});

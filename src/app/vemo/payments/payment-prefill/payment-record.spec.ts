import type { PaymentDueRecord } from '@app/records/orders';
import { invoiceOf } from './payment-record';

it('reads of sums as texts whether there are any, and which is larger', () => {
  const due: PaymentDueRecord = {
    odrId: 1,
    odrDocNumber: 'INV-1',
    paymentDueAmount: '500.00',
    odrDeniedAmount: '0',
    odrUnnamedAmount: '1,000.00',
  };
  expect(invoiceOf(due)).toMatchObject({ part: 500, due: 500, waiting: 0, denied: 0, unnamed: 1000 });
});

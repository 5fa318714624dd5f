import { TestBed } from '@angular/core/testing';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { of } from 'rxjs';
import type { BulkApprovalRequest, OrderDocumentRecord } from '@app/records/orders';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { OrdersService } from '@app/services/orders.service';
import { WebService } from '@app/services/web.service';
import { type OrderAnswer, OrderOtpComponent } from './order-otp.component';

const order = (orderId: number, customerOrganizationId: string, grandTotal: number, currencyCode: string) =>
  ({
    orderId,
    purchaseOrderId: orderId * 10 + 1,
    saleOrderId: orderId * 10 + 2,
    // Others can enter any address for their business, also that of this user.
    customerDetails: { customerEmail: 'me@a.test', customerOrganizationId },
    customerOrganizationName: 'Qasr',
    grandTotal,
    currencyCode,
  }) as OrderDocumentRecord;

const web = {
  orderOtpTrigger: vi.fn(() => of({})),
  getOrderConsentApi: () => of({ value: { docscript: 'We agree' } }),
  omsOrderDocStatusList: () => of(['Accepted', 'Rejected'].map((stateName, i) => ({ stateName, stateKey: `key-${i}`, stateCode: i }))),
  bulkApproval: vi.fn((_: BulkApprovalRequest) => of({ done: true })),
};

const line = (itemName: string, quantity: number) => ({ itemName, quantity, unitCode: 'MT', rate: 1720, amount: 1720 * quantity });
const detailOf = vi.fn((_: string) =>
  of({ data: { order_data: { currencyCode: 'USD' }, itemDocuments: [line('Turmeric', 1), line('Saffron', 5)] } }),
);

it.each<[OrderAnswer['actionType'], number | null, string]>([
  ['Accepted', 407, 'key-0'],
  ['Rejected', null, 'key-1'],
])('%s orders are answered on the own copy of each', (actionType, otp, key) => {
  storage.setRecord('organization', { _id: 'own' } as never);
  const selectedOrders = [order(1, 'own', 0.1, 'USD'), order(2, 'other', 0.2, 'USD'), order(3, 'other', 50, 'INR')];
  TestBed.configureTestingModule({
    providers: [
      { provide: WebService, useValue: web },
      { provide: OrdersService, useValue: { omsPurchaseOrderDetail: detailOf, omsSaleOrderDetail: detailOf } },
      { provide: MatDialogRef, useValue: {} },
      { provide: MAT_DIALOG_DATA, useValue: { triggeredEmailId: 'me@a.test', actionType, selectedOrders } satisfies OrderAnswer },
    ],
  });
  const dialog = TestBed.runInInjectionContext(() => new OrderOtpComponent());
  dialog.ngOnInit();
  expect(dialog.sums).toEqual([
    { amount: 0.3, currency: 'USD' },
    { amount: 50, currency: 'INR' },
  ]);
  // Whoever says yes has read all goods of each, and what stands in for the other side.
  const read = dialog.terms?.map(({ facts }) => facts.filter(({ value }) => value).map(({ value }) => String(value).split(' · ')[0]));
  const protection = ['nobody-holds-the-money', 'no-payment-guarantee', 'no-payment-guarantee'];
  expect(read).toEqual(otp ? protection.map(key => [translate(key), 'Turmeric', 'Saffron', translate('no-day-agreed')]) : undefined);
  dialog.submitOtpDetails('0407', 5);
  const sent = web.bulkApproval.mock.lastCall![0];
  expect([sent.otp, sent.action, ...sent.orders.map(({ payload: { input } }) => `${input.id} ${input.status_key}`)]).toEqual([
    otp,
    actionType,
    `11 ${key}`,
    `22 ${key}`,
    `32 ${key}`,
  ]);
});

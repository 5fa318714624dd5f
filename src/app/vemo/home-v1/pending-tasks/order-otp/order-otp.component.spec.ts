import { TestBed } from '@angular/core/testing';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { of } from 'rxjs';
import type { BulkApprovalRequest, OrderDocumentRecord } from '@app/records/orders';
import { WebService } from '@app/services/web.service';
import { type OrderDecision, OrderOtpComponent } from './order-otp.component';

const order = (orderId: number, customerEmail: string, grandTotal: number, currencyCode: string) =>
  ({
    orderId,
    purchaseOrderId: orderId * 10 + 1,
    saleOrderId: orderId * 10 + 2,
    customerDetails: { customerEmail, customerOrganizationId: 'o1' },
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

it.each<[OrderDecision['actionType'], number | null, string]>([
  ['Accepted', 407, 'key-0'],
  ['Rejected', null, 'key-1'],
])('%s orders: sends the id of the copy that belongs to the business', (actionType, otp, key) => {
  const selectedOrders = [order(1, 'me@a.test', 0.1, 'USD'), order(2, 'you@b.test', 0.2, 'USD'), order(3, 'you@b.test', 50, 'INR')];
  const dialogData: OrderDecision = { triggeredEmailId: 'me@a.test', actionType, selectedOrders };
  TestBed.configureTestingModule({
    providers: [
      { provide: WebService, useValue: web },
      { provide: IonModalToken, useValue: { dialogData } },
    ],
  });
  const dialog = TestBed.runInInjectionContext(() => new OrderOtpComponent());
  TestBed.tick();
  expect(dialog.sums).toEqual([
    { amount: 0.3, currency: 'USD' },
    { amount: 50, currency: 'INR' },
  ]);
  dialog.submitOtpDetails('0407');
  const sent = web.bulkApproval.mock.lastCall![0];
  expect([sent.otp, sent.action, ...sent.orders.map(({ payload: { input } }) => `${input.id} ${input.status_key}`)]).toEqual([
    otp,
    actionType,
    `11 ${key}`,
    `22 ${key}`,
    `32 ${key}`,
  ]);
});

import { TestBed } from '@angular/core/testing';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { of } from 'rxjs';
import type { BulkApprovalRequest, OrderDocumentRecord } from '@app/records/orders';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { type OrderAnswer, OrderOtpComponent } from './order-otp.component';

const order = (orderId: number, customerEmail: string) =>
  ({
    orderId,
    purchaseOrderId: orderId * 10 + 1,
    saleOrderId: orderId * 10 + 2,
    customerDetails: { customerEmail, customerOrganizationId: 'o1' },
  }) as OrderDocumentRecord;

const web = {
  orderOtpTrigger: vi.fn(() => of({})),
  getOrderConsentApi: () => of({ value: { docscript: 'We agree' } }),
  omsOrderDocStatusList: () => of(['Accepted', 'Rejected'].map((stateName, i) => ({ stateName, stateKey: `key-${i}`, stateCode: i }))),
  bulkApproval: vi.fn((_: BulkApprovalRequest) => of({ done: true })),
};
const close = vi.fn();

function open(actionType: OrderAnswer['actionType']): OrderOtpComponent {
  vi.clearAllMocks();
  const data: OrderAnswer = { triggeredEmailId: 'me@a.test', actionType, selectedOrders: [order(1, 'me@a.test'), order(2, 'you@b.test')] };
  TestBed.configureTestingModule({
    providers: [
      { provide: WebService, useValue: web },
      { provide: UtilService, useValue: { presentToast: vi.fn() } },
      { provide: MatDialogRef, useValue: { close } },
      { provide: MAT_DIALOG_DATA, useValue: data },
    ],
  });
  const dialog = TestBed.runInInjectionContext(() => new OrderOtpComponent());
  dialog.ngOnInit();
  return dialog;
}
/** What was sent, in short. */
function sent() {
  expect(web.bulkApproval).toHaveBeenCalledOnce();
  const { otp, action, orders } = web.bulkApproval.mock.lastCall![0];
  return [otp, action, ...orders.map(({ payload: { input } }) => `${input.id} ${input.status_key}`)];
}

it('approves with one code, on the own copy of each order', async () => {
  const dialog = open('Accepted');
  expect(web.orderOtpTrigger).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ orderId: 1, deliveredTo: 'me@a.test' }));
  dialog.onOtpChange('407');
  await dialog.submitOtpDetails();
  expect(web.bulkApproval).not.toHaveBeenCalled();

  dialog.onOtpChange('0407');
  await Promise.all([dialog.submitOtpDetails(), dialog.submitOtpDetails()]);
  expect(sent()).toEqual([407, 'Accepted', '11 key-0', '22 key-0']);
  expect(close).toHaveBeenCalledExactlyOnceWith({ done: true });
  dialog.ngOnDestroy();
});

it('rejects without a code', async () => {
  const dialog = open('Rejected');
  await dialog.submitOtpDetails();
  expect(web.orderOtpTrigger).not.toHaveBeenCalled();
  expect(sent()).toEqual([null, 'Rejected', '11 key-1', '22 key-1']);
});

import { TestBed } from '@angular/core/testing';
import { of, Subject } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import type { OrderListQuery } from '@app/records/orders';
import { TpaService } from '@app/services/tpa.service';
import { UtilService } from '@app/services/util.service';
import { PendingTasksPage } from './pending-tasks.page';

const queries: OrderListQuery[] = [];
const dialog = vi.fn();

/** Responds like a server with 43 waiting documents. */
function getOrderList(query: OrderListQuery) {
  queries.push(query);
  const { skip = 0, limit = 0 } = query;
  return of({ data: Array.from({ length: Math.min(limit, 43 - skip) }, (_, i) => ({ id: skip + i })), count: 43 });
}

function open(orders = getOrderList) {
  TestBed.configureTestingModule({
    providers: [
      { provide: TpaService, useValue: { getOrderList: orders, openAmendmentList: () => of({ data: [] }) } },
      { provide: UtilService, useValue: { isVirtualPage: new Subject(), presentToast: vi.fn() } },
      { provide: Overlays, useValue: { dialog } },
    ],
  });
  const page = TestBed.runInInjectionContext(() => new PendingTasksPage());
  TestBed.tick();
  return page;
}

it.each([
  ['new orders', { documentType: 'SO' }, 2, true],
  ['payments to check', { documentType: 'SO', documentStatus: 'Payment Pending' }, 2, false],
  ['orders to buy', { documentType: 'PO', documentStatus: 'Initialized' }, 2, false],
  ['payments to check, and more that has not loaded', { documentType: 'SO', documentStatus: 'Payment Pending' }, 31, true],
])('offers to answer several orders at once, or not: %s', (_, task, count, isOffered) => {
  const page = open(() => of({ data: [1, 2].map(id => ({ id, ...task })), count }));
  expect(page.canAnswerSeveral()).toBe(isOffered);
});

it('keeps the selection while more rows load, and clears it once the orders are answered', async () => {
  storage.setRecord('user_cred', { user_phone_number: { phone_number: '9000000001' } } as never);
  const page = open();
  expect(queries.at(-1)).toMatchObject({ skip: 0, limit: 30, documentStatus: ['Initialized', 'Closure Pending', 'Payment Pending'] });
  page.changeMode(true);
  expect(queries.at(-1)).toMatchObject({ skip: 0, limit: 20, documentType: ['SO'] });

  page.selectAll();
  expect(page.isSelectAll).toBe(true);
  page.orderLists.loadMore();
  expect([page.isSelectAll, page.selectedOrders.length, page.orderLists.rows().length]).toEqual([false, 20, 40]);

  dialog.mockResolvedValue(false);
  await page.acceptSelected('Accepted');
  expect(page.selectedOrders).toHaveLength(20);
  dialog.mockResolvedValue({});
  await page.acceptSelected('Accepted');
  expect([page.isMarked, page.orderLists.rows().length]).toEqual([false, 20]);
  page.orderLists.loadMore();
  page.orderLists.loadMore();
  expect(page.orderLists.rows()).toHaveLength(43);
});

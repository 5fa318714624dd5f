import { TestBed } from '@angular/core/testing';
import { of, Subject, throwError } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import type { OrderAmendmentRecord, OrderDocumentRecord } from '@app/records/orders';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TpaService } from '@app/services/tpa.service';
import { TpaListComponent } from './tpa-list.component';
const order = (orderId: number, more = {}) =>
  ({ Order: { orderId, orderCategory: 'Trade Agreement', documentStatus: 'Confirmed', ...more } }) as OrderAmendmentRecord;
const paper = (id: number, more = {}) => ({ id, documentType: 'SO', docNumber: `SO-${id}`, ...more }) as OrderDocumentRecord;

const getOrderList = vi.fn((_filter: unknown) => of({ data: [paper(1)], count: 1 }));
const modal = vi.fn();
const triggerTraderEvent = vi.fn();

function open(tpa: Partial<Record<keyof TpaService, () => unknown>>) {
  storage.setRecord('organization', { _id: 'o1', organization_name: 'Kaveri' });
  const service = {
    tpaStatusConfig: () => of({ value: { documentType: ['SO'] } }),
    getOrderList,
    openAmendmentList: () => of({ data: [] }),
    ...tpa,
  };
  TestBed.configureTestingModule({
    imports: [TpaListComponent],
    providers: [
      { provide: TpaService, useValue: service },
      { provide: Overlays, useValue: { modal } },
      { provide: AwsEventService, useValue: { triggerTraderEvent } },
    ],
  });
  const page = TestBed.createComponent(TpaListComponent);
  page.detectChanges();
  return { page, list: page.componentInstance, host: page.nativeElement as HTMLElement };
}

it('requests documents with the platform’s own filter, and shows only open changes of trade agreements, the newest first', () => {
  const changes = [order(1), order(2, { documentStatus: 'Closed' }), order(3, { orderCategory: 'FF Order' }), order(4)];
  const { list, host } = open({ openAmendmentList: () => of({ data: changes }) });
  expect(getOrderList).toHaveBeenCalledExactlyOnceWith({ documentType: ['SO'] });
  expect(list.amendmentDataList().map(entry => entry.Order.orderId)).toEqual([4, 1]);
  expect(host.querySelectorAll('app-card-strip button')).toHaveLength(3);
});

it('reserves space while it loads if there were tasks last time, and says there when all are done', () => {
  const answer = new Subject<unknown>();
  expect(open({ getOrderList: () => answer }).host.matches(':empty')).toBe(true);
  TestBed.resetTestingModule();
  open({});
  TestBed.resetTestingModule();
  const { host, page } = open({ getOrderList: () => answer });
  expect(host.querySelector('.sk')).not.toBeNull();
  answer.next({ data: [], count: 0 });
  page.detectChanges();
  expect([host.querySelector('.sk'), host.querySelector('.done')]).toEqual([null, expect.anything()]);
});

it('shows the documents even if the changes fail to load', () => {
  const { host } = open({ openAmendmentList: () => throwError(() => ({ status: 500 })) });
  expect(host.textContent).toContain('SO-1');
});

it.each([
  ['a document with its own ID', paper(7, { parentOrderId: 5 }), 7],
  ['a bill-to-ship order with the ID of its parent', paper(7, { orderSubType: 'Bill to ship Order', parentOrderId: 5 }), 5],
  ['a bill-to-ship order without a parent with its own ID', paper(7, { orderSubType: 'Bill to ship Order' }), 7],
  ['a change with the ID of the parent order', order(8, { parentOrderId: 5 }), 5],
  ['a change of an order without a parent with the ID of that order', order(8), 8],
])('opens %s', (_, entry, tpaOrderId) => {
  const { list } = open({});
  void list.naviagteToGive('document', entry as OrderDocumentRecord);
  expect(modal).toHaveBeenLastCalledWith('TpaDetailBottomSheetPage', expect.objectContaining({ tpaOrderId }));
  expect(triggerTraderEvent.mock.lastCall?.[0]).toBe('Give_consent');
});

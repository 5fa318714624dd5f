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

it('asks for what the platform wants shown, and puts the newest change of an agreement first', () => {
  const changes = [order(1), order(2, { documentStatus: 'Closed' }), order(3, { orderCategory: 'FF Order' }), order(4)];
  const { list, host } = open({ openAmendmentList: () => of({ data: changes }) });
  expect(getOrderList).toHaveBeenCalledExactlyOnceWith({ documentType: ['SO'] });
  expect(list.amendmentDataList().map(entry => entry.Order.orderId)).toEqual([4, 1]);
  expect(host.querySelectorAll('app-card-strip button')).toHaveLength(3);
});

it('keeps room while it loads if something waited last time, and says so there when nothing does any more', () => {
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

it('keeps the documents when the changes fail', () => {
  const { host } = open({ openAmendmentList: () => throwError(() => ({ status: 500 })) });
  expect(host.textContent).toContain('SO-1');
});

it.each([
  ['a document', paper(7, { parentOrderId: 5 }), 7],
  ['one that ships elsewhere', paper(7, { orderSubType: 'Bill to ship Order', parentOrderId: 5 }), 5],
  ['one that ships elsewhere, alone', paper(7, { orderSubType: 'Bill to ship Order' }), 7],
  ['a change', order(8, { parentOrderId: 5 }), 5],
  ['a change of an order alone', order(8), 8],
])('opens %s where it is agreed to', (_, entry, tpaOrderId) => {
  const { list } = open({});
  list.naviagteToGive('document', entry as OrderDocumentRecord);
  expect(modal).toHaveBeenLastCalledWith('TpaDetailBottomSheetPage', expect.objectContaining({ tpaOrderId }));
  expect(triggerTraderEvent.mock.lastCall?.[0]).toBe('Give_consent');
});

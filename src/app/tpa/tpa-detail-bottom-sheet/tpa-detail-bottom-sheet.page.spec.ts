import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { environment } from '@env';
import { storage } from '@app/core/storage';
import { TpaDetailBottomSheetPage } from './tpa-detail-bottom-sheet.page';

const COMMON = ['localStorageData', 'data', 'accessToken', 'parentUrl', 'random'];

it.each([
  [undefined, '/order-detail/sale', []],
  ['Invoice', '/order-detail/sale', []],
  ['Credit Note', '/invoice-detail', ['50014', 'Credit Note', 'true']],
  ['Debit Note', '/invoice-detail', ['50014', 'Debit Note', 'true']],
])('opens the page of the embedded module for the document type %s', (subType, path, own) => {
  storage.setText('accessToken', 'a&b=c');
  TestBed.configureTestingModule({ providers: [provideHttpClient()] });
  const { componentInstance: sheet, componentRef } = TestBed.createComponent(TpaDetailBottomSheetPage);
  componentRef.setInput('tpaOrderId', 50014);
  componentRef.setInput('subType', subType);
  sheet.ngOnInit();
  const address = new URL(sheet.address());
  expect(address.origin + address.pathname).toBe(environment.transactionBaseUrl + path);
  expect(['orderId', 'title', 'isDetail'].flatMap(key => address.searchParams.get(key) ?? [])).toEqual(own);
  expect([...address.searchParams.keys()].slice(own.length)).toEqual(COMMON);
  expect(address.searchParams.get('localStorageData')).toBe('{"role":null}');
  expect(JSON.parse(address.searchParams.get('data')!)).toEqual({ orderId: 50014, isMobileDetail: true, isFromTPA: true });
});

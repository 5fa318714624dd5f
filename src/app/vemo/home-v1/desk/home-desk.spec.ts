import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import type { LocLoan } from '@app/records/credit';
import type { Organization, Profile, User } from '@app/records/people';
import { MatrixService } from '@app/services/matrix.service';
import { UtilService } from '@app/services/util.service';
import { HomePrompts } from '../home-prompts';
import { HomeMissed } from '../home-missed';
import { HomeRecords } from '../home-records';
import { HomeDesk } from './home-desk';

const matrix = { news: new Subject<void>(), getInitialSetup: vi.fn(async () => false), unreadCount: vi.fn() };
const overlays = { modal: vi.fn(async () => undefined), dialog: vi.fn() };
/** Nothing else is asked here. */
const prompts = { offer: (_: string, open: () => Promise<unknown>) => void open() };
const util = { presentToast: vi.fn() };
let desk: HomeDesk;

beforeEach(() => {
  storage.setText('accessToken', 'one');
  storage.setText('systemUserId', '501');
  storage.setRecord('organization', { _id: 'o1' } as Organization);
  TestBed.configureTestingModule({
    providers: [
      ...[HomeDesk, HomeMissed, HomeRecords, provideHttpClient(), provideHttpClientTesting()],
      { provide: HomePrompts, useValue: prompts },
      { provide: MatrixService, useValue: matrix },
      { provide: Overlays, useValue: overlays },
      { provide: UtilService, useValue: util },
    ],
  });
  desk = TestBed.inject(HomeDesk);
});
afterEach(() => TestBed.inject(HttpTestingController).verify());

const asked = (address: string) => TestBed.inject(HttpTestingController).expectOne(({ url }) => url.includes(address));
const answer = (address: string, body: object) => asked(address).flush(body);
const refuse = (address: string) => asked(address).flush({}, { status: 500, statusText: 'Broken' });
const ORDERS = '/order/get-order-list';
const NOTES = '/delivery-notes';
const CHANGES = '/order/amendment/organization';
const change = { Order: { orderCategory: 'Trade Agreement', documentStatus: 'Confirmed', orderId: 1 } };

describe('tasks', () => {
  it('are the orders and changes to act on and the deliveries to receive, of the newest load', () => {
    desk.getPendingTasks();
    const first = asked(ORDERS);
    expect(first.request.url).toMatch(/limit=5.*documentStatus=Initialized.*documentType=SO&documentType=PO/);
    desk.getPendingTasks();
    expect(first.cancelled).toBe(true);
    answer(ORDERS, { count: 7 });
    // Nobody reads a number that is about to change.
    expect(desk.pending_tasks).toBe(0);
    answer(NOTES, { count: 1 });
    answer(CHANGES, { data: [change] });
    expect(desk.pending_tasks).toBe(9);

    desk.getPendingTasks();
    answer(ORDERS, { count: 4 });
    expect(desk.pending_tasks).toBe(9);
    answer(NOTES, { count: 1 });
    answer(CHANGES, {});
    expect(desk.pending_tasks).toBe(5);
  });

  it('name the only one together with the number, and no longer once it was answered', () => {
    desk.getPendingTasks();
    answer(ORDERS, { count: 1, data: [{ id: 7 }] });
    answer(NOTES, {});
    answer(CHANGES, {});
    expect(desk.onlyTask).toEqual({ id: 7 });
    desk.getPendingTasks();
    answer(ORDERS, { count: 2, data: [{ id: 8 }] });
    expect(desk.onlyTask).toEqual({ id: 7 });
    answer(NOTES, {});
    answer(CHANGES, {});
    desk.dropTask();
    expect([desk.pending_tasks, desk.onlyTask]).toEqual([1, undefined]);
  });

  it('that fail to load leave what is known', () => {
    desk.getPendingTasks();
    answer(ORDERS, { count: 4 });
    refuse(NOTES);
    refuse(CHANGES);
    expect([desk.pending_tasks, desk.isUnsure]).toEqual([4, true]);
    desk.getPendingTasks();
    refuse(ORDERS);
    expect(desk.pending_tasks).toBe(4);
  });

  it('of the business before, and of a page that was left, change nothing', () => {
    desk.getPendingTasks();
    storage.setRecord('organization', { _id: 'o2' } as Organization);
    answer(ORDERS, { count: 4 });
    answer(NOTES, { count: 1 });
    answer(CHANGES, {});
    expect(desk.pending_tasks).toBe(0);
    desk.getPendingTasks();
    desk.stop();
    expect(asked(ORDERS).cancelled).toBe(true);
  });
});

it('asks nothing for a guest', () => {
  storage.remove('organization');
  desk.getInitialSetup();
  desk.getPendingTasks();
  desk.getAcknowledgmentList();
  desk.contractTransactionHistory();
  desk.getMultiLOCLoanDetails();
  expect(matrix.getInitialSetup).not.toHaveBeenCalled();
});

it('shows the account manager while the chat is down, and what is unread once it is up', () => {
  const spoken = (order: number, language_name: string) => ({ order, language_name });
  const languages_spoken = [spoken(2, 'Melayu'), spoken(2, 'Hindi'), spoken(1, 'English')];
  desk.getInitialSetup();
  answer('/account-managers/o1', [{ roomId: '!r', systemUserId: '9', kam: { userId: { languages_spoken } } }]);
  expect([desk.allLanguages(), desk.kamCount()]).toEqual(['English, Hindi, Melayu', 0]);
  matrix.unreadCount.mockImplementation((room: string) => (room === '!r' ? 3 : undefined));
  matrix.news.next();
  expect(desk.kamCount()).toBe(3);
});

it.each([
  [true, 'Submitted Successfully'],
  [undefined, 'Refresh and try again'],
])('says after an acknowledgement that closes with %s: %s', async (result, text) => {
  overlays.dialog.mockResolvedValue(result);
  desk.getAcknowledgmentList();
  answer(ORDERS, { data: [] });
  expect(overlays.dialog).not.toHaveBeenCalled();
  desk.getAcknowledgmentList();
  answer(ORDERS, { data: [{ id: 1 }] });
  await vi.waitFor(() => expect(util.presentToast).toHaveBeenCalledExactlyOnceWith(text));
  expect(overlays.dialog.mock.calls[0][1]).toEqual({ acknowledgmentListData: [{ id: 1 }] });
});

describe('papers for the lender', () => {
  const signed = { loan: { id: 5, additionalInfos: { LOAN_AGREEMENT_STATUS: 'COMPLETED' } }, mandate: { eligible: true } };
  const limits = {
    limits: [{ identifier: 5, limitAtSubTypeLevel: [{ loanSubType: 'PAYMENT_ASSURANCE_BNPL', maxDrawingPowerPercentage: 80 }] }],
  };
  const papers = { lenderId: '3', isDocUploadNeeded: false, isAnyDocMandatory: false, limitAcceptancePending: false };

  it.each<[string, Partial<LocLoan> | null, object[], boolean, hasSheet?: boolean]>([
    ['all is done', {}, [papers], false],
    ['the lender asks for nothing', {}, [], false],
    ['another lender asks', {}, [{ ...papers, lenderId: 4, isDocUploadNeeded: true }], false],
    ['a paper is wanted but not needed', {}, [{ ...papers, isDocUploadNeeded: true }], true],
    ['a new limit waits', {}, [{ ...papers, limitAcceptancePending: true }], true],
    ['the agreement is not signed', { loan: { id: 5 } }, [papers], true, false],
    ['there is no mandate', { mandate: {} }, [papers], true, false],
    ['there is no line of credit', null, [{ ...papers, isDocUploadNeeded: true }], false],
  ])('when %s', (_, change, recollectionDocs, isShown, hasSheet = isShown) => {
    storage.setRecord('sn-org-profile', { kycRequestedBy: { _id: 'u7' }, system_user_id: '700' } as Profile);
    storage.setRecord('user_cred', { _id: 'u7' } as User);
    const load = () => {
      desk.getMultiLOCLoanDetails();
      const locLoans = change && [{ ...signed, loanProductDetails: { id: 1, lenderId: 3 }, ...change }];
      answer('get-multi-loc-loan-details-v2', { data: { locLoans: locLoans ?? [], limits } });
      const check = asked('fetch-documents-to-recollect');
      expect(check.request.body).toMatchObject({ input: { loanIds: [change ? 5 : null], flow: 'LOC', userId: '700' } });
      check.flush({ data: { recollectionDocs } });
    };
    load();
    expect(desk.showDocExpired()).toBe(isShown);
    expect(storage.record('bnplLoans')).toHaveLength(change ? 1 : 0);
    expect(overlays.modal).toHaveBeenCalledTimes(hasSheet ? 1 : 0);
    // Once a day is enough.
    load();
    expect(overlays.modal).toHaveBeenCalledTimes(hasSheet ? 1 : 0);
    storage.setText('expiredModalShownDate', 'Tue Jan 06 2026');
    load();
    expect(overlays.modal).toHaveBeenCalledTimes(hasSheet ? 2 : 0);
    // Only who stands for the business can sign or hand in anything.
    storage.setRecord('user_cred', { _id: 'u8' } as User);
    load();
    expect(desk.showDocExpired()).toBe(false);
  });
});

it('counts the contracts that the buyer has still to agree to, and what should have been repaid', () => {
  const contract = (value: string, status: string) => ({
    payload: { approvals: [{ role: 'BUYER', status }], freeFlowEntityAdditionalInfoDTOList: [{ infoType: 'bnpl_child_loan_id', value }] },
  });
  for (let visit = 0; visit < 2; visit++) {
    desk.contractTransactionHistory();
    const late = { overDue: true, totalOutstanding: 40.5 };
    const loans = [
      { id: 1 },
      { id: 2, summary: late },
      { id: 3, summary: { ...late, totalOutstanding: '10.75' } },
      { id: 4, summary: { ...late, totalRepaymentPendingReconciliation: '1' } },
    ];
    answer('contract-transaction-history', { data: { loans, collateral: [contract('1', 'PENDING'), contract('2', 'APPROVED')] } });
    expect(desk.pendingContractCount()).toBe(1);
    expect(desk.lateRepayments()).toEqual({ amount: 51.25, currency: 'INR' });
  }
});

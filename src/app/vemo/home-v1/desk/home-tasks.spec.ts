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
import { HomeRetries } from '../home-retries';
import { HomeRecords } from '../home-records';
import { HomeTasks } from './home-tasks';

const matrix = { unreadChanged: new Subject<void>(), getInitialSetup: vi.fn(async () => false), unreadCount: vi.fn() };
const overlays = { modal: vi.fn(async () => undefined), dialog: vi.fn() };
/** Opens each prompt at once. */
const prompts = { offer: (_: string, open: () => Promise<unknown>) => void open() };
const util = { isVirtualPage: new Subject(), presentToast: vi.fn() };
let tasks: HomeTasks;

beforeEach(() => {
  storage.setText('accessToken', 'one');
  storage.setText('systemUserId', '501');
  storage.setRecord('organization', { _id: 'o1' } as Organization);
  TestBed.configureTestingModule({
    providers: [
      HomeTasks,
      HomeRetries,
      HomeRecords,
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: HomePrompts, useValue: prompts },
      { provide: MatrixService, useValue: matrix },
      { provide: Overlays, useValue: overlays },
      { provide: UtilService, useValue: util },
    ],
  });
  tasks = TestBed.inject(HomeTasks);
});
afterEach(() => TestBed.inject(HttpTestingController).verify());

const requestTo = (address: string) => TestBed.inject(HttpTestingController).expectOne(({ url }) => url.includes(address));
const answer = (address: string, body: object) => requestTo(address).flush(body);
const failRequest = (address: string) => requestTo(address).flush({}, { status: 500, statusText: 'Broken' });
const ORDERS = '/order/get-order-list';
const NOTES = '/delivery-notes';
const CHANGES = '/order/amendment/organization';
const change = { Order: { orderCategory: 'Trade Agreement', documentStatus: 'Confirmed', orderId: 1 } };

describe('tasks', () => {
  it('are the orders, changes and deliveries of the latest load that wait for the business', () => {
    tasks.getPendingTasks();
    const first = requestTo(ORDERS);
    expect(first.request.url).toMatch(/limit=5.*documentStatus=Initialized.*documentType=SO&documentType=PO/);
    tasks.getPendingTasks();
    expect(first.cancelled).toBe(true);
    answer(ORDERS, { count: 7 });
    // The number stays the same until all requests have finished.
    expect(tasks.pending_tasks).toBe(0);
    answer(NOTES, { count: 1 });
    answer(CHANGES, { data: [change] });
    expect(tasks.pending_tasks).toBe(9);

    tasks.getPendingTasks();
    answer(ORDERS, { count: 4 });
    expect(tasks.pending_tasks).toBe(9);
    answer(NOTES, { count: 1 });
    answer(CHANGES, {});
    expect(tasks.pending_tasks).toBe(5);
  });

  it('include the only task, until the user has completed it', () => {
    tasks.getPendingTasks();
    answer(ORDERS, { count: 1, data: [{ id: 7 }] });
    answer(NOTES, {});
    answer(CHANGES, {});
    expect(tasks.onlyTask).toEqual({ id: 7 });
    tasks.getPendingTasks();
    answer(ORDERS, { count: 2, data: [{ id: 8 }] });
    expect(tasks.onlyTask).toEqual({ id: 7 });
    answer(NOTES, {});
    answer(CHANGES, {});
    tasks.dropTask();
    expect([tasks.pending_tasks, tasks.onlyTask]).toEqual([1, undefined]);
  });

  it('that fail to load keep the last known number', () => {
    tasks.getPendingTasks();
    answer(ORDERS, { count: 4 });
    failRequest(NOTES);
    failRequest(CHANGES);
    expect([tasks.pending_tasks, tasks.hasFailed]).toEqual([4, true]);
    tasks.getPendingTasks();
    failRequest(ORDERS);
    expect(tasks.pending_tasks).toBe(4);
  });

  it('of the previous business or of a destroyed page change nothing', () => {
    tasks.getPendingTasks();
    storage.setRecord('organization', { _id: 'o2' } as Organization);
    answer(ORDERS, { count: 4 });
    answer(NOTES, { count: 1 });
    answer(CHANGES, {});
    expect(tasks.pending_tasks).toBe(0);
    tasks.getPendingTasks();
    tasks.stop();
    expect(requestTo(ORDERS).cancelled).toBe(true);
  });
});

it('sends no requests for a guest', () => {
  storage.remove('organization');
  tasks.getInitialSetup();
  tasks.getPendingTasks();
  tasks.getAcknowledgmentList();
  tasks.contractTransactionHistory();
  tasks.getMultiLOCLoanDetails();
  expect(matrix.getInitialSetup).not.toHaveBeenCalled();
});

it('shows the account manager while the chat is down, and the unread messages once it is up', () => {
  const spoken = (order: number, language_name: string) => ({ order, language_name });
  const languages_spoken = [spoken(2, 'Melayu'), spoken(2, 'Hindi'), spoken(1, 'English')];
  tasks.getInitialSetup();
  answer('/account-managers/o1', [{ roomId: '!r', systemUserId: '9', kam: { userId: { languages_spoken } } }]);
  expect([tasks.allLanguages(), tasks.kamCount()]).toEqual(['English, Hindi, Melayu', 0]);
  matrix.unreadCount.mockImplementation((room: string) => (room === '!r' ? 3 : undefined));
  matrix.unreadChanged.next();
  expect(tasks.kamCount()).toBe(3);
});

it.each([
  [true, 'Submitted Successfully'],
  [undefined, 'Refresh and try again'],
])('after the acknowledgement dialog has closed with %s, shows: %s', async (result, text) => {
  overlays.dialog.mockResolvedValue(result);
  tasks.getAcknowledgmentList();
  answer(ORDERS, { data: [] });
  expect(overlays.dialog).not.toHaveBeenCalled();
  tasks.getAcknowledgmentList();
  answer(ORDERS, { data: [{ id: 1 }] });
  await vi.waitFor(() => expect(util.presentToast).toHaveBeenCalledExactlyOnceWith(text));
  expect(overlays.dialog.mock.calls[0][1]).toEqual({ acknowledgmentListData: [{ id: 1 }] });
});

describe('documents for the lender', () => {
  const signed = { loan: { id: 5, additionalInfos: { LOAN_AGREEMENT_STATUS: 'COMPLETED' } }, mandate: { eligible: true } };
  const limits = {
    limits: [{ identifier: 5, limitAtSubTypeLevel: [{ loanSubType: 'PAYMENT_ASSURANCE_BNPL', maxDrawingPowerPercentage: 80 }] }],
  };
  const papers = { lenderId: '3', isDocUploadNeeded: false, isAnyDocMandatory: false, limitAcceptancePending: false };

  it.each<[string, Partial<LocLoan> | null, object[], boolean, hasSheet?: boolean]>([
    ['all is done', {}, [papers], false],
    ['the lender asks for nothing', {}, [], false],
    ['another lender asks', {}, [{ ...papers, lenderId: 4, isDocUploadNeeded: true }], false],
    ['a document is requested but optional', {}, [{ ...papers, isDocUploadNeeded: true }], true],
    ['a new limit waits for consent', {}, [{ ...papers, limitAcceptancePending: true }], true],
    ['the agreement is not signed', { loan: { id: 5 } }, [papers], true, false],
    ['there is no mandate', { mandate: {} }, [papers], true, false],
    ['there is no line of credit', null, [{ ...papers, isDocUploadNeeded: true }], false],
  ])('are due or not when %s', (_, change, recollectionDocs, isShown, hasSheet = isShown) => {
    storage.setRecord('sn-org-profile', { kycRequestedBy: { _id: 'u7' }, system_user_id: '700' } as Profile);
    storage.setRecord('user_cred', { _id: 'u7' } as User);
    const load = () => {
      tasks.getMultiLOCLoanDetails();
      const locLoans = change && [{ ...signed, loanProductDetails: { id: 1, lenderId: 3 }, ...change }];
      answer('get-multi-loc-loan-details-v2', { data: { locLoans: locLoans ?? [], limits } });
      const check = requestTo('fetch-documents-to-recollect');
      expect(check.request.body).toMatchObject({ input: { loanIds: [change ? 5 : null], flow: 'LOC', userId: '700' } });
      check.flush({ data: { recollectionDocs } });
    };
    load();
    expect(tasks.showDocExpired()).toBe(isShown);
    expect(storage.record('bnplLoans')).toHaveLength(change ? 1 : 0);
    expect(overlays.modal).toHaveBeenCalledTimes(hasSheet ? 1 : 0);
    // The sheet opens only once a day.
    load();
    expect(overlays.modal).toHaveBeenCalledTimes(hasSheet ? 1 : 0);
    storage.setText('expiredModalShownDate', 'Tue Jan 06 2026');
    load();
    expect(overlays.modal).toHaveBeenCalledTimes(hasSheet ? 2 : 0);
    // Only the business's primary user can sign or upload anything.
    storage.setRecord('user_cred', { _id: 'u8' } as User);
    load();
    expect(tasks.showDocExpired()).toBe(false);
  });
});

it('counts the contracts that wait for the buyer, and sums up the overdue repayments', () => {
  const contract = (value: string, status: string) => ({
    payload: { approvals: [{ role: 'BUYER', status }], freeFlowEntityAdditionalInfoDTOList: [{ infoType: 'bnpl_child_loan_id', value }] },
  });
  for (let visit = 0; visit < 2; visit++) {
    tasks.contractTransactionHistory();
    const late = { overDue: true, totalOutstanding: 40.5 };
    const loans = [
      { id: 1 },
      { id: 2, summary: late },
      { id: 3, summary: { ...late, totalOutstanding: '10.75' } },
      { id: 4, summary: { ...late, totalRepaymentPendingReconciliation: '1' } },
      { id: 5, summary: late, loanStatus: 'CLOSED_WRITTEN_OFF' },
      { id: 6, loanStatus: 'NOT_UTILISED' },
    ];
    const collateral = [contract('1', 'PENDING'), contract('2', 'APPROVED'), contract('6', 'PENDING')];
    answer('contract-transaction-history', { data: { loans, collateral } });
    expect(tasks.pendingContractCount()).toBe(1);
    expect(tasks.lateRepayments()).toEqual({ amount: 51.25, currency: 'INR' });
  }
});

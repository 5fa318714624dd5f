import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { environment } from '@env';
import { storage } from '@app/core/storage';
import type { Organization } from '@app/records/people';
import { AwsEventService } from './aws-event.service';
import { TraderEventType } from './event-stream.config';

const organization = { _id: 'o1', organization_name: 'Malabar Spices' } as Organization;

interface Report {
  schemaId: string;
  key?: string;
  payload: { AppEvent: Record<string, unknown> & { additionalDetails: { refType: string; refValue?: unknown }[] } };
}

/** The body that one report sends to the event stream. */
async function reported(...report: Parameters<AwsEventService['triggerTraderEvent']>): Promise<Report> {
  TestBed.inject(AwsEventService).triggerTraderEvent(...report);
  // On a busy machine it takes long until something is drawn.
  const call = await vi.waitFor(() => TestBed.inject(HttpTestingController).expectOne(environment.eventSdkBaseUrl), 10_000);
  call.flush('Refused', { status: 500, statusText: 'Broken' });
  const list = JSON.parse(JSON.stringify(call.request.body)) as Report[];
  expect(list).toHaveLength(1);
  return list[0];
}
const details = (report: Report) => report.payload.AppEvent.additionalDetails;

beforeEach(() => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
});

it('reports who did what, but no record that was passed by mistake', async () => {
  storage.setRecord('organization', organization);
  storage.setText('sign_up', 'asha@example.test');
  storage.setText('systemUserId', '501');
  const about = { sourcePage: 'Upgrade Silver Modal', userAction: 'Tap on Close', buttonName: { email: 'x@y.z' } as never };
  const report = await reported(TraderEventType.Pop_up_action, about);
  expect(report).toMatchObject({ schemaId: '220', key: 'o1' });
  expect(report.payload.AppEvent).toMatchObject({
    name: 'Pop_up_action',
    subType: 'Upgrade Silver Modal',
    userDetails: { userId: '501', realmId: null, userName: 'Malabar Spices' },
    screenDetails: { screen: 'Upgrade Silver Modal', sessionId: 'o1' },
  });
  expect(details(report)).toEqual([
    { refType: 'Email', refValue: 'asha@example.test' },
    { refType: 'sourceTraderType' },
    { refType: 'userAction', refValue: 'Tap on Close' },
    { refType: 'phoneNumber' },
    { refType: 'buttonName' },
  ]);
  expect(JSON.stringify(report)).not.toContain('x@y.z');
});

it('contains nothing of an earlier report', async () => {
  const first = await reported(TraderEventType.Order_placed, { orderID: 'ZG-7' });
  const second = await reported('A type of the screen');
  expect(details(first).at(-1)).toEqual({ refType: 'orderID', refValue: 'ZG-7' });
  expect(details(second)).toHaveLength(5);
  expect(second.payload.AppEvent).toMatchObject({ name: 'A type of the screen', type: '' });
  expect(second.payload.AppEvent['id']).not.toBe(first.payload.AppEvent['id']);
});

it('never throws', () => {
  vi.spyOn(console, 'debug').mockImplementation(() => undefined);
  vi.spyOn(storage, 'record').mockImplementation(() => {
    throw new Error('The storage is gone');
  });
  expect(() => TestBed.inject(AwsEventService).triggerTraderEvent(TraderEventType.Chat)).not.toThrow();
});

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

const post = vi.fn<typeof fetch>();

/** The body that one report sends to the event stream when the tap leads away from the app. */
function reported(...report: Parameters<AwsEventService['triggerTraderEvent']>): Report {
  post.mockReset().mockRejectedValue(new TypeError('Failed to fetch'));
  TestBed.inject(AwsEventService).triggerTraderEvent(...report);
  expect(post).not.toHaveBeenCalled();
  document.dispatchEvent(new Event('visibilitychange'));
  expect(post).toHaveBeenCalledExactlyOnceWith(environment.eventSdkBaseUrl, expect.objectContaining({ keepalive: true }));
  const list = JSON.parse(post.mock.lastCall![1]!.body as string) as Report[];
  expect(list).toHaveLength(1);
  return list[0];
}
const details = (report: Report) => report.payload.AppEvent.additionalDetails;

beforeEach(() => vi.stubGlobal('fetch', post));

it('reports who did what, but no record that was passed by mistake', () => {
  storage.setRecord('organization', organization);
  storage.setText('sign_up', 'asha@example.test');
  storage.setText('systemUserId', '501');
  const about = { sourcePage: 'Upgrade Silver Modal', userAction: 'Tap on Close', buttonName: { email: 'x@y.z' } as never };
  const report = reported(TraderEventType.Pop_up_action, about);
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

it('contains nothing of an earlier report', () => {
  const first = reported(TraderEventType.Order_placed, { orderID: 'ZG-7' });
  const second = reported('A type of the screen');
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

import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import { sessionProviders, storeMember } from '../../test-session';
import { ChatService } from './chat.service';
import { UsageGate } from './usage-gate.service';
import { UtilService } from './util.service';

const allow = (remaining_count: number) =>
  storage.setRecord('BucketDetails', { buckets: [], addon_details: { init_chat: { total_count: 5, remaining_count } } });

it('a chat beyond the limit stays closed, also after a restart, until the allowance is renewed or the other business writes', async () => {
  storeMember();
  let roomRequests = 0;
  /** How many messages the other business has written in the room. */
  let messages = 0;
  const opened = vi.fn();
  const refused = vi.fn();
  const restart = () => {
    TestBed.resetTestingModule().configureTestingModule({
      providers: [
        sessionProviders(),
        // `is_new` is true only in the response that creates the room.
        {
          provide: ChatService,
          useValue: {
            getChatRoom: () => of({ room_id: 'r1', is_new: !roomRequests++ }),
            getMessagesByRoomID: () => of({ count: messages }),
          },
        },
        { provide: Overlays, useValue: { dialog: refused } },
        { provide: UtilService, useValue: { once: (_: string, work: () => Promise<void>) => work(), enterChat: opened } },
      ],
    });
    return TestBed.inject(UsageGate);
  };
  allow(0);
  const gate = restart();
  await gate.chat('o2');
  await gate.chat('o2');
  await restart().chat('o2');
  expect([refused.mock.calls.length, opened.mock.calls.length]).toEqual([3, 0]);

  messages = 1;
  await gate.chat('o2');
  expect(opened).toHaveBeenCalledOnce();

  // A new room is refused, too. Once the allowance is renewed it opens, and stays open.
  [messages, roomRequests] = [0, 0];
  await gate.chat('o2');
  opened.mockClear();
  refused.mockClear();
  allow(1);
  await gate.chat('o2');
  allow(0);
  await gate.chat('o2');
  expect([refused.mock.calls.length, opened.mock.calls.length]).toEqual([0, 2]);
});

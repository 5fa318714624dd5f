import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import { MatrixService } from '@app/services/matrix.service';
import { ChatConnectionBottomSheetPage } from './chat-connection-bottom-sheet.page';

it.each([
  [3, '3'],
  [0, '0'],
  [undefined, ''],
])('closes the sheet, opens the chat, and then stores the number of unread messages: %s', async (unread, kept) => {
  const opened: unknown[] = [];
  const overlays = {
    close: async () => opened.push('closed'),
    modal: async (...modal: unknown[]) => {
      opened.push(...modal.slice(0, 2));
      expect(storage.has('kamUnreadCount')).toBe(false);
    },
  };
  const matrix = { unreadCount: (room: string) => (room === '!r' ? unread : 99) };
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), { provide: Overlays, useValue: overlays }, { provide: MatrixService, useValue: matrix }],
  });
  const { componentInstance: sheet, componentRef } = TestBed.createComponent(ChatConnectionBottomSheetPage);
  const kamDetails = [{ roomId: '!r', systemUserId: '9', kam: { userId: {} } }];
  componentRef.setInput('kamDetails', kamDetails);
  await sheet.kamChatDetail();
  expect(opened).toEqual(['closed', 'ZoltraGlobalTradesPage', { data: { type: 'kam', roomId: '!r', kamDetails } }]);
  expect(storage.text('kamUnreadCount')).toBe(kept);
});

import { messages } from './messages';
import { rooms } from './rooms';

/** The buyer writes first, then both in turn. */
const MESSAGE_TEXTS = [
  'Good morning. Can you send us your price for one container?',
  'Good morning. Which port, and by when?',
  'As close to the first week of the month as you can.',
  'Then I would take the vessel of the 5th.',
  'That suits us. Please send the papers to our office as well.',
  'Of course. You will have them today.',
];
/** One conversation is so long that the app loads it in many parts. */
export const LONG_CHAT = { room: 3, messages: 1000 };
/** The number of messages in each of the others. */
export const CHAT_LENGTH = 7;

messages.seed(() =>
  rooms.all().flatMap((room, roomIndex) => {
    const count = roomIndex === LONG_CHAT.room ? LONG_CHAT.messages : CHAT_LENGTH;
    const end = new Date(room.updated_at).getTime();
    return Array.from({ length: count }, (_, i) => {
      const isLast = i === count - 1;
      return {
        room: room._id,
        organization: room.organizations[isLast || i % 2 === 0 ? 1 : 0],
        type: 'Text' as const,
        text: isLast ? room.last_message : MESSAGE_TEXTS[i % MESSAGE_TEXTS.length],
        status: 'Read' as const,
        created_at: new Date(end - (count - 1 - i) * 11 * 6e4).toISOString(),
        hidden_for: [],
      };
    });
  }),
);

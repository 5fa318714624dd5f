import { chatDate } from './chat-date.pipe';

it.each([
  ['2026-01-12T15:07', '03:07 PM'],
  ['2026-01-11T23:59', 'Yesterday'],
  ['2026-01-01T09:00', '01/01/2026'],
  ['2026-01-13T09:00', '01/13/2026'],
  ['soon', ''],
])('on January 12, 2026, a message of %s is dated "%s"', (moment, shown) => {
  vi.setSystemTime('2026-01-12T18:00');
  expect(chatDate(moment)).toBe(shown);
});

import { isDeskOpen, DEFAULT_HOURS } from './working-hours';

const LONG = { start_time: 9, end_time: 21, disabled_days: [0, 6] };

// In the local time of the freight desk.
it.each([
  ['Mon 2026-12-21T09:59:59', DEFAULT_HOURS, false],
  ['Mon 2026-12-21T10:00:00', DEFAULT_HOURS, true],
  ['Sat 2026-12-26T18:59:59', DEFAULT_HOURS, true],
  ['Sat 2026-12-26T19:00:00', DEFAULT_HOURS, false],
  ['Sun 2026-12-27T12:00:00', DEFAULT_HOURS, false],
  ['Sat 2026-12-26T12:00:00', LONG, false],
  ['Fri 2026-12-25T20:59:00', LONG, true],
])('on %s, with the hours %j, the desk is open: %s', (time, hours, isOpen) => {
  expect(isDeskOpen(Date.parse(`${time.slice(4)}+05:30`), hours)).toBe(isOpen);
});

import { DateAgoPipe } from './date-ago.pipe';
import { FileSizePipe } from './file-size.pipe';

const MINUTE = 60;
const DAY = 86400;

describe('dateAgo', () => {
  const now = new Date('2026-12-23T12:00:00Z').getTime();
  beforeEach(() => vi.useFakeTimers({ now }));

  it.each([
    [-3600, 'Just now'],
    [28, 'Just now'],
    [29, '29 seconds ago'],
    [MINUTE, '1 minute ago'],
    [119, '1 minute ago'],
    [DAY - 1, '23 hours ago'],
    [13 * DAY, '1 week ago'],
    [29 * DAY, '4 weeks ago'],
    [30 * DAY, '1 month ago'],
    [364 * DAY, '12 months ago'],
    [365 * DAY, '1 year ago'],
  ])('tells %s seconds as "%s"', (seconds, text) => {
    const then = now - seconds * 1000;
    expect([then, new Date(then), new Date(then).toISOString()].map(time => new DateAgoPipe().transform(time))).toEqual([text, text, text]);
  });

  it.each([null, undefined, '', 0, 'soon'])('leaves %s as it is', value => expect(new DateAgoPipe().transform(value)).toBe(value));
});

describe('fileSize', () => {
  it.each<[number | undefined, string, number?]>([
    [undefined, ''],
    [NaN, ''],
    [0, '0 Bytes'],
    [1, '1 Bytes'],
    [1023, '1023 Bytes'],
    [1536, '1.5 KB'],
    [1536, '2 KB', 0],
    [1024 ** 2 - 1, '1024 KB'],
    [1024 ** 2, '1 MB'],
    [5 * 1024 ** 3, '5 GB'],
  ])('writes %s bytes as "%s"', (bytes, text, decimals) => expect(new FileSizePipe().transform(bytes, decimals)).toBe(text));
});

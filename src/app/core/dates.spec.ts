import { countDown } from './countdown';
import { clockTime, storedDay, fullDay, isDayPast, toStoredDay, longDay, momentText, shortDay } from './dates';
import { storage } from './storage';

// January 15 as the app stores it, and as older records do: midnight in the time zone of the user who chose it.
it.each([
  ['everywhere', toStoredDay('2027-01-15')],
  ['Penang', '2027-01-14T16:00:00.000Z'],
  ['Pune', '2027-01-14T18:30:00.000Z'],
  ['Hamburg', '2027-01-14T23:00:00.000Z'],
  ['New York', '2027-01-15T05:00:00.000Z'],
  ['no place', '2027-01-15'],
  ['Pune, in seconds', Date.UTC(2027, 0, 14, 18, 30) / 1000],
])('a day that was chosen in %s is the same for everybody', (_, kept) => {
  expect([storedDay(kept), shortDay(kept), fullDay(kept), longDay(kept)]).toEqual([
    '2027-01-15',
    '15th Jan',
    '15th Jan, 2027',
    'Fri, 15th Jan, 2027',
  ]);
});

it.each([
  ['2027-01-01', '1st Jan'],
  ['2027-01-02', '2nd Jan'],
  ['2027-01-11', '11th Jan'],
  ['2027-01-23', '23rd Jan'],
  ['2027-01-30T12:00:00Z', '30th Jan'],
  ['', ''],
])('writes %s as "%s"', (day, text) => expect(shortDay(day)).toBe(text));

it.each([
  ['en', '15th Jan, 2027, 04:05 PM'],
  ['hi', '15 जन॰ 2027, शाम 04:05'],
  ['ms', '15 Jan 2027, 04:05 PTG'],
])('writes a date and time in the language "%s"', (code, text) => {
  storage.setText('languageCode', code);
  expect(momentText(new Date(2027, 0, 15, 16, 5))).toBe(text);
});

it('returns empty texts without a valid day', () => {
  expect([storedDay(null), fullDay(undefined), longDay(''), shortDay('soon'), isDayPast(null)]).toEqual(['', '', '', '', false]);
});

it('counts a day as past once it is over in the user’s time zone', () => {
  vi.useFakeTimers();
  vi.setSystemTime(new Date(2027, 0, 15, 23, 59));
  expect([isDayPast(toStoredDay('2027-01-14')), isDayPast(toStoredDay('2027-01-15'))]).toEqual([true, false]);
});

it('follows a change of the time zone while the app is open', () => {
  const home = process.env['TZ'];
  const texts = ['Asia/Kolkata', 'Asia/Dubai'].map(place => {
    process.env['TZ'] = place;
    return clockTime('2027-01-15T10:00:00Z');
  });
  if (home === undefined) delete process.env['TZ'];
  else process.env['TZ'] = home;
  expect(texts).toEqual(['03:30 PM', '02:00 PM']);
});

it('never counts down to 0 seconds', () => {
  vi.useFakeTimers();
  const shown: string[] = [];
  countDown(Date.now() + 1400, left => shown.push(left));
  vi.advanceTimersByTime(3000);
  expect(shown).toEqual(['2 seconds', '1 seconds', '']);
});

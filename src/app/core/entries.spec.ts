import { tidied } from './entries';

it.each<[string, unknown, unknown]>([
  ['a list that came whole without its empty entries', [{ id: 1 }, null, { id: 2 }], [{ id: 1 }, { id: 2 }]],
  [
    'the same of a list within a record',
    { data: [{ lines: [null, { id: 1 }], note: null }] },
    { data: [{ lines: [{ id: 1 }], note: null }] },
  ],
  ['a list that has nothing else', { data: [null] }, { data: [] }],
  ['all plain values, where the place counts', { rates: [1, null, 3] }, { rates: [1, null, 3] }],
  ['no answer', null, null],
  ['a list that was written as a record', { data: { 0: { id: 1 }, 1: null } }, { data: [{ id: 1 }] }],
  ['a record whose names are numbers', { 0: 'a', 7: 'b' }, { 0: 'a', 7: 'b' }],
  ['seconds as a moment', { at: 1_800_000_000 }, { at: '2027-01-15T08:00:00.000Z' }],
  ['milliseconds in a text as a moment', { paymentDate: '1800000000000' }, { paymentDate: '2027-01-15T08:00:00.000Z' }],
  ['the day of an arrival', { date_of_arrival: '1800000000' }, { date_of_arrival: '2027-01-15T08:00:00.000Z' }],
  ['a moment without a zone', { approvedOn: '2027-01-15 08:00' }, { approvedOn: '2027-01-15T08:00Z' }],
  ['days, and numbers that are no moments', { dueDate: '2027-01-15', phone: 9876543210 }, { dueDate: '2027-01-15', phone: 9876543210 }],
])('reads %s', (_, answer, whole) => {
  expect(tidied(answer)).toEqual(whole);
});

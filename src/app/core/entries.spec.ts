import { normalizeResponse } from './entries';

it.each<[string, unknown, unknown]>([
  ['a list without its empty entries', [{ id: 1 }, null, { id: 2 }], [{ id: 1 }, { id: 2 }]],
  [
    'a list in a record without its empty entries',
    { data: [{ lines: [null, { id: 1 }], note: null }] },
    { data: [{ lines: [{ id: 1 }], note: null }] },
  ],
  ['a list of only empty entries as an empty list', { data: [null] }, { data: [] }],
  ['a list of plain values unchanged', { rates: [1, null, 3] }, { rates: [1, null, 3] }],
  ['an empty response unchanged', null, null],
  ['a list that was sent as an object', { data: { 0: { id: 1 }, 1: null } }, { data: [{ id: 1 }] }],
  ['an object whose numeric keys have gaps unchanged', { 0: 'a', 7: 'b' }, { 0: 'a', 7: 'b' }],
  ['seconds as a timestamp', { at: 1_800_000_000 }, { at: '2027-01-15T08:00:00.000Z' }],
  ['milliseconds in a text as a timestamp', { paymentDate: '1800000000000' }, { paymentDate: '2027-01-15T08:00:00.000Z' }],
  ['seconds in `date_of_arrival` as a timestamp', { date_of_arrival: '1800000000' }, { date_of_arrival: '2027-01-15T08:00:00.000Z' }],
  ['a timestamp without a time zone as UTC', { approvedOn: '2027-01-15 08:00' }, { approvedOn: '2027-01-15T08:00Z' }],
  ['a date that a request sends back unchanged', { payment_due_date: 1_800_000_000 }, { payment_due_date: 1_800_000_000 }],
  ['days and other numbers unchanged', { dueDate: '2027-01-15', phone: 9876543210 }, { dueDate: '2027-01-15', phone: 9876543210 }],
])('reads %s', (_, answer, whole) => {
  expect(normalizeResponse(answer)).toEqual(whole);
});

import { withoutGaps } from './entries';

it.each<[string, unknown, unknown]>([
  ['of a list that came whole', [{ id: 1 }, null, { id: 2 }], [{ id: 1 }, { id: 2 }]],
  ['of a list within a record', { data: [{ lines: [null, { id: 1 }], note: null }] }, { data: [{ lines: [{ id: 1 }], note: null }] }],
  ['of a list that has nothing else', { data: [null] }, { data: [] }],
  ['but none of plain values, where the place counts', { rates: [1, null, 3] }, { rates: [1, null, 3] }],
  ['but none of no answer', null, null],
])('takes out the empty entries %s', (_, answer, whole) => {
  expect(withoutGaps(answer)).toEqual(whole);
});

import { newsFor } from './colleagues';

const before = { number: '11', bank: 'A', country: { _id: 'in', cities: 4 } };
it.each([
  ['nobody has saved anything', { ...before, bank: 'B' }, before, undefined],
  ['another count in a chosen record is no change', before, { ...before, country: { _id: 'in', cities: 5 } }, undefined],
  ['what a colleague has changed comes along', { ...before, bank: 'B' }, { ...before, number: '22' }, { number: '22' }],
  ['what both have changed is for the user to decide', { ...before, number: '33' }, { ...before, number: '22' }, {}],
  ['both have typed the same', { ...before, number: '22' }, { ...before, number: '22' }, undefined],
])('%s', (_, typed, now, news) => expect(newsFor(typed, before, now)).toEqual(news));

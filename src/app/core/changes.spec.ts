import { changesOf } from './changes';

const before = { price: 10, name: 'Turmeric', unit: { _id: 'mt' }, photos: ['a'], note: null };
it.each<[string, object, object]>([
  ['nothing was typed', { ...before }, {}],
  ['one field', { ...before, price: 12 }, { price: 12 }],
  ['a field that was emptied', { ...before, name: '' }, { name: '' }],
  [
    'another choice, and a list that has grown',
    { ...before, unit: { _id: 'kg' }, photos: ['a', 'b'] },
    { unit: { _id: 'kg' }, photos: ['a', 'b'] },
  ],
  ['what wasn’t there before', { ...before, port: 'Mundra' }, { port: 'Mundra' }],
])('%s', (_, now, changes) => expect(changesOf(now, before)).toEqual(changes));

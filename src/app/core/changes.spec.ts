import { changesOf } from './changes';

const before = { price: 10, name: 'Turmeric', unit: { _id: 'mt' }, photos: ['a'], note: null };
it.each<[string, object, object]>([
  ['finds no changes', { ...before }, {}],
  ['finds a changed field', { ...before, price: 12 }, { price: 12 }],
  ['finds an emptied field', { ...before, name: '' }, { name: '' }],
  [
    'finds another choice and a longer list',
    { ...before, unit: { _id: 'kg' }, photos: ['a', 'b'] },
    { unit: { _id: 'kg' }, photos: ['a', 'b'] },
  ],
  ['finds a new field', { ...before, port: 'Mundra' }, { port: 'Mundra' }],
])('%s', (_, now, changes) => expect(changesOf(now, before)).toEqual(changes));

import type { LegalType } from '@app/records/lists';
import { directorCount } from './director-count';

it.each([
  ['abc', ''],
  ['a3', ''],
  ['1', '2'],
  ['0', '2'],
  ['25', '20'],
  ['07', '7'],
  ['3a', '3'],
  ['-4', '4'],
  ['1.5', '15'],
])('typed "%s", the number of directors becomes "%s"', (typed, shown) => {
  expect(directorCount(typed, { minDirectorsCount: 2, maxDirectorsCount: 20 } as LegalType)).toBe(shown);
});

import { groupDigits } from '@app/ui/copy-list.component';
import { maskAccountNumber } from './withdrawn/mask-account-number';

it('formats account numbers that a service sends as numbers or leaves out', () => {
  expect([maskAccountNumber(222333004471), maskAccountNumber('VA22004471'), maskAccountNumber(undefined)]).toEqual([
    '********4471',
    'VA****4471',
    '',
  ]);
  expect([groupDigits(222333004471), groupDigits(null)]).toEqual(['2223 3300 4471', '']);
});

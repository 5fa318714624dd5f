import type { CreditLine } from '@app/records/credit';
import { applicationStatus } from './payment-guarantee.modal';

const line = (pgStatus: string | null, ...products: number[]) =>
  ({ pgStatus, loans: products.map(loanProductId => ({ loanProductId })) }) as CreditLine;

it.each<[string, CreditLine | undefined, (number | string)[] | undefined, string | undefined]>([
  ['no record', undefined, [301], undefined],
  ['a line that was never applied for', line(null), [301], undefined],
  ['no loans yet', line('PENDING'), [], 'PENDING'],
  ['one loan of the credit line', line('APPROVED', 7, 301), ['301'], 'APPROVED'],
  ['loans of other products only', line('APPROVED', 7, 8), [301], undefined],
  ['loans, but no known product', line('APPROVED', 301), [], undefined],
  ['products that did not load', line('PENDING', 301), undefined, 'PENDING'],
])('the application status with %s', (_, record, products, status) => expect(applicationStatus(record, products)).toBe(status));

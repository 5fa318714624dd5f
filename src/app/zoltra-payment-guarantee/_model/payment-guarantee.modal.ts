import type { CreditLine } from '@app/records/credit';

/**
 * The status of the application for a credit line; nothing when there is none that counts. A record whose loans all
 * belong to other products says nothing about the credit line. While nobody knows the products it counts, or whoever has
 * applied would be asked to apply again.
 */
export function countedStatus(line: CreditLine | undefined, products: readonly (number | string)[] | undefined): string | undefined {
  const known = new Set(products?.map(String));
  const isOther = !!products && !!line?.loans?.length && !line.loans.some(loan => known.has(String(loan.loanProductId)));
  return isOther ? undefined : (line?.pgStatus ?? undefined);
}

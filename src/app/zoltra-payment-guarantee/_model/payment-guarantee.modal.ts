import type { CreditLine } from '@app/records/credit';

/**
 * The status of the application for a credit line; `undefined` if none counts. A record whose loans all belong to other products doesn't
 * count. If the list of products didn't load, every record counts, because users who have applied must not be asked to apply again.
 */
export function applicationStatus(line: CreditLine | undefined, products: readonly (number | string)[] | undefined): string | undefined {
  const known = new Set(products?.map(String));
  const isOther = !!products && !!line?.loans?.length && !line.loans.some(loan => known.has(String(loan.loanProductId)));
  return isOther ? undefined : (line?.pgStatus ?? undefined);
}

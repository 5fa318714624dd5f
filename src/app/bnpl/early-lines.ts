import { map, type Observable, of } from 'rxjs';
import { orElse } from '@app/core/patience';
import type { LocLoan } from '@app/records/credit';
import type { LoansService } from '@app/services/loans.service';
import { prepaymentLines } from './drawings';

/** The lines whose drawings may be repaid early. Only the first line's products are asked for. */
export function getLoanChildProduct(loans: LoansService, lines: readonly LocLoan[]): Observable<ReadonlySet<number>> {
  const product = lines[0]?.loanProductDetails?.id;
  if (product === undefined) return of(new Set<number>());
  const early = loans.getChildLoanProducts(product).pipe(map(({ data }) => prepaymentLines(data?.childProducts ?? [], lines)));
  // What is owed is worth reading without it.
  return orElse(early, new Set<number>());
}

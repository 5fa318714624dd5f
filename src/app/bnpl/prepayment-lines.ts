import { map, type Observable, of } from 'rxjs';
import { orElse } from '@app/core/pending-request';
import type { LocLoan } from '@app/records/credit';
import type { LoansService } from '@app/services/loans.service';
import { prepaymentLines } from './drawdowns';

/** The IDs of the credit lines whose drawdowns may be repaid early. Only the products of the first line are loaded. */
export function getLoanChildProduct(loans: LoansService, lines: readonly LocLoan[]): Observable<ReadonlySet<number>> {
  const product = lines[0]?.loanProductDetails?.id;
  if (product === undefined) return of(new Set<number>());
  const lineIds = loans.getChildLoanProducts(product).pipe(map(({ data }) => prepaymentLines(data?.childProducts ?? [], lines)));
  // The amounts due are useful without this, so a failure is ignored.
  return orElse(lineIds, new Set<number>());
}

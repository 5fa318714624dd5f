import { map, type Observable, of } from 'rxjs';
import { orElse } from '@app/core/pending-request';
import { storage } from '@app/core/storage';
import type { LoanProduct } from '@app/records/credit';
import type { LoansService } from '@app/services/loans.service';

/** The name of a partner, which identifies both its loan programme and the partner among the lenders. */
export const TARVEX = 'Tarvex';

/** The products of several programmes, as the service groups them. */
interface LoanFamily {
  externalId: string;
  childProducts?: LoanProduct[];
}
interface Programme {
  name: string;
  products: LoanProduct[];
  /** The share of the credit line that this programme lends, in per cent. */
  share?: number;
  currency?: string;
}

/** Groups loan products by programme. The share and the currency come from the first product of each. */
export function programmesOf(families: readonly LoanFamily[]): Programme[] {
  const programmes = new Map<string, Programme>();
  for (const product of families.flatMap(family => family.childProducts ?? [])) {
    const { loanTypeName: name, additionalInfo, currencyDetails } = product;
    const known = programmes.get(name);
    if (known) known.products.push(product);
    else
      programmes.set(name, {
        name,
        products: [product],
        share: additionalInfo?.programMaxCapInPercentage,
        currency: currencyDetails?.currency_code,
      });
  }
  return [...programmes.values()];
}

/** The programme that is open to businesses, if there is one. */
export function mainProgramme(families: readonly LoanFamily[]): Programme | undefined {
  // The loan type 0 marks its products.
  const name = families[0]?.childProducts?.find(({ loanType }) => String(loanType) === '0')?.loanTypeName;
  const main = programmesOf(families).find(programme => programme.name === name);
  return main?.share ? main : undefined;
}

/** Stores the ID of the business's loan programme, which loan requests and loan details need. */
export function storeProgrammeId(families: readonly LoanFamily[]): void {
  storage.setText('loanProgramId', families[0]?.externalId);
}

/** The ID of the business's loan programme. It may not be stored yet when a notification opens a page. */
export function findProgrammeId(loans: LoansService): Observable<string> {
  const known = storage.text('loanProgramId');
  if (known) return of(known);
  const found = loans.getLoanProductList().pipe(
    map(families => {
      storeProgrammeId(families);
      return storage.text('loanProgramId');
    }),
  );
  // The loan's own ID is enough to find it, so this can fail.
  return orElse(found, '0');
}

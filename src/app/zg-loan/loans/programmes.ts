import { storage } from '@app/core/storage';
import type { LoanProduct } from '@app/records/credit';

/** Under this name a partner's loans stand among the programmes, and the partner among the lenders. */
export const TARVEX = 'Tarvex';

interface LoanFamily {
  externalId: string;
  childProducts?: LoanProduct[];
}
interface Programme {
  name: string;
  products: LoanProduct[];
  /** How much of the credit line it lends, in per cent. */
  share?: number;
  currency?: string;
}

/** Loan products by the programme to which they belong; the first one met speaks for all of its programme. */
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

/** The programme that is open to businesses, if one is. */
export function mainProgramme(families: readonly LoanFamily[]): Programme | undefined {
  const name = families[0]?.childProducts?.find(({ loanType }) => String(loanType) === '0')?.loanTypeName;
  const main = programmesOf(families).find(programme => programme.name === name);
  return main?.share ? main : undefined;
}

/** Requests and the records of loans name the family to which the business's loans belong. */
export function keepProgramme(families: readonly LoanFamily[]): void {
  storage.setText('loanProgramId', families[0]?.externalId);
}

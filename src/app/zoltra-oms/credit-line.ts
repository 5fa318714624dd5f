import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { CreditLine, FinancialProducts } from '@app/records/credit';

const creditProductOf = ({ data }: FinancialProducts) => data?.find(entry => entry.name === 'Zoltra Credit');

/** Why the business isn't offered credit, if the home has loaded the reason; otherwise empty. */
export const refusalOf = (products: FinancialProducts): string =>
  creditProductOf(products)?.show ? '' : translate(storage.text('fetchPgErrorMessage'));

/** The credit line that can guarantee the business's payments, with its own currency. Undefined if the business isn't offered one. */
export function creditLineOf(products: FinancialProducts): (CreditLine & { currency?: string }) | undefined {
  const credit = creditProductOf(products);
  const line = credit?.transcationDetail?.pgData;
  return credit?.show && line ? { ...line, currency: credit.currency_code } : undefined;
}

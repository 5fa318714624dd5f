import type { CreditLine, FinancialProducts } from '@app/records/credit';

/** The credit line with which the business's payments can be guaranteed. It counts in a currency of its own. Nothing when it isn't offered one. */
export function guaranteeOf({ data }: FinancialProducts): (CreditLine & { currency?: string }) | undefined {
  const credit = data?.find(entry => entry.name === 'Zoltra Credit');
  const line = credit?.transcationDetail?.pgData;
  return credit?.show && line ? { ...line, currency: credit.currency_code } : undefined;
}

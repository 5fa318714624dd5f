import type { CreditLine, FinancialProducts } from '@app/records/credit';

/** The credit line with which the business's payments can be guaranteed. Nothing when it isn't offered one. */
export function guaranteeOf({ data }: FinancialProducts): CreditLine | undefined {
  const credit = data?.find(entry => entry.name === 'Zoltra Credit');
  return credit?.show ? credit.transcationDetail?.pgData : undefined;
}

import type { CreditLine, FinancialProducts } from '@app/records/credit';

/** How far the business's payment guarantee has come. */
export interface Guarantee {
  pgData: CreditLine | undefined;
  /** The agreement and the mandate of its first loan, in capitals. */
  eSignStatus: string;
  eNachStatus: string;
}

/** Nothing when the business isn't offered one. */
export function guaranteeOf({ data }: FinancialProducts): Guarantee | undefined {
  const credit = data?.find(entry => entry.name === 'Zoltra Credit');
  if (!credit?.show) return undefined;
  const pgData = credit.transcationDetail?.pgData;
  const first = (list?: readonly { refId?: string }[]) => (list?.[0]?.refId ?? '').toUpperCase();
  return { pgData, eSignStatus: first(pgData?.loanAgreementStatus), eNachStatus: first(pgData?.enachMandateStatus) };
}

export const isReady = ({ eSignStatus, eNachStatus }: Pick<Guarantee, 'eSignStatus' | 'eNachStatus'>): boolean =>
  eSignStatus === 'COMPLETED' && ['REGISTER_SUCCESS', 'DEST_REGISTER_SUCCESS'].includes(eNachStatus);

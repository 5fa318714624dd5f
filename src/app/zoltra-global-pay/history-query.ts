import type { Data } from '@app/records/app';
import type { CashTransaction, TransactionHistoryQuery } from '@app/records/wallet';

const toQueryDate = (day: Date): string => [day.getFullYear(), day.getMonth() + 1, day.getDate()].join('-');

/** The query for the latest transactions of one year up to today. */
export function historyQuery(today = new Date()): TransactionHistoryQuery {
  const from = new Date(today);
  from.setFullYear(today.getFullYear() - 1);
  // One year before February 29 is no valid date, so this uses February 28.
  if (from.getMonth() !== today.getMonth()) from.setDate(0);
  return {
    fromDate: toQueryDate(from),
    toDate: toQueryDate(today),
    ignoreOwnerTypesIn: 'QR',
    pageNo: 1,
    pageSize: 100,
    includePartyDetails: true,
    latestFirst: true,
    sendExtraDetails: true,
  };
}

/** The same, but up to a year from now: on a phone whose date is behind, the latest payments would be missing and could be made twice. */
export function newestQuery(): TransactionHistoryQuery {
  const { toDate } = historyQuery(new Date(Date.now() + 365 * 86_400_000));
  return { ...historyQuery(), toDate };
}

/** The ID of the latest transaction. Any later one has a higher ID. */
export const latestTransactionId = ({ data }: Data<CashTransaction[]>): number => Math.max(0, ...data.map(({ id }) => id));

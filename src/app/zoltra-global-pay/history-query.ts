import type { Data } from '@app/records/app';
import type { CashTransaction, TransactionHistoryQuery } from '@app/records/wallet';

const written = (day: Date): string => [day.getFullYear(), day.getMonth() + 1, day.getDate()].join('-');

/** Asks for the newest movements of one year up to today. */
export function historyQuery(today = new Date()): TransactionHistoryQuery {
  const from = new Date(today);
  from.setFullYear(today.getFullYear() - 1);
  // A year before February 29 there is none.
  if (from.getMonth() !== today.getMonth()) from.setDate(0);
  return {
    fromDate: written(from),
    toDate: written(today),
    ignoreOwnerTypesIn: 'QR',
    pageNo: 1,
    pageSize: 100,
    includePartyDetails: true,
    latestFirst: true,
    sendExtraDetails: true,
  };
}

/** Also what the platform dates later, since the phone's calendar may be behind: no money may go out twice for that. */
export function newestQuery(): TransactionHistoryQuery {
  const { toDate } = historyQuery(new Date(Date.now() + 365 * 86_400_000));
  return { ...historyQuery(), toDate };
}

/** The number of the last movement: whatever comes after has a higher one. */
export const newestOf = ({ data }: Data<CashTransaction[]>): number => Math.max(0, ...data.map(({ id }) => id));

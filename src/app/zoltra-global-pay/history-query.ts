import { lastYear } from '@app/core/dates';
import type { Data } from '@app/records/app';
import type { CashTransaction, TransactionHistoryQuery } from '@app/records/wallet';

/** Asks for the newest movements, with the days written "2027-2-7". */
export function historyQuery(today = new Date()): TransactionHistoryQuery {
  const { fromDate, toDate } = lastYear(today);
  return {
    fromDate: fromDate.replaceAll('-0', '-'),
    toDate: toDate.replaceAll('-0', '-'),
    ignoreOwnerTypesIn: 'QR',
    pageNo: 1,
    pageSize: 100,
    includePartyDetails: true,
    latestFirst: true,
    sendExtraDetails: true,
  };
}

/** The number of the last movement: whatever comes after has a higher one. */
export const newestOf = ({ data }: Data<CashTransaction[]>): number => Math.max(0, ...data.map(({ id }) => id));

import type { FinanceRequestRecord } from '@app/records/credit';
import { type Row, table } from '../world';

/** A purchase for which a business has requested a loan. */
export interface FinanceRequestRow extends Row, FinanceRequestRecord {
  organization: string;
  status: 'Requested' | 'Approved' | 'Rejected';
  audit: { action: string; userName: string; createdAt: string }[];
}

export const financeRequests = table<FinanceRequestRow>('finance-request', 99);

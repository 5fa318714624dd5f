import { table } from '../world';

interface ReportReason {
  _id: string;
  report_title: string;
  type: string;
  action: 'Report' | 'Block';
}

const REPORT_REASONS: Record<string, readonly string[]> = {
  Post: ['It is spam', 'It is misleading', 'It insults somebody', 'It sells something that is not allowed'],
  Comments: ['It is spam', 'It insults somebody', 'It shares private details'],
  Requirements: ['The requirement is not real', 'The price is misleading', 'The goods are not allowed', 'It was posted twice'],
  Items: ['The product is not real', 'The pictures are of other goods', 'The price is misleading', 'The goods are not allowed'],
  Account: ['This business pretends to be another', 'It asked me to pay outside the platform', 'It sends spam', 'It insulted me'],
  Orders: ['The other side does not answer', 'The goods are not as agreed', 'The payment did not arrive', 'The documents are wrong'],
};
const BLOCK_REASONS = ['I do not want to see this', 'I had trouble with this business', 'It is not relevant to my trade'];

export const reportReasons = table<ReportReason>('report-reason', 41, () =>
  Object.entries(REPORT_REASONS).flatMap(([type, titles]) => [
    ...[...titles, 'Something else'].map(report_title => ({ report_title, type, action: 'Report' as const })),
    ...[...BLOCK_REASONS, 'Something else'].map(report_title => ({ report_title, type, action: 'Block' as const })),
  ]),
);

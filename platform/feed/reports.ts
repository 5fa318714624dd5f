import type { ReportBody } from '@app/records/network';
import type { Reader } from '../endpoint';
import { type Row, table } from '../world';

/** Something that a business reported or blocked. */
interface ReportRow extends Row, Omit<ReportBody, 'report_description'> {
  organization: string;
}

export const reports = table<ReportRow>('report', 69);

/**
 * Returns a test for records that the reader has blocked, alone or with everything from their business. Feeds leave these out:
 * `const isBlocked = createBlockTest(call); rows.filter(r => !isBlocked('sn-requirement', r._id, r.organization))`.
 */
export function createBlockTest({ caller }: Reader): (source_type: string, id: string, organization: string) => boolean {
  const own = caller?.organizationId;
  const blocks = own ? reports.filter(r => r.organization === own && r.action_type === 'Block') : [];
  return (source_type, id, organization) =>
    blocks.some(b =>
      b.source_type === 'sn-org-profile' ? b.owner_organization_id === organization : b.source_type === source_type && b.source_id === id,
    );
}

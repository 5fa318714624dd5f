// Reporting and blocking businesses and what they have written.

import { businessOf } from '../callers';
import { type Area, type Call, firstValue } from '../endpoint';
import { reportReasons } from '../lists/report-reasons';
import { refuse } from '../world';
import { reports } from './reports';

const area: Area = {
  'GET NET/user-reports/reasons': ({ query }) =>
    reportReasons
      .filter(r => r.type === firstValue(query['type']) && r.action === firstValue(query['action']))
      .map(({ _id, report_title }) => ({ _id, report_title })),
  'POST NET/user-reports': ({ body, caller }: Call<'createUserReport'>) => {
    const organization = businessOf(caller);
    const { _id: report_id, report_title, action } = reportReasons.need(body.report_id);
    const source_id = String(body.source_id);
    const source_type = String(body.source_type);
    const owner_organization_id = String(body.owner_organization_id);
    const existing = reports.find(
      r => r.organization === organization && r.action_type === action && r.source_type === source_type && r.source_id === source_id,
    );
    if (existing) refuse(action === 'Report' ? 'You have reported this already' : 'You have blocked this already');
    reports.add({ organization, report_id, report_title, source_id, source_type, owner_organization_id, action_type: action });
    return {};
  },
};
export default area;

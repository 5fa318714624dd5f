// Whom to invite to a requirement, and the invitations.

import { routingURL } from '@app/services/routing-navigation.modal';
import { organizations } from '../businesses/organizations';
import { publicProfiles, type ProfileRow } from '../businesses/profiles';
import { viewBusiness } from '../businesses/profiles.view';
import { type Area, type Call, matchesSearch, pageOf } from '../endpoint';
import { notifyBusiness } from '../notices/notify-business';
import { newestFirst, refuse } from '../world';
import { viewRequirementWithAnswer } from './answers';
import { isPublicRequirement, requirements, type RequirementRow } from './requirements';

/** Businesses that deal in the goods of a requirement, on the other side of the trade. */
const matchingBusinesses = (row: RequirementRow): ProfileRow[] =>
  publicProfiles().filter(
    p =>
      p.organization !== row.organization &&
      (row.type === 'Buy' ? p.trader_type !== 'Importer' : p.trader_type === 'Importer') &&
      p.business_sub_categories.some(c => row.sub_categories.includes(c)),
  );

/** Whether the caller invited a business to their requirement. Only the owner may know this. */
const isInvited = ({ caller }: Call, row: RequirementRow, organization: string): boolean =>
  row.organization === caller.organizationId && row.invited.includes(organization);

const viewInvitable = (call: Call, row: RequirementRow, rows: ProfileRow[]) => {
  return pageOf(
    rows.filter(p => matchesSearch(p.business_name, call.query['search'])),
    call.query,
    p => ({ ...viewBusiness(call, p), invited: isInvited(call, row, p.organization) }),
  );
};

const area: Area = {
  'GET NET/sn-requirements/recommended-profiles/:id': call => {
    const row = requirements.need(call.params['id']);
    // Businesses in a country that the buyer has named come first, then those of a higher tier.
    const isInNamedCountry = (p: ProfileRow) =>
      row.type === 'Buy' && row.sources.includes(organizations.need(p.organization).organization_country);
    const rank = (p: ProfileRow) => (isInNamedCountry(p) ? 0 : 10) + ['gold', 'silver', 'basic'].indexOf(p.tier);
    return viewInvitable(
      call,
      row,
      matchingBusinesses(row).sort((a, b) => rank(a) - rank(b)),
    );
  },
  'GET NET/sn-requirements/related-businesses/:id': call => {
    const row = requirements.need(call.params['id']);
    return viewInvitable(call, row, matchingBusinesses(row));
  },
  'GET NET/sn-requirements/related-requirements/:id': call => {
    const { params, query } = call;
    const row = requirements.need(params['id']);
    return pageOf(
      requirements
        .filter(
          r =>
            r._id !== row._id &&
            r.organization !== row.organization &&
            isPublicRequirement(r) &&
            // Buyers see sellers, and sellers see buyers.
            r.type !== row.type &&
            r.sub_categories.some(c => row.sub_categories.includes(c)) &&
            matchesSearch(r.title, query['search']),
        )
        .sort(newestFirst),
      query,
      r => ({ ...viewRequirementWithAnswer(call, r), invited: isInvited(call, row, r.organization) }),
    );
  },
  'POST NET/sn-requirements/invitations': (call: Call<'getInviteUser'>) => {
    const { body, caller } = call;
    const row = requirements.need(body.requirement_id);
    if (row.organization !== caller.organizationId) refuse('Only the owner can do this');
    if (row.status === 'Closed' || row.deleted) refuse('This requirement is closed');
    const { _id } = organizations.need(body.invitee_org_id);
    if (!row.invited.includes(_id)) {
      row.invited.push(_id);
      notifyBusiness(call, _id, {
        title: 'Invitation to answer',
        says: row.type === 'Sell' ? '{name} offers you {goods}.' : '{name} asks you about {goods}.',
        goods: row.title,
        page: `${routingURL.RequirementDetailPage}/${row._id}`,
      });
    }
    return {};
  },
};
export default area;

import type { Counterparty } from '@app/records/orders';
import { type Area, type Call, holds, one, page } from '../area';
import { connectionBetween } from '../businesses/connections';
import { organizations } from '../businesses/organizations';
import { isPartner } from '../businesses/partners';
import { openProfiles, type ProfileRow, profiles } from '../businesses/profiles';
import { organizationFor } from '../businesses/profiles.view';
import { tierOf } from '../businesses/tiers';
import { businessOf } from '../callers';
import { viewMedia } from '../files';
import { orders } from './orders';

const named = (rows: ProfileRow[], search: string | string[] | undefined) =>
  rows.filter(p => holds(p.business_name, search)).sort((a, b) => a.business_name.localeCompare(b.business_name));

/** Whom the caller has sold to, or bought from. */
function tradedWith({ caller, query }: Call, side: 'buyer' | 'seller'): ProfileRow[] {
  const own = businessOf(caller);
  const met = new Set(orders.filter(o => o[side === 'buyer' ? 'seller' : 'buyer'] === own).map(o => o[side]));
  return named(
    profiles.filter(p => met.has(p.organization)),
    query['search'],
  );
}
/** The caller has entered this business, and nobody of it has signed in yet. */
const isEntered = ({ caller }: Call, { organization }: ProfileRow): boolean => {
  const { admin_id, created_by } = organizations.need(organization);
  return !admin_id && created_by === caller.userId;
};
/** Phone and e-mail are for partners, and for whoever has entered the business. */
const mayReach = (call: Call, p: ProfileRow): boolean => isEntered(call, p) || isPartner(businessOf(call.caller), p.organization);
const viewPartner = (call: Call, p: ProfileRow, organization: 'customer_organization_id' | 'vendor_organization_id'): Counterparty => ({
  [organization]: organizationFor(call, p, mayReach(call, p)),
  profile_id: { _id: p._id },
  bucket: tierOf(p.tier),
  system_user_id: p.system_user_id,
  business_name: p.business_name,
  media: viewMedia(call, p.media),
});

const area: Area = {
  'GET OMS/businesses': call => {
    const { caller, query } = call;
    const own = businessOf(caller);
    const isConnected = (p: ProfileRow) => connectionBetween(own, p.organization).connection_status === 'Connected';
    const wanted = one(query['businessMode']) === 'connection';
    const all = new Set([...openProfiles(), ...profiles.filter(p => isEntered(call, p))]);
    const found = [...all].filter(p => p.organization !== own && isConnected(p) === wanted);
    const { data, count } = page(named(found, query['search']), query);
    return {
      data: data.map(p => ({
        _id: p._id,
        business_name: p.business_name,
        system_user_id: p.system_user_id,
        media: viewMedia(call, p.media),
        organization_id: organizationFor(call, p, mayReach(call, p)),
        connection_detail: { connection_status: connectionBetween(own, p.organization).connection_status },
      })),
      count,
    };
  },
  'GET OMS/businesses/customers': call => {
    return page(tradedWith(call, 'buyer'), call.query, p => viewPartner(call, p, 'customer_organization_id'));
  },
  'GET OMS/businesses/vendors': call => {
    const { pageNumber, pageSize } = call.query;
    const limit = Number(pageSize) || 20;
    return page(tradedWith(call, 'seller'), { skip: (Number(pageNumber || 1) - 1) * limit, limit }, p =>
      viewPartner(call, p, 'vendor_organization_id'),
    );
  },
};
export default area;

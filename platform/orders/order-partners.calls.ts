// The businesses from which users choose the other side of an order.

import type { Counterparty } from '@app/records/orders';
import { connectionStatusBetween } from '../businesses/connections';
import { organizations } from '../businesses/organizations';
import { isPartner } from '../businesses/partners';
import { publicProfiles, type ProfileRow, profiles } from '../businesses/profiles';
import { organizationFor } from '../businesses/profiles.view';
import { tierOf } from '../businesses/tiers';
import { businessOf } from '../callers';
import { type Area, type Call, matchesSearch, firstValue, pageOf } from '../endpoint';
import { viewMedia } from '../files';
import { orders, otherSide, type Side } from './orders';

const searchByName = (rows: ProfileRow[], search: string | string[] | undefined) =>
  rows.filter(p => matchesSearch(p.business_name, search)).sort((a, b) => a.business_name.localeCompare(b.business_name));

/** The businesses that are on this side of an order with the caller. */
function tradedWith({ caller, query }: Call, side: Side): ProfileRow[] {
  const own = businessOf(caller);
  const partners = new Set(orders.filter(o => o[otherSide(side)] === own).map(o => o[side]));
  return searchByName(
    profiles.filter(p => partners.has(p.organization)),
    query['search'],
  );
}
/** Whether the caller has added this business, and nobody has claimed it yet. */
const isAddedByCaller = ({ caller }: Call, { organization }: ProfileRow): boolean => {
  const { admin_id, created_by } = organizations.need(organization);
  return !admin_id && created_by === caller.userId;
};
/** Whether the caller sees the phone number and the e-mail address of a business. */
const canContact = (call: Call, p: ProfileRow): boolean => isAddedByCaller(call, p) || isPartner(businessOf(call.caller), p.organization);
const viewPartner = (call: Call, p: ProfileRow, organization: 'customer_organization_id' | 'vendor_organization_id'): Counterparty => ({
  [organization]: organizationFor(call, p, canContact(call, p)),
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
    const isConnected = (p: ProfileRow) => connectionStatusBetween(own, p.organization).connection_status === 'Connected';
    const wantsConnected = firstValue(query['businessMode']) === 'connection';
    const all = new Set([...publicProfiles(), ...profiles.filter(p => isAddedByCaller(call, p))]);
    const found = [...all].filter(p => p.organization !== own && isConnected(p) === wantsConnected);
    const { data, count } = pageOf(searchByName(found, query['search']), query);
    return {
      data: data.map(p => ({
        _id: p._id,
        business_name: p.business_name,
        system_user_id: p.system_user_id,
        media: viewMedia(call, p.media),
        organization_id: organizationFor(call, p, canContact(call, p)),
        connection_detail: { connection_status: connectionStatusBetween(own, p.organization).connection_status },
      })),
      count,
    };
  },
  'GET OMS/businesses/customers': call => {
    return pageOf(tradedWith(call, 'buyer'), call.query, p => viewPartner(call, p, 'customer_organization_id'));
  },
  'GET OMS/businesses/vendors': call => {
    const { pageNumber, pageSize } = call.query;
    const limit = Number(pageSize) || 20;
    return pageOf(tradedWith(call, 'seller'), { skip: (Number(pageNumber || 1) - 1) * limit, limit }, p =>
      viewPartner(call, p, 'vendor_organization_id'),
    );
  },
};
export default area;

import { type Area, type Call, one, page } from '../area';
import { businessOf } from '../callers';
import { connectionBetween } from '../seeds/connections';
import { maySend } from '../orders';
import { calledFor, hasTwin, isPartner, isSought } from '../partners';
import { isFirstTrade, isMeantBy, orders } from '../seeds/orders';
import { organizations } from '../seeds/organizations';
import { openProfiles, organizationFor, type ProfileRow, profiles, tierShown } from '../seeds/profiles';
import { tierOf } from '../seeds/tiers';

const named = ({ world, caller, query }: Call, rows: ProfileRow[]) =>
  rows
    .filter(p => isSought(world, caller.organizationId, p.organization, query['search']))
    .sort((a, b) => a.business_name.localeCompare(b.business_name));

/** Whom the caller has sold to, or bought from. Nobody gets among them by sending an order that the caller hasn't accepted. */
function tradedWith(call: Call, side: 'buyer' | 'seller'): ProfileRow[] {
  const { world, caller } = call;
  const own = businessOf(caller);
  const met = new Set(
    orders(world)
      .filter(o => o[side === 'buyer' ? 'seller' : 'buyer'] === own && isMeantBy(o, own))
      .map(o => o[side]),
  );
  return named(
    call,
    profiles(world).filter(p => met.has(p.organization)),
  );
}
/** Whom the caller has entered is there for them before anybody of that business has signed in. */
const isEntered = ({ world, caller }: Call, { organization }: ProfileRow): boolean => {
  const { admin_id, created_by } = organizations(world).need(organization);
  return !admin_id && created_by === caller.userId;
};
/** An order that nobody has said yes to is no way to somebody's phone. */
const mayReach = (call: Call, p: ProfileRow): boolean =>
  isEntered(call, p) || isPartner(call.world, businessOf(call.caller), p.organization);
/**
 * What somebody knows before they trade with a business, however they have found it. Anybody can take the name of a partner, also of one with
 * whom its reader has traded.
 */
export const beforeTrade = (call: Call, p: ProfileRow) => ({
  has_namesake: hasTwin(call.world, businessOf(call.caller), p.organization),
  is_first_trade: !isEntered(call, p) && isFirstTrade(call.world, businessOf(call.caller), p.organization),
});
/** Said before the whole order is written. */
const isOfBoth = ({ world, caller }: Call, p: ProfileRow): boolean => !maySend(world, caller, p.organization);
const viewPartner = (call: Call, p: ProfileRow, organization: string) => ({
  [organization]: organizationFor(call, p, mayReach(call, p)),
  profile_id: { _id: p._id },
  bucket: tierOf(tierShown(call.world, p)),
  system_user_id: p.system_user_id,
  business_name: calledFor(call.world, businessOf(call.caller), p.organization),
  ...beforeTrade(call, p),
  is_of_both: isOfBoth(call, p),
});

const area: Area = {
  'GET OMS/businesses': call => {
    const { world, caller, query } = call;
    const own = businessOf(caller);
    const isConnected = (p: ProfileRow) => connectionBetween(world, own, p.organization).connection_status === 'Connected';
    const wanted = one(query['businessMode']) === 'connection';
    const all = new Set([...openProfiles(world), ...profiles(world).filter(p => isEntered(call, p))]);
    const found = [...all].filter(p => p.organization !== own && isConnected(p) === wanted);
    const { data, count } = page(named(call, found), query);
    return {
      data: data.map(p => ({
        _id: p._id,
        business_name: calledFor(world, own, p.organization),
        system_user_id: p.system_user_id,
        organization_id: organizationFor(call, p, mayReach(call, p)),
        ...beforeTrade(call, p),
        is_of_both: isOfBoth(call, p),
        is_entered: isEntered(call, p),
        connection_detail: { connection_status: connectionBetween(world, own, p.organization).connection_status },
      })),
      count,
    };
  },
  'GET OMS/businesses/customers': call => {
    const { data, count } = page(tradedWith(call, 'buyer'), call.query);
    return { data: data.map(p => viewPartner(call, p, 'customer_organization_id')), count };
  },
  'GET OMS/businesses/vendors': call => {
    const { pageNumber, pageSize } = call.query;
    const limit = Number(pageSize) || 20;
    const { data, count } = page(tradedWith(call, 'seller'), { skip: (Number(pageNumber || 1) - 1) * limit, limit });
    return { data: data.map(p => viewPartner(call, p, 'vendor_organization_id')), count };
  },
};
export default area;

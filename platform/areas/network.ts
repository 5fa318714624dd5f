/*
 * Lets one business ask another for a connection, accept or end it, and open the other's contact
 * details. The acting business comes from the caller, while the path or body names the other
 * business or a stored row. A connection row starts as Pending and turns Connected when its
 * receiver accepts; ending it removes the row. Both lists show a row from one side, and changes to
 * requests also keep the receiver's notifications in step.
 */
import { routingURL } from '@app/services/routing-navigation.modal';
import { type Area, type Call, holds, one, page } from '../area';
import { businessOf } from '../callers';
import { tellBusiness } from '../news';
import { connectionOf, type ConnectionRow, connections, contacts } from '../seeds/connections';
import { settleNotices } from '../seeds/notices';
import { profileOf, viewBusiness } from '../seeds/profiles';
import { useAllowance } from '../seeds/tiers';
import { notFound, refuse } from '../world';

/** A connection as a business sees it: the other side. */
function seenBy(call: Call, own: string, connection: ConnectionRow) {
  // Whichever end is not `own` is shown: for a row from A to B, A sees B and B sees A.
  const other = profileOf(call.world, connection.from === own ? connection.to : connection.from);
  return {
    _id: connection._id,
    status: connection.status,
    created_at: connection.created_at,
    organization_profile_data: viewBusiness(call, other),
  };
}

function own({ world, params, caller }: Call): ConnectionRow {
  const connection = connections(world).need(params['id']);
  // A business at neither end is told that the record does not exist, not that it belongs to
  // others.
  if (![connection.from, connection.to].includes(businessOf(caller))) notFound('This record does not exist');
  return connection;
}

const LIST = routingURL.ManageMyNetworkPage;

/** Once no request is left, its notifications count as read for all colleagues. */
function settleRequests({ world }: Call, business: string): void {
  // Callers must change or remove their row first, because it would still count as Pending here.
  // With two open requests, answering the first settles nothing and answering the second does.
  if (!connections(world).find(c => c.to === business && c.status === 'Pending')) settleNotices(world, business, LIST);
}

const network: Area = {
  'POST NET/sn-connections/:id': call => {
    const { world, params, caller } = call;
    const from = businessOf(caller);
    const to = profileOf(world, params['id']).organization;
    if (to === from) refuse('This is your own business');
    const old = connectionOf(world, from, to);
    if (old) refuse(old.status === 'Connected' ? 'You are connected already' : 'A request is open already');
    // Comes after the refusals, so a request that is turned down there costs no allowance, and
    // before the row is added, so a failure here stores nothing.
    useAllowance(world, from, 'profile_connect');
    const { _id } = connections(world).add({ from, to, status: 'Pending', created_at: world.isoNow() });
    tellBusiness(call, to, { title: 'Connection request', says: name => `${name} would like to connect.`, page: LIST });
    return { _id, message: 'Request sent' };
  },
  'PATCH NET/sn-connections/:id': call => {
    const connection = own(call);
    if (connection.to !== businessOf(call.caller)) refuse('Only the other side can accept');
    // Accepting twice gives the same answer without telling the sender again.
    if (connection.status === 'Connected') return { message: 'You are connected' };
    connection.status = 'Connected';
    settleRequests(call, connection.to);
    tellBusiness(call, connection.from, { title: 'Connection accepted', says: name => `You are now connected with ${name}.`, page: LIST });
    return { message: 'You are connected' };
  },
  // The sender withdraws, the receiver declines, either ends a connection.
  'DELETE NET/sn-connections/:id': call => {
    const connection = own(call);
    connections(call.world).remove(connection._id);
    settleRequests(call, connection.to);
    return { message: 'Removed' };
  },
  'GET NET/sn-connections/requests': call => {
    const business = businessOf(call.caller);
    // Any type other than Sent, or none, lists the requests received.
    const side = one(call.query['type']) === 'Sent' ? 'from' : 'to';
    return page(
      connections(call.world).filter(c => c.status === 'Pending' && c[side] === business),
      call.query,
      c => seenBy(call, business, c),
    );
  },
  'GET NET/sn-connections/get-my-connection/:organization': call => {
    const { world, params, query } = call;
    // The path names the business whose connections are listed, so rows are seen from its side and
    // not the caller's.
    const business = profileOf(world, params['organization']).organization;
    const rows = connections(world)
      .filter(c => c.status === 'Connected' && [c.from, c.to].includes(business))
      .map(c => seenBy(call, business, c))
      .filter(c => holds(c.organization_profile_data.organization_id.organization_name, query['search']));
    return page(rows, query);
  },

  // Opening a contact uses up the allowance once; after that the profile shows e-mail and phone.
  'POST NET/contact-views': call => {
    const { world, body, caller } = call;
    const from = businessOf(caller);
    const to = profileOf(world, body.to_org_id).organization;
    // Looking at one's own business, or again at one already opened, uses no allowance.
    if (to !== from && !contacts(world).find(c => c.from === from && c.to === to)) {
      useAllowance(world, from, 'requesting_user_contact_info');
      contacts(world).add({ from, to });
    }
    return { data: viewBusiness(call, profileOf(world, to)).organization_id };
  },
};
export default network;

// Connections between businesses, and the contact details that they look up.

import type { ConnectionRecord } from '@app/records/network';
import { routingURL } from '@app/services/routing-navigation.modal';
import { businessOf } from '../callers';
import { type Area, type Call, matchesSearch, firstValue, pageOf } from '../endpoint';
import { notifyBusiness } from '../notices/notify-business';
import { settleNotices } from '../notices/notices';
import { notFound, refuse, world } from '../world';
import { findConnection, type ConnectionRow, connections, openedContacts } from './connections';
import { profileOf } from './profiles';
import { viewBusiness } from './profiles.view';
import { useAllowance } from './tiers';

/** A connection as one business sees it: with the profile of the other. */
function viewConnection(call: Call, own: string, connection: ConnectionRow): ConnectionRecord {
  const other = profileOf(connection.from === own ? connection.to : connection.from);
  return { _id: connection._id, organization_profile_data: viewBusiness(call, other) };
}

function ownConnection({ params, caller }: Call): ConnectionRow {
  const connection = connections.need(params['id']);
  if (![connection.from, connection.to].includes(businessOf(caller))) notFound('This record does not exist');
  return connection;
}

const NETWORK_PAGE = routingURL.ManageMyNetworkPage;

/** Marks the notifications about connection requests as read for all colleagues once no request is open. */
function settleRequests(business: string): void {
  if (!connections.find(c => c.to === business && c.status === 'Pending')) settleNotices(business, NETWORK_PAGE);
}

const network: Area = {
  'POST NET/sn-connections/:id': call => {
    const { params, caller } = call;
    const from = businessOf(caller);
    const to = profileOf(params['id']).organization;
    if (to === from) refuse('This is your own business');
    const old = findConnection(from, to);
    if (old) refuse(old.status === 'Connected' ? 'You are connected already' : 'A request is open already');
    useAllowance(from, 'profile_connect');
    const { _id } = connections.add({ from, to, status: 'Pending', created_at: world.isoNow() });
    notifyBusiness(call, to, { title: 'Connection request', says: '{name} would like to connect.', page: NETWORK_PAGE });
    return { _id, message: 'Request sent' };
  },
  'PATCH NET/sn-connections/:id': call => {
    const connection = ownConnection(call);
    if (connection.to !== businessOf(call.caller)) refuse('Only the other side can accept');
    if (connection.status === 'Connected') return { message: 'You are connected' };
    connection.status = 'Connected';
    settleRequests(connection.to);
    notifyBusiness(call, connection.from, { title: 'Connection accepted', says: 'You are now connected with {name}.', page: NETWORK_PAGE });
    return { message: 'You are connected' };
  },
  // The sender withdraws a request, the receiver declines it, and either side ends a connection.
  'DELETE NET/sn-connections/:id': call => {
    const connection = ownConnection(call);
    connections.remove(connection._id);
    settleRequests(connection.to);
    return { message: 'Removed' };
  },
  'GET NET/sn-connections/requests': call => {
    const business = businessOf(call.caller);
    const side = firstValue(call.query['type']) === 'Sent' ? 'from' : 'to';
    return pageOf(
      connections.filter(c => c.status === 'Pending' && c[side] === business),
      call.query,
      c => viewConnection(call, business, c),
    );
  },
  'GET NET/sn-connections/get-my-connection/:organization': call => {
    const { params, query } = call;
    const business = profileOf(params['organization']).organization;
    const rows = connections
      .filter(c => c.status === 'Connected' && [c.from, c.to].includes(business))
      .map(c => viewConnection(call, business, c))
      .filter(c => matchesSearch(c.organization_profile_data.organization_id.organization_name, query['search']));
    return pageOf(rows, query);
  },

  // Opening a contact uses up the allowance only once; from then on the profile shows the e-mail address and phone number.
  'POST NET/contact-views': (call: Call<'getContactList'>) => {
    const { body, caller } = call;
    const from = businessOf(caller);
    const to = profileOf(body.to_org_id).organization;
    if (to !== from && !openedContacts.find(c => c.from === from && c.to === to)) {
      useAllowance(from, 'requesting_user_contact_info');
      openedContacts.add({ from, to });
    }
    return { data: viewBusiness(call, profileOf(to)).organization_id };
  },
};
export default network;

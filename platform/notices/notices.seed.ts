import { routingURL } from '@app/services/routing-navigation.modal';
import { connections } from '../businesses/connections';
import { nameOf } from '../businesses/organizations';
import { profileViews } from '../businesses/profile-views';
import { profileOf } from '../businesses/profiles';
import { answers } from '../market/answers';
import { items } from '../market/items';
import { requirements } from '../market/requirements';
import { numberOf, orderPage, type OrderRow, orders, type OrderState, otherSide } from '../orders/orders';
import { accountOf } from '../people/people';
import { world } from '../world';
import { notices } from './notices';

/** What a notification says, and the page that it opens. */
type Notice = readonly [title: string, description: string, path: string];
type Kind = (own: string) => Notice[];

const pageOf = (organization: string) => `${routingURL.ProfileDetailPage}/${profileOf(organization)._id}`;
const amountOf = ({ quantity, unit }: OrderRow) => `${quantity} ${unit}`;

/** What happens again and again. */
const USUAL: Kind[] = [
  own =>
    profileViews
      .filter(v => v.viewed === own)
      .map(v => ['Business page viewed', `${nameOf(v.viewer)} looked at your business page.`, pageOf(v.viewer)]),
  own =>
    answers
      .filter(a => a.to === own && a.kind === 'enquiry' && a.source_kind === 'item')
      .map(a => [
        'New enquiry',
        `${nameOf(a.organization)} asks about ${items.need(a.source).item_name}.`,
        `${routingURL.MyProductEnquiryViewPage}/${a._id}`,
      ]),
  own =>
    connections
      .filter(c => c.from === own && c.status === 'Connected')
      .map(c => ['Connection accepted', `You are now connected with ${nameOf(c.to)}.`, pageOf(c.to)]),
  own =>
    requirements
      .filter(r => r.organization !== own && r.status !== 'Closed' && r.doc_status === 'Active')
      .map(r => [
        'New requirement',
        `${nameOf(r.organization)} is looking for ${r.title}.`,
        `${routingURL.RequirementDetailPage}/${r._id}`,
      ]),
  own =>
    ordersOf(own, 'confirmed').map(({ order, side, other, path }) =>
      order.by === side
        ? [`Order ${numberOf(order)}`, `${nameOf(other)} has accepted ${numberOf(order)}.`, path]
        : ['New order', `${nameOf(other)} has sent you the order ${numberOf(order)}.`, path],
    ),
];
/** What has just come, and waits for an answer. */
const NEWEST: Kind[] = [
  own =>
    ordersOf(own, 'created')
      .filter(({ order, side }) => order.by !== side)
      .map(({ order, other, path }) => ['Order to accept', `${nameOf(other)} ordered ${amountOf(order)} of ${order.goods}.`, path]),
  own =>
    connections
      .filter(c => c.to === own && c.status === 'Pending')
      .map(c => ['Connection request', `${nameOf(c.from)} would like to connect.`, routingURL.ManageMyNetworkPage]),
  own =>
    ordersOf(own, 'confirmed')
      .filter(({ order, side }) => order.deliveryPending && side === 'buyer')
      .map(({ order, other }) => [
        'Delivery note',
        `${nameOf(other)} delivered ${amountOf(order)} of ${order.goods}. Please confirm.`,
        `${routingURL.DeliveryNoteListPage}/${order._id}`,
      ]),
  () => [['Spice board notice', 'New residue limits for chilli apply from January.', 'https://example.com/']],
];

/** Orders between traders, each as the page that this business has of it. */
const ordersOf = (own: string, state: OrderState) =>
  orders
    .filter(o => [o.buyer, o.seller].includes(own) && o.state === state && o.orderCategory === 'Trade Agreement')
    .map(order => {
      const side = order.buyer === own ? ('buyer' as const) : ('seller' as const);
      return { order, side, other: order[otherSide(side)], path: orderPage(order, side) };
    });

notices.seed(() => {
  const list = (account: string, count: number, news: Kind[] = []) => {
    const { _id: user, organizations } = accountOf(account);
    const [own] = organizations;
    const usual = USUAL.map(kind => kind(own)).filter(all => all.length);
    const newest = news.flatMap(kind => kind(own).slice(0, 1));
    return Array.from({ length: count }, (_, i) => {
      const kind = usual[i % usual.length];
      const [title, description, path] = newest[i] ?? kind[Math.floor(i / usual.length) % kind.length];
      return {
        user,
        organization: own,
        title,
        description,
        created_at: world.at(-1 - i * 9, 'h'),
        notification_url: path.startsWith('https:') ? path : `/${path}`,
        is_read: i >= newest.length && i % 4 !== 0,
        is_new: i < newest.length,
      };
    });
  };
  return [...list('meena', 51, NEWEST), ...list('venkat', 120), ...list('divya', 6), ...list('omar', 8)];
});

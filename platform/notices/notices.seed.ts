import { routingURL } from '@app/services/routing-navigation.modal';
import { connections } from '../businesses/connections';
import { nameOf } from '../businesses/organizations';
import { profileViews } from '../businesses/profile-views';
import { profilePage } from '../businesses/profiles';
import { answers } from '../market/answers';
import { items } from '../market/items';
import { requirements } from '../market/requirements';
import { orderNumberOf, orderPage, type OrderRow, orders, type OrderState, otherSide } from '../orders/orders';
import { deliveryNotePage } from '../orders/transitions';
import { accountOf } from '../people/people';
import { world } from '../world';
import { fillSentence, type Text } from './notice-words';
import { notices } from './notices';

type Notice = readonly [title: Text, description: Text, path: string];
/** Makes notifications of one kind from the records of a business. */
type Kind = (own: string) => Notice[];

const quantityOf = ({ lines: [{ quantity, unitCode }] }: OrderRow) => `${quantity} ${unitCode}`;

/** Notifications about everyday events. */
const USUAL: Kind[] = [
  own =>
    profileViews
      .filter(v => v.viewed === own)
      .map(v => [
        fillSentence('Business page viewed'),
        fillSentence('{name} looked at your business page.', { name: nameOf(v.viewer) }),
        profilePage(v.viewer),
      ]),
  own =>
    answers
      .filter(a => a.to === own && a.kind === 'enquiry' && a.source_kind === 'item')
      .map(a => [
        fillSentence('New enquiry'),
        fillSentence('{name} asks about {goods}.', { name: nameOf(a.organization), goods: items.need(a.source).item_name }),
        `${routingURL.MyProductEnquiryViewPage}/${a._id}`,
      ]),
  own =>
    connections
      .filter(c => c.from === own && c.status === 'Connected')
      .map(c => [
        fillSentence('Connection accepted'),
        fillSentence('You are now connected with {name}.', { name: nameOf(c.to) }),
        profilePage(c.to),
      ]),
  own =>
    requirements
      .filter(r => r.type === 'Buy' && r.organization !== own && r.status !== 'Closed' && r.doc_status === 'Active')
      .map(r => [
        fillSentence('New requirement'),
        fillSentence('{name} is looking for {goods}.', { name: nameOf(r.organization), goods: r.title }),
        `${routingURL.RequirementDetailPage}/${r._id}`,
      ]),
  own =>
    ordersOf(own, 'confirmed').map(({ order, side, other, path }) => {
      const values = { name: nameOf(other), order: orderNumberOf(order) };
      return order.placedBy === side
        ? [fillSentence('Order {order}', values), fillSentence('{name} has accepted {order}.', values), path]
        : [fillSentence('New order'), fillSentence('{name} has sent you the order {order}.', values), path];
    }),
];
/** The newest notifications, which are still unread. */
const NEWEST: Kind[] = [
  own =>
    ordersOf(own, 'created')
      .filter(({ order, side }) => order.placedBy !== side)
      .map(({ order, other, path }) => [
        fillSentence('Order to accept'),
        fillSentence('{name} ordered {quantity} of {goods}.', { name: nameOf(other), quantity: quantityOf(order), goods: order.goods }),
        path,
      ]),
  own =>
    connections
      .filter(c => c.to === own && c.status === 'Pending')
      .map(c => [
        fillSentence('Connection request'),
        fillSentence('{name} would like to connect.', { name: nameOf(c.from) }),
        routingURL.ManageMyNetworkPage,
      ]),
  own =>
    ordersOf(own, 'confirmed')
      .filter(({ order, side }) => order.deliveryPending && side === 'buyer')
      .map(({ order, other }) => [
        fillSentence('Delivery note'),
        fillSentence('{name} delivered {goods}. Please confirm.', { name: nameOf(other), goods: `${quantityOf(order)} ${order.goods}` }),
        deliveryNotePage(order),
      ]),
  () => [[fillSentence('Spice board notice'), fillSentence('New residue limits for chilli apply from January.'), 'https://example.com/']],
];

/** The orders of a business with other traders, each with the path of the business's own page for it. */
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
      // The kinds take turns.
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

/*
 * Seeds the notice table with a repeatable set of rows for four accounts, and lets other code
 * append to it. The inner `list` works by index: an account's one-off texts come first, the usual
 * ones follow in rotation, and the same index sets the age, so lower means newer. `notify` adds to
 * the same table and stamps rows with the world's clock.
 */
import { routingURL } from '@app/services/routing-navigation.modal';
import { type Row, table, type World } from '../world';
import { COMPANIES } from './companies';
import { accountOf } from './people';

export interface NoticeRow extends Row {
  user: string;
  title: string;
  description: string;
  created_at: string;
  notification_url: string;
  is_read: boolean;
  /** Arrived since the bell was last opened. */
  is_new: boolean;
}

/**
 * The url is either a route without its leading slash or a full https address; `list` adds the
 * slash to the former only.
 */
type Text = [title: string, description: (business: string) => string, url: string];
/** What happens again and again. */
const USUAL: Text[] = [
  ['Profile viewed', name => `${name} looked at your business page.`, routingURL.WhoViewProfilePage],
  ['New enquiry', name => `${name} asks about one of your products.`, routingURL.MyEnquiryProductsListPage],
  ['Connection accepted', name => `You are now connected with ${name}.`, routingURL.ManageMyNetworkPage],
  ['New requirement', name => `${name} is looking for goods that you deal in.`, 'tabs/requirements'],
  ['Order document', name => `${name} added a document to an order.`, routingURL.OmsMyOrderListPage],
];
const NEWEST: Text[] = [
  ['Order to confirm', () => 'Qasr Al Barakah Foodstuff Trading LLC ordered 12 MT of cumin seed.', routingURL.OmsMyOrderListPage],
  ['Connection request', () => 'Wayanad Hill Produce would like to connect.', routingURL.ManageMyNetworkPage],
  ['Delivery note', () => 'Thirumalai Agro Mills delivered 9 MT of dried red chilli. Please confirm.', routingURL.ZoltraGlobalTradesPage],
  ['Spice board notice', () => 'New residue limits for chilli apply from January.', 'https://example.com/'],
];

export const notices = table<NoticeRow>('notice', 8, world => {
  const list = (account: string, count: number, newest: Text[]) =>
    Array.from({ length: count }, (_, i) => {
      // Past the end of `newest` the rotation goes on from the current index, not from zero. With
      // four newest texts, i = 4 takes USUAL[4], is 37 hours old and stays unread as a multiple of
      // four; 5 to 7 are read.
      const [title, description, url] = newest[i] ?? USUAL[i % USUAL.length];
      return {
        user: accountOf(world, account)._id,
        title,
        description: description(COMPANIES[(i * 5) % COMPANIES.length].name),
        created_at: world.at(-1 - i * 9, 'h'),
        notification_url: url.startsWith('https:') ? url : `/${url}`,
        is_read: i >= newest.length && i % 4 !== 0,
        is_new: i < newest.length,
      };
    });
  // The empty lists leave these accounts with nothing new, yet every fourth notice, from the first
  // on, is still unread.
  return [...list('meena', 51, NEWEST), ...list('venkat', 120, NEWEST.slice(0, 0)), ...list('divya', 6, []), ...list('omar', 8, [])];
});

/** Tells a user, or all users of a business, that something happened. */
export function notify(world: World, to: readonly string[], title: string, description: string, path = ''): void {
  // A user listed twice gets two notices. An empty path stays empty, so it doesn't turn into a
  // link to "/".
  for (const user of to)
    notices(world).add({
      user,
      title,
      description,
      created_at: new Date(world.now()).toISOString(),
      notification_url: path && `/${path}`,
      is_read: false,
      is_new: true,
    });
}

import { quoted } from '@app/core/marks';
import { type Call, type Handler, languageOf } from './area';
import { isAppItself } from './callers';
import { inLanguage } from './seeds/notice-words';
import { drawings } from './seeds/drawings';
import { nameOf } from './seeds/notices';
import { numberOf, orders } from './seeds/orders';
import { organizations } from './seeds/organizations';
import type { PaymentRow } from './seeds/payments';
import { colleagueName, users } from './seeds/people';
import { serviceOf, serviceRequests } from './seeds/service-requests';
import { tradeLoans } from './seeds/trade-loans';
import { Refusal, type World } from './world';

/** What people do something to: by its name, and by what stands in every answer that tells of it. */
interface Matter {
  key: string;
  name: string;
  mark: RegExp;
  /** Businesses that deal with it. */
  parties: string[];
}
/** What a business has of its own, and how its pages tell of it. */
const OWN = {
  accounts: ['your bank accounts', /"accountNumber"/],
  wallet: ['your wallet', /"(totalAmount|transactionRefType)"/],
  topUp: ['your wallet', /"(totalAmount|transactionRefType)"/],
  loan: ['a loan', /"loanRequestId"/],
  purchase: ['money for a purchase', /"requestedAmount"/],
  line: ['a credit line', /"pg(Status|Data)"/],
  people: ['who works for your business', /"invited/],
} as const;
type About = Partial<Pick<PaymentRow, '_id' | 'order' | 'loan' | 'booking' | 'payer' | 'receiver' | 'remarks'>> & {
  own?: keyof typeof OWN;
  /** Of an order that alone: whoever confirms its goods needn't hear who has paid. */
  part?: 'goods' | 'freight';
  /** Another business, for orders that are only being made. */
  partner?: string;
};

interface News extends Matter {
  /** What somebody has done with it, in words that its name ends. */
  done: string;
  user?: string;
  organization: string;
  at: number;
  /** How its sender named it, who may not have got the answer. */
  sent?: string;
  /** Windows that have read of it since, and from when on they know it. Under its own name: when its sender was told of it. */
  heard: Map<string, number>;
}
interface Heard {
  news: News[];
  /** When each window has asked for something first. */
  windows: Map<string, number>;
  /** Who has logged in there. */
  users: Map<string, string>;
}
const all = new WeakMap<World, Heard>();
function of(world: World): Heard {
  const known = all.get(world) ?? { news: [], windows: new Map(), users: new Map() };
  all.set(world, known);
  return known;
}
/**
 * The window from which a call comes; what is sent, if it must not be done twice; and what was sent before of which its user doesn't know
 * what became, in whatever window that was.
 */
function senderOf({ headers }: Pick<Call, 'headers'>) {
  const [window, sent, ...lost] = String(headers['x-window-id'] ?? '').split(' ');
  return { window, sent, lost: lost.filter(Boolean) };
}

function matterOf(world: World, about: About, organization: string): Matter | undefined {
  const { _id, order: orderId, loan: loanId, booking, own, part = '', partner } = about;
  const matter = (key: string, name: string, mark = new RegExp(`\\b${key}\\b`), parties = [organization]) => ({ key, name, mark, parties });
  if (own) return matter(own, OWN[own][0], OWN[own][1]);
  const other = organizations(world).get(partner);
  if (other) return matter(`deal ${other._id}`, nameOf(world, other._id, organization), /"docNumber"/);
  const order = orders(world).get(orderId);
  // Each side's document has a number of its own.
  if (order) return matter(order._id + part, numberOf(order), new RegExp(`\\b${order._id}[1-4]?\\b`), [order.buyer, order.seller]);
  const drawing = drawings(world).get(loanId);
  if (drawing) return matter(drawing._id, `contract ${drawing.contract.id}`);
  if (tradeLoans(world).get(loanId)) return matter(loanId!, `loan ${loanId}`);
  const request = serviceRequests(world).get(booking);
  if (request) return matter(request._id, `the service ${serviceOf(world, request.navigation).name}`);
  const { remarks, payer = '', receiver = '' } = about;
  return _id ? matter(_id, remarks ? quoted(remarks) : 'this payment', undefined, [payer, receiver]) : undefined;
}

/** Lets everybody who has the same open hear what somebody has done to it, before they do something to it themselves. */
export function spread(
  world: World,
  about: About,
  done: string,
  by: Pick<News, 'user' | 'organization'> & Partial<News>,
  window = '',
): void {
  const matter = matterOf(world, about, by.organization);
  if (matter) of(world).news.push({ ...matter, ...by, done, at: world.now(), heard: new Map([[window, 0]]) });
}

/** A window has got this answer, and reads there how things stand now. */
export function hear({ world, headers, caller }: Pick<Call, 'world' | 'headers'> & Partial<Call>, answer: string): void {
  const { window } = senderOf({ headers });
  if (!window) return;
  const { news, windows, users } = of(world);
  if (caller && !isAppItself(headers)) users.set(window, caller.userId);
  if (!windows.has(window)) windows.set(window, world.now());
  for (const { heard, mark } of news) if (mark.test(answer)) heard.set(window, 0);
}

/**
 * Who really calls. Anybody has the key of the app, and can name whom they like with it, but nobody knows the window in which somebody else
 * has logged in.
 */
export const userBehind = ({ world, headers, caller }: Pick<Call, 'world' | 'headers' | 'caller'>): string | undefined =>
  isAppItself(headers) ? of(world).users.get(senderOf({ headers }).window) : caller?.userId;

/** A colleague is named; of everybody else the business is. */
function sentence(world: World, { organization, user, done, name }: News, reader?: string): string {
  const person = organization === reader && users(world).get(user);
  return `${person ? colleagueName(person) : nameOf(world, organization, reader)} ${done} ${name}.`;
}
/**
 * So many milliseconds after its refusal a request may come again by itself, as browsers send it when a connection ends before the answer:
 * its user has read nothing yet.
 */
const COPY = 1000;
export const LOOK = 'Nothing was done here yet. Please look again before you go on.';

/**
 * Marks a call that binds its user or moves money. Its user decides by what stands on their page, and that may be overtaken: a colleague,
 * the other side or they themselves in a second window have done something to the same since. So they hear first who has done what, and
 * nothing happens. Whoever goes on after that has been told. Every such call begins here, whatever else it checks:
 *
 *   'POST OMS/payment-made': deed(({ body }) => ({ order: body.orderId }), recordPayment),
 *
 * `call.done` says what was done, for all others; `tellOther` sets it for orders.
 */
export function deed(about: (call: Call) => About | readonly About[] | undefined, handler: Handler): Handler {
  return call => {
    const { world, caller } = call;
    const { window, sent, lost } = senderOf(call);
    const matters = [about(call) ?? []].flat();
    const own = caller?.organizationId ?? '';
    const keys = matters.flatMap(one => matterOf(world, one, own)?.key ?? []);
    const { news, windows } = of(world);
    /**
     * By what it is known who has heard of it: lists that the app looks through by itself tell nobody what became of what they sent. A
     * colleague on the same phone hears nothing in their place.
     */
    const readerOf = (one: News) => (one.sent && one.user === caller?.userId && lost.includes(one.sent) ? one.sent : window);
    const isNews = (one: News) =>
      keys.includes(one.key) &&
      // Where money comes from outside or goes there, one side has no business here. Neither has whoever has just signed up.
      !!own &&
      one.parties.includes(own) &&
      (one.heard.get(readerOf(one)) ?? Infinity) > world.now() &&
      (readerOf(one) !== window || one.at > (windows.get(window) ?? Infinity));
    const missed = news.filter(isNews);
    for (const one of missed) if (!one.heard.has(readerOf(one))) one.heard.set(readerOf(one), world.now() + COPY);
    if (missed.length) {
      // What somebody does again and again hides nothing of what others have done.
      const said = [...new Set(missed.map(one => sentence(world, one, own)))].slice(-4);
      throw new Refusal(409, [...said, LOOK].map(text => inLanguage(text, languageOf(call))).join(' '));
    }
    const answer = handler(call);
    const by = { user: caller?.userId, organization: own, sent, ...(call.isOwnPart && { parties: [own] }) };
    if (call.done) for (const one of matters) spread(world, one, call.done, by, window);
    return answer;
  };
}

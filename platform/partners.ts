import { named } from '@app/core/marks';
import { isNamesake } from '@app/core/checked-name';
import { routingURL } from '@app/services/routing-navigation.modal';
import { type Caller, holds } from './area';
import { answers, type StoredAnswer } from './seeds/answers';
import { connectionBetween, connections } from './seeds/connections';
import { isFirstTrade, isMeantBy, isOff, type OrderRow, orders } from './seeds/orders';
import { messages } from './seeds/messages';
import { notices, notify } from './seeds/notices';
import { organizations } from './seeds/organizations';
import { counts, payments } from './seeds/payments';
import { accountManager, fullName, staffOf, users } from './seeds/people';
import { isVerified, openProfiles, profileOf } from './seeds/profiles';
import { type RoomRow, rooms } from './seeds/rooms';
import { quotes, serviceRequests } from './seeds/service-requests';
import { vendors } from './seeds/trade-services';
import { table, type World } from './world';

/** Whoever was written to has said yes. An order that its writer made of it by themselves is no such word. */
const isAccepted = (world: World, { _id, status }: StoredAnswer): boolean =>
  status === 'Accepted' || (status === 'Ordered' && !!orders(world).find(o => o.answer?._id === _id && o.answer.status === 'Accepted'));

type Sides = Pick<OrderRow, 'buyer' | 'seller'>;
/** Who would pay whom. */
const sidesOf = ({ kind, organization, to }: StoredAnswer): Sides =>
  kind === 'enquiry' ? { buyer: organization, seller: to } : { buyer: to, seller: organization };

/**
 * Whether a business has agreed to deal with the reader: they are connected, it has written to them, or said yes to what they
 * wrote. What they send on their own account makes them nobody's partner, nor does
 * what the other has taken back. `sells`: only in trades in which the reader is the one who pays.
 */
export function isPartner(world: World, reader: string, other: string, sells?: 'sells'): boolean {
  const both = ({ buyer, seller }: Sides): boolean =>
    (buyer === reader && seller === other) || (!sells && buyer === other && seller === reader);
  return (
    (!sells && connectionBetween(world, reader, other).connection_status === 'Connected') ||
    !!answers(world).find(a => both(sidesOf(a)) && a.status !== 'Cancelled' && (a.organization === other || isAccepted(world, a))) ||
    !!orders(world).find(o => both(o) && o.state !== 'withdrawn' && isMeantBy(o, other))
  );
}

/** All who know a business by its name: who was asked to connect, to trade or to pay, has an order with it, or talks with it. */
export function whoKnows(world: World, business: string): string[] {
  const pairs = [
    ...connections(world)
      .all()
      .map(({ from, to }) => [from, to]),
    ...orders(world)
      .filter(order => !isOff(order))
      .map(({ buyer, seller }) => [buyer, seller]),
    ...answers(world)
      .filter(({ status }) => !['Rejected', 'Cancelled'].includes(status))
      .map(({ organization, to }) => [organization, to]),
    ...rooms(world)
      .filter(room => !room.is_new)
      .map(room => room.organizations),
    ...payments(world)
      .filter(({ payer, receiver }) => !!payer && !!receiver)
      .map(({ payer, receiver }) => [payer, receiver]),
  ];
  return [...new Set(pairs.filter(pair => pair.includes(business)).flat())].filter(other => other !== business);
}

/** Whom a partner has only entered is there for who has done so, and for who deals with them: nobody else reads whose customers they are. */
export function isHiddenFrom(world: World, caller: Partial<Caller> | undefined, business: string): boolean {
  const { admin_id, created_by } = organizations(world).need(business);
  const isTheirs = (!!created_by && created_by === caller?.userId) || whoKnows(world, business).includes(caller?.organizationId ?? '');
  return !admin_id && !isTheirs;
}

/** Whether a business deals with another one. Having written to it makes nobody the one that it knows. */
const dealsWith = (world: World, reader: string, other: string): boolean =>
  !isFirstTrade(world, reader, other) || connectionBetween(world, reader, other).connection_status === 'Connected';
/** Forwarders and the like that a business has booked here, to whom it has still to pay most of the price. */
const bookedBy = (world: World, business: string): string[] =>
  quotes(world)
    .filter(quote => quote.bid_status === 'Won' && serviceRequests(world).need(quote.request).organization === business)
    .map(({ vendor }) => vendors(world).need(vendor).company_name);
/** Whoever a business has paid, or is asked to pay, without an order, and who isn't here themselves. */
const asksToPay = (world: World, business: string): string[] =>
  payments(world)
    .filter(({ payer }) => payer === business)
    .flatMap(({ outsider }) => outsider?.name ?? []);
/** Partners that aren't here yet, as somebody of the business has entered them for its next orders. */
const enteredBy = (world: World, business: string): string[] => {
  const staff = staffOf(world, business);
  return organizations(world)
    .filter(o => !o.admin_id && !!o.created_by && staff.includes(o.created_by))
    .map(({ _id }) => _id);
};
const metBy = (world: World, business: string): string[] => [...whoKnows(world, business), ...enteredBy(world, business)];
/**
 * Whom a business would take a namesake for: also somebody whom it has paid, written to or asked to connect, and from whom it awaits a first
 * order. What others write to it on their own account makes them nobody whom it knows.
 */
function knows(world: World, reader: string, other: string): boolean {
  const isTheirs = ({ organizations }: RoomRow): boolean => organizations.includes(reader) && organizations.includes(other);
  const hasSaid = ({ _id }: RoomRow): boolean => !!messages(world).find(m => m.room === _id && m.organization === reader);
  const hasAsked = !!connections(world).find(({ from, to }) => from === reader && to === other);
  const hasPaid = !!payments(world).find(p => p.payer === reader && p.receiver === other && counts(p));
  const hasMet = hasAsked || hasPaid || isPartner(world, other, reader) || rooms(world).filter(isTheirs).some(hasSaid);
  return hasMet || enteredBy(world, reader).includes(other);
}
/** Every name on every list is held against those of all partners. */
const compared = new Map<string, boolean>();
function passesFor(one: string, other: string): boolean {
  const both = `${one}\n${other}`;
  if (compared.size > 1e5) compared.clear();
  const known = compared.get(both) ?? isNamesake(one, other);
  compared.set(both, known);
  return known;
}

/** Whether one of two businesses has had its name for longer. */
function isOlder(world: World, one: string, other: string): boolean {
  const [a, b] = [one, other].map(id => organizations(world).need(id)).map(o => [o.named_at ?? '', o.reference_id].join());
  return a < b;
}
const hasPapers = (world: World, business: string): boolean => isVerified(world, profileOf(world, business));
/** Whose name is copied: that of a business which has had it for longer and was checked under it, which the other one wasn't. */
const isCopied = (world: World, one: string, copy: string): boolean =>
  hasPapers(world, one) && !hasPapers(world, copy) && isOlder(world, one, copy);
/** Whoever signs in with the address under which a partner has entered their business is no namesake of it: nobody else gets the codes there. */
function isSameOwner(world: World, entered: string, business: string): boolean {
  const { admin_id, organization_email } = organizations(world).need(entered);
  const owner = users(world).get(organizations(world).need(business).admin_id);
  return !admin_id && !!owner && organization_email.email.toLowerCase() === owner.user_email.email;
}
/** Whom somebody may take a business for by its name, though they have dealt with neither. */
function othersLike(world: World, reader: string | undefined, business: string, name: string): string[] {
  const open = openProfiles(world).map(({ organization }) => organization);
  const isLike = (id: string, called: string) => passesFor(organizations(world).need(id).organization_name, called);
  // Nobody is meant by "Agro Exports" alone, as several others were called so before.
  const isVague = (id: string) => {
    const { organization_name } = organizations(world).need(id);
    const before = open.filter(other => other !== id && isLike(other, organization_name) && isOlder(world, other, id));
    return before.some(one => before.some(other => !isLike(one, organizations(world).need(other).organization_name)));
  };
  // Somebody may have opened two of one name themselves.
  const ownerOf = (id: string) => organizations(world).need(id).created_by;
  return [...new Set([...open, ...(reader ? metBy(world, reader) : [])])].filter(
    id =>
      ![business, reader].includes(id) &&
      isLike(id, name) &&
      ownerOf(id) !== ownerOf(business) &&
      !isVague(id) &&
      !isSameOwner(world, id, business),
  );
}
/** Whom the reader knows and for whom another business would pass by this name, as they are called themselves. */
function namesakeOf(world: World, reader: string, bearer: string, name: string): string | undefined {
  const partners = metBy(world, reader)
    .filter(id => id !== bearer && passesFor(organizations(world).need(id).organization_name, name) && knows(world, reader, id))
    // A copy that was first with somebody doesn't make a stranger of the business that it copies.
    .filter(id => !isCopied(world, bearer, id) && !isSameOwner(world, id, bearer))
    .map(id => organizations(world).need(id).organization_name);
  // A forwarder may have a business here, too. Then its papers say so.
  const isTheirs = isVerified(world, profileOf(world, bearer));
  // The home names who looks after the reader, and would be asked for codes, and for money.
  const manager = fullName(accountManager(world));
  // "It is Meena, on my other phone": colleagues would do what their own business asks.
  const areOne = staffOf(world, reader).some(id => staffOf(world, bearer).includes(id));
  const own = areOne ? [] : [organizations(world).need(reader).organization_name];
  return [...own, ...partners, manager, ...(isTheirs ? [] : [...bookedBy(world, reader), ...asksToPay(world, reader)])].find(known =>
    passesFor(known, name),
  );
}

/** Whom a reader has met when they knew another one of that name, or had met one. */
const namesakes = table<{ _id: string; reader: string; business: string }>('namesake', 11, () => []);
/**
 * The number that a reader finds behind the name of another business, if they know a third one of that name, or neither. Anybody can be called like
 * a partner of theirs: whom they met later has a number, which nobody can take off, and keeps it however often they trade.
 */
export function numberFor(world: World, reader: string | undefined, business: string, name: string): string {
  if (reader === business) return '';
  const others = othersLike(world, reader, business, name);
  if (!others.some(id => isCopied(world, id, business))) {
    if (!others.some(id => !isCopied(world, business, id)) && !(reader && namesakeOf(world, reader, business, name))) return '';
    if (reader && !namesakes(world).find(n => n.reader === reader && n.business === business)) {
      if (knows(world, reader, business)) return '';
      namesakes(world).add({ reader, business });
    }
  }
  return ` #${Number(organizations(world).need(business).reference_id.replace(/\D/g, ''))}`;
}
/** Lists cut off what is longer, and with it what tells the two apart. */
const SHOWN = 22;
/** What a reader calls another business, wherever they read of it. */
export function calledFor(
  world: World,
  reader: string | undefined,
  business: string,
  name = organizations(world).need(business).organization_name,
): string {
  const number = numberFor(world, reader, business, name);
  const letters = [...name];
  if (!number || letters.length <= SHOWN) return name + number;
  const shown = letters.slice(0, SHOWN).join('');
  return `${shown.replace(/(?<=\S{3}.*)\s+\S*$/, '')}…${number}`;
}
/** The same in full, for pages, papers and forms that have room for it. */
export const fullNameFor = (
  world: World,
  reader: string | undefined,
  business: string,
  name = organizations(world).need(business).organization_name,
): string => name + numberFor(world, reader, business, name);
const namesFor = (world: World, reader: string | undefined, business: string): string[] => [
  fullNameFor(world, reader, business),
  calledFor(world, reader, business),
];
/** Whether somebody looks for a business: by its name, or by what they read in place of that. */
export const isSought = (world: World, reader: string | undefined, business: string, search: Parameters<typeof holds>[1]): boolean =>
  namesFor(world, reader, business).some(name => holds(name, search));
/** Whether somebody means a business by this name: forms come back with what their user has read of it. */
export const isNamedSo = (world: World, reader: string | undefined, business: string, name: string): boolean =>
  namesFor(world, reader, business).includes(name) || isNamesake(organizations(world).need(business).organization_name, name);
const pageOf = (world: World, business: string): string => `${routingURL.ProfileDetailPage}/${profileOf(world, business)._id}`;
const NAMESAKE = 'Another business has the name of a partner';
/** Families have several businesses of one name, which order from each other. */
const OWN_NAMESAKE = 'Another business is called like yours';

/** Whether the reader knows another business for which this one would pass by its name. */
export const isLikePartner = (world: World, reader: string | undefined, business: string): boolean =>
  !!reader && reader !== business && !!namesakeOf(world, reader, business, organizations(world).need(business).organization_name);
const isOwnName = (world: World, reader: string, name?: string): boolean => name === organizations(world).need(reader).organization_name;
/**
 * Whether somebody may take a business for another one by its name. Who knows neither can't say which of the two is meant, whoever of them has
 * written first: both are marked, unless only the older one has shown papers.
 */
export function hasTwin(world: World, reader: string | undefined, business: string): boolean {
  if (reader === business) return false;
  if (isLikePartner(world, reader, business)) return true;
  const isKnown = !!reader && knows(world, reader, business);
  return othersLike(world, reader, business, organizations(world).need(business).organization_name).some(id =>
    isKnown ? isCopied(world, id, business) : !isCopied(world, business, id),
  );
}
/**
 * Anybody can be called like a partner. Whoever hears from such a business for the first time learns that it is another one. `topic`: of what
 * may be done again and again.
 */
export function tellNamesake(world: World, reader: string, sender: string, topic?: string): void {
  const like = namesakeOf(world, reader, sender, organizations(world).need(sender).organization_name);
  if (dealsWith(world, reader, sender) || !like) return;
  const isOwn = isOwnName(world, reader, like);
  const which = isOwn ? 'another business than yours' : 'not the one that you deal with';
  const text = `This ${named(calledFor(world, reader, sender))} is ${which}. Look at its page before you trust it.`;
  notify(world, reader, isOwn ? OWN_NAMESAKE : NAMESAKE, text, pageOf(world, sender), reader, { topic });
}

/**
 * Nobody goes on talking, or pays, in the belief that it is another partner who has that name. Whoever took the name of a partner, and
 * then a third one, would else let the platform say that the partner has it.
 */
export function tellPartners(world: World, business: string, before: string): void {
  const name = organizations(world).need(business).organization_name;
  const colleagues = staffOf(world, business);
  for (const reader of whoKnows(world, business)) {
    const [had, has] = [before, name].map(called => namesakeOf(world, reader, business, called));
    // They know it already, but not by this name.
    if (has && !had) namesakes(world).add({ reader, business });
    const topic = `${business} is called ${has ? 'like a partner' : 'otherwise'} for ${reader}`;
    // Whoever works for both has heard it there.
    for (const person of staffOf(world, reader).filter(id => !colleagues.includes(id))) {
      // Of a hundred names in a minute nobody needs to read but the one that they knew, and the last.
      const unread = notices(world).find(n => n.user === person && n.topic === topic && !n.is_read)?.known;
      const knownName = unread && unread.name !== name ? unread.name : before;
      // Whom they may take it for is whoever has one of the two names that they read, and only then one in between.
      const partner = (knownName === before ? had : namesakeOf(world, reader, business, knownName)) ?? has ?? had ?? unread?.partner;
      const known = { name: knownName, partner };
      const isOwn = isOwnName(world, reader, known.partner);
      const which = isOwn ? 'another business than yours' : `not the ${named(known.partner ?? '')} that you deal with`;
      const other = known.partner ? ` It is ${which}.` : '';
      const text = `${named(known.name)} is now called ${named(calledFor(world, reader, business))}.${other}`;
      const title = !known.partner ? 'A partner has a new name' : isOwn ? OWN_NAMESAKE : NAMESAKE;
      notify(world, [person], title, text, pageOf(world, business), reader, { topic, known });
    }
  }
}

/**
 * A business that was only entered has somebody to answer for it now, who has shown no more than its phone. That may be somebody else's
 * by now, or was typed wrongly.
 */
export function tellClaimed(world: World, business: string, enteredWith: string, by: string): void {
  if (!enteredWith || enteredWith.toLowerCase() === by.toLowerCase()) return;
  const { organization_name: name, created_by } = organizations(world).need(business);
  const text = `${by} answers for ${named(name)}, and not ${enteredWith}. Make sure that this is right before you send goods or money.`;
  // A colleague may have entered it with a phone of their own, for whoever orders there next.
  const enteredFor = users(world).get(created_by)?.organizations[0] ?? [];
  for (const reader of new Set(whoKnows(world, business).concat(enteredFor)))
    notify(world, reader, 'A partner has signed up', text, pageOf(world, business));
}

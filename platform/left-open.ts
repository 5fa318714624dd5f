import { named } from '@app/core/marks';
import { sumText } from '@app/core/money';
import { routingURL } from '@app/services/routing-navigation.modal';
import { leaveTime } from './guarantee';
import { orderPage, otherSide, sideOf } from './orders';
import { whoKnows } from './partners';
import { financeRequests, sellerOf } from './seeds/finance-requests';
import { CHECK_COLLEAGUE, nameOf, notify } from './seeds/notices';
import { isAgreed, isRunning, numberOf, type OrderRow, orders } from './seeds/orders';
import { type OrganizationRow, organizations } from './seeds/organizations';
import { type PaymentRow, payments } from './seeds/payments';
import { colleagueName, type UserRow, users } from './seeds/people';
import { isVerified, profileOf } from './seeds/profiles';
import { serviceRequests } from './seeds/service-requests';
import type { World } from './world';

/**
 * What they have written down as received, and no buyer has confirmed, may have come or not. The buyer can still say so, and whoever stays has the
 * last word. A lender waits for that as long as for what a buyer has yet to write down.
 */
function lookForClaims(world: World, organization: string, { _id }: UserRow, tell: (text: string, path: string) => void): void {
  const isClaim = (p: PaymentRow) =>
    p.by === organization && p.receiver === organization && p.user === _id && p.way === 'outside' && p.status === 'Initiated';
  for (const claim of payments(world).filter(isClaim)) {
    claim.isLeftOpen = true;
    const order = orders(world).get(claim.order);
    if (!order) continue;
    leaveTime(world, order);
    const sum = sumText({ amount: claim.amount, currency: claim.currencyCode });
    const text = `${sum} for ${numberOf(order)} was written down as received by somebody who was removed. Please check whether it has come.`;
    tell(text, orderPage(order, 'seller'));
  }
}

/** Where the goods of an order go, carriers ask its other side, and no friend whose phone somebody has typed for it. */
function replacePartners(world: World, organization: string, { _id }: UserRow): void {
  for (const { order: id, field_config } of serviceRequests(world).filter(r => r.organization === organization && r.user === _id)) {
    const order = orders(world).get(id);
    if (!order) continue;
    const partner = otherSide(sideOf(order, organization));
    const { organization_email: mail, organization_phone_number: phone } = organizations(world).need(order[partner]);
    const known: Record<string, unknown> = {
      [partner === 'buyer' ? 'importer_email' : 'exporter_company_email']: mail.email,
      [partner === 'buyer' ? 'importer_phone_number' : 'exporter_phone_number']: {
        number: phone.phone_number,
        countryCode: phone.country,
        dialCode: `+${phone.ext}`,
      },
    };
    for (const field of field_config) field.field_value = known[field.field_name] ?? field.field_value;
  }
}

/** What was said of an order that has ended since may still be put right for so long. */
const FRESH = 30 * 864e5;

/**
 * Whom somebody has entered for a business, or asked a lender to pay, is paid also once they have left, and partners go by what they have
 * written on its page. Whoever stays looks who that is.
 */
export function tellLeftOpen(world: World, organization: string, user: UserRow): void {
  const by = colleagueName(user);
  const tell = (text: string, path: string) => notify(world, organization, CHECK_COLLEAGUE, text, path);
  const isAsked = (request: { organization: string; userId?: string; status: string }) =>
    request.organization === organization && request.userId === user._id && request.status === 'Requested';
  for (const request of financeRequests(world).filter(isAsked)) {
    const { _id, requestedAmount: amount, currencyCode: currency = '' } = request;
    const seller = named(sellerOf(world, request));
    const text = `${by} has asked for ${sumText({ amount, currency })} to pay ${seller}. Please write to us if this is not right.`;
    tell(text, `${routingURL.loanRequestDetail}/${_id}`);
  }
  const { _id: page, written_by = {} } = profileOf(world, organization);
  if (Object.values(written_by).includes(user._id)) {
    const text = `${by} has written for your business. Please check its page, products, posts, requirements and reviews.`;
    tell(text, `${routingURL.ProfileDetailPage}/${page}`);
  }
  lookForClaims(world, organization, user, tell);
  replacePartners(world, organization, user);
  // Goods go, and orders end, by what they have found to have come, and partners pay by the papers that they have added.
  const isTheirWord = ({ by, user: one, at }: NonNullable<OrderRow['vouched']>[number], order: OrderRow) =>
    by === organization && one === user._id && (isRunning(order) || at > world.now() - FRESH);
  const vouched = orders(world).filter(o => !!o.vouched?.some(word => isTheirWord(word, o)));
  if (vouched.length) {
    const text = `${by} has confirmed payments or goods, or added papers: ${vouched.map(numberOf).join(', ')}. Please check that this is right.`;
    tell(text, vouched.length > 1 ? routingURL.OmsMyOrderListPage : orderPage(vouched[0], sideOf(vouched[0], organization)));
  }
  // A small order with a friend makes them a partner, of whom nobody reads any more that they have never traded.
  const agreed = orders(world).filter(o => [o.buyer, o.seller].includes(organization) && isAgreed(o));
  const partnerIn = (o: OrderRow) => (o.buyer === organization ? o.seller : o.buyer);
  const doerOf = (o: OrderRow) => users(world).get(o[o.by] === organization ? o.user : o.acceptedBy);
  // Whoever was removed may have asked a second one in, who has ordered there, too.
  const isByLeft = (o: OrderRow) => doerOf(o)?.organizations.includes(organization) === false;
  const isOnlyByLeft = (deals: OrderRow[]) => deals.every(isByLeft) && deals.some(o => doerOf(o) === user);
  const theirs = [...new Set(agreed.map(partnerIn))].filter(
    partner => !isVerified(world, profileOf(world, partner)) && isOnlyByLeft(agreed.filter(o => partnerIn(o) === partner)),
  );
  // Whoever has looked after all sales for years leaves a hundred partners behind, whose names would bury all other news.
  if (theirs.length > 3) {
    const text = `Only people who were removed have agreed on orders with ${theirs.length} of your partners. Make sure who they are before you send goods or money.`;
    tell(text, routingURL.OmsMyOrderListPage);
  } else
    for (const partner of theirs) {
      const text = `Only people who were removed have agreed on orders with ${nameOf(world, partner, organization)}. Make sure who that is before you send goods or money.`;
      tell(text, `${routingURL.ProfileDetailPage}/${profileOf(world, partner)._id}`);
    }
  // They may answer for it themselves, and would be paid in place of the partner whose name it has.
  const entered = whoKnows(world, organization).map(id => organizations(world).need(id));
  const isTheirs = ({ _id, admin_id, created_by, entered_by }: OrganizationRow) =>
    admin_id ? entered_by === user._id && !isVerified(world, profileOf(world, _id)) : created_by === user._id;
  for (const { _id, organization_name, organization_email } of entered.filter(isTheirs)) {
    const text = `${by} has entered ${named(organization_name)} with ${organization_email.email}. Make sure that this is right before you send goods or money.`;
    tell(text, `${routingURL.ProfileDetailPage}/${profileOf(world, _id)._id}`);
  }
}

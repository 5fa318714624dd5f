import { type Area, type Call, open } from '../area';
import { businessOf } from '../callers';
import { codeFor, takeCode } from '../codes';
import { answerChange, checkGuarantee, happened, ownOrder, sideOf, tell, useGuarantee } from '../orders';
import { partnerPage } from '../partner-page';
import { type AmendmentRow, openAmendment } from '../seeds/amendments';
import { documentsOf, numberOf, type OrderRow, orders } from '../seeds/orders';
import { SAMPLE_PDF } from '../seeds/files';
import { organizations } from '../seeds/organizations';
import { areas } from '../words';
import { refuse } from '../world';

/** Consent to an order, or to what has come up since: a change of it, or a debit note, which has a number of its own. */
function agreeTo(call: Call, id: unknown): void {
  const { world, caller } = call;
  const order = ownOrder(call, id);
  const side = sideOf(order, businessOf(caller));
  const amendment = changeFor(call, id);
  if (order.state === 'created') answer(call, order, 'confirmed');
  else if (amendment) answerChange(call, order, amendment, 'Approved');
  else if (order.isDebited && order._id !== String(id)) {
    order.isDebited = false;
    tell(call, order, side, 'Debit note', 'has accepted the debit note of');
  }
  // What ships elsewhere is agreed to with the order that it comes from.
  for (const part of orders(world).filter(o => o.parentOrderId === Number(order._id) && o.state === 'created'))
    answer(call, part, 'confirmed');
}
function answer(call: Call, order: OrderRow, state: 'confirmed' | 'rejected'): void {
  const { world, caller } = call;
  const side = sideOf(order, businessOf(caller));
  const isYes = state === 'confirmed';
  if (isYes && order.requestPaymentGuarentee) checkGuarantee(world, order.buyer, order);
  order.state = state;
  if (isYes) useGuarantee(world, order, 1);
  happened(world, order, side, isYes ? 'accepted' : 'rejected');
  tell(call, order, side, `Order ${numberOf(order)}`, isYes ? 'has accepted' : 'has rejected');
}
/** A change that the caller has still to answer. Unlike documents it goes by the number of its order. */
function changeFor({ world, caller }: Call, id: unknown): AmendmentRow | undefined {
  const order = orders(world).get(id);
  const amendment = order && openAmendment(world, order);
  return amendment?.answers[businessOf(caller)] === 'Pending' ? amendment : undefined;
}
/** Whether the caller's consent is what this document waits for. Elsewhere it is there to be read. */
function waits(call: Call, id: unknown): boolean {
  const order = ownOrder(call, id);
  const own = businessOf(call.caller);
  const asks = (o: OrderRow) => o.state === 'created' && o[o.by] !== own;
  const parts = orders(call.world).filter(o => o.parentOrderId === Number(order._id));
  const isDebit = !!order.isDebited && order.buyer === own && order._id !== String(id);
  return [order, ...parts].some(asks) || !!changeFor(call, id) || isDebit;
}
const proposed = (value: unknown): string => (/^\d{4}-\d\d-\d\dT/.test(String(value)) ? String(value).slice(0, 10) : String(value));

const certificate = `/dam/files/${SAMPLE_PDF}/certificate-of-origin.pdf`;

/** One document of an order, which tells what is agreed to and takes the consent. */
const documentPage = (title: string) =>
  open(({ origin }) =>
    partnerPage({
      title,
      body: '<ul id="facts"></ul><p class="wrong" role="alert"></p>',
      script: `
const orderId = query.get('orderId') ?? JSON.parse(query.get('data') ?? '{}').orderId;
const say = text => (document.querySelector('.wrong').textContent = text ?? 'The connection dropped. Please try again.');
const ask = async path => {
  const answer = await call(path, { orderId }).catch(() => null);
  const said = await answer?.json();
  return answer?.ok ? said : void say(said?.message);
};
const { facts = [], isAsked } = (await ask('/partner/transactions/document')) ?? {};
for (const [label, value] of facts) {
  const row = document.createElement('li');
  row.append(
    Object.assign(document.createElement('span'), { textContent: label }),
    Object.assign(document.createElement('b'), { textContent: value }),
  );
  document.getElementById('facts').append(row);
}
if (isAsked) button('Agree', async () => (await ask('/partner/transactions/consent')) && tell({ close: true }));
button('Open the certificate of origin', () => tell({ uploadedDocDownload: { res: ${JSON.stringify(origin + certificate)} } }), true);
button('Save this document', () => tell({ res: file('Order ' + orderId, 'order.txt') }), true);
button('Save the terms', () => tell({ fileBlob: file('Terms of order ' + orderId, 'terms.txt') }), true);
button('To my loans', () => tell({ loanClose: true }), true);`,
    }),
  );

const area: Area = {
  'GET PARTNER/transactions/order-detail/sale': documentPage('Order'),
  'GET PARTNER/transactions/invoice-detail': documentPage('Invoice'),
  'POST PARTNER/transactions/document': call => {
    const order = ownOrder(call, call.body.orderId);
    const name = (id: string) => organizations(call.world).need(id).organization_name;
    const changes = Object.entries(changeFor(call, call.body.orderId)?.proposedValue ?? {});
    const facts = [
      ['Order', numberOf(order)],
      ...changes.map(([key, value]) => [`New: ${areas['orders.ts'][`change-${key}`]?.[0] ?? key}`, proposed(value)]),
      ['Goods', `${order.quantity} ${order.unit} ${order.goods}`],
      ['Total', `${order.currencyCode} ${order.grandTotal.toLocaleString('en')}`],
      ['Buyer', name(order.buyer)],
      ['Seller', name(order.seller)],
    ];
    return { facts, isAsked: waits(call, call.body.orderId) };
  },
  'POST PARTNER/transactions/consent': call => {
    agreeTo(call, call.body.orderId);
    return {};
  },
  'POST OMS/order/bulk-approvals': call => {
    const { world, caller, body } = call;
    const asked: { orderId: number; payload: { input: { id: string } } }[] = body.orders;
    const waiting = documentsOf(world, businessOf(caller)).filter(d => d.documentStatus === 'Initialized');
    const answered = asked.map(({ orderId, payload }) => {
      const document = waiting.find(d => String(d.id) === payload.input.id && d.order._id === String(orderId));
      return document?.order.state === 'created' ? document.order : refuse(`Order ${orderId} does not wait for your answer`);
    });
    if (body.action === 'Accepted') {
      takeCode(world, codeFor('Order Approved', asked[0].orderId), caller.user.user_email.email, body.otp);
      for (const order of answered) agreeTo(call, order._id);
    } else if (body.action === 'Rejected') for (const order of answered) answer(call, order, 'rejected');
    else refuse('Orders can be accepted or rejected here');
    return { message: 'Done' };
  },

  'GET OMS/order/amendment/organization': ({ world, caller }) => {
    const own = orders(world).filter(o => openAmendment(world, o)?.answers[businessOf(caller)] === 'Pending');
    return {
      data: own.map(order => ({
        Order: {
          orderCategory: order.orderCategory,
          documentStatus: 'Confirmed',
          orderId: Number(order._id),
          parentOrderId: order.parentOrderId ?? null,
          docNumber: numberOf(order),
          customerDetails: { customerOrganizationId: order.buyer },
          customerOrganizationName: organizations(world).need(order.buyer).organization_name,
          vendorOrganizationName: organizations(world).need(order.seller).organization_name,
        },
      })),
    };
  },
};
export default area;

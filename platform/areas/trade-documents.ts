import { type Area, type Call, open } from '../area';
import { businessOf } from '../callers';
import { codeFor, takeCode } from '../codes';
import { amend, ownOrder } from '../orders';
import { partnerPage } from '../partner-page';
import { openAmendment } from '../seeds/amendments';
import { documentsOf, type OrderRow, orders } from '../seeds/orders';
import { SAMPLE_PDF } from '../seeds/files';
import { organizations } from '../seeds/organizations';
import { refuse, type World } from '../world';

const orderOf = (call: Call): OrderRow => ownOrder(call, call.body.orderId);

function agreeTo(world: World, order: OrderRow): void {
  if (order.state === 'created') order.state = 'confirmed';
  else {
    order.isDebited = false;
    const amendment = openAmendment(world, order);
    if (amendment) {
      for (const side of [order.buyer, order.seller]) amendment.answers[side] = 'Approved';
      amend(order, amendment);
    }
  }
  // What ships elsewhere is agreed to with the order that it comes from.
  for (const part of orders(world).filter(o => o.parentOrderId === Number(order._id) && o.state === 'created')) part.state = 'confirmed';
}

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
for (const [label, value] of (await ask('/partner/transactions/document')) ?? []) {
  const row = document.createElement('li');
  row.append(
    Object.assign(document.createElement('span'), { textContent: label }),
    Object.assign(document.createElement('b'), { textContent: value }),
  );
  document.getElementById('facts').append(row);
}
button('Agree', async () => (await ask('/partner/transactions/consent')) && tell({ close: true }));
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
    const order = orderOf(call);
    const name = (id: string) => organizations(call.world).need(id).organization_name;
    return [
      ['Goods', `${order.quantity} ${order.unit} ${order.goods}`],
      ['Total', `${order.currencyCode} ${order.grandTotal.toLocaleString('en')}`],
      ['Buyer', name(order.buyer)],
      ['Seller', name(order.seller)],
    ];
  },
  'POST PARTNER/transactions/consent': call => {
    agreeTo(call.world, orderOf(call));
    return {};
  },
  'POST OMS/order/bulk-approvals': call => {
    const { world, caller, body } = call;
    const asked: { orderId: number; payload: { input: { id: string } } }[] = body.orders;
    const waiting = documentsOf(world, businessOf(caller)).filter(d => d.documentStatus === 'Initialized');
    const answered = asked.map(({ orderId, payload }) => {
      const document = waiting.find(d => String(d.id) === payload.input.id && d.order._id === String(orderId));
      return document?.order ?? refuse(`Order ${orderId} does not wait for your answer`);
    });
    if (body.action === 'Accepted') {
      takeCode(world, codeFor('Order Approved', asked[0].orderId), caller.user.user_email.email, body.otp);
      for (const order of answered) agreeTo(world, order);
    } else if (body.action === 'Rejected') for (const order of answered) order.state = 'rejected';
    else refuse('Orders can be accepted or rejected here');
    return { message: 'Done' };
  },

  'GET OMS/order/amendment/organization': ({ world, caller }) => {
    const own = orders(world).filter(o => !!openAmendment(world, o) && [o.buyer, o.seller].includes(businessOf(caller)));
    return {
      data: own.map(({ _id, orderCategory, parentOrderId }) => ({
        Order: { orderCategory, documentStatus: 'Confirmed', orderId: Number(_id), parentOrderId: parentOrderId ?? null },
      })),
    };
  },
};
export default area;

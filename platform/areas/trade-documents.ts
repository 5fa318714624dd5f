import { type Area, type Call, open } from '../area';
import { businessOf } from '../callers';
import { partnerPage } from '../partner-page';
import { type OrderRow, orders } from '../seeds/orders';
import { SAMPLE_PDF } from '../seeds/files';
import { organizations } from '../seeds/organizations';
import { ownOrder } from './money';

/** The order that a document belongs to. Some name it by its own number, some by that of the order. */
const orderOf = (call: Call): OrderRow => {
  const id = String(call.body.orderId);
  return ownOrder(call, orders(call.world).get(id) ? id : id.slice(0, -1));
};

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
    const order = orderOf(call);
    if (order.state === 'created') order.state = 'confirmed';
    else order.isAmended = order.isDebited = false;
    // What ships elsewhere is agreed to with the order that it comes from.
    for (const part of orders(call.world).filter(o => o.parentOrderId === Number(order._id) && o.state === 'created'))
      part.state = 'confirmed';
    return {};
  },

  'GET OMS/order/amendment/organization': ({ world, caller }) => {
    const own = orders(world).filter(o => !!o.isAmended && [o.buyer, o.seller].includes(businessOf(caller)));
    return {
      data: own.map(({ _id, orderCategory, parentOrderId }) => ({
        Order: { orderCategory, documentStatus: 'Confirmed', orderId: Number(_id), parentOrderId: parentOrderId ?? null },
      })),
    };
  },
};
export default area;

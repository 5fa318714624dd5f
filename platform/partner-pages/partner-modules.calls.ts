// Modules by the app's maker and its partners, which the app shows in a frame or opens outside itself.

import { dayBeforeMonth, storedDay } from '@app/core/days';
import { toneOf } from '@app/ui/tone';
import { statusWords } from '@app/zoltra-oms/order-sides';
import { nameOf } from '../businesses/organizations';
import { businessOf } from '../callers';
import { messages } from '../chat/messages';
import { rooms } from '../chat/rooms';
import { type Area, type Call, languageOf, pageOf } from '../endpoint';
import { agreement } from '../hosted/legal';
import { payableAmountOf, paymentStatusOf } from '../money/ledger';
import { dayText } from '../notices/notice-words';
import { arrivalStep, isLogistics, isRunning, orderNumberOf, orderPage, type OrderRow, orders, sideOf } from '../orders/orders';
import { statusOf } from '../orders/orders.view';
import { addedDocumentsOf, hasLeft } from '../orders/shipment-documents';
import { readText } from '../read-input';
import { wordIn } from '../words';
import { notFound, world } from '../world';
import { fundingPage } from './funding.page';
import { partnerPage } from './partner-page';
import { type PartnerText, type Translator, translatorFor } from './partner-words';
import { type TradeRow, tradesPage } from './trades.page';

const listHtml = (t: Translator, entries: [title: PartnerText, about: PartnerText][]): string =>
  `<ul class="list">${entries.map(([title, about]) => `<li><span><b>${t(title)}</b><small>${t(about)}</small></span></li>`).join('')}</ul>`;

const isInTransit = (order: OrderRow): boolean => isRunning(order) && hasLeft(order) && !arrivalStep(order);
/** The ports of an order, and its arrival day. */
function routeText(call: Call, { form }: OrderRow): string {
  const { port_of_destination: from, port_of_arrival: to, expected_date_of_arrival: day } = form?.shipping_details ?? {};
  const ports = [from?.[0]?.name, to?.[0]?.name].filter(Boolean).join(' → ');
  return [ports, day && translatorFor(call)('Arrives by {day}', { day: dayText(day)[languageOf(call)] })].filter(Boolean).join('\n');
}

const modules: Area = {
  'GET PARTNER/trades': tradesPage,
  'POST PARTNER/trades': (call: Call<{ timeZone?: string; limit?: number }>) => {
    const own = businessOf(call.caller);
    const timeZone = readText(call.body.timeZone) || undefined;
    const t = translatorFor(call);
    const word = wordIn(languageOf(call));
    const all = orders.filter(o => [o.buyer, o.seller].includes(own)).sort((a, b) => b.createdAt.localeCompare(a.createdAt));
    return pageOf(all, { limit: call.body.limit }, (order): TradeRow => {
      const isBuyer = order.buyer === own;
      const statuses = statusWords(statusOf(order, sideOf(order, own)), paymentStatusOf(order), isLogistics(order));
      if (order.dispute) statuses.push('dispute');
      return {
        goods: order.goods,
        partnerLine: t(isBuyer ? 'You buy from {name}' : 'You sell to {name}', { name: nameOf(isBuyer ? order.seller : order.buyer) }),
        number: orderNumberOf(order),
        day: dayBeforeMonth(new Date(order.createdAt).toLocaleDateString(languageOf(call), { month: 'short', day: 'numeric', timeZone })),
        path: `/${orderPage(order, isBuyer ? 'buyer' : 'seller')}`,
        // The same words as in the app's own list of orders.
        status: statuses.map(word).join(' · '),
        tone: order.dispute ? 'bad' : toneOf(statuses.at(-1)),
        currency: order.currencyCode,
        amount: order.grandTotal,
        orderedOn: order.createdAt.slice(0, 10),
        unpaid: isRunning(order) ? payableAmountOf(order) : '',
        dueOn: storedDay(order.paymentDueDate),
        route: isInTransit(order) ? routeText(call, order) : undefined,
        certificate: addedDocumentsOf(order).find(({ documentType }) => documentType === 'Certificate of origin')?.mediaUrl,
      };
    });
  },
  // The messages from a business to its account manager, or to a lender about a loan.
  'POST PARTNER/chat': ({ caller, body }: Call<{ roomId: string; text: string }>) => {
    const organization = businessOf(caller);
    const room = readText(body.roomId);
    if (rooms.get(room)) notFound('This chat does not exist');
    world.openedRooms.add(room);
    const text = readText(body.text);
    if (text) messages.add({ organization, room, type: 'Text', text, status: 'Sent', created_at: world.isoNow(), hidden_for: [] });
    return messages.filter(m => m.organization === organization && m.room === room).map(m => m.text);
  },
  // This page opens outside the app, where nobody is signed in, so its URL contains what it shows.
  'GET PARTNER/tracking': partnerPage({
    title: 'Your shipments',
    body: () => '<ul id="rows" class="list"></ul>',
    script: ({ t, query, byId, createElement }) => {
      const routes = query.getAll('route');
      for (const route of routes) {
        const [goods, ...details] = route.split('\n');
        const row = createElement('li');
        const texts = createElement('span');
        texts.append(createElement('b', goods), ...details.map(text => createElement('small', text)));
        row.append(texts);
        byId('rows').append(row);
      }
      if (!routes.length)
        byId('rows').before(
          createElement('p', t('Nothing is on its way now. Goods show here once their bill of lading is with the order.')),
        );
    },
  }),
  'GET PARTNER/news': partnerPage({
    title: 'News',
    body: t =>
      listHtml(t, [
        ['Turmeric prices rise after late rain', 'Erode, today'],
        ['Jebel Ali opens a second gate for food containers', 'Dubai, yesterday'],
        ['New residue limits for pepper from January', 'Hamburg, two days ago'],
        ['Cashew harvest in Vietnam expected early', 'Đồng Xoài, last week'],
      ]),
  }),
  'GET PARTNER/funding': fundingPage,
  // The same partner's own website, which doesn't know who opens it.
  'GET PARTNER/tarvex': partnerPage({
    title: 'Apply for funding',
    body: t => `<p>${t('Log in here with the same e-mail address.')}</p>`,
  }),
  'GET PARTNER/terms': partnerPage({ title: 'Terms and conditions', body: t => agreement(t).description }),
  'GET PARTNER/web': partnerPage({
    title: 'Zoltra Global on the web',
    body: t => `<p>${t('Log in here with the same e-mail address.')}</p>`,
  }),
  'GET PARTNER/calendar': partnerPage({
    title: 'Book a call',
    body: t =>
      `<p>${t('Choose a time. We call the number of your business.')}</p><ul class="list"><li><b>${t('Tomorrow, 10:00 AM')}</b></li><li><b>${t('Tomorrow, 03:30 PM')}</b></li></ul>`,
  }),
};
export default modules;

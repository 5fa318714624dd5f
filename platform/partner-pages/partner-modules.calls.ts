import { inOrder } from '@app/core/days';
import { toneOf } from '@app/ui/tone';
import { standingOf } from '@app/zoltra-oms/order-sides';
import { type Area, type Call, languageOf } from '../area';
import { nameOf } from '../businesses/organizations';
import { businessOf } from '../callers';
import { messages } from '../chat/messages';
import { agreement } from '../hosted/legal';
import { paymentStatusOf } from '../money/ledger';
import { dayText } from '../notices/notice-words';
import { cameWith, isLogistics, isRunning, numberOf, orderPage, type OrderRow, orders, sideOf } from '../orders/orders';
import { statusOf } from '../orders/orders.view';
import { hasLeft } from '../orders/shipment-documents';
import { text } from '../sent';
import { wordIn } from '../words';
import { world } from '../world';
import { fundingPage } from './funding.page';
import { partnerPage } from './partner-page';
import { type PartnerText, type Speak, speakTo } from './partner-words';
import { type TradeRow, tradesPage } from './trades.page';

const list = (t: Speak, entries: [title: PartnerText, about: PartnerText][]): string =>
  `<ul class="list">${entries.map(([title, about]) => `<li><span><b>${t(title)}</b><small>${t(about)}</small></span></li>`).join('')}</ul>`;

const isOnItsWay = (order: OrderRow): boolean => isRunning(order) && hasLeft(order) && !cameWith(order);
/** From where to where, and by when. */
function wayOf(call: Call, { form }: OrderRow): string {
  const { port_of_destination: from, port_of_arrival: to, expected_date_of_arrival: day } = form?.shipping_details ?? {};
  const ports = [from?.[0]?.name, to?.[0]?.name].filter(Boolean).join(' → ');
  return [ports, day && speakTo(call)('Arrives by {day}', { day: dayText(day)[languageOf(call)] })].filter(Boolean).join('\n');
}

/** Modules of the maker and its partners that the app shows in a frame or opens beside itself. */
const modules: Area = {
  'GET PARTNER/trades': tradesPage,
  'POST PARTNER/trades': (call): TradeRow[] => {
    const own = businessOf(call.caller);
    const [t, word] = [speakTo(call), wordIn(languageOf(call))];
    return orders
      .filter(o => [o.buyer, o.seller].includes(own))
      .sort((a, b) => b.createdAt.localeCompare(a.createdAt))
      .slice(0, 20)
      .map(order => {
        const isBuyer = order.buyer === own;
        const standing = standingOf(statusOf(order, sideOf(order, own)), paymentStatusOf(order), isLogistics(order));
        return {
          goods: order.goods,
          side: t(isBuyer ? 'You buy from {name}' : 'You sell to {name}', { name: nameOf(isBuyer ? order.seller : order.buyer) }),
          number: numberOf(order),
          day: inOrder(new Date(order.createdAt).toLocaleDateString(languageOf(call), { month: 'short', day: 'numeric' })),
          path: `/${orderPage(order, isBuyer ? 'buyer' : 'seller')}`,
          // In the words of the app's own list of orders.
          standing: standing.map(word).join(' · '),
          tone: toneOf(standing.at(-1)),
          currency: order.currencyCode,
          amount: order.grandTotal,
          way: isOnItsWay(order) ? wayOf(call, order) : undefined,
        };
      });
  },
  // What a business has written to its account manager, or to a lender about a loan.
  'POST PARTNER/chat': ({ caller, body }: Call<{ roomId: string; text: string }>) => {
    const [organization, room] = [businessOf(caller), text(body.roomId)];
    world.openedTalks.add(room);
    const message = { organization, room, type: 'Text', status: 'Sent', created_at: world.isoNow(), hidden_for: [] } as const;
    if (text(body.text)) messages.add({ ...message, hidden_for: [], text: text(body.text) });
    return messages.filter(m => m.organization === organization && m.room === room).map(m => m.text);
  },
  // It opens beside the app, where nobody is signed in: its address brings along what it shows.
  'GET PARTNER/tracking': partnerPage({
    title: 'Your shipments',
    body: () => '<ul id="rows" class="list"></ul>',
    script: ({ t, query, part, element }) => {
      const ways = query.getAll('way');
      for (const way of ways) {
        const [goods, ...more] = way.split('\n');
        const [row, words] = [element('li'), element('span')];
        words.append(element('b', goods), ...more.map(text => element('small', text)));
        row.append(words);
        part('rows').append(row);
      }
      if (!ways.length)
        part('rows').before(element('p', t('Nothing is on its way now. Goods show here once their bill of lading is with the order.')));
    },
  }),
  'GET PARTNER/news': partnerPage({
    title: 'News',
    body: t =>
      list(t, [
        ['Turmeric prices rise after late rain', 'Erode, today'],
        ['Jebel Ali opens a second gate for food containers', 'Dubai, yesterday'],
        ['New residue limits for pepper from January', 'Hamburg, two days ago'],
        ['Cashew harvest in Vietnam expected early', 'Đồng Xoài, last week'],
      ]),
  }),
  'GET PARTNER/funding': fundingPage,
  // The same partner on their own site, where nobody tells them who comes.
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

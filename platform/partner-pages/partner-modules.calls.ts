import { routingURL } from '@app/services/routing-navigation.modal';
import { toneOf } from '@app/ui/tone';
import { standingOf } from '@app/zoltra-oms/order-sides';
import { type Area, open } from '../area';
import { nameOf } from '../businesses/organizations';
import { businessOf } from '../callers';
import { SAMPLE_PDF } from '../files';
import { agreement } from '../hosted/legal';
import { paymentStatusOf } from '../money/ledger';
import { isLogistics, numberOf, orderPage, orders, sideOf } from '../orders/orders';
import { statusOf } from '../orders/orders.view';
import { english } from '../words';
import { json, partnerPage } from './partner-page';

const certificate = `/dam/files/${SAMPLE_PDF}/certificate-of-origin.pdf`;

/** Modules of the maker and its partners that the app shows in a frame or opens beside itself. */
const modules: Area = {
  'GET PARTNER/trades': open(({ origin }) =>
    partnerPage({
      title: 'Orders and chats',
      body: '<div id="rows" class="list"></div>',
      script: `
const { type, organizationName = t('your business'), chatRedirection = {}, isLoanOrderApproval } = person;
const manager = chatRedirection.kamDetails?.first_name?.[0]?.description ?? t('your account manager');
const rows = document.getElementById('rows');
const about = {
  kam: 'Chat of {name} with {manager}',
  loan: isLoanOrderApproval ? 'An order waits for the answer of {name}' : 'Loan chat of {name}',
}[type];
if (about) rows.before(element('p', t(about, { name: organizationName, manager })));
// Logging out of the app ends the session of this module too.
addEventListener('message', e => { if (e.origin === app && e.data?.logout) document.body.textContent = t('You are logged out'); });

const open = path => tell({ close: true, render_URL: path });
const line = (...ends) => {
  const made = element('span', undefined, 'ends');
  made.append(...ends);
  return made;
};
const showOrders = orders => {
  rows.replaceChildren();
  document.getElementById('buttons').replaceChildren();
  for (const { goods, side, name, number, createdAt, path, standing, tone, currency, amount } of orders) {
    const money = element('span', undefined, 'money');
    const digits = new Intl.NumberFormat(currency === 'INR' ? 'en-IN' : 'en', { minimumFractionDigits: 2 });
    money.append(element('small', currency), ' ' + digits.format(amount));
    const day = new Date(createdAt).toLocaleDateString(language, { day: 'numeric', month: 'short' });
    const words = element('span', undefined, 'grow');
    words.append(
      line(element('b', goods), money),
      element('small', t(side, { name })),
      line(element('span', standing.map(word => t(word)).join(' · '), 'st ' + tone), element('small', number + ' · ' + day)),
    );
    const row = element(app ? 'a' : 'div');
    if (app) row.href = new URL(path, app).href;
    row.onclick = tap => {
      if (parent === window) return;
      // Around this page the app is open already.
      tap.preventDefault();
      open(path);
    };
    row.append(words);
    rows.append(row);
  }
  if (!orders.length) {
    rows.append(element('p', 'No orders yet'));
    return button('New order', () => open(${json(`/${routingURL.OmsBusinessListPage}`)}));
  }
  button('Follow the shipment', () => tell({ isShipmentTrackLive: ${json(`${origin}/partner/tracking?lang=`)} + language }), true);
  button('Open the certificate of origin', () => tell({ uploadedDocDownload: { res: ${json(origin + certificate)} } }), true);
  button('Save my list of trades', () => tell({ res: file('Trades of ' + organizationName, 'trades.txt') }), true);
};
const chat = () => {
  rows.className = 'talk';
  const number = /\\d+/.exec(chatRedirection.roomId ?? '')?.[0];
  const isLoan = type === 'loan' && number;
  rows.append(element('p', isLoan ? t('This chat is about loan {number}. We answer you here.', { number }) : 'Hello, how can I help you with your trades?', 'msg'));
};
if (type === 'kam' || type === 'loan') chat();
// Without a session the app has opened it only to end the one that is kept here.
else if (token) {
  const ask = async () => {
    const said = await call('/partner/trades', {});
    return said.ok && said.json();
  };
  showOrders(await begin(ask));
  // The app keeps this page behind others, on which the orders go on.
  let wasAway = false;
  new IntersectionObserver(async seen => {
    const isSeen = seen.at(-1).isIntersecting;
    const news = isSeen && wasAway && (await ask().catch(() => null));
    wasAway = !isSeen;
    if (news) showOrders(news);
  }).observe(document.body);
}
if (type === 'kam' || type === 'loan') button('Save this chat', () => tell({ fileBlob: file('Chat of ' + organizationName, 'chat.txt') }), true);
if (type === 'loan') button('To my loans', () => tell({ loanClose: true }), true);
if (isLoanOrderApproval) button('Finish the loan order', () => tell({ loanOrderClose: true }), true);
if (type === 'kam') button('Close', () => tell({ close: true }), true);`,
    }),
  ),
  'POST PARTNER/trades': ({ caller }) => {
    const own = businessOf(caller);
    return orders
      .filter(o => [o.buyer, o.seller].includes(own))
      .sort((a, b) => b.createdAt.localeCompare(a.createdAt))
      .slice(0, 20)
      .map(order => {
        const isBuyer = order.buyer === own;
        const standing = standingOf(statusOf(order, sideOf(order, own)), paymentStatusOf(order), isLogistics(order));
        return {
          goods: order.goods,
          side: isBuyer ? 'You buy from {name}' : 'You sell to {name}',
          name: nameOf(isBuyer ? order.seller : order.buyer),
          number: numberOf(order),
          createdAt: order.createdAt,
          path: `/${orderPage(order, isBuyer ? 'buyer' : 'seller')}`,
          // In the words of the app's own list of orders.
          standing: standing.map(word => english(word)),
          tone: toneOf(standing.at(-1)),
          currency: order.currencyCode,
          amount: order.grandTotal,
        };
      });
  },
  'GET PARTNER/tracking': open(() =>
    partnerPage({
      title: 'Your shipment',
      body: '<ul class="list"><li><span><b>Left Chennai</b><small>Vessel Kaveri Star</small></span></li><li><span><b>On the way</b><small>Arrives in 6 days</small></span></li></ul>',
    }),
  ),
  'GET PARTNER/news': open(() =>
    partnerPage({
      title: 'News',
      body:
        '<ul class="list"><li><span><b>Turmeric prices rise after late rain</b><small>Erode, today</small></span></li>' +
        '<li><span><b>Jebel Ali opens a second gate for food containers</b><small>Dubai, yesterday</small></span></li>' +
        '<li><span><b>New residue limits for pepper from January</b><small>Hamburg, two days ago</small></span></li>' +
        '<li><span><b>Cashew harvest in Vietnam expected early</b><small>Đồng Xoài, last week</small></span></li></ul>',
    }),
  ),
  'GET PARTNER/funding': open(() =>
    partnerPage({
      title: 'Apply for funding',
      body: '<p id="who">Waiting for the app</p>',
      // This form learns who applies from a message, so its buttons come after it.
      script: `
addEventListener('message', e => {
  const origin = e.data?.data?.parentUrl;
  if (!e.data?.token || e.origin !== origin || document.querySelector('button')) return;
  document.getElementById('who').textContent = 'Your business data are filled in. Check them and send the application.';
  const headers = {
    authorization: 'Bearer ' + e.data.token,
    'x-realm-identifier': e.data.data.realmIdentifier ?? '',
    'content-type': 'application/json',
  };
  const end = async (isSent, message) => {
    const answer = await fetch('/partner/funding', { method: 'POST', headers, body: JSON.stringify({ isSent }) }).catch(() => null);
    if (answer?.ok) parent.postMessage({ close: true, ...message }, origin);
    else document.getElementById('who').textContent = (await answer?.json())?.message ?? 'The connection dropped. Please try again.';
  };
  button('Send application', () => end(true, { isSubmit: true }));
  button('Finish later', () => end(false, { render_URL: '/tabs/home' }), true);
});`,
    }),
  ),
  'GET PARTNER/terms': open(() => {
    const { title, description: body } = agreement();
    return partnerPage({ title, body });
  }),
  'GET PARTNER/web': open(() =>
    partnerPage({ title: 'Zoltra Global on the web', body: '<p>Log in here with the same e-mail address.</p>' }),
  ),
  'GET PARTNER/calendar': open(() =>
    partnerPage({
      title: 'Book a call',
      body: '<p>Choose a time. We call the number of your business.</p><ul class="list"><li><b>Tomorrow, 10:00 AM</b></li><li><b>Tomorrow, 03:30 PM</b></li></ul>',
    }),
  ),
};
export default modules;

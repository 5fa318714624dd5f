import { routingURL } from '@app/services/routing-navigation.modal';
import { languageOf } from '../endpoint';
import { partnerPage } from './partner-page';

export interface TradeRow {
  goods: string;
  /** "You buy from …", or "You sell to …". */
  partnerLine: string;
  number: string;
  /** When it was made: "31st Dec". */
  day: string;
  /** The order's page in the app. */
  path: string;
  status: string;
  tone: string;
  currency: string;
  amount: number;
  /** For the saved list, with days such as "2027-01-15". */
  orderedOn: string;
  unpaid: number | '';
  dueOn: string;
  /** The route of its goods, once they have left. */
  route?: string;
  /** The address of its certificate of origin, once one side has added it. */
  certificate?: string;
}

/** The orders of a business, and its chats with the account manager and with lenders. */
export const tradesPage = partnerPage({
  title: 'Orders and chats',
  body: () => '<style>.btn.fab{position:fixed}body:has(.fab){padding-bottom:80px}</style><div id="rows" class="list"></div>',
  data: call => ({
    newOrder: `/${routingURL.OmsBusinessListPage}`,
    tracking: `${call.origin}/partner/tracking?lang=${languageOf(call)}`,
  }),
  // Runs in the page as source code, so it can't use the imports above.
  script: async (
    { t, appData, session, postToApp, byId, createElement, addButton, fetchResponse, request, load, textFile },
    { newOrder, tracking },
  ) => {
    const { type, organizationName: name = t('your business'), chatRedirection = {}, isLoanOrderApproval } = appData;
    const { roomId = '', kamDetails } = chatRedirection;
    const rows = byId('rows');
    // Logging out of the app ends the session of this module too.
    addEventListener('message', ({ origin, data }) => {
      if (origin === session.appUrl && data?.logout) document.body.textContent = t('You are logged out');
    });

    const openInApp = (path: string) => postToApp({ close: true, render_URL: path });
    const createLine = (...elements: HTMLElement[]) => {
      const line = createElement('span', '', 'ends');
      line.append(...elements);
      return line;
    };
    const showOrder = ({ goods, partnerLine, number, day, path, status, tone, currency, amount }: TradeRow) => {
      const amountText = createElement('span', '', 'money');
      const numberFormat = new Intl.NumberFormat(currency === 'INR' ? 'en-IN' : 'en', { minimumFractionDigits: 2 });
      amountText.append(createElement('small', currency), ` ${numberFormat.format(amount)}`);
      const texts = createElement('span', '', 'grow');
      texts.append(
        createLine(createElement('b', goods), amountText),
        createElement('small', partnerLine),
        createLine(createElement('span', status, `st ${tone}`), createElement('small', `${number} · ${day}`)),
      );
      const row = createElement(session.appUrl ? 'a' : 'div');
      if (session.appUrl) row.setAttribute('href', new URL(path, session.appUrl).href);
      row.onclick = event => {
        if (parent === window) return;
        // In a frame, the app around this page is already open and shows the order itself.
        event.preventDefault();
        openInApp(path);
      };
      row.append(texts);
      rows.append(row);
    };
    const { timeZone } = Intl.DateTimeFormat().resolvedOptions();
    let limit = 20;
    const showOrders = ({ data: orders, count }: { data: TradeRow[]; count: number }) => {
      rows.replaceChildren();
      byId('buttons').replaceChildren();
      orders.forEach(showOrder);
      if (!orders.length) {
        rows.append(createElement('p', t('no-orders')));
        return addButton('new-order', () => openInApp(newOrder));
      }
      addButton('new-order', () => openInApp(newOrder)).className = 'btn fab';
      if (orders.length < count)
        addButton(
          'Show older orders',
          async () => {
            const longer = await request('/partner/trades', { timeZone, limit: limit + 20 });
            if (!longer) return;
            limit += 20;
            showOrders(longer);
          },
          true,
        );
      const routes = orders.filter(({ route }) => route !== undefined).map(({ goods, number, route }) => [goods, number, route].join('\n'));
      const routeParameters = routes.map(route => `&route=${encodeURIComponent(route)}`).join('');
      addButton('Follow the shipment', () => postToApp({ isShipmentTrackLive: tracking + routeParameters }), true);
      const certificate = orders.find(order => order.certificate)?.certificate;
      if (certificate) addButton('Open the certificate of origin', () => postToApp({ uploadedDocDownload: { res: certificate } }), true);
      const titles = [t('order'), t('ordered-on'), t('orders-of-goods'), t('order-step-partner'), t('status'), t('currency'), t('amount')];
      const lines = [
        [...titles, t('still-to-pay'), t('payment-due-date')],
        ...orders.map(o => [o.number, o.orderedOn, o.goods, o.partnerLine, o.status, o.currency, o.amount, o.unpaid, o.dueOn]),
      ];
      const table = lines.map(cells => cells.map(cell => `"${String(cell).replaceAll('"', '""')}"`).join(',')).join('\n');
      // Without the mark at its start, spreadsheets misread letters such as those of Hindi.
      return addButton('Save my list of trades', () => postToApp({ res: textFile(`\uFEFF${table}`, 'trades.csv') }), true);
    };

    // "kam" is the chat with the account manager, "loan" the one with a lender. Otherwise the page lists the orders.
    if (type === 'kam' || type === 'loan') {
      const number = type === 'loan' && /\d+/.exec(roomId)?.[0];
      const manager = kamDetails?.first_name?.[0]?.description ?? t('your account manager');
      const introduction = type === 'kam' ? 'Chat of {name} with {manager}' : 'Loan chat of {name}';
      rows.before(createElement('p', t(isLoanOrderApproval ? 'An order waits for the answer of {name}' : introduction, { name, manager })));
      rows.className = 'talk';
      const greeting = number
        ? t('This chat is about loan {number}. We answer you here.', { number })
        : t('Hello, how can I help you with your trades?');
      const showMessage = (text: string, className: string) => rows.append(createElement('p', text, className));
      showMessage(greeting, 'msg');
      const field = document.createElement('input');
      field.ariaLabel = field.placeholder = t('Your message');
      rows.after(field);
      const sendButton = addButton('send', async () => {
        const text = field.value.trim();
        if (!text) return;
        // The user may type the next message before this one is sent.
        field.value = '';
        if (await request('/partner/chat', { roomId, text })) showMessage(text, 'msg me');
        else field.value = `${text} ${field.value}`.trim();
      });
      field.addEventListener('keydown', ({ key }) => {
        if (key === 'Enter') sendButton.click();
      });
      addButton('Save this chat', () => postToApp({ fileBlob: textFile(`Chat of ${name}\n${rows.innerText}`, 'chat.txt') }), true);
      if (type === 'loan') addButton('To my loans', () => postToApp({ loanClose: true }), true);
      if (isLoanOrderApproval) addButton('Finish the loan order', () => postToApp({ loanOrderClose: true }), true);
      if (type === 'kam') addButton('Close', () => postToApp({ close: true }), true);
      for (const text of (await request('/partner/chat', { roomId })) ?? []) showMessage(text, 'msg me');
    }
    // The app opens this page without a session only to end the one that is stored here.
    else if (session.token) {
      const orders = await load('/partner/trades', { timeZone, limit });
      if (orders) showOrders(orders);
      // The app keeps this page open behind others, on which orders may change, so it reloads when it is visible again.
      let wasAway = false;
      new IntersectionObserver(async entries => {
        const isVisible = entries.at(-1)!.isIntersecting;
        const response = isVisible && wasAway ? await fetchResponse('/partner/trades', { timeZone, limit }) : undefined;
        wasAway = !isVisible;
        if (response?.ok) showOrders(await response.json());
      }).observe(document.body);
    }
  },
});

import { routingURL } from '@app/services/routing-navigation.modal';
import { languageOf } from '../area';
import { certificateOf } from '../orders/trade-document.page';
import { partnerPage } from './partner-page';

export interface TradeRow {
  goods: string;
  side: string;
  number: string;
  /** When it was made: "31st Dec". */
  day: string;
  /** The order's page in the app. */
  path: string;
  standing: string;
  tone: string;
  currency: string;
  amount: number;
  /** Where its goods are going, once they have left. */
  way?: string;
}

/** The orders of a business, and its chats with the account manager and with lenders. */
export const tradesPage = partnerPage({
  title: 'Orders and chats',
  body: () => '<div id="rows" class="list"></div>',
  data: call => ({
    certificate: certificateOf(call),
    newOrder: `/${routingURL.OmsBusinessListPage}`,
    tracking: `${call.origin}/partner/tracking?lang=${languageOf(call)}`,
  }),
  script: async ({ t, person, session, tell, part, element, button, call, ask, begin, file }, { certificate, newOrder, tracking }) => {
    const { type, organizationName: name = t('your business'), chatRedirection = {}, isLoanOrderApproval } = person;
    const { roomId = '', kamDetails } = chatRedirection;
    const rows = part('rows');
    // Logging out of the app ends the session of this module too.
    addEventListener('message', ({ origin, data }) => {
      if (origin === session.app && data?.logout) document.body.textContent = t('You are logged out');
    });

    const open = (path: string) => tell({ close: true, render_URL: path });
    const line = (...ends: HTMLElement[]) => {
      const made = element('span', '', 'ends');
      made.append(...ends);
      return made;
    };
    const showOrder = ({ goods, side, number, day, path, standing, tone, currency, amount }: TradeRow) => {
      const money = element('span', '', 'money');
      const digits = new Intl.NumberFormat(currency === 'INR' ? 'en-IN' : 'en', { minimumFractionDigits: 2 });
      money.append(element('small', currency), ` ${digits.format(amount)}`);
      const words = element('span', '', 'grow');
      words.append(
        line(element('b', goods), money),
        element('small', side),
        line(element('span', standing, `st ${tone}`), element('small', `${number} · ${day}`)),
      );
      const row = element(session.app ? 'a' : 'div');
      if (session.app) row.setAttribute('href', new URL(path, session.app).href);
      row.onclick = tap => {
        if (parent === window) return;
        // Around this page the app is open already.
        tap.preventDefault();
        open(path);
      };
      row.append(words);
      rows.append(row);
    };
    const showOrders = (orders: TradeRow[]) => {
      rows.replaceChildren();
      part('buttons').replaceChildren();
      orders.forEach(showOrder);
      if (!orders.length) {
        rows.append(element('p', t('no-orders')));
        return button('new-order', () => open(newOrder));
      }
      const ways = orders.filter(({ way }) => way !== undefined).map(({ goods, number, way }) => [goods, number, way].join('\n'));
      const shown = ways.map(way => `&way=${encodeURIComponent(way)}`).join('');
      button('Follow the shipment', () => tell({ isShipmentTrackLive: tracking + shown }), true);
      button('Open the certificate of origin', () => tell({ uploadedDocDownload: { res: certificate } }), true);
      return button('Save my list of trades', () => tell({ res: file(`Trades of ${name}`, 'trades.txt') }), true);
    };

    if (type === 'kam' || type === 'loan') {
      const number = type === 'loan' && /\d+/.exec(roomId)?.[0];
      const manager = kamDetails?.first_name?.[0]?.description ?? t('your account manager');
      const about = type === 'kam' ? 'Chat of {name} with {manager}' : 'Loan chat of {name}';
      rows.before(element('p', t(isLoanOrderApproval ? 'An order waits for the answer of {name}' : about, { name, manager })));
      rows.className = 'talk';
      const hello = number
        ? t('This chat is about loan {number}. We answer you here.', { number })
        : t('Hello, how can I help you with your trades?');
      const show = (text: string, className: string) => rows.append(element('p', text, className));
      show(hello, 'msg');
      const field = document.createElement('input');
      field.ariaLabel = field.placeholder = t('Your message');
      rows.after(field);
      const send = button('send', async () => {
        const text = field.value.trim();
        if (!text || !(await ask('/partner/chat', { roomId, text }))) return;
        show(text, 'msg me');
        field.value = '';
      });
      field.onkeydown = ({ key }) => key === 'Enter' && send.click();
      button('Save this chat', () => tell({ fileBlob: file(`Chat of ${name}\n${rows.innerText}`, 'chat.txt') }), true);
      if (type === 'loan') button('To my loans', () => tell({ loanClose: true }), true);
      if (isLoanOrderApproval) button('Finish the loan order', () => tell({ loanOrderClose: true }), true);
      if (type === 'kam') button('Close', () => tell({ close: true }), true);
      for (const text of (await ask('/partner/chat', { roomId })) ?? []) show(text, 'msg me');
    }
    // Without a session the app has opened it only to end the one that is kept here.
    else if (session.token) {
      const orders = await begin('/partner/trades', {});
      if (orders) showOrders(orders);
      // The app keeps this page behind others, on which the orders go on.
      let wasAway = false;
      new IntersectionObserver(async seen => {
        const isSeen = seen.at(-1)!.isIntersecting;
        const news = isSeen && wasAway ? await call('/partner/trades', {}) : undefined;
        wasAway = !isSeen;
        if (news?.ok) showOrders(await news.json());
      }).observe(document.body);
    }
  },
});

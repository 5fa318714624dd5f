import { existsSync, readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import type { Words } from '@app/records/lists';
import orders from '../../src/words/orders';
import refusals from '../../src/words/server';
import refusalsOfMoney from '../../src/words/server-money';
import trade from '../../src/words/trade';
import { type Answer, html } from '../area';
import { ORDER_STATUSES, PAYMENT_STATUSES } from '../orders/orders.view';
import { TRANSLATED } from '../words';
import { PARTNER_WORDS } from './partner-words';

interface PartnerPage {
  title: string;
  /** Markup of our own, never a text from outside. */
  body?: string;
  /**
   * Runs last. `tell(message)` reaches the app, `person` is who the app says is signed in, `token` the session, `t(text,
   * values)` a text in the user's language, `button(label, action, quiet)` adds a button, `element(tag, text, className)`
   * makes one with a text in it, `begin(ask)` asks for what the page needs until it is there, and `file(text, name)` makes a file to hand over.
   */
  script?: string;
}

/** These pages wear the app's own styles. What follows is for markup without classes, and for a page that scrolls by itself. */
const STYLE = `
html body{display:block;position:static;width:auto;height:auto;max-height:none;min-height:0;overflow:visible;padding:16px 16px 24px;transform:none;background:var(--zg-page);color:var(--zg-ink);font:var(--zg-t-m)}
html{overflow:auto}.framed>h1{display:none}h1{margin:0 0 8px}h2{margin:20px 0 4px}p{margin:0 0 12px;color:var(--zg-ink-2)}
label{display:block;font:600 14px/20px var(--zg-font);margin:16px 0 6px}
input{width:100%;min-height:52px;border:1px solid var(--zg-line-field);border-radius:var(--zg-r-m);padding:0 12px}input[type=file]{padding-top:13px}
input:focus{outline:2px solid var(--zg-action);outline-offset:-1px}
button:not([class]),button.quiet{display:block;width:100%;min-height:48px;margin-top:12px;padding:10px 20px;border-radius:var(--zg-r-m);background:var(--zg-action);color:#fff;font:700 16px/24px var(--zg-font);text-align:center}
button.quiet{background:none;color:var(--zg-ink);box-shadow:inset 0 0 0 1px var(--zg-line-field)}
button:disabled{opacity:.5}.wrong{color:var(--zg-bad)}.wrong:empty{display:none}[hidden]{display:none!important}
ul:not([class]){margin-bottom:12px}ul:not([class]) li{padding:10px 0;border-bottom:var(--zg-hair)}li>span:only-of-type:has(+b){display:block;font:var(--zg-t-xs);color:var(--zg-ink-2)}li>b{font-weight:600}
.tick{display:flex;gap:12px;align-items:flex-start;font:var(--zg-t-m)}input[type=checkbox]{flex:none;width:22px;height:22px;min-height:0;accent-color:var(--zg-action)}
.list{margin-bottom:12px}.list .money{white-space:nowrap}
.ends{display:flex;flex-wrap:wrap;justify-content:space-between;gap:0 12px}.ends>b{flex:1 1 7em}.ends>.money{margin-left:auto}`;

const app = fileURLToPath(new URL('../../dist/app/index.html', import.meta.url));
/** The built app names its styles anew with each build. */
function appStyles(): string {
  const name = existsSync(app) && /styles-[\w-]+\.css/.exec(readFileSync(app, 'utf8'))?.[0];
  return name ? `<link rel="stylesheet" href="/${name}">` : '';
}

const standings = [...ORDER_STATUSES, ...PAYMENT_STATUSES].map(status => (orders as Words)[status]);
/** A change of an order is called as in the app. */
const changes = Object.entries(orders as Words)
  .filter(([key]) => key.startsWith('change-'))
  .map(([, [english, ...others]]) => [
    `New: ${english}`,
    others.map((name, i) => PARTNER_WORDS['New: {name}'][i].replace('{name}', name ?? english)),
  ]);
/** Partners have texts of their own; what the services refuse, and how an order stands, they say as the app does. */
const WORDS: Record<string, readonly (string | undefined)[]> = {
  ...Object.fromEntries(Object.entries({ ...refusals, ...refusalsOfMoney }).map(([english, [, ...others]]) => [english, others])),
  ...Object.fromEntries(standings.map(([english, ...others]) => [english, others])),
  ...Object.fromEntries(changes),
  // The papers and ways of a shipment keep the names that the app's lists give them.
  ...Object.fromEntries(Object.entries(trade as Words).map(([, [english, ...others]]) => [english, others])),
  ...PARTNER_WORDS,
};

/** Data inside a script. */
export const json = (value: unknown): string => JSON.stringify(value ?? null).replaceAll('<', '\\u003c');

/** A small page of a partner: what it is about, and the buttons that matter to the app around it. */
export function partnerPage({ title, body = '', script = '' }: PartnerPage): Answer {
  return html(`<!doctype html><html lang="en" class="hydrated"><head><meta charset="utf-8"><title>${title}</title>
<link rel="icon" href="data:,"><meta name="viewport" content="width=device-width,initial-scale=1">${appStyles()}<style>${STYLE}</style></head><body>
<h1>${title}</h1>${body}<div id="buttons"></div><script>
const query = new URLSearchParams(location.search);
const language = (query.get('lang') ?? navigator.language).slice(0, 2);
const words = ${json(WORDS)};
const column = ${json(TRANSLATED)}.indexOf(language);
const fill = (text, values) => text.replace(/\\{(\\w+)\\}/g, (whole, name) => values[name] ?? whole);
// Some texts arrive with their values in them.
const patterns = Object.entries(words).flatMap(([english, texts]) => english.includes('{')
  ? [[new RegExp('^' + english.replace(/[.?]/g, '\\\\$&').replace(/\\{(\\w+)\\}/g, '(?<$1>.+)') + '$'), texts]] : []);
const t = (text, values) => {
  if (column < 0 || !text) return fill(text ?? '', values ?? {});
  if (words[text]) return fill(words[text][column], values ?? {});
  for (const [english, texts] of values ? [] : patterns) {
    const found = english.exec(text);
    if (found) return fill(texts[column], found.groups);
  }
  return fill(text, values ?? {});
};
document.documentElement.lang = language;
document.title = t(document.title);
// Whatever the page says, now or later, it says in this language.
const speak = node => {
  if (node.tagName === 'SCRIPT') return;
  if (!node.data) return node.childNodes.forEach(speak);
  const text = node.data.trim();
  const said = t(text);
  if (said !== text) node.data = node.data.replace(text, () => said);
};
if (column >= 0) {
  speak(document.body);
  new MutationObserver(changes => changes.forEach(({ target, addedNodes }) => (target.data ? speak(target) : addedNodes.forEach(speak))))
    .observe(document.body, { subtree: true, childList: true, characterData: true });
}
// The app's page around it has its title already.
if (parent !== window && query.has('localStorageData')) document.body.className = 'framed';
</script><script type="module">
let person = {};
try { person = JSON.parse(query.get('localStorageData') ?? '{}'); } catch { /* opened without anybody */ }
const token = query.get('accessToken');
// Addresses to go back to come from whoever opened the page: only those of web pages are followed.
const webAddress = address => (/^https?:\\/\\//i.test(address ?? '') ? address : undefined);
const app = webAddress(query.get('parentUrl') ?? location.ancestorOrigins?.[0]);
const tell = message => parent !== window && app && parent.postMessage(message, app);
const call = (path, body) => fetch(path, {
  method: 'POST',
  headers: {
    authorization: 'Bearer ' + token,
    'x-realm-identifier': person.realm_identifier ?? '',
    'idempotency-key': String(Math.random()),
    'content-type': 'application/json',
  },
  body: JSON.stringify(body),
});
const element = (tag, text, className) => {
  const made = document.createElement(tag);
  if (text !== undefined) made.textContent = t(text);
  if (className) made.className = className;
  return made;
};
// A second tap waits for what the first one has begun.
const button = (label, action, quiet) => {
  const made = element('button', label, quiet && 'quiet');
  made.onclick = async () => {
    made.disabled = true;
    await Promise.resolve(action()).finally(() => (made.disabled = false));
  };
  document.getElementById('buttons').append(made);
};
/**
 * What a page can't begin without: its place shows grey lines until then. While the connection drops, or brings nothing for
 * half a minute, it offers another try.
 */
const begin = async ask => {
  const coming = element('div', undefined, 'grow');
  for (const width of [94, 88, 62, 94, 88, 62]) coming.append(Object.assign(element('i', undefined, 'sk'), { style: 'width:' + width + '%' }));
  for (;;) {
    document.getElementById('buttons').before(coming);
    const silence = new Promise(over => setTimeout(over, 30_000));
    const answer = await Promise.race([ask(), silence]).catch(() => null);
    coming.remove();
    if (answer) return answer;
    const lost = element('div');
    const again = element('button', 'Try again');
    lost.append(element('p', 'The connection dropped. Please try again.', 'wrong'), again);
    document.getElementById('buttons').before(lost);
    await new Promise(tapped => (again.onclick = tapped));
    lost.remove();
  }
};
const file = (text, name) => new File([text], name, { type: 'text/plain' });
${script}
</script></body></html>`);
}

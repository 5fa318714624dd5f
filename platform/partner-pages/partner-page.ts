import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { type Call, type Handler, html, languageOf, open } from '../area';
import { APP } from '../files';
import { type PageKit, pageKit } from './page-kit';
import { type PartnerText, type Speak, speaker, wordsFor } from './partner-words';

interface PartnerPage<Data> {
  title: PartnerText;
  /** Markup of our own, never a text from outside. */
  body?: (t: Speak) => string;
  /** What the script is given, and the title may name. */
  data?: (call: Omit<Call, 'caller'>) => Data;
  /** Runs last, in the page. It is sent as its own source, and so uses nothing from outside itself. */
  script?: (kit: PageKit, data: Data) => unknown;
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

const app = join(APP, 'index.html');
/** The built app names its styles anew with each build. */
function appStyles(): string {
  const name = existsSync(app) && /styles[\w-]*\.css/.exec(readFileSync(app, 'utf8'))?.[0];
  return name ? `<link rel="stylesheet" href="/${name}">` : '';
}

const escaped = (text: string): string => text.replace(/[&<>"]/g, c => `&#${c.charCodeAt(0)};`);
/** Data inside a script. */
const json = (value: unknown): string => JSON.stringify(value ?? null).replaceAll('<', '\\u003c');

/** A small page of a partner, in the language in which it is asked for. */
export const partnerPage = <Data extends object>({ title, body, data, script = () => undefined }: PartnerPage<Data>): Handler =>
  open(call => {
    const [words, given] = [wordsFor(call), data?.(call)];
    const t = speaker(words);
    const name = escaped(t(title, given));
    return html(`<!doctype html><html lang="${languageOf(call)}" class="hydrated"><head><meta charset="utf-8"><title>${name}</title>
<link rel="icon" href="data:,"><meta name="viewport" content="width=device-width,initial-scale=1">${appStyles()}<style>${STYLE}</style></head><body>
<h1>${name}</h1>${body?.(t) ?? ''}<p class="wrong" role="alert"></p><div id="buttons"></div><script>
// The app's page around it has its title already.
if (parent !== window && location.search.includes('localStorageData')) document.body.className = 'framed';
</script><script type="module">
// Some compilers name the functions that they have read.
const __name = made => made;
await (${String(script)})((${String(pageKit)})((${String(speaker)})(${json(words)})), ${json(given)});
</script></body></html>`);
  });

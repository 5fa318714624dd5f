import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { type Call, type Handler, html, languageOf, allowGuests } from '../endpoint';
import { APP } from '../files';
import { type PageKit, pageKit } from './page-kit';
import { type PartnerText, type Translator, createTranslator, wordsFor } from './partner-words';

interface PartnerPageOptions<Data> {
  title: PartnerText;
  /** Markup written here, never a text from outside. */
  body?: (t: Translator) => string;
  /** The data for the script, and for placeholders in the title. */
  data?: (call: Omit<Call, 'caller'>) => Data;
  /** Runs last, in the page, which gets it as source code, so it can't use anything from outside. */
  script?: (kit: PageKit, data: Data) => unknown;
}

/** Partner pages use the app's styles. These rules are for markup without classes, and for a page that scrolls by itself. */
const STYLE = `
html body{display:block;position:static;width:auto;height:auto;max-height:none;min-height:0;overflow:visible;padding:16px 16px 24px;transform:none;background:var(--zg-page);color:var(--zg-ink);font:var(--zg-t-m)}
html{overflow:auto}.framed>h1{display:none}h1{margin:0 0 8px}h2{margin:20px 0 4px}p{margin:0 0 12px;color:var(--zg-ink-2)}
label{display:block;font:600 14px/20px var(--zg-font);margin:16px 0 6px}
input{width:100%;min-height:52px;border:1px solid var(--zg-line-field);border-radius:var(--zg-r-m);padding:0 12px}input[type=file]{padding-top:13px}
input:focus{outline:2px solid var(--zg-action);outline-offset:-1px}
button:not([class]),button.quiet{display:block;width:100%;min-height:48px;margin-top:12px;padding:10px 20px;border-radius:var(--zg-r-m);background:var(--zg-action);color:#fff;font:700 16px/24px var(--zg-font);text-align:center}
button.quiet{background:none;color:var(--zg-ink);box-shadow:inset 0 0 0 1px var(--zg-line-field)}
button:disabled{background:var(--zg-line)!important;color:var(--zg-ink-2)!important}.error-line{color:var(--zg-bad)}.error-line:empty{display:none}[hidden]{display:none!important}
ul:not([class]){margin-bottom:12px}ul:not([class]) li{padding:10px 0;border-bottom:var(--zg-hair)}li>span:only-of-type:has(+b){display:block;font:var(--zg-t-xs);color:var(--zg-ink-2)}li>b{font-weight:600}
.tick{display:flex;gap:12px;align-items:flex-start;font:var(--zg-t-m)}input[type=checkbox]{flex:none;width:22px;height:22px;min-height:0;accent-color:var(--zg-action)}
.list{margin-bottom:12px}.list .money{white-space:nowrap}
.ends{display:flex;flex-wrap:wrap;justify-content:space-between;gap:0 12px}.ends>b{flex:1 1 7em}.ends>.money{margin-left:auto}`;

const appIndex = join(APP, 'index.html');
/** The name of the app's stylesheet changes with each build. */
function appStyles(): string {
  const name = existsSync(appIndex) && /styles[\w-]*\.css/.exec(readFileSync(appIndex, 'utf8'))?.[0];
  return name ? `<link rel="stylesheet" href="/${name}">` : '';
}

const escapeHtml = (text: string): string => text.replace(/[&<>"]/g, c => `&#${c.charCodeAt(0)};`);
/** JSON that is safe inside a `<script>`. */
const scriptJson = (value: unknown): string => JSON.stringify(value ?? null).replaceAll('<', '\\u003c');

/** A small page of a partner, in the language of the request. */
export const partnerPage = <Data extends object>({ title, body, data, script = () => undefined }: PartnerPageOptions<Data>): Handler =>
  allowGuests(call => {
    const words = wordsFor(call);
    const values = data?.(call);
    const t = createTranslator(words);
    const name = escapeHtml(t(title, values));
    return html(`<!doctype html><html lang="${languageOf(call)}" class="hydrated"><head><meta charset="utf-8"><title>${name}</title>
<link rel="icon" href="data:,"><meta name="viewport" content="width=device-width,initial-scale=1">${appStyles()}<style>${STYLE}</style></head><body>
<h1>${name}</h1>${body?.(t) ?? ''}<p class="error-line" role="alert"></p><div id="buttons"></div><script>
// In a frame, the app's page shows the title already.
if (parent !== window && location.search.includes('localStorageData')) document.body.className = 'framed';
</script><script type="module">
// Some compilers wrap functions in calls of a helper with this name, which a page doesn't have.
const __name = made => made;
await (${String(script)})((${String(pageKit)})((${String(createTranslator)})(${scriptJson(words)})), ${scriptJson(values)});
</script></body></html>`);
  });

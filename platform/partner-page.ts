import { type Answer, html } from './area';

export interface PartnerButton {
  label: string;
  /** What the page tells the app that frames it. */
  message: Record<string, unknown>;
  quiet?: boolean;
}

interface PartnerPage {
  title: string;
  /** Markup of our own, never a text from outside. */
  body?: string;
  buttons?: PartnerButton[];
  /**
   * Runs last. `tell(message)` reaches the app, `person` is who the app says is signed in, `token` the session,
   * `button(label, action, quiet)` adds a button, and `file(text, name)` makes a file to hand over.
   */
  script?: string;
}

const STYLE = `
*{box-sizing:border-box}body{margin:0;padding:20px 16px;font:500 15px/22px system-ui,sans-serif;color:#14201A;background:#fff}
h1{font:700 22px/28px system-ui,sans-serif;margin:0 0 8px}p{margin:0 0 12px;color:#4E5B53}h2{font-size:17px;margin:20px 0 8px}
ul{list-style:none;margin:0 0 16px;padding:0}li{border-bottom:1px solid #DCE3DA;padding:12px 0}li b,li span{display:block}li span{font-size:13px;color:#4E5B53}
label{display:block;font-size:13px;font-weight:600;margin:12px 0 6px}input{width:100%;height:52px;border:1px solid #7C8A81;border-radius:8px;padding:0 12px;font:inherit}
button{display:block;width:100%;min-height:48px;margin-top:12px;border:0;border-radius:8px;background:#2F6420;color:#fff;font:700 15px/22px system-ui,sans-serif}
button.quiet{background:#fff;color:#14201A;border:1px solid #7C8A81}button:disabled{opacity:.5}.wrong{color:#B3261E}`;

/** Data for a script, which no text inside can end. */
const json = (value: unknown): string => JSON.stringify(value ?? null).replaceAll('<', '\\u003c');

/** A small page of a partner: what it is about, and the buttons that matter to the app around it. */
export function partnerPage({ title, body = '', buttons = [], script = '' }: PartnerPage): Answer {
  return html(`<!doctype html><html lang="en"><head><meta charset="utf-8"><title>${title}</title>
<link rel="icon" href="data:,"><meta name="viewport" content="width=device-width,initial-scale=1"><style>${STYLE}</style></head><body>
<h1>${title}</h1>${body}<div id="buttons"></div><script type="module">
const query = new URLSearchParams(location.search);
let person = {};
try { person = JSON.parse(query.get('localStorageData') ?? '{}'); } catch { /* opened without anybody */ }
const token = query.get('accessToken');
const app = query.get('parentUrl') ?? location.ancestorOrigins?.[0];
const tell = message => parent !== window && app && parent.postMessage(message, app);
const call = (path, body) => fetch(path, {
  method: 'POST',
  headers: { authorization: 'Bearer ' + token, 'x-realm-identifier': person.realm_identifier ?? '', 'content-type': 'application/json' },
  body: JSON.stringify(body),
});
const button = (label, action, quiet) =>
  document.getElementById('buttons').append(
    Object.assign(document.createElement('button'), { textContent: label, className: quiet ? 'quiet' : '', onclick: action }),
  );
const file = (text, name) => new File([text], name, { type: 'text/plain' });
for (const { label, message, quiet } of ${json(buttons)}) button(label, () => tell(message), quiet);
${script}
</script></body></html>`);
}

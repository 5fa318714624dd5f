import type { PartnerText, Speak } from './partner-words';

interface Person {
  organizationName?: string;
  realm_identifier?: string;
  /** The loan's page names them here. */
  accessToken?: string;
  realm?: string;
  loanId?: number;
  /** What the trades are opened for: "kam" is the chat with the account manager. */
  type?: 'kam' | 'loan' | 'trade';
  chatRedirection?: { roomId?: string; kamDetails?: { first_name?: { description: string }[] } };
  isLoanOrderApproval?: boolean;
}

/** What partners' pages have in common. It runs in them, sent as its own source, and so uses nothing from outside itself. */
export function pageKit(t: Speak) {
  const query = new URLSearchParams(location.search);
  let person: Person = {};
  try {
    person = JSON.parse(query.get('localStorageData') ?? '{}') as Person;
  } catch {
    // Opened without anybody.
  }
  // Addresses to go back to come from whoever opened the page: only those of web pages are followed.
  const webAddress = (address?: string | null) => (address && /^https?:\/\//i.test(address) ? address : undefined);
  const session = {
    token: query.get('accessToken') ?? person.accessToken,
    realm: person.realm_identifier ?? person.realm,
    app: webAddress(query.get('parentUrl') ?? location.ancestorOrigins?.[0]),
  };
  const tell = (message: object) => {
    if (parent !== window && session.app) parent.postMessage(message, session.app);
  };

  const part = (id: string) => document.getElementById(id)!;
  const element = (tag: string, text = '', className = '') =>
    Object.assign(document.createElement(tag), { textContent: text }, className && { className });
  /** Says what went wrong. */
  const say = (text = '') => {
    const place = document.querySelector('.wrong')!;
    place.textContent = text;
    place.scrollIntoView({ block: 'nearest' });
  };
  /** A second tap waits for what the first one has begun. */
  const button = (label: PartnerText, action: () => unknown, isQuiet = false) => {
    const made = document.createElement('button');
    Object.assign(made, { textContent: t(label) }, isQuiet && { className: 'quiet' });
    made.onclick = async () => {
      made.disabled = true;
      await Promise.resolve(action()).finally(() => (made.disabled = false));
    };
    part('buttons').append(made);
    return made;
  };

  /** Answers nothing once the connection drops. */
  const call = (path: string, body?: object) =>
    fetch(path, {
      method: body ? 'POST' : 'GET',
      headers: {
        authorization: `Bearer ${session.token}`,
        'x-realm-identifier': session.realm ?? '',
        'idempotency-key': String(Math.random()),
        'accept-language': document.documentElement.lang,
        ...(!(body instanceof FormData) && { 'content-type': 'application/json' }),
      },
      body: body instanceof FormData ? body : JSON.stringify(body),
    }).catch(() => undefined);
  /** What was answered; if it was refused, or never came, the page says so. */
  const read = async (answer?: Response) => {
    const said = await answer?.json().catch(() => undefined);
    say(answer?.ok ? '' : t(said?.message ?? 'The connection dropped. Please try again.'));
    return answer?.ok ? (said ?? {}) : undefined;
  };
  const ask = async (path: string, body?: object) => read(await call(path, body));
  /** Asks for what a page can't begin without: its place shows grey lines until then, for half a minute at most. */
  const begin = async (path: string, body?: object) => {
    const coming = element('div', '', 'grow');
    for (const width of [94, 88, 62, 94, 88, 62]) coming.append(Object.assign(element('i', '', 'sk'), { style: `width:${width}%` }));
    for (;;) {
      part('buttons').before(coming);
      const silence = new Promise<undefined>(over => setTimeout(over, 30_000));
      const answer = await Promise.race([call(path, body), silence]);
      coming.remove();
      const said = await read(answer);
      if (answer) return said;
      const again = button('Try again', () => undefined);
      await new Promise(tapped => (again.onclick = tapped));
      again.remove();
      say();
    }
  };
  /** The app names a file after the second half of its type. */
  const file = (text: string, name: string) => new File([text], name, { type: 'text/txt' });

  return { t, query, person, webAddress, session, tell, part, element, say, button, call, read, ask, begin, file };
}
export type PageKit = ReturnType<typeof pageKit>;

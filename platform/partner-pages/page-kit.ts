import type { PartnerText, Translator } from './partner-words';

interface AppData {
  organizationName?: string;
  realm_identifier?: string;
  /** The page for lenders' documents gets the session in these fields. */
  accessToken?: string;
  realm?: string;
  loanId?: number;
  /** Why the list of trades was opened: "kam" is the chat with the account manager. */
  type?: 'kam' | 'loan' | 'trade';
  chatRedirection?: { roomId?: string; kamDetails?: { first_name?: { description: string }[] } };
  isLoanOrderApproval?: boolean;
}

/** The functions that partner pages share. Pages get them as source code, so they can't use anything from outside themselves. */
export function pageKit(t: Translator) {
  const query = new URLSearchParams(location.search);
  let appData: AppData = {};
  try {
    appData = JSON.parse(query.get('localStorageData') ?? '{}') as AppData;
  } catch {
    // Without readable data, nobody is signed in on this page.
  }
  // The URL to return to comes from whoever opened the page, so only web addresses are followed.
  const webAddress = (address?: string | null) => (address && /^https?:\/\//i.test(address) ? address : undefined);
  const session = {
    token: query.get('accessToken') ?? appData.accessToken,
    realm: appData.realm_identifier ?? appData.realm,
    appUrl: webAddress(query.get('parentUrl') ?? location.ancestorOrigins?.[0]),
  };
  /** Sends a message to the app that shows this page in a frame. */
  const postToApp = (message: object) => {
    if (parent !== window && session.appUrl) parent.postMessage(message, session.appUrl);
  };

  const byId = (id: string) => document.getElementById(id)!;
  const createElement = (tag: string, text = '', className = '') =>
    Object.assign(document.createElement(tag), { textContent: text }, className && { className });
  /** Shows an error, or hides it. */
  const showError = (text = '') => {
    const errorLine = document.querySelector('.error-line')!;
    errorLine.textContent = text;
    errorLine.scrollIntoView({ block: 'nearest' });
  };
  /** Adds a button that is disabled while its action runs. */
  const addButton = (label: PartnerText, action: () => unknown, isQuiet = false) => {
    const button = document.createElement('button');
    Object.assign(button, { textContent: t(label) }, isQuiet && { className: 'quiet' });
    button.onclick = async () => {
      button.disabled = true;
      await Promise.resolve(action()).finally(() => (button.disabled = false));
    };
    byId('buttons').append(button);
    return button;
  };

  /** Sends a request; returns undefined if the connection drops. */
  const fetchResponse = (path: string, body?: object) =>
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
  /** The data of a response; shows an error if the request was refused or got no response. */
  const readResponse = async (response?: Response) => {
    const data = await response?.json().catch(() => undefined);
    showError(response?.ok ? '' : t(data?.message ?? 'The connection dropped. Please try again.'));
    return response?.ok ? (data ?? {}) : undefined;
  };
  /** Sends a request and returns the data of its response, or shows the error. */
  const request = async (path: string, body?: object) => readResponse(await fetchResponse(path, body));
  /** Loads what a page can't start without. Until then grey lines are shown in its place, for half a minute at most. */
  const load = async (path: string, body?: object) => {
    const skeleton = createElement('div', '', 'grow');
    for (const width of [94, 88, 62, 94, 88, 62])
      skeleton.append(Object.assign(createElement('i', '', 'sk'), { style: `width:${width}%` }));
    for (;;) {
      byId('buttons').before(skeleton);
      const timeout = new Promise<undefined>(resolve => setTimeout(resolve, 30_000));
      const response = await Promise.race([fetchResponse(path, body), timeout]);
      skeleton.remove();
      const data = await readResponse(response);
      if (response) return data;
      const retryButton = addButton('Try again', () => undefined);
      await new Promise(resolve => (retryButton.onclick = resolve));
      retryButton.remove();
      showError();
    }
  };
  /** The app takes a file's extension from the second half of its type. */
  const textFile = (text: string, name: string) => new File([text], name, { type: `text/${name.split('.').pop()}` });

  return {
    t,
    query,
    appData,
    webAddress,
    session,
    postToApp,
    byId,
    createElement,
    showError,
    addButton,
    fetchResponse,
    readResponse,
    request,
    load,
    textFile,
  };
}
export type PageKit = ReturnType<typeof pageKit>;

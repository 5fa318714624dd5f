import { partnerPage } from '../partner-pages/partner-page';

export interface DocumentToSign {
  title: string;
  about: string;
  isDone: boolean;
  isExpired: boolean;
  language: string;
}

/**
 * The page where the borrower signs. The document's id is in the path, or behind the "#", where only the page can read it. The page returns
 * to the URL that the app passed, with the result.
 */
export const signingPage = partnerPage({
  title: 'Sign with a code',
  body: () => '<p id="title"></p><p id="about"></p>',
  // An agreement's id begins with DID, a mandate's with ENA.
  script: async ({ t, webAddress, byId, showError, addButton, request, load }) => {
    const [path, parameters] = location.hash ? location.hash.split('?') : [location.pathname, location.search];
    const id = path.split('/').find(segment => /^(DID|ENA)[\d.a-f]+$/.test(segment));
    if (!id) return showError(t('This document does not exist.'));
    const address = `/partner/signatures/${id}`;
    // Without an outcome, this only reads.
    const paper: DocumentToSign | undefined = await load(address, {});
    if (!paper) return;
    // Only this response tells the signer's language.
    const pageUrl = new URL(location.href);
    if (!pageUrl.searchParams.has('lang')) {
      pageUrl.searchParams.set('lang', paper.language);
      return location.replace(pageUrl);
    }
    byId('title').textContent = paper.title;
    byId('about').textContent = paper.about;

    const returnUrl = webAddress(new URLSearchParams(parameters).get('redirect_url'));
    const returnToApp = (status: string, message: string) => {
      if (!returnUrl) return showError(t('You can go back to the app now.'));
      const url = new URL(returnUrl);
      for (const [key, value] of Object.entries({ digio_doc_id: id, status, message })) url.searchParams.set(key, value);
      location.replace(url);
    };
    if (paper.isDone) return void addButton('Signed already. Back to the app', () => returnToApp('success', 'Signed already'));
    if (paper.isExpired) {
      showError(t('This link no longer works. Please ask for a new one in the app.'));
      return void addButton('Back to the app', () => returnToApp('failure', 'The link has expired'));
    }
    const finish = async (outcome: string, message: string) => {
      if (await request(address, { outcome })) returnToApp(outcome, message);
    };
    addButton('Sign', () => finish('success', 'Signed'));
    addButton('Let it fail', () => finish('failure', 'The code was wrong too often'), true);
    addButton('cancel', () => finish('cancel', 'Cancelled by the user'), true);
  },
});

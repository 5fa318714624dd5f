import { partnerPage } from '../partner-pages/partner-page';

export interface ToSign {
  title: string;
  about: string;
  isDone: boolean;
  isExpired: boolean;
  language: string;
}

/**
 * Where the borrower signs. The document stands in the path, or behind the "#" where only the page can read it. It leads
 * back to the address that the app has named, and says how it went.
 */
export const signingPage = partnerPage({
  title: 'Sign with a code',
  body: () => '<p id="what"></p><p id="about"></p>',
  script: async ({ t, webAddress, part, say, button, ask, begin }) => {
    const [path, behind] = location.hash ? location.hash.split('?') : [location.pathname, location.search];
    const id = path.split('/').find(part => /^(DID|ENA)[\d.a-f]+$/.test(part));
    if (!id) return say(t('This document does not exist.'));
    const address = `/partner/signatures/${id}`;
    const paper: ToSign | undefined = await begin(address, {});
    if (!paper) return;
    // The partner knows the signer's language only now.
    const here = new URL(location.href);
    if (!here.searchParams.has('lang')) {
      here.searchParams.set('lang', paper.language);
      return location.replace(here);
    }
    part('what').textContent = paper.title;
    part('about').textContent = paper.about;

    const back = webAddress(new URLSearchParams(behind).get('redirect_url'));
    const leave = (status: string, message: string) => {
      if (!back) return say(t('You can go back to the app now.'));
      const to = new URL(back);
      for (const [key, value] of Object.entries({ digio_doc_id: id, status, message })) to.searchParams.set(key, value);
      location.replace(to);
    };
    if (paper.isDone) return void button('Signed already. Back to the app', () => leave('success', 'Signed already'));
    if (paper.isExpired) {
      say(t('This link no longer works. Please ask for a new one in the app.'));
      return void button('Back to the app', () => leave('failure', 'The link has expired'));
    }
    const end = async (outcome: string, message: string) => {
      if (await ask(address, { outcome })) leave(outcome, message);
    };
    button('Sign', () => end('success', 'Signed'));
    button('Let it fail', () => end('failure', 'The code was wrong too often'), true);
    button('cancel', () => end('cancel', 'Cancelled by the user'), true);
  },
});

import { partnerPage } from './partner-page';

/** This form learns who applies from a message, so its buttons come after it. */
export const fundingPage = partnerPage({
  title: 'Apply for funding',
  body: t => `<p id="who">${t('Waiting for the app')}</p>`,
  script: ({ t, session, tell, part, button, ask }) =>
    addEventListener('message', ({ origin, data }) => {
      if (!data?.token || origin !== data.data?.parentUrl || document.querySelector('button')) return;
      Object.assign(session, { token: data.token, realm: data.data.realmIdentifier, app: origin });
      part('who').textContent = t('Your business data are filled in. Check them and send the application.');
      const end = async (isSent: boolean, message: object) => {
        if (await ask('/partner/funding', { isSent })) tell({ close: true, ...message });
      };
      button('Send application', () => end(true, { isSubmit: true }));
      button('Finish later', () => end(false, { render_URL: '/tabs/home' }), true);
    }),
});

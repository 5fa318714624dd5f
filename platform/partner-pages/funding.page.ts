import { partnerPage } from './partner-page';

/** The app sends the applicant's data in a message, so the buttons appear once it has arrived. */
export const fundingPage = partnerPage({
  title: 'Apply for funding',
  body: t => `<p id="message">${t('Waiting for the app')}</p>`,
  script: ({ t, session, postToApp, byId, addButton, request }) =>
    addEventListener('message', ({ origin, data }) => {
      if (!data?.token || origin !== data.data?.parentUrl || document.querySelector('button')) return;
      Object.assign(session, { token: data.token, realm: data.data.realmIdentifier, app: origin });
      byId('message').textContent = t('Your business data are filled in. Check them and send the application.');
      const closeWith = async (isSent: boolean, message: object) => {
        if (await request('/partner/funding', { isSent })) postToApp({ close: true, ...message });
      };
      addButton('Send application', () => closeWith(true, { isSubmit: true }));
      addButton('Finish later', () => closeWith(false, { render_URL: '/tabs/home' }), true);
    }),
});

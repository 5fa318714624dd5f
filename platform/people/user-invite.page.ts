import { partnerPage } from '../partner-pages/partner-page';

/** The page on which a business invites somebody to join it. The app shows it in a frame. */
export const userInvitePage = partnerPage({
  title: 'Invite somebody',
  body: t => `<form><p id="about"></p>
<label for="name">${t('name')}</label><input id="name" name="name" required autocomplete="off">
<label for="email">${t('email')}</label><input id="email" name="email" type="email" required autocomplete="off">
<p class="error-line" role="alert"></p><button>${t('Send invitation')}</button></form>`,
  script: ({ t, appData, postToApp, byId, request }) => {
    byId('about').textContent = t(
      'Only for people who work for {name}. After logging in with this address they see its orders and bank accounts, and trade in its name.',
      { name: appData.organizationName ?? t('your business') },
    );
    const form = document.querySelector('form')!;
    form.onsubmit = async event => {
      event.preventDefault();
      const button = form.querySelector('button')!;
      button.disabled = true;
      if (await request('/partner/transactions/user-invite', Object.fromEntries(new FormData(form)))) postToApp({ close: true });
      button.disabled = false;
    };
  },
});

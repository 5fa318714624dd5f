import { partnerPage } from '../partner-pages/partner-page';

/** Where a business hands in its bank statement. It returns to the address that the app has named. */
export const bankStatementPage = partnerPage({
  title: 'Your bank statement',
  body: t => `<p>${t('The last six months of your main account.')}</p>`,
  script: ({ query, webAddress, button, ask }) => {
    const send = async (status: string) => {
      const back = webAddress(query.get('back'));
      if ((await ask(location.pathname, { status })) && back) location.href = back;
    };
    button('Send the statement', () => send('ACCEPTED'));
    button('Send something unreadable', () => send('REJECTED'), true);
  },
});

import { partnerPage } from '../partner-pages/partner-page';

/** The page where a business sends its bank statement. It returns to the URL that the app passed. */
export const bankStatementPage = partnerPage({
  title: 'Your bank statement',
  body: t => `<p>${t('The last six months of your main account.')}</p>`,
  script: ({ query, webAddress, addButton, request }) => {
    const send = async (status: string) => {
      const returnUrl = webAddress(query.get('back'));
      if ((await request(location.pathname, { status })) && returnUrl) location.href = returnUrl;
    };
    addButton('Send the statement', () => send('ACCEPTED'));
    addButton('Send something unreadable', () => send('REJECTED'), true);
  },
});

import { partnerPage } from '../partner-pages/partner-page';
import { unsealed } from '../sealed';
import { lenderPapers } from './lender-papers';

export const videoCallPage = partnerPage({
  title: 'Video call with your lender',
  body: t => `<p id="message">${t('Keep your PAN card at hand.')}</p>`,
  data: ({ params }) => lenderPapers.need(unsealed(params['paper'])),
  script: ({ t, byId, addButton, request }) =>
    addButton('Finish the call', async () => {
      if (await request(location.pathname, {})) byId('message').textContent = t('Thank you. You can go back to the app now.');
    }),
});

export interface AskedPaper {
  id: string;
  name: string;
  isToDo: boolean;
}

/** The app shows this page in a frame, and passes it the session and the loan. */
export const lenderPapersPage = partnerPage({
  title: 'papers-for-your-lender',
  body: () => '<ul id="papers"></ul>',
  script: async ({ t, appData, postToApp, byId, createElement, addButton, request, load }) => {
    const address = `/partner/loan-sdk/${appData.loanId}`;
    const show = (papers?: AskedPaper[]) =>
      papers &&
      byId('papers').replaceChildren(
        ...papers.map(({ id, name, isToDo }) => {
          const [row, label, field] = [createElement('li'), createElement('label', name), document.createElement('input')];
          field.type = 'file';
          field.onchange = async () => {
            const form = new FormData();
            form.append('paper', id);
            form.append('file', field.files![0]);
            show(await request(address, form));
          };
          if (isToDo) label.append(field);
          row.append(label, createElement('span', t(isToDo ? 'paper-to-do' : 'paper-handed-in')));
          return row;
        }),
      );
    addButton('Back to the app', () => postToApp({ type: 'CHAT_SDK_BACK_BUTTON_CLICKED' }));
    show(await load(address));
  },
});

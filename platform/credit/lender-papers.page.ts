import { partnerPage } from '../partner-pages/partner-page';
import { unsealed } from '../sealed';
import { lenderPapers } from './lender-papers';

export const videoCallPage = partnerPage({
  title: 'Video call with your lender',
  body: t => `<p id="what">${t('Keep your PAN card at hand.')}</p>`,
  data: ({ params }) => lenderPapers.need(unsealed(params['paper'])),
  script: ({ t, part, button, ask }) =>
    button('Finish the call', async () => {
      if (await ask(location.pathname, {})) part('what').textContent = t('Thank you. You can go back to the app now.');
    }),
});

export interface AskedPaper {
  id: string;
  name: string;
  isToDo: boolean;
}

/** Framed by the app, which hands over the session and the loan. */
export const lenderPapersPage = partnerPage({
  title: 'papers-for-your-lender',
  body: () => '<ul id="papers"></ul>',
  script: async ({ t, person, tell, part, element, button, ask, begin }) => {
    const address = `/partner/loan-sdk/${person.loanId}`;
    const show = (papers?: AskedPaper[]) =>
      papers &&
      part('papers').replaceChildren(
        ...papers.map(({ id, name, isToDo }) => {
          const [row, label, field] = [element('li'), element('label', name), document.createElement('input')];
          field.type = 'file';
          field.onchange = async () => {
            const form = new FormData();
            form.append('paper', id);
            form.append('file', field.files![0]);
            show(await ask(address, form));
          };
          if (isToDo) label.append(field);
          row.append(label, element('span', t(isToDo ? 'paper-to-do' : 'paper-handed-in')));
          return row;
        }),
      );
    button('Back to the app', () => tell({ type: 'CHAT_SDK_BACK_BUTTON_CLICKED' }));
    show(await begin(address));
  },
});

import { partnerPage } from '../partner-pages/partner-page';
import { unsealed } from '../sealed';
import { directors } from './directors';

/** A director outside India opens this page from an e-mail or from the app, and comes back by themselves. */
export const identityCheckPage = partnerPage({
  title: 'Identity check',
  body: () => '<p id="who"></p>',
  data: ({ params }) => {
    const { firstName, lastName } = directors.need(unsealed(params['director']));
    return { name: `${firstName} ${lastName}` };
  },
  script: ({ t, part, button, ask }, { name }) => {
    part('who').textContent = t('{name}, show your passport and your face.', { name });
    const end = async (status: string, says: string) => {
      if (!(await ask(location.pathname, { status }))) return;
      part('who').textContent = says;
      part('buttons').remove();
    };
    button('Pass', () => end('Approved', t('Thank you. You can go back to the app now.')));
    button('Fail', () => end('Declined', t('We could not recognise you. You can go back to the app now.')), true);
  },
});

import { partnerPage } from '../partner-pages/partner-page';
import { unsealed } from '../sealed';
import { directors } from './directors';

/** The identity check of a director outside India. It doesn't lead back to the app. */
export const identityCheckPage = partnerPage({
  title: 'Identity check',
  body: () => '<p id="message"></p>',
  data: ({ params }) => {
    const { firstName, lastName } = directors.need(unsealed(params['director']));
    return { name: `${firstName} ${lastName}` };
  },
  script: ({ t, byId, addButton, request }, { name }) => {
    byId('message').textContent = t('{name}, show your passport and your face.', { name });
    const finish = async (status: string, text: string) => {
      if (!(await request(location.pathname, { status }))) return;
      byId('message').textContent = text;
      byId('buttons').remove();
    };
    addButton('Pass', () => finish('Approved', t('Thank you. You can go back to the app now.')));
    addButton('Fail', () => finish('Declined', t('We could not recognise you. You can go back to the app now.')), true);
  },
});

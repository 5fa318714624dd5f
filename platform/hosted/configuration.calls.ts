// The settings of the services: what the app offers, in which country, and what it asks for there.

import { INDIA } from '@app/core/ids';
import { type Area, firstValue, allowGuests, partnerOrigin } from '../endpoint';
import { translatorFor } from '../partner-pages/partner-words';
import { idOf, registerKind, notFound } from '../world';
import { agreement, orderConsent } from './legal';
import { consentId, CONSENTS, legalTypeProofs } from './proofs';
import { COUNTRY_FIELDS, DISPLAY_CONFIG, FEATURES, SYSTEM_CONFIG } from './system-config';
import { PARTNER_URL } from './text';

const orNotFound = <T>(value: T | undefined): T => {
  if (value === undefined) notFound('This record does not exist');
  return value;
};
registerKind('legal-agreement', 43);
const LOGIN_PICTURES: Record<string, string> = {
  'landing-image': 'market',
  'login-image': 'lane-in-ae-sea-turmeric',
  'banner-image': 'lane-vn-in-air-cashew',
};

const configuration: Area = {
  'GET ACC/app-versions': allowGuests(({ query }) => ({
    available_version_no: firstValue(query['version']),
    is_mandatory: false,
    update_location: '',
  })),
  'GET ACC/global/default-values': () => ({ default_country_id: INDIA, default_time_zone: { _id: 'Asia/Kolkata' } }),
  'GET ACC/global/get-system-config/:key': allowGuests(call => ({
    value: JSON.parse(
      JSON.stringify(orNotFound(SYSTEM_CONFIG[call.params['key']]))
        .replaceAll(PARTNER_URL, `${partnerOrigin(call.origin)}/partner`)
        .replaceAll('{consent}', orderConsent(translatorFor(call))),
    ) as unknown,
  })),
  'GET ACC/displayConfig/kyc-doc': ({ query }) => legalTypeProofs(firstValue(query['legalType'])),
  'GET ACC/displayConfig/:key': allowGuests(({ params }) => ({ configValue: orNotFound(DISPLAY_CONFIG[params['key']]) })),
  'GET ACC/featurePermission/:key': ({ params: { key } }) => {
    if (!FEATURES.includes(key)) notFound('This record does not exist');
    // Pages read one spelling or the other.
    return { [key]: { visibilityStatus: 'Visible', vibilityStatus: 'Visible' } };
  },
  'GET ACC/country-fields/:country': ({ params }) => COUNTRY_FIELDS[params['country']] ?? [],
  'GET ACC/kyc-consents/:type': ({ params: { type } }) => ({
    data: { id: consentId(type), consentType: type, consent_text: orNotFound(CONSENTS[type]) },
  }),
  'GET NET/legal-aggrement/:country/:type': allowGuests(call => ({ _id: idOf('legal-agreement', 1), ...agreement(translatorFor(call)) })),
  'GET NET/global/image-url/:key': allowGuests(({ params, origin }) => ({
    location: `${origin}/dam/media/${orNotFound(LOGIN_PICTURES[params['key']])}.svg`,
  })),
};
export default configuration;

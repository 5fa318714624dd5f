import { INDIA } from '@app/core/ids';
import { type Area, one, open, partnerOrigin } from '../area';
import { speakTo } from '../partner-pages/partner-words';
import { idOf, kind, notFound } from '../world';
import { agreement, orderConsent } from './legal';
import { CONSENTS, legalTypeProofs } from './proofs';
import { COUNTRY_FIELDS, DISPLAY_CONFIG, FEATURES, SYSTEM_CONFIG } from './system-config';

const known = <T>(value: T | undefined): T => {
  if (value === undefined) notFound('This record does not exist');
  return value;
};
kind('legal-agreement', 43);
kind('consent-text', 44);
const LOGIN_PICTURES: Record<string, string> = {
  'landing-image': 'market',
  'login-image': 'lane-in-ae-sea-turmeric',
  'banner-image': 'lane-vn-in-air-cashew',
};

const configuration: Area = {
  'GET ACC/app-versions': open(({ query }) => ({ available_version_no: one(query['version']), is_mandatory: false, update_location: '' })),
  'GET ACC/global/default-values': () => ({ default_country_id: INDIA, default_time_zone: { _id: 'Asia/Kolkata' } }),
  'GET ACC/global/get-system-config/:key': open(call => ({
    value: JSON.parse(
      JSON.stringify(known(SYSTEM_CONFIG[call.params['key']]))
        .replaceAll('{partner}', `${partnerOrigin(call.origin)}/partner`)
        .replaceAll('{consent}', orderConsent(speakTo(call))),
    ) as unknown,
  })),
  'GET ACC/displayConfig/kyc-doc': ({ query }) => legalTypeProofs(one(query['legalType'])),
  'GET ACC/displayConfig/:key': open(({ params }) => ({ configValue: known(DISPLAY_CONFIG[params['key']]) })),
  'GET ACC/featurePermission/:key': ({ params: { key } }) => {
    const visible = known(FEATURES.find(f => f === key)) && 'Visible';
    // Pages read one spelling or the other.
    return { [key]: { visibilityStatus: visible, vibilityStatus: visible } };
  },
  'GET ACC/country-fields/:country': ({ params }) => COUNTRY_FIELDS[params['country']] ?? [],
  'GET ACC/kyc-consents/:type': ({ params }) => {
    const type = params['type'];
    return {
      data: { id: idOf('consent-text', Object.keys(CONSENTS).indexOf(type) + 1), consentType: type, consent_text: known(CONSENTS[type]) },
    };
  },
  'GET NET/legal-aggrement/:country/:type': open(call => ({ _id: idOf('legal-agreement', 1), ...agreement(speakTo(call)) })),
  'GET NET/global/image-url/:key': open(({ params, origin }) => ({
    location: `${origin}/dam/media/${known(LOGIN_PICTURES[params['key']])}.svg`,
  })),
};
export default configuration;

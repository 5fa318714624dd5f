import { currencyOf } from '../lists/currencies';
import { cityOf, countryOf } from '../lists/places';
import { CLAIMANT_PHONE, phoneOf, realmOf, userIdOf } from '../people/people.seed';
import { COMPANIES, UNCLAIMED } from './companies';
import { organizations } from './organizations';

const CURRENCIES: Record<string, string> = { IN: 'INR', AE: 'AED', MY: 'MYR', VN: 'VND', DE: 'EUR', SA: 'SAR' };

organizations.seed(() =>
  COMPANIES.map((company, i) => {
    const n = i + 1;
    const owner = company.people.at(0);
    const city = cityOf(company.town);
    const phone = UNCLAIMED.includes(company.name) ? CLAIMANT_PHONE : phoneOf(company.country, n);
    return {
      organization_name: company.name,
      organization_description: '',
      business_type: '',
      organization_portal_name: company.domain.split('.')[0],
      realm_identifier: realmOf(n),
      reference_id: `ZG${String(n).padStart(6, '0')}`,
      admin_id: owner && userIdOf(owner),
      created_by: owner && userIdOf(owner),
      organization_email: { email: `office@${company.domain}` },
      organization_phone_number: phone,
      organization_transaction_phone_number: { ...phone, verification: true },
      organization_address_line1: company.street.split(', ')[0],
      organization_address_line2: company.street.split(', ').slice(1).join(', ') || company.town,
      organization_pin_code: company.pin || null,
      organization_city: city._id,
      organization_state: city.state,
      organization_country: countryOf(company.country)._id,
      organization_currency: currencyOf(CURRENCIES[company.country])._id,
      organization_media: [],
      draft_detail: null,
      ...owner?.organization,
    };
  }),
);

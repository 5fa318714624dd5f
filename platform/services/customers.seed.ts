import { organizationOf } from '../businesses/companies';
import { organizations } from '../businesses/organizations';
import { countries } from '../lists/countries';
import { customers, customerFrom } from './customers';

customers.seed(() => {
  const owner = organizationOf('Kaveri Agro Exports')._id;
  const abroad = organizations.filter(o => countries.need(o.organization_country).country_code !== 'IN');
  const first = ['Selat Maju Trading Sdn Bhd', 'Qasr Al Barakah Foodstuff Trading LLC', 'Morgensiel Handelskontor GmbH'];
  const businesses = [...first.map(name => organizationOf(name)), ...abroad.filter(o => !first.includes(o.organization_name))];
  return businesses.slice(0, 25).map((business, i) => ({
    ...customerFrom(owner, business),
    // One customer has no company name.
    ...(i === 7 && { company_name: '' }),
    user_registration_number: i % 2 ? '' : `REG-${20260 + i}`,
  }));
});

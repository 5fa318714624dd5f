import type { CustomerBody } from '@app/records/services';
import { type Area, type Call, holds, page } from '../area';
import { businessOf } from '../callers';
import { countries } from '../lists/countries';
import { users } from '../people/people';
import { idOr, text } from '../sent';
import { refuse } from '../world';
import { type ImporterRow, importers, importersOf } from './importers';

const view = ({ owner, customer_country, ...row }: ImporterRow) => {
  const { _id, country_name, country_code } = countries.need(customer_country);
  return { ...row, customer_country: { _id, country_name, country_code } };
};

/** Those whom a business sells to, for its requests. */
const area: Area = {
  'GET OMS/customers': ({ query, caller }) => {
    const { search } = query;
    const own = importersOf(businessOf(caller)).filter(row => holds(row.company_name, search) || holds(row.customer_email, search));
    return page(own, query, row => view(row));
  },
  'POST OMS/customers': ({ body, caller }: Call<'addNewCustomer'>) => {
    const owner = businessOf(caller);
    const customer_email = text(body.customer_email);
    const country = countries.get(String(body.customer_country ?? '').split(',')[0]) ?? refuse('Choose a country');
    if (!body.company_name || !customer_email) refuse('Name and e-mail address are missing');
    const isSame = (row: ImporterRow) => row.owner === owner && row.customer_email.toLowerCase() === customer_email.toLowerCase();
    if (importers.find(isSame)) refuse('This buyer is in your list');
    const user = users.get(idOr(body.customer_portal_user_id));
    const [company_name, first_name] = [body.company_name, body.first_name].map(text);
    const { customer_primary_phone_number, user_registration_number } = body as Partial<CustomerBody>;
    const row = importers.add({
      ...{ owner, company_name, first_name, customer_email, customer_primary_phone_number, user_registration_number },
      customer_country: country._id,
      is_user_exist: !!user,
      ...(user && { customer_portal_user_id: user._id, customer_portal_status: 'Active' }),
    });
    return view(row);
  },
};
export default area;

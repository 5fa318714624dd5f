// The customers of a business, for its service requests.

import type { CustomerBody } from '@app/records/services';
import { businessOf } from '../callers';
import { type Area, type Call, matchesSearch, pageOf } from '../endpoint';
import { countries } from '../lists/countries';
import { users } from '../people/people';
import { optionalId, readText } from '../read-input';
import { refuse } from '../world';
import { addBuyers, type CustomerRow, customers, customersOf } from './customers';

const viewCustomer = ({ owner, customer_country, ...row }: CustomerRow) => {
  const { _id, country_name, country_code } = countries.need(customer_country);
  return { ...row, customer_country: { _id, country_name, country_code } };
};

const area: Area = {
  'GET OMS/customers': ({ query, caller }) => {
    const { search } = query;
    const owner = businessOf(caller);
    addBuyers(owner);
    const own = customersOf(owner).filter(row => matchesSearch(row.company_name, search) || matchesSearch(row.customer_email, search));
    return pageOf(own, query, row => viewCustomer(row));
  },
  'POST OMS/customers': ({ body, caller }: Call<'addNewCustomer'>) => {
    const owner = businessOf(caller);
    const customer_email = readText(body.customer_email);
    const country = countries.get(String(body.customer_country ?? '').split(',')[0]) ?? refuse('Choose a country');
    if (!body.company_name || !customer_email) refuse('Name and e-mail address are missing');
    const isSame = (row: CustomerRow) => row.owner === owner && row.customer_email.toLowerCase() === customer_email.toLowerCase();
    if (customers.find(isSame)) refuse('This buyer is in your list');
    const user = users.get(optionalId(body.customer_portal_user_id));
    const { customer_primary_phone_number, user_registration_number } = body as Partial<CustomerBody>;
    const row = customers.add({
      owner,
      company_name: readText(body.company_name),
      first_name: readText(body.first_name),
      customer_email,
      customer_primary_phone_number,
      user_registration_number,
      customer_country: country._id,
      is_user_exist: !!user,
      ...(user && { customer_portal_user_id: user._id, customer_portal_status: 'Active' }),
    });
    return viewCustomer(row);
  },
};
export default area;

import { storage } from '@app/core/storage';
import type { Country } from '@app/records/lists';
import { type BusinessFilterSelection, NO_FILTER } from '@app/ui/filter-kinds';
import { requirementFeedQuery } from './requirement-feed';

const OMAN = { _id: 'om', country_code: 'OM', country_name: 'Oman' } satisfies Country;
const INDIA = { _id: 'in', country_code: 'IN', country_name: 'India' } satisfies Country;
const SPICES = { _id: 's1', category_name: 'Spices' };

describe('the query for the requirement feed', () => {
  const none = { do_filter: false, requirement_type: 'All', category: [], country: [], trader_type: [] };
  it.each<[string, 'Guest' | 'Direct', Partial<BusinessFilterSelection>, object]>([
    ['a member without a filter', 'Direct', {}, none],
    ['a guest', 'Guest', {}, { ...none, country: ['om'] }],
    ['a guest with a filter', 'Guest', { category: [SPICES] }, { ...none, do_filter: true, category: ['s1'] }],
    [
      'a member with several filters',
      'Direct',
      {
        requirement_type: [{ _id: 3, name: 'Sell', key: 'sell' }],
        country: [INDIA, OMAN],
        business_type: [{ _id: 't1', category_name: 'Importer' }],
      },
      { ...none, do_filter: true, requirement_type: 'Sell', country: ['in', 'om'], trader_type: ['Importer'] },
    ],
  ])('for %s', (_, mode, filter, asked) => {
    storage.setText('userMode', mode);
    storage.setRecord('guestConfiguration', { country: OMAN });
    expect(requirementFeedQuery({ ...NO_FILTER, ...filter }, { skip: 5, limit: 5, sort: 'relevance', bucket: 'Silver' })).toMatchObject({
      skip: 5,
      limit: 5,
      sort: 'relevance',
      bucket: 'Silver',
      ...asked,
    });
  });
});

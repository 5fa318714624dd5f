// The categories of goods, with their sub-categories.

import { type Area, matchesSearch, allValues, firstValue, allowGuests } from '../endpoint';
import { categories, matchesCategory, viewCategory } from './categories';
import { productLines } from './product-lines';

const area: Area = {
  'GET NET/sn-category/parent-categories': allowGuests(call => ({
    parent_categories: categories.filter(c => !c.parent && matchesCategory(c, call.query['search'])).map(c => viewCategory(call, c._id)),
  })),
  'GET NET/sn-category/child-categories-by-parent': allowGuests(call => {
    const { query } = call;
    const parents = allValues(query['parent_ids']).flatMap(id => categories.get(id) ?? []);
    return {
      // One group for each parent; a search leaves out those without a match.
      sub_categories: parents
        .map(parent => ({
          _id: parent._id,
          category_name: parent.category_name,
          childs: categories
            .filter(c => c.parent === parent._id && matchesCategory(c, query['search']))
            .map(c => viewCategory(call, c._id)),
        }))
        .filter(group => group.childs.length),
      parent_details: parents.map(parent => viewCategory(call, parent._id)),
    };
  }),
  'GET NET/sn-category/child-categories': allowGuests(call => {
    const { query } = call;
    const search = query['search'];
    const found = categories.filter(c => !!c.parent && matchesCategory(c, search)).map(c => viewCategory(call, c._id));
    if (firstValue(query['is_product']) !== 'true') return { child_categories: found };
    // Forms about transport need the exact goods, so product lines replace the categories that have any.
    const lines = productLines.filter(line => matchesSearch(line.title, search) || matchesCategory(categories.need(line.category), search));
    const rest = found.filter(({ _id }) => !productLines.find(({ category }) => category === _id));
    return { child_categories: [...lines.map(({ _id, title }) => ({ _id, category_name: title })), ...rest] };
  }),
  'GET NET/sn-category/child-categories/:parent': allowGuests(call => ({
    child_categories: categories
      .filter(c => c.parent === call.params['parent'] && matchesCategory(c, call.query['search']))
      .map(c => viewCategory(call, c._id)),
  })),
};
export default area;

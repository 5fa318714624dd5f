import { type Area, holds, many, one, open } from '../area';
import { categories, isCalled, viewCategory } from './categories';
import { productLines } from './product-lines';

const area: Area = {
  'GET NET/sn-category/parent-categories': open(call => ({
    parent_categories: categories.filter(c => !c.parent && isCalled(c, call.query['search'])).map(c => viewCategory(call, c._id)),
  })),
  'GET NET/sn-category/child-categories-by-parent': open(call => {
    const { query } = call;
    const parents = many(query['parent_ids']).flatMap(id => categories.get(id) ?? []);
    return {
      // One group for each parent; a search leaves out those without a match.
      sub_categories: parents
        .map(parent => ({
          _id: parent._id,
          category_name: parent.category_name,
          childs: categories.filter(c => c.parent === parent._id && isCalled(c, query['search'])).map(c => viewCategory(call, c._id)),
        }))
        .filter(group => group.childs.length),
      parent_details: parents.map(parent => viewCategory(call, parent._id)),
    };
  }),
  'GET NET/sn-category/child-categories': open(call => {
    const { query } = call;
    const search = query['search'];
    const found = categories.filter(c => !!c.parent && isCalled(c, search)).map(c => viewCategory(call, c._id));
    if (one(query['is_product']) !== 'true') return { child_categories: found };
    // Whoever has goods to move names them more closely, where there are such names.
    const lines = productLines.filter(line => holds(line.title, search) || isCalled(categories.need(line.category), search));
    const rest = found.filter(({ _id }) => !productLines.find(({ category }) => category === _id));
    return { child_categories: [...lines.map(({ _id, title }) => ({ _id, category_name: title })), ...rest] };
  }),
  'GET NET/sn-category/child-categories/:parent': open(call => ({
    child_categories: categories
      .filter(c => c.parent === call.params['parent'] && isCalled(c, call.query['search']))
      .map(c => viewCategory(call, c._id)),
  })),
};
export default area;

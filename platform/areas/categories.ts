import { type Area, holds, many, one, open } from '../area';
import { categories, isCalled, viewCategory } from '../seeds/categories';
import { productLines } from '../seeds/product-lines';

const area: Area = {
  'GET NET/sn-category/parent-categories': open(call => {
    const all = categories(call.world);
    // Whoever types what they trade finds where it belongs.
    const called = all.filter(c => isCalled(call, c, call.query['search']));
    return {
      parent_categories: all
        .filter(c => !c.parent && called.some(({ _id, parent }) => [_id, parent].includes(c._id)))
        .map(c => viewCategory(call, c._id)),
    };
  }),
  'GET NET/sn-category/child-categories-by-parent': open(call => {
    const { world, query } = call;
    const parents = many(query['parent_ids']).flatMap(id => categories(world).get(id) ?? []);
    return {
      // One group for each parent; a search leaves out those without a match.
      sub_categories: parents
        .map(parent => ({
          _id: parent._id,
          category_name: parent.category_name,
          childs: categories(world)
            .filter(c => c.parent === parent._id && isCalled(call, c, query['search']))
            .map(c => viewCategory(call, c._id)),
        }))
        .filter(group => group.childs.length),
      parent_details: parents.map(parent => viewCategory(call, parent._id)),
    };
  }),
  'GET NET/sn-category/child-categories': open(call => {
    const { world, query } = call;
    // Whoever has goods to move names them more closely.
    const lines = productLines(world).filter(
      line => holds(line.title, query['search']) || isCalled(call, categories(world).need(line.category), query['search']),
    );
    if (one(query['is_product']) === 'true') return { child_categories: lines.map(({ _id, title }) => ({ _id, category_name: title })) };
    return {
      child_categories: categories(world)
        .filter(c => !!c.parent && isCalled(call, c, query['search']))
        .map(c => viewCategory(call, c._id)),
    };
  }),
  'GET NET/sn-category/child-categories/:parent': open(call => ({
    child_categories: categories(call.world)
      .filter(c => c.parent === call.params['parent'] && isCalled(call, c, call.query['search']))
      .map(c => viewCategory(call, c._id)),
  })),
};
export default area;

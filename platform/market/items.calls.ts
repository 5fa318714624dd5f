// Products with their collections, and the prices, businesses and requirements for them.

import { publicProfiles, profileOf } from '../businesses/profiles';
import { viewBusiness } from '../businesses/profiles.view';
import { businessOf } from '../callers';
import { type Area, type Call, matchesSearch, firstValue, allowGuests, pageOf, type Reader } from '../endpoint';
import { readMedia } from '../files';
import { categories, matchesCategory, viewCategory } from '../lists/categories';
import { countries } from '../lists/countries';
import { productLines, viewProductLine } from '../lists/product-lines';
import { optionalId, readIds, optionalPrice, readText, requireFields } from '../read-input';
import { newestFirst, notFound, refuse, world } from '../world';
import { viewRequirementWithAnswer } from './answers';
import { feedPage, publicItems, topItems } from './feeds';
import { collections, canSeeItem, items, type CollectionRow, type ItemRow, viewItem } from './items';
import { isPublicRequirement, requirements } from './requirements';
import { pricesOf } from './seller-prices';

const matchesName = ({ item_name, sub_categories }: Pick<ItemRow, 'item_name' | 'sub_categories'>, search: Call['query'][string]) =>
  matchesSearch(item_name, search) || sub_categories.some(id => matchesCategory(categories.need(id), search));

/** The product in the path; refuses one that was deleted or is hidden from the reader. */
function requireItem(call: Reader & Pick<Call, 'params'>): ItemRow {
  const item = items.need(call.params['id']);
  if (item.deleted) notFound('This product was deleted');
  if (!canSeeItem(call, item)) notFound('This product is no longer available');
  return item;
}
function ownItem(call: Call): ItemRow {
  if (items.need(call.params['id']).organization !== call.caller.organizationId) refuse('Only the owner can do this');
  return requireItem(call);
}
function ownCollection({ caller, params }: Call): CollectionRow {
  const collection = collections.need(params['id']);
  if (collection.organization !== caller.organizationId) refuse('Only the owner can do this');
  return collection;
}

/** The product in a form, with the field names of records. An edit names the product line only if another one was picked. */
function readItem({ body, caller }: Call<'createItems'>, item?: ItemRow) {
  const name = readText(body.item_name);
  if (!name) refuse('Please name the product');
  const line = body.exists_in_product_line === false ? undefined : productLines.get(body.product_line ?? item?.product_line);
  const ids = (sent: unknown) => readIds(sent).filter(id => categories.get(id));
  const price = optionalPrice(body.product_price);
  return {
    item_name: name,
    product_line: line?._id,
    item_type: String(body.item_type ?? 'Goods'),
    status: body.status === 'Inactive' ? ('Inactive' as const) : ('Active' as const),
    item_long_description: String(body.product_description ?? ''),
    categories: ids(body.product_category),
    sub_categories: ids(body.product_sub_category),
    hs_code: line?.hs_code,
    price,
    unit: price === undefined ? undefined : optionalId(body.unit),
    currency: price === undefined ? undefined : optionalId(body.currency),
    countries: readIds(body.manufacturing_location).filter(id => countries.get(id)),
    media: readMedia(body.media),
    collection: collections.find(c => c._id === optionalId(body.collection_id) && c.organization === caller.organizationId)?._id,
  };
}

const area: Area = {
  'GET NET/sn-items/get-my-items': allowGuests(call => {
    const { query } = call;
    const organization = firstValue(query['organization_id']);
    const rows = items
      .filter(i => i.organization === organization && canSeeItem(call, i) && matchesName(i, query['search']))
      .sort(newestFirst);
    const { data, count } = pageOf(rows, query);
    return { my_items: data.map(i => viewItem(call, i)), count };
  }),
  'GET NET/sn-items/my-items/:id': allowGuests(call => viewItem(call, requireItem(call))),
  'GET NET/sn-items/details/:id': allowGuests(call => {
    const item = requireItem(call);
    const { query } = call;
    const prices = pricesOf(call, item.product_line, {
      type: firstValue(query['type']),
      source: firstValue(query['sourcePortList']),
      destination: firstValue(query['destinationPort']),
      country: firstValue(query['country']),
    });
    const { data, count } = pageOf(prices, query);
    return { ...viewItem(call, item), seller_prices: data, seller_prices_count: count };
  }),
  'POST NET/sn-items': (call: Call<'createItems'>) => {
    const stored = items.add({
      ...readItem(call),
      organization: businessOf(call.caller),
      created_at: world.isoNow(),
    });
    return viewItem(call, stored);
  },
  'PATCH NET/sn-items/:id': (call: Call<'updateItems'>) => {
    const item = ownItem(call);
    requireFields(call.body, 'product_description', 'media', 'currency', 'collection_id', 'manufacturing_location');
    return viewItem(call, Object.assign(item, readItem(call, item)));
  },
  'PATCH NET/sn-items/status/:id': (call: Call<{ status: string }>) => {
    const status = call.body.status === 'Inactive' ? 'Inactive' : 'Active';
    return viewItem(call, Object.assign(ownItem(call), { status }));
  },
  'DELETE NET/sn-items/:id': call => {
    ownItem(call).deleted = true;
    return {};
  },

  'POST NET/sn-items/feed': allowGuests<'getProducts'>(call => {
    const { rows } = feedPage(call, call.body, publicItems(call).sort(newestFirst));
    return { datas: rows.map(i => ({ ...viewItem(call, i), profile: { _id: profileOf(i.organization)._id } })) };
  }),
  'GET NET/sn-items/categories/:id': allowGuests(call => {
    const { params, query } = call;
    const rows = publicItems(call).filter(
      i => [...i.categories, ...i.sub_categories].includes(params['id']) && matchesName(i, query['search']),
    );
    return { ...pageOf(rows.sort(newestFirst), query, i => viewItem(call, i)), category_data: viewCategory(call, params['id']) };
  }),
  'GET NET/sn-items/top-items': allowGuests(call => {
    return pageOf(
      topItems(call, firstValue(call.query['type'])).filter(i => matchesName(i, call.query['search'])),
      call.query,
      i => viewItem(call, i),
    );
  }),
  'GET NET/sn-items/products': call => {
    // A request for financing is about goods, not about a seller, so each product line is listed once.
    const listedLines = new Set<string>();
    const isFirst = ({ product_line, _id }: ItemRow) => {
      const line = product_line ?? _id;
      if (listedLines.has(line)) return false;
      listedLines.add(line);
      return true;
    };
    const { data, count } = pageOf(
      publicItems(call)
        .sort(newestFirst)
        .filter(i => matchesName(i, call.query['search']) && isFirst(i)),
      call.query,
    );
    // The form of a finance request takes one category, not a list.
    return {
      data: data.map(i => {
        const shown = viewItem(call, i);
        return { ...shown, item_category: shown.item_category?.[0], item_sub_category: shown.item_sub_category?.[0] };
      }),
      count,
    };
  },
  'GET NET/sn-items/businesses/:id': allowGuests(call => {
    const { params, query } = call;
    const item = items.need(params['id']);
    const type = firstValue(query['type']).toLowerCase();
    const rows = publicProfiles().filter(
      p =>
        p.organization !== item.organization &&
        p.business_sub_categories.some(c => item.sub_categories.includes(c)) &&
        (!/buy|import/.test(type) || p.trader_type === 'Importer') &&
        (!/sell|export/.test(type) || p.trader_type !== 'Importer') &&
        matchesSearch(p.business_name, query['search']),
    );
    return pageOf(rows, query, p => viewBusiness(call, p));
  }),
  'GET NET/sn-items/requirements/:id': allowGuests(call => {
    const { params, query } = call;
    const item = items.need(params['id']);
    return pageOf(
      requirements
        .filter(r => isPublicRequirement(r) && r.sub_categories.some(c => item.sub_categories.includes(c)))
        .filter(({ title, sub_categories }) => matchesName({ item_name: title, sub_categories }, query['search']))
        .sort(newestFirst),
      query,
      r => viewRequirementWithAnswer(call, r),
    );
  }),

  'GET NET/sn-items/collections': allowGuests(({ query }) => {
    const organization = firstValue(query['organization_id']);
    return { data: collections.filter(c => c.organization === organization), organization };
  }),
  'POST NET/sn-items/collections': ({ body, caller }: Call<'createItemCollection'>) => {
    const collection_name = readText(body.collection_name) || refuse('Please name the collection');
    return collections.add({ collection_name, organization: businessOf(caller) });
  },
  'PATCH NET/sn-items/collections/:id': (call: Call<'updateitemsCollection'>) => {
    const collection_name = readText(call.body.collection_name) || refuse('Please name the collection');
    return Object.assign(ownCollection(call), { collection_name });
  },
  'GET NET/sn-items/collections/:id': allowGuests(call => {
    const { params, query } = call;
    const { data, count } = pageOf(
      items.filter(i => i.collection === params['id'] && canSeeItem(call, i) && matchesName(i, query['search'])),
      query,
    );
    return { collection_items: data.map(i => viewItem(call, i)), count };
  }),

  'GET NET/sn-requirements/product-lines': allowGuests(call => {
    const { query } = call;
    return pageOf(
      productLines.filter(l => matchesSearch(l.title, query['search']) || matchesCategory(categories.need(l.category), query['search'])),
      query,
      l => viewProductLine(call, l._id),
    );
  }),
};
export default area;

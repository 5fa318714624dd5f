import { type Area, type Call, holds, one, open, page, type Reader } from '../area';
import { openProfiles, profileOf } from '../businesses/profiles';
import { viewBusiness } from '../businesses/profiles.view';
import { businessOf } from '../callers';
import { takeMedia } from '../files';
import { categories, isCalled, viewCategory } from '../lists/categories';
import { countries } from '../lists/countries';
import { productLines, viewLine } from '../lists/product-lines';
import { idOr, listOf, priceSent, text } from '../sent';
import { newestFirst, notFound, refuse, world } from '../world';
import { viewWanted } from './answers';
import { feed, offered, topItems } from './feeds';
import { collections, isListed, items, type StoredCollection, type StoredItem, viewItem } from './items';
import { isWanted, requirements } from './requirements';
import { pricesOf } from './seller-prices';

const named = ({ item_name, sub_categories }: Pick<StoredItem, 'item_name' | 'sub_categories'>, search: Call['query'][string]) =>
  holds(item_name, search) || sub_categories.some(id => isCalled(categories.need(id), search));

/** A product that exists, and isn't hidden from the reader. */
function found(call: Reader & Pick<Call, 'params'>): StoredItem {
  const item = items.need(call.params['id']);
  if (item.deleted) notFound('This product was deleted');
  if (!isListed(call, item)) notFound('This product is no longer on offer');
  return item;
}
function ownItem(call: Call): StoredItem {
  if (items.need(call.params['id']).organization !== call.caller.organizationId) refuse('Only the owner can do this');
  return found(call);
}
function ownCollection({ caller, params }: Call): StoredCollection {
  const collection = collections.need(params['id']);
  if (collection.organization !== caller.organizationId) refuse('Only the owner can do this');
  return collection;
}

/** What the form of a product sends, under the names that records have. Of one that is changed it sends only the changes. */
function fromForm({ body: sent, caller }: Call<'createItems'>, item?: StoredItem) {
  const body: typeof sent = { ...(item && asSent(item)), ...sent };
  const name = text(body.item_name);
  if (!name) refuse('Please name the product');
  const line = body.exists_in_product_line === false ? undefined : productLines.get(body.product_line);
  const ids = (sent: unknown) => listOf(sent).filter(id => categories.get(id));
  const price = priceSent(body.product_price);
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
    unit: price === undefined ? undefined : idOr(body.unit),
    currency: price === undefined ? undefined : idOr(body.currency),
    countries: listOf(body.manufacturing_location).filter(id => countries.get(id)),
    media: takeMedia(body.media),
    collection: collections.find(c => c._id === idOr(body.collection_id) && c.organization === caller.organizationId)?._id,
  };
}

const asSent = (item: StoredItem) => ({
  ...item,
  product_description: item.item_long_description,
  product_category: item.categories,
  product_sub_category: item.sub_categories,
  product_price: item.price,
  manufacturing_location: item.countries,
  collection_id: item.collection,
});

const area: Area = {
  'GET NET/sn-items/get-my-items': open(call => {
    const { query } = call;
    const organization = one(query['organization_id']);
    const rows = items.filter(i => i.organization === organization && isListed(call, i) && named(i, query['search'])).sort(newestFirst);
    const { data, count } = page(rows, query);
    return { my_items: data.map(i => viewItem(call, i)), count };
  }),
  'GET NET/sn-items/my-items/:id': open(call => viewItem(call, found(call))),
  'GET NET/sn-items/details/:id': open(call => {
    const item = found(call);
    const { query } = call;
    const prices = pricesOf(call, item.product_line, {
      type: one(query['type']),
      source: one(query['sourcePortList']),
      destination: one(query['destinationPort']),
      country: one(query['country']),
    });
    const { data, count } = page(prices, query);
    return { ...viewItem(call, item), seller_prices: data, seller_prices_count: count };
  }),
  'POST NET/sn-items': (call: Call<'createItems'>) => {
    const stored = items.add({
      ...fromForm(call),
      organization: businessOf(call.caller),
      created_at: world.isoNow(),
    });
    return viewItem(call, stored);
  },
  'PATCH NET/sn-items/:id': (call: Call<'updateItems'>) => {
    const item = ownItem(call);
    return viewItem(call, Object.assign(item, fromForm(call, item)));
  },
  'PATCH NET/sn-items/status/:id': (call: Call<{ status: string }>) => {
    const status = call.body.status as StoredItem['status'];
    return viewItem(call, Object.assign(ownItem(call), { status }));
  },
  'DELETE NET/sn-items/:id': call => {
    ownItem(call).deleted = true;
    return {};
  },

  'POST NET/sn-items/feed': open<'getProducts'>(call => {
    const { rows } = feed(call, call.body, offered(call).sort(newestFirst));
    return { datas: rows.map(i => ({ ...viewItem(call, i), profile: { _id: profileOf(i.organization)._id } })) };
  }),
  'GET NET/sn-items/categories/:id': open(call => {
    const { params, query } = call;
    const rows = offered(call).filter(i => [...i.categories, ...i.sub_categories].includes(params['id']) && named(i, query['search']));
    return { ...page(rows.sort(newestFirst), query, i => viewItem(call, i)), category_data: viewCategory(call, params['id']) };
  }),
  'GET NET/sn-items/top-items': open(call => {
    return page(
      topItems(call, one(call.query['type'])).filter(i => named(i, call.query['search'])),
      call.query,
      i => viewItem(call, i),
    );
  }),
  'GET NET/sn-items/products': call => {
    // Whoever asks for financing chooses goods, not a seller: each product line stands there once.
    const lines = new Set<string>();
    const isFirst = ({ product_line, _id }: StoredItem) => !lines.has(product_line ?? _id) && !!lines.add(product_line ?? _id);
    const { data, count } = page(
      offered(call)
        .sort(newestFirst)
        .filter(i => named(i, call.query['search']) && isFirst(i)),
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
  'GET NET/sn-items/businesses/:id': open(call => {
    const { params, query } = call;
    const item = items.need(params['id']);
    const type = one(query['type']).toLowerCase();
    const rows = openProfiles().filter(
      p =>
        p.organization !== item.organization &&
        p.business_sub_categories.some(c => item.sub_categories.includes(c)) &&
        (!/buy|import/.test(type) || p.trader_type === 'Importer') &&
        (!/sell|export/.test(type) || p.trader_type !== 'Importer') &&
        holds(p.business_name, query['search']),
    );
    return page(rows, query, p => viewBusiness(call, p));
  }),
  'GET NET/sn-items/requirements/:id': open(call => {
    const { params, query } = call;
    const item = items.need(params['id']);
    return page(
      requirements
        .filter(r => isWanted(r) && r.sub_categories.some(c => item.sub_categories.includes(c)))
        .filter(({ title, sub_categories }) => named({ item_name: title, sub_categories }, query['search']))
        .sort(newestFirst),
      query,
      r => viewWanted(call, r),
    );
  }),

  'GET NET/sn-items/collections': open(({ query }) => {
    const organization = one(query['organization_id']);
    return { data: collections.filter(c => c.organization === organization), organization };
  }),
  'POST NET/sn-items/collections': ({ body, caller }: Call<'createItemCollection'>) => {
    const collection_name = text(body.collection_name) || refuse('Please name the collection');
    return collections.add({ collection_name, organization: businessOf(caller) });
  },
  'PATCH NET/sn-items/collections/:id': (call: Call<'updateitemsCollection'>) => {
    const collection_name = text(call.body.collection_name) || refuse('Please name the collection');
    return Object.assign(ownCollection(call), { collection_name });
  },
  'GET NET/sn-items/collections/:id': open(call => {
    const { params, query } = call;
    const { data, count } = page(
      items.filter(i => i.collection === params['id'] && isListed(call, i) && named(i, query['search'])),
      query,
    );
    return { collection_items: data.map(i => viewItem(call, i)), count };
  }),

  'GET NET/sn-requirements/product-lines': open(call => {
    const { query } = call;
    return page(
      productLines.filter(l => holds(l.title, query['search']) || isCalled(categories.need(l.category), query['search'])),
      query,
      l => viewLine(call, l._id),
    );
  }),
};
export default area;

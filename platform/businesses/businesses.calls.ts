import { routingURL } from '@app/services/routing-navigation.modal';
import { type Area, holds, many, one, open, page } from '../area';
import { businessOf } from '../callers';
import { blocksOf } from '../feed/reports';
import { categories, isCalled } from '../lists/categories';
import { countries } from '../lists/countries';
import { currencies } from '../lists/currencies';
import { productLines } from '../lists/product-lines';
import { viewWanted } from '../market/answers';
import { isOffered, items, viewItem } from '../market/items';
import { byPreference } from '../market/preference';
import { isWanted, requirements } from '../market/requirements';
import { topItems } from '../market/top-items';
import { world } from '../world';
import { connectionBetween } from './connections';
import { organizations } from './organizations';
import { noteView, profileViews } from './profile-views';
import { openProfiles, profileOf, type ProfileRow } from './profiles';
import { viewBusiness, viewProfile } from './profiles.view';
import { allowances, tierOf } from './tiers';

const nameOf = (profile: ProfileRow): string => organizations.need(profile.organization).organization_name;

/** An organisation with its profile in the place of its id, as search results and visitors have it. */
function both(call: Parameters<typeof viewBusiness>[0], profile: ProfileRow) {
  const { _id, organization_id, business_name, bucket, trader_type, media } = viewBusiness(call, profile);
  return { ...organization_id, _id: { _id, organization_id: organization_id._id, business_name, bucket, trader_type, media } };
}

const overlap = (a: readonly string[], b: readonly string[]): boolean => a.some(x => b.includes(x));
const buys = (traderType: unknown): boolean => traderType === 'Importer';

const PATHS: Record<string, string> = {
  profile: routingURL.ProfileDetailPage,
  post: routingURL.PostDetailPage,
  product: routingURL.ProductDetailPage,
  requirement: routingURL.RequirementDetailPage,
};

const businesses: Area = {
  'GET NET/sn-org-profile/:id': open(call => {
    const profile = profileOf(call.params['id']);
    noteView(call.caller?.organizationId, profile.organization);
    return { data: viewProfile(call, profile) };
  }),

  // The directory: those on the other side of the trade come first.
  'POST NET/sn-org-profile/feed': open(call => {
    const { body, caller } = call;
    const fits = (name: string, values: string[]) => !many(body[name] ?? undefined).length || overlap(many(body[name]), values);
    const isBlocked = blocksOf(call);
    const rows = openProfiles()
      .filter(
        p =>
          p.organization !== caller?.organizationId &&
          !isBlocked('sn-org-profile', p._id, p.organization) &&
          (body.bucket !== 'Silver' || p.tier !== 'basic') &&
          fits('category_ids', p.business_categories) &&
          fits('sub_category_ids', p.business_sub_categories) &&
          fits('countries', [organizations.need(p.organization).organization_country]) &&
          fits('trader_type', [p.trader_type]),
      )
      .map(profile => ({ profile, categories: profile.business_categories, same: buys(profile.trader_type) === buys(body.importOrExport) }))
      .sort((a, b) => Number(a.same) - Number(b.same));
    const fed = byPreference(call, rows, body.do_filter ? undefined : body.apply_preference);
    return { datas: page(fed.rows, body).data.map(({ profile }) => viewBusiness(call, profile)) };
  }),

  'GET NET/business-reports/views/:organization': ({ caller, params }) => {
    organizations.need(params['organization']);
    return { remaining_views: profileOf(businessOf(caller)).report_credits, is_report_available: false };
  },

  'GET NET/user-bucket/addon-detail': ({ caller }) => {
    const organization = businessOf(caller);
    return { current_bucket: tierOf(profileOf(organization).tier), response: allowances(organization) };
  },

  'GET NET/profile-views': call => {
    const { caller, query } = call;
    const own = businessOf(caller);
    const isBlocked = blocksOf(call);
    const views = profileViews
      .filter(v => v.viewed === own && !isBlocked('sn-org-profile', '', v.viewer))
      .sort((a, b) => b.at.localeCompare(a.at));
    const viewers = [...new Map(views.toReversed().map(v => [v.viewer, v])).values()].sort((a, b) => b.at.localeCompare(a.at));
    const { data, count } = page(viewers, query);
    const month = new Date(world.now() - 30 * 864e5).toISOString();
    return {
      filtered_data: data.map(view => ({
        _id: both(call, profileOf(view.viewer)),
        connection_status: connectionBetween(own, view.viewer),
        trader_type: profileOf(view.viewer).trader_type,
        viewed_at: view.at,
      })),
      days_count: views.filter(v => v.at > month).length,
      count_document: count,
    };
  },

  'GET NET/global/search': open(call => {
    const { query, caller } = call;
    const typed = one(query['search']).trim();
    if (typed && caller) {
      const { recent_searches } = caller.user;
      caller.user.recent_searches = [typed, ...recent_searches.filter(s => s !== typed)].slice(0, 20);
    }
    const has = (key: string, values: (string | undefined)[]) => !many(query[key]).length || overlap(many(query[key]), values as string[]);
    const placed = (p: ProfileRow) => {
      const organization = organizations.need(p.organization);
      return (
        has('city', [organization.organization_city]) &&
        has('state', [organization.organization_state]) &&
        has('business_type', [p.trader_type])
      );
    };
    const sorted = (of: string[], below: string[]) => has('category', of) && has('sub_category', below);
    const owner = (row: { organization: string }) => profileOf(row.organization);
    // Matches by name come first, then those by category, and last what belongs to the searching business.
    const ranked = <T extends { organization: string }>(rows: T[], name?: (row: T) => string) => {
      const far = (row: T) => (row.organization === caller?.organizationId ? 2 : Number(!!name && !holds(name(row), typed)));
      return page(
        rows.sort((a, b) => far(a) - far(b)),
        query,
      ).data;
    };
    const isGoods = (name: string, row: { categories: string[]; sub_categories: string[] }) =>
      holds(name, typed) || [...row.categories, ...row.sub_categories].some(id => goods.has(id));
    const goods = new Set(categories.filter(c => isCalled(call, c, typed)).map(({ _id }) => _id));
    const isBlocked = blocksOf(call);
    const found = openProfiles().filter(
      p =>
        !isBlocked('sn-org-profile', p._id, p.organization) &&
        ([nameOf(p), p.trader_type].some(text => holds(text, typed)) ||
          [...p.business_categories, ...p.business_sub_categories].some(id => goods.has(id))) &&
        sorted(p.business_categories, p.business_sub_categories) &&
        placed(p),
    );
    const products = items.filter(
      i =>
        isOffered(i) &&
        !isBlocked('sn-items', i._id, i.organization) &&
        isGoods(i.item_name, i) &&
        sorted(i.categories, i.sub_categories) &&
        placed(owner(i)),
    );
    const wanted = requirements.filter(
      r =>
        isWanted(r) &&
        !isBlocked('sn-requirement', r._id, r.organization) &&
        isGoods(r.title, r) &&
        sorted(r.categories, r.sub_categories) &&
        placed(owner(r)),
    );
    return {
      filtered_business: ranked(found).map(p => ({ ...viewBusiness(call, p), organization_id: both(call, p) })),
      filtered_products: ranked(products, i => i.item_name).map(i => ({ ...viewItem(call, i), organization_id: both(call, owner(i)) })),
      filtered_requirements: ranked(wanted, r => r.title).map(r => ({ ...viewWanted(call, r), organization_id: both(call, owner(r)) })),
    };
  }),
  'GET NET/global/search-suggestions': open(call => {
    const { query } = call;
    const typed = one(query['search']).trim();
    if (!typed) return { search_result: [] };
    const isBlocked = blocksOf(call);
    const known = openProfiles().filter(p => !isBlocked('sn-org-profile', p._id, p.organization));
    const named = known.map(p => ({ _id: p._id, name: nameOf(p), type: 'business' }));
    const goods = productLines
      .filter(line => holds(line.title, typed) || isCalled(call, categories.need(line.category), typed))
      .map(line => ({ _id: line._id, name: line.title, type: 'product' }));
    return { search_result: page([...goods, ...named.filter(({ name }) => holds(name, typed))], query).data };
  }),
  'GET NET/global/recent-searches': ({ caller, query }) => ({
    data: page(caller.user.recent_searches, query).data.map((search, i) => ({ _id: String(i + 1), search })),
  }),

  'GET NET/deep-links/:type/:id': open(({ params, origin }) => ({
    url: `${origin}/${PATHS[params['type']] ?? ''}/${encodeURIComponent(params['id'])}`,
  })),

  'GET NET/global/home-activity': open(call => {
    const { query, caller } = call;
    const currencyOf = (id: string | undefined) => {
      const currency = currencies.get(id);
      return currency && { _id: currency._id, currency_code: currency.currency_code };
    };
    const own = caller?.organizationId ? organizations.get(caller.organizationId) : undefined;
    return {
      top_products: topItems(call, 'Sell')
        .slice(0, 10)
        .map(i => viewItem(call, i)),
      nst: true,
      verification_status: true,
      payment_assured: true,
      country_currency: currencyOf(countries.get(one(query['country_id']))?.currency?.[0]),
      base_currency: currencyOf(own?.organization_currency),
    };
  }),
};
export default businesses;

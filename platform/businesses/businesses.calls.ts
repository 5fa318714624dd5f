import type { FoundOrganization } from '@app/records/network';
import { routingURL } from '@app/services/routing-navigation.modal';
import { type Area, holds, one, open, page, type Reader } from '../area';
import { businessOf } from '../callers';
import { blocksOf } from '../feed/reports';
import { categories, isCalled } from '../lists/categories';
import { countries } from '../lists/countries';
import { currencies } from '../lists/currencies';
import { productLines } from '../lists/product-lines';
import { viewWanted } from '../market/answers';
import { viewItem } from '../market/items';
import { dealers, feed, fitting, type Listed, offered, topItems, wanted } from '../market/feeds';
import { refuse, world } from '../world';
import { connectionBetween } from './connections';
import { nameOf, organizations } from './organizations';
import { noteView, profileViews } from './profile-views';
import { profileOf, type ProfileRow } from './profiles';
import { viewBusiness, viewProfile } from './profiles.view';
import { allowances, tierOf } from './tiers';

/** An organisation with its profile in the place of its id, as search results and visitors have it. */
function both(call: Reader, profile: ProfileRow): FoundOrganization {
  const { _id, organization_id, bucket, trader_type, media } = viewBusiness(call, profile);
  return { ...organization_id, _id: { _id, organization_id: organization_id._id, bucket, trader_type, media } };
}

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
  'POST NET/sn-org-profile/feed': open<'getRelatedBusiness'>(call => {
    const { body, caller } = call;
    const isSame = ({ trader_type }: ProfileRow) => Number(buys(trader_type) === buys(body.importOrExport));
    const others = dealers(call).filter(p => p.organization !== caller?.organizationId);
    const { rows } = feed(
      call,
      body,
      others.sort((a, b) => isSame(a) - isSame(b)),
    );
    return { datas: rows.map(p => viewBusiness(call, p)) };
  }),

  'GET NET/business-reports/views/:organization': ({ caller, params }) => {
    const { report_credits, reports = [] } = profileOf(businessOf(caller));
    return { remaining_views: report_credits, is_report_available: reports.includes(organizations.need(params['organization'])._id) };
  },
  // A report that was opened once can be read again.
  'POST NET/business-reports/views/:organization': ({ caller, params }) => {
    const { _id } = organizations.need(params['organization']);
    const own = profileOf(businessOf(caller));
    if (own.reports?.includes(_id)) return {};
    if (!own.report_credits) refuse('You have used up this allowance');
    own.report_credits--;
    own.reports = [...(own.reports ?? []), _id];
    return {};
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
    const fits = fitting({ ...query, trader_type: query['business_type'] });
    // A suggestion may name goods that nobody offers under just this name.
    const suggested = productLines.filter(line => line.title === typed).map(line => line.category);
    const goods = new Set([...suggested, ...categories.filter(c => isCalled(c, typed)).map(({ _id }) => _id)]);
    // What is called so comes first, then what is of that kind, and last what belongs to the searching business.
    const search = <T extends Listed>(rows: T[], name: (row: T) => string, isNamedFirst = true): T[] => {
      const isNamed = (row: T) => holds(name(row), typed);
      const isOfKind = (row: T) => [...row.categories, ...row.sub_categories].some(id => goods.has(id));
      const rank = (row: T) => (row.organization === caller?.organizationId ? 2 : Number(isNamedFirst && !isNamed(row)));
      const found = rows.filter(row => fits(row) && (isNamed(row) || isOfKind(row))).sort((a, b) => rank(a) - rank(b));
      return page(found, query).data;
    };
    const withOwner = <T>(shown: T, { organization }: Listed) => ({ ...shown, organization_id: both(call, profileOf(organization)) });
    const named = search(dealers(call), p => `${nameOf(p.organization)}, ${p.trader_type}`, false);
    return {
      filtered_business: named.map(p => withOwner(viewBusiness(call, p), p)),
      filtered_products: search(offered(call), i => i.item_name).map(i => withOwner(viewItem(call, i), i)),
      filtered_requirements: search(wanted(call), r => r.title).map(r => withOwner(viewWanted(call, r), r)),
    };
  }),
  'GET NET/global/search-suggestions': open(call => {
    const { query } = call;
    const typed = one(query['search']).trim();
    if (!typed) return { search_result: [] };
    const named = dealers(call).map(p => ({ _id: p._id, name: nameOf(p.organization), type: 'business' }));
    const goods = productLines
      .filter(line => holds(line.title, typed) || isCalled(categories.need(line.category), typed))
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

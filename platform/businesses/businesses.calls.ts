// The pages of businesses, who has viewed them, the directory, the search, and what the home shows of the market.

import type { FoundOrganization } from '@app/records/network';
import { routingURL } from '@app/services/routing-navigation.modal';
import { businessOf } from '../callers';
import { type Area, matchesSearch, firstValue, allowGuests, pageOf, type Reader } from '../endpoint';
import { createBlockTest } from '../feed/reports';
import { categories, matchesCategory } from '../lists/categories';
import { countries } from '../lists/countries';
import { currencies } from '../lists/currencies';
import { productLines } from '../lists/product-lines';
import { viewRequirementWithAnswer } from '../market/answers';
import { viewItem } from '../market/items';
import { publicBusinesses, feedPage, filterBy, type FeedEntry, publicItems, topItems, publicRequirements } from '../market/feeds';
import { LANGUAGE_CODES, wordIn } from '../words';
import { refuse, world } from '../world';
import { connectionStatusBetween } from './connections';
import { nameOf, organizations } from './organizations';
import { recordView, profileViews } from './profile-views';
import { profileOf, type ProfileRow } from './profiles';
import { viewBusiness, viewProfile } from './profiles.view';
import { allowances, tierOf } from './tiers';

/** An organisation with its profile in place of its id, as in search results and lists of visitors. */
function viewFoundBusiness(call: Reader, profile: ProfileRow): FoundOrganization {
  const { _id, organization_id, bucket, trader_type, media } = viewBusiness(call, profile);
  return { ...organization_id, _id: { _id, organization_id: organization_id._id, bucket, trader_type, media } };
}

const isImporter = (traderType: unknown): boolean => traderType === 'Importer';

const LINK_PATHS: Record<string, string> = {
  profile: routingURL.ProfileDetailPage,
  post: routingURL.PostDetailPage,
  product: routingURL.ProductDetailPage,
  requirement: routingURL.RequirementDetailPage,
};

const businesses: Area = {
  'GET NET/sn-org-profile/:id': allowGuests(call => {
    const profile = profileOf(call.params['id']);
    recordView(call.caller?.organizationId, profile.organization);
    return { data: viewProfile(call, profile) };
  }),

  // The directory lists businesses on the other side of the trade first.
  'POST NET/sn-org-profile/feed': allowGuests<'getRelatedBusiness'>(call => {
    const { body, caller } = call;
    const isSameSide = ({ trader_type }: ProfileRow) => isImporter(trader_type) === isImporter(body.importOrExport);
    const others = publicBusinesses(call).filter(p => p.organization !== caller?.organizationId);
    const { rows } = feedPage(
      call,
      body,
      others.sort((a, b) => Number(isSameSide(a)) - Number(isSameSide(b))),
    );
    return { datas: rows.map(p => viewBusiness(call, p)) };
  }),

  'GET NET/business-reports/views/:organization': ({ caller, params }) => {
    const { report_credits, reports = [] } = profileOf(businessOf(caller));
    return { remaining_views: report_credits, is_report_available: reports.includes(organizations.need(params['organization'])._id) };
  },
  // A report that the business has opened before is free.
  'POST NET/business-reports/views/:organization': ({ caller, params }) => {
    const { _id } = organizations.need(params['organization']);
    const own = profileOf(businessOf(caller));
    if (own.reports?.includes(_id)) return {};
    if (!own.report_credits) refuse('You have reached your limit for this');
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
    const isBlocked = createBlockTest(call);
    const views = profileViews
      .filter(v => v.viewed === own && !isBlocked('sn-org-profile', '', v.viewer))
      .sort((a, b) => b.at.localeCompare(a.at));
    const latestOfEach = views.filter((view, i) => views.findIndex(v => v.viewer === view.viewer) === i);
    const { data, count } = pageOf(latestOfEach, query);
    const monthAgo = new Date(world.now() - 30 * 864e5).toISOString();
    return {
      filtered_data: data.map(view => ({
        _id: viewFoundBusiness(call, profileOf(view.viewer)),
        connection_status: connectionStatusBetween(own, view.viewer),
        trader_type: profileOf(view.viewer).trader_type,
        viewed_at: view.at,
      })),
      days_count: views.filter(v => v.at > monthAgo).length,
      count_document: count,
    };
  },

  'GET NET/global/search': allowGuests(call => {
    const { query, caller } = call;
    const typed = firstValue(query['search']).trim();
    if (typed && caller) {
      const { recent_searches } = caller.user;
      caller.user.recent_searches = [typed, ...recent_searches.filter(s => s !== typed)].slice(0, 20);
    }
    const matchesFilters = filterBy({ ...query, trader_type: query['business_type'] });
    // A suggested term may be in no product's name, so its category is searched too.
    const suggested = productLines.filter(line => line.title === typed).map(line => line.category);
    const matchingCategories = new Set([...suggested, ...categories.filter(c => matchesCategory(c, typed)).map(({ _id }) => _id)]);
    // Matching names come first, then matching categories, and last the searching business's own entries.
    const search = <T extends FeedEntry>(rows: T[], name: (row: T) => string, isNamedFirst = true): T[] => {
      const isNamed = (row: T) => matchesSearch(name(row), typed);
      const isInCategory = (row: T) => [...row.categories, ...row.sub_categories].some(id => matchingCategories.has(id));
      const rank = (row: T) => {
        if (row.organization === caller?.organizationId) return 2;
        return isNamedFirst && !isNamed(row) ? 1 : 0;
      };
      const found = rows.filter(row => matchesFilters(row) && (isNamed(row) || isInCategory(row))).sort((a, b) => rank(a) - rank(b));
      return pageOf(found, query).data;
    };
    const withOwner = <T>(shown: T, { organization }: FeedEntry) => ({
      ...shown,
      organization_id: viewFoundBusiness(call, profileOf(organization)),
    });
    const namesOfType = (traderType: string) => [traderType, ...LANGUAGE_CODES.map(language => wordIn(language)(traderType))];
    const foundBusinesses = search(publicBusinesses(call), p => [nameOf(p.organization), ...namesOfType(p.trader_type)].join(), false);
    return {
      filtered_business: foundBusinesses.map(p => withOwner(viewBusiness(call, p), p)),
      filtered_products: search(publicItems(call), i => i.item_name).map(i => withOwner(viewItem(call, i), i)),
      filtered_requirements: search(publicRequirements(call), r => r.title).map(r => withOwner(viewRequirementWithAnswer(call, r), r)),
    };
  }),
  'GET NET/global/search-suggestions': allowGuests(call => {
    const { query } = call;
    const typed = firstValue(query['search']).trim();
    if (!typed) return { search_result: [] };
    const businessSuggestions = publicBusinesses(call).map(p => ({ _id: p._id, name: nameOf(p.organization), type: 'business' }));
    const goods = productLines
      .filter(line => matchesSearch(line.title, typed) || matchesCategory(categories.need(line.category), typed))
      .map(line => ({ _id: line._id, name: line.title, type: 'product' }));
    return { search_result: pageOf([...goods, ...businessSuggestions.filter(({ name }) => matchesSearch(name, typed))], query).data };
  }),
  'GET NET/global/recent-searches': ({ caller, query }) => ({
    data: pageOf(caller.user.recent_searches, query).data.map((search, i) => ({ _id: String(i + 1), search })),
  }),

  'GET NET/deep-links/:type/:id': allowGuests(({ params, origin }) => ({
    url: `${origin}/${LINK_PATHS[params['type']] ?? ''}/${encodeURIComponent(params['id'])}`,
  })),

  'GET NET/global/home-activity': allowGuests(call => {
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
      // Whether the older home shows its slides about services.
      nst: true,
      verification_status: true,
      payment_assured: true,
      country_currency: currencyOf(countries.get(firstValue(query['country_id']))?.currency?.[0]),
      base_currency: currencyOf(own?.organization_currency),
    };
  }),
};
export default businesses;

import { Component } from '@angular/core';
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import {
  type ActivatedRouteSnapshot,
  NavigationStart,
  provideRouter,
  Router,
  type Route,
  type Routes,
  UrlSegment,
  UrlSegmentGroup,
} from '@angular/router';
import { INDIA } from '@app/core/ids';
import { routingURL, type RouteKey } from '@app/services/routing-navigation.modal';
import { tabRoutes } from '@app/vemo/tabs/tabs.routes';
import { walletTabRoutes } from '@app/zoltra-global-pay/zoltra-pay-tabs/zoltra-pay-tabs.routes';
import { routes } from './app.routes';
import { LINKS } from './app.links';

@Component({ template: '' })
class Blank {}

/** The pages with a tab bar, whose tabs have route tables of their own. */
const TAB_ROUTES: Record<string, Routes | undefined> = { TabsPage: tabRoutes, ZoltraPayTabsPage: walletTabRoutes };

/** The app's route table with blank pages, because these tests only check which page opens. */
const blank = (table: Routes): Routes =>
  table.map(({ loadChildren: _, loadComponent: __, ...route }): Route => {
    const frame = TAB_ROUTES[route.data?.['page'] as string];
    if (frame) return { ...route, children: blank(frame) };
    if (route.redirectTo !== undefined) return route;
    return { ...route, component: Blank, ...(route.children && { children: blank(route.children) }) };
  });

const places = {
  organization_country: { _id: INDIA },
  organization_city: {},
  organization_state: {},
  organization_pin_code: '682001',
};
const organization = JSON.stringify({ _id: 'o1', ...places });
const profile = JSON.stringify({ _id: 'p1', business_categories: [{ _id: 'c1' }], trader_type: 'Importer' });
const user = JSON.stringify({ _id: 'u1', user_phone_number: { phone_number: '9876543210' } });
const member = { accessToken: 'token', user_cred: user, organization, 'sn-org-profile': profile };

/** An address for each page, with as many parameters as it needs. */
const ADDRESSES = Object.entries(routingURL).map(([page, path]): [RouteKey, string] => {
  const inFrames = Object.values(TAB_ROUTES).flatMap(frame => frame?.[0].children ?? []);
  const { matcher } = [...routes, ...inFrames].find(route => route.data?.['page'] === page) ?? {};
  const takes = (parts: string) => {
    const segments = `${path}${parts}`.replace(/^tabs\//, '').split('/').map(text => new UrlSegment(text, {})); // prettier-ignore
    return matcher?.(segments, new UrlSegmentGroup(segments, {}), {});
  };
  return [page as RouteKey, `/${path}${['', '/x', '/x/x', '/x/x/x', '/x/related-business/x'].find(takes) ?? ''}`];
});

/** Pages that redirect members to the home, because they have nothing left to do there. */
const REDIRECTED_HOME = new Set<RouteKey>([
  'TabsPage', 'LandingPagePage', 'LoginPage', 'OtpPage', 'NewUserOnboardingPage', 'ExistingUsersListPage', 'NewUserOrgCreatePage',
]); // prettier-ignore

describe('the route table', () => {
  let router: Router;
  let navigations: number;

  const enter = (situation: Record<string, string>) => {
    for (const [key, value] of Object.entries(situation)) localStorage.setItem(key, value);
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting(), provideRouter(blank(routes))] });
    router = TestBed.inject(Router);
    router.events.subscribe(event => event instanceof NavigationStart && navigations++);
  };
  /** Opens an address, and returns the key and the parameters of its page; undefined if the address is unknown. */
  const open = async (address: string): Promise<{ page: unknown; params: ActivatedRouteSnapshot['params'] } | undefined> => {
    navigations = 0;
    if (!(await router.navigateByUrl(address).catch(() => false)) && !router.navigated) return undefined;
    let route = router.routerState.snapshot.root;
    while (route.firstChild) route = route.firstChild;
    return { page: route.data['page'], params: route.params };
  };

  it('opens the page of each key', async () => {
    enter(member);
    for (const [page, address] of ADDRESSES) {
      const leadsTo = REDIRECTED_HOME.has(page) ? 'HomePage' : page === 'ZoltraPayTabsPage' ? 'VirtualAccountDetailPage' : page;
      expect((await open(address))?.page, `${page} at ${address}`).toBe(leadsTo);
    }
  }, 60_000);

  it.each<[address: string, page: RouteKey, params?: object]>([
    ['/tabs', 'HomePage'],
    ['/tabs/home?activeTab=Feed', 'FeedPage'],
    ['/tabs/profile', 'MenuPage'],
    ['/business/p2/kav-foods', 'ProfileDetailPage', { id: 'p2', slug: 'kav-foods' }],
    ['/profile/detail/p2', 'ProfileDetailPage', { id: 'p2' }],
    ['/products/top-buy-products', 'TopBuyProductsPage', { type: 'top-buy-products' }],
    ['/product-related/i1/related-business/Buy?id=i1', 'RelatedBusinessListPage', { id: 'i1', type: 'Buy' }],
    ['/requirements/invite/r1/Buy', 'InvitePage', { id: 'r1', type: 'Buy' }],
    ['/transactions/purchase/Debit%20Note', 'OrdersListPage', { type: 'purchase', subtype: 'Debit Note' }],
    ['/view/business/report/preview', 'BusinessReportPreviewPage'],
    ['/view/business/report/o2', 'BusinessReportPage', { id: 'o2' }],
    ['/upgrade-silver-benefits/silver', 'UpgradeBenefitsPage', { task_key: 'silver' }],
    ['/organization/select', 'UserOrgSelectionPage'],
    ['/order-placed', 'OmsMyOrderListPage'],
    ['/order-received', 'OmsMyOrderListPage'],
    ['/order-detail/7', 'OmsMyPurchaseOrderDetailPage', { id: '7' }],
    ['/zoltra-pay', 'VirtualAccountDetailPage'],
    ['/zoltra-pay/virtual-account-detail', 'VirtualAccountDetailPage'],
    ['/transaction-list?refId=9', 'TransactionListPage'],
    ['/zg-loan/calculator', 'ZgLoanDashboardPage'],
    ['/chat/c1;message=I%20have%20rice;req_id=r1', 'ChatDetailPage', { id: 'c1', message: 'I have rice', req_id: 'r1' }],
    ['/collection/c1/Rice%2FWheat/o1', 'CollectionListPage', { id: 'c1', name: 'Rice/Wheat', org_id: 'o1' }],
  ])('%s opens %s', async (address, page, params = {}) => {
    enter(member);
    expect(await open(address)).toMatchObject({ page, params });
  });

  it('has a page for every link into the app, with and without an id', async () => {
    enter(member);
    const needId = ['product', 'requirement', 'post', 'chat', 'edit-profile', 'ca-product', 'product-detail', 'profile'];
    for (const [link, path] of Object.entries(LINKS)) {
      const parts = link === 'edit-profile' ? '/p1/o1' : '/5eed';
      expect(await open(`/${path}${parts}`), link).toBeTruthy();
      expect(router.url, link).not.toBe('/');
      if (!needId.includes(link)) expect(await router.navigateByUrl(`/${path}`), link).not.toBe(false);
    }
  });

  it('keeps the query of a redirected address, unless the redirect has its own', async () => {
    enter(member);
    await open('/transaction-list?refId=9');
    expect(router.url).toBe('/zoltra-pay/transaction?refId=9');
    await open('/order-received/5eed?id=5eed');
    expect(router.url).toBe('/oms/my-orders?side=received');
  });

  it.each<[who: string, situation: Record<string, string>, start: string]>([
    ['a stranger', {}, '/landing'],
    ['a guest', { userMode: 'Guest' }, '/tabs/home'],
    ['a member', member, '/tabs/home'],
    ['a user without an organisation', { accessToken: 'token' }, '/onboarding'],
    ['a user without a profile', { ...member, 'sn-org-profile': '' }, '/onboarding'],
    ['a user of several businesses', { ...member, userOrganizations: '[{}]' }, '/organization/select'],
    [
      'an invited business',
      { ...member, 'sn-org-profile': profile.replace('{', '{"data_create_mode":"invited",') },
      '/organization-create',
    ],
  ])(
    'opens a page for %s at every address, without a redirect loop',
    async (_, situation, start) => {
      enter(situation);
      await open('/');
      expect(router.url).toBe(start);
      for (const [page, address] of ADDRESSES) {
        expect(await open(address), page).toBeTruthy();
        expect(navigations, `${page} took the way over ${navigations} pages`).toBeLessThan(5);
      }
      // This opens some two hundred pages.
    },
    60_000,
  );
});

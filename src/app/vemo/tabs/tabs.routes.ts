import { inject } from '@angular/core';
import { type CanActivateFn, Router, type Routes } from '@angular/router';
import { tab } from '@app/core/page-route';
import { TabsPage } from './tabs.page';

/** After publishing a post, the user is sent to the home with `activeTab=Feed`. This opens the feed instead. */
const homeOrFeed: CanActivateFn = route => route.queryParams['activeTab'] !== 'Feed' || inject(Router).parseUrl('/tabs/feed');

export const tabRoutes: Routes = [
  {
    path: '',
    component: TabsPage,
    children: [
      tab('LoanSdkViewerPage', () => import('@app/zg-loan/loan-sdk-viewer/loan-sdk-viewer.page').then(m => m.LoanSdkViewerPage)),
      tab('HomePage/:id?', () => import('@app/vemo/home-v1/home-v1.page').then(m => m.HomeV1Page), [homeOrFeed]),
      tab('FeedPage', () => import('@app/vemo/home-v1/feed/feed.page').then(m => m.FeedPage)),
      tab('BusinessListPage/:id?', () => import('@app/vemo/discover/business-list/business-list.page').then(m => m.BusinessListPage)),
      tab('RequirementsListPage/:id?', () =>
        import('@app/vemo/requirements/requirements-list/requirements-list.page').then(m => m.RequirementsListPage),
      ),
      tab('SecuredServicesPage/:id?', () =>
        import('@app/vemo/my-services/secured-services/secured-services.page').then(m => m.SecuredServicesPage),
      ),
      tab('ProductsListTabPage', () =>
        import('@app/vemo/products/products-list-tab/products-list-tab.page').then(m => m.ProductsListTabPage),
      ),
      { path: '', pathMatch: 'full', redirectTo: 'home' },
    ],
  },
];

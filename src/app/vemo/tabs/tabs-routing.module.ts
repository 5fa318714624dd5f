import { inject, NgModule } from '@angular/core';
import { type CanActivateFn, Router, RouterModule, type Routes } from '@angular/router';
import { tab } from '@app/core/page-route';
import { TabsPage } from './tabs.page';

/** After publishing a post the user is sent to the home with a word about the feed: that is where they want to go. */
const homeOrFeed: CanActivateFn = route => route.queryParams['activeTab'] !== 'Feed' || inject(Router).parseUrl('/tabs/feed');

export const tabRoutes: Routes = [
  {
    path: '',
    component: TabsPage,
    children: [
      tab('LoanSdkViewerPage', () => import('@app/zg-loan/loan-sdk-viewer/loan-sdk-viewer.page').then(m => m.LoanSdkViewerPageModule)),
      tab('HomePage/:id?', () => import('@app/vemo/home-v1/home-v1.module').then(m => m.HomeV1PageModule), [homeOrFeed]),
      tab('FeedPage', () => import('@app/vemo/home-v1/feed/feed.module').then(m => m.FeedPageModule)),
      tab('BusinessListPage/:id?', () =>
        import('@app/vemo/discover/business-list/business-list.module').then(m => m.BusinessListPageModule),
      ),
      tab('RequirementsListPage/:id?', () =>
        import('@app/vemo/requirements/requirements-list/requirements-list.module').then(m => m.RequirementsListPageModule),
      ),
      tab('SecuredServicesPage/:id?', () =>
        import('@app/vemo/my-services/secured-services/secured-services.module').then(m => m.SecuredServicesPageModule),
      ),
      tab('ProductsListTabPage', () =>
        import('@app/vemo/products/products-list-tab/products-list-tab.module').then(m => m.ProductsListTabPageModule),
      ),
      { path: '', pathMatch: 'full', redirectTo: 'home' },
    ],
  },
];

@NgModule({ imports: [RouterModule.forChild(tabRoutes)], exports: [RouterModule] })
export class TabsPageRoutingModule {}

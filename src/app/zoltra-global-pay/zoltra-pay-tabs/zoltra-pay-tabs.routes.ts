import type { Routes } from '@angular/router';
import { tab } from '@app/core/page-route';
import { routingURL } from '@app/services/routing-navigation.modal';
import { ZoltraPayTabsPage } from './zoltra-pay-tabs.page';

const walletTab = (...[address, module]: Parameters<typeof tab>) => tab(address, module, [], routingURL.ZoltraPayTabsPage);

export const walletTabRoutes: Routes = [
  {
    path: '',
    component: ZoltraPayTabsPage,
    children: [
      walletTab('VirtualAccountDetailPage', () =>
        import('@app/zoltra-global-pay/virtual-account-detail/virtual-account-detail.page').then(m => m.VirtualAccountDetailPage),
      ),
      walletTab('TransactionListPage', () =>
        import('@app/zoltra-global-pay/transaction-list/transaction-list.page').then(m => m.TransactionListPage),
      ),
      walletTab('BankAccountListPage', () =>
        import('@app/zoltra-global-pay/bank-account-list/bank-account-list.page').then(m => m.BankAccountListPage),
      ),
      { path: '', pathMatch: 'full', redirectTo: `/${routingURL.VirtualAccountDetailPage}` },
    ],
  },
];

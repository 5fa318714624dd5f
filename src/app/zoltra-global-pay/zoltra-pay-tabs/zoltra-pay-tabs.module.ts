import { NgModule } from '@angular/core';
import { RouterModule, type Routes } from '@angular/router';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { tab } from '@app/core/page-route';
import { PipeModule } from '@app/pipe.module';
import { routingURL } from '@app/services/routing-navigation.modal';
import { ZoltraPayTabsPage } from './zoltra-pay-tabs.page';

const walletTab = (...[address, module]: Parameters<typeof tab>) => tab(address, module, [], routingURL.ZoltraPayTabsPage);

export const walletTabRoutes: Routes = [
  {
    path: '',
    component: ZoltraPayTabsPage,
    children: [
      walletTab('VirtualAccountDetailPage', () =>
        import('../virtual-account-detail/virtual-account-detail.module').then(m => m.VirtualAccountDetailPageModule),
      ),
      walletTab('TransactionListPage', () => import('../transaction-list/transaction-list.module').then(m => m.TransactionListPageModule)),
      walletTab('BankAccountListPage', () =>
        import('../bank-account-list/bank-account-list.module').then(m => m.BankAccountListPageModule),
      ),
      { path: '', pathMatch: 'full', redirectTo: `/${routingURL.VirtualAccountDetailPage}` },
    ],
  },
];

@NgModule({ imports: [RouterModule.forChild(walletTabRoutes)], exports: [RouterModule] })
export class ZoltraPayTabsPageRoutingModule {}

@NgModule({ declarations: [ZoltraPayTabsPage], imports: [IonIcon, IonRouterOutlet, PipeModule, ZoltraPayTabsPageRoutingModule] })
export class ZoltraPayTabsPageModule {}

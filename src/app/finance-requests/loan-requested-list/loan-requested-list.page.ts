import { Component, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { storage } from '@app/core/storage';
import { WholeList } from '@app/core/whole-list';
import { translate } from '@app/core/words';
import type { FinanceRequest } from '@app/records/credit';
import { routingURL } from '@app/services/routing-navigation.modal';
import { WebService } from '@app/services/web.service';
import { financeRequestStatus } from '../finance-request-status';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { MoneyComponent } from '@app/ui/money.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { StatusComponent } from '@app/ui/status.component';

type Tab = 'All' | 'Requested' | 'Approved' | 'Rejected';

/** The requests of a business outside India to finance its purchases: the latest ten of each status. */
@Component({
  selector: 'app-loan-requested-list',
  imports: [BaseModule, ListFrameComponent, MoneyComponent, RefreshComponent, StatusComponent],
  templateUrl: './loan-requested-list.page.html',
})
export class LoanRequestedListPage {
  private readonly web = inject(WebService);
  private readonly nav = inject(NavController);

  readonly fallbackPage = routingURL.MenuPage;
  readonly translate = translate;
  readonly statusOf = financeRequestStatus;
  readonly tabs: readonly Tab[] = ['All', 'Requested', 'Approved', 'Rejected'];
  readonly activeTab = signal<Tab>('All');
  private readonly buyerOrgId = storage.record('organization')?._id;
  /** Loaded again on every visit. */
  readonly requests = new WholeList<FinanceRequest>(() => {
    const tab = this.activeTab();
    const status = tab === 'All' ? {} : { status: tab };
    return this.web.getFinanceRequestList({ skip: 0, limit: 10, buyerOrgId: this.buyerOrgId, ...status }).pipe(map(({ data }) => data));
  }).waitForRestart();

  ionViewWillEnter(): void {
    this.requests.reload();
  }

  onTabClick(tab: Tab): void {
    this.activeTab.set(tab);
    this.requests.clearAndRestart();
  }
  doRefresh(): void {
    this.requests.restart();
  }
  navigateToDetail({ _id }: FinanceRequest): void {
    void this.nav.navigateForward([`/${routingURL.loanRequestDetail}`, _id]);
  }
  createRequest(): void {
    void this.nav.navigateForward(`/${routingURL.malaysiaRequestLoanForm}`);
  }
}

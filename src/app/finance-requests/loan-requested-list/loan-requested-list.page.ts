import { Component, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { storage } from '@app/core/storage';
import { WholeList } from '@app/core/whole-list';
import { translate } from '@app/core/words';
import type { FinanceRequest } from '@app/records/credit';
import { routingURL } from '@app/services/routing-navigation.modal';
import { WebService } from '@app/services/web.service';
import { standingOfRequest } from '../request-status';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { MoneyComponent } from '@app/ui/money.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { StatusComponent } from '@app/ui/status.component';

type Tab = 'All' | 'Requested' | 'Approved' | 'Rejected';

/** The purchases for which the business has asked for money: the latest ten of each state. */
@Component({
  selector: 'app-loan-requested-list',
  imports: [BaseModule, ListFrameComponent, MoneyComponent, RefreshComponent, StatusComponent],
  templateUrl: './loan-requested-list.page.html',
})
export class LoanRequestedListPage {
  private readonly web = inject(WebService);
  private readonly nav = inject(NavController);

  readonly account = routingURL.MenuPage;
  readonly say = translate;
  readonly standingOf = standingOfRequest;
  readonly tabs: readonly Tab[] = ['All', 'Requested', 'Approved', 'Rejected'];
  readonly activeTab = signal<Tab>('All');
  private readonly buyerOrgId = storage.record('organization')?._id;
  /** Each visit reads them. */
  readonly requests = new WholeList<FinanceRequest>(() => {
    const tab = this.activeTab();
    const status = tab === 'All' ? {} : { status: tab };
    return this.web.getFinanceRequestList({ skip: 0, limit: 10, buyerOrgId: this.buyerOrgId, ...status }).pipe(map(({ data }) => data));
  }).later();

  ionViewWillEnter(): void {
    this.requests.renew();
  }

  onTabClick(tab: Tab): void {
    this.activeTab.set(tab);
    this.requests.begin();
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
